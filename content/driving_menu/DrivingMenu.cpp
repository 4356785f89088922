#include "content/driving_menu/DrivingMenu.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/panels/RewardedAdverts.h"
#include "app/settings/SettingManager.h"
#include "app/settings/SettingsScreen.h"
#include "app/sound/MenuThemeAudio.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/DailyRewardManager.h"
#include "app/wallet/WalletScreen.h"
#include "content/characters/Characters.h"
#include "content/characters/Dressing.h"
#include "content/driving_menu/Overlook.h"
#include "content/driving_menu/TrainsOnShow.h"
#include "content/driving_menu/TrucksForSale.h"
#include "content/trucks/TruckShape.h"
#include "content/trucks/Trucks.h"
#include "driving/menu/MenuScreen.h"
#include "driving/menu/wheel/SpinWheelManager.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/physics/Vehicle.h"
#include "engine/sound/SoundSource.h"

namespace {

float Horsepower(const VehicleFigures& figures) {
    constexpr float Watts = 735.5f;
    float most = 0;
    for (float rpm = figures.idle; rpm <= figures.mostRpm; rpm += 50)
        most = std::max(most, figures.torque.At(rpm) * rpm * 2 * std::numbers::pi_v<float> / 60);
    return most / Watts;
}

// With its trailer straight behind it.
float LengthOf(const TruckShape& truck) {
    if (!truck.trailer) return truck.Front() - truck.bed.back;
    const Semitrailer& trailer = *truck.trailer;
    return truck.Front() - (trailer.fifthWheel.z - trailer.pin.z + trailer.bed.back);
}

std::vector<MenuManager::Vehicle> Vehicles() {
    std::vector<MenuManager::Vehicle> vehicles;
    for (const std::string& thing : TruckTemplates()) {
        const TruckForSale& offer = TrucksForSale[vehicles.size()];
        const TruckShape& truck = TruckShapes()[vehicles.size()];
        vehicles.push_back({.thing = thing,
            .name = offer.name,
            .price = offer.price,
            .pays = offer.pays,
            .room = truck.Room(),
            .load = truck.mayCarry,
            .horsepower = Horsepower(truck.figures),
            .topSpeed = Vehicle::Shown(truck.figures.topSpeed),
            .length = LengthOf(truck)});
    }
    std::ranges::move(LocomotivesForSale(), std::back_inserter(vehicles));
    return vehicles;
}

void AddSounds(Scene& scene) {
    AddSoundManager(scene);
    auto& audio = scene.Add("Music").Add<MenuThemeAudio>();
    audio.music = Sound::Packaged("Sounds/HaulierTheme");
    audio.click = Sound::Packaged("Sounds/Click");
    audio.confirm = Sound::Packaged("Sounds/Confirm");
    audio.whoosh = Sound::Packaged("Sounds/Whoosh");
}

// The sky is still blue, and so is the water that mirrors it.
SkySettings LateAfternoon() {
    SkySettings sky = SkySettings::Day();
    sky.intensity = 22'000;
    sky.diffuse = 0.8f;
    sky.tint = {0.86f, 0.97f, 1.12f, 1};
    sky.fogColour = {0.50f, 0.62f, 0.84f};
    sky.fogDensity = 0.00055f;
    sky.aperture = 13.5f;
    sky.glow = 0.6f;
    sky.bloom = 0.08f;
    return sky;
}

// Low over the ground, so that trucks stand against the sky.
CameraMenu& AddEye(Scene& scene) {
    constexpr float Pitch = 4, Heading = 180;
    Object& target = scene.Add("CameraFocusCar");
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose({0, 2, 12}, Euler(Pitch, Heading));
    eye.Add<Camera>();
    eye.Add<SoundListener>();
    eye.Add<FreeView>();
    auto& orbit = eye.Add<CameraMenu>();
    orbit.SpawnPointCar = target;
    return orbit;
}

}  // namespace

std::vector<Asset> DrivingMenuAssets() {
    AddTruckTemplates();
    std::vector<Asset> assets = TruckAssets();
    std::ranges::move(TruckShopPictures(), std::back_inserter(assets));
    std::ranges::move(OverlookAssets(), std::back_inserter(assets));
    std::ranges::move(CharacterAssets(), std::back_inserter(assets));
    std::ranges::move(TrainsOnShowAssets(), std::back_inserter(assets));
    for (const char* sound :
        {"Sounds/HaulierTheme", "Sounds/Click", "Sounds/Confirm", "Sounds/Whoosh"})
        assets.push_back(SoundAsset(sound));
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("day"));
    return assets;
}

void BuildDrivingMenu(Scene& scene) {
    // The evening's sun already, low and warm.
    scene.Settings<SkySettings>() = SkySettings::Evening();
    Light& sun = *AddSun(scene);
    scene.Settings<SkySettings>() = LateAfternoon();
    sun.area = {{-40, 0, -34}, {40, 14, 34}};
    sun.colour = {1, 0.77f, 0.50f};
    sun.intensity = 125'000;
    PlaceOverlook(scene);

    Object& control = scene.Add("MenuManager");
    control.tag = "GameController";
    auto& menu = control.Add<MenuManager>();
    menu.vehicles = Vehicles();
    menu.cameraMenu = AddEye(scene);
    menu.SpawnPoint = scene.Add("SpawnPoint");
    menu.SpawnPoint->SetRotation(Euler(0, 35));

    AddSounds(scene);
    // Adverts are told of above the lucky wheel, which asks for them as well.
    const std::vector<Ref<Canvas>> cards{Canvas::Make("Panels", 1), Canvas::Make("Notices", 3)};
    Box& panels = *cards[0]->Get<Box>();
    SettingManager& settings = BuildSettings(panels);
    DailyRewardManager& reward = BuildDailyReward(panels);
    AddRewardedAdverts(scene, *cards[1]->Get<Box>());

    auto& screen = Canvas::Make("Canvas").Owner().Add<MenuScreen>();
    screen.title = "KELVANE";
    screen.cards = cards;
    screen.menu = menu;
    screen.roadRoutes = control.Add<RouteManager>();
    screen.roadRoutes->board.AllowForSignals();
    screen.view = menu.cameraMenu->Get<FreeView>();
    screen.openSettings = [&settings] { settings.OpenSettings(); };
    screen.openDailyReward = [&reward] { reward.ShowDailyReward(); };
    SpinWheelManager& wheel = SpinWheelManager::Make(2);
    screen.drawWheel = [&wheel](Box& place) { wheel.ShowOnHome(place); };
    AddDressing(screen);
    AddRailPanels(screen);
}
