#pragma once

#include <algorithm>
#include <array>
#include <string_view>

// What a company may letter its buses in. Saves know a font by its file.
struct LetteringFont {
    const char* file;
    const char* label;
};
constexpr std::array<LetteringFont, 8> LetteringFonts{{
    {"", ""},  // the livery's own
    {"Anton-Regular", "Anton"},
    {"BarlowCondensed-Bold", "Barlow"},
    {"BebasNeue-Regular", "Bebas"},
    {"Righteous-Regular", "Righteous"},
    {"RussoOne-Regular", "Russo"},
    {"RacingSansOne-Regular", "Racing"},
    {"BlackOpsOne-Regular", "Black Ops"},
}};

// So many steps further, round and round. Whoever has an unknown one begins at the first.
inline const LetteringFont& FontAfter(std::string_view file, int steps) {
    constexpr int Count = LetteringFonts.size();
    const auto at = std::ranges::find(LetteringFonts, file, &LetteringFont::file);
    const int index = at == LetteringFonts.end() ? 0 : int(at - LetteringFonts.begin());
    return LetteringFonts[size_t((index + steps + Count) % Count)];
}
