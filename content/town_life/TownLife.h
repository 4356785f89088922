#pragma once

#include "engine/scenes/Scenes.h"

class CarWashLighting;
class DayNightManager;

// What happens in the town beside its traffic, which has to be there already: the hours pass,
// people walk about, and trains cross the streets.
DayNightManager& AddTownLife(Scene& scene, CarWashLighting& lighting);
std::vector<Asset> TownLifeAssets();  // but for the people themselves: see PeopleAssets
