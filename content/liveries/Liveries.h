#pragma once

#include "engine/pictures/Picture.h"

#include <string>
#include <string_view>
#include <vector>

// The paint schemes of buses, drawn by code. One picture dresses every bus: the upper half is the
// right flank, the lower half the left one, each seen from outside and unrolled from the middle of
// the nose to the middle of the tail, and from the sill over the eave (at 70 %) to the ridge of the
// roof.

// In the order in which saves count them, which is the order of the numbers that they begin with.
const std::vector<std::string>& LiveryNames();

// How the company's name is written on that livery.
struct Lettering {
    uint32_t onFlank, onNose;
    std::string font;
    bool slanted = false;
};
const Lettering& LetteringOn(std::string_view livery);

// A square picture; empty for an unknown name.
PictureData DrawLivery(std::string_view name, int width = 2048);
