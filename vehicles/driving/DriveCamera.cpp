#include "vehicles/driving/DriveCamera.h"

#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"

void DriveCamera::OnCreate() {
    camera = Owner().GetOrAdd<Camera>();
}

void DriveCamera::Next() {
    mode = Mode((int(mode) + 1) % int(ModeNames.size()));
}

void DriveCamera::OnLate(float dt) {
    if (!vehicle) return;
    if (std::exchange(last, mode) != mode) {
        camera->fieldOfView = mode == Mode::Driver ? 65 : 55;
        lastPlace = vehicle->Position();
        velocity = vehicle->Forward() * 2.0f;
        heading = yaw = EulerOf(vehicle->Rotation()).y;
        distance = view.distance;
        look = 0;
    }
    switch (mode) {
    case Mode::Driver: return SitInCabin(dt);
    case Mode::Follow: return FollowBehind(dt);
    case Mode::Orbit: return Circle(dt);
    case Mode::LookAt:
        Owner().SetRotation(LookAlong(vehicle->ToWorld(view.middle) - Owner().Position()));
    }
}

void DriveCamera::SitInCabin(float dt) {
    constexpr float Straight = 0.15f, IntoBend = 12, Aside = 70, PerSecond = 2.8f;
    float wanted = 0;
    if (std::abs(steer) > Straight)
        wanted = std::copysign((std::abs(steer) - Straight) / (1 - Straight) * IntoBend, steer);
    if (Input::Held(Key::Q)) wanted = -Aside;
    if (Input::Held(Key::E)) wanted = Aside;
    look = Blend(look, wanted, 1 - std::exp(-PerSecond * dt));
    Owner().SetPose(vehicle->ToWorld(view.driver), vehicle->Rotation() * Euler(5, look));
}

// It follows the way that the vehicle goes, not the way that it looks: so a bend is felt.
void DriveCamera::FollowBehind(float dt) {
    constexpr float Moves = 1, VelocityPerSecond = 5, HeadingPerSecond = 3, LooksAt = 0.5f;
    const float3 place = vehicle->Position();
    if (dt > 0) {
        const float3 now = (place - lastPlace) / dt;
        if (std::hypot(now.x, now.z) > Moves) {
            const float share = std::min(1.0f, VelocityPerSecond * dt);
            velocity = Blend(velocity, float3(now.x, 0, now.z), share);
        }
    }
    lastPlace = place;
    const bool backs = glm::dot(velocity, vehicle->Forward()) < 0;
    const float3 along = backs ? -velocity : velocity;
    heading = BlendAngle(heading, glm::degrees(std::atan2(along.x, along.z)),
        std::min(1.0f, HeadingPerSecond * dt));
    const float3 middle = vehicle->ToWorld(view.middle);
    const float3 eye = middle + Euler(0, heading) * float3(0, 0, -view.distance) +
                       float3(0, view.height - view.middle.y, 0);
    const float3 target = middle + float3(0, view.height * LooksAt - view.middle.y, 0);
    Owner().SetPose(eye, LookAlong(target - eye));
}

void DriveCamera::Circle(float dt) {
    constexpr float Radius = 0.3f, Nearest = 3, Farthest = 50;
    constexpr float PerPixel = 0.25f, PerNotch = 1.5f;
    if (Input::ButtonHeld(1) || Input::ButtonHeld(0)) turning = Input::MouseMoved() * PerPixel;
    yaw += turning.x;
    pitch = std::clamp(pitch - turning.y, -2.0f, 80.0f);
    turning *= std::exp(-8 * dt);
    distance = std::clamp(distance - Input::Wheel() * PerNotch, Nearest, Farthest);

    const float3 middle = vehicle->ToWorld(view.middle);
    const quat turn = Euler(pitch, yaw);
    const float3 back = turn * float3(0, 0, -1);
    float room = distance;
    if (const auto hit = Physics::Sweep(Physics::Sphere{middle, Radius}, back, distance,
            {.triggers = false, .without = vehicle.Get()}))
        room = std::max(0.2f, hit->distance - Radius);
    Owner().SetPose(middle + back * room, turn);
}
