#include "engine/physics/Collider.h"

#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::OnEnable() {
    Owner().Follow(*this);
    Physics::PutLater(*this);
}

void Collider::OnDisable() {
    Owner().Unfollow(*this);
    Physics::TakeOut(*this);
}

void Collider::OnMove() {
    Physics::PutLater(*this);
}

void Collider::PutInPlace() {
    if (Owner().Above<RigidBody>()) return;
    if (!solid) {
        shape = MakeShape();
        solid = std::make_unique<btCollisionObject>();
        solid->setCollisionShape(shape.get());
        solid->setUserPointer(&Owner());
    }
    shape->setLocalScaling(ToBullet(Owner().Scale()));
    solid->setWorldTransform(ToBullet(Owner().ToWorld(Centre()), Owner().Rotation()));
}
