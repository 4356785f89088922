#include "bus_company/garage/showroom/TurntableCamera.h"

#include <cmath>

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
    if (wantedYaw && !IsSwitching())
        rotationYAxis += AngleBetween(rotationYAxis, *wantedYaw) * (1 - std::exp(-3 * dt));
    CameraMenu::OnLate(dt);
}
