#include "content/town/TownScene.h"

#include "content/town/Billboards.h"
#include "content/town/Blocks.h"
#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/Roads.h"
#include "content/town/Skyline.h"
#include "content/town/houses/Signs.h"
#include "driving/town/scenery/ChunkActivator.h"
#include "driving/town/scenery/DetailCuller.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "places/Layers.h"
#include "places/light/NearShadows.h"
#include "places/light/SunAndMoon.h"

namespace {

constexpr int Lands = LandParts.x * LandParts.y, Roads = RoadSquares.x * RoadSquares.y;
constexpr const char* DrivenOn = ", driven on";

// Drawn after what stands on it, so that what is covered costs nothing.
void ShowGround(Object& parent, const std::string& name, int layer, int drawOrder = 2600) {
    const Ref<Mesh> mesh = Mesh::Named(Regions::NameOf(name));
    if (!mesh || mesh->Data().indices.empty()) return;
    Object& object = parent.Add(name);
    object.SetLayer(layer);
    object
        .Add<MeshRenderer>(
            mesh, Material::Shared("ground", "Ground " + std::to_string(drawOrder), drawOrder))
        .SetShadows(false, layer != Layers::Default);
    const Ref<Mesh> driven = Mesh::Named(Regions::NameOf(name) + DrivenOn);
    const MeshData& solid = (driven ? driven : mesh)->Data();
    if (layer != Layers::Default) object.Add<MeshCollider>(solid.positions, solid.indices);
}

CarWashLighting& AddLight(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    LightSignsByNight(lighting.Owner());
    lighting.daySky.intensity = 26'000;
    lighting.nightSky.diffuse = 2.2f;
    AddSunAndMoon(lighting, lighting.daySky, 240);
    lighting.sun->Owner().SetLocalRotation(
        Euler(41, 228));  // no wall along the streets is lit flat
    lighting.sun->colour = {1, 0.86f, 0.66f, 1};
    lighting.sun->intensity = 135'000;
    return lighting;
}

// The land lies lower than the paving of a yard, and the footpath a little higher. Wheels would
// stop at such a step.
void AddYard(Object& parent, const CargoPlace& place) {
    constexpr float Paving = 0.04f, Footpath = 0.09f, Slope = 3, Thick = 1;
    Object& yard = parent.Add("Yard");
    yard.SetPose(float3(place.yard[3]), glm::quat_cast(place.yard));
    const auto add = [&](float front, float back, float frontUp, float backUp) {
        Object& ground = yard.Add("Ground");
        ground.SetLayer(Layers::Terrain);
        const float3 from{0, frontUp, front}, to{0, backUp, back};
        ground.SetLocalPosition((from + to) / 2.0f);
        ground.SetLocalRotation(LookAlong(from - to));
        auto& box = ground.Add<BoxCollider>();
        box.centre = {0, -Thick / 2, 0};
        box.size = {place.size.x, Thick, glm::distance(from, to)};
    };
    add(0, -Slope, Footpath, Paving);
    add(-Slope, -place.size.y, Paving, Paving);
}

// Where cargo is fetched and brought: the truck's place in the yard, and that on the street.
void AddSpawnPoints(Scene& scene) {
    Object& all = scene.Add("SpawnPoints");
    for (const CargoPlace& place : CargoPlaces()) {
        Object& point = all.Add("SpawnPoint " + std::string(place.name));
        point.SetPose(place.gate, Euler(0, place.gateHeading));
        Object& bay = point.Add("Bay");
        bay.SetPose(place.bay, Euler(0, place.heading));
        AddYard(point, place);
    }
}

}  // namespace

std::vector<Asset> TownAssets() {
    std::vector<Asset> assets = BlockAssets();  // the longest first
    const auto add = [&](const std::string& name, auto make) {
        assets.push_back(MeshAsset(Regions::NameOf(name), make));
    };
    for (int part = 0; part < Lands; ++part)
        add("Land " + std::to_string(part), [=] { return MakeLand(part); });
    for (int part = 0; part < Roads; ++part) {
        add("Road " + std::to_string(part), [=] { return MakeRoads(part); });
        add("Road " + std::to_string(part) + DrivenOn, [=] { return MakeRoadsToDriveOn(part); });
    }
    for (int part = 0; part < HillParts; ++part)
        add("Hills " + std::to_string(part), [=] { return MakeHills(part); });
    std::ranges::move(SkylineAssets(), std::back_inserter(assets));
    add("River", MakeRiver);
    add("Railway", MakeRailway);
    assets.push_back(BillboardAsset());
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("day"));
    assets.push_back(SignsAsset());
    return assets;
}

CarWashLighting& BuildTown(Scene& scene) {
    CarWashLighting& lighting = AddLight(scene);
    Object& ground = scene.Add("Ground");
    for (int part = 0; part < Roads; ++part)
        ShowGround(ground, "Road " + std::to_string(part), Layers::Road);
    ShowGround(ground, "River", Layers::Terrain, 2610);
    ShowGround(ground, "Railway", Layers::Terrain, 2610);
    for (int part = 0; part < Lands; ++part)
        ShowGround(ground, "Land " + std::to_string(part), Layers::Terrain, 2620);
    for (Object* each : ground.Children())
        if (each->name.starts_with("Land")) each->tag = "Mud";  // who leaves the road digs it up
    for (int part = 0; part < HillParts; ++part)
        ShowGround(ground, "Hills " + std::to_string(part), Layers::Default, 2630);
    Object& content = scene.Add("Content");
    lighting.nightOnly = content.Add("Night");
    Object& town = content.Add("Town");
    PlaceBlocks(town, *lighting.nightOnly);
    PlaceSkyline(scene.Add("Far"), town);
    ShowBillboards(scene);
    AddSpawnPoints(scene);
    Object& scenery = scene.Add("Scenery");
    scenery.Add<ChunkActivator>().maxTogglePerFrame = 1;  // each has the houses of 125 m
    scenery.Add<DetailCuller>();
    scenery.Add<NearShadows>();
    lighting.Apply(false);
    return lighting;
}
