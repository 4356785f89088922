#include "content/demo/Demo.h"
#include "games/Scenes.h"

std::vector<SceneEntry> GameScenes() {
    return {
        {"Menu", "Menu", BuildMenu, MenuAssets},
    };
}
