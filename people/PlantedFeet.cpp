#include "people/PlantedFeet.h"

#include "engine/base/Clock.h"

namespace {

constexpr float Walks = 0.3f;  // metres a second, from which on the clip does it all
constexpr float SecondsToPlant = 0.2f, StepSeconds = 0.27f;
constexpr float FarOff = 0.09f;  // metres
constexpr float TurnedOff = 22;  // degrees
constexpr float HipsPerSecond = 14;
constexpr float LostTouch = 0.8f;  // somebody was put elsewhere

float HeadingOf(const Animator& figure) {
    return EulerOf(figure.Owner().Rotation()).y;
}

}  // namespace

void PlantedFeet::Remember(const Animator& figure) {
    for (Side side : LeftAndRight)
        feet[size_t(side)].wanted = float3(figure.Place(On(side, Bone::LeftFoot))[3]);
}

void PlantedFeet::Step(Foot& foot, const Foot& other, float heading, float seconds) const {
    const auto off = [heading](const Foot& each) {
        const float3 way = each.wanted - each.at;
        return std::hypot(way.x, way.z) / FarOff +
               std::abs(AngleBetween(each.heading, heading)) / TurnedOff;
    };
    if (foot.step >= 1 && other.step >= 0.9f && off(foot) > 1 && off(foot) >= off(other)) {
        foot.step = 0;
        foot.from = foot.at;
        foot.fromHeading = foot.heading;
    }
    if (foot.step >= 1) return;
    foot.step = std::min(foot.step + seconds / StepSeconds, 1.0f);
    const float share = SmoothStep(foot.step);
    foot.at = Blend(foot.from, foot.wanted, share);
    foot.heading = BlendAngle(foot.fromHeading, heading, share);
}

// How much lower the hips have to be for a leg that would not reach the ground.
float PlantedFeet::TooHigh(const Animator& figure) const {
    constexpr float NearlyStraight = 0.995f;
    float most = 0;
    for (Side side : LeftAndRight) {
        const auto place = [&](Bone left) { return float3(figure.Place(On(side, left))[3]); };
        const float3 hip = place(Bone::LeftThigh), knee = place(Bone::LeftShin);
        const float leg = NearlyStraight *
                          (glm::distance(hip, knee) + glm::distance(knee, place(Bone::LeftFoot)));
        const Foot& foot = feet[size_t(side)];
        const float away = std::hypot(hip.x - foot.at.x, hip.z - foot.at.z),
                    high = std::sqrt(std::max(leg * leg - away * away, 0.0f));
        if (foot.step >= 1) most = std::max(most, hip.y - foot.wanted.y - high);
    }
    return most;
}

void PlantedFeet::Put(Animator& figure) {
    const float seconds = Clock::FrameTime(), heading = HeadingOf(figure);
    const bool walks = figure.GroundSpeed() > Walks;
    for (Foot& foot : feet) {
        if (planted > 0 && glm::distance(foot.at, foot.wanted) < LostTouch) continue;
        foot = {.wanted = foot.wanted, .at = foot.wanted, .heading = heading};
    }
    planted = MoveTowards(planted, walks ? 0 : 1, seconds / SecondsToPlant);
    if (planted == 0) return;

    for (Side side : LeftAndRight) {
        Foot& foot = feet[size_t(side)];
        if (walks)  // the clip takes over
            foot.at = Blend(foot.at, foot.wanted, seconds * 2 / SecondsToPlant);
        else
            Step(foot, feet[size_t(side) ^ 1], heading, seconds);
    }
    lowered = std::lerp(lowered, TooHigh(figure), Clamp01(HipsPerSecond * seconds));
    figure.MoveHips({0, -planted * lowered, 0});
    for (Side side : LeftAndRight) {
        const Foot& foot = feet[size_t(side)];
        const float far = glm::distance(
            float2(foot.from.x, foot.from.z), float2(foot.wanted.x, foot.wanted.z));
        const float lift = foot.step < 1 ? std::sin(std::numbers::pi_v<float> * foot.step) *
                                               (0.035f + 0.12f * std::min(far, 0.4f))
                                         : 0;
        figure.PutFoot(side, {foot.at.x, foot.wanted.y + lift, foot.at.z}, planted);
        figure.Turn(
            On(side, Bone::LeftFoot), Euler(0, AngleBetween(heading, foot.heading) * planted));
    }
}
