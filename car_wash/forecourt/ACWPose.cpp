#include "car_wash/forecourt/ACWPose.h"

#include "car_wash/forecourt/CustomerVehicleController.h"
#include "engine/base/Random.h"

void ACWPose::OnStart() {
    rest = Owner().Rotation();
    auto* animator = Owner().Below<Animator>();
    if (!animator) return;
    animator->Play(state, Random::Float());
    animator->speed = Random::Float(0.9f, 1.1f);
}

void ACWPose::OnFrame(float dt) {
    constexpr float LookSeconds = 0.25f, MostTurn = 22.5f, NoDirection = 0.1f;
    sinceLook += dt;
    if (!faceCars || sinceLook < LookSeconds) return;
    sinceLook = 0;
    const float3 here = Owner().Position();
    float nearest = faceRadius;
    quat goal = rest;
    for (const auto& car : CustomerVehicleController::Active) {
        const float3 way = car->Owner().Position() - here, flat = way * float3(1, 0, 1);
        if (car->state == CustomerVehicleController::QueueState::Pooled ||
            glm::length(way) >= nearest)
            continue;
        nearest = glm::length(way);
        goal = glm::dot(flat, flat) > NoDirection ? LookAlong(flat) : rest;
    }
    const float yaw = EulerOf(Owner().Rotation()).y;
    Owner().SetRotation(Euler(0, MoveAngle(yaw, EulerOf(goal).y, MostTurn)));
}
