/*
 * Lays the hose along a curve from the tip of a turning arm to the lance, or to a point below the
 * arm while no lance is held. OnLate turns the arm, finds the four bends of the curve and hands
 * them to Lay, which writes one move for each link. The renderer got the same BoneMoves in
 * OnStart.
 */
#include "car_wash/by_hand/WaterHose.h"

namespace {

constexpr float3 Up{0, 1, 0};

}  // namespace

float3 WaterHose::RestOf(int link) {
    constexpr float Wide = 2.4f, High = 3.2f;
    // Each link is a quarter turn further and a bit lower: link 5 rests at about (0, -1.07, 2.4).
    const float turn = std::numbers::pi_v<float> * float(link) / 2;
    return {Wide * std::cos(turn), -High * float(link) / (Links - 1), Wide * std::sin(turn)};
}

void WaterHose::OnStart() {
    hose->FollowBones(links);
}

void WaterHose::OnLate(float dt) {
    constexpr float HoldPerSecond = 2.5f, ArmSeconds = 0.5f, SwaySeconds = 0.25f, Hangs = 1.5f;
    constexpr float Aside = 38;  // degrees, or whoever looks over his shoulder has it in the way
    constexpr float3 Coupling{0, -0.115f, -0.046f};  // below the grip of a lance
    const WashToolController::ToolEntry* entry = tools->CurrentEntry();
    const bool inUse = entry && entry->spray;
    // Taking up the lance takes 0.4 seconds from 0 to 1.
    held = MoveTowards(held, inUse ? 1 : 0, HoldPerSecond * dt);

    const float3 from = arm->Position(), worker = tools->Owner().Position() - from;
    const float heading = glm::degrees(std::atan2(worker.x, worker.z)),
                now = EulerOf(arm->Rotation()).y;
    arm->SetRotation(Euler(0, DampAngle(now, heading + Aside, turning, ArmSeconds, dt)));

    const float3 begin = from + arm->Forward() * ArmLength, hanging = begin - Up * Hangs;
    const float share = SmoothStep(held);
    const Object& lance = inUse ? *entry->model : *arm;
    // The end itself isn't smoothed by sway, so it sits right on the coupling once share is 1.
    // Only the bend before it lags.
    const float3 end = Blend(hanging, inUse ? lance.ToWorld(Coupling) : hanging, share);
    for (int axis = 0; axis < 3; ++axis)
        sway[axis] = Damp(sway[axis], end[axis], swaying[axis], SwaySeconds, dt);
    // It falls from the arm and comes up to the hand.
    const float3 below = Blend(
        hanging + Up * 0.5f, sway - Up * 0.75f + worker * float3(0.08f, 0, 0.08f), share);
    Lay({begin, begin - Up * 0.9f, below, end});
}

void WaterHose::Lay(const std::array<float3, 4>& bends) {
    constexpr float Thick = 0.02f;
    const Object& space = hose->Owner();
    const quat inSpace = glm::inverse(space.Rotation());
    for (int link = 0; link < Links; ++link) {
        const float t = float(link) / (Links - 1), rest = 1 - t;
        float3 place = rest * rest * rest * bends[0] + 3 * rest * rest * t * bends[1] +
                       3 * rest * t * t * bends[2] + t * t * t * bends[3];
        // Keeps the middle of the hose two centimetres above height zero.
        place.y = std::max(place.y, Thick);
        // The slope of the curve without its factor 3, which Unit would drop anyway.
        const float3 along = rest * rest * (bends[1] - bends[0]) +
                             2 * rest * t * (bends[2] - bends[1]) + t * t * (bends[3] - bends[2]);
        // The move turns the link's rest place and then shifts it: turn * RestOf(link) plus this
        // offset is just the wanted place.
        const quat turn = inSpace * LookAlong(Unit(along), float3(0.3f, 0, 1));
        (*links)[size_t(link)] = {turn, space.ToLocal(place) - turn * RestOf(link)};
    }
    if (hose->InUse()) hose->BonesMoved();
}
