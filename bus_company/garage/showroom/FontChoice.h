#pragma once

#include "bus_company/look/OverlayKit.h"

// A font of a bus's letters, shown in itself, between two buttons that lead to the next ones.
void AddFontChoice(Box& place, const std::string& file, const std::string& title, Colour ink,
    std::function<void(const std::string& file)> choose);
