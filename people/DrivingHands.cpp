#include "people/DrivingHands.h"

#include "engine/base/Clock.h"

#include <utility>

namespace {

// Degrees from the top of the rim, to each hand's own side. Farther up it is out of reach.
constexpr float Home = 62, Lowest = 106, Highest = 40;
constexpr float SecondsToMove = 0.32f;
constexpr float LiftedOff = 0.05f;

}  // namespace

float DrivingHands::Top() const {
    const float3 away = wheel->Forward(), up = Unit(float3(0, 1, 0) - away * away.y);
    return -SignedAngle(up, wheel->Up(), away);
}

void DrivingHands::OnPose() {
    constexpr float Level = 12, Slow = 6;  // degrees, and degrees a second
    if (!wheel) return;
    const float top = Top(), turns = std::abs(AngleBetween(std::exchange(lastTop, top), top));
    const bool still = std::abs(top) < Level || turns < Slow * Clock::FrameTime();
    heldStill = still ? heldStill + Clock::FrameTime() : 0;
    for (Side side : LeftAndRight)
        Move(side, Clock::FrameTime());
}

void DrivingHands::Move(Side side, float seconds) {
    Hand &hand = hands[size_t(side)], &other = hands[size_t(side) ^ 1];
    const float out = Outwards(side), top = Top();
    if (!std::exchange(hand.holds, true)) hand.held = Home * out - top;

    const float now = AngleBetween(0, hand.held + top) * out;
    const bool rests = heldStill > 1 && std::abs(now - Home) > 15;
    if (hand.moving >= 1 && other.moving >= 1 && (rests || now > Lowest || now < Highest)) {
        hand.moving = 0;
        hand.from = now;
        // In a bend it takes hold at the other end, so that the next way is a long one.
        hand.to = rests ? Home : now > Home ? Highest + 3 : Lowest - 5;
    }
    float angle = now, lifted = 0;
    if (hand.moving < 1) {
        hand.moving = std::min(hand.moving + seconds / SecondsToMove, 1.0f);
        angle = std::lerp(hand.from, hand.to, SmoothStep(hand.moving));
        lifted = std::sin(std::numbers::pi_v<float> * hand.moving);
        hand.held = angle * out - top;
    }

    const quat straight = wheel->Rotation() * Euler(0, 0, top);
    const float turn = glm::radians(angle * out);
    const float3 away = wheel->Forward(),
                 outwards = straight * float3(std::sin(turn), std::cos(turn), 0);
    const float3 upwards = glm::cross(away, outwards) * out;
    // Palms lie on the outer side of the rim, and the fingers come back within it: he sees them.
    const float3 fingers = Unit(outwards * 0.34f + away * 0.94f + upwards * 0.3f);
    const float3 back = Unit(outwards * 0.94f - away * 0.34f);
    const float3 rim = wheel->Position() + outwards * radius - away * (LiftedOff * lifted);
    auto* animator = Get<Animator>();
    animator->ReachFor(side, rim - fingers * 0.078f + back * 0.032f);
    animator->TurnHand(side, fingers, back);
    animator->Grip(side, 0.85f - 0.55f * lifted);
    // One by one: the little finger takes hold first and lets go last.
    for (Finger finger : Fingers) {
        const float open = std::min(lifted * (2.2f - 0.4f * float(finger)), 1.0f);
        animator->Grip(side, finger, 0.85f - 0.55f * open);
    }
}
