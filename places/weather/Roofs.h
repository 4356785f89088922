#pragma once

#include "engine/base/Math.h"

#include <vector>

struct Particle;

// What the rain does not fall through: flat boxes over halls, canopies and platforms.
class Roofs {
public:
    void Scan();  // all that stands in the loaded scenes now
    bool Cover(float3 place) const;
    bool InHall(float3 place) const;  // so far inside that no rain gets there
    // A drop flies straight, so at its birth it is known where it ends: on a roof or on the ground.
    void EndOnThem(Particle& drop) const;
    std::vector<float4> Areas() const;  // west, south, east and north of each, the largest first

private:
    struct Roof {
        float2 low, high;  // x and z
        float y;

        bool Covers(float3 place) const {
            return place.y < y && place.x > low.x && place.x < high.x && place.z > low.y &&
                   place.z < high.y;
        }
    };
    std::vector<Roof> all;
};
