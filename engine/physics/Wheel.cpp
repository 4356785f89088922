#include "engine/physics/Wheel.h"

#include "engine/objects/Settle.h"
#include "engine/objects/World.h"

namespace {

constexpr float Gravity = 9.81f;
constexpr float RollingResistance = 0.007f;

// The tread bends under a load and holds the better the more it is bent; then it slides. Rolling
// brings fresh tread to the ground. So one rule serves a bus on a slope, in a bend and in a skid.
constexpr float MostBend = 0.1f;
constexpr float FreshAfter = 0.5f;    // metres
constexpr float BendDamping = 0.06f;  // seconds

// A wheel has too little weight for a step of a fiftieth of a second.
constexpr int Parts = 10;

// Where it may touch the ground, in shares of the radius: it climbs a kerb before its hub is there.
constexpr float Feelers[] = {0, -0.45f, 0.45f, -0.8f, 0.8f};

constexpr float LockSlip = 0.2f;  // the brake lets go of a wheel that turns so much too slowly

}  // namespace

void Wheel::OnStart() {
    body = Owner().Above<RigidBody>();
    compression = lastCompression = travel / 2;
}

void Wheel::FeelGround(float3 top, float3 up, float3 ahead) {
    ground = nullptr;
    float lowest = travel;  // that the hub can sink from the top
    const Among among{.triggers = false, .without = &body->Owner()};
    for (const float feeler : Feelers) {
        const float along = feeler * radius, below = std::sqrt(radius * radius - along * along);
        const auto hit = Physics::Ray(top + ahead * along, -up, below + lowest, among);
        if (!hit) continue;
        lowest = hit->distance - below;
        ground = hit->object;
        contact = hit->point;
        normal = hit->normal;
        // Of that, what lies on a ramp has its share in its normal already.
        const float ramp = -glm::dot(normal, ahead) / std::max(glm::dot(normal, up), 0.1f);
        uphill = along > 0 ? std::max(along / below - std::max(ramp, 0.0f), 0.0f)
                           : std::min(along / below - std::min(ramp, 0.0f), 0.0f);
    }
    compression = travel - lowest;
}

// Answers the push that it gives the body, as a share of what it carries.
float2 Wheel::Roll(float2 speed, float dt) {
    const float brake = brakeTorque + pressure * RollingResistance * radius;
    float2 total{0};
    for (int i = 0; i < Parts; i++) {
        const float step = dt / Parts;
        const float2 slide(speed.x, speed.y - spin * radius);
        float2 next = (bend + slide * step) / (1 + std::abs(spin) * radius * step / FreshAfter);
        if (const float length = glm::length(next); length > MostBend) next *= MostBend / length;
        float2 hold = (next + (next - bend) * (BendDamping / step)) / MostBend;
        if (const float length = glm::length(hold); length > 1) hold /= length;
        const float2 push = -grip * hold * (1.5f - 0.5f * glm::dot(hold, hold));
        bend = next;
        total += push / float(Parts);

        spin += (motorTorque - push.y * pressure * radius) / inertia * step;
        const bool locks = std::abs(speed.y) > 2 && spin * radius / speed.y < 1 - LockSlip;
        if (!locks) spin = MoveTowards(spin, 0, brake / inertia * step);
    }
    return total;
}

void Wheel::OnPhysics(float dt) {
    const quat turn = body->Turn();
    const float3 up = turn * float3(0, 1, 0);
    const float3 hub = body->ToWorld(Owner().LocalPosition());
    const float3 forward = turn * Euler(0, steerAngle) * float3(0, 0, 1);
    lastCompression = compression;
    FeelGround(hub + up * (travel / 2), up, forward);

    if (ground) {
        const float3 speed = body->VelocityAt(contact);
        const float stiffness = load / (travel / 2);
        const float damper = 2 * damping * std::sqrt(stiffness * load / Gravity);
        pressure = std::max(stiffness * compression - damper * glm::dot(speed, normal), 0.0f);

        const float3 side = Unit(glm::cross(normal, forward)), ahead = glm::cross(side, normal);
        const float2 push = Roll({glm::dot(speed, side), glm::dot(speed, ahead)}, dt) * pressure;
        body->AddForce(normal * pressure + ahead * (push.y - uphill * pressure), contact);
        body->AddForce(side * push.x, contact + up * pushHeight);
    } else {
        pressure = 0;
        bend = float2(0);
        Roll(float2(0), dt);
    }
    lastTurned = turned;
    turned = std::remainder(turned + glm::degrees(spin) * dt, 360.0f);
}

void Wheel::OnFrame(float) {
    if (!look) return;
    const float share = World::StepShare();
    const float rise = Blend(lastCompression, compression, share) - travel / 2;
    Settle(*look, Owner().Position() + Owner().Up() * rise,
        Owner().Rotation() * Euler(BlendAngle(lastTurned, turned, share), steerAngle));
}
