#include "bus_company/garage/showroom/TurntableCamera.h"

#include <cmath>

void TurntableCamera::LookFrom(std::optional<float> heading) {
    DisableAutoRotate();
    wantedYaw = heading;
}

void TurntableCamera::Look(const View& view) {
    wantedYaw.reset();
    TombolCameraCar();
    rotationXAxis = view.pitch;
    rotationYAxis = view.yaw.value_or(rotationYAxis);
    distance = view.distance;
    aside = view.aside;
    view.circles ? EnableAutoRotate() : DisableAutoRotate();
}

void TurntableCamera::OnLate(float dt) {
    if (Turning()) wantedYaw.reset();
    if (wantedYaw && !IsSwitching()) {
        constexpr float Pitch = 6;
        const float share = 1 - std::exp(-3 * dt);
        rotationYAxis += AngleBetween(rotationYAxis, *wantedYaw) * share;
        rotationXAxis += (Pitch - rotationXAxis) * share;
    }
    constexpr float Lifted = 1.1f;
    below += ((lifts ? Lifted : 0) - below) * (1 - std::exp(-6 * dt));
    CameraMenu::OnLate(dt);
}
