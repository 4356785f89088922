#include "bus_company/garage/showroom/TurntableCamera.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"

#include <algorithm>
#include <cmath>

void TurntableCamera::Look(const View& view) {
    pitch = view.pitch;
    yaw = view.yaw.value_or(yaw);
    distance = wantedDistance = view.distance;
    aside = view.aside;
    wantedYaw.reset();
    circles = false;
    speed = float2(0);
}

void TurntableCamera::OnLate(float) {
    const float seconds = Clock::RealFrameTime();
    if (wantedDistance == 0) wantedDistance = distance;
    Follow(seconds);
    distance += (wantedDistance - distance) * (1 - std::exp(-8 * seconds));
    const quat turn = Euler(pitch, yaw);
    Owner().SetPose(focus->Position() + turn * float3(aside, 0, -distance), turn);
}

void TurntableCamera::Follow(float seconds) {
    constexpr float FullTurn = 260;  // degrees for a drag over the whole window
    constexpr float Lowest = 2, Highest = 40, CirclesBy = 6, RestSeconds = 6;
    const bool overPanel = Pointer::OverCanvas();
    const bool held = Input::ButtonHeld(0);
    if (!held)
        dragged = false;
    else if (!dragged && Input::ButtonDown(0))
        dragged = !overPanel;

    if (dragged && seconds > 0) {
        speed = Input::MouseMoved() / float(Device::Now().screen.x) * FullTurn / seconds;
        rests = RestSeconds;
        wantedYaw.reset();
    } else {
        speed *= std::exp(-5 * seconds);
    }
    if (!overPanel && Input::Wheel() != 0) {
        wantedDistance = std::clamp(wantedDistance - Input::Wheel() * 1.2f, nearest, farthest);
        rests = RestSeconds;
    }
    rests -= seconds;
    if (wantedYaw) yaw += AngleBetween(yaw, *wantedYaw) * (1 - std::exp(-3 * seconds));
    const float circling = rests > 0 || wantedYaw || !circles ? 0 : CirclesBy;
    yaw += (speed.x + circling) * seconds;
    pitch = std::clamp(pitch - speed.y * seconds, Lowest, Highest);
}
