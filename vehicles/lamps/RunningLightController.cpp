/*
 * Slides the picture of a strip by speed times frame time while it is active, and puts it back to
 * 0 when switched off.
 */
#include "vehicles/lamps/RunningLightController.h"

void RunningLightController::OnStart() {
    if (!lightRenderer) lightRenderer = Get<MeshRenderer>();
}

void RunningLightController::OnFrame(float dt) {
    if (isActive) Scroll(offset + (isRight ? speed : -speed) * dt);
}

void RunningLightController::SetActive(bool active) {
    isActive = active;
    if (!active) Scroll(0);
}

void RunningLightController::Scroll(float to) {
    offset = to;
    if (lightRenderer) lightRenderer->OwnMaterial()->SetArea({offset, 0});
}
