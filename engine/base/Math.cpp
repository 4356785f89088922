#include "engine/base/Math.h"

#include <cstdint>

namespace {

constexpr float3 Right{1, 0, 0}, Up{0, 1, 0}, Forward{0, 0, 1};

float Within360(float angle) {
    angle = std::fmod(angle, 360.0f);
    return angle < 0 ? angle + 360 : angle;
}

// A slope for each corner of the grid, the same in every run.
float2 SlopeAt(float2 corner) {
    uint32_t mixed = uint32_t(int32_t(corner.x)) * 0x8DA6B343 ^
                     uint32_t(int32_t(corner.y)) * 0xD8163841;
    mixed = (mixed ^ (mixed >> 15)) * 0x2C1B3C6D;
    const float angle = float(mixed >> 8) / float(1 << 24) * 2 * std::numbers::pi_v<float>;
    return {std::cos(angle), std::sin(angle)};
}

}  // namespace

float AngleBetween(float from, float to) {
    return std::remainder(to - from, 360.0f);
}

float BlendAngle(float a, float b, float share) {
    return a + AngleBetween(a, b) * Clamp01(share);
}

float MoveAngle(float angle, float target, float step) {
    return MoveTowards(angle, angle + AngleBetween(angle, target), step);
}

float SignedAngle(float3 from, float3 to, float3 axis) {
    const float3 across = glm::cross(from, to);
    const float angle = glm::degrees(std::atan2(glm::length(across), glm::dot(from, to)));
    return glm::dot(across, axis) < 0 ? -angle : angle;
}

quat Euler(float pitch, float yaw, float roll) {
    return glm::angleAxis(glm::radians(yaw), Up) * glm::angleAxis(glm::radians(pitch), Right) *
           glm::angleAxis(glm::radians(roll), Forward);
}

float3 EulerOf(quat turn) {
    const float3 forward = turn * Forward, right = turn * Right;
    const float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f));
    float yaw = std::atan2(forward.x, forward.z);
    float roll = std::atan2(right.y, (turn * Up).y);
    if (std::abs(forward.y) > 0.99999f) {  // straight up or down, yaw and roll are the same turn
        yaw = std::atan2(-right.z, right.x);
        roll = 0;
    }
    return {Within360(glm::degrees(pitch)), Within360(glm::degrees(yaw)),
        Within360(glm::degrees(roll))};
}

quat LookAlong(float3 forward, float3 up) {
    forward = Unit(forward);
    if (forward == float3(0)) return {1, 0, 0, 0};
    float3 right = Unit(glm::cross(up, forward));
    if (right == float3(0)) right = Right;  // along `up` any will do
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

float Damp(float value, float target, float& speed, float seconds, float dt, float topSpeed) {
    if (dt <= 0) return value;
    const float pull = 2 / std::max(seconds, 0.0001f);
    const float most = topSpeed * seconds;
    const float away = std::clamp(value - target, -most, most);

    // The exact course of a spring that is damped just enough.
    const float left = std::exp(-pull * dt);
    const float rush = (speed + pull * away) * dt;
    speed = (speed - pull * rush) * left;
    const float next = value - away + (away + rush) * left;

    const bool beyond = (target > value) == (next > target);
    if (!beyond) return next;
    speed = 0;
    return target;
}

float DampAngle(float angle, float target, float& speed, float seconds, float dt, float topSpeed) {
    return Damp(angle, angle + AngleBetween(angle, target), speed, seconds, dt, topSpeed);
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;

    // The slope at a key is the mean of those to its neighbours.
    auto slopeTo = [](const Key& a, const Key& b) {
        return (b.value - a.value) / (b.time - a.time);
    };
    auto slopeAt = [&](std::vector<Key>::const_iterator key) {
        if (key == keys.begin()) return slopeTo(key[0], key[1]);
        if (key + 1 == keys.end()) return slopeTo(key[-1], key[0]);
        return (slopeTo(key[-1], key[0]) + slopeTo(key[0], key[1])) / 2;
    };
    const auto last = next - 1;
    const float length = next->time - last->time;
    const float t = (time - last->time) / length, rest = 1 - t;
    return rest * rest * ((1 + 2 * t) * last->value + t * length * slopeAt(last)) +
           t * t * ((3 - 2 * t) * next->value - rest * length * slopeAt(next));
}

float Noise(float2 place) {
    const float2 corner = glm::floor(place), inside = place - corner;
    auto height = [&](float2 step) { return glm::dot(SlopeAt(corner + step), inside - step); };
    const float2 share = inside * inside * inside * (inside * (inside * 6.0f - 15.0f) + 10.0f);
    const float near = glm::mix(height({0, 0}), height({1, 0}), share.x);
    const float far = glm::mix(height({0, 1}), height({1, 1}), share.x);
    return Clamp01(0.5f + glm::mix(near, far, share.y) * std::numbers::sqrt2_v<float> / 2);
}
