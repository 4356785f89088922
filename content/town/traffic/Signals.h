#pragma once

#include "driving/town/traffic/Perempatan.h"
#include "driving/town/traffic/TrafficLights.h"

#include <vector>

class BoxCollider;
struct Asset;

// Where cars wait before a crossing: the middle of their line, over all lanes that lead there.
struct StopLine {
    float3 middle, ahead;  // on the ground, and the way they drive
    float width;
};

// A post with three lamps on their left, and what their drivers see while it is not green.
TrafficLightGroup PlaceSignal(Object& parent, const StopLine& line);
std::vector<Asset> SignalAssets();

// The same, but its yellow lamp is never lit. What cars see is there as long as the red one.
Perempatan::Lamps PlaceSimpleSignal(Object& parent, const StopLine& line);

// What cars stop at as long as it is there.
BoxCollider& AddBlocker(Object& parent, const StopLine& line);
