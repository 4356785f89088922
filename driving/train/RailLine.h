#pragma once

#include "engine/base/Math.h"

#include <limits>
#include <vector>

// Several stretches of track as one line, on which every place has its distance from the start.
class RailLine {
public:
    bool ring = false;  // it ends where it begins, and places beyond its ends lie on it, too

    void Clear();
    void Add(float3 point);

    bool Empty() const { return points.empty(); }
    bool HasLength() const { return points.size() > 1 && Length() > 0.001f; }
    float Length() const { return points.empty() ? 0 : distances.back(); }
    float3 At(float distance) const;     // the nearest end, if there is no such place
    float Within(float distance) const;  // the same place, between 0 and the length

    struct Place {
        float square = std::numeric_limits<float>::max();  // of how far away it is
        float distance = 0;
    };
    Place Nearest(float3 to) const;

private:
    std::vector<float3> points;
    std::vector<float> distances;
};
