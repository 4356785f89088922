#pragma once

#include "content/bodies/BodySkin.h"

#include <string_view>

// A piece of the nose or the tail, alike on both sides. `from` and `to` are shares of the way
// round, from the middle outwards: 0 to 1 is a half of either end.
struct Piece {
    float from, to;
    float low, high;
    float rise = 0;  // how much higher its outer end lies
};

// All that belongs to one car model and to no other.
struct CarShape {
    std::string_view name;
    float size = 1;  // what a wash of it costs, against a sedan's
    std::vector<uint32_t> paints;
    std::string_view plate;

    BodyOutline outline;
    float shoulder = 0.74f;     // the crease along the flanks, above the wheel arches
    float glassLow, glassHigh;  // heights of all windows
    std::vector<float> posts;   // between the side windows
    float rearPost = 0.16f;     // behind the last one
    std::vector<float> doors;   // their gaps along the flanks, from the front

    float wheelRadius = 0.31f, frontAxle, rearAxle;
    int spokes = 5;

    Piece headlamp, taillamp;
    Piece grille;
    int bars = 1;  // across the grille, of chrome
    float plateHeight = 0.42f, tailPlateHeight = 0.8f;

    bool cladding = false;  // dark plastic round the arches and along the sills
    bool rails = false;     // on the roof
    bool spoiler = false;
    float bedFrom = 0;  // behind the cab of a pickup; 0 if there is none

    float Front() const { return outline.nose(0.6f); }
    float Back() const { return outline.tail(0.6f); }
};

const std::vector<CarShape>& CarShapes();
