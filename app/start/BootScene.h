#pragma once

#include "app/loading/Panorama.h"
#include "engine/scenes/Scenes.h"

// The first scene of every mode, for its scene table. It brings what stays for the whole run, and
// leaves for the menu as soon as the player sees something.
void BuildBoot(Scene& scene);
std::vector<Asset> BootAssets();

// What tells one mode from the others before its menu stands.
struct ModeLook {
    const char* title = "";  // in English: what one does in it
    std::string tips;        // see Localization::tipsFor
    Panorama::View view;
};
SceneEntry BootEntry(ModeLook look);  // BuildBoot and BootAssets, looking like that
const char* ModeTitle();              // "" for the bus company
