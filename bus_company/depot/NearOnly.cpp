#include "bus_company/depot/NearOnly.h"

#include "engine/drawing/Camera.h"

void NearOnly::OnFrame(float) {
    const Camera* camera = Camera::Main();
    const bool near = camera &&
                      glm::distance(camera->Owner().Position(), Owner().Position()) < reach;
    if (near != shown) Show(near);
}

void NearOnly::Show(bool on) {
    shown = on;
    for (Object* each : Owner().Children())
        each->SetActive(on);
}
