#include "content/town_life/Cycling.h"

#include "content/people/Motions.h"
#include "content/people/Stance.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/drawing/DetailLevels.h"

namespace {

constexpr float Wheel = 0.34f, Axle = 0.55f;
constexpr float3 Saddle{0, 0.86f, -0.2f}, Grips{0.25f, 1.02f, 0.3f}, Cranks{0.11f, 0.3f, 0.02f};
constexpr float Crank = 0.15f;

Stance OnSaddle(const Skeleton& skeleton, float scale) {
    Stance stance;
    stance.hips = Saddle + float3(0, 0.09f * scale - skeleton.Place(Bone::LeftThigh).y, 0);
    stance.hipsTurn.bow = 8;
    stance.waist.bow = 6;
    stance.gaze.bow = 3;
    for (const Side side : LeftAndRight) {
        Stance::Arm& arm = stance.ArmOn(side);
        arm.at = Grips * float3(Outwards(side), 1, 1) + float3(0, 0.03f, -0.08f);
        arm.elbowTo = {Outwards(side) * 0.6f, -1, -0.3f};
        arm.fingersTo = Unit({0, -0.25f, 1});
        arm.backOfHandTo = {0, 1, 0.2f};
        arm.grip = 0.85f;
    }
    return stance;
}

std::shared_ptr<const Motion> Make(const Skeleton& skeleton, const Build& build, bool rides) {
    return Motion::Make(
        {.name = rides ? "Ride" : "Astride", .seconds = rides ? 1.15f : 4.0f}, [&](float share) {
            const float scale = build.Scale(), turn = 2 * Pi * share;
            Stance stance = OnSaddle(skeleton, scale);
            if (!rides) {
                stance.gaze.right = 35 * std::sin(turn);
                stance.hips += float3(0, -0.07f, 0.24f);  // before the saddle
            }
            for (const Side side : LeftAndRight) {
                Stance::Foot& foot = stance.FootOn(side);
                foot.kneeTo = {0, 0.4f, 1};
                if (!rides) {
                    foot.at = {Outwards(side) * 0.12f, 0, 0.08f};
                    continue;
                }
                const float at = turn + (side == Side::Left ? 0 : Pi);
                const float3 pedal = Cranks * float3(Outwards(side), 1, 1) +
                                     Crank * float3(0, std::cos(at), std::sin(at));
                const Bone ankle = On(side, Bone::LeftFoot);
                foot.at = pedal + float3(0, AnkleHeight + 0.02f, -0.08f) - skeleton.Place(ankle);
                foot.toesUp = -10 + 8 * std::sin(at);
                foot.out = 2;
            }
            return Take(skeleton, stance);
        });
}

}  // namespace

std::shared_ptr<const Moves> CyclingMoves(const Build& build) {
    static std::vector<std::pair<Build, std::shared_ptr<const Moves>>> known;
    for (const auto& [other, moves] : known) {
        if (other == build) return moves;
    }
    auto moves = std::make_shared<Moves>(*MovesFor(build));
    for (const bool rides : {true, false}) {
        const auto motion = Make(*moves->skeleton, build, rides);
        moves->states.push_back({motion->name, motion});
    }
    known.emplace_back(build, moves);
    return moves;
}

MeshData MakeBicycle() {
    Shape shape;
    for (const float axle : {Axle, -Axle}) {
        const auto at = shape.Move(Shifted({0, Wheel, axle}) * Turned(-90, {0, 0, 1}));
        shape.look = {palette::Rubber, 0.9f};
        constexpr float In = Wheel - 0.045f;
        shape.Lathe(
            {{In, -0.018f}, {Wheel, -0.012f}, {Wheel, 0.012f}, {In, 0.018f}, {In, -0.018f}}, 18);
        shape.look = {palette::Steel, 0.4f};
        for (int spoke = 0; spoke < 4; ++spoke) {
            const auto turned = shape.Move(Turned(45 * float(spoke), {0, 1, 0}));
            shape.Box({0, 0, 0}, {2 * In, 0.008f, 0.008f}, 0);
        }
    }
    const float3 head{0, 0.82f, 0.34f}, crank{0, 0.3f, 0.02f},
        seat = Saddle - float3(0, 0.06f, 0), front{0, Wheel, Axle}, back{0, Wheel, -Axle};
    shape.look = {0x23584A, 0.35f};
    const auto tube = [&](float3 from, float3 to, float thick = 0.017f) {
        shape.Limb(from, to, thick, thick, 5, 1);
    };
    tube(crank, head - float3(0, 0.12f, 0));
    tube(head, seat - float3(0, 0.05f, 0));
    tube(crank, seat);
    tube(head + float3(0, 0.05f, 0), front);
    for (const float side : {-0.05f, 0.05f}) {
        tube(back + float3(side, 0, 0), crank, 0.011f);
        tube(back + float3(side, 0, 0), seat - float3(0, 0.1f, 0), 0.011f);
    }
    shape.look = {palette::Steel, 0.4f};
    tube(head, head + float3(0, 0.2f, -0.02f));
    shape.Pipe({Grips * float3(-1, 1, 1), head + float3(0, 0.2f, -0.02f), Grips}, 0.013f, 5);
    shape.look = {0x4A2E1E, 0.7f};
    shape.Box(Saddle, {0.17f, 0.06f, 0.27f}, 0.025f);
    shape.look = {0x9A7A4A, 0.9f};
    shape.Box({0, 0.9f, 0.56f}, {0.34f, 0.22f, 0.26f}, 0.02f);
    shape.look = {palette::Dark, 0.6f};
    shape.Box({0, 0.72f, -0.55f}, {0.14f, 0.025f, 0.4f}, 0);
    return std::move(shape.mesh);
}

void AddBicycle(Object& rider) {
    constexpr float SeenFrom = 0.03f;  // of the picture's height
    Object& object = rider.Add("Bicycle");
    auto& shown = object.Add<MeshRenderer>(
        Mesh::Named("Bicycle"), Material::Shared("solid", "Solid"));
    object.Add<DetailLevels>().levels = {{SeenFrom, {shown}}};
}
