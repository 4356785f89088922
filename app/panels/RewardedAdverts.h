#pragma once

#include "engine/canvas/Box.h"

// What a scene needs to reward the player for watching adverts; with the card that tells him when
// none is ready.
void AddRewardedAdverts(Scene& scene, Box& panels);
