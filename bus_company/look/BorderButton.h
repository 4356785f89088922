#pragma once

#include "bus_company/look/OverlayKit.h"

// Navy within a line of gold, with an icon before its label: what lies over a world in which one
// walks or drives. Its place is its centre. The main one of a moment is all gold.
Button& AddBorderButton(Box& parent, BoxStyle place, std::string label, const char* icon,
    std::function<void()> action, bool main = false);
