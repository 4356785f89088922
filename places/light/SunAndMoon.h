#pragma once

#include "places/light/CarWashLighting.h"

// Puts a sun and a faint moon into the scene, whose day begins. The moon stands where `moonSky` has
// its light.
void AddSunAndMoon(CarWashLighting& lighting, const SkySettings& moonSky, float moonLux);
