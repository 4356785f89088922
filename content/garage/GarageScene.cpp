#include "content/garage/GarageScene.h"

#include "bus_company/garage/showroom/GarageScreen.h"
#include "bus_company/garage/showroom/Showroom.h"
#include "bus_company/garage/showroom/TurntableCamera.h"
#include "content/buildings/Walls.h"
#include "content/buses/BusShape.h"
#include "content/buses/Buses.h"
#include "content/depot/Signs.h"
#include "content/garage/FloorMirror.h"
#include "content/garage/chassis/Chassis.h"
#include "content/garage/hall/Hall.h"
#include "content/grounds/Lamps.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"

namespace {

// The depot goes on below while the garage is open. So far above its hills neither sees the other.
constexpr float3 HallPlace{0, 5000, 0};
constexpr float2 NameBoard{11, 1.7f};

MeshData MakeNameBoard() {
    Shape shape;
    AddSignBoard(shape, NameBoard);
    return std::move(shape.mesh);
}

struct Piece {
    const char* name;
    MeshData (*make)();
    bool shaded = true;
};
constexpr Piece Pieces[] = {
    {"Hall floor", MakeHallFloor},
    {"Hall walls", MakeHallWalls},
    {"Hall roof", MakeHallRoof},
    {"Hall roof, mirrored", MakeMirroredRoof, false},
    {"Hall things", MakeHallThings},
    {"Hall yard", MakeHallYard, false},
    {"Hall name", MakeNameBoard, false},
};

MeshData Make(const Piece& piece) {
    MeshData mesh = piece.make();
    mesh.name = piece.name;
    if (!piece.shaded) return mesh;

    Shade shade;
    shade.Add(mesh);
    if (piece.make == MakeHallFloor) {
        shade.Add(MakeHallWalls());
        shade.Add(MakeHallThings());
    } else {
        shade.AddGround(HallHalf, HallHalf);
    }
    shade.BakeOnce("garage_" + mesh.name, {&mesh, 1}, {.reach = 2.4f, .rays = 14, .least = 0.3f});
    return mesh;
}

// Boards and beams would hide the bus from a camera that looks in from above.
class HallRoof : public Component {
public:
    void OnLate(float) override {
        constexpr float LowestLamp = HallHeight - 1.1f;
        if (const Camera* camera = Camera::Main())
            Get<MeshRenderer>()->SetVisible(
                Owner().ToLocal(camera->Owner().Position()).y < LowestLamp);
    }
};

class HallBuilder {
public:
    explicit HallBuilder(Scene& scene) : scene(scene), content(scene.Add("Content")) {
        content.SetPosition(HallPlace);
        SetLight();
        AddHall();
        if (Quality::Level() > 0) AddMirrored();
        AddName();
        AddParkedBuses();
        AddTurntable();
    }

private:
    MeshRenderer& Show(const char* mesh, std::vector<Ref<Material>> materials) {
        auto& part = content.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), std::move(materials));
        part.SetShadows(false, true);
        return part;
    }
    void Mirror(const char* mesh, std::vector<Ref<Material>> materials, float3 place = {}) {
        auto& image = images->Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), std::move(materials));
        image.SetShadows(false, false);
        image.Owner().SetLocalScale({1, -1, 1});
        image.Owner().SetLocalPosition(place);
    }

    void SetLight();
    void AddHall();
    void AddMirrored();
    void AddName();
    void AddParkedBuses();
    void AddTurntable();

    Scene& scene;
    Object& content;
    Ref<Object> images;  // of the hall, below its floor
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  leaf = Material::Shared("leaf", "Leaves");
    // See-through things come later than the floor, whatever lies below it earlier.
    Ref<Material> floor = Material::Shared("polished", "Hall floor", 1000);
    static constexpr float3 NamePlace{9, 7.25f, 0.45f - HallHalf};  // on the posts
};

void HallBuilder::SetLight() {
    scene.Settings<SkySettings>() = {
        .picture = "hall",
        .intensity = 14'500,
        .fog = false,
        .aperture = 11,
        .glow = 1.3f,
        .bloom = 0.1f,
    };
    AddSun(scene)->area = {{-30, 0, -24}, {30, 10, 24}};
    if (Quality::Level() < 2) return;
    for (const float3& lamp : SpotPlaces) {
        AddLight(content, {.place = lamp,
                              .towards = float3(lamp.x * 0.1f, 1.4f, lamp.z * 0.35f) - lamp,
                              .colour = lamp.x < 0 ? Glow::Pale : Colour{0.80f, 0.90f, 1},
                              .lumens = 15'000'000,
                              .innerAngle = 30,
                              .outerAngle = 64,
                              .reach = 16});
    }
}

void HallBuilder::AddHall() {
    Show("Hall floor", {floor});
    Show("Hall walls", {solid});
    Show("Hall roof", {solid}).Owner().Add<HallRoof>();
    Show("Hall things", {solid}).SetShadows(true, true);
    Show("Hall yard", {leaf, solid});
}

void HallBuilder::AddMirrored() {
    images = content.Add("Mirrored hall");
    const Ref<Material> dim = Material::Shared("solid", "Mirrored hall");
    dim->Set("_BaseColor", Colour{0.8f, 0.8f, 0.8f, 1});
    for (const char* mesh : {"Hall walls", "Hall things", "Hall roof, mirrored"})
        Mirror(mesh, {dim});
    Mirror("Hall yard", {leaf, solid});
    Mirror("Hall name", {dim}, NamePlace * float3(1, -1, 1));
}

// The company writes its own over it.
void HallBuilder::AddName() {
    Object& board = Show("Hall name", {solid}).Owner();
    board.SetLocalPosition(NamePlace);
    AddWords(board,
        {"Words", "PO Talvik TRANS", {0, 0}, NameBoard - float2(0.8f, 0.2f), int(NameBoard.y * 8)});
}

// Two that are ready wait outside.
void HallBuilder::AddParkedBuses() {
    struct Parked {
        const char* model;
        float3 place;
        float heading;
    };
    for (const Parked& each :
        {Parked{"Corva/Buses/medium", {40, 0, -14}, -62}, {"Corva/Buses/dd", {42, 0, 6}, -100}}) {
        Object& bus = *Place(each.model, {.parent = &content});
        bus.SetLocalPosition(each.place);
        bus.SetLocalRotation(Euler(0, each.heading));
    }
}

void HallBuilder::AddTurntable() {
    Object& spawn = content.Add("CarSpawnPoint");
    Object& focus = spawn.Add("CameraFocusCar");
    focus.SetLocalPosition({0, 1.5f, 0});
    spawn.Add("ModButton").Add("Hotspot").SetActive(false);
    const bool mirrors = Quality::Level() > 0;
    floor->Set("_Mirror", mirrors);
    if (mirrors) spawn.Add<FloorMirror>().surroundings = images;

    // From the front left, over the nose to the company's name.
    constexpr float Pitch = 6, Yaw = 155, Distance = 12;
    Object& eye = scene.Add("Garage camera");
    eye.tag = "MainCamera";
    const quat turn = Euler(Pitch, Yaw);
    eye.SetPose(focus.Position() + turn * float3(0, 0, -Distance), turn);
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 55;
    camera.farthest = 400;
    auto& turning = eye.Add<TurntableCamera>();
    turning.SpawnPointCar = focus;
    turning.distance = 16;
    turning.distanceMin = 7;
    turning.distanceMax = 18;
    turning.aside = 2.6f;  // the panels are at the right

    auto& garage = scene.Add("Garasi").Add<CorvaGarasi>();
    garage.turntable = spawn;
    if (mirrors)
        garage.onBus = [mirror = Ref(spawn.Get<FloorMirror>())](
                           Object& bus) { mirror->mirrored = bus; };
}

}  // namespace

std::vector<Asset> GarageAssets() {
    AddBusTemplates();
    AddChassisTemplates();
    std::vector<std::string> models;
    for (const BusShape& bus : BusShapes())
        models.emplace_back(bus.id);
    std::vector<Asset> assets = BusAssets(models, Liveries::None);
    std::ranges::move(ChassisAssets(), std::back_inserter(assets));
    for (const Piece& piece : Pieces)
        assets.push_back(MeshAsset(piece.name, [&piece] { return Make(piece); }));
    assets.push_back(SkyAsset("hall"));
    assets.push_back(Material::Grain());
    return assets;
}

void BuildGarage(Scene& scene) {
    HallBuilder{scene};
    constexpr int BelowTheOverlay = -4;
    Object& screen = Canvas::Make("Canvas", BelowTheOverlay).Owner();
    screen.Add<GarageScreen>();
    screen.Add<Showroom>();
}
