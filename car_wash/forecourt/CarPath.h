#pragma once

#include "engine/base/Math.h"

// A way over the ground, through points. Places on it are metres from its start.
class CarPath {
public:
    CarPath() = default;
    explicit CarPath(std::vector<float3> through);

    bool Empty() const { return points.empty(); }
    float Length() const { return lengths.empty() ? 0 : lengths.back(); }
    float3 PointAt(float s) const;       // beyond its end it goes straight on
    float ProjectS(float3 place) const;  // where it comes nearest to that place

private:
    std::vector<float3> points;
    std::vector<float> lengths;  // up to each point
};

// Round a corner, from the one direction to the other.
void AddArc(std::vector<float3>& path, float3 corner, float3 in, float3 out, float radius);
