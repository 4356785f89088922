#include "engine/physics/RigidBody.h"

#include "engine/objects/World.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

RigidBody::RigidBody() : body(std::make_unique<btRigidBody>(1, nullptr, nullptr)) {
    body->setActivationState(DISABLE_DEACTIVATION);
}
RigidBody::~RigidBody() = default;

void RigidBody::OnStart() {
    shape = std::make_unique<btCompoundShape>();
    for (const Collider* part : Owner().AllBelow<Collider>()) {
        parts.push_back(part->MakeShape());
        const float3 centre = Owner().ToLocal(part->Owner().ToWorld(part->Centre()));
        const quat turn = glm::inverse(Owner().Rotation()) * part->Owner().Rotation();
        shape->addChildShape(ToBullet(centre - centreOfMass, turn), parts.back().get());
    }

    Weigh();
    body->setCollisionShape(shape.get());
    body->setUserPointer(&Owner());
    GoToObject();
    Physics::Bullet().addRigidBody(body.get());
}

void RigidBody::OnEnable() {
    GoToObject();
    if (shape) Physics::Bullet().addRigidBody(body.get());
}

void RigidBody::OnDisable() {
    while (body->getNumConstraintRefs())
        Physics::Bullet().removeConstraint(body->getConstraintRef(0));
    if (shape) Physics::Bullet().removeRigidBody(body.get());
}

void RigidBody::Weigh() {
    weighed = mass;
    const float3 square = size * size;
    const float3 inertia(square.y + square.z, square.x + square.z, square.x + square.y);
    body->setMassProps(mass, ToBullet(inertia * (mass / 12)));
    body->updateInertiaTensor();
}

void RigidBody::GoToObject() {
    const quat turn = Owner().Rotation();
    body->setWorldTransform(ToBullet(Owner().Position() + turn * centreOfMass, turn));
    shown = Owner().PoseStamp();
    lastPlace = Place();
    lastTurn = Turn();
}

void RigidBody::OnPhysics(float) {
    if (Owner().PoseStamp() != shown) GoToObject();
    if (mass != weighed) Weigh();
    lastPlace = Place();
    lastTurn = Turn();
}

void RigidBody::OnFrame(float) {
    if (Owner().PoseStamp() != shown) GoToObject();
    const float share = World::StepShare();
    Owner().SetPose(Blend(lastPlace, Place(), share), glm::slerp(lastTurn, Turn(), share));
    shown = Owner().PoseStamp();
}

float3 RigidBody::Place() const {
    return FromBullet(body->getWorldTransform() * ToBullet(-centreOfMass));
}
quat RigidBody::Turn() const {
    return FromBullet(body->getWorldTransform().getRotation());
}
float3 RigidBody::Velocity() const {
    return FromBullet(body->getLinearVelocity());
}
float3 RigidBody::VelocityAt(float3 place) const {
    return FromBullet(
        body->getVelocityInLocalPoint(ToBullet(place) - body->getCenterOfMassPosition()));
}
void RigidBody::SetVelocity(float3 velocity) {
    body->setLinearVelocity(ToBullet(velocity));
}
void RigidBody::AddForce(float3 newtons, float3 place) {
    body->applyForce(ToBullet(newtons), ToBullet(place) - body->getCenterOfMassPosition());
}
