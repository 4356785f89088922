/*
 * Speed times turn rate gives the sideways pull, and the tilt is eased towards the angle at which
 * it balances gravity.
 */
#include "driving/town/traffic/LeansIntoBends.h"

namespace {
constexpr float Gravity = 9.81f, Follows = 5;  // shares a second
}

void LeansIntoBends::OnFrame(float dt) {
    const auto* body = Get<RigidBody>();
    if (!body || !leaning) return;
    const float pull = glm::length(body->Velocity()) * body->TurnVelocity().y;
    // At 10 m/s and 0.5 rad/s the pull is 5 m/s², which asks for about 27 degrees.
    const float wanted = -glm::degrees(std::atan(pull / Gravity));
    if (std::abs(wanted - lean) < 0.1f) return;
    lean = Blend(lean, wanted, Follows * dt);
    leaning->SetLocalRotation(Euler(0, 0, lean));
}
