/*
 * Lets a wet patch under the car grow during the washing stages and shrink at other times, and
 * reports it as a world rectangle.
 */
#include "car_wash/by_hand/Puddle.h"

void Puddle::OnFrame(float dt) {
    constexpr float SpreadSeconds = 25, DrySeconds = 90, WetEnough = 0.25f;
    const VehicleDirtController* car = jobs->CurrentCar.Get();
    const bool washes = jobs->stages->Current >= WashStageController::Stage::PreWash &&
                        jobs->stages->Current <= WashStageController::Stage::DryPolish;
    // A quarter of full wetness already asks for the whole puddle; a wet amount of 0.1 asks for
    // 0.4 of it.
    const float wanted = car && washes ? Clamp01(car->WetAmount() / WetEnough) : 0;
    full = MoveTowards(full, wanted, dt / (wanted > full ? SpreadSeconds : DrySeconds));
}

float4 Puddle::Area() const {
    // After a quarter turn most.x lies along z, perhaps negative; the absolute value keeps west
    // below east.
    const float3 middle = Owner().Position(),
                 half = glm::abs(Owner().Rotation() * float3(most.x, 0, most.y)) * full;
    return {middle.x - half.x, middle.z - half.z, middle.x + half.x, middle.z + half.z};
}
