#include "driving/town/traffic/TrafficWheel.h"

#include "engine/physics/Physics.h"
#include "places/Layers.h"

namespace {

constexpr float Gravity = 9.81f;
constexpr float SpringTravel = 0.28f;  // half of it while the car stands
constexpr float Damping = 0.45f;
constexpr float Grip = 0.9f;
constexpr float RollingResistance = 0.012f;

// All that pushes along the road reaches the body a little below its centre of mass: it nods when
// it brakes and leans out of bends, but nothing can turn it over. A wide car needs more for as many
// degrees.
constexpr float LeanDepth = 0.9f, NodDepth = 0.6f;  // for a wheel one metre from the middle

// Of what would stop a wheel's share of the car within one step.
constexpr float SoftHold = 0.4f;

constexpr float FeelEvery = 1;  // metre

}  // namespace

float TrafficWheel::Travel() const {
    return grounded ? 1 - compression / SpringTravel : 1;
}

void TrafficWheel::FeelGround(const Object& car, float3 top, float3 up) {
    const auto hit = Physics::Ray(top, -up, radius + 2 * SpringTravel,
        {.layers = ~MaskOf(
             Layers::WithoutRays, Layers::Traffic, Layers::VehicleBody, Layers::Player),
            .triggers = false,
            .without = &car});
    felt = hit ? 0 : FeelEvery;
    ground = hit ? hit->point : top - up * 1e6f;
    normal = hit ? hit->normal : float3(0, 1, 0);
}

void TrafficWheel::Push(RigidBody& body, float dt) {
    const quat turn = body.Turn();
    const float3 up = turn * float3(0, 1, 0);
    const float3 top = body.ToWorld(hub) + up * (SpringTravel / 2);
    if (felt >= FeelEvery) FeelGround(body.Owner(), top, up);

    // Never above it: from there a push would hurl a car that has fallen on its side.
    const float toGround = std::max(
        glm::dot(top - ground, normal) / std::max(glm::dot(up, normal), 0.1f), 0.0f);
    lastCompression = compression;
    lastTurned = turned;
    compression = std::clamp(SpringTravel + radius - toGround, 0.0f, SpringTravel);
    grounded = compression > 0;

    const float3 contact = top - up * toGround;
    const float level = glm::dot(contact - body.ToWorld(body.centreOfMass), up);
    const float3 leansAt = contact - up * (level + LeanDepth * hub.x * hub.x),
                 nodsAt = contact - up * (level + std::min(NodDepth * hub.z * hub.z, 2.0f));
    const float3 forward = turn * Euler(0, steerAngle) * float3(0, 0, 1);
    const float3 side = Unit(glm::cross(normal, forward)), ahead = glm::cross(side, normal);
    // Forces come where the speed is measured, or they would rock a car that stands.
    const float along = glm::dot(body.VelocityAt(nodsAt), ahead);
    turned = std::remainder(turned + glm::degrees(along / radius) * dt, 360.0f);
    felt += std::max(std::abs(along), 1.0f) * dt;
    if (!grounded) return;

    const float mass = load / Gravity, stiffness = load / (SpringTravel / 2);
    const float damper = 2 * Damping * std::sqrt(stiffness * mass);
    const float pressure = std::max(
        stiffness * compression - damper * glm::dot(body.VelocityAt(contact), normal), 0.0f);
    const float hold = Grip * pressure, stops = SoftHold * mass / dt;
    // What would keep it where it is, also on a slope.
    const float still = mass * Gravity * ahead.y - stops * along,
                sideways = mass * Gravity * side.y -
                           stops * glm::dot(body.VelocityAt(leansAt), side);
    const float braking = brakeTorque / radius + RollingResistance * pressure;
    const float drive = motorTorque / radius + std::clamp(still, -braking, braking);
    body.AddForce(normal * pressure, contact);

    body.AddForce(ahead * std::clamp(drive, -hold, hold), nodsAt);
    body.AddForce(side * std::clamp(sideways, -hold, hold), leansAt);
}

void TrafficWheel::Show(const Object& car, float share) {
    if (!look) return;
    const float rise = Blend(lastCompression, compression, share) - SpringTravel / 2;
    look->SetPose(car.ToWorld(hub + float3(0, rise, 0)),
        car.Rotation() * Euler(BlendAngle(lastTurned, turned, share), steerAngle));
}
