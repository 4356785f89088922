/*
 * Turns the driver's pedals into wheel torques and steadies the car. OnCreate shares the weight
 * among the wheels, and Move needs these loads for the brakes. Move sets torques and corrects the
 * velocity at once, while the wheels push the body only in OnPhysics.
 */
#include "driving/town/traffic/CarController.h"

#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"

#include <algorithm>

namespace {

constexpr float Gravity = 9.81f;
constexpr float KmhOf = 3.6f;     // 1 m/s
constexpr float MostBraking = 8;  // m/s²

// On slopes the driver gives a little more.
constexpr float Steep = 0.985f;  // 10 degrees: of the way up that is left
constexpr float MoreOnSlopes = 0.2f;

}  // namespace

void CarController::OnCreate() {
    body = &Owner().GetOrAdd<RigidBody>();
    body->mass = mass;
    body->centreOfMass = centreOfMass;
    size = Get<BoxCollider>()->Local();
    body->size = size.Size();
    const mat4 toLocal = glm::inverse(Owner().World());
    // These boxes widen only what Size() returns; the body keeps the size of the main box.
    for (const auto* part : Owner().AllBelow<BoxCollider>(Find::All))
        size.Include(part->Local().MovedBy(toLocal * part->Owner().World()));

    const float front = wheels[FrontLeft].hub.z, rear = wheels[RearLeft].hub.z;
    for (TrafficWheel& wheel : wheels) {
        // By the law of the lever: with hubs at 1.5 and -1.5 and the centre of mass at 0.3, a
        // front wheel bears 1.8 / 3 = 60% of half the weight. Both axles at the same z would
        // divide by zero.
        const float other = wheel.hub.z == front ? rear : front;
        wheel.load = mass * Gravity / 2 * (centreOfMass.z - other) / (wheel.hub.z - other);
    }
}

void CarController::OnEnable() {
    for (TrafficWheel& wheel : wheels)
        wheel.Forget();
}

void CarController::OnPhysics(float dt) {
    for (TrafficWheel& wheel : wheels)
        wheel.Push(*body, dt);
    // The damping that keeps it from toppling would also eat up most of what its engine pulls.
    const float3 ahead = body->Turn() * float3(0, 0, 1), up = body->Turn() * float3(0, 1, 0);
    const float lost = -std::log(1 - body->damping) * mass * glm::dot(body->Velocity(), ahead);
    body->AddForce(ahead * lost - up * (downforce * Speed()), body->ToWorld(body->centreOfMass));
}

void CarController::OnFrame(float) {
    const float share = World::StepShare();
    for (TrafficWheel& wheel : wheels)
        wheel.Show(Owner(), share);
}

void CarController::Move(float accel, float footbrake) {
    brake = Clamp01(footbrake);
    SteerHelper();
    const bool steep = std::ranges::any_of(wheels,
        [](const TrafficWheel& wheel) { return wheel.Grounded() && wheel.Normal().y < Steep; });
    accel = Clamp01(accel + (steep && accel > 0 ? MoreOnSlopes : 0));
    for (TrafficWheel& wheel : wheels) {
        wheel.motorTorque = fullTorque / 4 * accel;
        // load / Gravity is the mass on this wheel: 375 kg on a radius of 0.4 m take 375 * 8 * 0.4
        // = 1200 Nm at full brake.
        wheel.brakeTorque = wheel.load / Gravity * MostBraking * wheel.radius * brake;
    }

    const float3 velocity = body->Velocity();
    if (const float speed = glm::length(velocity); speed * KmhOf > topSpeed)
        body->SetVelocity(velocity * (topSpeed / KmhOf / speed));
    Stabilize();
}

// The velocity turns along with the car.
void CarController::SteerHelper() {
    if (!std::ranges::all_of(wheels, &TrafficWheel::Grounded)) return;
    const float now = EulerOf(body->Turn()).y;
    const float turned = AngleBetween(heading, now);
    // After a jump the heading may be old. A turn of 2 degrees or more leaves the velocity alone,
    // and the next call compares with the new heading.
    if (std::abs(turned) < 2) body->SetVelocity(Euler(0, turned) * body->Velocity());
    heading = now;
}

// Against turning and slipping sideways.
void CarController::Stabilize() {
    body->AddTorque({0, -40 * body->TurnVelocity().y, 0});
    const float3 velocity = body->Velocity(), right = Owner().Right();
    body->SetVelocity(velocity - right * (0.1f * glm::dot(velocity, right)));
}
