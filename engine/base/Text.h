#pragma once

#include "engine/base/Number.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8, and a character is a code point.

// Each character becomes exactly one, so "ß" stays.
std::string Upper(std::string_view text, Culture culture = Culture::Fixed);
std::string Lower(std::string_view text);
bool SameNoCase(std::string_view a, std::string_view b);
bool StartsWithNoCase(std::string_view text, std::string_view start);

int CharCount(std::string_view text);
std::string FirstChars(std::string_view text, int count);
std::string SkipChars(std::string_view text, int count);

std::string Trim(std::string_view text);  // without the white space at both ends
std::string ReplaceAll(std::string text, std::string_view old, std::string_view now);
std::vector<std::string> Split(std::string_view text, char separator);

// What can stand in a place of Format: a text or a number.
class FormatValue {
public:
    FormatValue(std::string_view text) : text(text) {}
    FormatValue(const std::string& text) : text(text) {}
    FormatValue(const char* text) : text(text) {}
    template <class Number>
    requires std::is_arithmetic_v<Number> FormatValue(Number number)
        : text(Digits(number)), isNumber(true) {}

    std::string Written(std::string_view pattern) const {
        return isNumber ? DigitsText(text, pattern, Culture::Device) : text;
    }

private:
    std::string text;
    bool isNumber = false;
};

// Fills the places of a pattern, "{0} of {1:N0}", in any order and repeated; "{{" and "}}" are
// braces. Nothing if the pattern is broken or asks for a value that is not there.
std::optional<std::string> FormatList(
    std::string_view pattern, std::span<const FormatValue> values);

std::optional<std::string> Format(std::string_view pattern, const auto&... values) {
    return FormatList(pattern, std::vector<FormatValue>{FormatValue(values)...});
}
