/*
 * Turns English texts into what the player reads. T asks the shared look-up; Fill puts the values
 * into the translated pattern and then sends pieces such as "1 days" through T once more.
 */
#include "engine/base/TX.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <set>

static TX::LookUp translate;

// "1 days" is looked up like any text, and becomes "1 day".
static std::string WithSingulars(std::string text) {
    constexpr std::string_view Before = " (+~>\n", After = " \n.,:;!?)/<-";
    for (size_t at = text.find("1 "); at != text.npos; at = text.find("1 ", at + 1)) {
        // In "11 days" the second 1 has a digit before it, so it is no singular.
        if (at > 0 && Before.find(text[at - 1]) == Before.npos) continue;
        // "1 days left" gives length 6 and looks up "1 days"; without a mark behind it, the piece
        // runs to the end.
        const size_t length = std::min(text.find_first_of(After, at + 2), text.size()) - at;
        if (length > 2) text.replace(at, length, TX::T(text.substr(at, length)));
    }
    return text;
}

void TX::SetLookUp(LookUp lookUp) {
    translate = std::move(lookUp);
}

std::string TX::T(std::string_view english) {
    return translate ? translate(english) : std::string(english);
}

std::string TX::Fill(std::string_view english, const std::vector<FormatValue>& values) {
    if (auto filled = FormatList(T(english), values)) return WithSingulars(std::move(*filled));

    static std::set<std::string, std::less<>> warned;  // a screen asks again in each frame
    if (warned.emplace(english).second)
        Log::Warning("[TX] broken translation of: " + std::string(english));
    // If the English pattern is broken too, it is shown unfilled.
    return FormatList(english, values).value_or(std::string(english));
}
