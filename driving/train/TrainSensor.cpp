#include "driving/train/TrainSensor.h"

#include "engine/physics/Collider.h"

namespace {

// Only the locomotive has a controller. What one comes up to is the end of the last car.
const TrainController* TrainOf(const Collider& hull) {
    if (const auto* train = hull.Owner().Above<TrainController>()) return train;
    const auto* car = hull.Owner().Above<TrainCoupler>();
    return car ? car->train.Get() : nullptr;
}

}  // namespace

void TrainSensor::OnCreate() {
    train = Owner().Above<TrainController>();
}

const TrainController* TrainSensor::Look() {
    constexpr float Stride = 25;  // so much of a bend is nearly straight
    const float3 up(0, 1, 0);
    const Object& own = train->Owner();
    float3 from = own.Position();
    for (float passed = 0; passed < lookAhead; passed += Stride) {
        const float stride = std::min(Stride, lookAhead - passed);
        const float3 to = train->SamplePoint(train->CurrentDistance() + passed + stride);
        const float length = glm::distance(from, to);
        if (length < 0.01f) return nullptr;  // the rails end here
        const auto hit = Physics::Sweep(Physics::Sphere{from + up, radius}, Unit(to - from), length,
            {.layers = playerLayerMask, .triggers = false, .without = &own});
        if (hit) {
            const TrainController* other = TrainOf(*hit->collider);
            if (!other || other == train) return nullptr;
            aheadDistance = passed + hit->distance;
            return other;
        }
        from = to;
    }
    return nullptr;
}

void TrainSensor::OnFrame(float) {
    constexpr float Faster = 0.2f, MostBrake = 0.75f;
    aheadDistance = -1;
    const TrainController* other = train && !train->reverse ? Look() : nullptr;
    hasTrainAhead = other;
    if (!other) return;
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
