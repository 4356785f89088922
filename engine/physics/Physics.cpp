#include "engine/physics/Physics.h"

#include "engine/objects/World.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"

struct PhysicsState {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    std::vector<Collider*> moved;
    Touching touching;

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
    PhysicsState::Now().touching.Forget(collider);
    Bullet().removeCollisionObject(collider.solid.get());
    collider.solid.reset();
}

void Physics::PutAll() {
    for (Collider* collider : std::exchange(PhysicsState::Now().moved, {})) {
        collider->waits = false;
        RigidBody* body = collider->trigger || collider->onlyHides
                              ? nullptr
                              : collider->Owner().Above<RigidBody>();
        if (body) {
            body->Gain(*collider);
            continue;
        }
        const bool isNew = !collider->solid;
        collider->PutInPlace();
        if (isNew && collider->trigger) {
            PhysicsState::Now().touching.Watch(*collider);
            Bullet().addCollisionObject(collider->solid.get(), btBroadphaseProxy::SensorTrigger, 0);
        } else if (isNew && collider->onlyHides) {
            Bullet().addCollisionObject(collider->solid.get(), btBroadphaseProxy::StaticFilter, 0);
        } else if (isNew) {
            Bullet().addCollisionObject(collider->solid.get());
        }
        Bullet().updateSingleAabb(collider->solid.get());
    }
}

void Physics::Sync() {
    PutAll();
    const btCollisionObjectArray& all = Bullet().getCollisionObjectArray();
    for (int i = 0; i < all.size(); ++i) {
        if (!btRigidBody::upcast(all[i])) continue;
        static_cast<Object*>(all[i]->getUserPointer())->Get<RigidBody>()->GoToObject();
        Bullet().updateSingleAabb(all[i]);
    }
}

void Physics::Step() {
    Touching& touching = PhysicsState::Now().touching;
    if (!Bullet().getNonStaticRigidBodies().size() && !touching.Watches()) return;
    PutAll();
    Bullet().stepSimulation(World::PhysicsStep, 0);
    touching.Tell();
}
