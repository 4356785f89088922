#include "content/car_wash/Work.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/panels/RewardedAdverts.h"
#include "app/sound/CarWashMusic.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/by_hand/Puddle.h"
#include "car_wash/forecourt/Balance.h"
#include "car_wash/forecourt/SharedRoad.h"
#include "car_wash/forecourt/WetFloors.h"
#include "car_wash/screens/CarWashExplorer.h"
#include "car_wash/screens/CarWashGameplayUI.h"
#include "car_wash/screens/CarWashOffice.h"
#include "car_wash/screens/CarWashPerfOverlay.h"
#include "car_wash/screens/Siesta.h"
#include "car_wash/screens/WashSounds.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Pieces.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "content/cars/Cars.h"
#include "content/people/People.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "places/ground/SolidGround.h"
#include "places/weather/DropPictures.h"

namespace {

constexpr int Customers = 20;

constexpr const char* Songs[] = {"Sounds/Suds", "Sounds/FirstDepartureByDay",
    "Sounds/TerracesByDay", "Sounds/LastPassengersByDay", "Sounds/MenuTheme"};

void AddCustomers(Scene& scene, VehicleQueueManager& queue) {
    Object& cars = scene.Add("Customers");
    for (int i = 0; i < Customers; ++i) {
        const int model = i % CarModels();
        Object& root = PlaceWashableCar(cars, model, i / CarModels() % CarPaints(model));
        auto& car = root.Add<CustomerVehicleController>();
        car.displayName = CarName(model);
        car.sizeFactor = CarSize(model);
        car.dirt = root.Add<VehicleDirtController>();
        AddDrips(root, *car.dirt);
        queue.pool.push_back(car);
        root.SetActive(false);  // until it comes
    }
}

ForecourtManager& AddForecourt(Scene& scene, Object& business, const PlacedWash& wash) {
    Object& forecourt = scene.Add("Forecourt");
    auto& queue = forecourt.Add<VehicleQueueManager>();
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        const auto i = size_t(bay);
        auto& sequence = wash.machines[i]->Owner().Parent()->Add<WashSequenceController>();
        sequence.machine = wash.machines[i];
        sequence.bayIndex = bay;
        sequence.queue = queue;
        sequence.economy = business.Get<BusinessEconomyManager>();
        queue.sequences[i] = sequence;
    }
    AddCustomers(scene, queue);
    Balance(business, queue);
    auto& floors = forecourt.Add<WetFloors>();
    floors.machines.assign(wash.machines.begin(), wash.machines.end());
    auto& road = forecourt.Add<SharedRoad>();
    road.traffic = wash.traffic;
    road.queue = queue;
    auto& manager = forecourt.Add<ForecourtManager>();
    manager.business = business;
    manager.queue = queue;
    manager.lighting = wash.lighting;
    manager.place = wash.shown;
    return manager;
}

void AddQuality(Scene& scene, Object& business) {
    // Nobody holds this picture in his hand: fewer pixels would be seen, and one mostly looks from
    // farther away than shadows would reach.
    auto& quality = scene.Add("Quality").Add<CarWashQuality>();
    for (const int level : {1, 2}) {
        quality.presets[size_t(level)].renderScale = 1;
        quality.presets[size_t(level)].shadowDistance = 75;
    }
    business.Get<CarWashGameManager>()->quality = quality;
    scene.Add("Performance").Add<CarWashPerfOverlay>().quality = quality;
}

// One presses it to buy upgrades.
void AddStation(Object& place) {
    Object& station = ShowPiece(place, "Upgrade station").Owner();
    station.name = CarWashUIManager::stationName;
    station.SetLocalPosition({0, 0.1f, -14.2f});
    auto& touched = station.Add<BoxCollider>();
    touched.centre = {0, 0.95f, 0};
    touched.size = {1.2f, 1.9f, 0.8f};
}

Particles& AddSparks(Scene& scene, const char* name, Colour colour, float pull) {
    auto& sparks = scene.Add(name).Add<Particles>(SprayDrop(), 120);
    sparks.colour = colour;
    sparks.pull = {0, pull, 0};
    sparks.moments = {
        {{0, 1, colour}, {0.5f, 1, colour.WithAlpha(0.8f)}, {1, 1, colour.WithAlpha(0)}, {1}}};
    return sparks;
}

// For whoever sits at the screen: eyes, ears, music and adverts.
Camera& AddEye(Scene& scene) {
    Object& eye = scene.Add("Main camera");
    eye.tag = "MainCamera";
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 42;
    camera.farthest = 6000;  // up to the volcano
    eye.Add<SoundListener>();
    WashSounds::Add(scene);
    auto& music = scene.Add("Music").Add<CarWashMusic>();
    for (const char* song : Songs)
        music.clips.push_back(Sound::Packaged(song));
    AddRewardedAdverts(scene, *Canvas::Make("Panels", 4).Get<Box>());
    return camera;
}

CarWashUIManager& AddScreen(Scene& scene, Object& business, ForecourtManager& forecourt) {
    auto& view = AddEye(scene).Owner().Add<CarWashCameraManager>();
    view.sequence = forecourt.queue->sequences[0];
    // From the queue at the gate to the third bay, left of the packages.
    view.businessFocus = {1.5f, 1, -14};
    view.businessDist = 64;
    auto& screen = scene.Add("Screen").Add<CarWashUIManager>();
    screen.business = business;
    screen.forecourt = forecourt;
    screen.cameraManager = view;
    auto& game = screen.Owner().Add<CarWashGameplayUI>();
    game.hud = screen;
    game.sparkle = AddSparks(scene, "ACW_Sparkle", {1, 0.95f, 0.75f, 1}, 0.3f);
    game.spray = AddSparks(scene, "ACW_TapSpray", {0.85f, 0.93f, 1, 0.9f}, -7.8f);
    return screen;
}

CarWashExplorer& AddWalk(Scene& scene, CarWashUIManager& screen) {
    using enum CarWashExplorer::Action;
    constexpr int Owner = 15;
    constexpr Area Plot = layout::Plot;
    Object& character = scene.Add("Owner on foot");
    character.SetPose({1.5f, 0, -13.4f}, Euler(0, 0));
    AddPerson(character, Figures()[Owner]);
    auto& walk = scene.Add("Walk").Add<CarWashExplorer>();
    walk.hud = screen;
    walk.character = character;
    walk.makeSolid = [](bool solid) {
        solid ? SolidGround::SwitchOn({{Plot.west, 0, Plot.south}, {Plot.east, 3, Plot.north}})
              : SolidGround::SwitchOff();
    };
    walk.body.allowed = [](float3 feet) {
        return feet.x > Plot.west && feet.x < Plot.east && feet.z > Plot.south &&
               feet.z < Plot.north;
    };
    walk.spots = {{Upgrades, {0, 0, -14.2f}}, {Assets, {5.6f, 0, -31}},
        {Report, {-15, 0, -1}, "lounge"}, {Album, {-17, 0, -18}, "cafe"},
        {Machines, {-25.4f, 0, -30}}, {Bills, {27, 0, -30}}, {Brand, {-23.4f, 0, -52.6f}}};
    for (const float x : layout::BayX)
        walk.spots.push_back({SelectMachine, {x + 2.6f, 0, -8.6f}});
    screen.onWalk = [&walk] { walk.Toggle(); };
    return walk;
}

// Beside the machines somebody washes by hand, for whoever wants to watch.
void AddHandWash(Scene& scene, CarWashUIManager& screen, CarWashExplorer& walk) {
    static constexpr float3 Place = layout::HandWash;
    constexpr float SeenFrom = 20;
    Object& bay = scene.Add("Hands-on bay");
    bay.SetPose(Place, Euler(0, 90));
    BayVisit& visit = PlaceHandsOnBay(bay);
    walk.spots.push_back({CarWashExplorer::Action::HandWash, Place + float3(-3.4f, 0, 5.6f)});
    walk.onHandWash = screen.onHandWash = [&walk, &visit] {
        walk.SetEnabled(false);
        visit.Enter();
    };
    visit.onLeft = [&walk] { walk.SetEnabled(true); };
    Siesta::Add().onlyWatches = [&visit] { return visit.Inside(); };

    auto& jobs = *bay.Get<CarWashJobManager>();
    jobs.watched = [&walk, &visit] {
        const bool near = glm::distance(walk.character->Position(), Place) < SeenFrom;
        return visit.Inside() || (walk.Exploring && near);
    };
    auto& road = bay.Add<RoadToBay>();
    road.queue = screen.forecourt->queue;
    road.entryPoint = jobs.entryPoint;
    road.exitPoint = jobs.exitPoint;
    road.inX = layout::HandWashX;
    jobs.road = road;
    auto& puddle = bay.Add<Puddle>();
    puddle.jobs = jobs;
    screen.forecourt->Get<WetFloors>()->others.push_back([&puddle] { return puddle.Area(); });
}

// Stands there as it came from the road.
class DirtyCar : public Component {
public:
    DirtGrid::DirtType type = DirtGrid::Lumpur;

    void OnStart() override {
        auto& dirt = *Get<VehicleDirtController>();
        dirt.Setup();
        dirt.ApplyDirtType(type, 5 + type, 0);
    }
};

}  // namespace

std::vector<Asset> WashMusicAssets() {
    std::vector<Asset> assets;
    for (const char* song : Songs)
        assets.push_back(SoundAsset(song));
    return assets;
}

void AddWashWork(Scene& scene, Object& business, const PlacedWash& wash) {
    ForecourtManager& forecourt = AddForecourt(scene, business, wash);
    AddQuality(scene, business);
    AddStation(wash.place);
    CarWashUIManager& screen = AddScreen(scene, business, forecourt);
    wash.place.Add<SolidGround>().SetEnabled(false);
    AddHandWash(scene, screen, AddWalk(scene, screen));
}

// Upstairs at the road, behind a window from which one oversees all that is one's own.
void AddWashOffice(Scene& scene, Object& business, const PlacedWash& wash) {
    constexpr float Heading = -32;
    // It would only throw its own shadows, in a shadow's picture that is made for the whole place.
    MeshRenderer& walls = ShowPiece(scene.Add("Office"), "Wash office");
    walls.SetShadows(false, true);
    Object& room = walls.Owner();
    room.SetPose({23, 7.2f, -41}, Euler(0, Heading));
    // Whoever looks out sees that the first customers wait already.
    constexpr DirtGrid::DirtType Dirts[] = {DirtGrid::Lumpur, DirtGrid::Banjir, DirtGrid::Debu};
    constexpr int Models[] = {4, 1, 6};
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        Object& car = PlaceWashableCar(wash.machines[size_t(bay)]->Owner(), Models[bay]);
        car.SetLocalPosition({0, 0, -12.5f});
        car.Add<VehicleDirtController>();
        car.Add<DirtyCar>().type = Dirts[bay];
    }
    Camera& camera = AddEye(scene);
    Siesta::Add();
    camera.fieldOfView = 50;
    camera.nearest = 0.1f;
    camera.Owner().SetPose(room.ToWorld({0, 1.62f, 0.5f}), Euler(7.5f, Heading));
    auto& office = scene.Add("Screen").Add<CarWashOffice>();
    office.business = business;
    office.cameraRig = camera.Owner();
    office.lighting = wash.lighting;
}
