#include "people/Steps.h"

#include "engine/animation/Animator.h"
#include "engine/device/Input.h"

#include <algorithm>

float2 PushOfKeys(float walks) {
    const float2 keys(Input::AxisRaw("Horizontal"), Input::AxisRaw("Vertical"));
    return keys * ((Input::Held(Key::Shift) ? 1 : walks) / std::max(glm::length(keys), 1.0f));
}

float3 WayOf(float2 push, quat eye) {
    // Who looks straight down goes where the top of the picture is.
    const float3 ahead = eye * float3(0, 0, 1), level = ahead * float3(1, 0, 1);
    const float3 front = glm::dot(level, level) < 0.001f
                             ? Unit(eye * float3(0, ahead.y > 0 ? -1 : 1, 0) * float3(1, 0, 1))
                             : Unit(level);
    return push.x * float3(front.z, 0, -front.x) + push.y * front;
}

void TurnTo(Object& who, float3 way, float mostDegrees) {
    const float heading = glm::degrees(std::atan2(way.x, way.z));
    who.SetRotation(Euler(0, MoveAngle(EulerOf(who.Rotation()).y, heading, mostDegrees)));
}

void KeepPace(Animator& legs, float speed) {
    constexpr float Slowest = 0.45f, Fastest = 2;
    const Motion* motion = legs.Playing();
    const float usual = motion ? motion->speed * legs.Owner().Scale().y : 0;
    legs.speed = speed > 0 && usual > 0.1f ? std::clamp(speed / usual, Slowest, Fastest) : 1;
}
