#include "vehicles/driving/DriveCamera.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Pointer.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

constexpr float CabinView = 65, OutsideView = 55;  // degrees from top to bottom
constexpr float CabinNearest = 0.1f, OutsideNearest = 0.3f;

float HeadingOf(const quat& turn) {
    return EulerOf(turn).y;
}

// How far the one finger, or the mouse with a button held, has moved.
float2 Dragged() {
    if (Input::ButtonHeld(1)) return Input::MouseMoved();
    const auto fingers = Input::Fingers();
    return fingers.size() == 1 ? fingers[0].moved : float2(0);
}

// Above 1 when two fingers spread or the mouse's wheel turns forward.
float Spread() {
    if (Input::Wheel() != 0) return std::exp(Input::Wheel() * 0.1f);
    const auto fingers = Input::Fingers();
    if (fingers.size() != 2) return 1;
    const float2 apart = fingers[0].place - fingers[1].place;
    const float before = glm::length(apart - fingers[0].moved + fingers[1].moved);
    return before > 1 ? glm::length(apart) / before : 1;
}

bool OverScreen() {
    return Pointer::OverCanvas() || Pointer::OverCanvas(0) || Pointer::OverCanvas(1);
}

}  // namespace

void DriveCamera::OnCreate() {
    camera = Owner().GetOrAdd<Camera>();
}

void DriveCamera::OnEnable() {
    filmedFrom.clear();
    for (const Object* place : FindTagged("Cinematic"))
        filmedFrom.push_back(place->Position());
    lastVehicle = nullptr;
}

void DriveCamera::Next() {
    mode = Mode((int(mode) + 1) % int(ModeNames.size()));
}

void DriveCamera::Orbit(float heading, float lower, float away) {
    yaw = heading;
    pitch = lower;
    distance = away;
}

void DriveCamera::Jolt(float strength) {
    jolt = std::max(jolt, std::min(strength, 1.0f));
}

// While the world stands still, for a photo, keys and fingers are meant for others.
void DriveCamera::OnLate(float dt) {
    if (!vehicle || dt <= 0) return;
    if (Input::Down(Key::C) || Input::JoystickDown(1, 10) || Input::JoystickDown(2, 7)) Next();
    if (mode != last || vehicle != lastVehicle) Begin();
    switch (mode) {
    case Mode::Driver: SitInCabin(dt); break;
    case Mode::Follow: FollowBehind(dt); break;
    case Mode::Orbit: Circle(dt); break;
    case Mode::LookAt:
        Look(Owner().Position(), LookAlong(vehicle->ToWorld(view.middle) - Owner().Position()));
        break;
    case Mode::Free: LookAround(dt); break;
    case Mode::Cinematic: Film(); break;
    }
    Shake(dt);
}

// The instruments lie over the lower part of the picture, so the vehicle stands in the upper.
void DriveCamera::Look(float3 from, const quat& turn) {
    constexpr float Higher = 0.09f;
    Owner().SetPose(from, turn * Euler(Higher * camera->fieldOfView, 0));
}

// Whoever has changed the mode or the vehicle.
void DriveCamera::Begin() {
    last = mode;
    lastVehicle = vehicle;
    const bool inCabin = mode == Mode::Driver;
    if (mode != Mode::Free && mode != Mode::Cinematic)
        camera->fieldOfView = inCabin ? CabinView : OutsideView;
    camera->nearest = inCabin ? CabinNearest : OutsideNearest;
    if (!inCabin) lookLeft = lookRight = false;
    look = lookSpeed = 0;
    room = 1;
    turning = float2(0);

    lastPlace = vehicle->Position();
    velocity = vehicle->Forward() * 2.0f;
    heading = HeadingOf(vehicle->Rotation());
    const float3 now = EulerOf(Owner().Rotation());
    yaw = mode == Mode::Free ? now.y : heading;
    pitch = mode == Mode::Free ? AngleBetween(0, now.x) : 12;
    distance = view.distance;
}

void DriveCamera::SitInCabin(float dt) {
    constexpr float Straight = 0.15f, IntoBend = 12;
    constexpr float TurnSeconds = 0.35f, BackSeconds = 0.45f, MostPerSecond = 100;
    const float aside = float(lookRight || Input::Held(Key::V)) -
                        float(lookLeft || Input::Held(Key::X));
    float wanted = aside * mostLook;
    const VehicleInput* hands = vehicle->Get<VehicleInput>();
    if (const float steer = hands ? hands->Steer : 0; aside == 0 && std::abs(steer) > Straight)
        wanted = std::copysign((std::abs(steer) - Straight) / (1 - Straight) * IntoBend, steer);
    look = DampAngle(
        look, wanted, lookSpeed, wanted != 0 ? TurnSeconds : BackSeconds, dt, MostPerSecond);
    // He sits beside the middle and looks to the middle of the road.
    const float inwards = view.driver.x > 0 ? -7.0f : 7.0f;
    Owner().SetPose(vehicle->ToWorld(view.driver), vehicle->Rotation() * Euler(5, look + inwards));
}

// It follows the way that the vehicle goes, not the way that it looks: so a bend is felt, and who
// backs up sees where to.
void DriveCamera::FollowBehind(float dt) {
    constexpr float Moves = 1, VelocityPerSecond = 5, HeadingPerSecond = 3, LooksAt = 0.5f;
    constexpr float RoomPerSecond = 0.5f;
    const float3 place = vehicle->Position();
    const float3 now = (place - lastPlace) / dt;
    if (std::hypot(now.x, now.z) > Moves)
        velocity = Blend(velocity, float3(now.x, 0, now.z), std::min(1.0f, VelocityPerSecond * dt));
    lastPlace = place;
    heading = BlendAngle(heading, glm::degrees(std::atan2(velocity.x, velocity.z)),
        std::min(1.0f, HeadingPerSecond * dt));
    const float3 middle = vehicle->ToWorld(view.middle);
    const float3 back = Euler(0, heading) * float3(0, 0, -view.distance) +
                        float3(0, view.height - view.middle.y, 0);
    room = std::min(RoomBehind(middle, back), room + RoomPerSecond * dt);
    const float3 eye = middle + back * room;
    const float3 target = middle + float3(0, view.height * LooksAt - view.middle.y, 0);
    Look(eye, LookAlong(target - eye));
}

// How much of that way is free of houses. What is as thin as a pole doesn't count.
float DriveCamera::RoomBehind(float3 from, float3 back) const {
    constexpr float Aside = 0.6f, FromWall = 0.5f, Least = 0.3f;
    const float length = glm::length(back);
    const float3 along = back / length, side = Unit(glm::cross(along, float3(0, 1, 0))) * Aside;
    float free = 0;
    for (const float3 start : {from - side, from + side}) {
        const auto wall = Physics::Ray(
            start, along, length, {.layers = MaskOf(Layers::Building), .triggers = false});
        free = std::max(free, wall ? wall->distance - FromWall : length);
    }
    return std::max(free / length, Least);
}

// A drag that began on a button or on the steering wheel belongs to that.
void DriveCamera::Turn(float perPixel, float lowest, float dt) {
    constexpr float SlowsPerSecond = 5;
    const bool held = Input::ButtonHeld(1) || !Input::Fingers().empty();
    if (!held)
        dragging = false;
    else if (Input::ButtonDown(1) || Input::ButtonDown(0) ||
             std::ranges::any_of(Input::Touches(),
                 [](const Touch& touch) { return touch.state == Touch::State::Began; }))
        dragging = !OverScreen();
    if (dragging) turning += Dragged() * (perPixel * SlowsPerSecond);
    yaw += turning.x * dt;
    pitch = std::clamp(pitch - turning.y * dt, lowest, 80.0f);
    turning *= std::exp(-SlowsPerSecond * dt);
}

void DriveCamera::Circle(float dt) {
    constexpr float Radius = 0.3f, Nearest = 3, Farthest = 50, PerPixel = 0.36f;
    Turn(PerPixel, -2, dt);
    if (!OverScreen()) distance = std::clamp(distance / Spread(), Nearest, Farthest);

    const float3 middle = vehicle->ToWorld(view.middle);
    const quat turn = Euler(pitch, yaw);
    const float3 back = turn * float3(0, 0, -1);
    float room = distance;
    if (const auto hit = Physics::Sweep(Physics::Sphere{middle, Radius}, back, distance,
            {.triggers = false, .without = vehicle.Get()}))
        room = std::max(0.2f, hit->distance - Radius);
    Look(middle + back * room, turn);
}

void DriveCamera::LookAround(float dt) {
    constexpr float PerPixel = 0.12f, TurnsPerSecond = 5, Narrowest = 10, Widest = 70;
    Turn(PerPixel, -80, dt);
    if (!OverScreen())
        camera->fieldOfView = std::clamp(camera->fieldOfView / Spread(), Narrowest, Widest);
    Owner().SetRotation(
        glm::slerp(Owner().Rotation(), Euler(pitch, yaw), std::min(1.0f, TurnsPerSecond * dt)));
}

// The farther away, the longer the lens.
void DriveCamera::Film() {
    constexpr float Wide = 55, Narrower = 15, FullFrom = 70;
    const float3 middle = vehicle->ToWorld(view.middle);
    const auto nearest = std::ranges::min_element(
        filmedFrom, {}, [&](float3 place) { return glm::distance(place, middle); });
    if (nearest == filmedFrom.end()) return;
    Look(*nearest, LookAlong(middle - *nearest));
    const float wanted = Wide -
                         Narrower * std::min(1.0f, FullFrom / glm::distance(*nearest, middle));
    camera->fieldOfView = Blend(camera->fieldOfView, wanted, Clamp01(Clock::RealFrameTime()));
}

void DriveCamera::Shake(float dt) {
    constexpr float Seconds = 0.5f, Degrees = 2.2f;
    if (jolt <= 0) return;
    joltTime += dt;
    const float swing = Degrees * jolt * jolt;
    Owner().SetRotation(Owner().Rotation() * Euler(swing * std::sin(joltTime * 61),
                                                 0.4f * swing * std::sin(joltTime * 47),
                                                 0.6f * swing * std::sin(joltTime * 53)));
    jolt = std::max(0.0f, jolt - dt / Seconds);
}
