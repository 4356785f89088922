#pragma once

#include "bus_company/look/OverlayKit.h"

// Labels on the left, what is to be said of them on the right, in rows as high as their words.
struct FactTable : OverlayKit {
    using Facts = std::vector<std::pair<std::string, std::string>>;
    static void Add(ScrollView& list, const Facts& facts);
};
