#include "app/panels/RewardedAdverts.h"
#include "app/start/AppPanels.h"
#include "app/start/BootScene.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/shell/Overlay.h"
#include "bus_company/test_drive/TestDrive.h"
#include "content/depot/HomeDepot.h"
#include "content/garage/GarageScene.h"
#include "content/menu/MenuScene.h"
#include "content/test_track/TestTrack.h"
#include "games/Scenes.h"

namespace {

void BuildPlay(Scene& scene) {
    BuildHomeDepot(scene);
    auto& overlay = Overlay::Make();
    overlay.clickClip = Sound::Packaged("Sounds/Click");
    overlay.cashClip = Sound::Packaged("Sounds/Confirm");
    CorvaGarasi::TestDrive = TestDrive::Begin;
    AddRewardedAdverts(scene, *Canvas::Make("Panels", 1).Get<Box>());
}

}  // namespace

std::vector<SceneEntry> GameScenes() {
    return {
        {"Boot", "Boot", BuildBoot, BootAssets},
        {"Menu", "Menu", BuildMenu, MenuAssets},
        {"Play", "Play", BuildPlay, HomeDepotAssets},
        {"Garasi", "Garasi", BuildGarage, GarageAssets},
        {"TestTrack", "TestTrack", BuildTestTrack, TestTrackAssets},
        {"AppPanels", "AppPanels", BuildAppPanels},
    };
}
