#pragma once

#include <optional>

// A number in the preferences with a digest beside it. One that somebody has edited in the file
// reads as none.
struct SealedNumber {
    const char *key, *sealKey;
    const char* salt;  // the name of a packaged setting

    std::optional<int> Read() const;
    void Write(int value) const;
    void Delete() const;
};
