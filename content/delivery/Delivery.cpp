#include "content/delivery/Delivery.h"

#include "app/panels/RewardedAdverts.h"
#include "app/sound/SoundManager.h"
#include "content/cargo/Cargo.h"
#include "content/characters/Player.h"
#include "content/delivery/Marker.h"
#include "content/delivery/Navigation.h"
#include "content/town/Plan.h"
#include "content/town/TownScene.h"
#include "content/town/TownTraffic.h"
#include "content/town_life/TownLife.h"
#include "content/town_life/TownRain.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/DriversPhone.h"
#include "driving/delivery/phone/PhoneMapUI.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "driving/delivery/tow/CraneManager.h"
#include "driving/delivery/tow/TowScreen.h"
#include "driving/delivery/way/GPSRoute.h"
#include "driving/on_foot/CharacterCamera.h"
#include "driving/town/hours/DayNightManager.h"
#include "driving/town/scenery/ChunkActivator.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "places/Layers.h"
#include "places/light/ShadowsAhead.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/parts/VehicleMod.h"

namespace {

const std::string& ChosenTruck(int number) {
    const std::vector<std::string>& all = TruckTemplates();
    return all[number >= 0 && number < std::ssize(all) ? number : 0];
}

// As its owner has dressed it.
Object& PlaceDrivenTruck(int number, float3 place, quat turn) {
    Object& truck = *Place(ChosenTruck(number));
    truck.SetPose(place, turn);
    if (auto* mods = truck.Get<VehicleMod>()) {
        mods->LoadVariants();
        mods->LoadRims();
    }
    const auto& driven = DrivenTruck::Make(truck);
    truck.Add<CargoLoad>().room = driven.Room();
    truck.Add<VehicleInput>();
    return truck;
}

// Where the truck is filmed from: the corners of all crossings, and on the way there now the one
// side of the street and now the other, over the heads of people.
void AddFilmers(Scene& scene) {
    constexpr float Up = 3.4f, FromCorner = 1.5f;
    constexpr float BesideStreet = 0.6f, Apart = 60;
    Object& all = scene.Add("Cinematic");
    const auto add = [&](float3 place) {
        Object& filmer = all.Add("Cinematic");
        filmer.tag = "Cinematic";
        filmer.SetPosition(place + float3(0, Up, 0));
    };
    for (const StreetNet::Junction& junction : Streets().Junctions()) {
        const StreetNet::Arm& arm = junction.arms.front();
        add(arm.end + arm.right * (arm.profile.Half() + FromCorner));
    }
    for (const StreetNet::Piece& piece : Streets().Pieces()) {
        const float aside = ProfileOf(piece.kind).Half() + BesideStreet;
        float way = Apart / 2, side = 1;
        for (size_t i = 1; i < piece.line.size(); ++i) {
            way += glm::distance(piece.line[i - 1], piece.line[i]);
            if (way < Apart) continue;
            add(piece.line[i] + piece.right[i] * (aside * side));
            way = 0;
            side = -side;
        }
    }
}

}  // namespace

void BuildDelivery(Scene& scene) {
    AddMarkerTemplate();
    CarWashLighting& lighting = BuildTown(scene);
    AddTownTraffic(scene);
    DayNightManager& hours = AddTownLife(scene, lighting);
    AddFilmers(scene);
    AddSoundManager(scene);

    Object& control = scene.Add("Control");
    auto& game = control.Add<GameManager>();
    game.placeVehicle = PlaceDrivenTruck;
    game.seeAsFarAs = [](float metres) { FindOne<ChunkActivator>()->SeeAsFarAs(metres); };
    AddNavigation(scene, game);
    Object& truck = *game.SpawnPlayerByRouteStartCity();
    hours.Player = truck;
    AddTownRain(scene, truck);
    if (hours.IsNight()) truck.Get<DrivenTruck>()->lamp->TombolLampu();
    DriveCamera& eye = truck.Get<DrivenTruck>()->AddEye(scene);
    eye.Owner().Add<ShadowsAhead>().lights = {lighting.sun, lighting.moon};

    auto& job = control.Add<JobManager>();
    job.gpsManager = GPSManager::Instance;
    job.gpsRoute = AddRibbon(scene);
    job.targetPrefab = MarkerTemplate;
    job.directDelivery = Preferences::GetInt("Job_PickupIndex", -1) >= 0;  // else he has no cargo
    job.distanceScale = 1;  // the town is as large as it is
    CargoManager* cargo = job.directDelivery ? &control.Add<CargoManager>() : nullptr;

    const auto nextView = [&eye] {
        eye.Enabled() ? eye.Next() : eye.Get<CharacterCamera>()->Next();
    };
    Box& corner = DrivingScreen{game, job, cargo, *truck.Get<Vehicle>(), eye, nextView}.Build();
    Object& wheel = *FindObject("VehicleControls");
    AddPlayer(scene, eye, *wheel.Parent()->Get<Box>(), &wheel);
    AddTow(control, corner);
    control.Get<CraneManager>()->onBrought = [&eye](float3 place) {
        auto& walks = *eye.Get<CharacterCamera>();
        walks.SnapDirection(place - walks.target->Position());  // there it is
    };
    AddDriversPhone(job, truck).hour = [&hours] { return hours.timeSlider; };
    AddRewardedAdverts(scene, *Canvas::Make("Panels", 1).Get<Box>());
}

std::vector<Asset> DeliveryAssets() {
    AddTruckTemplates();
    AddCargoTemplates();
    std::vector<Asset> assets = LivingTownAssets();
    const auto add = [&](std::vector<Asset> more) {
        std::ranges::move(more, std::back_inserter(assets));
    };
    add(TruckAssets({ChosenTruck(Preferences::GetInt("VehicleID"))}));
    add(CargoAssets());
    add(PlayerAssets());
    add(DrivenTruck::Sounds(ChosenTruck(Preferences::GetInt("VehicleID"))));
    assets.push_back(SoundAsset("Corva/Audio/Blinker"));
    assets.push_back(MarkerAsset());
    return assets;
}
