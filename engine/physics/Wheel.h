#pragma once

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

// A wheel on a soft spring. Its object, a child of the RigidBody's, marks where the hub is while
// the vehicle stands, half-way down the spring's travel; it may be moved at any time.
class Wheel : public Component {
public:
    static constexpr int Order = 100;  // turns as its vehicle has told it in this physics step

    float radius = 0.5f;
    float travel = 0.4f;
    float load = 10'000;   // newtons, while the vehicle stands
    float damping = 0.3f;  // 1 would end every sway at once
    float grip = 0.8f;     // 1 holds as much as it carries
    float pushHeight = 0;  // above the ground: how high up sideways forces reach the body
    float inertia = 20;    // with all that turns along
    Ref<Object> look;      // is shown where the wheel is, if there is one

    // These stay until they are written again.
    float steerAngle = 0;   // degrees, clockwise
    float motorTorque = 0;  // forwards; at the wheel, in newton metres
    float brakeTorque = 0;

    Object* Ground() const { return ground; }    // under it, or nothing
    float Spin() const { return spin; }          // radians a second, forwards
    float Pressure() const { return pressure; }  // newtons on the road, now

    void OnStart() override;
    void OnPhysics(float dt) override;
    void OnFrame(float dt) override;

private:
    void FeelGround(float3 top, float3 up, float3 ahead);
    float2 Roll(float2 speed, float dt);

    RigidBody* body = nullptr;
    Object* ground = nullptr;
    float3 contact{0}, normal{0, 1, 0};
    float compression = 0, lastCompression = 0;
    float pressure = 0;
    float uphill = 0;  // how steeply the edge under it stands against it
    float2 bend{0};    // of the tread, in metres: sideways and along
    float spin = 0;
    float turned = 0, lastTurned = 0;  // degrees
};
