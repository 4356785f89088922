#pragma once

#include "driving/town/traffic/TrafficWheel.h"
#include "engine/base/Bounds.h"

#include <array>

// Engine, brakes and wheels of a car in the traffic. Its driver moves the pedals in each frame, and
// turns the front wheels himself.
class CarController : public Component {
public:
    static constexpr int Order = 40;  // stands on its wheels before somebody drives it

    // ---- Of its kind ----
    float mass = 1500;
    float fullTorque = 4000;  // newton metres, of all four wheels together
    float topSpeed = 150;     // km/h
    float downforce = 300;    // newtons at 1 m/s
    float3 centreOfMass{0};

    enum { FrontLeft, FrontRight, RearLeft, RearRight };
    std::array<TrafficWheel, 4> wheels;

    void Move(float accel, float footbrake);  // both 0 to 1
    float Brake() const { return brake; }
    RigidBody& Body() const { return *body; }
    const Bounds& Size() const { return size; }  // in its own space
    float Speed() const { return glm::length(body->Velocity()); }

    void OnCreate() override;
    void OnEnable() override;
    void OnPhysics(float dt) override;
    void OnFrame(float) override;

private:
    void SteerHelper();
    void Stabilize();

    RigidBody* body = nullptr;
    Bounds size;
    float brake = 0;
    float heading = 0;  // when all wheels last touched the ground
};
