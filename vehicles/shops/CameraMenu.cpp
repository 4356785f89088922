#include "vehicles/shops/CameraMenu.h"

#include "engine/canvas/Pointer.h"
#include "engine/device/Input.h"
#include "engine/objects/Scene.h"

#include <algorithm>

namespace {

constexpr float Lowest = 0, Highest = 50;  // degrees
constexpr float MetresPerPixel = 0.01f;    // between two fingers

float Share(float perSecond, float seconds) {
    return std::clamp(perSecond * seconds, 0.0f, 1.0f);
}

}  // namespace

void CameraMenu::OnStart() {
    target = SpawnPointCar;
    vehicleView = {distance, distanceMin, distanceMax};
    shownDistance = distance;
    ResetValues();
}

void CameraMenu::ResetValues() {
    const float3 angles = EulerOf(Owner().Rotation());
    rotationXAxis = AngleBetween(0, angles.x);  // 355 degrees are 5 upwards
    rotationYAxis = angles.y;
    speed = finger = float2(0);
}

void CameraMenu::DisableAutoRotate() {
    AutoRotate = false;
    speed.x = finger.x = 0;
}

void CameraMenu::TombolCameraCar() {
    ForceSwitch(SpawnPointCar, vehicleView);
}

void CameraMenu::TombolCameraCharacter() {
    ForceSwitch(SpawnPointCharacter, {3.5f, 2, 5});
}

void CameraMenu::FocusCharacterPart(
    float3 place, float newDistance, float least, float most, float pitch) {
    if (!part) part = Owner().GetScene().Add("CameraFocusPart");
    part->SetPosition(place);
    wantedPitch = std::clamp(pitch, Lowest, Highest);
    ForceSwitch(part, {newDistance, least, most});
}

void CameraMenu::ForceSwitch(const Ref<Object>& to, Range range) {
    if (!to) return;
    glide = From{Owner().Position(), Owner().Rotation(), shownDistance};
    target = to;
    distance = range.distance;
    distanceMin = range.least;
    distanceMax = range.most;
    ResetValues();
    if (wantedPitch) rotationXAxis = *std::exchange(wantedPitch, {});
}

float3 CameraMenu::PlaceAt(float away, quat turn) const {
    return target->Position() + turn * float3(aside, -below, -away);
}

void CameraMenu::Glide(float dt) {
    glide->passed = std::min(glide->passed + dt / switchSmoothTime, 1.0f);
    const float share = SmoothStep(0, 1, glide->passed);
    const quat end = Euler(rotationXAxis, rotationYAxis);
    shownDistance = Blend(glide->distance, distance, share);
    Owner().SetPose(glm::mix(glide->place, PlaceAt(shownDistance, end), share),
        glm::slerp(glide->turn, end, share));
    if (glide->passed >= 1) glide.reset();
}

void CameraMenu::OnLate(float dt) {
    if (!target) return;
    if (glide) return Glide(dt);

    ReadFingers();
    speed += (finger - speed) * Share(touchSmooth, dt);
    rotationYAxis += speed.x;
    rotationXAxis = std::clamp(rotationXAxis - speed.y, Lowest, Highest);
    const quat turn = Euler(rotationXAxis, rotationYAxis);
    shownDistance += (distance - shownDistance) * Share(smoothTime, dt);
    Owner().SetPose(PlaceAt(shownDistance, turn), turn);

    if (AutoRotate) speed.x += (orbitingSpeed - speed.x) * Share(smoothTime, dt);
    speed *= 1 - Share(smoothTime / 2, dt);
}

// The mouse is a finger, too, and its wheel brings two of them together. What began on a panel,
// such as the drag of a slider, never turns the view.
void CameraMenu::ReadFingers() {
    finger = float2(0);
    const auto fingers = Input::Fingers();
    const bool mouse = Input::Touches().empty();
    const bool over = Pointer::OverCanvas(mouse || fingers.empty() ? -1 : fingers.front().id);
    if (fingers.empty()) began = false;
    if (fingers.size() == 1 && !std::exchange(began, true)) onPanel = over;
    if (over || fingers.empty()) return;

    // On its way to where it pressed a mouse has turned nothing yet.
    const bool drags = fingers[0].state != Touch::State::Began && !onPanel;
    if (fingers.size() == 1 && drags) finger = fingers[0].moved * touchSensitivity;
    if (fingers.size() == 2) {
        const float2 now = fingers[0].place - fingers[1].place;
        const float2 before = now - (fingers[0].moved - fingers[1].moved);
        distance = std::clamp(distance + (glm::length(before) - glm::length(now)) * MetresPerPixel,
            distanceMin, distanceMax);
    }
}
