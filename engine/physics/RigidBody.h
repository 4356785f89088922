#pragma once

#include "engine/objects/Object.h"

class btCompoundShape;
class btRigidBody;
class btTransform;
class Collider;

// Something heavy that moves by itself. The colliders on its object and below are its shape. The
// object shows where it is between two physics steps, so it glides at any frame rate.
class RigidBody : public Component {
public:
    static constexpr int Order = -1000;  // in place before anybody looks at it

    RigidBody();
    ~RigidBody() override;

    // ---- May change at any time; counts from the next physics step on ----
    float mass = 1000;
    float3 centreOfMass{0};              // until it starts
    float3 size{1};                      // of the box over which the mass is spread
    float damping = 0, turnDamping = 0;  // the share of its speed that it loses in a second
    float3 moves{1}, turns{1};           // 0 holds it still along or about that axis of the world
    bool kinematic = false;              // goes where its object is put, and pushes others aside

    // ---- As of the last physics step. Forces count for the coming one. ----
    float3 Place() const;
    quat Turn() const;
    float3 ToWorld(float3 local) const { return Place() + Turn() * local; }
    float3 Velocity() const;
    float3 VelocityAt(float3 place) const;
    float3 TurnVelocity() const;  // radians a second, about each axis of the world
    void SetVelocity(float3 velocity);
    void SetTurnVelocity(float3 velocity);
    void AddForce(float3 newtons, float3 place);
    void AddTorque(float3 newtonMetres);
    void Push(float3 newtonSeconds);  // all at once, at its centre of mass

    // Its parts stay where they were when it started. This one has been moved since.
    void Shift(const Collider& part);

    void OnEnable() override;
    void OnStart() override;
    void OnPhysics(float dt) override;
    void OnFrame(float dt) override;
    void OnDisable() override;

    // ---- For the sources of this folder ----
    btRigidBody& Bullet() const { return *body; }
    void Gain(Collider& part);
    void Lose(Collider& part);
    void GoToObject();                          // if somebody has moved it
    float3 VelocityBefore(float3 place) const;  // the last step

private:
    btTransform PoseOf(const Collider& part) const;
    void PutIntoWorld();
    void Weigh();

    std::unique_ptr<btCompoundShape> shape;
    std::unique_ptr<btRigidBody> body;

    bool started = false;
    float weighed = 0;
    float3 lastPlace{0};  // before the last step
    quat lastTurn{1, 0, 0, 0};
    float3 lastVelocity{0}, lastTurnVelocity{0};
    uint32_t shown = 0;  // the object's pose stamp; another one means that somebody has moved it
};
