#include "engine/drawing/Weather.h"

namespace {

bool IsNight(const SkySettings& sky) {
    return sky.picture == "night";
}

SkySettings RainyDay() {
    SkySettings sky = SkySettings::Rain();
    sky.fogDensity = 0.0048f;  // thicker air would hide the yard from above
    return sky;
}

SkySettings RainyNight() {
    SkySettings sky = SkySettings::Night();
    sky.cloudLight = 0.05f;
    sky.fogColour = {0.042f, 0.050f, 0.075f};
    sky.fogDensity = 0.006f;
    sky.fogMost = 0.92f;
    sky.fogStart = 15;
    sky.bloom = 0.2f;  // each lamp has a halo
    return sky;
}

}  // namespace

SkySettings Weather::Over(const SkySettings& dry) const {
    SkySettings shown = dry;
    shown.wet = std::max(dry.wet, wet);
    if (rain <= 0) return shown;

    const SkySettings rainy = IsNight(dry) ? RainyNight() : RainyDay();
    const auto blend = [this](float& value, float goal) { value = Blend(value, goal, rain); };
    const auto blendColour = [&](Colour& value, const Colour& goal) {
        blend(value.r, goal.r);
        blend(value.g, goal.g);
        blend(value.b, goal.b);
    };
    shown.overcast = rain;
    shown.cloudLight = rainy.cloudLight;
    blend(shown.intensity, rainy.intensity);
    blend(shown.diffuse, rainy.diffuse);
    blendColour(shown.tint, rainy.tint);
    blendColour(shown.fogColour, rainy.fogColour);
    blend(shown.fogDensity, rainy.fogDensity);
    blend(shown.fogMost, rainy.fogMost);
    blend(shown.fogStart, rainy.fogStart);
    blend(shown.aperture, rainy.aperture);
    blend(shown.glow, rainy.glow);
    blend(shown.bloom, rainy.bloom);
    shown.intensity *= 1 + (flash - 1) * 0.6f;  // most of it comes from one side
    return shown;
}

float Weather::SunShare(const SkySettings& dry) const {
    // On wet ground the moon would be a large white spot.
    if (IsNight(dry)) return 1 - std::max(rain, wet);
    return Blend(1.0f, 0.05f, rain) * flash;
}
