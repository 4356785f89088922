/*
 * Moves a walker over the ground and derives from his feet where his eyes are. StandAt sets
 * everything at once, while Walk turns him first and then steps, so that a step already follows
 * the new heading.
 */
#include "bus_company/depot/WalkingEyes.h"

#include "people/Steps.h"

#include <algorithm>

namespace {

constexpr float WalkSpeed = 1.7f, RunSpeed = 4.2f;
constexpr float FarthestPitch = 70;
constexpr float EaseGround = 3.5f;                                         // metres a second
constexpr float BobWalking = 3.2f, BobRunning = 2.4f, BobHeight = 0.035f;  // by metres walked

}  // namespace

void WalkingEyes::StandAt(float3 place, float newHeading) {
    PutAside(place);
    eyeGround = feet.y;
    heading = newHeading;
    pitch = 0;
}

void WalkingEyes::Walk(const ExploreControls& controls, float dt) {
    heading += controls.turned.x;
    pitch = std::clamp(pitch + controls.turned.y, -FarthestPitch, FarthestPitch);

    const float speed = controls.running ? RunSpeed : WalkSpeed;
    const float3 way = WayOf(controls.move, Euler(0, heading));
    const float3 before = feet;
    // The body decides how far he really gets. The bob below grows by that distance, so it rests
    // when he is held up by a wall.
    feet = body.Walk(feet, way * speed * dt);
    eyeGround = MoveTowards(eyeGround, feet.y, EaseGround * dt);
    bob += glm::distance(float2(feet.x, feet.z), float2(before.x, before.z)) *
           (controls.running ? BobRunning : BobWalking);
}

float3 WalkingEyes::Place() const {
    return {feet.x, eyeGround + Height + std::sin(2 * bob) * BobHeight, feet.z};
}
