#include "engine/base/TX.h"

#include "engine/base/Log.h"

#include <set>

static TX::LookUp translate;

void TX::SetLookUp(LookUp lookUp) {
    translate = std::move(lookUp);
}

std::string TX::T(std::string_view english) {
    return translate ? translate(english) : std::string(english);
}

std::string TX::Fill(std::string_view english, const std::vector<FormatValue>& values) {
    if (auto filled = FormatList(T(english), values)) return *filled;

    static std::set<std::string, std::less<>> warned;  // a screen asks again in each frame
    if (warned.emplace(english).second)
        Log::Warning("[TX] broken translation of: " + std::string(english));
    return FormatList(english, values).value_or(std::string(english));
}
