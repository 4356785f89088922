#include "content/depot/HomeDepot.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/CorvaLevelVariant.h"
#include "bus_company/depot/CorvaShedRoof.h"
#include "bus_company/shell/CorvaSimHost.h"
#include "content/buses/BusMods.h"
#include "content/buses/BusShape.h"
#include "content/buses/Buses.h"
#include "content/depot/Greenery.h"
#include "content/depot/Lamps.h"
#include "content/depot/Pieces.h"
#include "content/depot/Signs.h"
#include "content/nature/Land.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sun.h"

namespace {

using Garage = CorvaGarage3D;

enum class Shading {
    None,
    Own,     // from the piece itself
    Ground,  // from what stands on it
};
struct Piece {
    const char* name;
    MeshData (*make)();
    Shading shading = Shading::Own;
};
constexpr Piece Pieces[] = {
    {"OldYard", MakeOldYard, Shading::Ground},
    {"NewYard", MakeNewYard, Shading::Ground},
    {"OldAnnex", MakeOldAnnex, Shading::Ground},
    {"NewAnnex", MakeNewAnnex, Shading::Ground},
    {"Paths", MakePaths, Shading::Ground},
    {"Fence", MakeFence},
    {"Walls", MakeWalls},
    {"Markings", MakeMarkings, Shading::None},
    {"Bay", MakeBay},
    {"FirstOffice", MakeFirstOffice},
    {"CityTerminal", MakeCityTerminal},
    {"GrandTerminal", MakeGrandTerminal},
    {"Lounge", MakeLounge},
    {"DoorLeaf", MakeDoorLeaf},
    {"Office", MakeOffice},
    {"Platform", MakePlatform},
    {"Shelters", MakeShelters},
    {"Canopy", MakeCanopy},
    {"FuelStop", MakeFuelStop},
    {"WashFrame", MakeWashFrame},
    {"WashBrush", MakeWashBrush},
    {"Workshop", MakeWorkshop},
    {"BuildingSite", MakeBuildingSite},
    {"ShedFrame", MakeShedFrame},
    {"ShedRoof", MakeShedRoof, Shading::None},
    {"Gate", MakeGate},
    {"Clutter", MakeClutter},
    {"Banners", MakeBanners, Shading::None},
    {"LampPost", MakeLampPost},
    {"Barrier", MakeBarrier},
    {"WashLamp", MakeWashLamp, Shading::None},
    {"Gardens", MakeGardens, Shading::None},
    {"NearCountry", MakeNearCountry, Shading::None},
    {"FarCountry", MakeFarCountry, Shading::None},
    {"Houses", MakeHouses},
};

MeshData Make(const Piece& piece) {
    MeshData mesh = piece.make();
    mesh.name = piece.name;
    if (piece.shading == Shading::None) return mesh;

    Shade shade;
    if (piece.shading == Shading::Ground) {
        for (MeshData (*standing)() : {MakeWalls, MakeCityTerminal, MakePlatform, MakeFuelStop})
            shade.Add(standing());
    } else {
        shade.Add(mesh);
        shade.AddGround(300, 130);
    }
    shade.BakeOnce("depot_" + mesh.name, {&mesh, 1}, {.reach = 3.2f, .rays = 24, .least = 0.25f});
    return mesh;
}

// The hills all round are cut in parts, of which no camera sees more than a few.
constexpr int HillParts = 8;
std::string HillPart(int part) {
    return "Hills " + std::to_string(part);
}

// Puts the pieces where they belong, and tells the depot of them.
class DepotBuilder {
public:
    explicit DepotBuilder(Scene& scene) : scene(scene), garage(scene.Add("Depot").Add<Garage>()) {
        garage.busRoot = scene.Add("CV_Buses");
        AddLight();
        AddLand();
        AddBuildings();
        AddBays();
        AddCamera();
    }

private:
    MeshRenderer& Show(
        Object& parent, const std::string& piece, std::vector<Ref<Material>> materials) {
        return parent.Add(piece).Add<MeshRenderer>(Mesh::Named(piece), std::move(materials));
    }
    MeshRenderer& Show(Object& parent, const std::string& piece) {
        return Show(parent, piece, {solid, glass});
    }
    Object& Variant(Object& parent, int minLevel, int maxLevel) {
        auto& variant = parent.Add("Variant").Add<CorvaLevelVariant>();
        variant.minLevel = minLevel;
        variant.maxLevel = maxLevel;
        return variant.Owner();
    }

    void AddLight();
    void AddLand();
    void AddBuildings();
    void AddTerminalDoor();
    void AddWashes();
    void AddShed();
    void AddBays();
    void AddCamera();

    Scene& scene;
    Garage& garage;
    Object& environment = scene.Add("CV_Environment");
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  ground = Material::Shared("ground", "Ground"),
                  leaf = Material::Shared("leaf", "Leaves"),
                  glass = Material::Shared("glass", "Glass");
};

void DepotBuilder::AddLight() {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    scene.Settings<SkySettings>() = lighting.nightSky;
    lighting.moon = AddSun(scene);
    lighting.moon->castsShadow = false;  // nobody sees them among the lamps, but they cost as much
    scene.Settings<SkySettings>() = lighting.daySky;
    lighting.sun = AddSun(scene);
    garage.lighting = lighting;
}

void DepotBuilder::AddLand() {
    Object& yard = environment.Add("CV_Yard");
    Show(Variant(yard, 0, 1), "OldYard", {ground}).SetShadows(false, true);
    Show(Variant(yard, 2, 99), "NewYard", {ground}).SetShadows(false, true);
    Object& annex = environment.Add("CV_Annex").Add("CV_AnnexYard");
    Show(Variant(annex, 0, 2), "OldAnnex", {ground}).SetShadows(false, true);
    Show(Variant(annex, 3, 99), "NewAnnex", {ground}).SetShadows(false, true);
    Show(environment, "Paths", {ground}).SetShadows(false, true);

    // It is drawn after all that stands before it.
    const Ref<Material> country = Material::Make("ground", {.name = "Country", .drawOrder = 2500});
    Show(environment, "NearCountry", {country}).SetShadows(false, true);
    // The sun's shadows would grow coarse if they had to reach over all the rest.
    Show(environment, "FarCountry", {country}).SetShadows(false, false);
    Object& hills = environment.Add("Hills");
    hills.SetLocalPosition({-100, -0.15f, -8});
    for (int i = 0; i < HillParts; ++i)
        Show(hills, HillPart(i), {country}).SetShadows(false, false);
    Show(environment, "Houses");
    PlantCountry(environment.Add("Country"));
}

void DepotBuilder::AddBuildings() {
    for (const char* each : {"Lounge", "Platform", "FuelStop"})
        Show(environment, each);
    for (size_t i = 0; i < garage.levelGroups.size(); ++i)
        garage.levelGroups[i] = environment.Add("Level " + std::to_string(i));
    PlantYard(garage.levelGroups);
    garage.lighting->nightOnly = environment.Add("Night");
    PlaceLamps(*garage.lighting->nightOnly, garage.levelGroups);

    Object& first = Variant(environment, 0, 0);
    for (const char* each : {"FirstOffice", "Shelters", "Fence", "Clutter"})
        Show(first, each);
    Show(Variant(environment, 1, 2), "CityTerminal");
    Show(Variant(environment, 3, 99), "GrandTerminal");
    for (const char* each : {"Canopy", "Walls"})
        Show(*garage.levelGroups[1], each);
    Show(*garage.levelGroups[1], "Gardens", {leaf, solid});
    Show(*garage.levelGroups[2], "Markings");
    Show(*garage.levelGroups[4], "Banners");
    for (const char* each : {"Workshop", "Gate", "Office"})
        Show(*garage.levelGroups[3], each);
    garage.levelGroups[3]->Child("Office")->SetLocalPosition({8, 0, -29});
    garage.levelGroups[3]->Child("Office")->SetLocalRotation(Euler(0, 180));
    garage.futureSite = environment.Add("FutureSite");
    Show(*garage.futureSite, "BuildingSite");
    for (const Sign& sign : Signs())
        PlaceSign(Variant(environment, sign.minLevel, sign.maxLevel), sign);
    garage.closedGroup = environment.Add("Closed");
    Show(*garage.closedGroup, "Barrier");
    AddTerminalDoor();
    AddWashes();
    AddShed();
}

void DepotBuilder::AddTerminalDoor() {
    environment.Add("CV_TerminalLounge").SetLocalPosition({-38.9f, 0, -30.5f});
    PlaceDepartureBoard(environment);
    // Its leaves part inside the wall.
    Object& door = environment.Add("TerminalDoor");
    door.SetLocalPosition({-35.05f, 0.04f, -30.5f});
    for (int side : {-1, 1}) {
        Object& leaf = Show(door, "DoorLeaf").Owner();
        leaf.name = side < 0 ? "LeafA" : "LeafB";
        leaf.SetLocalPosition({0, 0, side * 0.725f});
    }
}

void DepotBuilder::AddWashes() {
    constexpr float WashX = -82;
    const auto light = [](const char* name, Colour colour) {
        const Ref<Material> material = Material::Make("solid", {.name = name});
        material->Set("_BaseColor", colour);
        return material;
    };
    const Ref<Material> red = light("Red light", Hex(0xE0202A)),
                        green = light("Green light", Hex(0x2BC04A));
    for (float lane : {Garage::LoopZ, Garage::Lane2Z}) {
        Object& wash = garage.levelGroups[2]->Add("CV_BusWashAuto");
        wash.SetLocalPosition({WashX, 0, lane});
        wash.SetLocalRotation(Euler(0, -90));
        wash.Add("BusWashSpray");
        Object& gantry = wash.Add("BusWashGantry");
        gantry.Add<MeshRenderer>(Mesh::Named("WashFrame"), solid);
        const auto brush = [&](const char* name, float3 place, quat turn) {
            Object& object = gantry.Add(name);
            object.SetLocalPosition(place);
            object.SetLocalRotation(turn);
            object.Add<MeshRenderer>(Mesh::Named("WashBrush"), solid);
        };
        brush("BrushL", {-2.1f, 2.2f, 1.2f}, Euler(0, 0));
        brush("BrushR", {2.1f, 2.2f, 1.2f}, Euler(0, 0));
        brush("BrushTop", {0, 4.7f, -1.4f}, Euler(0, 0, 90));
        const auto lamp = [&](const char* name, float x, Ref<Material> light) {
            Object& object = gantry.Add(name);
            object.SetLocalPosition({x, 4.85f, 3.95f});
            object.Add<MeshRenderer>(Mesh::Named("WashLamp"), light);
            return &object;
        };
        lamp("LampRed", -0.5f, red)->SetActive(false);
        lamp("LampGreen", 0.5f, green);
    }
}

void DepotBuilder::AddShed() {
    // Its thin bars would only make the ground flicker.
    Show(*garage.levelGroups[3], "ShedFrame").SetShadows(false, true);
    auto& renderer = Show(*garage.levelGroups[3], "ShedRoof");
    renderer.SetShadows(false, true);
    auto& roof = renderer.Owner().Add<CorvaShedRoof>();
    roof.roof = Material::Make("solid", {.name = "ShedRoof"});
    roof.sky = Material::Make("solid", {.name = "ShedSkylight"});
    roof.roofFade = Material::Make("letters", {.name = "ShedRoof_Fade", .drawOrder = 3000});
    roof.skyFade = Material::Make("letters", {.name = "ShedSkylight_Fade", .drawOrder = 3000});
    const Ref<Texture> plain = Texture::Make(PictureData::Filled(1, 1, ~0u));
    roof.roofFade->Set("_BaseMap", plain);
    roof.skyFade->Set("_BaseMap", plain);
    roof.roofFade->Set("_BaseColor", Colour{1, 1, 1, 0.16f});
    roof.skyFade->Set("_BaseColor", Colour{1, 1, 1, 0.05f});
    renderer.SetMaterials({roof.roof, roof.sky});
}

void DepotBuilder::AddBays() {
    Object& bays = environment.Add("Bays");
    for (int p = 0; p < std::ssize(garage.bayMarks); ++p) {
        Object& mark = bays.Add("Bay " + std::to_string(p));
        const float3 place = Garage::PhysSlotPos(p);
        mark.SetLocalPosition({place.x, 0.01f, place.z});
        mark.SetLocalRotation(Euler(0, Garage::PhysRowA(p) ? 0 : 180));
        mark.Add<MeshRenderer>(Mesh::Named("Bay"), solid).SetShadows(false, true);
        garage.bayMarks[p] = mark;
    }
}

void DepotBuilder::AddCamera() {
    constexpr float3 Focus{-41, 0, -5};
    constexpr float Yaw = 35, Pitch = 38, Distance = 70, AboveGround = 1.5f;
    Object& eye = scene.Add("Main camera");
    eye.tag = "MainCamera";
    const quat turn = Euler(Pitch, Yaw);
    eye.SetPose(Focus + turn * float3(0, 0, -Distance) + float3(0, AboveGround, 0), turn);
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 47;
    camera.farthest = 6000;  // up to the volcano
}

}  // namespace

std::vector<Asset> HomeDepotAssets() {
    AddBusTemplates();
    std::vector<std::string> models;
    for (const BusShape& bus : BusShapes())
        models.emplace_back(bus.id);
    std::vector<Asset> assets = BusAssets(models);
    for (Asset& plant : PlantAssets())
        assets.push_back(std::move(plant));
    for (const Sign& sign : Signs())
        assets.push_back(BoardAsset(sign));
    for (const Piece& piece : Pieces)
        assets.push_back(MeshAsset(piece.name, [&piece] { return Make(piece); }));
    assets.push_back(MeshAsset("Valley", [] {
        return MakeLand({.from = 100, .length = 600, .volcano = {1700, 2900}});
    }));
    return assets;
}

void BuildHomeDepot(Scene& scene) {
    CorvaSim::Ports.ModKeys = ModKeys;
    scene.Add("CorvaSim").Add<CorvaSimHost>();
    DepotBuilder{scene};
}
