#include "content/trains/Trains.h"

#include "content/shapes/Palette.h"
#include "content/trains/CabDesk.h"
#include "content/trains/Cars.h"
#include "driving/train/TrainAudio.h"
#include "driving/train/TrainController.h"
#include "driving/train/TrainInput.h"
#include "driving/train/TrainSensor.h"
#include "driving/train/TrainVisualEffect.h"
#include "driving/train/WagonController.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/PlacedSound.h"
#include "places/light/NightOnly.h"
#include "places/weather/DropPictures.h"
#include "vehicles/driving/RoadShine.h"

namespace {

struct Car {
    const char* name;
    MeshData (*make)(bool near);
    float length, height;
    std::vector<Ref<MeshRenderer>> (*addMoving)(Object& model) = nullptr;
    const char* glass = nullptr;
    MeshData (*makeGlass)() = nullptr;
};
constexpr Car Cars[] = {
    {DieselLocomotive, MakeDiesel, DieselLength, 3.6f, AddDieselDesk, "Diesel glass",
        MakeDieselGlass},
    {SteamLocomotive, MakeSteam, SteamLength, 3.6f, AddSteamRods},
    {ExpressLocomotive, MakeExpress, ExpressLength, 3.8f, AddExpressDesk, "Express glass",
        MakeExpressGlass},
    {Coach, MakeCoach, CoachLength, 3.8f},
    {DiningCar, MakeDiningCar, CoachLength, 3.8f},
    {TankCar, MakeTank, TankLength, 3.6f},
    {ContainerCar, MakeContainerCar, ContainerLength, 3.7f},
    {CoalCar, MakeCoalCar, CoalLength, 3.1f},
    {LuggageVan, MakeLuggageVan, CoachLength, 3.8f},
    {GoodsVan, MakeGoodsVan, GoodsLength, 3.6f},
    {TimberCar, MakeTimberCar, TimberLength, 3.0f},
};

const Car& CarNamed(std::string_view name) {
    return *std::ranges::find(Cars, name, &Car::name);
}

}  // namespace

std::string_view WholeName(std::string_view last) {
    const auto whole = std::ranges::find_if(Cars, [last](const Car& car) {
        const std::string_view name = car.name;
        return name.ends_with(last) && name[name.size() - last.size() - 1] == '/';
    });
    return whole->name;
}

namespace {

std::string FarOf(const std::string& name) {
    return name + " far";
}

// From near by, from afar, and what is see-through.
Object& AddModel(Object& root, const Car& car) {
    constexpr float Near = 0.055f, Far = 0.002f;  // of the screen's height
    Object& model = root.Add("PlayerModel");
    auto& levels = model.Add<DetailLevels>().levels;
    for (const bool near : {true, false}) {
        auto& look = model.Add(near ? "Near" : "Far")
                         .Add<MeshRenderer>(Mesh::Named(near ? car.name : FarOf(car.name)),
                             Material::Shared("solid", "Solid"));
        levels.push_back({near ? Near : Far, {&look}});
    }
    // What moves is seen only from near by.
    if (car.addMoving)
        std::ranges::copy(car.addMoving(model), std::back_inserter(levels[0].renderers));
    if (car.glass)
        model.Add("Glass").Add<MeshRenderer>(
            Mesh::Named(car.glass), Material::Shared("glass", "Glass"));
    return model;
}

// What all cars have: a model, a body that is solid, and couplers.
Object& Dress(Object& root, const Car& car) {
    Object& model = AddModel(root, car);
    constexpr float OnBed = -0.15f;
    Object& shade = root.Add("BlobShadow");
    shade.Add<MeshRenderer>(UnitQuad(), Material::Shared("blob", "BlobShadow"))
        .SetShadows(false, false);
    shade.SetLocalPosition({0, OnBed, 0});
    shade.SetLocalRotation(Euler(90, 0));
    shade.SetLocalScale({4.2f, car.length + 0.6f, 1});

    auto& hull = root.Add<BoxCollider>();
    hull.centre = {0, car.height / 2 + 0.3f, 0};
    hull.size = {2.8f, car.height - 0.6f, car.length - 2 * CouplerReach};

    auto& coupler = root.Add<TrainCoupler>();
    coupler.frontCoupler = root.Add("FrontCoupler");
    coupler.rearCoupler = root.Add("RearCoupler");
    coupler.frontCoupler->SetLocalPosition({0, 0, car.length / 2});
    coupler.rearCoupler->SetLocalPosition({0, 0, -car.length / 2});
    return model;
}

// The last car carries the red lamps that tell who works on the line: this train is complete. When
// it has passed, crossings open again.
class TrainTail : public Component {
public:
    static constexpr int Order = 20;  // after the wagons are there

    void OnStart() override {
        const auto* wagons = Get<WagonController>();
        Object* last = wagons ? wagons->LastWagon() : nullptr;
        if (!last) last = &Owner();
        const auto* coupler = last->Below<TrainCoupler>();
        const float end = last->ToLocal(coupler->rearCoupler->Position()).z + CouplerReach;
        Object& tail = last->Add("Tail");
        tail.tag = "KAopen";
        tail.SetLocalPosition({0, 0, end});
        tail.Add<MeshRenderer>(Mesh::Named("Tail lamps"), Material::Shared("solid", "Solid"));
        auto& noticed = tail.Add<BoxCollider>();
        noticed.centre = {0, 1.5f, 0.5f};
        noticed.size = {1, 1, 1};
    }
};

MeshData MakeTailLamps() {
    Shape shape;
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = shape.Move(Shifted({side * 1.02f, 1.02f, 0}) * Turned(-90, {1, 0, 0}));
        shape.look = {palette::Steel, 0.5f};
        shape.Lathe({{0.13f, 0}, {0.13f, 0.08f}, {0.1f, 0.08f}}, 12);
        shape.look = {palette::TailLight, 0.3f, 0, 1};
        shape.Lathe({{0.105f, 0.07f}, {0.001f, 0.09f}}, 12);
    }
    return std::move(shape.mesh);
}

struct Engine {
    const char *name, *sound;
    float3 smoke;
    float thickness;  // of its smoke
    Colour smokeColour;
    float acceleration = 1;
};

// It lights the rails ahead.
void AddHeadLight(Object& root, float length) {
    constexpr float Height = 2.4f;
    Object& lamp = root.Add("HeadLight");
    lamp.SetLocalPosition({0, Height, length / 2 + 0.2f});
    lamp.SetLocalRotation(Euler(5, 0));
    auto& light = lamp.Add<Light>();
    light.colour = {1, 0.93f, 0.8f, 1};
    light.intensity = 900'000;
    light.reach = 150;
    light.innerAngle = 12;
    light.outerAngle = 46;
    root.Add<NightOnly>().objects = {lamp};
    auto& shine = root.Add<RoadShine>();
    shine.light = light;
    shine.height = Height + 0.1f;
}

Particles& AddSmoke(Object& root, const Engine& engine) {
    Object& pipe = root.Add("Smoke");
    pipe.SetLocalPosition(engine.smoke);
    auto& smoke = pipe.Add<Particles>(Smoke(), 140);
    smoke.velocity = {{-0.3f, 2.2f, -0.3f}, {0.3f, 3.4f, 0.3f}};
    smoke.life = {1.4f, 2.8f};
    smoke.size = {1.6f * engine.thickness, 2.6f * engine.thickness};
    smoke.turn = {0, 360};
    smoke.colour = engine.smokeColour;
    smoke.pull = Particles::Gravity * -0.04f;
    smoke.drag = 0.9f;
    smoke.spin = 30;
    smoke.sway = 0.6f;
    smoke.moments = {{{0, 0.3f, {1, 1, 1, 0}}, {0.08f, 0.5f, {1, 1, 1, 1}},
        {0.5f, 1.1f, {1.1f, 1.1f, 1.1f, 0.45f}}, {1, 1.8f, {1.2f, 1.2f, 1.2f, 0}}}};
    return smoke;
}

SoundSource& AddLoop(Object& root, const char* name, const char* sound) {
    SoundSource& source = AddSound(root.Add(name), Sound::Packaged(sound), 8, 400);
    source.volume = 0;
    return source;
}

void BuildEngine(Object& root, const Engine& engine) {
    // The shaking raises the model by this much.
    constexpr float RaisedBy = 0.14f;
    const Car& car = CarNamed(engine.name);
    Object& model = Dress(root, car);
    model.SetLocalPosition({0, -RaisedBy, 0});

    // All cars stand exactly on the rails: followed softly, those at the end of a long train would
    // leave them in each bend. 300 tonnes take their time, so the last safeguard begins early.
    constexpr float AtOnce = 1e6f;
    auto& train = root.Add<TrainController>();
    train.posSmooth = train.rotSmooth = AtOnce;
    train.acceleration = engine.acceleration;
    train.deceleration = 0.6f;
    train.brakePower = 1.6f;
    train.brakeDistance = 760;
    root.Add<TrainInput>();
    // It begins to slow down where it can still stop behind whoever stands there.
    auto& sensor = root.Add<TrainSensor>();
    sensor.lookAhead = 420;
    sensor.safeGap = car.length / 2 + 8;
    root.Add<TrainVisualEffect>().loco3D = model;
    auto& wagons = root.Add<WagonController>();
    wagons.rotationSmooth = AtOnce;
    wagons.wagonYOffset = 0;
    root.Add<TrainTail>();

    AddHeadLight(root, car.length);
    auto& sound = root.Add<TrainAudio>();
    sound.Engine = AddLoop(root, "Engine", engine.sound);
    sound.Brake = AddLoop(root, "Brake", "Sounds/TrainBrake");
    sound.smoke = AddSmoke(root, engine);
}

void BuildWagon(Object& root) {
    Dress(root, CarNamed(WholeName(root.name)));
}

void BuildDiesel(Object& root) {
    BuildEngine(root,
        {DieselLocomotive, "Sounds/TrainEngine", DieselExhaust, 1, {0.2f, 0.195f, 0.19f, 0.2f}});
}

void BuildSteam(Object& root) {
    BuildEngine(root, {SteamLocomotive, "Sounds/SteamEngine", SteamChimney, 1.6f,
                          {0.82f, 0.82f, 0.8f, 0.3f}, 0.8f});
}

void BuildExpress(Object& root) {
    BuildEngine(root, {ExpressLocomotive, "Sounds/TrainEngine", ExpressExhaust, 0.8f,
                          {0.3f, 0.295f, 0.29f, 0.16f}, 1.3f});
}

}  // namespace

std::vector<Asset> LooksOf(std::span<const char* const> cars) {
    std::vector<Asset> assets;
    for (const char* name : cars) {
        const Car& car = CarNamed(name);
        for (const bool near : {true, false})
            assets.push_back(MeshAsset(
                near ? car.name : FarOf(car.name), [make = car.make, near] { return make(near); }));
        if (car.glass) assets.push_back(MeshAsset(car.glass, car.makeGlass));
    }
    assets.push_back(MeshAsset("Tail lamps", MakeTailLamps));
    assets.push_back(MeshAsset("Cab needle", MakeCabNeedle));
    assets.push_back(MeshAsset("Cab lever", MakeCabLever));
    return assets;
}

std::vector<Asset> TrainAssets() {
    std::vector<const char*> all;
    for (const Car& car : Cars)
        all.push_back(car.name);
    std::vector<Asset> assets = LooksOf(all);
    assets.push_back(MeshAsset("Steam wheels", MakeSteamWheels));
    assets.push_back(MeshAsset("Steam coupling rod", [] { return MakeRod(true); }));
    assets.push_back(MeshAsset("Steam driving rod", [] { return MakeRod(false); }));
    assets.push_back(MeshAsset("Steam piston", MakePiston));
    for (const char* sound : {"Sounds/TrainEngine", "Sounds/SteamEngine", "Sounds/TrainBrake"})
        assets.push_back(SoundAsset(sound));
    return assets;
}

void DressCar(Object& root, std::string_view name) {
    AddModel(root, CarNamed(name));
}

bool CarriesPassengers(std::string_view name) {
    return name.starts_with(Coach) || name.starts_with(DiningCar);
}

float LengthOf(std::string_view name) {
    return CarNamed(name).length;
}

std::span<const ForSale> AllLocomotives() {
    // TX
    static constexpr ForSale All[] = {{DieselLocomotive, "Diesel locomotive", 1'300'000},
        {SteamLocomotive, "Steam locomotive", 3'600'000, 1.8f},
        {ExpressLocomotive, "Express locomotive", 6'500'000, 2.6f}};
    return All;
}

std::span<const ForSale> AllWagons() {
    // TX
    static constexpr ForSale All[] = {{Coach, "Passenger coach"}, {DiningCar, "Dining car"},
        {TankCar, "Tank wagon"}, {ContainerCar, "Container wagon"}, {CoalCar, "Coal wagon"},
        {LuggageVan, "Luggage van"}, {GoodsVan, "Goods van"}, {TimberCar, "Timber wagon"}};
    return All;
}

float3 EyesIn(std::string_view locomotive) {
    return locomotive == SteamLocomotive     ? SteamEyes
           : locomotive == ExpressLocomotive ? ExpressEyes
                                             : DieselEyes;
}

void HitchOn(Object& locomotive, std::initializer_list<std::pair<const char*, int>> cars) {
    auto& setup = locomotive.Get<WagonController>()->wagonSetup;
    setup.clear();
    for (const auto& [wagon, count] : cars)
        setup.push_back({wagon, count});
}

void HitchOnChosen(Object& locomotive, std::string_view name) {
    constexpr float Longest = 130, OldOnes = 66;  // metres; a platform is not much longer
    const int chosen = Preferences::GetInt("WagonID");
    if (chosen < 0) return HitchOn(locomotive, {});
    const char* wagon = AllWagons()[chosen < std::ssize(AllWagons()) ? chosen : 0].thing;
    const float longest = name == SteamLocomotive ? OldOnes : Longest;
    HitchOn(locomotive, {{wagon, int(longest / LengthOf(wagon))}});
}

void AddTrainTemplates() {
    AddTemplate(DieselLocomotive, BuildDiesel);
    AddTemplate(SteamLocomotive, BuildSteam);
    AddTemplate(ExpressLocomotive, BuildExpress);
    for (const ForSale& wagon : AllWagons())
        AddTemplate(wagon.thing, BuildWagon);
}
