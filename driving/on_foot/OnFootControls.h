#pragma once

#include "driving/on_foot/CharacterManager.h"

class Box;

// What lies on the screen for whoever gets out: the button for it, and on foot the stick, the jump
// and the dances.
void AddOnFootControls(Box& screen, CharacterManager& manager);
