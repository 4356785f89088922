#pragma once

#include "car_wash/by_hand/WorkerAnimationController.h"

// How the worker gets about: round the car that he washes, never through it, and beside it with his
// face to it.
class WorkerOnFoot : public Component {
public:
    Ref<WorkerAnimationController> animCtl;
    float walkSpeed = 1.35f;  // metres a second
    float turnSpeed = 540;    // degrees a second

protected:
    static constexpr float ArmsLength = 0.55f;  // before his shoulders
    static float Distance(float3 a, float3 b);  // over the ground

    Routine WalkAround(float3 target, float stopDistance = 0.08f);
    Routine SideStep(float3 target, float stopDistance);
    Routine FaceTo(float3 place);
    void Follow(float3 target, float step);

    float2 InCar(float3 place) const;
    float3 OnGround(float2 inCar) const;  // at his own height
    float3 BesideCar(float3 place) const;

    Ref<VehicleDirtController> car;

private:
    Routine WalkTo(float3 target, float stopDistance);
    void Turn(float3 towards, float degrees);
};
