#pragma once

#include "content/bodies/BodySkin.h"

#include <array>

class Object;

// At rest it reaches from its hub to its tip.
struct WiperArm {
    float3 hub, middle, tip;
    float3 axis;
    float sweep;  // degrees
};
using WiperArms = std::array<WiperArm, 2>;  // the left one first

// They lie along the lower edge of a windscreen and swing up, and touch it in both places. `reach`
// is where each begins and ends round the nose.
WiperArms LayWipers(const BodySkin& skin, float edge, const std::array<float2, 2>& reach);
void DrawWiper(const WiperArm& arm, Shape& shape);

// They sweep from now on as CorvaWiper says: "Wiper_L" and "Wiper_R" of the body.
void HangWipers(Object& vehicle, Object& body, const WiperArms& arms);
