#pragma once

#include "engine/scenes/Scenes.h"

// Sukarasa: a street of shops beside the railway, and another one along the road that crosses it.
void PlaceLineTown(Scene& scene);
void PlaceQueue(Object& crossing);  // who waits there while it is closed
void PlaceShine(
    Object& station, bool large);  // of its lamps, where no light would reach the ground
std::vector<Asset> LineTownAssets();
