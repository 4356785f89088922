#include "engine/drawing/Sky.h"

#include "engine/drawing/Sun.h"
#include "engine/objects/Scene.h"

SkySettings SkySettings::Day() {
    return {.picture = "day"};
}

SkySettings SkySettings::Evening() {
    return {
        .picture = "evening",
        .intensity = 15'000,
        .fogColour = {0.86f, 0.50f, 0.32f},
        .fogDensity = 0.0015f,
        .fogMost = 0.72f,
        .aperture = 11,
        .glow = 0.95f,
        .bloom = 0.12f,
    };
}

SkySettings SkySettings::Night() {
    return {
        .picture = "night",
        .intensity = 620,
        .diffuse = 1.7f,
        .fogColour = {0.050f, 0.066f, 0.120f},
        .fogDensity = 0.0018f,
        .fogMost = 0.85f,
        .aperture = 2.8f,
        .shutter = 1 / 60.0f,
        .sensitivity = 200,
        .glow = 2,
        .bloom = 0.16f,
    };
}

SkySettings SkySettings::Rain() {
    return {
        .picture = "rain",
        .intensity = 15'000,
        .fogColour = {0.44f, 0.50f, 0.56f},
        .fogDensity = 0.007f,
        .fogMost = 0.92f,
        .aperture = 9.5f,
        .glow = 1.1f,
        .bloom = 0.1f,
        .wet = 1,
    };
}

Light* AddSun(Scene& scene) {
    const auto* sun = std::ranges::find(Suns, scene.Settings<SkySettings>().picture, &Sun::sky);
    if (sun == Suns.end()) return nullptr;

    Object& object = scene.Add("Sun");
    object.SetLocalRotation(LookAlong(-sun->towards));
    auto& light = object.Add<Light>();
    light.kind = Light::Kind::Sun;
    light.colour = sun->colour;
    light.intensity = sun->lux;
    light.castsShadow = true;
    return &light;
}
