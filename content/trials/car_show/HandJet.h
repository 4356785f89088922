#pragma once

#include "car_wash/dirt/VehicleDirtController.h"
#include "engine/canvas/Text.h"
#include "engine/particles/Particles.h"

// Washes a car where the mouse points, moves the eye around the cars, and says how clean the last
// one is.
class HandJet : public Component {
public:
    VehicleDirtController::Brush brush = VehicleDirtController::Brush::PreWash;
    float radius = 0.5f, strength = 2.5f;  // of the work, per second

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    void Choose();
    void Wash(float dt);
    void MoveMachine(float dt);
    void Look();
    void Spray(float3 from, float3 to, float3 normal);
    void Report() const;

    float3 middle{0, 1.5f, 0};
    float distance = 18, heading = 180, pitch = 8;
    Ref<VehicleDirtController> car;  // the last one that was washed
    bool machine = false;            // its brushes move along that car
    float machineAt = 0;
    Ref<Particles> drops, mist;
    Ref<Text> label;
};
