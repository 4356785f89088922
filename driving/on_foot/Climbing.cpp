#include "driving/on_foot/Climbing.h"

#include "driving/on_foot/CharacterMotor.h"
#include "engine/animation/Animator.h"

namespace {

constexpr float UnderSeat = 0.95f;  // his feet, when he stands in the door
constexpr float WorthIt = 0.2f;     // less is a step

}  // namespace

void Climbing::Begin(Object& vehicle, float3 seat, float3 ground, bool goesUp) {
    top = seat.y - UnderSeat - ground.y;
    if (top < WorthIt) return;
    cab = vehicle;
    foot = vehicle.ToLocal(ground);
    up = goesUp;
    height = up ? 0 : top;
    auto* animator = Get<Animator>();
    animator->Set("Drive", 0);
    animator->Play("ClimbDown");
    animator->speed = up ? -1 : 1;
    OnFrame(0);
}

void Climbing::OnFrame(float dt) {
    if (!cab) return;
    constexpr float PerSecond = 1.1f, Hurries = 3.5f, Closer = 0.32f;
    const auto* motor = Owner().Parent()->Get<CharacterMotor>();
    const float speed = !up && motor->Speed() > 0.3f ? Hurries : PerSecond;
    height += (up ? speed : -speed) * dt;
    if (height < 0 || height > top) return End();

    const float near = up ? 1 : SmoothStep(0, 0.12f, height);
    const float3 towards = Unit(cab->Right() * float3(foot.x > 0 ? -1 : 1, 0, foot.x > 0 ? -1 : 1));
    Owner().SetPose(cab->ToWorld(foot) + float3(0, height, 0) + towards * (Closer * near),
        glm::slerp(
            up ? LookAlong(towards) : Owner().Parent()->Rotation(), LookAlong(towards), near));
}

void Climbing::End() {
    cab = nullptr;
    Owner().SetLocalPosition(float3(0));
    Owner().SetLocalRotation(quat(1, 0, 0, 0));
    Get<Animator>()->speed = 1;
    if (!up) Get<Animator>()->CrossFade("Locomotion", 0.2f);
}

void Climbing::OnDisable() {
    if (cab) End();
}
