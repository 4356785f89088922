#pragma once

#include "engine/base/Math.h"

#include <vector>

// A smooth line through points, from left to right. It never swings beyond them, and is level
// outside.
class Line {
public:
    Line() = default;
    Line(float level) : Line({{0, level}}) {}
    Line(std::initializer_list<float2> points) : Line(std::vector<float2>(points)) {}
    explicit Line(std::vector<float2> points);

    float operator()(float x) const;
    Line Raised(float by) const;

    const std::vector<float2>& Points() const { return points; }

private:
    std::vector<float2> points;
    std::vector<float> slopes;
};

// Rising, and without those that lie too close to the one before.
std::vector<float> Sorted(std::vector<float> values, float apart = 1e-4f);
