#include "content/trains/Crossing.h"

#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/trains/Trains.h"
#include "driving/town/level_crossings/PalangSensor.h"
#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "driving/town/level_crossings/WarningLamps.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/PlacedSound.h"
#include "places/Layers.h"

namespace {

constexpr float Hinge = 1.05f, ArmLength = 7.6f, PostBeside = 0.9f;  // beside the road
constexpr float LampUp = 2.75f, LampOut = 0.34f;

// From where it turns along z. A weight behind holds it in balance.
MeshData MakeArm() {
    constexpr int Stripes = 11;
    Shape shape("Crossing arm");
    for (int i = 0; i < Stripes; ++i) {
        shape.look = {i % 2 ? palette::Cream : palette::Red, 0.5f};
        const float z = ArmLength * (float(i) + 0.5f) / Stripes, thin = 0.14f - 0.006f * float(i);
        shape.Box({0, 0, z}, {0.06f, thin, ArmLength / Stripes}, 0.008f);
    }
    shape.look = {palette::Steel, 0.6f};
    shape.Box({0, 0, -0.5f}, {0.08f, 0.14f, 1}, 0.01f);
    shape.Box({0, -0.05f, -0.95f}, {0.3f, 0.42f, 0.4f}, 0.04f);
    shape.look = {palette::TailLight, 0.4f, 0, 0.9f};
    for (const float z : {2.6f, 5.2f, ArmLength - 0.1f})
        shape.Box({0, 0.11f, z}, {0.09f, 0.09f, 0.09f}, 0.02f);
    return std::move(shape.mesh);
}

// The machine that moves the arm, and the sign with the lamps and the bell. It looks along z at
// those who come.
MeshData MakePost() {
    Shape shape("Crossing post");
    shape.look = {0xA9ADAA, 0.6f};
    shape.Box({0, Hinge / 2 - 0.2f, 0}, {0.5f, Hinge + 0.6f, 0.5f}, 0.04f);
    shape.look = {palette::Gold, 0.5f};
    shape.Box({0, Hinge + 0.18f, 0}, {0.56f, 0.1f, 0.56f}, 0.03f);

    const auto sign = shape.Move(Shifted({-0.9f, 0, 0.1f}));
    shape.look = {palette::Cream, 0.5f};
    shape.Lathe(
        {{0.14f, -0.4f}, {0.12f, 0.1f}, {0.06f, 0.14f}, {0.055f, 3.9f}, {0.001f, 3.9f}}, 10);
    for (const float tilt : {-32.0f, 32.0f}) {
        const auto turned = shape.Move(Shifted({0, 3.45f, 0.09f}) * Turned(tilt, {0, 0, 1}));
        shape.look = {palette::Cream, 0.5f};
        shape.Box({0, 0, tilt > 0 ? 0.02f : 0}, {1.5f, 0.2f, 0.025f}, 0.005f);
        shape.look = {palette::Red, 0.5f};
        for (const float x : {-0.58f, 0.58f})
            shape.Box({x, 0, tilt > 0 ? 0.036f : 0.016f}, {0.3f, 0.2f, 0.01f}, 0);
    }
    shape.look = {palette::Dark, 0.7f};
    shape.Box({0, LampUp, 0.07f}, {1.15f, 0.46f, 0.06f}, 0.1f);
    for (const float side : {-1.0f, 1.0f}) {
        const auto lamp = shape.Move(
            Shifted({side * LampOut, LampUp, 0.1f}) * Turned(90, {1, 0, 0}));
        shape.look = {0x5A1214, 0.3f};
        shape.Lathe({{0.155f, 0.01f}, {0.001f, 0.02f}}, 14);
        shape.look = {palette::Dark, 0.7f};
        shape.Lathe({{0.18f, 0}, {0.18f, 0.12f}, {0.16f, 0.12f}, {0.16f, 0}}, 12);
    }
    {
        const auto bell = shape.Move(Shifted({0, 3.92f, 0}));
        shape.look = {palette::Gold, 0.3f, 0.9f};
        shape.Lathe({{0.17f, 0}, {0.16f, 0.06f}, {0.09f, 0.15f}, {0.001f, 0.17f}}, 14);
    }
    return std::move(shape.mesh);
}

MeshData MakeLamp() {
    Shape shape("Crossing lamp");
    const auto turned = shape.Move(Turned(90, {1, 0, 0}));
    shape.look = {0xFF2A22, 0.3f, 0, 1};
    shape.Lathe({{0.155f, 0.03f}, {0.1f, 0.05f}, {0.001f, 0.06f}}, 14);
    return std::move(shape.mesh);
}

// The guard's hut, its window towards z.
MeshData MakeHut() {
    constexpr float Width = 2.8f, Depth = 2.6f, Height = 2.7f;
    Shape shape("Crossing hut");
    shape.look = {palette::Plaster, 0.9f};
    shape.Box({0, Height / 2 - 0.4f, 0}, {Width, Height + 0.8f, Depth}, 0.03f);
    shape.look = {0x4F7A6B, 0.5f};
    shape.Box({0, 0.3f, 0}, {Width + 0.05f, 0.9f, Depth + 0.05f}, 0.02f);
    for (const float heading : {0.0f, 90.0f, -90.0f}) {
        const auto wall = shape.Move(
            OnWall(heading, heading == 0 ? Depth / 2 : Width / 2) * Shifted({0, 1.6f, 0}));
        AddWindow(shape, {1.5f, 1.0f}, 1 + uint32_t(heading + 90));
    }
    {
        const auto up = shape.Move(Shifted({0, Height, 0}));
        AddHipRoof(shape, {.width = Width + 1.2f, .depth = Depth + 1.2f, .rise = 1.1f}, 0.4f);
    }
    shape.look = {palette::Wood, 0.8f};
    shape.Box({Width / 2 + 0.6f, 0.42f, 0.6f}, {0.7f, 0.06f, 0.35f}, 0.01f);
    shape.look = {palette::Steel, 0.6f};
    for (const float x : {-0.25f, 0.25f})
        shape.Box({Width / 2 + 0.6f + x, 0.1f, 0.6f}, {0.05f, 0.6f, 0.3f}, 0);
    return std::move(shape.mesh);
}

MeshRenderer& Show(Object& object, const char* mesh) {
    return object.Add<MeshRenderer>(Mesh::Named(mesh), Material::Shared("solid", "Solid"));
}

// One side of the road: what bars the way, and warns.
struct Side {
    Ref<Object> post, arm;
};
Side PlaceSide(Object& root, const Crossing& crossing, float side, WarningLamps& lamps) {
    const float z = side * (crossing.roadHalf + PostBeside);
    Object& post = root.Add("Palang");
    post.SetLocalPosition({side * crossing.arms, 0, z});
    post.SetLocalRotation(Euler(0, side > 0 ? 90 : -90));
    Show(post, "Crossing post");
    for (const float lampSide : {-1.0f, 1.0f}) {
        Object& lamp = post.Add("Lamp");
        lamp.SetLocalPosition({-0.9f + lampSide * LampOut, LampUp, 0.2f});
        Show(lamp, "Crossing lamp");
        lamp.SetActive(false);
        (lampSide < 0 ? lamps.left : lamps.right).push_back(lamp);
    }
    Object& hinge = root.Add("Hinge");  // the arm itself only rises and sinks
    hinge.SetLocalPosition({side * (crossing.arms - 0.32f), Hinge, z});
    hinge.SetLocalRotation(Euler(0, side > 0 ? 180 : 0));
    Object& arm = hinge.Add("Arm");
    Show(arm, "Crossing arm");
    arm.SetLayer(Layers::WithoutRays);  // drivers heed the lamps
    auto& solid = arm.Add<BoxCollider>();
    solid.centre = {0, 0, ArmLength / 2};
    solid.size = {0.1f, 0.3f, ArmLength};
    return {post, arm};
}

// Stops what comes from that side, and lets it leave the track. Drivers keep left, and see it only
// if it looks their way.
void AddBlocker(Object& blockers, const Crossing& crossing, float side) {
    Object& object = blockers.Add("Blocker");
    object.tag = "TrafficLight";
    object.SetLayer(Layers::Player);
    object.SetLocalPosition({side * (crossing.arms + 0.6f), 1, -side * crossing.roadHalf / 2});
    object.SetLocalRotation(Euler(0, -90 * side));
    auto& box = object.Add<BoxCollider>();
    box.trigger = true;
    box.size = {crossing.roadHalf, 3, 1};
}

SoundSource& AddBell(Object& object) {
    SoundSource& bell = AddSound(object, Sound::Packaged("Sounds/CrossingBell"), 6, 220);
    bell.loop = true;
    return bell;
}

// The same train as the player's, for who waits at the road.
constexpr const char* OwnTrain[] = {
    DieselLocomotive, TankCar, TankCar, CoalCar, CoalCar, ContainerCar};
constexpr const char* EngineSound = "Sounds/TrainEngine";

Object& PlaceOwnTrain(Object& root, float& length) {
    constexpr float Low = 0.3f, High = 3.2f, Wide = 2.8f;
    Object& train = root.Add("Passing train");
    length = 0;
    for (const char* name : OwnTrain) {
        const float half = LengthOf(name) / 2;
        length += half;
        Object& car = train.Add(name);
        car.SetLocalPosition({0, 0, -length});
        DressCar(car, name);
        car.SetLayer(Layers::Traffic);
        auto& solid = car.Add<BoxCollider>();
        solid.centre = {0, Low + High / 2, 0};
        solid.size = {Wide, High, 2 * half};  // no gap between them catches a bumper
        length += half;
    }
    SoundSource& engine = AddSound(train, Sound::Packaged(EngineSound), 10, 320);
    engine.loop = engine.playOnCreate = true;
    return train;
}

}  // namespace

std::vector<Asset> PassingTrainAssets() {
    std::vector<const char*> cars(std::begin(OwnTrain), std::end(OwnTrain));
    std::ranges::sort(cars);
    cars.erase(std::ranges::unique(cars).begin(), cars.end());
    std::vector<Asset> assets = LooksOf(cars);
    assets.push_back(SoundAsset(EngineSound));
    return assets;
}

std::vector<Asset> CrossingAssets() {
    return {MeshAsset("Crossing arm", MakeArm), MeshAsset("Crossing post", MakePost),
        MeshAsset("Crossing lamp", MakeLamp), MeshAsset("Crossing hut", MakeHut),
        SoundAsset("Sounds/CrossingBell")};
}

Object& PlaceCrossing(Object& root, const Crossing& crossing) {
    Object& hut = root.Add("Hut");
    hut.SetLocalPosition({crossing.arms + 1.8f, -0.6f, -crossing.roadHalf - 4.2f});
    Show(hut, "Crossing hut");

    Object& blockers = root.Add("Blockers");
    auto& lamps = blockers.Add<WarningLamps>();
    const Side right = PlaceSide(root, crossing, 1, lamps),
               left = PlaceSide(root, crossing, -1, lamps);
    for (const float side : {-1.0f, 1.0f})
        AddBlocker(blockers, crossing, side);

    if (crossing.straight > 0) {
        auto& cycle = root.Add<PerlintasanCycle>();
        cycle.arms = {right.arm, left.arm};
        cycle.armsAway = crossing.arms - 0.7f;  // who waits with his nose at one is not meant
        cycle.roadHalf = crossing.roadHalf;
        cycle.bell = AddBell(*right.post);
        cycle.blockers = {blockers};
        cycle.train = PlaceOwnTrain(root, cycle.trainLength);
        // It sets out so far away that nobody sees where it comes from.
        cycle.trainStartZ = -crossing.straight;
        cycle.trainEndZ = crossing.straight;
        cycle.warningTime = cycle.armMoveTime + crossing.straight / cycle.trainSpeed;
        return root;
    }
    AddBell(*right.post);
    for (const Side& side : {right, left})
        side.post->Add<PalangGate>().arm = side.arm;
    blockers.SetActive(false);

    constexpr float Beyond = 12;
    Object& sensor = root.Add("Sensor");
    auto& notices = sensor.Add<BoxCollider>();
    notices.trigger = true;
    notices.centre = {0, 2, (Beyond - crossing.noticed) / 2};
    notices.size = {3, 3, Beyond + crossing.noticed};
    auto& gates = sensor.Add<PalangSensor>();
    gates.Palang1 = right.post;
    gates.Palang2 = left.post;
    gates.Blocker = blockers;
    return root;
}
