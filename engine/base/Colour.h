#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

// Red, green, blue and alpha from 0 to 1.
struct Colour {
    float r = 0, g = 0, b = 0, a = 1;

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Colour&) const = default;
};

// Hex(0xE8A33D) is the colour that a web page calls #E8A33D.
constexpr Colour Hex(uint32_t rgb, float alpha = 1) {
    auto part = [rgb](int shift) { return float((rgb >> shift) & 0xFF) / 255; };
    return {part(16), part(8), part(0), alpha};
}

// "#F80", "#FF8800", "#FF8800CC" or a word such as "red".
std::optional<Colour> ReadColour(std::string_view text);
