#pragma once

#include "content/characters/Character.h"
#include "engine/scenes/Scenes.h"

// All that the player can be, as templates: "Character/Agus" and so on. They come in their own
// clothes; the wardrobe gives them others.
void AddCharacterTemplates();

// For a scene's table. Who only stands about needs no dances; who walks and jumps does.
std::vector<Asset> CharacterAssets(std::span<const Character> who = Cast());
Asset DancesAsset(const Character& who);
