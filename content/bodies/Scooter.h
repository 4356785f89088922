#pragma once

#include "content/shapes/Shape.h"

// A scooter upright on its wheels, which stand on the ground at z = ±ScooterAxle.
constexpr float ScooterAxle = 0.62f, ScooterWheel = 0.28f;
void AddScooter(Shape& shape, uint32_t paint, bool near = true);
void AddParkedScooter(Shape& shape, uint32_t paint, bool near = true);  // on its side stand

// Around its lamps, a little larger than they are.
struct ScooterLamp {
    float3 place, size;
};
constexpr ScooterLamp ScooterHeadlamp{{0, 0.955f, 0.47f}, {0.17f, 0.07f, 0.05f}};
constexpr ScooterLamp ScooterTailLamp{{0, 0.755f, -0.875f}, {0.15f, 0.05f, 0.05f}};
