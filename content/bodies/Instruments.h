#pragma once

#include "content/shapes/Shape.h"
#include "engine/drawing/MeshRenderer.h"

// The round instruments before a driver, under a hood that keeps the sun off them.

// Where the hand of a dial turns.
struct DialPlace {
    const char* hand;
    float3 middle;
    float radius;
};
constexpr float DialTilt = 16;  // degrees: they look up at him

std::vector<DialPlace> DialsAt(float3 middle);
// The hood stands on something that lies `foot` below the middle.
void AddInstruments(Shape& shape, float3 middle, float mostRpm, const Look& hood, float foot);

MeshData DialHand();  // of a dial with a radius of one metre, pointing up
MeshRenderer& HangHand(Object& parent, const DialPlace& dial, Ref<Material> material);
