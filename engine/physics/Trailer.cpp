#include "engine/physics/Trailer.h"

#include "engine/physics/Bullet.h"

Trailer::Trailer(const VehicleFigures& figures, Ref<Vehicle> truck, float3 pin)
    : Chassis(figures), truck(truck), pin(pin) {}
Trailer::~Trailer() = default;

void Trailer::Couple() {
    const Object& front = truck->Owner();
    if (fifthWheel) {
        const quat turn = front.Rotation();
        Owner().SetPose(front.ToWorld(*fifthWheel) - turn * pin, turn);
        Physics::Sync();
    } else {
        fifthWheel = front.ToLocal(Owner().ToWorld(pin));
    }

    // The library's hinge turns freely about its x and less than a quarter about its y.
    const btMatrix3x3 turn(0, 1, 0, 1, 0, 0, 0, 0, -1);  // x up, y to the right
    auto hinge = std::make_unique<btGeneric6DofConstraint>(truck->Body().Bullet(), body->Bullet(),
        btTransform(turn, ToBullet(*fifthWheel - truck->Body().centreOfMass)),
        btTransform(turn, ToBullet(pin - body->centreOfMass)), true);
    hinge->setAngularLowerLimit({-1.7, -0.3, -0.01});
    hinge->setAngularUpperLimit({1.7, 0.3, 0.01});
    joint = std::move(hinge);
    Physics::Bullet().addConstraint(joint.get(), true);
}

// Its truck carries a part of it, and the more the farther ahead its load lies.
void Trailer::LeanOnTruck() {
    float axles = 0;
    for (const auto& axle : figures.axles)
        axles += axle.place / float(figures.axles.size());
    truck->carried = body->mass * (body->centreOfMass.z - axles) / (pin.z - axles);
    truck->carriedAt = fifthWheel->z;
    truck->towedCargo = Cargo();
    carried = -truck->carried;
    carriedAt = pin.z;
}

void Trailer::OnDisable() {
    if (joint && truck) {
        Physics::Bullet().removeConstraint(joint.get());
        truck->carried = truck->towedCargo = 0;
    }
    joint.reset();
}

void Trailer::OnPhysics(float) {
    if (!joint && truck && truck->Working()) Couple();
    if (joint) LeanOnTruck();
    ShareLoad();
    if (truck)
        Brake(truck->BrakePressure() * MostBraking, truck->handbrake * HandBraking);
    else
        Brake(0, HandBraking);
}
