#pragma once

#include "engine/base/Math.h"

#include <array>

struct Rect {
    float left = 0, bottom = 0, right = 0, top = 0;

    float Width() const { return right - left; }
    float Height() const { return top - bottom; }
    float2 Size() const { return {Width(), Height()}; }
    float2 Centre() const { return {(left + right) / 2, (bottom + top) / 2}; }
    bool Empty() const { return left >= right || bottom >= top; }
    bool Has(float2 point) const;

    // A point by its share of the size: {0, 1} is the upper left.
    float2 At(float2 share) const { return float2(left, bottom) + Size() * share; }
    std::array<float2, 4> Corners() const;  // lower left, upper left, upper right, lower right

    Rect Common(const Rect& other) const;
    Rect Middle(float2 size) const;  // of that size, around the same centre

    bool operator==(const Rect&) const = default;
};

// Where a flat thing lies: its middle point, and what one unit to its right and one up have become.
struct Placement {
    float2 at{0}, right{1, 0}, up{0, 1};

    float2 operator()(float2 point) const { return at + right * point.x + up * point.y; }
    Placement operator()(const Placement& inner) const;
    float2 Back(float2 point) const;      // from outside to inside
    Rect Around(const Rect& rect) const;  // the upright rectangle around a turned one
    bool Upright() const { return right.y == 0 && up.x == 0; }
};
