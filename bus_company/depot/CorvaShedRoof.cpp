#include "bus_company/depot/CorvaShedRoof.h"

#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"

float CorvaShedRoof::RoofY(float3 place) const {
    if (place.x < box.low.x || place.x > box.high.x || place.z < zS || place.z > zN) return eave;
    const float span = std::max(place.z < zR ? zR - zS : zN - zR, 0.1f);
    return Blend(eave, ridge, 1 - std::abs(place.z - zR) / span);
}

void CorvaShedRoof::OnCreate() {
    for (MeshRenderer* each : Owner().AllBelow<MeshRenderer>(Find::All))
        rs.push_back(each);
    const float3 half(50), middle = Owner().Position();
    const auto* own = Get<MeshRenderer>();
    box = own ? own->WorldBox() : Bounds{middle - half, middle + half};
}

void CorvaShedRoof::OnFrame(float) {
    t -= Clock::RealFrameTime();
    if (t > 0) return;
    t = 0.1f;

    const Camera* camera = Camera::Main();
    if (!camera || rs.empty()) return;
    const float3 eye = camera->Owner().Position();
    const bool fade = eye.y > RoofY(eye) + 0.3f && camera->Owner().Forward().y < -0.05f;
    if (std::exchange(faded, fade) == fade) return;
    fade ? Swap(roof, roofFade) : Swap(roofFade, roof);
    fade ? Swap(sky, skyFade) : Swap(skyFade, sky);
}

void CorvaShedRoof::Swap(const Ref<Material>& from, const Ref<Material>& to) {
    if (!from || !to) return;
    for (const Ref<MeshRenderer>& renderer : rs) {
        if (!renderer) continue;
        for (int slot = 0; slot < std::ssize(renderer->Materials()); ++slot) {
            if (renderer->Materials()[slot] == from) renderer->SetMaterial(slot, to);
        }
    }
}
