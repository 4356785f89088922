#pragma once

#include "engine/base/Math.h"

#include <optional>

// Lines as they are seen from above.

inline float2 Flat(float3 place) {
    return {place.x, place.z};
}
inline float Across(float2 a, float2 b) {  // above 0 if b points to the left of a
    return a.x * b.y - a.y * b.x;
}
inline float3 RightOf(float3 ahead) {
    return Unit(float3(ahead.z, 0, -ahead.x));
}

inline float LengthOf(const std::vector<float3>& line) {
    float length = 0;
    for (size_t i = 0; i + 1 < line.size(); ++i)
        length += glm::distance(line[i], line[i + 1]);
    return length;
}

// With a point every `apart` metres, or a little less or more, so that they are even.
inline std::vector<float3> Even(const std::vector<float3>& line, float apart) {
    const float length = LengthOf(line);
    const int steps = std::max(1, int(std::round(length / apart)));
    std::vector<float3> even{line.front()};
    float passed = 0;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const float piece = glm::distance(line[i], line[i + 1]);
        for (float next = length * float(even.size()) / float(steps);
             int(even.size()) < steps && next <= passed + piece;
             next = length * float(even.size()) / float(steps))
            even.push_back(Blend(line[i], line[i + 1], (next - passed) / piece));
        passed += piece;
    }
    even.push_back(line.back());
    return even;
}

// A bend from one line's end to another's. `alongA` and `alongB` point along the two lines, either
// way. Lines that hardly turn are joined straight, or by a bow of that depth.
inline std::vector<float3> Round(
    float3 a, float3 alongA, float3 b, float3 alongB, int steps, float bow = 0) {
    const float turn = Across(Flat(alongA), Flat(alongB));
    const float3 corner = std::abs(turn) < 0.3f
                              ? (a + b) / 2.0f - alongA * bow
                              : a + alongA * (Across(Flat(b - a), Flat(alongB)) / turn);
    std::vector<float3> bend;
    for (int i = 0; i <= steps; ++i) {
        const float t = float(i) / float(steps);
        bend.push_back(Blend(Blend(a, corner, t), Blend(corner, b, t), t));
    }
    return bend;
}
