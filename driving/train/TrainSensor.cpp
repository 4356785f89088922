#include "driving/train/TrainSensor.h"

#include "engine/physics/Collider.h"

void TrainSensor::OnCreate() {
    train = Owner().Above<TrainController>();
}

void TrainSensor::OnFrame(float) {
    constexpr float Height = 1, Faster = 0.2f, MostBrake = 0.75f;
    hasTrainAhead = false;
    aheadDistance = -1;
    if (!train || train->reverse) return;

    const Object& own = train->Owner();
    const auto hit = Physics::Sweep(Physics::Sphere{own.Position() + float3(0, Height, 0), radius},
        own.Forward(), lookAhead, {.layers = playerLayerMask, .triggers = false, .without = &own});
    const auto* other = hit ? hit->collider->Owner().Above<TrainController>() : nullptr;
    if (!other) return;

    hasTrainAhead = true;
    aheadDistance = hit->distance;
    if (aheadDistance <= safeGap) {
        train->throttle = 0;
        train->brake = 1;
        return;
    }
    const float follow = std::max(other->currentSpeed * followSpeedFactor, 0.0f);
    train->throttle = std::min(train->throttle, Clamp01(follow / std::max(train->speed, 0.01f)));
    if (train->currentSpeed > follow + Faster && lookAhead != safeGap) {
        const float near = Clamp01((aheadDistance - lookAhead) / (safeGap - lookAhead));
        train->brake = std::max(train->brake, MostBrake * near);
    }
}
