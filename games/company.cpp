#include "app/start/BootScene.h"
#include "content/demo/Demo.h"
#include "games/Scenes.h"

std::vector<SceneEntry> GameScenes() {
    return {
        {"Boot", "Boot", BuildBoot, BootAssets},
        {"Menu", "Menu", BuildMenu, DemoAssets},
        {"Play", "Play", BuildPlay, DemoAssets},
    };
}
