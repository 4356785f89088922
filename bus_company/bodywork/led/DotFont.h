#pragma once

#include <cstdint>

// The letters of displays made of lamps: seven rows of five dots, the upper row first. What has no
// letter here stays dark.
struct DotLetter {
    static constexpr int Columns = 5, Rows = 7, Advance = 6;
    uint8_t rows[Rows];  // the leftmost dot is the highest of the five bits

    bool Lit(int column, int row) const { return rows[row] >> (Columns - 1 - column) & 1; }
    static const DotLetter* Of(char letter);
};
