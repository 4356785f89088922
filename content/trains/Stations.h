#pragma once

#include "engine/drawing/MeshData.h"
#include "engine/scenes/Scenes.h"

#include <functional>

class Object;

// A station stands on its track at the place where locomotives stop, looks along the rails, and has
// its platform on the right, most of it behind that place.
constexpr float PlatformLength = 180, PlatformAhead = 15;
constexpr float PlatformEdge = 1.62f, PlatformDepth = 5.6f, PlatformHeight = 0.82f;
// The middle of each bench, on the platform. One sits there looking at the track.
std::vector<float3> StationBenches(bool large);
// Where its lamps hang: over the platform, and on posts at both ends of it.
std::vector<float3> StationLamps(bool large);

struct RailStation {
    bool large = false;
    int metresUp = 12;             // above the sea, as each of them says on its name plates
    std::function<double()> hour;  // what the clocks show
};
std::vector<Asset> StationAssets();
Object& PlaceStation(Object& station, const RailStation& options);

// Signals are for who comes along z; they stand on the right.
void PlaceSignal(Object& place, bool free);
