#pragma once

#include "content/shapes/Shape.h"

#include <functional>

// What lies between a windscreen and the driver's knees: a soft pad, and below it a board that
// leans back, so that he sees what is on it.
struct Cockpit {
    // They are lighter than one would paint them outside: little light comes in, and it is blue.
    struct Looks {
        Look pad, board, strip;
    };

    float top;                              // of the pad
    float pad, face;                        // where pad and board end, along z
    float half;                             // of its width
    std::function<float3(float u)> screen;  // where it meets the windscreen, from left to right
    std::function<float(float y, float z)> wall;  // half of the room's width there

    void Draw(Shape& shape, const Looks& looks) const;
    mat4 At(float x, float below) const;  // on the board, so far under its strip
};

void AddVent(Shape& shape, const mat4& place, float2 size);
void AddRadio(Shape& shape, const mat4& place);

// Lies across its z axis, which points away from the driver.
MeshData SteeringWheel(std::string name);
