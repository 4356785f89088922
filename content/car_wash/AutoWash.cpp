#include "content/car_wash/AutoWash.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/panels/RewardedAdverts.h"
#include "app/sound/CarWashMusic.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/Premises.h"
#include "car_wash/forecourt/ACWPose.h"
#include "car_wash/forecourt/Balance.h"
#include "car_wash/forecourt/ChasingBulbs.h"
#include "car_wash/forecourt/PadelGame.h"
#include "car_wash/forecourt/SharedRoad.h"
#include "car_wash/forecourt/WashSign.h"
#include "car_wash/forecourt/WetFloors.h"
#include "car_wash/screens/CarWashExplorer.h"
#include "car_wash/screens/CarWashGameplayUI.h"
#include "car_wash/screens/CarWashOffice.h"
#include "car_wash/screens/CarWashPerfOverlay.h"
#include "car_wash/screens/Siesta.h"
#include "car_wash/screens/WashSounds.h"
#include "content/buildings/Walls.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Machines.h"
#include "content/car_wash/Pieces.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "content/cars/Cars.h"
#include "content/grounds/Country.h"
#include "content/grounds/Greenery.h"
#include "content/grounds/Lamps.h"
#include "content/grounds/Words.h"
#include "content/people/People.h"
#include "content/traffic/Cars.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ReflectionProbe.h"
#include "engine/drawing/Sun.h"
#include "engine/physics/BoxCollider.h"
#include "people/Stroller.h"
#include "places/Layers.h"
#include "places/ground/SolidGround.h"
#include "places/weather/DropPictures.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr int Customers = 20;
constexpr float3 HandsOnPlace{17, 0, -47.6f};  // between the fountain and the way out

void AddFountainWater(Object& fountain) {
    Object& spout = fountain.Add("Water");
    spout.SetLocalPosition({0, 1.5f, 0});
    auto& drops = spout.Add<Particles>(SprayDrop(), 260);
    drops.perSecond = 230;
    drops.velocity = {{-0.75f, 3.6f, -0.75f}, {0.75f, 4.6f, 0.75f}};
    drops.life = {0.85f, 1.05f};
    drops.size = {0.04f, 0.08f};
    drops.pull = Particles::Gravity;
    drops.facing = Particles::Facing::Speed;
    drops.streak = 0.05f;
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

// Puts the pieces where they belong, and tells customers and machines of each other.
class WashBuilder {
public:
    WashBuilder(Scene& scene, Premises where)
        : scene(scene), business(AddBusiness(scene, where)),
          shown(place.Add("Owned").Add<WashPlace>()) {
        AddLight();
        AddLamps();
        AddGrounds();
        AddBuildings();
        AddAssets();
        AddSigns();
        AddTrees();
        AddBays();
        AddRoad();
        AddPeople();
        shown.business = business;
        shown.assets = assets;
        for (const char* piece : FacilityPieces)
            shown.facility.push_back(Show(place, piece).Owner());
    }

    void AddWork();  // customers, and the owner's screens
    void AddOffice();

private:
    MeshRenderer& Show(Object& parent, const std::string& piece) {
        return parent.Add(piece).Add<MeshRenderer>(Mesh::Named(piece), solid);
    }
    void ShowGlass(Object& parent, const std::string& piece) {
        parent.Add(piece).Add<MeshRenderer>(Mesh::Named(piece), glass).SetShadows(false, true);
    }
    MeshRenderer& ShowFlat(Object& parent, const std::string& piece, Ref<Material> material) {
        auto& renderer = parent.Add(piece).Add<MeshRenderer>(Mesh::Named(piece), material);
        renderer.SetShadows(false, true);
        return renderer;
    }

    void AddLight();
    void AddLamps();
    void AddGrounds();
    void AddBuildings();
    void AddAssets();
    void AddPadelGame(Object& court);
    void AddSigns();
    void AddTrees();
    void AddBays();
    void AddCustomers(VehicleQueueManager& queue);
    void AddRoad();
    void AddPeople();
    void AddWalk(CarWashUIManager& screen);
    Camera& AddEye();
    Object& InAsset(const std::string& id) { return *assets->Child(id + "/Built"); }

    Scene& scene;
    Object& place = scene.Add("Place");
    Object& business;
    WashPlace& shown;
    Object* assets = nullptr;
    std::array<RolloverWashController*, VehicleQueueManager::Bays> machines{};
    CarWashLighting* lighting = nullptr;
    CarWashTraffic* traffic = nullptr;
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  ground = Material::Shared("ground", "Ground", 2500),
                  leaf = Material::Shared("leaf", "Leaves"),
                  glass = Material::Shared("glass", "Glass");
};

void WashBuilder::AddLight() {
    lighting = &scene.Add("Lighting").Add<CarWashLighting>();
    scene.Settings<SkySettings>() = lighting->nightSky;
    lighting->moon = AddSun(scene);
    lighting->moon->colour = {1, 0.9f, 0.84f, 1};
    lighting->moon->intensity = 200;
    lighting->moon->castsShadow = false;
    scene.Settings<SkySettings>() = lighting->daySky;
    lighting->sun = AddSun(scene);
    lighting->sun->area = lighting->moon->area = {{-48, 0, -72}, {52, 10, 42}};
    // From the road one looks at the fronts of the bays: let the sun do so, too.
    lighting->sun->Owner().SetLocalRotation(Euler(43, 22));
    lighting->sun->colour = {1, 0.86f, 0.66f, 1};
    lighting->nightOnly = place.Add("Night");
    lighting->dayOnly = place.Add("Day");
    lighting->Apply(false);
    place.Add("Probe").Add<ReflectionProbe>().Owner().SetLocalPosition({6, 4, -20});
}

// Posts along the lanes, and warm or cold light under each roof.
void WashBuilder::AddLamps() {
    struct Post {
        float x, z, heading;
    };
    constexpr Post Posts[] = {{-25.6f, -40, -90}, {-10, -28.2f, 0}, {10, -28.2f, 0},
        {29.8f, -24, 90}, {38.4f, -2, -90}, {10, 24.4f, 180}, {29.8f, -50, 90}};
    Object& lights = *lighting->nightOnly;
    for (const Post& post : Posts)
        PlaceLamp(place, lights, {post.x, 0, post.z}, post.heading);
    PlaceGlow(place, lights, LoungePlace + float3(0.5f, 3.2f, 0));
    PlaceGlow(place, lights, CafePlace + float3(-1, 3, 0));

    constexpr Colour Cold{0.72f, 0.9f, 1, 1};
    constexpr float BayLamp = BayCrown - 0.4f, CourtLamp = 5.5f;
    for (const float3 lamp : {float3(layout::BayX[0], BayLamp, 0), {layout::BayX[1], BayLamp, 0},
             {layout::BayX[2], BayLamp, 0}, PadelPlace + float3(0, CourtLamp, 0)}) {
        Object& object = lights.Add("Light");
        object.SetLocalPosition(lamp);
        object.SetLocalRotation(LookAlong({0, -1, 0.05f}));
        auto& light = object.Add<Light>();
        light.colour = Cold;
        light.intensity = 110'000;
        light.innerAngle = 80;
        light.outerAngle = 150;
        light.reach = 13;
    }
}

void WashBuilder::AddGrounds() {
    ShowFlat(place, "Wash ground", ground);
    ShowFlat(place, "Wash paths", ground);
    ShowFlat(place, "Wash marks", solid);
    // Drawn after all that stands before it, so that what is covered costs nothing.
    const Ref<Material> late = Material::Shared("ground", "Country", 2500);
    ShowFlat(place, "NearCountry", late);
    ShowFlat(place, "FarCountry", late).SetShadows(false, false);
    Object& hills = place.Add("Hills");
    hills.SetLocalPosition({-100, -0.15f, -8});
    for (int part = 0; part < HillParts; ++part)
        ShowFlat(hills, HillPart(part), late).SetShadows(false, false);
    Show(place, "Houses");
}

void WashBuilder::AddBuildings() {
    for (const char* piece : {"Wash walls", "Sign frame", "Pylon", "Power line", "Shop row"})
        Show(place, piece);
    // The stall of the bus company's neighbours has a sister here.
    Object& stall = Show(place, "Warung").Owner();
    stall.SetLocalPosition({72, 0, -97});
    stall.SetLocalRotation(Euler(0, 180));
    Object& gardens = place.Add("Wash gardens");
    gardens.Add<MeshRenderer>(Mesh::Named("Wash gardens"), std::vector{leaf, solid})
        .SetShadows(false, true);
}

// What the owner builds when he can afford it. Until then there is a fence in its place.
void WashBuilder::AddAssets() {
    struct Asset {
        const char *id, *piece;
        float3 at;       // of the piece
        float3 plot{0};  // where its fence stands, from there
    };
    constexpr Asset Assets[] = {
        {"lounge", "Guest lounge", float3(0), LoungePlace},
        {"cafe", "Cafe", float3(0), CafePlace},
        {"garden", "Fountain", FountainPlace},
        {"padel", "Padel court", PadelPlace},
        {"detailing", "Detailing shop", {3, 0, 31}},
        {"barber", "Barber shop", {20, 0, 31}},
        {"workshop", "Service shop", {-15, 0, 31}},
        {"vacuum", "Vacuums", float3(0), {27, 0, -2}},
    };
    assets = &place.Add("Assets");
    for (const Asset& asset : Assets) {
        Object& root = assets->Add(asset.id);
        root.SetLocalPosition(asset.at);
        Show(root, asset.piece).Owner().name = "Built";
        Object& fence = Show(root, "Plot to build").Owner();
        fence.name = "Construction";
        fence.SetLocalPosition(asset.plot);
    }
    Object& garden = InAsset("garden");
    Object& beds = garden.Add("Beds");
    beds.Add<MeshRenderer>(Mesh::Named("Fountain beds"), std::vector{leaf, solid})
        .SetShadows(false, true);
    AddFountainWater(garden);
    AddPadelGame(InAsset("padel"));
    for (const auto& [id, name] :
        {std::pair{"barber", "BARBERSHOP"}, {"workshop", "BENGKEL"}, {"detailing", "DETAILING"}}) {
        Object& board = InAsset(id).Add("Sign");
        board.SetLocalPosition(ShopSign);
        board.SetLocalRotation(Euler(0, 180));
        AddWords(board, {"Words", name, {0, 0}, {5, 0.7f}, 6});
    }
    PlaceWashableCar(InAsset("workshop"), 2, 2).SetLocalPosition(LiftPlace);
    Object& jewel = PlaceWashableCar(InAsset("detailing"), 7);
    jewel.SetLocalPosition({0.6f, 0.14f, 0});
    jewel.SetLocalRotation(Euler(0, 165));
    // Some clean their cars inside.
    for (const auto& [model, z] : {std::pair{1, -13.05f}, {0, 0.45f}, {1, 4.95f}}) {
        Object& car = PlaceWashableCar(InAsset("vacuum"), model);
        car.Get<CarLights>()->SetEnabled(false);
        car.SetLocalPosition({27.4f, 0, z});
        car.SetLocalRotation(Euler(0, 90));
    }
}

void WashBuilder::AddPadelGame(Object& court) {
    constexpr int Looks[] = {1, 10, 5, 23};
    constexpr float3 Homes[] = {
        {-2.3f, 0.08f, -6}, {2.3f, 0.08f, -5}, {-2.3f, 0.08f, 5}, {2.3f, 0.08f, 6}};
    court.SetLocalRotation(Euler(0, 90));
    ShowGlass(court, "Padel glass");
    auto& game = court.Add<PadelGame>();
    for (size_t i = 0; i < game.players.size(); ++i) {
        Object& player = court.Add("Player");
        player.SetLocalPosition(Homes[i]);
        AddPerson(player, Figures()[size_t(Looks[i])]);
        game.players[i] = player;
    }
    game.ball = Show(court, "Padel ball").Owner();
}

void WashBuilder::AddSigns() {
    constexpr float Power = 1.7f, South = 180;
    const auto write = [this](WorldText& words, bool stacked) {
        words.Shine(Power);
        auto& sign = words.Owner().Add<WashSign>();
        sign.business = business;
        sign.stacked = stacked;
    };
    auto& bulbs = place.Add("Bulbs").Add<ChasingBulbs>();
    for (const char* group : SignBulbs) {
        MeshRenderer& lit = Show(bulbs.Owner(), group);
        lit.SetShadows(false, false);
        bulbs.groups.push_back(lit);
    }
    Object& board = place.Add("Sign");
    board.SetLocalPosition(SignPlace);
    board.SetLocalRotation(Euler(0, South));
    write(AddWords(board, {"Words", "", {-0.55f, 0}, SignSize - float2(2.4f, 0.2f), 13}), false);
    for (const float heading : {0.0f, South}) {
        Object& side = place.Add("Sign");
        side.SetLocalPosition(PylonPlace + float3(0, 3.2f, 0));
        side.SetLocalRotation(Euler(0, heading));
        side.SetLocalPosition(side.LocalPosition() + side.Forward() * 0.1f);
        write(AddWords(side, {"Words", "", {0, 0}, {2.5f, 3.6f}, 10}), true);
    }
}

void WashBuilder::AddTrees() {
    struct Tree {
        Grove kind;
        float x, z;
    };
    using enum Grove;
    constexpr Tree Trees[] = {{OldTrees, -16, -50}, {RoundTrees, 20, -40}, {Palms, -24, -46},
        {Palms, 28, -31}, {Palms, 28, -55}, {Palms, -10, -55}, {RoundTrees, -4, -52},
        {Palms, -24.5f, 14}, {RoundTrees, -26, 29}, {RoundTrees, -6, 32}, {RoundTrees, 12, 32},
        {Palms, 28, 28}, {OldTrees, -33, 8}, {RoundTrees, -34, -8}, {Palms, 12, 13}, {Palms, 0, 13},
        {OldTrees, 46, -42}, {RoundTrees, 44, -20}};
    Object& trees = place.Add("Trees");
    for (const Tree& tree : Trees)
        PlantGrove(trees, tree.kind, {tree.x, tree.z}, {tree.x, tree.z}, 5);
    PlantCountry(trees);
}

// The first one was always there; the others are bought like all the rest.
void WashBuilder::AddBays() {
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        Object& root = (bay == 0 ? place : *assets).Add("bay" + std::to_string(bay + 1));
        root.SetLocalPosition({layout::BayX[bay], 0, 0});
        ShowFlat(root, "Bay floor", ground);
        if (bay > 0) Show(root, "Plot to build").Owner().name = "Construction";
        Object& built = root.Add("Built");
        Show(built, "Bay frame");
        ShowGlass(built, "Bay glass");
        machines[size_t(bay)] = &PlaceRollover(built);
        for (MeshRenderer* part :
            machines[size_t(bay)]->carriage->AllBelow<MeshRenderer>(Find::All))
            part->Owner().SetLayer(Layers::WashMachine);
    }
}

void WashBuilder::AddCustomers(VehicleQueueManager& queue) {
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

void WashBuilder::AddRoad() {
    constexpr int Cars = 12;
    Object& root = scene.Add("Traffic");
    traffic = &root.Add<CarWashTraffic>();
    traffic->maxX = 180;
    for (int i = 0; i < Cars; ++i)
        traffic->cars.push_back(PlaceCar(root, i % CarLooks()));
}

void WashBuilder::AddPeople() {
    struct Person {
        int look;
        float3 at;
        float heading;
        const char* state = "Idle";
        bool facesCars = false;
        const char* asset = nullptr;  // without which he would not be there
    };
    constexpr float Path = 0.1f, Floor = 0.24f, Chair = 0.16f;
    constexpr Person People[] = {
        {8, {-9.4f, 0, -11}, 90, "Idle", true},
        {17, {2.2f, Path, -11.5f}, 90, "Idle", true},
        {26, {14, Path, -11}, 90, "Idle", true},
        {4, {-26, 0, -31.5f}, -90, "Idle", true},  // sends them to a bay
        {13, {29.6f, 0, -56.4f}, 180, "Idle", true},
        {0, {-23.2f, Floor, -1.6f}, 90, "Idle", false, "lounge"},
        {5, {-21.2f, Floor, -1.4f}, -90, "Phone", false, "lounge"},
        {9, {-23.4f, Path, -13}, 90, "Idle", false, "cafe"},
        {6, {-21, Path, -13.6f}, -90, "Idle", false, "cafe"},
        {15, {-11.2f, Path, -3}, 90, "Look", true},
        {3, {-11.4f, Path, -1.8f}, 90, "Idle", true},
        {14, {3.1f, Path, -35.4f}, 140, "Phone", false, "garden"},
        {22, {8.6f, Path, -36.4f}, -130, "Look", false, "garden"},
        {11, {27.2f, 0, -14.35f}, 0, "Repair", false, "vacuum"},
        {19, {27.6f, 0, 1.8f}, 180, "Repair", false, "vacuum"},
        {2, {18.6f, Chair, 31}, 180, "Sit", false, "barber"},
        {20, {18.7f, Path, 31.6f}, 180, "Repair", false, "barber"},
        {24, {21.4f, Chair, 31}, 180, "Sit", false, "barber"},
        {16, {21.3f, Path, 31.6f}, 180, "Repair", false, "barber"},
        {8, {-14.5f, Path, 30.2f}, 90, "Repair", false, "workshop"},
        {26, {-17.2f, Path, 32.9f}, 20, "Repair", false, "workshop"},
        {17, {2.2f, Path, 30}, 90, "Repair", false, "detailing"},
        {4, {5.1f, Path, 31.6f}, -90, "Look", false, "detailing"},
    };
    Object& people = scene.Add("People");
    for (const Person& person : People) {
        Object& object = (person.asset ? InAsset(person.asset) : people).Add("Person");
        object.SetPose(person.at, Euler(0, person.heading));
        AddPerson(object, Figures()[size_t(person.look)]);
        auto& pose = object.Add<ACWPose>();
        pose.state = person.state;
        pose.faceCars = person.facesCars;
    }
    // The others sit, with a telephone or without.
    constexpr int Sitters[] = {6, 14, 2, 18};
    constexpr float SofaHeight = 0.44f;
    const std::vector<Seat> seats = LoungeSeats();
    for (int i = 0; i < std::ssize(Sitters); ++i) {
        Object& object = InAsset("lounge").Add("Guest");
        const Seat& seat = seats[size_t(i)];
        object.SetPose(seat.place + float3(0, SofaHeight - SeatHeight, 0), Euler(0, seat.heading));
        const Figure& figure = Figures()[size_t(Sitters[i])];
        Animator& animator = AddPerson(object, figure);
        animator.Play("Sit", 0.2f * float(i));
        if (i % 2) animator.Change(MovesFor(figure.build, "Sit_Phone"));
    }
    // Along the road, to and fro.
    constexpr int Looks[] = {1, 10, 12, 23, 7};
    for (int i = 0; i < std::ssize(Looks); ++i) {
        Object& object = people.Add("Passer-by");
        const float z = -60.2f + 0.35f * float(i);
        object.SetPosition({-20 + 9.0f * float(i), Path, z});
        AddPerson(object, Figures()[size_t(Looks[i])]);
        auto& stroller = object.Add<Stroller>();
        stroller.ways = {{{26, Path, z}}, {{-25, Path, z}}};
        stroller.waitSeconds = 3 + 4 * float(i);
    }
}

Particles& AddSparks(Scene& scene, const char* name, Colour colour, float pull) {
    auto& sparks = scene.Add(name).Add<Particles>(SprayDrop(), 120);
    sparks.colour = colour;
    sparks.pull = {0, pull, 0};
    sparks.moments = {
        {{0, 1, colour}, {0.5f, 1, colour.WithAlpha(0.8f)}, {1, 1, colour.WithAlpha(0)}, {1}}};
    return sparks;
}

Camera& WashBuilder::AddEye() {
    Object& eye = scene.Add("Main camera");
    eye.tag = "MainCamera";
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 42;
    camera.farthest = 6000;  // up to the volcano
    eye.Add<SoundListener>();
    WashSounds::Add(scene);
    scene.Add("Music").Add<CarWashMusic>().clips = {Sound::Packaged("Sounds/MenuTheme")};
    // They pay well, so nobody shall build his whole place with them in a quarter of an hour.
    AddRewardedAdverts(scene, *Canvas::Make("Panels", 4).Get<Box>()).restSeconds = 180;
    Siesta::Add();
    return camera;
}

void WashBuilder::AddWork() {
    Object& forecourt = scene.Add("Forecourt");
    auto& queue = forecourt.Add<VehicleQueueManager>();
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        const auto i = size_t(bay);
        auto& sequence = machines[i]->Owner().Parent()->Add<WashSequenceController>();
        sequence.machine = machines[i];
        sequence.bayIndex = bay;
        sequence.queue = queue;
        sequence.economy = business.Get<BusinessEconomyManager>();
        queue.sequences[i] = sequence;
    }
    AddCustomers(queue);
    Balance(business, queue);
    auto& floors = forecourt.Add<WetFloors>();
    floors.machines.assign(machines.begin(), machines.end());
    auto& road = forecourt.Add<SharedRoad>();
    road.traffic = traffic;
    road.queue = queue;
    auto& manager = forecourt.Add<ForecourtManager>();
    manager.business = business;
    manager.queue = queue;
    manager.lighting = lighting;
    manager.place = shown;

    // Nobody holds this picture in his hand: fewer pixels would be seen, and one mostly looks from
    // farther away than shadows would reach.
    auto& quality = scene.Add("Quality").Add<CarWashQuality>();
    for (const int level : {1, 2}) {
        quality.presets[size_t(level)].renderScale = 1;
        quality.presets[size_t(level)].shadowDistance = 75;
    }
    business.Get<CarWashGameManager>()->quality = quality;
    scene.Add("Performance").Add<CarWashPerfOverlay>().quality = quality;

    Object& station = Show(place, "Upgrade station").Owner();
    station.name = CarWashUIManager::stationName;
    station.SetLocalPosition({0, 0.1f, -14.2f});
    auto& touched = station.Add<BoxCollider>();
    touched.centre = {0, 0.95f, 0};
    touched.size = {1.2f, 1.9f, 0.8f};

    auto& view = AddEye().Owner().Add<CarWashCameraManager>();
    view.sequence = queue.sequences[0];
    // From the queue at the gate to the third bay, left of the packages.
    view.businessFocus = {3, 1, -18};
    view.businessDist = 61;
    auto& screen = scene.Add("Screen").Add<CarWashUIManager>();
    screen.business = business;
    screen.forecourt = manager;
    screen.cameraManager = view;
    auto& game = screen.Owner().Add<CarWashGameplayUI>();
    game.hud = screen;
    game.sparkle = AddSparks(scene, "ACW_Sparkle", {1, 0.95f, 0.75f, 1}, 0.3f);
    game.spray = AddSparks(scene, "ACW_TapSpray", {0.85f, 0.93f, 1, 0.9f}, -7.8f);
    AddWalk(screen);
}

void WashBuilder::AddWalk(CarWashUIManager& screen) {
    using enum CarWashExplorer::Action;
    constexpr int Owner = 15;
    constexpr Area Plot = layout::Plot;
    Object& character = scene.Add("Owner on foot");
    character.SetPose({1.5f, 0, -13.4f}, Euler(0, 0));
    AddPerson(character, Figures()[Owner]);
    place.Add<SolidGround>().SetEnabled(false);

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

    Object& bay = scene.Add("Hands-on bay");
    bay.SetPose(HandsOnPlace, Euler(0, 90));
    BayVisit& visit = PlaceHandsOnBay(bay);
    walk.spots.push_back({HandWash, HandsOnPlace + float3(-3.4f, 0, 5.6f)});
    walk.onHandWash = [&walk, &visit] {
        walk.SetEnabled(false);
        visit.Enter();
    };
    visit.onLeft = [&walk] { walk.SetEnabled(true); };
}

// Upstairs at the road, behind a window from which one oversees all that is one's own.
void WashBuilder::AddOffice() {
    constexpr float Heading = -32;
    // It would only throw its own shadows, in a shadow's picture that is made for the whole place.
    MeshRenderer& walls = Show(scene.Add("Office"), "Wash office");
    walls.SetShadows(false, true);
    Object& room = walls.Owner();
    room.SetPose({23, 7.2f, -41}, Euler(0, Heading));
    // Whoever looks out sees that the first customers wait already.
    constexpr DirtGrid::DirtType Dirts[] = {DirtGrid::Lumpur, DirtGrid::Banjir, DirtGrid::Debu};
    constexpr int Models[] = {4, 1, 6};
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        Object& car = PlaceWashableCar(machines[size_t(bay)]->Owner(), Models[bay]);
        car.SetLocalPosition({0, 0, -12.5f});
        car.Add<VehicleDirtController>();
        car.Add<DirtyCar>().type = Dirts[bay];
    }
    Camera& camera = AddEye();
    camera.fieldOfView = 50;
    camera.nearest = 0.1f;
    camera.Owner().SetPose(room.ToWorld({0, 1.62f, 0.5f}), Euler(7.5f, Heading));
    auto& office = scene.Add("Screen").Add<CarWashOffice>();
    office.business = business;
    office.cameraRig = camera.Owner();
    office.lighting = lighting;
}

}  // namespace

std::vector<Asset> AutoWashAssets() {
    std::vector<Asset> assets = WashPieceAssets();
    for (std::vector<Asset> more : {CountryAssets(), PlantAssets(), PeopleAssets(), TrafficAssets(),
             HandsOnBayAssets(), RolloverSounds()})
        std::ranges::move(more, std::back_inserter(assets));
    for (const char* sky : {"day", "night"})
        assets.push_back(SkyAsset(sky));
    for (const char* sound :
        {"Sounds/Click", "Sounds/Confirm", "Sounds/EarnMoney", "Sounds/MenuTheme"})
        assets.push_back(SoundAsset(sound));
    assets.push_back(Material::Grain());
    return assets;
}

void BuildAutoWash(Scene& scene) {
    WashBuilder(scene, Premises::Bays).AddWork();
}

void BuildWashOffice(Scene& scene) {
    WashBuilder(scene, Premises::Office).AddOffice();
}
