#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// What all cars of a train have in common. They stand on the rails at height 0, around the origin,
// and look along z.

struct CarFrame {
    float length;  // over the couplers
    float bogies;  // from the middle to each bogie
    float floor;   // the height of its frame
    float halfWidth = 1.45f;
};
constexpr float CouplerReach = 0.42f;  // from the end of the frame to where the next car begins

void AddFrame(Shape& shape, const CarFrame& frame, bool near);  // with bogies and couplers
void AddBogie(Shape& shape, float z, int axles, float apart, bool near);

// The walls and roof of a closed car: bands of paint from below, and a round roof.
struct CarShell {
    float from, to;  // along z
    float halfWidth;
    float eave, top;
    struct Band {
        float height;  // where it begins
        uint32_t colour;
    };
    std::vector<Band> bands;
    uint32_t roof = 0x8E9494;
    float sheets = 0;  // of the roof: so long, with a seam between two
};
void AddShell(Shape& shape, const CarShell& shell, bool near);

// A window in the right wall (side 1) or the left one: dark glass by day, warm light by night.
struct CarWindow {
    float side, wall;  // the wall's distance from the middle
    float z, height;   // of its middle
    float2 size;
    uint32_t seed = 1;
};
void AddCarWindow(Shape& shape, const CarWindow& window, bool near);
