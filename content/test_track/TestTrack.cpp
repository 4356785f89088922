#include "content/test_track/TestTrack.h"

#include "bus_company/test_drive/TestTrack.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/test_track/Track.h"
#include "engine/base/Random.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sun.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "vehicles/driving/EngineSound.h"

namespace {

// The depot goes on below while somebody drives here. So far away neither sees the other.
constexpr float3 Offset{6000, 0, 6000};
constexpr size_t Start = 60, VillageFrom = 1010, VillageTo = 1210;  // metres along the track

Object& ShowGround(Scene& scene, const std::string& name, bool solid = true) {
    const Ref<Mesh> mesh = Mesh::Named(name);
    Object& object = scene.Add(name);
    object.Add<MeshRenderer>(mesh, Material::Shared("ground", "Ground")).SetShadows(false, true);
    if (solid) object.Add<MeshCollider>(mesh->Data().positions, mesh->Data().indices);
    return object;
}

void AddSolid(Scene& scene, float3 place, float heading, float3 size) {
    Object& object = scene.Add("Solid");
    object.SetPose(place + float3(0, size.y / 2, 0), Euler(0, heading));
    object.Add<BoxCollider>().size = size;
}

// A street so narrow that two buses pass with care.
struct Home {
    float3 place;
    float heading;
    House house;
};
std::vector<Home> Village() {
    constexpr uint32_t Walls[] = {0xF0E7D4, 0xE7D3B5, 0xD9E2DC, 0xF3DDC6, 0xCFE0D0};
    constexpr float FromMiddle = 10.5f, Apart = 17;
    std::vector<Home> homes;
    SeededRandom random(21);
    for (float at = VillageFrom; at < VillageTo; at += Apart) {
        const auto& line = Track::Line();
        const size_t i = size_t(at) % line.size();
        const float3 ahead = Unit(line[(i + 1) % line.size()] - line[i]);
        const float3 right = glm::cross(float3(0, 1, 0), ahead);
        for (const float side : {-1.0f, 1.0f}) {
            homes.push_back({line[i] + right * (side * FromMiddle) - float3(0, 0.5f, 0),
                glm::degrees(std::atan2(ahead.x, ahead.z)) - side * 90,
                {.width = random.Float(9, 13),
                    .depth = 7,
                    .storeys = random.Int(0, 2) ? 1 : 2,
                    .wall = Walls[random.Int(0, 4)],
                    .seed = uint32_t(random.Int(1, 9999))}});
        }
    }
    return homes;
}

MeshData MakeVillage() {
    Shape shape("Village");
    for (const Home& home : Village()) {
        const auto at = shape.Move(Shifted(home.place) * Turned(home.heading, {0, 1, 0}));
        AddHouse(shape, home.house);
    }
    for (float along = -36; along <= 36; along += 24) {
        const auto at = shape.Move(
            Shifted({Track::BaysWest - 1.5f, 0, along}) * Turned(90, {0, 1, 0}));
        AddLampPost(shape);
    }
    return std::move(shape.mesh);
}

void PlaceTrees(Scene& scene) {
    const auto& line = Track::Line();
    for (size_t i = 0; i < line.size(); i += 17) {
        if (i > VillageFrom - 20 && i < VillageTo + 20) continue;
        for (const int side : {-1, 1}) {
            const float away = 9 + 16 * Noise({float(i) * 1.7f, side * 5.0f});
            const float3 right = glm::cross(
                float3(0, 1, 0), Unit(line[(i + 1) % line.size()] - line[i]));
            const float3 place = line[i] + right * (side * away);
            if (glm::distance(line[Track::Nearest(place)], place) < 8.5f) continue;
            if (Track::FromBays({place.x, place.z}) < 4) continue;
            Object& tree = scene.Add("Tree");
            tree.SetPose(place + float3(0, -0.7f, 0), Euler(0, float(i) * 37));
            tree.Add<MeshRenderer>(Mesh::Named(i * 7 % 3 ? "Tree" : "Palm"),
                std::vector{
                    Material::Shared("leaf", "Leaves"), Material::Shared("solid", "Solid")});
            auto& trunk = tree.Add<BoxCollider>();
            trunk.centre = {0, 2, 0};
            trunk.size = {0.5f, 4, 0.5f};
        }
    }
}

MeshData MakeTree(bool palm) {
    Plants plants;
    plants.detail = 0.3f;
    palm ? plants.AddPalm(float3(0), 10, 3) : plants.AddShadeTree(float3(0), 8, 1);
    return WithParts(palm ? "Palm" : "Tree", {&plants.leaves, &plants.wood});
}

CarWashLighting& AddLight(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    lighting.nightSky.diffuse = 2.6f;
    lighting.daySky.intensity = 24'000;
    scene.Settings<SkySettings>() = lighting.daySky;
    lighting.sun = AddSun(scene);
    lighting.sun->castsShadow = true;
    lighting.sun->Owner().SetLocalRotation(Euler(38, 115));
    lighting.sun->colour = {1, 0.84f, 0.62f, 1};
    lighting.sun->intensity = 140'000;
    lighting.moon = AddSun(scene);
    lighting.moon->colour = {1, 0.9f, 0.84f, 1};
    lighting.moon->intensity = 260;
    lighting.moon->castsShadow = false;
    return lighting;
}

}  // namespace

std::vector<Asset> TestTrackAssets() {
    std::vector<Asset> assets{MeshAsset("Road", Track::MakeRoad), MeshAsset("Land", Track::MakeLand),
        MeshAsset("Hills", [] { return MakeLand({.from = 380}); }),
        MeshAsset("Village", MakeVillage), MeshAsset("Tree", [] { return MakeTree(false); }),
        MeshAsset("Palm", [] { return MakeTree(true); }), Material::Grain(), SkyAsset("day")};
    for (const EngineSound::Loop& loop : EngineSound::Loops)
        assets.push_back(SoundAsset(std::string(loop.sound)));
    return assets;
}

void BuildTestTrack(Scene& scene) {
    ShowGround(scene, "Road");
    ShowGround(scene, "Land");
    ShowGround(scene, "Hills", false).SetPosition({0, -30, 0});  // the land ends above them
    scene.Add("Village").Add<MeshRenderer>(
        Mesh::Named("Village"), Material::Shared("solid", "Solid"));
    for (const Home& home : Village())
        AddSolid(scene, home.place, home.heading, {home.house.width, 6, home.house.depth});
    PlaceTrees(scene);
    for (Object* root : scene.Roots())
        root->SetPosition(root->Position() + Offset);

    auto& track = scene.Add("Track").Add<TestTrack>();
    track.start = Track::Lane(Start) + Offset;
    track.startAhead = Track::Lane(Start + 4) - Track::Lane(Start);
    track.lighting = AddLight(scene);
}
