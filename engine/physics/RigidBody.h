#pragma once

#include "engine/objects/Object.h"

class btCollisionShape;
class btCompoundShape;
class btRigidBody;

// Something heavy that moves by itself. The colliders on its object and below are its shape. The
// object shows where it is between two physics steps, so it glides at any frame rate.
class RigidBody : public Component {
public:
    static constexpr int Order = -1000;  // in place before anybody looks at it

    RigidBody();
    ~RigidBody() override;

    float mass = 1000;  // may change, as when somebody gets in
    float3 centreOfMass{0};
    float3 size{1};  // of the box over which the mass is spread

    // As of the last physics step. Forces count for the coming one.
    float3 Place() const;
    quat Turn() const;
    float3 ToWorld(float3 local) const { return Place() + Turn() * local; }
    float3 Velocity() const;
    float3 VelocityAt(float3 place) const;
    void SetVelocity(float3 velocity);
    void AddForce(float3 newtons, float3 place);

    void OnEnable() override;
    void OnStart() override;
    void OnPhysics(float dt) override;
    void OnFrame(float dt) override;
    void OnDisable() override;

    btRigidBody& Bullet() const { return *body; }  // for the sources of this folder

private:
    void GoToObject();
    void Weigh();

    std::vector<std::unique_ptr<btCollisionShape>> parts;
    std::unique_ptr<btCompoundShape> shape;
    std::unique_ptr<btRigidBody> body;

    float weighed = 0;
    float3 lastPlace{0};  // before the last step
    quat lastTurn{1, 0, 0, 0};
    uint32_t shown = 0;  // the object's pose stamp; another one means that somebody has moved it
};
