#pragma once

#include "engine/base/Math.h"

// A box along the axes of its space.
struct Bounds {
    float3 low{0}, high{0};

    float3 Centre() const { return (low + high) * 0.5f; }
    float3 Size() const { return high - low; }
    void Include(float3 point);
    void Include(const Bounds& other);
    Bounds MovedBy(const mat4& at) const;  // the box around the turned box
};
