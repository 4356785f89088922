#pragma once

#include "engine/scenes/Scenes.h"

class CarWashLighting;
class DayNightManager;

// What happens in the town beside its traffic, which has to be there already: the hours pass,
// people walk about, and trains cross the streets.
DayNightManager& AddTownLife(Scene& scene, CarWashLighting& lighting);

// All that the town, its traffic and its people are made of.
std::vector<Asset> LivingTownAssets();
