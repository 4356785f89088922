/*
 * Lays out the walking routes of the depot as lists of points in world metres, all at height zero.
 * Random offsets keep people from walking in single file. The ways start at their first turning
 * point, not where the walker stands, and ToBus ends short of the queue, so the caller adds the
 * last place.
 */
#include "bus_company/depot/passengers/FootWays.h"

#include "engine/base/Random.h"

namespace {

constexpr float GateZ = -11.3f;  // of the platform's railing
constexpr float BenchZ = -13.4f;

float Any(float most) {
    return Random::Float(-most, most);
}

std::vector<float3> Scattered(std::vector<float3> way, float most) {
    for (float3& place : way)
        place += float3(Any(most), 0, Any(most));
    return way;
}

}  // namespace

bool FootWays::AtPlatform(const Object& bus) {
    const float3 place = bus.Position();
    // The bus must face along world z, give or take some 25 degrees, since the ways between the
    // buses are laid out for that.
    return bus.Forward().z > 0.9f && place.z > -1 && place.z < 9 && place.x > PlatformWest - 2 &&
           place.x < PlatformEast + 4;
}

float3 FootWays::OnPlatform(float x, float aside) {
    return {std::clamp(x + aside, PlatformWest + 0.5f, PlatformEast - 0.5f), 0,
        BenchZ - Random::Float(0.7f, 1.5f)};
}

// Round the bench that stands before each gate, across the lane, and up between the buses.
std::vector<float3> FootWays::ToBus(float3 from, float x) {
    constexpr float BesideBench = 1.45f;
    std::vector<float3> way;
    if (from.z < BenchZ) {
        // They pass the bench on the side they come from, unless that leads off the platform. For
        // x = -23.5 the west side would be at -24.95, beyond the edge at -24.5, so they take the
        // east side at -22.05.
        const float side = from.x < x && x - BesideBench > PlatformWest ? -BesideBench
                                                                        : BesideBench;
        way = {{x + side, 0, BenchZ - 0.7f}, {x + side, 0, BenchZ + 0.8f}};
    }
    for (float3 place : {float3(x + Any(0.2f), 0, GateZ), float3(x, 0, -6),
             float3(x + 0.15f, 0, -4.6f), float3(x + 0.15f, 0, -1.8f)})
        way.push_back(place);
    return way;
}

std::vector<float3> FootWays::BackToCounter(float x) {
    // Roughly ToBus backwards, but past the bench on its east side, then west behind the benches
    // and down to the terminal door. Only the last point varies.
    return {{x + 0.15f, 0, -1.8f}, {x + 0.15f, 0, -4.6f}, {x, 0, -6}, {x, 0, GateZ - 0.6f},
        {x + 1.45f, 0, BenchZ + 0.8f}, {x + 1.45f, 0, BenchZ - 0.9f},
        {PlatformWest + 0.8f, 0, BenchZ - 1.2f}, {-25.3f, 0, -16.5f}, {-33.3f, 0, -16.5f},
        {-33.3f, 0, -21.5f}, {-33, 0, -27.8f}, DoorOutside, DoorInside,
        Counter + float3(Random::Float(0.4f, 1.6f), 0, Random::Float(-1, 0.4f))};
}

// Round the pillar of the gate, where the buses leave some room, and along the road.
std::vector<float3> FootWays::ToStreet() {
    return Scattered({{-33.4f, 0, -44}, {-34.4f, 0, -55}, {-35.1f, 0, -58.8f}, {-39, 0, -59.4f},
                         {-95, 0, -59.4f}},
        0.25f);
}

std::vector<float3> FootWays::ToCar() {
    std::vector<float3> way = Scattered(
        {{-33.4f, 0, -27.8f}, {-33.4f, 0, -21.5f}, {-33.3f, 0, -16.5f}, {-25.8f, 0, -16.5f},
            {-25.8f, 0, -44}, {-24, 0, -45}},
        0.3f);
    // Added after the scattering, because the cars are spread over ten metres and need a wider
    // range than the way there.
    way.push_back({Random::Float(-12, -2), 0, -45 + Any(0.6f)});
    return way;
}

std::vector<float3> FootWays::ToMotorcycle() {
    return Scattered({{-33.4f, 0, -21}, {-33.6f, 0, -19.6f}, {-47, 0, -19.4f},
                         {Random::Float(-56, -49), 0, -19.5f}},
        0.2f);
}
