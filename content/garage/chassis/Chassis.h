#pragma once

#include "engine/scenes/Scenes.h"

// The six chassis as templates: Place("Corva/Sasis/Sasis_04_Tronton_A").
void AddChassisTemplates();

std::vector<Asset> ChassisAssets();
