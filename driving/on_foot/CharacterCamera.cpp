#include "driving/on_foot/CharacterCamera.h"

#include "engine/animation/OwnEyes.h"
#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"

namespace {

constexpr float UsualPitch = 14, FieldOfView = 55, WideView = 68;
constexpr float Aside = 0.42f, ShoulderDistance = 1.25f;  // he stands left of the middle then

// Over a garden wall the eye sees his head, and for the rest the wall: then it has to come nearer.
// Kerbs and doorsteps lie below the line from his knees.
float InSightOfKnees(float3 feet, float3 pivot, float3 back, float distance, Object* him) {
    constexpr float Knees = 0.4f, Thin = 0.05f;
    const float3 knees = feet + float3(0, Knees, 0), way = pivot + back * distance - knees;
    const float length = glm::length(way);
    const auto hit = Physics::Sweep(
        Physics::Sphere{knees, Thin}, way / length, length, {.triggers = false, .without = him});
    return hit ? distance * hit->distance / length : distance;
}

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
}

void CharacterCamera::OnDisable() {
    if (sight) sight->Close();
}

void CharacterCamera::Next() {
    view = View((int(view) + 1) % 3);
    if (sight) sight->Close();
    Place(0, true);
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
    if (!std::ranges::count(fingers, dragging, &Touch::id)) dragging = Nobody;
    const float perPixel = touchSensitivity * 1080 / std::max(1.0f, float(Device::Now().screen.y));
    const auto turn = [&](float2 moved) {
        targetYaw += moved.x * perPixel;
        targetPitch -= moved.y * perPixel;
    };
    if (Input::ButtonHeld(1)) turn(Input::MouseMoved());
    for (const Touch& finger : fingers) {
        if (finger.state == Touch::State::Began && dragging == Nobody && MayDrag(finger)) {
            dragging = finger.id;
        } else if (finger.id == dragging) {
            turn(finger.moved);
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

    if (auto* camera = Get<Camera>()) {
        camera->fieldOfView = view == View::Eyes ? WideView : FieldOfView;
        camera->nearest = view == View::Eyes ? 0.06f : 0.15f;
    }
    if (view == View::Eyes) return LookThroughEyes(dt, atOnce);
    const quat turn = Euler(pitch, yaw);
    const bool near = view == View::Shoulder;
    const float3 pivot = target->Position() + float3(0, pivotHeight, 0) +
                         turn * float3(near ? Aside : 0, 0, 0),
                 back = turn * float3(0, 0, -1);
    const float usual = near ? ShoulderDistance : distance;
    float wanted = usual;
    if (const auto hit = Physics::Sweep(Physics::Sphere{pivot, collisionRadius}, back, usual,
            {.triggers = false, .sight = true, .without = target.Get()}))
        wanted = hit->distance - Before;
    wanted = std::max(
        InSightOfKnees(target->Position(), pivot, back, wanted, target.Get()), LeastRoom);
    // Nothing ever comes between him and the eye; it goes back again slowly.
    currentDistance = atOnce || wanted < currentDistance
                          ? wanted
                          : Blend(currentDistance, wanted, 1 - std::exp(-BackPerSecond * dt));
    Owner().SetPose(pivot + back * currentDistance, turn);
}

// Of himself he sees arms and legs. A kerb lifts him softly.
void CharacterCamera::LookThroughEyes(float dt, bool atOnce) {
    constexpr float Height = 1.6f, Ahead = 0.12f, PerSecond = 3.5f;
    const Object& him = body ? *body : *target;
    sight = target->GetOrAdd<OwnEyes>();
    sight->Open();
    const float3 feet = him.Position();
    eyeHeight = atOnce ? feet.y : MoveTowards(eyeHeight, feet.y, PerSecond * dt);
    Owner().SetPose(
        float3(feet.x, eyeHeight + Height, feet.z) + Euler(0, yaw) * float3(0, 0, Ahead),
        Euler(pitch, yaw));
}
