#pragma once

#include "engine/base/Math.h"

#include <optional>

class btDiscreteDynamicsWorld;
class Collider;
class Object;
class RigidBody;

struct RayHit {
    Object* object;  // of the collider, or of the body that it belongs to
    float3 point, normal;
    float distance;
};

// All that is solid. It moves once in each physics step, after every OnPhysics.
class Physics {
public:
    // The nearest hit. A body that looks out for others leaves itself out.
    static std::optional<RayHit> Ray(
        float3 from, float3 direction, float length, const RigidBody* without = nullptr);

    static btDiscreteDynamicsWorld& Bullet();  // for the sources of this folder

private:
    friend class Collider;
    friend struct PhysicsState;

    static void PutLater(Collider& collider);  // before anything is asked or moves
    static void TakeOut(Collider& collider);
    static void PutAll();
    static void Step();
};
