#include "content/people/Gait.h"

#include "content/people/Stance.h"

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

float Wave(float share, float highest = 0) {
    return std::cos(Turn * (share - highest));
}

struct Step {
    float3 ankle;  // from its place while standing
    float toesUp, toesBent;
};

class Walker {
public:
    Walker(const Skeleton& skeleton, const Build& build, const Gait& gait)
        : skeleton(skeleton), build(build), gait(gait), scale(build.Scale()) {
        // As high as the legs allow in the moment in which they stretch farthest.
        hipsHeight = 0.05f;
        for (float share = 0; share < 1; share += 1 / 64.0f)
            hipsHeight = std::min(hipsHeight, HighestHips(share));
    }

    Posture At(float share) const { return Take(skeleton, StanceAt(share)); }

private:
    Step OnGround(float share, quat out) const {
        const float done = share / gait.onGround;
        const float3 ground = float3(0, -gait.climb, -gait.speed) *
                                  (gait.seconds * (share - gait.onGround / 2)) +
                              float3(0, 0, gait.ahead * scale);
        float toesUp = 0;
        if (done < gait.flatFrom) toesUp = gait.lands * (1 - SmoothStep(done / gait.flatFrom));
        if (done > gait.flatTo) {
            const float off = (done - gait.flatTo) / (1 - gait.flatTo);
            toesUp = gait.leaves * std::pow(off, 1.7f);
        }
        // It rolls over the heel first, then over the ball.
        const float3 pivot = (toesUp > 0 ? Heel : BallOfFoot) * scale;
        const quat turn = glm::angleAxis(glm::radians(-toesUp), float3(1, 0, 0));
        return {ground + out * (pivot - turn * pivot), toesUp, std::max(-toesUp, 0.0f)};
    }

    Step InAir(float share, quat out) const {
        const float length = 1 - gait.onGround, done = (share - gait.onGround) / length;
        constexpr float Near = 0.004f;
        const Step from = OnGround(gait.onGround, out), to = OnGround(0, out);
        const float3 leaving = (from.ankle - OnGround(gait.onGround - Near, out).ankle) / Near *
                               length;
        float3 landing = (OnGround(Near, out).ankle - to.ankle) / Near * length * gait.pullBack;
        landing.y = -gait.stamp * scale;
        const float rest = 1 - done;
        float3 ankle = rest * rest * ((1 + 2 * done) * from.ankle + done * leaving) +
                       done * done * ((3 - 2 * done) * to.ankle - rest * landing);
        const float high = std::sin(std::numbers::pi_v<float> * std::pow(done, 0.75f));
        ankle.y += gait.lift * scale * std::pow(high, 1.4f);
        const float toesUp = Blend(from.toesUp, to.toesUp, SmoothStep(0, 0.85f, done));
        return {ankle, toesUp, from.toesBent * (1 - SmoothStep(0, 0.4f, done))};
    }

    Step StepAt(float share, float outDegrees) const {
        const quat out = Euler(0, outDegrees);
        share -= std::floor(share);
        return share < gait.onGround ? OnGround(share, out) : InAir(share, out);
    }

    Stance StanceAt(float share) const {
        Stance stance;
        stance.hips = float3(-gait.sway * Wave(share, gait.onGround / 2) * scale,
            hipsHeight + gait.bob * scale * Wave(2 * share, 2 * gait.highest), 0);

        // The hip goes ahead with its foot, and drops where no foot bears it.
        const float turn = gait.hipsTurn * Wave(share), drop = gait.hipsDrop * Wave(share, 0.17f);
        stance.hipsTurn = {gait.bow * 0.6f, turn, -drop};
        const float chest = -gait.chestTurn * Wave(share, 0.03f);
        stance.waist = {gait.bow * 0.2f + build.stoop * 0.5f, (chest - turn) / 2, drop * 0.75f};
        stance.chest = {gait.bow * 0.2f + build.stoop * 0.5f, (chest - turn) / 2, drop * 0.4f};
        stance.gaze = {2 + build.stoop * 0.4f, chest * 0.15f, 0};

        for (Side side : LeftAndRight) {
            const float own = share + (side == Side::Right ? 0.5f : 0);
            Stance::Foot& foot = stance.FootOn(side);
            const Step step = StepAt(own, foot.out * Outwards(side));
            foot.at = step.ankle - float3(Outwards(side) * gait.narrow * scale, 0, 0);
            foot.toesUp = step.toesUp;
            foot.toesBent = step.toesBent;

            // Arms swing against the legs, a little late, and bend on their way ahead.
            Stance::Arm& arm = stance.ArmOn(side);
            const float swing = -Wave(own, 0.04f), ahead = (swing + 1) / 2;
            arm.forward = std::lerp(-gait.armsBack, gait.armsAhead, ahead) * build.vigour;
            arm.elbow = gait.elbow + gait.elbowAhead * (1 - Wave(own, 0.10f)) / 2 * build.vigour;
            arm.inwards = gait.inwards * ahead;
        }
        if (gait.waves) WaveHand(share, stance);
        return stance;
    }

    void WaveHand(float share, Stance& stance) const {
        const float aside = Wave(share, 0.2f);
        Stance::Arm& arm = stance.ArmOn(Side::Right);
        arm.at = skeleton.Place(Bone::RightArm) + stance.hips +
                 float3(0.13f + 0.13f * aside, 0.43f - 0.03f * aside * aside, 0.13f) * scale;
        arm.elbowTo = {1, -0.3f, 0.3f};
        arm.fingersTo = Unit({0.45f * aside, 1, 0.1f});
        arm.backOfHandTo = {0, 0.1f, -1};
        arm.grip = 0.04f;
    }

    float HighestHips(float share) const {
        const Stance stance = StanceAt(share);
        const Posture posture = Take(skeleton, stance);
        PlacedBody placed;
        placed.Place(skeleton, posture);
        float highest = 1;
        for (Side side : LeftAndRight) {
            const float own = share + (side == Side::Right ? 0.5f : 0);
            if (own - std::floor(own) > gait.onGround) continue;
            const Limb leg = Limb::Leg(side);
            const float3 hip = skeleton.Place(leg.upper), knee = skeleton.Place(leg.lower),
                         ankle = skeleton.Place(leg.end);
            const float length = gait.straight *
                                 (glm::distance(hip, knee) + glm::distance(knee, ankle));
            const float3 foot = ankle + stance.feet[size_t(side)].at,
                         from = placed.places[skeleton.Find(leg.upper)];
            const float2 away(foot.x - from.x, foot.z - from.z);
            const float up = std::sqrt(std::max(length * length - glm::dot(away, away), 0.0f));
            highest = std::min(highest, foot.y + up - from.y + hipsHeight);
        }
        return highest;
    }

    const Skeleton& skeleton;
    const Build& build;
    const Gait& gait;
    float scale;
    float hipsHeight = 0;
};

}  // namespace

std::shared_ptr<const Motion> MakeGait(const Skeleton& skeleton, const Build& build, Gait gait) {
    // Shorter people take shorter steps, and more of them; but stairs are the same for all.
    if (gait.climb == 0) {
        const float reach = build.Scale() * build.legs * build.vigour;
        gait.seconds *= std::sqrt(build.Scale());
        gait.speed *= reach / std::sqrt(build.Scale());
    }
    const Walker walker(skeleton, build, gait);
    return Motion::Make({.name = gait.name,
                            .seconds = gait.seconds,
                            .loops = true,
                            .speed = gait.speed,
                            .climb = gait.climb},
        [&](float share) { return walker.At(share); });
}
