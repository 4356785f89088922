#pragma once

#include "driving/menu/MenuScreen.h"

// Locomotives and wagons for sale, each on a piece of rail in the yard. Their numbers follow those
// of the trucks.
std::vector<Asset> TrainsOnShowAssets();
std::vector<MenuManager::Vehicle> LocomotivesForSale();
void AddRailPanels(MenuScreen& screen);
