#include "places/light/CarWashLighting.h"

#include "engine/drawing/ReflectionProbe.h"
#include "engine/objects/Scene.h"

void CarWashLighting::Apply(bool night) {
    Night = isNight = night;
    ApplySky();
    if (sun) sun->SetEnabled(!night);
    if (moon) moon->SetEnabled(night);
    if (dayOnly) dayOnly->SetActive(!night);
    if (nightOnly) nightOnly->SetActive(night);
    ApplyGlow();
    for (ReflectionProbe* probe : ReflectionProbe::All())
        probe->DrawAgain();
    NightChanged(night);
}

void CarWashLighting::ApplySky() {
    SkySettings& shown = GetScene().Settings<SkySettings>();
    SkySettings chosen = isNight ? nightSky : daySky;
    // These belong to the player's settings and to the weather, whatever the hour.
    chosen.fog = shown.fog;
    chosen.fogDensity = shown.fogDensity;
    chosen.wet = shown.wet;
    shown = chosen;
}

void CarWashLighting::ApplyGlow() {
    const float strength = isNight ? 1.6f : 0.55f;
    for (size_t i = 0; i < nightGlow.size(); ++i) {
        if (!nightGlow[i]) continue;
        const Colour colour = i < nightGlowColor.size() ? nightGlowColor[i] : Colour{1, 1, 1, 1};
        nightGlow[i]->Override(
            "_EmissionColor", float4(colour.r, colour.g, colour.b, colour.a) * strength);
    }
}
