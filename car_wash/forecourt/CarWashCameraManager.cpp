#include "car_wash/forecourt/CarWashCameraManager.h"

#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

namespace {

constexpr int Mouse = -1;  // in place of a finger's number

}  // namespace

void CarWashCameraManager::OnStart() {
    SetMode(mode);
    // It begins where it wants to be.
    const Shot now = Chosen(0);
    const quat turn = Euler(now.pitch, now.yaw);
    Owner().SetPose(now.focus - turn * float3(0, 0, now.dist), turn);
}

void CarWashCameraManager::SetMode(Mode newMode) {
    mode = newMode;
    userYaw = userPitch = timer = 0;
    userZoom = 1;
    OnModeChanged(mode);
}

CarWashCameraManager::Shot CarWashCameraManager::Chosen(float dt) {
    constexpr float ShotSeconds = 5.5f;
    if (followTarget) return {followTarget->Position() + float3(0, 1.55f, 0), 0, 16, 4.6f};
    if (mode == Mode::Business) {
        // In a narrow window it steps back until it sees as much from side to side.
        constexpr float Wide = 16 / 9.0f;
        const float2 screen(Device::Now().screen);
        const float back = std::max(1.0f, Wide * screen.y / screen.x);
        return {businessFocus, -32, 30, businessDist * back};
    }
    const float3 machine = sequence->machine->carriage->Position();
    // An empty bay is looked at as if a car stood in it.
    const Object& centre = sequence->Current ? sequence->Current->Owner() : sequence->Owner();
    const float3 car = centre.Position() + float3(0, 0.8f, 0);
    const float3 beside{machine.x, 1.3f, machine.z};
    if (mode == Mode::Wash) {
        // While the machine works on the car both are one thing to see.
        constexpr float OverCar = 3.2f;
        const bool apart = std::abs(machine.z - car.z) > OverCar;
        return {(car + beside) / 2.0f, 24, 13, 8.5f, apart ? std::optional(car) : std::nullopt};
    }

    timer += dt;
    if (timer > ShotSeconds) {
        timer = 0;
        shot = (shot + 1) % 4;
    }
    // But there is little to see of it from near, so between two cars the machine is the star.
    const float3 star = sequence->Current ? car : beside;
    switch (shot) {
    case 0: return {{machine.x - 0.6f, 1.2f, machine.z}, 70, 8, 3.6f};
    case 1: return {{machine.x, 1.6f, machine.z}, 165, 22, 4.8f};
    case 2: return {star, 220 + 6 * timer, 12, 5.8f};
    default: return {star - float3(0, 0.3f, 0), 300, 4, 4.2f};
    }
}

// Not from a button. Beside somebody who walks, the fingers on the left are for his stick.
bool CarWashCameraManager::MayTurnFrom(float2 place, int pointer) const {
    constexpr float StickShare = 0.4f;  // of the screen, from the left
    const bool free = !followTarget || pointer == Mouse ||
                      place.x > StickShare * float(Device::Now().screen.x);
    return free && !Pointer::OverCanvas(pointer);
}

void CarWashCameraManager::ReadMouse() {
    // The way up to the press does not turn it yet.
    const auto drags = [](int button) {
        return Input::ButtonHeld(button) && !Input::ButtonDown(button);
    };
    if (Input::ButtonDown(0)) turns = MayTurnFrom(Input::Mouse(), Mouse);
    if ((turns && drags(0)) || drags(1)) {
        userYaw += 3 * Input::Axis("Mouse X");
        userPitch -= 2 * Input::Axis("Mouse Y");
    }
    if (!followTarget && !Pointer::OverCanvas()) userZoom *= 1 - 0.1f * Input::Wheel();
}

// One finger turns the view, and two bring it nearer.
void CarWashCameraManager::ReadTouches() {
    const std::span<const Touch> touches = Input::Touches();
    for (const Touch& touch : touches) {
        if (touch.state == Touch::State::Began && MayTurnFrom(touch.place, touch.id))
            turningFinger = touch.id;
        if (touch.id != turningFinger) continue;
        if (touch.state == Touch::State::Ended || touch.state == Touch::State::Cancelled)
            turningFinger.reset();
        if (touches.size() > 1 && !followTarget) continue;
        userYaw += 0.18f * touch.moved.x;
        userPitch -= 0.12f * touch.moved.y;
    }
    if (touches.size() != 2 || followTarget) return;
    const float2 apart = touches[1].place - touches[0].place,
                 before = apart - touches[1].moved + touches[0].moved;
    userZoom *= glm::length(before) / std::max(glm::length(apart), 1.0f);
}

float3 CarWashCameraManager::BeforeWalls(float3 focus, float3 wanted) {
    constexpr float Radius = 0.25f, Gap = 0.2f, Nearest = 1.2f;
    const float3 way = wanted - focus;
    const auto wall = Physics::Sweep(Physics::Sphere{focus, Radius}, Unit(way), glm::length(way),
        {.layers = MaskOf(int(Layers::Building)), .triggers = false});
    return wall ? focus + Unit(way) * std::max(wall->distance - Gap, Nearest) : wanted;
}

// How far the eye goes round, in degrees, so that no leg of the machine hides what it looks at, and
// neither that nor a post of the bay fills the picture. It stays on the side on which it is.
float CarWashCameraManager::PastTheMachine(
    const Shot& shot, const std::function<float3(float aside)>& seenFrom) {
    constexpr float Step = 12, Most = 72, Wide = 0.3f, HalfCar = 1, ElbowRoom = 1.3f;
    const Among legs{.layers = MaskOf(int(Layers::WashMachine))},
        near{.layers = MaskOf(Layers::WashMachine, Layers::Building)};
    const auto sees = [&](float3 eye, float3 what, float radius) {
        const float3 way = eye - what;
        return !Physics::Sweep(Physics::Sphere{what, radius}, Unit(way), glm::length(way), legs);
    };
    const auto free = [&](float aside) {
        const float3 eye = seenFrom(aside);
        return sees(eye, shot.focus, Wide) && (!shot.car || sees(eye, *shot.car, HalfCar)) &&
               Physics::Overlaps(Physics::Sphere{eye, ElbowRoom}, near).empty();
    };
    const float side = roundTheMachine < 0 ? -1 : 1;
    for (float aside = 0; aside <= Most; aside += Step) {
        for (const float round : {side * aside, -side * aside}) {
            if (free(round)) return roundTheMachine = round;
        }
    }
    return roundTheMachine = 0;
}

// A new shot from beyond the machine begins at once: on the way through it one would see only wall.
bool CarWashCameraManager::CutsTo(float3 wanted) const {
    constexpr float Wide = 0.8f;
    if (mode != Mode::Cinematic || followTarget || timer > 0) return false;
    const float3 place = Owner().Position(), way = wanted - place;
    const Among inTheWay{.layers = MaskOf(Layers::WashMachine, Layers::Building)};
    return bool(
        Physics::Sweep(Physics::Sphere{place, Wide}, Unit(way), glm::length(way), inTheWay));
}

void CarWashCameraManager::OnLate(float dt) {
    constexpr float LeastHeight = 0.35f;
    Input::Touches().empty() ? ReadMouse() : ReadTouches();
    userZoom = std::clamp(userZoom, mode == Mode::Business ? 0.35f : 0.55f, 1.6f);
    userPitch = std::clamp(userPitch, -20.0f, 40.0f);
    const Shot now = Chosen(dt);
    const auto seenFrom = [&](float aside) {
        const float pitch = std::clamp(now.pitch + userPitch, 2.0f, 70.0f);
        const quat turn = Euler(pitch, now.yaw + userYaw + aside);
        return now.focus - turn * float3(0, 0, now.dist * userZoom);
    };
    float3 wanted = seenFrom(0);
    if (followTarget)
        wanted = BeforeWalls(now.focus, wanted);
    else if (mode != Mode::Business)
        wanted = seenFrom(PastTheMachine(now, seenFrom));
    wanted.y = std::max(wanted.y, LeastHeight);

    if (CutsTo(wanted)) {
        speed = float3(0);
        return Owner().SetPose(wanted, LookAlong(now.focus - wanted));
    }
    float3 place = Owner().Position();
    for (int axis = 0; axis < 3; ++axis)
        place[axis] = Damp(place[axis], wanted[axis], speed[axis], 1 / smooth, dt);
    const quat look = LookAlong(now.focus - place);
    Owner().SetPose(place, glm::slerp(Owner().Rotation(), look, Clamp01(dt * smooth * 1.6f)));
}
