#include "app/localisation/Localization.h"
#include "app/panels/RewardedAdverts.h"
#include "app/settings/GraphicsSettingsMenu.h"
#include "app/sound/SoundManager.h"
#include "app/start/BootScene.h"
#include "content/delivery/Delivery.h"
#include "content/delivery/Extreme.h"
#include "content/driving_menu/DrivingMenu.h"
#include "content/town/Plan.h"
#include "content/train_line/TrainLine.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "driving/train/TrainCanvas.h"
#include "driving/train/TrainPay.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "games/Scenes.h"

namespace {

// The menu counts locomotives after the trucks. They have a line of their own.
bool ByRail() {
    FirstLocomotive = int(TruckTemplates().size());
    return Preferences::GetInt("VehicleID") >= FirstLocomotive;
}

void BuildPlay(Scene& scene) {
    Regions::Now = Region::Town;
    if (!ByRail()) return BuildDelivery(scene);
    BuildTrainLine(scene);
    AddSoundManager(scene);
    auto& game = *FindOne<GameManager>(Find::All);
    auto& canvas = *FindOne<TrainCanvas>(Find::All);
    AddPause(*canvas.Get<Box>(), game, TrainKeys);
    AddTrainPay(canvas, game);
    AddRewardedAdverts(scene, *Canvas::Make("Panels", 1).Get<Box>());
}

bool ByRoad() {
    return !ByRail();
}

std::vector<Asset> PlayAssets() {
    Regions::Now = Region::Town;
    Localization::tipsFor = ByRail() ? "train_" : "driving_";  // while it loads
    return ByRail() ? TrainLineAssets() : DeliveryAssets();
}

ModeLook Look() {
    // TX
    const char* title = "Truck driving";
    return {title, "driving_",
        {.layers = {{.picture = "Driving/Loading/Morning",
                        .wide = true,
                        .scale = 1.5f,
                        .sinks = 0.3f},
             {.picture = "Driving/Loading/Terraces", .at = {0, 72}, .wide = true, .drift = 36},
             {.picture = "Driving/Loading/Road", .wide = true, .drift = 260, .when = ByRoad},
             {.picture = "Driving/Loading/Truck", .at = {49, 150}, .shake = 1.2f, .when = ByRoad},
             {.picture = "Driving/Loading/Rails", .wide = true, .drift = 260, .when = ByRail},
             {.picture = "Driving/Loading/Train", .at = {0, 148}, .shake = 0.8f, .when = ByRail}},
            .sky = Hex(0x1D4F6E)}};
}

}  // namespace

std::vector<SceneEntry> GameScenes() {
    Scenes::BeforeFirstScene(GraphicsSettingsMenu::Begin);
    return {
        BootEntry(Look()),
        {"Menu", "Menu", BuildDrivingMenu, DrivingMenuAssets},
        {"Play", "Play", BuildPlay, PlayAssets},
        {"Extreme", "Extreme", BuildExtreme, ExtremeAssets},
    };
}
