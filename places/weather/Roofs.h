#pragma once

#include "engine/base/Math.h"

#include <optional>
#include <vector>

struct Particle;

// What the rain does not fall through: flat boxes over halls, canopies and platforms.
class Roofs {
public:
    float ground = 0;  // where drops end in the open

    struct Roof {
        float2 low, high;  // x and z
        float y;

        bool Has(float3 place, float edge = 0) const {
            return place.x > low.x + edge && place.x < high.x - edge && place.z > low.y + edge &&
                   place.z < high.y - edge;
        }
        bool Covers(float3 place) const { return place.y < y && Has(place); }
    };
    void Scan(float3 eye);  // all that stands now in that part of the world
    void Take(std::vector<Roof> known) { all = std::move(known); }
    // What hangs over the viewer counts too, whatever it is called.
    void LookUp(float3 eye, float seconds);

    bool Cover(float3 place) const;
    bool Over(float3 place) const;    // high enough to stand or drive under, however high one is
    bool InHall(float3 place) const;  // so far inside that no rain gets there
    // A drop flies straight, so at its birth it is known where it ends: on a roof or on the ground.
    void EndOnThem(Particle& drop) const;
    std::vector<float4> Areas() const;  // west, south, east and north of each, the largest first

private:
    std::vector<Roof> all;
    std::optional<Roof> above;  // the viewer
    float nextLook = 0;
};
