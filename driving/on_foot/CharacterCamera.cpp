#include "driving/on_foot/CharacterCamera.h"

#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"

namespace {

constexpr float UsualPitch = 14, FieldOfView = 55, Nearest = 0.15f;

}  // namespace

void CharacterCamera::SnapBehind(const Object* who) {
    if (who) Snap(EulerOf(who->Rotation()).y);
}

void CharacterCamera::SnapDirection(float3 lookDir) {
    if (lookDir.x * lookDir.x + lookDir.z * lookDir.z < 0.001f) return;
    Snap(EulerOf(LookAlong(lookDir * float3(1, 0, 1))).y);
}

void CharacterCamera::Snap(float heading) {
    yaw = targetYaw = heading;
    pitch = targetPitch = UsualPitch;
    currentDistance = distance;
    Place(0, true);
}

void CharacterCamera::OnEnable() {
    dragging = Nobody;
    currentDistance = distance;
    targetYaw = yaw;
    targetPitch = pitch;
    if (auto* camera = Get<Camera>()) {
        camera->fieldOfView = FieldOfView;
        camera->nearest = Nearest;
    }
}

void CharacterCamera::Next() {
    constexpr float Step = 0.6f;  // of the distance
    distance = distance * Step < minDistance ? maxDistance : distance * Step;
}

void CharacterCamera::OnLate(float dt) {
    if (!target || dt <= 0) return;
    if (Input::Down(Key::C)) Next();
    ReadFingers();
    targetPitch = std::clamp(targetPitch, minPitch, maxPitch);
    Place(dt, false);
}

// The lower left belongs to the stick.
bool CharacterCamera::MayDrag(const Touch& finger) const {
    const float2 screen = Device::Now().screen;
    const bool onStick = finger.place.x < 0.4f * screen.x && finger.place.y < 0.6f * screen.y;
    return !onStick && !Pointer::OverCanvas(Input::Touches().empty() ? -1 : finger.id);
}

void CharacterCamera::ReadFingers() {
    constexpr float MetresPerPixel = 0.01f;
    const auto fingers = Input::Fingers();
    if (fingers.empty()) dragging = Nobody;
    const float perPixel = touchSensitivity * 1080 / std::max(1.0f, float(Device::Now().screen.y));
    for (const Touch& finger : fingers) {
        if (finger.state == Touch::State::Began && dragging == Nobody && MayDrag(finger)) {
            dragging = finger.id;
        } else if (finger.id == dragging) {
            targetYaw += finger.moved.x * perPixel;
            targetPitch -= finger.moved.y * perPixel;
            if (finger.state == Touch::State::Ended || finger.state == Touch::State::Cancelled)
                dragging = Nobody;
        }
    }
    if (fingers.size() != 2 || Pointer::OverCanvas(fingers[0].id) ||
        Pointer::OverCanvas(fingers[1].id))
        return;
    const float2 now = fingers[0].place - fingers[1].place,
                 before = now - (fingers[0].moved - fingers[1].moved);
    distance = std::clamp(distance - (glm::length(now) - glm::length(before)) * MetresPerPixel,
        minDistance, maxDistance);
}

void CharacterCamera::Place(float dt, bool atOnce) {
    constexpr float Before = 0.05f, LeastRoom = 0.5f, BackPerSecond = 4;
    if (!target) return;
    const float share = atOnce ? 1 : 1 - std::exp(-smooth * dt);
    yaw = BlendAngle(yaw, targetYaw, share);
    pitch = Blend(pitch, targetPitch, share);

    const quat turn = Euler(pitch, yaw);
    const float3 pivot = target->Position() + float3(0, pivotHeight, 0),
                 back = turn * float3(0, 0, -1);
    float wanted = distance;
    if (const auto hit = Physics::Sweep(Physics::Sphere{pivot, collisionRadius}, back, distance,
            {.triggers = false, .without = target.Get()}))
        wanted = std::max(hit->distance - Before, LeastRoom);
    // Nothing ever comes between him and the eye; it goes back again slowly.
    currentDistance = atOnce || wanted < currentDistance
                          ? wanted
                          : Blend(currentDistance, wanted, 1 - std::exp(-BackPerSecond * dt));
    Owner().SetPose(pivot + back * currentDistance, turn);
}
