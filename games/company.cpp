#include "app/panels/AppPanels.h"
#include "app/start/BootScene.h"
#include "content/demo/Demo.h"
#include "content/depot/HomeDepot.h"
#include "games/Scenes.h"

namespace {

void BuildPlay(Scene& scene) {
    BuildHomeDepot(scene);
    AddMenuButton();
}

}  // namespace

std::vector<SceneEntry> GameScenes() {
    return {
        {"Boot", "Boot", BuildBoot, BootAssets},
        {"Menu", "Menu", BuildMenu, DemoAssets},
        {"Play", "Play", BuildPlay, HomeDepotAssets},
        {"AppPanels", "AppPanels", BuildAppPanels},
    };
}
