#include "content/people/Motions.h"

#include "content/people/Gait.h"
#include "content/people/Stance.h"
#include "content/shapes/Line.h"

#include <algorithm>

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

// A value that goes through its keys (share of the whole, value) and comes back to the first one.
class Loop {
public:
    Loop(std::initializer_list<float2> keys) {
        std::vector<float2> points;
        for (float round : {-1.0f, 0.0f, 1.0f}) {
            for (float2 key : keys)
                points.push_back({key.x + round, key.y});
        }
        line = Line(std::move(points));
    }
    float operator()(float share) const { return line(share); }

private:
    Line line;
};

class Stage {
public:
    explicit Stage(const Build& build)
        : build(build), scale(build.Scale()), skeleton(MakeSkeleton(build)) {}

    std::shared_ptr<const Moves> AllMoves() {
        auto moves = std::make_shared<Moves>();
        moves->skeleton = skeleton;
        for (std::shared_ptr<const Motion> motion :
            {Idle(), Walk(), Run(), HelloRun(), Climb(), Descend(), Look(), Phone(), Drive(),
                Sleep(), Repair(), BetweenStandingAndSitting("SitDown", true),
                BetweenStandingAndSitting("StandUp", false)})
            moves->states.push_back({motion->name, motion});
        moves->states.push_back({"Sit", Sit()});
        const auto ended = [](const Animator& animator) { return animator.Ended(); };
        moves->ways = {{"SitDown", "Sit", ended, 0.3f}, {"StandUp", "Idle", ended, 0.4f}};
        return moves;
    }

    // What may be played in the place of the usual clip on a seat.
    std::shared_ptr<const Motion> SeatedIn(std::string_view clip) {
        if (clip == "Sit_LeanBack") return LeanBack();
        if (clip == "Sit_Selonjor") return LegsStretched();
        if (clip == "Sit_Phone") return PhoneOnSeat();
        return Sit();
    }

private:
    std::shared_ptr<const Motion> Walk() { return MakeGait(*skeleton, build, {.name = "Walk"}); }

    std::shared_ptr<const Motion> Run() { return MakeGait(*skeleton, build, Running("Run")); }

    // Late for the bus, and the driver should see it.
    std::shared_ptr<const Motion> HelloRun() {
        Gait gait = Running("HelloRun");
        gait.waves = true;
        return MakeGait(*skeleton, build, gait);
    }

    static Gait Running(std::string name) {
        return {.name = std::move(name),
            .seconds = 0.68f,
            .speed = 2.75f,
            .onGround = 0.33f,
            .ahead = -0.11f,
            .lands = 6,
            .leaves = -58,
            .flatFrom = 0.2f,
            .flatTo = 0.35f,
            .lift = 0.27f,
            .pullBack = 0.6f,
            .narrow = 0.045f,
            .bow = 9,
            .bob = 0.04f,
            .highest = 0.42f,
            .sway = 0.012f,
            .hipsTurn = 8,
            .hipsDrop = 4,
            .chestTurn = 11,
            .straight = 0.99f,
            .armsAhead = 34,
            .armsBack = 48,
            .elbow = 78,
            .elbowAhead = 22,
            .inwards = 22};
    }

    // Up the stairs of a bus, 0.22 high and 0.32 deep.
    std::shared_ptr<const Motion> Climb() {
        constexpr float Seconds = 1.5f;
        return MakeGait(*skeleton, build,
            {.name = "Climb",
                .seconds = Seconds,
                .speed = 2 * 0.32f / Seconds,
                .climb = 2 * 0.22f / Seconds,
                .onGround = 0.64f,
                .ahead = 0.06f,
                .lands = 3,
                .leaves = -32,
                .flatTo = 0.7f,
                .lift = 0.15f,
                .narrow = 0.01f,
                .bow = 13,
                .bob = 0.012f,
                .highest = 0.45f,
                .sway = 0.035f,
                .hipsTurn = 3,
                .hipsDrop = 5,
                .chestTurn = 4,
                .armsAhead = 26,
                .armsBack = 4,
                .elbow = 26,
                .elbowAhead = 26});
    }

    // Down them again.
    std::shared_ptr<const Motion> Descend() {
        constexpr float Seconds = 1.3f;
        return MakeGait(*skeleton, build,
            {.name = "Descend",
                .seconds = Seconds,
                .speed = 2 * 0.32f / Seconds,
                .climb = -2 * 0.22f / Seconds,
                .onGround = 0.62f,
                .ahead = -0.02f,
                .lands = -18,
                .leaves = -30,
                .flatTo = 0.5f,
                .lift = 0.05f,
                .narrow = 0.01f,
                .bow = 4,
                .bob = 0.02f,
                .highest = 0.3f,
                .sway = 0.03f,
                .hipsTurn = 4,
                .hipsDrop = 5,
                .chestTurn = 5,
                .armsAhead = 14,
                .armsBack = 10,
                .elbow = 24,
                .elbowAhead = 14});
    }

    // Standing on both feet, with the weight now on one, now on the other.
    Stance Standing(float side, float breath) const {
        Stance stance;
        stance.hips = float3(0.035f * side, -0.012f - 0.006f * std::abs(side), 0) * scale;
        stance.hipsTurn = {0, -3 * side, 4.5f * side};
        stance.waist = {build.stoop * 0.5f - 1, 1.5f * side, -3.4f * side};
        stance.chest = {build.stoop * 0.5f + 1 - 0.9f * breath, 1.5f * side, -2.2f * side};
        stance.gaze = {2 + build.stoop * 0.4f, 0, -0.6f * side};
        for (Side each : LeftAndRight) {
            const float free = Clamp01(-side * Outwards(each));  // this leg bears nothing
            Stance::Foot& foot = stance.FootOn(each);
            foot.at = float3(Outwards(each) * 0.012f, 0, 0.018f - 0.018f * Outwards(each)) * scale;
            foot.out = 11;
            foot.kneeTo = {0.12f * Outwards(each) * free, 0, 1};
            Stance::Arm& arm = stance.ArmOn(each);
            arm.forward = 1.5f + 1.5f * breath + build.stoop * 0.7f;
            arm.elbow = 16 + 5 * free;
            arm.inwards = 8;
        }
        return stance;
    }

    std::shared_ptr<const Motion> Make(std::string name, float seconds, auto stance) {
        return Motion::Make({.name = std::move(name), .seconds = seconds},
            [&](float share) { return Take(*skeleton, stance(share)); });
    }

    std::shared_ptr<const Motion> Idle() {
        const Loop side{{0, 0.9f}, {0.38f, 0.8f}, {0.47f, -0.8f}, {0.9f, -0.9f}};
        const Loop right{{0, 0}, {0.12f, 4}, {0.2f, 22}, {0.3f, 20}, {0.36f, -3}, {0.62f, -6},
            {0.7f, -26}, {0.8f, -24}, {0.88f, 0}};
        return Make("Idle", 11, [&](float share) {
            Stance stance = Standing(side(share), std::sin(share * Turn * 3));
            stance.gaze.right += right(share);
            stance.chest.right += right(share) * 0.18f;
            return stance;
        });
    }

    // Leans out and looks along the road for the bus, one hand over the eyes.
    std::shared_ptr<const Motion> Look() {
        const Loop out{{0, 0}, {0.14f, 1}, {0.66f, 1}, {0.82f, 0}};
        const Loop far{{0, 0}, {0.2f, 0.8f}, {0.34f, 1}, {0.5f, 0.75f}, {0.62f, 1}, {0.8f, 0}};
        return Make("Look", 6, [&](float share) {
            const float o = out(share), f = far(share);
            Stance stance = Standing(Blend(0.9f, -0.9f, o), std::sin(share * Turn * 2));
            stance.hips += float3(-0.015f, 0, 0.02f) * (o * scale);
            stance.waist.right -= 12 * f;
            stance.waist.bow += 3 * o;
            stance.chest.right -= 13 * f;
            stance.gaze.right = -62 * f;
            stance.gaze.bow = -2 * o;
            // The hand comes up to the forehead, turned with the head.
            const quat gaze = Euler(0, stance.gaze.right);
            Stance::Arm& arm = stance.ArmOn(Side::Right);
            arm.at = skeleton->Place(Bone::Head) +
                     (gaze * float3(0.115f, 0.15f, 0.135f) + stance.hips) * scale;
            arm.reached = o;
            arm.elbowTo = {1, -0.35f, 0.2f};
            arm.fingersTo = gaze * Unit({-1, 0.12f, 0.25f});
            arm.backOfHandTo = gaze * Unit({0.1f, 1, 0.45f});
            arm.grip = std::lerp(arm.grip, 0.1f, o);
            return stance;
        });
    }

    std::shared_ptr<const Motion> Phone() {
        const Loop side{{0, -0.9f}, {0.45f, -0.8f}, {0.55f, 0.6f}, {0.92f, 0.7f}};
        const Loop up{{0, 0}, {0.62f, 0}, {0.70f, 1}, {0.82f, 1}, {0.9f, 0}};  // looks for the bus
        return Make("Phone", 10, [&](float share) {
            const float breath = std::sin(share * Turn * 3), u = up(share);
            Stance stance = Standing(side(share), breath);
            stance.chest.bow += 4 - 3 * u;
            stance.gaze = {std::lerp(31.0f, 2.0f, u), std::lerp(-3.0f, -30.0f, u), 0};
            Stance::Arm& holds = stance.ArmOn(Side::Right);
            holds.at = skeleton->Place(Bone::Chest) +
                       float3(0.080f, -0.03f + 0.003f * breath - 0.03f * u, 0.30f) * scale;
            holds.elbowTo = {0.45f, -1, -0.35f};
            holds.fingersTo = Unit({-0.45f, 0.75f, 0.42f});
            holds.backOfHandTo = Unit({0.42f, -0.32f, 0.85f});
            holds.grip = 0.42f;
            Stance::Arm& rests = stance.ArmOn(Side::Left);
            rests.forward = 14;
            rests.inwards = 60;
            rests.elbow = 72;
            rests.grip = 0.3f;
            return stance;
        });
    }

    // On a seat: the hips where it is, the feet on the floor.
    Stance Seated(float leanBack, float breath) const {
        Stance stance;
        const float hip = skeleton->Place(Bone::LeftThigh).y,
                    knee = skeleton->Place(Bone::LeftShin).y, thigh = hip - knee,
                    cushion = 0.075f * scale;
        const float hanging = SeatHeight + cushion - 0.2f * thigh - knee;
        stance.hips = {0, SeatHeight + cushion - hip, 0};
        stance.hipsTurn = {-leanBack, 0, 0};
        stance.waist = {-leanBack * 0.2f + build.stoop * 0.5f + 4, 0, 0};
        stance.chest = {leanBack * 0.3f + build.stoop * 0.4f + 3 - breath, 0, 0};
        stance.gaze = {3, 0, 0};
        for (Side side : LeftAndRight) {
            Stance::Foot& foot = stance.FootOn(side);
            // Short legs hang from the edge.
            foot.at = float3(
                Outwards(side) * 0.035f * scale, std::max(0.0f, hanging), thigh * 1.03f);
            foot.out = 9;
            foot.kneeTo = {0, 1, 0.6f};
        }
        return stance;
    }

    void RestHands(Stance& stance, float share = 1) const {
        for (Side side : LeftAndRight) {
            Stance::Arm& arm = stance.ArmOn(side);
            arm.at = {Outwards(side) * 0.115f * scale, SeatHeight + 0.185f * scale,
                (side == Side::Left ? 0.235f : 0.25f) * scale};
            arm.reached = share;
            arm.elbowTo = {Outwards(side) * 0.75f, -0.5f, -0.6f};
            arm.fingersTo = Unit({-Outwards(side) * 0.30f, -0.16f, 1});
            arm.backOfHandTo = Unit({Outwards(side) * 0.12f, 1, 0.1f});
            arm.grip = 0.18f;
        }
    }

    std::shared_ptr<const Motion> Sit() {
        const Loop right{{0, 0}, {0.3f, 3}, {0.4f, 28}, {0.55f, 25}, {0.65f, -4}, {0.9f, -6}};
        return Make(std::string(SeatedClip), 9, [&](float share) {
            Stance stance = Seated(9, std::sin(share * Turn * 3));
            stance.gaze.right = right(share);
            stance.chest.right = right(share) * 0.15f;
            RestHands(stance);
            return stance;
        });
    }

    std::shared_ptr<const Motion> LeanBack() {
        const Loop right{{0, -4}, {0.35f, -6}, {0.45f, 14}, {0.7f, 12}, {0.85f, -4}};
        return Make("Sit_LeanBack", 12, [&](float share) {
            Stance stance = Seated(19, std::sin(share * Turn * 3));
            stance.gaze = {-1, right(share), 2};
            RestHands(stance);
            stance.FootOn(Side::Left).at.z += 0.07f * scale;
            return stance;
        });
    }

    std::shared_ptr<const Motion> LegsStretched() {
        return Make("Sit_Selonjor", 12, [&](float share) {
            Stance stance = Seated(16, std::sin(share * Turn * 3));
            stance.gaze = {5, 7 * std::sin(share * Turn), 0};
            RestHands(stance);
            for (Side side : LeftAndRight) {
                Stance::Foot& foot = stance.FootOn(side);
                foot.at.z += (side == Side::Left ? 0.27f : 0.22f) * scale;
                foot.toesUp = 28;
                foot.out = 16;
            }
            return stance;
        });
    }

    std::shared_ptr<const Motion> PhoneOnSeat() {
        return Make("Sit_Phone", 10, [&](float share) {
            const float breath = std::sin(share * Turn * 3);
            Stance stance = Seated(3, breath);
            stance.chest.bow += 7;
            stance.gaze = {30, -2, 0};
            RestHands(stance);
            Stance::Arm& holds = stance.ArmOn(Side::Right);
            holds.at = float3(0.07f, 0, 0.27f) * scale +
                       float3(0, SeatHeight + (0.37f + 0.003f * breath) * scale, 0);
            holds.elbowTo = {0.5f, -1, -0.35f};
            holds.fingersTo = Unit({-0.45f, 0.75f, 0.42f});
            holds.backOfHandTo = Unit({0.42f, -0.32f, 0.85f});
            holds.grip = 0.42f;
            return stance;
        });
    }

    // On the back, the head behind and the feet ahead.
    std::shared_ptr<const Motion> Sleep() {
        const float hip = skeleton->Place(Bone::LeftThigh).y,
                    ankle = skeleton->Place(Bone::LeftFoot).y;
        return Make("Sleep", 6, [&](float share) {
            const float breath = std::sin(share * Turn);
            Stance stance;
            stance.hips = {0, SeatHeight + 0.11f * scale - hip, 0};
            stance.hipsTurn.bow = -87;
            stance.gaze = {-72, 12, 0};
            for (Side side : LeftAndRight) {
                Stance::Foot& foot = stance.FootOn(side);
                foot.at = {0, SeatHeight + 0.06f * scale - ankle, 0.97f * (hip - ankle)};
                foot.kneeTo = {0.2f * Outwards(side), 1, 0};
                foot.toesUp = 70;
                foot.out = 20;
                Stance::Arm& arm = stance.ArmOn(side);
                arm.at = float3(Outwards(side) * 0.07f, 0.25f + 0.006f * breath, -0.16f) * scale +
                         float3(0, SeatHeight, 0);
                arm.elbowTo = {Outwards(side), -0.4f, -0.2f};
                arm.fingersTo = Unit({-Outwards(side), -0.1f, 0.35f});
                arm.backOfHandTo = Unit({0, 1, 0.1f});
            }
            return stance;
        });
    }

    // From standing in front of a seat, 0, to sitting on it, 1. The feet stay where they are.
    Stance HalfSeated(float share, float toFeet) const {
        const float down = SmoothStep(share), back = SmoothStep(share * 1.15f),
                    bow = std::sin(std::numbers::pi_v<float> * std::pow(share, 0.85f));
        const Stance upright = Standing(0, 0);
        Stance stance = Seated(9 * down, 0);
        stance.hips = {0, std::lerp(upright.hips.y, stance.hips.y, down), toFeet * (1 - back)};
        stance.hipsTurn.bow += 24 * bow;
        stance.waist.bow = std::lerp(upright.waist.bow, stance.waist.bow, down) + 10 * bow;
        stance.chest.bow = std::lerp(upright.chest.bow, stance.chest.bow, down) + 6 * bow;
        stance.gaze.bow += 14 * bow;
        RestHands(stance, SmoothStep(0.1f, 0.9f, share));
        for (Side side : LeftAndRight) {
            Stance::Foot& foot = stance.FootOn(side);
            foot.at.y *= down;
            foot.kneeTo = Blend(float3(0, 0, 1), foot.kneeTo, down);
        }
        return stance;
    }

    // Its object goes from where somebody stands to the seat meanwhile, or back.
    std::shared_ptr<const Motion> BetweenStandingAndSitting(std::string name, bool sitsDown) {
        constexpr float Seconds = 1.5f;
        const float toFeet = Seated(0, 0).feet[0].at.z;
        return Motion::Make({.name = std::move(name),
                                .seconds = Seconds,
                                .loops = false,
                                .speed = (sitsDown ? -toFeet : toFeet) / Seconds},
            [&](float share) {
                const float seated = sitsDown ? share : 1 - share;
                Stance stance = HalfSeated(seated, toFeet);
                const float3 from(0, 0, toFeet * (1 - seated));
                stance.hips -= from;
                for (Side side : LeftAndRight) {
                    stance.FootOn(side).at -= from;
                    *stance.ArmOn(side).at -= from;
                }
                return Take(*skeleton, stance);
            });
    }

    // At the open front of a bus: one hand holds on, the other one turns a spanner.
    std::shared_ptr<const Motion> Repair() {
        const Loop looks{{0, 0}, {0.55f, 0}, {0.66f, 1}, {0.85f, 1}, {0.95f, 0}};
        return Make("Repair", 7, [&](float share) {
            const float up = looks(share), pull = std::sin(share * Turn * 6) * (1 - up);
            Stance stance = Standing(0.3f, std::sin(share * Turn * 2));
            stance.hips += float3(0, -0.03f, -0.07f) * scale;
            stance.hipsTurn.bow = std::lerp(20.0f, 8.0f, up);
            stance.waist.bow += std::lerp(14.0f, 5.0f, up);
            stance.chest.bow += std::lerp(9.0f, 3.0f, up);
            stance.chest.right = 3 * pull;
            stance.gaze = {std::lerp(30.0f, 8.0f, up), std::lerp(4.0f, 22.0f, up), 0};
            for (Side side : LeftAndRight) {
                const float turns = side == Side::Right ? pull : 0;
                Stance::Arm& arm = stance.ArmOn(side);
                arm.at = float3(Outwards(side) * 0.14f + 0.05f * turns, 0.98f + 0.06f * turns,
                             0.50f - 0.02f * up) *
                         scale;
                arm.elbowTo = {Outwards(side), -0.7f, -0.3f};
                arm.fingersTo = Unit({-Outwards(side) * 0.35f, -0.1f, 1});
                arm.backOfHandTo = Unit({Outwards(side) * 0.8f, 0.6f, 0});
                arm.grip = 0.75f;
            }
            return stance;
        });
    }

    // The hands come from DrivingHands; without a wheel they would hold one like this.
    std::shared_ptr<const Motion> Drive() {
        return Make("Drive", 5, [&](float share) {
            Stance stance = Seated(-2, std::sin(share * Turn * 2));
            stance.gaze.bow = 4;
            for (Side side : LeftAndRight) {
                Stance::Arm& arm = stance.ArmOn(side);
                arm.forward = 42;
                arm.inwards = 12;
                arm.elbow = 62;
                arm.grip = 0.8f;
                stance.FootOn(side).at.z += 0.08f * scale;
                stance.FootOn(side).toesUp = 12;
            }
            return stance;
        });
    }

    const Build build;
    const float scale;
    const std::shared_ptr<const Skeleton> skeleton;
};

struct Made {
    Build build;
    std::string seatedIn;
    std::shared_ptr<const Moves> moves;
};
std::vector<Made> made;

std::shared_ptr<const Moves> Known(const Build& build, std::string_view seatedIn) {
    const auto found = std::ranges::find_if(
        made, [&](const Made& each) { return each.build == build && each.seatedIn == seatedIn; });
    return found == made.end() ? nullptr : found->moves;
}

}  // namespace

std::shared_ptr<const Moves> MovesFor(const Build& build, std::string_view seatedIn) {
    std::shared_ptr<const Moves> moves = Known(build, seatedIn);
    if (moves) return moves;
    moves = seatedIn == SeatedClip
                ? Stage(build).AllMoves()
                : MovesFor(build)->With(SeatedClip, Stage(build).SeatedIn(seatedIn));
    made.push_back({build, std::string(seatedIn), moves});
    return moves;
}

Asset MovesAsset(const std::string& name, const Build& build) {
    if (Known(build, SeatedClip)) return {name, [] { return [] {}; }};
    return {
        name, [build] {
            Stage stage(build);
            std::vector<Made> all;
            const std::shared_ptr<const Moves> usual = stage.AllMoves();
            for (std::string_view pose : SitVariety::Poses)
                all.push_back({build, std::string(pose),
                    pose == SeatedClip ? usual : usual->With(SeatedClip, stage.SeatedIn(pose))});
            return [all] { std::ranges::copy(all, std::back_inserter(made)); };
        }};
}
