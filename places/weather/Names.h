#pragma once

#include "engine/base/Text.h"

#include <algorithm>

// Scenes tell by their names what things are: whether any of the words is in it, in any case.
inline bool NameHas(std::string_view name, std::span<const std::string_view> words) {
    const std::string lower = Lower(name);
    return std::ranges::any_of(
        words, [&](std::string_view word) { return lower.find(word) != lower.npos; });
}
