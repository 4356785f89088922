#include "engine/physics/Collider.h"

#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

Collider::Collider() = default;
Collider::~Collider() = default;

Object& Collider::Whole() const {
    if (body) return body->Owner();
    const RigidBody* above = Owner().Above<RigidBody>();
    return above ? above->Owner() : Owner();
}

void Collider::OnEnable() {
    Owner().Follow(*this);
    Physics::PutLater(*this);
}

void Collider::OnDisable() {
    Owner().Unfollow(*this);
    Physics::TakeOut(*this);
    if (body) body->Lose(*this);
    body = nullptr;
}

void Collider::OnMove() {
    if (!body) Physics::PutLater(*this);
}

void Collider::TakeShape() {
    shape = MakeShape();
    shape->setUserPointer(this);
    shape->setLocalScaling(ToBullet(Owner().Scale()));
}

void Collider::BecomePartOf(RigidBody& whole) {
    Physics::TakeOut(*this);
    TakeShape();
    body = whole;
}

void Collider::PutInPlace() {
    moves = solid != nullptr;
    if (!solid) {
        TakeShape();
        solid = std::make_unique<btCollisionObject>();
        solid->setCollisionShape(shape.get());
        solid->setUserPointer(&Owner());
    }
    shape->setLocalScaling(ToBullet(Owner().Scale()));
    solid->setWorldTransform(ToBullet(Owner().ToWorld(Centre()), Owner().Rotation()));
}
