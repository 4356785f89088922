#pragma once

#include "engine/scenes/Scenes.h"

#include <string>
#include <vector>

// Buses as templates: Place("Corva/Buses/exec") puts one into the scene.
void AddBusTemplates();

// What a scene that shows these models names in the scene table, so that shapes and liveries are
// made while frames go on. A company paints its buses itself, and needs no liveries with them.
enum class Liveries { WithThem, None };
std::vector<Asset> BusAssets(
    const std::vector<std::string>& models, Liveries liveries = Liveries::WithThem);
