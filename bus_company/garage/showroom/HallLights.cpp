/*
 * Fades the sky and the scene's lights together towards a wanted share of their full strength, a
 * step each frame, with Full telling others when nothing is dimmed.
 */
#include "bus_company/garage/showroom/HallLights.h"

#include "engine/drawing/Sky.h"
#include "engine/objects/World.h"

void HallLights::Dim(bool on) {
    constexpr float Dusk = 0.3f;
    wanted = on ? Dusk : 1;
    Full = share == 1 && !on;
    // The full strengths are kept once; reading them again during a fade would take dimmed values
    // for full ones.
    if (sky > 0) return;
    sky = GetScene().Settings<SkySettings>().intensity;
    for (Light* light : FindAll<Light>()) {
        if (&light->GetScene() == &GetScene()) lamps.push_back({light, light->intensity});
    }
}

void HallLights::OnFrame(float dt) {
    constexpr float PerSecond = 1.6f;
    if (share == wanted) return;
    share = MoveTowards(share, wanted, PerSecond * dt);
    Full = share == 1;
    Show();
}

void HallLights::Show() const {
    GetScene().Settings<SkySettings>().intensity = sky * share;
    for (const auto& [light, full] : lamps) {
        if (light) light->intensity = full * share;
    }
}
