#pragma once

#include "engine/objects/Object.h"

class btCollisionObject;
class btCollisionShape;

// Something solid. Below a RigidBody it is a part of that body, else it stands where its object is
// put.
class Collider : public Component, private Object::Follower {
public:
    Collider();
    ~Collider() override;

    void OnEnable() override;
    void OnDisable() override;

    // In the object's own space, but for its scale.
    virtual std::unique_ptr<btCollisionShape> MakeShape() const = 0;
    virtual float3 Centre() const { return float3(0); }

private:
    friend class Physics;

    void OnMove() override;
    void PutInPlace();

    std::unique_ptr<btCollisionShape> shape;
    std::unique_ptr<btCollisionObject> solid;
    bool waits = false;  // to be put in place
};
