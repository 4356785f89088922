#include "places/light/SunAndMoon.h"

#include "engine/drawing/Sun.h"

void AddSunAndMoon(CarWashLighting& lighting, const SkySettings& moonSky, float moonLux) {
    Scene& scene = lighting.GetScene();
    scene.Settings<SkySettings>() = moonSky;
    lighting.moon = AddSun(scene);
    // The lamps of the town warm what the moon would leave blue.
    lighting.moon->colour = {1, 0.9f, 0.84f, 1};
    lighting.moon->intensity = moonLux;
    lighting.moon->castsShadow = false;  // nobody sees them among the lamps, but they cost as much
    scene.Settings<SkySettings>() = lighting.daySky;
    lighting.sun = AddSun(scene);
}
