#pragma once

#include "engine/scenes/Scenes.h"

#include <string>
#include <vector>

// Trucks as templates, in the order in which the player finds them in the shop: their place there
// is the vehicle's number. Place("Trucks/stake") puts one into the scene as it is shown for sale;
// DrivenTruck::Make gives it an engine.
void AddTruckTemplates();
const std::vector<std::string>& TruckTemplates();

// What a scene that shows these trucks names in the scene table, so that shapes and liveries are
// made while frames go on. None are all.
std::vector<Asset> TruckAssets(const std::vector<std::string>& templates = {});
std::vector<Asset> TruckShopPictures();  // small ones, of all liveries and rims for sale
