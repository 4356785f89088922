#pragma once

#include "engine/scenes/Scenes.h"

// What stands over a yard where somebody waits for the truck: the template "Delivery/Marker".
constexpr const char* MarkerTemplate = "Delivery/Marker";
void AddMarkerTemplate();
Asset MarkerAsset();
