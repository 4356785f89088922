#pragma once

#include "engine/scenes/Scenes.h"

// Trees and palms of the valley: in the villages, on the banks between the fields, by the river.
void PlaceGreenery(Scene& scene);
void SeeGreeneryAsFarAs(float metres);  // the player's choice: 1000 unless he made one
std::vector<Asset> GreeneryAssets();
