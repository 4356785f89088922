#include "app/panels/RewardedAdverts.h"
#include "app/sound/SoundManager.h"
#include "app/start/AppPanels.h"
#include "app/start/BootScene.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaExplore.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/photo/CorvaPhotoMode.h"
#include "bus_company/screens/CorvaUI.h"
#include "bus_company/test_drive/CorvaTestDrive.h"
#include "content/depot/HomeDepot.h"
#include "content/garage/GarageScene.h"
#include "content/menu/MenuScene.h"
#include "content/test_track/TestTrack.h"
#include "games/Scenes.h"

namespace {

// From the walker's own eyes, while the company's clock rests.
void PhotographYard() {
    CorvaSim& sim = *CorvaSim::I;
    CorvaGarage3D& depot = *CorvaGarage3D::I;
    const int speed = sim.S.speed;
    sim.SetSpeed(0);
    std::vector<Ref<Component>> disable{CorvaExplore::I};
    if (auto* view = FindOne<CorvaCamera>()) disable.push_back(view);
    CorvaPhotoMode::Open({.lighting = depot.lighting, .disable = disable, .onExit = [speed] {
                              if (CorvaGarage3D::I) CorvaGarage3D::I->ReapplyLighting();
                              if (CorvaSim::I) CorvaSim::I->SetSpeed(speed);
                          }});
}

void BuildPlay(Scene& scene) {
    BuildHomeDepot(scene);
    auto& overlay = CorvaUI::Make();
    overlay.clickClip = Sound::Packaged("Sounds/Click");
    overlay.cashClip = Sound::Packaged("Sounds/Cash");
    // Garage, dealer, test track and photo studio open over the depot, so they share its sounds.
    AddSoundManager(scene).Get<SoundSource>()->volume = 0.5f;  // as loud as the overlay's own clicks
    CorvaGarasi::TestDrive = CorvaTestDrive::Begin;
    CorvaExplore::OnPhoto = PhotographYard;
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
