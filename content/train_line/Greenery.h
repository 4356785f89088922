#pragma once

#include "engine/scenes/Scenes.h"

// Trees and palms of the valley: in the villages, on the banks between the fields, by the river.
void PlaceGreenery(Scene& scene);
std::vector<Asset> GreeneryAssets();
