#include "people/Suitcase.h"

namespace {

constexpr float HandleLength = 0.93f;                                       // from the wheels
constexpr float3 Beside{0.38f, 0.93f, 0.08f}, Behind{0.2f, 0.69f, -0.08f};  // where the hand is

}  // namespace

void Suitcase::OnPose() {
    if (held == 0) return;
    auto* animator = Get<Animator>();
    const float3 hand = Blend(Beside, Behind, pulled);
    animator->ReachFor(Side::Right, Owner().ToWorld(hand + float3(0, 0.05f, 0)), held);
    animator->TurnHand(Side::Right, Owner().Rotation() * float3(-0.1f, -1, 0.15f - 0.5f * pulled),
        Owner().Right(), held);
    if (held == 1) animator->Grip(Side::Right, 0.8f);
}

void Suitcase::OnLate(float dt) {
    const auto* animator = Get<Animator>();
    const bool moves = animator->GroundSpeed() > 0.35f && !PutDown::Sits(*animator);
    pulled = MoveTowards(pulled, moves ? 1 : 0, dt / 0.5f);
    held = MoveTowards(held, moves || animator->State() == "Idle" ? 1 : 0, dt / 0.4f);

    // The wheels follow the hand as on a rope, so they cut corners.
    const float ground = Owner().Position().y;
    const float3 hand = Owner().ToWorld(Blend(Beside, Behind, pulled));
    const float3 below(hand.x, ground, hand.z);
    const float high = hand.y - ground;
    const float away = std::sqrt(std::max(HandleLength * HandleLength - high * high, 0.0f));
    if (!std::exchange(placed, true)) wheels = below - Owner().Forward() * away;
    float3 back = Unit(float3(wheels.x - below.x, 0, wheels.z - below.z));
    if (back == float3(0) || away < 0.12f || pulled == 0) back = -Owner().Forward();
    wheels = below + back * away;
    const float3 handle = hand - wheels;
    stands.Show(*suitcase, *animator, dt, wheels,
        LookAlong(glm::cross(handle, glm::cross(-back, float3(0, 1, 0))), handle));
}
