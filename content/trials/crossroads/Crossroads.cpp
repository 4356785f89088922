/*
 * Builds a piece of country where streets cross, with houses, signals and traffic. The ways, arms,
 * lanes and heights come from the street plan, and paint, signals and traffic paths are all laid
 * out from these, so a change there moves them together. The asset list hands over the mesh makers
 * by name, with one row of houses for each side of the first two streets, and the builder looks
 * the meshes up by the same names. Day or night is applied only when the scene starts, after
 * everything has been placed.
 */
#include "content/trials/crossroads/Crossroads.h"

#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/town/traffic/Signals.h"
#include "content/town/traffic/Templates.h"
#include "content/trials/crossroads/StreetPlan.h"
#include "driving/town/traffic/TrafficManager.h"
#include "driving/town/traffic/TrafficPath.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/MeshCollider.h"
#include "engine/scenes/Scenes.h"
#include "places/Layers.h"
#include "places/light/SunAndMoon.h"

namespace {

using namespace street_plan;

// The 2 cm between asphalt and paint keep the two sheets from lying in one plane.
constexpr float RoadUp = 0.05f, PaintUp = 0.07f;  // above the land, which is coarser

// A sheet along a way, from so far to the right of its middle to so far.
void AddStrip(Shape& shape, const Way& way, float from, float to, float up, const Look& look) {
    shape.look = look;
    shape.Patch(Steps(int(way.size()) - 1), {0, 1}, [&](float u, float v) {
        // The sheet has one step for each piece of the way, so u times the last index is a whole
        // number but for rounding errors, and round brings back the exact point. Without it,
        // 2.9999 would be cut to 2.
        const size_t i = size_t(std::round(u * float(way.size() - 1)));
        const float3 place = way[i] + RightOf(way, i) * Blend(from, to, v) + float3(0, up, 0);
        return Spot{place, {0, 1, 0}, {place.x, place.z}};
    });
}

MeshData MakeStreets() {
    const Look asphalt{palette::Asphalt, 0.82f}, white{palette::RoadWhite, 0.7f};
    Shape shape("Streets");
    shape.look = asphalt;
    const float half = LanesEnd + 0.5f;
    // The square in the middle lies 1 cm lower than the strips, which therefore cover it where
    // they overlap.
    shape.Patch(Steps(6), Steps(6), [&](float u, float v) {
        const float2 place(half * (2 * u - 1), half * (2 * v - 1));
        return Spot{{place.x, RoadUp - 0.01f, place.y}, {0, 1, 0}, place};
    });
    for (const Way& way : Streets()) {
        // The third street is told by its address in the list, so the loop has to go by reference.
        // It is narrower, carries no paint and lies 1.5 cm lower, so that the wider streets stay
        // on top where they meet.
        const bool side = &way == &Streets()[2];
        const float wide = side ? 2.6f : HalfWidth;
        AddStrip(shape, way, -wide, wide, RoadUp - (side ? 0.015f : 0), asphalt);
        if (side) continue;
        for (const float edge : {-1.0f, 1.0f})
            AddStrip(shape, way, edge * (wide - 0.32f), edge * (wide - 0.2f), PaintUp, white);
        // Each dash fills half of one piece of the way, and the next begins two points on, so a
        // gap is three times as long as a dash in evenly spaced points. The first four points stay
        // bare.
        for (size_t i = 4; i + 2 < way.size(); i += 2)
            AddStrip(shape, {way[i], (way[i] + way[i + 1]) / 2.0f}, -0.07f, 0.07f, PaintUp, white);
    }
    // A line where one stops, and a zebra behind it.
    for (const float3 arm : Arms) {
        // Within this move z runs out along the arm, so the same numbers serve each of them.
        const auto at = shape.Move(Along(float3(0), arm));
        shape.look = white;
        const auto sheet = [&](float x, float z, float width, float length) {
            shape.Patch({0, 1}, {0, 1}, [&](float u, float v) {
                return Spot{{x + width * (u - 0.5f), PaintUp, z + length * (v - 0.5f)}, {0, 1, 0}};
            });
        };
        sheet(LaneMiddle, StopsAt, 3.3f, 0.4f);
        // Seven stripes, reaching from 4.1 to 1.1 m short of StopsAt on the side of the middle.
        // The line itself is 0.4 m deep, which leaves 0.9 m between the two.
        for (float x = -3; x <= 3; x += 1)
            sheet(x, StopsAt - 2.6f, 0.5f, 3);
    }
    return std::move(shape.mesh);
}

MeshData MakeCountry() {
    constexpr int Cells = 66;
    Shape land("Land");
    land.Patch(Steps(Cells), Steps(Cells), [&](float u, float v) {
        const float2 place = Reach * (2.0f * float2(u, v) - 1.0f);
        // The slope comes from the heights 1 m to either side, and the 2 is the distance between
        // those samples. Land that rises 0.1 for each metre of x gives (-0.2, 2, 0), which Unit
        // then shortens.
        const float3 normal = Unit({HeightAt(place - float2(1, 0)) - HeightAt(place + float2(1, 0)),
            2, HeightAt(place - float2(0, 1)) - HeightAt(place + float2(0, 1))});
        // Set anew for each spot, so the colour varies across the one sheet.
        land.look = {Varied(Mixed(palette::Lawn, 0xA9A35C, 0.6f * Noise(place / 40.0f)),
                         0.2f * (Noise(place / 14.0f) - 0.5f)),
            0.95f, 1};
        return Spot{{place.x, HeightAt(place), place.y}, normal, place};
    });
    return std::move(land.mesh);
}

// Measures to the points of the ways and not to the lines between them, so it relies on points
// that lie close together compared with the radius. The last test keeps the middle of the crossing
// free as well.
bool IsFree(float3 place, float radius) {
    for (const Way& way : Streets()) {
        for (const float3 each : way) {
            if (glm::distance(each, place) < radius) return false;
        }
    }
    return std::max(std::abs(place.x), std::abs(place.z)) > radius + 4;
}

// Houses, lamps and footpaths along one side of a street.
MeshData MakeRow(int street, float side) {
    constexpr uint32_t Walls[] = {0xF0E7D4, 0xE7D3B5, 0xD9E2DC, 0xF3DDC6, 0xCFE0D0, 0xE4C9C0};
    const Way& way = Streets()[street];
    Shape shape("Row");
    // Each row has its own fixed seed, from 7 for the left of street 0 to 10 for the right of
    // street 1, so it looks the same each time it is made. The order of the draws matters: one
    // more or one less changes all the houses after it.
    SeededRandom random(uint64_t(7 + street * 2 + (side > 0)));
    for (size_t i = 2; i + 3 < way.size(); i += 3) {
        const float width = random.Float(9, 13), depth = 8;
        const float3 out = RightOf(way, i) * side;
        const float3 place = way[i] + out * (HalfWidth + 2.8f + depth / 2);
        // A house stands HalfWidth + 6.8 from its own street and is asked to keep HalfWidth + 5.8,
        // so a straight street passes with 1 m to spare. Places near another street or in a tight
        // bend are skipped.
        if (!IsFree(place, HalfWidth + 1.8f + depth / 2)) continue;
        // Faces the street and is sunk 0.1 m, so that no gap shows under it where the land slopes.
        const auto at = shape.Move(
            Shifted({place.x, HeightAt({place.x, place.z}) - 0.1f, place.z}) *
            mat4(LookAlong(-out)));
        AddHouse(shape, {.width = width,
                            .depth = depth,
                            .storeys = random.Int(0, 2) ? 1 : 2,
                            .wall = Walls[random.Int(0, 5)],
                            .seed = uint32_t(random.Int(1, 9999))});
    }
    for (size_t i = 3; i + 3 < way.size(); i += 7) {
        const float3 out = RightOf(way, i) * side;
        const auto at = shape.Move(
            Shifted(way[i] + out * (HalfWidth + 0.8f)) * mat4(LookAlong(-out)));
        AddLampPost(shape);
    }
    for (size_t i = 0; i + 1 < way.size(); ++i) {
        // Both ends are moved out by the direction at their own point, so neighbouring pieces meet
        // in a bend.
        AddKerb(shape, way[i] + RightOf(way, i) * (side * (HalfWidth + 0.1f)),
            way[i + 1] + RightOf(way, i + 1) * (side * (HalfWidth + 0.1f)));
    }
    return std::move(shape.mesh);
}

// The asset list and the builder both take the name from here, which keeps them in step.
std::string RowName(int street, float side) {
    return "Row " + std::to_string(street) + (side > 0 ? " right" : " left");
}

MeshRenderer& Show(Object& parent, const std::string& mesh, const char* shader = "solid") {
    // One side is made a std::string because comparing two char pointers would compare addresses,
    // not text.
    return parent.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh),
        Material::Shared(shader, shader == std::string("solid") ? "Solid" : "Ground"));
}

void AddSignals(Scene& scene) {
    Object& set = scene.Add("Traffic lights");
    auto& manager = set.Add<TrafficLightManager>();
    manager.rhdSet = set.Add("Keep left");
    auto& signals = manager.rhdSet->Add<TrafficLightController>();
    for (const float3 arm : Arms) {
        const float3 right = glm::cross(float3(0, 1, 0), arm);
        // Stands at the line that MakeStreets paints, in the middle of the lane. For the arm (0,
        // 0, 1) the cross product gives (1, 0, 0) as its right.
        signals.lights.push_back(PlaceSignal(
            *manager.rhdSet, {arm * StopsAt + right * LaneMiddle, -arm, 2 * LaneMiddle}));
    }
}

void AddLanes(Scene& scene) {
    Object& root = scene.Add("Traffic");
    auto& manager = root.Add<TrafficManager>();
    manager.carCount = 4;
    std::vector<TrafficPath*> paths;
    for (const Lane& lane : Lanes()) {
        auto& path = root.Add(lane.name).Add<TrafficPath>();
        path.waypoints = lane.points;
        for (float3& point : path.waypoints)
            point.y += RoadUp;
        paths.push_back(&path);
    }
    // A second round, because a lane may lead into one that comes later in the list. The numbers
    // in next are places in Lanes(), which paths follows one for one.
    for (size_t i = 0; i < paths.size(); ++i) {
        for (const int next : Lanes()[i].next)
            paths[i]->nextPaths.push_back(paths[next]);
    }
}

void AddLight(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    lighting.daySky.intensity = 24'000;
    lighting.nightSky.diffuse = 2.6f;
    AddSunAndMoon(lighting, lighting.daySky, 260);
    // The sun is there only after AddSunAndMoon, so its direction is set afterwards.
    lighting.sun->Owner().SetLocalRotation(Euler(42, 200));
}

// Applies what the preferences say once all lamps are there to hear of it.
class Evening : public Component {
public:
    void OnStart() override {
        FindOne<CarWashLighting>()->Apply(Preferences::GetInt("Night") != 0);
    }
};

}  // namespace

std::vector<Asset> CrossroadsAssets() {
    AddTrafficTemplates();
    std::vector<Asset> assets = TrafficTemplateAssets();
    assets.push_back(MeshAsset("Streets", MakeStreets));
    assets.push_back(MeshAsset("Land", MakeCountry));
    // Begins 10 m inside the edge of Land, so that no gap opens between the two.
    assets.push_back(MeshAsset("Hills", [] { return MakeLand({.from = Reach - 10}); }));
    for (int street = 0; street < 2; ++street) {
        // Street and side are captured by value, because the mesh may be made after these loops
        // are over.
        for (const float side : {-1.0f, 1.0f})
            assets.push_back(
                MeshAsset(RowName(street, side), [=] { return MakeRow(street, side); }));
    }
    std::ranges::move(SignalAssets(), std::back_inserter(assets));
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("day"));
    assets.push_back(SkyAsset("night"));
    return assets;
}

void BuildCrossroads(Scene& scene) {
    for (const char* name : {"Streets", "Land"}) {
        Object& object = scene.Add(name);
        object.SetLayer(name == std::string("Land") ? Layers::Terrain : Layers::Road);
        const Ref<Mesh> mesh = Mesh::Named(name);
        object.Add<MeshRenderer>(mesh, Material::Shared("ground", "Ground"))
            .SetShadows(false, true);
        // The collider takes the points of the drawn mesh, so what drives on it meets the ground
        // that is seen.
        object.Add<MeshCollider>(mesh->Data().positions, mesh->Data().indices);
    }
    Object& rows = scene.Add("Rows");
    for (int street = 0; street < 2; ++street) {
        for (const float side : {-1.0f, 1.0f})
            Show(rows, RowName(street, side));
    }
    Show(rows, "Hills", "ground").SetShadows(false, false);
    AddSignals(scene);
    AddLanes(scene);
    AddLight(scene);
    scene.Add("Evening").Add<Evening>();

    Object& player = scene.Add("Player");
    player.tag = "Player";
    player.SetPosition({-30, 0, 30});
    Object& eye = scene.Add("Main camera");
    eye.tag = "MainCamera";
    // Looks from here at (0, 1, 0), just above the middle of the crossing.
    eye.SetPose({-22, 7, 26}, LookAlong({22, -6, -26}));
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 42;
    camera.farthest = 6000;
}
