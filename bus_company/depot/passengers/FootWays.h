#pragma once

#include "engine/objects/Object.h"

#include <vector>

// How people get about in the depot, in world metres.
struct FootWays {
    static constexpr float PlatformWest = -24.5f, PlatformEast = 18.5f;
    static constexpr float3 DoorOutside{-33.3f, 0, -30.5f}, DoorInside{-36, 0, -30.5f};
    static constexpr float3 Counter{-42.4f, 0, -30.5f};  // where tickets are sold

    static bool AtPlatform(const Object& bus);
    // From the platform to a bus, whose door is reached at that x.
    static float3 OnPlatform(float x, float aside);  // a place to come from, behind the benches
    static std::vector<float3> ToBus(float3 from, float x);
    static std::vector<float3> BackToCounter(float x);  // for another ticket

    // For those who got off at the terminal. None of them walks quite like the other.
    static std::vector<float3> ToStreet();
    static std::vector<float3> ToCar();
    static std::vector<float3> ToMotorcycle();
};
