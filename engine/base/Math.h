#pragma once

#include <algorithm>
#include <cmath>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <numbers>
#include <vector>

// Metres, seconds and degrees. x is right, y up and z forward, so cross(up, forward) is right, and
// a heading counts clockwise from above.

using float2 = glm::vec2;
using float3 = glm::vec3;
using float4 = glm::vec4;
using int2 = glm::ivec2;
using quat = glm::quat;
using mat4 = glm::mat4;

inline float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}

// The vector with length 1; nothing is left of one that is too short to have a direction.
inline float3 Unit(float3 v) {
    const float length = glm::length(v);
    return length > 1e-5f ? v / length : float3(0);
}

// From a (0) to b (1), and never beyond them.
template <class T> T Blend(const T& a, const T& b, float share) {
    return a + (b - a) * Clamp01(share);
}

// Starts and ends softly.
inline float SmoothStep(float share) {
    share = Clamp01(share);
    return share * share * (3 - 2 * share);
}
// The same between two values: 0 at the first, 1 at the second, whichever is larger.
inline float SmoothStep(float from, float to, float value) {
    return SmoothStep((value - from) / (to - from));
}

// By at most a step, arriving exactly.
inline float MoveTowards(float value, float target, float step) {
    return std::abs(target - value) <= step ? target : value + std::copysign(step, target - value);
}
inline float3 MoveTowards(float3 value, float3 target, float step) {
    const float distance = glm::distance(value, target);
    return distance <= step ? target : value + (target - value) * (step / distance);
}

// ---- Angles ----
float AngleBetween(float from, float to);  // the short way, -180 to 180
float BlendAngle(float a, float b, float share);
float MoveAngle(float angle, float target, float step);
float SignedAngle(float3 from, float3 to, float3 axis);  // clockwise, seen against the axis

// Turns by roll about z, then by pitch about x, then by yaw about y. Positive pitch looks down.
quat Euler(float pitch, float yaw, float roll = 0);
float3 EulerOf(quat turn);  // pitch, yaw and roll, each from 0 up to 360
quat LookAlong(float3 forward, float3 up = {0, 1, 0});  // no turn at all if there is no direction

// Follows a target as if on a soft spring that never swings over. `speed` belongs to the caller and
// is kept from frame to frame; the target is nearly reached after twice the seconds.
float Damp(
    float value, float target, float& speed, float seconds, float dt, float topSpeed = INFINITY);
float DampAngle(
    float angle, float target, float& speed, float seconds, float dt, float topSpeed = INFINITY);

// A smooth line through its keys, which stand in order of time. Before the first and after the last
// it is level.
struct Curve {
    struct Key {
        float time, value;
    };
    std::vector<Key> keys;

    float At(float time) const;
};

float Noise(float2 place);  // 0 to 1, smooth, about one hill or dip in each square
