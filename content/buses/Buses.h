#pragma once

#include "engine/scenes/Scenes.h"

#include <string_view>

// Buses as templates: Place("Corva/Buses/exec") puts one into the scene. A scene that shows a model
// names its assets in the scene's table, so that its shapes and its livery are made beside the
// frames.
void AddBusTemplates();
std::vector<Asset> BusAssets(std::string_view model);
