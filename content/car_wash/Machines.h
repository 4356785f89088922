#pragma once

#include "car_wash/forecourt/RolloverWashController.h"
#include "engine/scenes/Scenes.h"

// The machine of a bay with its brushes, jets, lamps and signal, below that object.
RolloverWashController& PlaceRollover(Object& bay);
std::vector<Asset> RolloverSounds();
