#pragma once

#include "driving/town/pedestrians/NPCAgent.h"
#include "engine/scenes/Scenes.h"

// Gives people a turn of their own at all signals, while all cars wait, and the lamps for it. In
// the order of the town's junctions.
std::vector<Ref<FootSignal>> AddFootSignals();
std::vector<Asset> FootSignalAssets();
