/*
 * Handles UTF-8 text by code point with the help of ICU. Counting, cutting, trimming and changing
 * or comparing case all step through the text with Next, while ReplaceAll, Split and FormatList
 * search for bytes. For separators and braces that is enough, because an ASCII byte never occurs
 * inside a longer UTF-8 character.
 */
#include "engine/base/Text.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace {

constexpr UChar32 DottedI = 0x130;

// The character at that place, which moves on behind it; negative if the bytes there are none.
UChar32 Next(std::string_view text, size_t& at) {
    // U8_NEXT reads before it checks for the end, so `at` must be less than the size. It moves on
    // even over broken bytes, so the loops here come to an end.
    UChar32 character;
    U8_NEXT(text.data(), at, text.size(), character);
    return character;
}

// Simple folding turns one character into one, so "ß" does not match "ss".
UChar32 Folded(std::string_view text, size_t& at) {
    return u_foldCase(Next(text, at), U_FOLD_CASE_DEFAULT);
}

// Broken bytes are copied as they are. The result may outgrow the reserved size: "i" has one byte,
// the dotted capital two.
template <class Change> std::string ChangeEach(std::string_view text, Change change) {
    std::string changed;
    changed.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const size_t from = at;
        const UChar32 character = Next(text, at);
        if (character < 0) {
            changed.append(text, from, at - from);
            continue;
        }
        char bytes[U8_MAX_LENGTH];
        int length = 0;
        U8_APPEND_UNSAFE(bytes, length, change(character));
        changed.append(bytes, length);
    }
    return changed;
}

// Where the first `count` characters end, in bytes: two characters of "Đà" give 4. It stops at the
// end of the text, and a count of zero or less gives 0.
size_t BytesOf(std::string_view text, int count) {
    size_t at = 0;
    for (; count > 0 && at < text.size(); count--)
        Next(text, at);
    return at;
}

}  // namespace

std::string Upper(std::string_view text, Culture culture) {
    const bool dotted = FactsOf(culture).dottedCapital;
    return ChangeEach(
        text, [dotted](UChar32 c) { return dotted && c == 'i' ? DottedI : u_toupper(c); });
}

std::string Lower(std::string_view text) {
    return ChangeEach(text, u_tolower);
}

// If all of b matches and the counts are equal, nothing of a is left over. Comparing bytes would
// be wrong: the Kelvin sign has three and folds to "k", which has one.
bool SameNoCase(std::string_view a, std::string_view b) {
    return StartsWithNoCase(a, b) && CharCount(a) == CharCount(b);
}

// The two places move separately, because matching characters may differ in length. An empty start
// fits any text.
bool StartsWithNoCase(std::string_view text, std::string_view start) {
    size_t at = 0, startAt = 0;
    while (startAt < start.size()) {
        if (at == text.size() || Folded(text, at) != Folded(start, startAt)) return false;
    }
    return true;
}

int CharCount(std::string_view text) {
    int count = 0;
    for (size_t at = 0; at < text.size(); count++)
        Next(text, at);
    return count;
}

std::string FirstChars(std::string_view text, int count) {
    return std::string(text.substr(0, BytesOf(text, count)));
}

std::string SkipChars(std::string_view text, int count) {
    return std::string(text.substr(BytesOf(text, count)));
}

// `first` is where the first character that is no white space begins, `last` where the latest one
// ends. If there is none, both stay 0 and the result is empty.
std::string Trim(std::string_view text) {
    size_t first = 0, last = 0;
    bool started = false;
    for (size_t at = 0; at < text.size();) {
        const size_t from = at;
        if (u_isUWhiteSpace(Next(text, at))) continue;
        if (!started) first = from;
        started = true;
        last = at;
    }
    return std::string(text.substr(first, last - first));
}

// Goes on behind what was put in, so replacing "a" by "aa" ends. An empty `old` would be found at
// every place.
std::string ReplaceAll(std::string text, std::string_view old, std::string_view now) {
    if (old.empty()) return text;
    for (size_t at = 0; (at = text.find(old, at)) != text.npos; at += now.size())
        text.replace(at, old.size(), now);
    return text;
}

// Gives one part more than there are separators, so an empty text gives one empty part.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t end = 0; end != text.npos;) {
        end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end != text.npos) text.remove_prefix(end + 1);
    }
    return parts;
}

std::optional<std::string> FormatList(
    std::string_view pattern, std::span<const FormatValue> values) {
    std::string filled;
    for (size_t at = 0; at < pattern.size(); at++) {
        const char c = pattern[at];
        if (c != '{' && c != '}') {
            filled += c;
            continue;
        }
        // Doubled braces come before places: "{{{0}}}" is read as "{{", "{0}" and "}}".
        if (pattern.substr(at + 1).starts_with(c)) {
            filled += c;
            at++;
            continue;
        }

        // A place is a number, and may say how to write its value: "{1:N0}".
        const size_t end = pattern.find('}', at);
        if (c == '}' || end == pattern.npos) return {};
        const std::string_view place = pattern.substr(at + 1, end - at - 1);
        const std::string_view number = place.substr(0, place.find(':'));
        size_t index = 0;
        const auto [after, error] = std::from_chars(number.begin(), number.end(), index);
        // The number must fill its whole part, so "{0 }" and "{}" are broken, as is "{-1}",
        // because the index has no sign.
        if (error != std::errc() || after != number.end() || index >= values.size()) return {};

        // For "1:N0" the form starts at 2 and is "N0". Without a colon the start is held at the
        // end of the place, which gives an empty form.
        const size_t form = std::min(number.size() + 1, place.size());
        filled += values[index].Written(place.substr(form));
        at = end;
    }
    return filled;
}
