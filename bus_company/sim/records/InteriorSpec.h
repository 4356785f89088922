#pragma once

#include "engine/base/Json.h"

#include <string>

// The interior chosen at the coachbuilder. The texts are ids of the coachbuilder's options.
struct InteriorSpec {
    std::string builder;
    std::string material = "fabric";
    std::string motif = "plain";
    std::string color = "navy";
    bool usb = false;
    bool avod = false;  // screens in the seat backs
    bool curtain = false;

    bool operator==(const InteriorSpec&) const = default;
};
JSON_RECORD(InteriorSpec, builder, material, motif, color, usb, avod, curtain)
