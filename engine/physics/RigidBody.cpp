#include "engine/physics/RigidBody.h"

#include "engine/objects/Settle.h"
#include "engine/objects/World.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

RigidBody::RigidBody()
    : shape(std::make_unique<btCompoundShape>()),
      body(std::make_unique<btRigidBody>(1, nullptr, shape.get())) {
    body->setActivationState(DISABLE_DEACTIVATION);
}
RigidBody::~RigidBody() = default;

void RigidBody::OnStart() {
    body->setUserPointer(&Owner());
    started = true;
    for (Collider* part : Owner().AllBelow<Collider>())
        Gain(*part);
    GoToObject();
    PutIntoWorld();
}

void RigidBody::OnEnable() {
    if (!started) return;
    GoToObject();
    PutIntoWorld();
}

void RigidBody::OnDisable() {
    while (body->getNumConstraintRefs())
        Physics::Bullet().removeConstraint(body->getConstraintRef(0));
    if (started) Physics::Bullet().removeRigidBody(body.get());
}

btTransform RigidBody::PoseOf(const Collider& part) const {
    const float3 centre = Owner().ToLocal(part.Owner().ToWorld(part.Centre()));
    const quat turn = glm::inverse(Owner().Rotation()) * part.Owner().Rotation();
    return ToBullet(centre - centreOfMass, turn);
}

void RigidBody::Gain(Collider& part) {
    if (!started || part.trigger || part.body == this) return;
    part.BecomePartOf(*this);
    shape->addChildShape(PoseOf(part), part.shape.get());
}

void RigidBody::Shift(const Collider& part) {
    for (int i = 0; i < shape->getNumChildShapes(); ++i) {
        if (shape->getChildShape(i) == part.shape.get())
            shape->updateChildTransform(i, PoseOf(part));
    }
}

void RigidBody::Lose(Collider& part) {
    shape->removeChildShape(part.shape.get());
}

// The library lists bodies by whether they move by themselves.
void RigidBody::PutIntoWorld() {
    Weigh();
    const int flags = body->getCollisionFlags() & ~btCollisionObject::CF_KINEMATIC_OBJECT;
    body->setCollisionFlags(kinematic ? flags | btCollisionObject::CF_KINEMATIC_OBJECT : flags);
    Physics::Bullet().addRigidBody(body.get());
}

void RigidBody::Weigh() {
    weighed = mass;
    const float3 square = size * size;
    const float3 inertia(square.y + square.z, square.x + square.z, square.x + square.y);
    body->setMassProps(kinematic ? 0 : mass, ToBullet(inertia * (mass / 12)));
    body->updateInertiaTensor();
}

void RigidBody::GoToObject() {
    if (Owner().PoseStamp() == shown) return;
    const quat turn = Owner().Rotation();
    body->setWorldTransform(ToBullet(Owner().Position() + turn * centreOfMass, turn));
    shown = Owner().PoseStamp();
    lastPlace = Place();
    lastTurn = Turn();
}

void RigidBody::OnPhysics(float) {
    GoToObject();
    if (kinematic != body->isKinematicObject()) {
        Physics::Bullet().removeRigidBody(body.get());
        PutIntoWorld();
    }
    if (mass != weighed) Weigh();
    body->setDamping(damping, turnDamping);
    body->setLinearFactor(ToBullet(moves));
    body->setAngularFactor(ToBullet(turns));
    lastPlace = Place();
    lastTurn = Turn();
    lastVelocity = Velocity();
    lastTurnVelocity = TurnVelocity();
}

float3 RigidBody::VelocityBefore(float3 place) const {
    const float3 middle = lastPlace + lastTurn * centreOfMass;
    return lastVelocity + glm::cross(lastTurnVelocity, place - middle);
}

void RigidBody::OnFrame(float) {
    GoToObject();
    if (kinematic) return;
    const float share = World::StepShare();
    Settle(Owner(), Blend(lastPlace, Place(), share), glm::slerp(lastTurn, Turn(), share));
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
float3 RigidBody::TurnVelocity() const {
    return FromBullet(body->getAngularVelocity());
}
void RigidBody::SetVelocity(float3 velocity) {
    body->setLinearVelocity(ToBullet(velocity));
}
void RigidBody::SetTurnVelocity(float3 velocity) {
    body->setAngularVelocity(ToBullet(velocity));
}
void RigidBody::AddForce(float3 newtons, float3 place) {
    body->applyForce(ToBullet(newtons), ToBullet(place) - body->getCenterOfMassPosition());
}
void RigidBody::AddTorque(float3 newtonMetres) {
    body->applyTorque(ToBullet(newtonMetres));
}
void RigidBody::Push(float3 newtonSeconds) {
    body->applyCentralImpulse(ToBullet(newtonSeconds));
}
