#pragma once

#include "bus_company/look/CorvaFont.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Number.h"

#include <algorithm>
#include <cmath>
#include <string>

// Short ways to write what the company's screens say again and again.

constexpr const char* Dot = "  ·  ";  // between two facts on a line

// Colours inside a text.
constexpr const char *GoodInk = "#3DDC84", *BadInk = "#FF5C5C", *GoldInk = "#F2B530",
                     *QuietInk = "#9FB0CC";

inline std::string Ink(const char* colour, const std::string& text) {
    return std::string("<color=") + colour + ">" + text + "</color>";
}
// Never smaller than a screen shows letters, or they would grow a moment later.
inline std::string Sized(int size, const std::string& text) {
    return "<size=" + std::to_string(std::max(size, CorvaFont::MinFont)) + ">" + text + "</size>";
}
// Smaller and quieter than what it follows.
inline std::string Aside(const std::string& text, int size = 13, const char* colour = QuietInk) {
    return "  " + Sized(size, Ink(colour, text));
}

inline std::string HourText(int hour) {
    return NumberText(hour, "00") + ":00";
}
inline int WholeHours(double minutes) {
    return int(std::ceil(minutes / 60));
}

inline std::string FullRp(Rupiah amount) {
    return CorvaSim::SignFirst("Rp " + CorvaSim::Rp(amount));
}
inline std::string ShortRp(Rupiah amount) {
    return CorvaSim::SignFirst("Rp " + CorvaSim::RpShort(amount));
}
