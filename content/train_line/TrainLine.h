#pragma once

#include "engine/scenes/Scenes.h"

// A loop of 6 km through rice fields, with three stations, on which a train can be driven.
// The preference "VehicleID" says which: the diesel has that number, the steam engine the next one.
inline int FirstLocomotive = 0;
void BuildTrainLine(Scene& scene);
std::vector<Asset> TrainLineAssets();
