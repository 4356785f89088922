/*
 * Turns a text into a colour: without a leading # it is looked up in a table of words, otherwise
 * its digits are brought to the eight of RRGGBBAA and read as one number.
 */
#include "engine/base/Colour.h"

#include "engine/base/Text.h"

namespace {

struct Word {
    std::string_view name;
    uint32_t rgb;
};
constexpr Word Words[] = {
    {"aqua", 0x00FFFF},
    {"black", 0x000000},
    {"blue", 0x0000FF},
    {"brown", 0xA52A2A},
    {"cyan", 0x00FFFF},
    {"darkblue", 0x0000A0},
    {"fuchsia", 0xFF00FF},
    {"gray", 0x808080},
    {"green", 0x008000},
    {"grey", 0x808080},
    {"lightblue", 0xADD8E6},
    {"lime", 0x00FF00},
    {"magenta", 0xFF00FF},
    {"maroon", 0x800000},
    {"navy", 0x000080},
    {"olive", 0x808000},
    {"orange", 0xFFA500},
    {"purple", 0x800080},
    {"red", 0xFF0000},
    {"silver", 0xC0C0C0},
    {"teal", 0x008080},
    {"white", 0xFFFFFF},
    {"yellow", 0xFFFF00},
};

}  // namespace

std::optional<Colour> ReadColour(std::string_view text) {
    if (!text.starts_with('#')) {
        for (const Word& word : Words) {
            if (SameNoCase(word.name, text)) return Hex(word.rgb);
        }
        return {};
    }

    std::string digits;
    // Four characters with the # are the short form, whose digits are doubled: "#f80" gives
    // "ff8800".
    for (const char digit : text.substr(1))
        digits.append(text.size() == 4 ? 2 : 1, digit);
    if (digits.size() == 6) digits += "FF";
    uint32_t rgba = 0;
    const char* const end = digits.data() + digits.size();
    // from_chars stops at the first character that is no hexadecimal digit or at a sign, so it
    // must have reached the end.
    if (digits.size() != 8 || std::from_chars(digits.data(), end, rgba, 16).ptr != end) return {};
    return Hex(rgba >> 8, float(rgba & 0xFF) / 255);
}
