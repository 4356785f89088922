#pragma once

#include "engine/physics/RigidBody.h"

// A wheel for cars of which there are many at a time. It asks for the ground once every metre, and
// until then rolls over the plane that it found there.
class TrafficWheel {
public:
    // Of the car, in its own space: where the hub is while it stands, and its share of the weight.
    float3 hub{0};
    float load = 3700;  // newtons
    float radius = 0.31f;
    Ref<Object> look;

    // These stay until they are written again.
    float steerAngle = 0;   // degrees, clockwise
    float motorTorque = 0;  // newton metres
    float brakeTorque = 0;

    bool Grounded() const { return grounded; }
    float3 Normal() const { return normal; }
    // How far its spring is out: 0 when the car sits on it, 1 in the air.
    float Travel() const;

    void Push(RigidBody& body, float dt);
    void Forget() { felt = 1e9f; }  // the ground, when the car was put elsewhere
    void Show(const Object& car, float share);

private:
    void FeelGround(const Object& car, float3 top, float3 up);

    bool grounded = false;
    float3 ground{0}, normal{0, 1, 0};
    float felt = 1e9f;  // metres ago, or what is left of a second while it stands
    float compression = 0, lastCompression = 0;
    float turned = 0, lastTurned = 0;  // degrees
};
