#include "app/loading/SceneLoading.h"
#include "app/panels/AppPanels.h"
#include "app/start/BootScene.h"
#include "content/depot/HomeDepot.h"
#include "content/menu/MenuScene.h"
#include "engine/canvas/Kit.h"
#include "games/Scenes.h"

namespace {

void BuildPlay(Scene& scene) {
    BuildHomeDepot(scene);
    AddButton(*Canvas::Make("Way back").Get<Box>(), "MENU",
        {.pos = {94, -52}, .size = {140, 56}, .font = 24, .corner = 12},
        [] { SceneLoading::LoadMenu(); });
}

}  // namespace

std::vector<SceneEntry> GameScenes() {
    return {
        {"Boot", "Boot", BuildBoot, BootAssets},
        {"Menu", "Menu", BuildMenu, MenuAssets},
        {"Play", "Play", BuildPlay, HomeDepotAssets},
        {"AppPanels", "AppPanels", BuildAppPanels},
    };
}
