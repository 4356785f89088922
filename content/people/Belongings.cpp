#include "content/people/Belongings.h"

#include "content/people/BodyShape.h"
#include "content/shapes/Palette.h"

namespace {

constexpr float HandleLength = 0.93f;                                         // from the wheels
constexpr float3 Beside{0.29f, 0.90f, 0.10f}, Behind{0.235f, 0.69f, -0.17f};  // where the hand is

}  // namespace

void Suitcase::OnPose() {
    auto* animator = Get<Animator>();
    const float3 hand = Blend(Beside, Behind, pulled);
    animator->ReachFor(Side::Right, Owner().ToWorld(hand + float3(0, 0.05f, 0)));
    animator->TurnHand(Side::Right, Owner().Rotation() * float3(-0.1f, -1, 0.15f - 0.5f * pulled),
        Owner().Right());
    animator->Grip(Side::Right, 0.8f);
}

void Suitcase::OnLate(float dt) {
    const bool moves = Get<Animator>()->GroundSpeed() > 0.3f;
    pulled = MoveTowards(pulled, moves ? 1 : 0, dt / 0.5f);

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
    suitcase->SetPose(wheels,
        LookAlong(glm::cross(hand - wheels, glm::cross(-back, float3(0, 1, 0))), hand - wheels));
}

void Telephone::OnPose() {
    shown->SetVisible(Get<Animator>()->Playing()->name.ends_with("Phone"));
}

MeshData MakeSuitcase(uint32_t colour) {
    Shape shape("Suitcase");
    shape.look = {colour, 0.45f};
    shape.Box({0, 0.36f, -0.10f}, {0.38f, 0.56f, 0.23f}, 0.055f);
    shape.look = {Varied(colour, -0.25f), 0.5f};
    for (float x : {-0.11f, 0.0f, 0.11f})
        shape.Box({x, 0.36f, -0.10f}, {0.025f, 0.50f, 0.245f}, 0.01f);
    shape.look = {palette::Steel, 0.45f, 0.5f};
    shape.Pipe(
        {{-0.09f, 0.6f, 0.0f}, {-0.09f, 0.92f, 0.0f}, {0.09f, 0.92f, 0.0f}, {0.09f, 0.6f, 0.0f}},
        0.011f, 6);
    shape.look = {palette::Rubber, 0.7f};
    for (float x : {-0.14f, 0.14f}) {
        shape.Limb({x - 0.012f, 0.04f, 0.0f}, {x + 0.012f, 0.04f, 0.0f}, 0.036f, 0.036f, 10, 1);
        shape.Box({x, 0.045f, -0.19f}, {0.03f, 0.09f, 0.03f}, 0.008f);
    }
    return std::move(shape.mesh);
}

MeshData MakeTelephone(const Skeleton& skeleton) {
    BodyShape shape(skeleton);
    shape.mesh.name = "Telephone";
    const float3 wrist = skeleton.Place(Bone::RightHand), out(1, 0, 0);
    const float3 along = Unit(wrist - skeleton.Place(Bone::RightForearm));
    const float3 knuckles = wrist +
                            along * glm::dot(along, skeleton.Place(Bone::RightMiddle) - wrist);
    const float3 thumb = Unit(glm::cross(out, along));
    const float3 palm = Unit(glm::cross(along, thumb));
    const mat4 inPalm(float4(thumb, 0), float4(along, 0), float4(palm, 0),
        float4(Blend(wrist, knuckles, 1.0f) - out * 0.036f, 1));
    const auto moved = shape.Move(inPalm);
    shape.look = {palette::Dark, 0.3f};
    shape.Box(float3(0), {0.074f, 0.152f, 0.010f}, 0.004f);
    shape.look = {0xBFD8F2, 0.2f, 0, 0.8f};
    shape.Box({0, 0, palm.x > 0 ? -0.0035f : 0.0035f}, {0.066f, 0.140f, 0.006f}, 0.002f);
    shape.Fixed(Bone::RightHand);
    return std::move(shape.mesh);
}
