#include "engine/physics/Physics.h"

#include "engine/objects/World.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

struct PhysicsState {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    std::vector<Collider*> moved;

    PhysicsState() {
        world.setGravity({0, -9.81, 0});
        world.setForceUpdateAllAabbs(false);  // what stands still costs nothing
    }

    // Made on first use and never destroyed, since components may outlive the program's statics.
    static PhysicsState& Now() {
        static PhysicsState& now = *new PhysicsState;
        return now;
    }
    static inline const Subscription steps = World::At(Phase::Physics).Listen(Physics::Step);
};

btDiscreteDynamicsWorld& Physics::Bullet() {
    return PhysicsState::Now().world;
}

void Physics::PutLater(Collider& collider) {
    if (!std::exchange(collider.waits, true)) PhysicsState::Now().moved.push_back(&collider);
}

void Physics::TakeOut(Collider& collider) {
    if (std::exchange(collider.waits, false)) std::erase(PhysicsState::Now().moved, &collider);
    if (!collider.solid) return;
    Bullet().removeCollisionObject(collider.solid.get());
    collider.solid.reset();
}

void Physics::PutAll() {
    for (Collider* collider : std::exchange(PhysicsState::Now().moved, {})) {
        collider->waits = false;
        const bool isNew = !collider->solid;
        collider->PutInPlace();
        if (!collider->solid) continue;
        if (isNew) Bullet().addCollisionObject(collider->solid.get());
        Bullet().updateSingleAabb(collider->solid.get());
    }
}

void Physics::Step() {
    if (!Bullet().getNonStaticRigidBodies().size()) return;
    PutAll();
    Bullet().stepSimulation(World::PhysicsStep, 0);
}

std::optional<RayHit> Physics::Ray(
    float3 from, float3 direction, float length, const RigidBody* without) {
    struct Nearest : btCollisionWorld::ClosestRayResultCallback {
        using ClosestRayResultCallback::ClosestRayResultCallback;
        const btCollisionObject* without = nullptr;

        bool needsCollision(btBroadphaseProxy* proxy) const override {
            return proxy->m_clientObject != without;
        }
    };
    PutAll();
    const btVector3 begin = ToBullet(from), end = ToBullet(from + direction * length);
    Nearest nearest(begin, end);
    if (without) nearest.without = &without->Bullet();
    Bullet().rayTest(begin, end, nearest);
    if (!nearest.hasHit()) return {};
    return RayHit{static_cast<Object*>(nearest.m_collisionObject->getUserPointer()),
        FromBullet(nearest.m_hitPointWorld), FromBullet(nearest.m_hitNormalWorld),
        static_cast<float>(nearest.m_closestHitFraction) * length};
}
