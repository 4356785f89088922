#include "engine/physics/OnFoot.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float3 Up{0, 1, 0};
constexpr float LookUp = 1.1f, LookDown = 1.9f;
constexpr float LevelFrom = 0.7f;  // the height of a normal that still carries somebody

}  // namespace

float OnFoot::GroundAt(float3 feet) const {
    float highest = -INFINITY;
    for (const Hit& hit : Physics::RayAll(feet + Up * LookUp, -Up, LookUp + LookDown, among)) {
        if (hit.normal.y > LevelFrom) highest = std::max(highest, hit.point.y);
    }
    return std::isfinite(highest) ? highest : 0;
}

bool OnFoot::CanStand(float3 feet) const {
    const float ground = GroundAt(feet);
    if (!allowed(feet) || ground - feet.y > highestStep) return false;
    const float3 below(feet.x, ground, feet.z);
    return Physics::Overlaps(Physics::Capsule{below + Up * (highestStep + radius),
                                 below + Up * (height - radius), radius},
        among)
        .empty();
}

float3 OnFoot::Walk(float3 feet, float3 by) const {
    by.y = 0;
    if (const float way = glm::length(by); way > radius) {  // or he would jump through walls
        const int steps = int(std::ceil(way / radius));
        for (int i = 0; i < steps; ++i)
            feet = Walk(feet, by / float(steps));
        return feet;
    }
    const bool free = CanStand(feet);
    const auto onGround = [&](float3 place) {
        return float3(place.x, GroundAt({place.x, feet.y, place.z}), place.z);
    };
    if (!free && allowed(feet + by)) return onGround(feet + by);

    if (CanStand(feet + by)) return onGround(feet + by);
    // Along a wall he gets as far as his way leads along it.
    for (const float turn : {15.0f, 30.0f, 45.0f, 60.0f, 75.0f, 85.0f}) {
        const float3 slid = by * std::cos(glm::radians(turn));
        const float3 left = feet + Euler(0, -turn) * slid, right = feet + Euler(0, turn) * slid;
        const bool leftFree = CanStand(left), rightFree = CanStand(right);
        if (leftFree != rightFree) return onGround(leftFree ? left : right);
        if (leftFree) break;
    }
    // Straight on he stops, but goes round a post.
    for (const float side : {90.0f, -90.0f}) {
        constexpr float Room = 0.6f;
        const float3 aside = Euler(0, side) * by;
        if (CanStand(feet + aside) && CanStand(feet + Room * (Unit(by) + Unit(aside))))
            return onGround(feet + aside);
    }
    return onGround(feet);
}
