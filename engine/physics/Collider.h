#pragma once

#include "engine/base/Bounds.h"
#include "engine/objects/Object.h"

class btCollisionObject;
class btCollisionShape;
class RigidBody;

// Something solid. Below a RigidBody it is a part of that body, else it stands where its object is
// put.
class Collider : public Component, private Object::Follower {
public:
    Collider();
    ~Collider() override;

    // Stops nobody, but tells who comes in and goes: see OnTrigger. To be set before the next step.
    bool trigger = false;

    // Stops nobody either: only who asks what an eye can see finds it. To be set as early.
    bool onlyHides = false;

    // The object of the body that it is a part of, else its own. Tags are asked of this one.
    Object& Whole() const;
    Bounds InWorld() const { return Local().MovedBy(Owner().World()); }
    float3 Nearest(float3 place) const;  // on its surface; the place itself if that lies inside

    void OnEnable() override;
    void OnDisable() override;

    // In the object's own space, but for its scale.
    virtual std::unique_ptr<btCollisionShape> MakeShape() const = 0;
    virtual float3 Centre() const { return float3(0); }
    virtual Bounds Local() const = 0;

private:
    friend class Physics;
    friend class RigidBody;
    friend class Touching;

    void OnMove() override;
    void TakeShape();
    void PutInPlace();
    void BecomePartOf(RigidBody& whole);
    bool Moves() const { return moves || body; }

    std::unique_ptr<btCollisionShape> shape;
    std::unique_ptr<btCollisionObject> solid;  // unless it is a part of a body
    Ref<RigidBody> body;
    bool waits = false;  // to be put in place
    bool moves = false;  // has moved since it was made
};
