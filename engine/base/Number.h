#pragma once

#include "engine/base/Culture.h"

#include <charconv>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

// All digits of a number, without an exponent: "-1234.5".
std::string Digits(std::integral auto value) {
    return std::to_string(value);
}
std::string Digits(std::floating_point auto value) {
    char digits[400];  // the largest has 309 of them
    const auto end = std::to_chars(digits, digits + sizeof(digits), value, std::chars_format::fixed)
                         .ptr;
    return {digits, end};
}

// The text must be the number and nothing else.
template <class Number> std::optional<Number> ReadNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

std::string DigitsText(std::string_view digits, std::string_view pattern, Culture culture);

// A number for the player. The patterns are "N0" (groups of thousands, and so many decimals), "D2"
// (a whole number of at least two digits), and pictures of the number such as "0.0", "0.##", "00",
// "0%" or "+0.00;-0.00;0" (above, below and at zero), with any text around them: "0.0 km". Halves
// go away from zero. No pattern shows all digits.
template <class Number>
std::string NumberText(Number value, std::string_view pattern, Culture culture = Culture::Device) {
    return DigitsText(Digits(value), pattern, culture);
}
