#pragma once

#include "engine/scenes/Scenes.h"

class Box;
class CharacterManager;
class DriveCamera;

// The player's own character, for a scene with a vehicle tagged "Player": at its wheel, and on foot
// with the buttons on that screen. The eye serves him as well.
CharacterManager& AddPlayer(Scene& scene, DriveCamera& eye, Box& screen, Object* vehicleControls);
std::vector<Asset> PlayerAssets();
