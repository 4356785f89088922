#include "engine/physics/Chassis.h"

namespace {
constexpr float Gravity = 9.81f;
constexpr float UsualRadius = 0.5f;  // of a wheel whose inertia nobody has to tell
}  // namespace

void Chassis::OnCreate() {
    body = &Owner().GetOrAdd<RigidBody>();
    body->mass = figures.mass;
    body->size = figures.size;
    body->centreOfMass = figures.centreOfMass;

    for (size_t i = 0; i < 2 * figures.axles.size(); i++) {
        auto& wheel = Owner().Add("Wheel").Add<Wheel>();
        wheel.radius = figures.wheelRadius;
        wheel.inertia *= std::pow(figures.wheelRadius / UsualRadius, 4.0f);
        wheel.travel = figures.travel;
        wheel.damping = figures.damping;
        wheel.pushHeight = figures.leanHeight;
        if (i < wheelLooks.size()) wheel.look = wheelLooks[i];
        wheels.push_back(wheel);
    }
    SetStance(frontStance, rearStance);
}

void Chassis::SetStance(const Stance& front, const Stance& rear) {
    frontStance = front, rearStance = rear;
    for (size_t i = 0; i < wheels.size(); i++) {
        const Stance& stance = i < 2 ? front : rear;
        const float side = i % 2 ? 1.0f : -1.0f;
        Object& hub = wheels[i]->Owner();
        hub.SetLocalPosition({side * (figures.wheelsApart / 2 + stance.out),
            figures.wheelRadius + stance.up, figures.axles[i / 2].place});
        hub.SetLocalRotation(Euler(0, 0, side * stance.camber));
    }
}

float Chassis::Speed() const {
    return glm::dot(body->Velocity(), body->Turn() * float3(0, 0, 1));
}

// Air springs carry the body at the same height, however it is laden; leaf springs sink under what
// is more than they were made for, until helper springs take the rest. Among the ways in which
// three axles can share a load this is the most even one.
void Chassis::ShareLoad() {
    constexpr float HelpersFrom = 1.5f;  // times what they were made for
    const float mass = figures.leafSpringsFor > 0
                           ? std::max(figures.leafSpringsFor, body->mass / HelpersFrom)
                           : body->mass + carried;
    const float middle = (body->mass * body->centreOfMass.z + carried * carriedAt) / mass;
    float count = 0, sum = 0, squares = 0;
    for (const Ref<Wheel>& wheel : wheels) {
        const float place = wheel->Owner().LocalPosition().z - middle;
        count++, sum += place, squares += place * place;
    }
    for (const Ref<Wheel>& wheel : wheels) {
        const float place = wheel->Owner().LocalPosition().z - middle;
        wheel->load = mass * Gravity * (squares - sum * place) / (count * squares - sum * sum);
    }
}

void Chassis::Brake(float all, float rear) {
    for (size_t i = 0; i < wheels.size(); i++) {
        const float braking = all + (figures.axles[i / 2].steered ? 0 : rear);
        wheels[i]->brakeTorque = wheels[i]->load / Gravity * braking * figures.wheelRadius;
    }
}
