#include "content/car_wash/by_hand/Washer.h"

#include "content/people/Belongings.h"
#include "content/people/BodyShape.h"
#include "content/people/Gait.h"
#include "content/people/Motions.h"
#include "content/people/People.h"
#include "content/people/Stance.h"
#include "content/shapes/Line.h"
#include "engine/drawing/DetailLevels.h"

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;
const Build Body{.height = 1.74f, .girth = 1.02f, .shoulders = 1.04f, .fingers = true};

float Wave(float share, int times = 1) {
    return std::sin(share * Turn * float(times));
}

class Stage {
public:
    std::shared_ptr<const Moves> All() const {
        const std::shared_ptr<const Motion> walk = MakeGait(*skeleton, Body, {.name = "Walking"});
        auto moves = std::make_shared<Moves>();
        moves->skeleton = skeleton;
        for (const std::shared_ptr<const Motion>& motion : {Stands(), walk, WithLance(*walk),
                 Spray("Spray"), Spray("SprayLance"), ScrubMid(), ScrubHigh(),
                 Crouch("ScrubLow", true), Crouch("CrouchIdle", false), PickUp(), Sweat()})
            moves->states.push_back({motion->name, motion});

        constexpr float Walks = 0.25f;
        moves->ways = {
            {"Locomotion", "Walking",
                [](const Animator& figure) { return figure.Get("Speed") > Walks; }, 0.2f},
            {"Walking", "Locomotion",
                [](const Animator& figure) { return figure.Get("Speed") < Walks; }, 0.2f}};
        return moves;
    }

private:
    std::shared_ptr<const Motion> Make(Motion options, auto stance) const {
        return Motion::Make(
            std::move(options), [&](float share) { return Take(*skeleton, stance(share)); });
    }

    // Feet apart, ready to work. The weight goes from one to the other.
    Stance Ready(float side, float breath) const {
        Stance stance;
        stance.hips = float3(0.03f * side, -0.03f, -0.01f) * scale;
        stance.hipsTurn = {2, 0, 2.5f * side};
        stance.waist = {3, 0, -1.5f * side};
        stance.chest = {3 - breath, 0, -1.5f * side};
        stance.gaze = {8, 0, 0};
        for (Side each : LeftAndRight) {
            Stance::Foot& foot = stance.FootOn(each);
            foot.at = float3(Outwards(each) * 0.06f, 0, each == Side::Left ? 0.09f : -0.07f) *
                      scale;
            foot.out = 13;
            foot.kneeTo = {0.2f * Outwards(each), 0, 1};
            stance.ArmOn(each).inwards = 10;
            stance.ArmOn(each).elbow = 22;
        }
        return stance;
    }

    // At ease, until there is something to do. Now and then he looks at the car.
    std::shared_ptr<const Motion> Stands() const {
        return Make({.name = "Locomotion", .seconds = 9}, [&](float share) {
            Stance stance = Ready(0.9f * Wave(share), Wave(share, 3));
            stance.hips.y += 0.012f * scale;
            stance.gaze = {4, 14 * Wave(share) * Wave(share, 2), 0};
            for (Side side : LeftAndRight) {
                stance.FootOn(side).at *= 0.5f;
                stance.ArmOn(side).forward = 2 + Wave(share, 3);
            }
            return stance;
        });
    }

    // In the space of the figure, so that they don't swing with a walk.
    float3 HandAt(Side side) const {
        return (side == Side::Right ? float3(0.20f, 0.97f, 0.17f) : float3(-0.02f, 1.0f, 0.42f)) *
               scale;
    }

    std::shared_ptr<const Motion> Spray(const char* name) const {
        return Make({.name = name, .seconds = 5}, [&](float share) {
            Stance stance = Ready(0.5f * Wave(share), Wave(share, 2));
            for (Side side : LeftAndRight) {
                Stance::Arm& arm = stance.ArmOn(side);
                arm.at = HandAt(side) + float3(0, 0.004f * Wave(share, 2), 0);
                arm.elbowTo = {0.8f * Outwards(side), -0.8f, -0.6f};
                arm.fingersTo = Unit({side == Side::Right ? -0.08f : 0.8f, -0.12f, 1});
                arm.backOfHandTo = side == Side::Right ? float3(1, 0.1f, 0) : float3(-0.3f, -1, 0);
                arm.grip = 0.85f;
            }
            return stance;
        });
    }

    // The same arms on walking legs.
    std::shared_ptr<const Motion> WithLance(const Motion& gait) const {
        auto walk = std::make_shared<Motion>(gait);
        walk->name = "LanceWalk";
        PlacedBody placed;
        for (Posture& posture : walk->postures) {
            placed.Place(*skeleton, posture);
            for (Side side : LeftAndRight) {
                Reach(*skeleton, posture, placed, Limb::Arm(side), HandAt(side) + posture.hips,
                    {0.8f * Outwards(side), -0.8f, -0.6f});
                Face(*skeleton, posture, placed, On(side, Bone::LeftHand),
                    side == Side::Right ? HandTurn(side, Unit({-0.08f, -0.3f, 1}), {1, 0.1f, 0})
                                        : HandTurn(side, Unit({0.8f, 0, 1}), {-0.3f, -1, 0}));
            }
        }
        return walk;
    }

    std::shared_ptr<const Motion> ScrubMid() const {
        return Make({.name = "ScrubMid", .seconds = 4}, [&](float share) {
            Stance stance = Ready(Wave(share), 0);
            stance.hips.y -= 0.05f * scale;
            stance.hipsTurn.bow = 8;
            stance.waist.bow = 7;
            stance.waist.right = -9;
            stance.chest.right = -13 + 3 * Wave(share, 2);
            stance.gaze.bow = 22;
            ReachOut(stance, 1.05f, 0.2f, -0.35f);
            return stance;
        });
    }

    std::shared_ptr<const Motion> ScrubHigh() const {
        return Make({.name = "ScrubHigh", .seconds = 4}, [&](float share) {
            Stance stance = Ready(0.7f * Wave(share), 0);
            stance.hips.y += 0.018f * scale;
            stance.waist.right = -8;
            stance.chest.right = -14 + 3 * Wave(share, 2);
            stance.chest.leanLeft = 4;
            stance.gaze.bow = -4;
            ReachOut(stance, 1.3f, 0.2f, 0.15f);
            return stance;
        });
    }

    void ReachOut(Stance& stance, float height, float ahead, float elbowsUp) const {
        for (Side side : LeftAndRight) {
            Stance::Arm& arm = stance.ArmOn(side);
            arm.at = float3(Outwards(side) * 0.17f, height, ahead) * scale;
            arm.elbowTo = {Outwards(side), elbowsUp, -0.3f};
            arm.fingersTo = Unit({-0.2f * Outwards(side), 0.8f, 0.5f});
            arm.backOfHandTo = {0, 0.4f, -1};
            arm.grip = 0.15f;
        }
    }

    // On one knee, and so far behind his place that the other one does not touch the car.
    std::shared_ptr<const Motion> Crouch(const char* name, bool works) const {
        return Make({.name = name, .seconds = 5}, [&, works](float share) {
            Stance stance;
            stance.hips = float3(0.012f * Wave(share), -0.47f, -0.28f) * scale;
            stance.hipsTurn = {works ? 8.0f : 6.0f, -6, 0};
            stance.waist = {works ? 7.0f : 5.0f, 0, 0};
            stance.chest = {works ? 5.0f : 4.0f, works ? -20 + 2 * Wave(share, 2) : 0, 0};
            stance.gaze = {14, 0, 0};
            Stance::Foot &ahead = stance.FootOn(Side::Left), &behind = stance.FootOn(Side::Right);
            ahead.at = float3(-0.09f, 0, -0.13f) * scale;
            ahead.kneeTo = {-0.75f, 0.2f, 1};
            ahead.out = 24;
            behind.at = float3(0.07f, 0.075f, -0.5f) * scale;
            behind.kneeTo = {0.45f, -0.55f, 1};
            behind.toesUp = -58;
            behind.toesBent = 52;
            behind.out = 10;
            for (Side side : LeftAndRight) {
                Stance::Arm& arm = stance.ArmOn(side);
                arm.at = float3(Outwards(side) * 0.2f, side == Side::Left ? 0.5f : 0.55f,
                             side == Side::Left ? -0.06f : 0.05f) *
                         scale;
                arm.elbowTo = {Outwards(side), -0.4f, -0.6f};
                arm.fingersTo = Unit({-0.3f * Outwards(side), -0.2f, 1});
                arm.backOfHandTo = {0.2f * Outwards(side), 1, 0};
                arm.grip = 0.2f;
            }
            return stance;
        });
    }

    // His hand finds the tool by itself.
    std::shared_ptr<const Motion> PickUp() const {
        return Make({.name = "PickUp", .seconds = 1, .loops = false}, [&](float share) {
            const float there = std::sin(std::numbers::pi_v<float> * share);
            Stance stance = Ready(0.6f * there, 0);
            stance.hipsTurn.bow += 5 * there;
            stance.chest.right -= 12 * there;
            stance.gaze.bow = 10;
            Stance::Arm& arm = stance.ArmOn(Side::Right);
            arm.at = float3(0.2f, 1.0f, 0.3f) * scale;
            arm.reached = 0.7f;
            arm.elbowTo = {0.6f, -1, -0.4f};
            arm.fingersTo = Unit({0, 0.1f, 1});
            arm.backOfHandTo = {1, 0.3f, 0};
            arm.grip = 0.75f * SmoothStep(0.4f, 0.6f, share);
            return stance;
        });
    }

    // The back of his hand over the forehead, and a deep breath.
    std::shared_ptr<const Motion> Sweat() const {
        return Make({.name = "Sweat", .seconds = 2.4f, .loops = false}, [&](float share) {
            const float up = SmoothStep(0, 0.3f, share) * SmoothStep(1, 0.72f, share);
            const float across = SmoothStep(0.3f, 0.68f, share);
            Stance stance = Ready(0.4f, 3 * Wave(share));
            stance.gaze = {8 - 16 * up, -5 * up + 10 * up * across, 0};
            stance.chest.bow -= 5 * up;
            Stance::Arm& arm = stance.ArmOn(Side::Right);
            arm.at = skeleton->Place(Bone::Head) + stance.hips +
                     float3(std::lerp(0.02f, 0.17f, across), 0.115f, 0.15f - 0.04f * across) *
                         scale;
            arm.reached = up;
            arm.elbowTo = {1, -0.5f, 0.35f};
            arm.fingersTo = Unit({-1, 0.15f, 0.15f});
            arm.backOfHandTo = {0, 0.2f, -1};
            arm.grip = std::lerp(0.3f, 0.45f, up);
            Stance::Arm& rests = stance.ArmOn(Side::Left);
            rests.at = float3(-0.185f, 0.95f, -0.01f) * scale;
            rests.reached = 0.9f * up;
            rests.elbowTo = {-1, 0.1f, -0.5f};
            rests.fingersTo = Unit({0.5f, -0.3f, 0.8f});
            rests.backOfHandTo = {-1, 0.3f, 0};
            return stance;
        });
    }

    const float scale = Body.Scale();
    const std::shared_ptr<const Skeleton> skeleton = MakeSkeleton(Body);
};

std::shared_ptr<const Moves> made;  // with the assets

// An apron and high boots of rubber, over what he wears.
MeshData MakeWaterproofs() {
    constexpr uint32_t Rubber = 0xF2B632, Straps = 0x27364F;
    constexpr float Low = 0.5f, High = 1.24f, Loose = 0.014f;
    const std::shared_ptr<const Skeleton> skeleton = MakeSkeleton(Body);
    const float scale = Body.Scale(), girth = Body.girth;
    // Around his body, by height; and how far round it the apron reaches, in degrees.
    const Line wide{{0.5f, 0.19f}, {0.8f, 0.194f}, {0.9f, 0.17f}, {1.02f, 0.15f}, {1.24f, 0.16f}},
        deep{{0.5f, 0.165f}, {0.8f, 0.136f}, {0.9f, 0.123f}, {1.02f, 0.114f}, {1.24f, 0.119f}},
        reach{{0.5f, 68}, {0.95f, 78}, {1.03f, 70}, {1.1f, 42}, {1.24f, 33}};
    BodyShape shape(*skeleton);
    const auto around = [&](float share, float height, float loose) {
        const float turn = glm::radians(reach(height)) * (2 * share - 1);
        return float3(std::sin(turn) * (wide(height) * girth + loose), Body.Trunk(height),
                   std::cos(turn) * (deep(height) * girth + loose)) *
               scale;
    };
    const auto height = [](float share) { return std::lerp(Low, High, share); };
    shape.look = {Rubber, 0.35f};
    shape.Sheet(12, 12, [&](float u, float v) { return around(1 - u, height(v), Loose); });
    shape.Sheet(12, 12, [&](float u, float v) { return around(u, height(v), Loose - 0.004f); });
    shape.AsCloth();
    shape.look = {Straps, 0.8f};
    for (Side side : LeftAndRight) {
        const float out = Outwards(side);
        shape.Pipe({float3(out * 0.085f, 1.23f, 0.128f) * scale,
                       float3(out * 0.088f, 1.335f, 0.09f) * scale,
                       float3(out * 0.075f, 1.4f, 0.005f) * scale,
                       float3(out * 0.04f, 1.385f, -0.075f) * scale},
            0.009f, 6);
    }
    shape.Fixed(Bone::Chest);

    shape.look = {Rubber, 0.35f};
    for (Side side : LeftAndRight) {
        const float3 ankle = skeleton->Place(On(side, Bone::LeftFoot));
        const auto moved = shape.Move(Shifted({ankle.x, 0, ankle.z}));
        std::vector<Ring> rings{{0.045f, 0.054f, 0.066f, 0.012f}, {0.09f, 0.068f, 0.08f, 0.006f},
            {0.18f, 0.073f, 0.082f}, {0.31f, 0.08f, 0.084f}, {0.325f, 0.08f, 0.084f},
            {0.32f, 0.06f, 0.064f}};
        for (Ring& ring : rings)
            ring = {ring.height * scale, ring.halfWidth * scale, ring.halfDepth * scale,
                ring.forward * scale};
        shape.Loft(rings, 12, 1);
        shape.Along({On(side, Bone::LeftShin), On(side, Bone::LeftFoot)}, 0.035f * scale);
    }
    return std::move(shape.mesh);
}

}  // namespace

namespace {

const Figure& Washer() {
    static const Figure washer{.name = "Washer",
        .build = Body,
        .head = Figure::Head::Cap,
        .skin = 0x9A6A48,
        .upper = 0x2C93AE,
        .lower = 0x27364F,
        .headwear = 0xF2B632,
        .shoes = 0xE9A52B};
    return washer;
}

}  // namespace

std::vector<Asset> WasherAssets() {
    std::vector<Asset> assets{MovesAsset("Moves of Washer", Body),
        {"Work of Washer", [] { return [moves = Stage().All()] { made = moves; }; }},
        MeshAsset("People/Washer/Telephone", [] { return MakeTelephone(*MakeSkeleton(Body)); })};
    assets.push_back(MeshAsset("Waterproofs", MakeWaterproofs));
    for (int detail = 0; detail < 3; ++detail) {
        assets.push_back(MeshAsset("People/Washer/" + std::to_string(detail), [detail] {
            return std::move(MakeFigures({&Washer(), 1}, detail).front());
        }));
    }
    return assets;
}

Animator& AddWasher(Object& object) {
    Animator& figure = AddPerson(object, Washer());
    figure.moves = made;
    auto& waterproofs = object.Add<MeshRenderer>(
        Mesh::Named("Waterproofs"), Material::Shared("solid", "Solid"));
    waterproofs.SetShadows(false, true);
    figure.bodies.push_back(waterproofs);
    auto& levels = *object.Get<DetailLevels>();
    for (int level : {0, 1})
        levels.levels[size_t(level)].renderers.push_back(waterproofs);
    return figure;
}
