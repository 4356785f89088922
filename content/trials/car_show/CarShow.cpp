/*
 * Makes the meshes of a walled court with houses, lamps and plants, then fills a scene with them,
 * with light and with washable cars. The asset list hands over each mesh maker under a name, and
 * the builder finds the mesh by that same name, so the two have to agree. Cars are set down by
 * PlaceCar; where dirt is wanted, Soil gives them a controller for it, and the stages send brushes
 * along that in bands. The eye carries a HandJet, through which the viewer washes the cars by
 * hand.
 */
#include "content/trials/car_show/CarShow.h"

#include "car_wash/dirt/VehicleDirtController.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/cars/Cars.h"
#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/shapes/Shade.h"
#include "content/trials/car_show/HandJet.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ReflectionProbe.h"
#include "places/light/SunAndMoon.h"

namespace {

using Brush = VehicleDirtController::Brush;

constexpr float Half = 26;  // of the court

// The court is one flat sheet: u and v from 0 to 1 become -26 to 26 metres, in 80 cells of 0.65 m
// each way.
MeshData MakeCourt() {
    Shape shape("Court");
    shape.look = {palette::Paving, 0.85f};
    shape.Patch(Steps(80), Steps(80), [](float u, float v) {
        const float2 at = (float2(u, v) * 2.0f - 1.0f) * Half;
        return Spot{{at.x, 0, at.y}, {0, 1, 0}, at};
    });
    return std::move(shape.mesh);
}

// Walls close three sides. The fourth, towards positive z, stays open because the eye stands
// there.
MeshData MakeSurroundings() {
    Shape shape("Surroundings");
    AddBoundaryWall(shape, {-22, 0, -12}, {22, 0, -12});
    AddBoundaryWall(shape, {22, 0, -12}, {22, 0, 20});
    AddBoundaryWall(shape, {-22, 0, -12}, {-22, 0, 20});
    int seed = 3;
    for (float x : {-17.0f, -4.0f, 10.0f}) {
        // The shift belongs to this variable and ends with it, so each house starts again from the
        // shape's own origin. The seeds 3, 4 and 5 give two, one and two storeys.
        const auto moved = shape.Move(Shifted({x, 0, -19}));
        AddHouse(
            shape, {.width = 10.5f, .depth = 7, .storeys = seed % 2 + 1, .seed = uint32_t(seed)});
        ++seed;
    }
    for (float x : {-9.0f, 9.0f}) {
        const auto moved = shape.Move(Shifted({x, 0, -10.5f}));
        AddLampPost(shape);
    }
    return std::move(shape.mesh);
}

// The shade trees stand behind the back wall at z -12, by turns at -14 and -16, and the palms
// outside the wall at x -22. The shrubs line the inner side of the back wall, from x -19.5 to
// 19.5.
Plants Grow() {
    Plants plants;
    for (int i = 0; i < 7; ++i)
        plants.AddShadeTree({-20.0f + i * 6.6f, 0, -14.0f - i % 2 * 2}, 6 + i % 3, 5 + i);
    for (int i = 0; i < 5; ++i)
        plants.AddPalm({-24.0f, 0, -8.0f + i * 6}, 7 + i % 3, 9 + i);
    for (int i = 0; i < 14; ++i)
        plants.AddShrub({-19.5f + i * 3, 0, -11.3f}, {1.3f, 0.8f, 0.6f}, 20 + i);
    return plants;
}

// Darkens a mesh by what stands around it. The court needs the walls and houses added first, or
// nothing would shade it; any other mesh gets a plain ground as large as the court. The bake is
// kept under the mesh's name, so two meshes must not share one.
MeshData Shaded(MeshData mesh, float reach) {
    Shade shade;
    shade.Add(mesh);
    if (mesh.name == "Court")
        shade.Add(MakeSurroundings());
    else
        shade.AddGround(Half, Half);
    shade.BakeOnce("show_" + mesh.name, {&mesh, 1}, {.reach = reach, .rays = 16, .least = 0.3f});
    return mesh;
}

// The argument "towards" is a direction, not a point to aim at.
void AddSpot(Object& parent, float3 place, float3 towards, float lumens, float reach) {
    Object& object = parent.Add("Light");
    object.SetPosition(place);
    object.SetRotation(LookAlong(towards));
    auto& light = object.Add<Light>();
    light.colour = {1, 0.78f, 0.5f, 1};
    light.intensity = lumens;
    light.innerAngle = 50;
    light.outerAngle = 125;
    light.reach = reach;
}

void AddLightTo(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    AddSunAndMoon(lighting, lighting.nightSky, 200);
    lighting.moon->colour = {0.55f, 0.68f, 1, 1};
    lighting.moon->castsShadow = true;
    lighting.sun->area = lighting.moon->area = {{-24, 0, -20}, {24, 8, 22}};
    lighting.nightOnly = scene.Add("Night");
    // These x and z match the lamp posts in MakeSurroundings, with the light moved out by the
    // reach of the arm. Whoever moves the posts has to move these too.
    for (float x : {-9.0f, 9.0f})
        AddSpot(
            *lighting.nightOnly, {x, LampHeight, -10.5f + LampReach}, {0, -1, 0.25f}, 90'000, 22);
    for (float x : {-10.0f, 0.0f, 10.0f})
        AddSpot(*lighting.nightOnly, {x, 6.5f, 9}, {0, -0.8f, -0.6f}, 160'000, 24);
    // Comes last, since the sun, the moon and the lamps for the night have to exist before day or
    // night is applied.
    lighting.Apply(Preferences::GetInt("car_show_night") == 1);
}

Object& PlaceCar(Scene& scene, const std::string& name, int model, float3 place, float heading) {
    constexpr int InARow = 7;  // of the same models comes the next one in another colour
    // The colour changes after each seven cars: number 16 gets 16 / 7 = 2. Place and heading go to
    // the parent, which leaves the car's own pose inside it alone.
    Object& car = PlaceWashableCar(scene.Add(name), model % CarModels(), model / InARow % 3);
    car.Parent()->SetPosition(place);
    car.Parent()->SetRotation(Euler(0, heading));
    return car;
}

VehicleDirtController& Soil(Object& car, int seed, int type = VehicleDirtController::Lumpur) {
    auto& dirt = car.Add<VehicleDirtController>();
    dirt.dirtiness = 0.95f;
    // Setup has to come before the dirt is laid on. The controller is returned so that callers can
    // change the car further.
    dirt.Setup();
    dirt.ResetDirt(dirt.dirtiness, seed);
    dirt.ApplyDirtType(type, seed, 3);
    return dirt;
}

// What one and the same car looks like on its way through a wash. Each brush goes along it, from
// the tail to the nose.
struct Stage {
    // A pass covers z from "from" up to "to", in metres along the car. {Foam, -0.4f} leaves the
    // tail without foam, and {Dry, -3, -0.4f} dries nothing but the tail.
    struct Pass {
        Brush brush;
        float from = -3, to = 3;
    };
    std::vector<Pass> passes;
    bool spotsHit = false;
};

void PlaceStages(Scene& scene) {
    constexpr int Hatchback = 1;
    // From first to last: untouched, pre-washed with foam on the front part, washed but dried only
    // at the tail, and finished with polish.
    const Stage stages[] = {
        {},
        {{{Brush::PreWash}, {Brush::Foam, -0.4f}}},
        {{{Brush::Foam}, {Brush::Scrub}, {Brush::Scrub}, {Brush::Rinse}, {Brush::Dry, -3, -0.4f}},
            true},
        {{{Brush::Foam}, {Brush::Scrub}, {Brush::Scrub}, {Brush::Rinse}, {Brush::Dry},
             {Brush::Polish}},
            true},
    };
    float x = 5;
    for (const Stage& stage : stages) {
        const std::string name = "Stage " + std::to_string(&stage - stages);
        // Every stage gets the same model and the same seed, so the cars differ by their washing
        // alone. They stand at x 5, 1.65, -1.7 and -5.05, each a little nearer to the eye.
        auto& dirt = Soil(PlaceCar(scene, name, Hatchback, {x, 0, (5 - x) * 0.08f}, 42), 4);
        for (int spot = 0; stage.spotsHit && spot < int(dirt.spots.size()); ++spot) {
            while (!dirt.spots[spot].Cleaned())
                dirt.HitSpot(spot);
        }
        // Bands 0.35 wide at steps of 0.1 overlap, so no stripe is left out between them.
        for (const Stage::Pass& pass : stage.passes)
            for (float z = pass.from; z < pass.to; z += 0.1f)
                dirt.ApplyBand(pass.brush, z, 0.35f, 1);
        x -= 3.35f;
    }
}

// The paint of the buses, to compare with.
void Varnish(Object& car) {
    for (const char* part : {"Body", "Far"}) {
        auto& renderer = *car.Child(part)->Get<MeshRenderer>();
        for (int slot : {0, 1})
            renderer.SetMaterial(slot, Material::Shared("paint", "Varnish"));
    }
}

void PlaceCars(Scene& scene) {
    // The preference is cast straight to this list, so the order of the names is the meaning of
    // the numbers.
    enum Show { Stages, Models, Dirty, Varnished, Plain, Types };
    const auto show = Show(Preferences::GetInt("car_show"));
    if (show == Stages) return PlaceStages(scene);

    const int count = show == Models  ? CarModels()
                      : show == Types ? 4
                                      : 20,
              row = show == Models || show == Types ? 4 : 7;
    for (int i = 0; i < count; ++i) {
        const float3 place{(i % row - (row - 1) / 2.0f) * 3.4f, 0, i / row * -6.0f + 3.5f};
        Object& car = PlaceCar(scene, "Car " + std::to_string(i), i, place, 20);
        // Soiled first and then reset to no dirt, so that the clean models carry a controller too
        // and can be washed.
        if (show == Models) Soil(car, i).ResetDirt(0, i);
        if (show == Dirty) Soil(car, i);
        if (show == Types) Soil(car, i, i);
        if (show == Varnished) Varnish(car);
    }
}

}  // namespace

std::vector<Asset> CarShowAssets() {
    std::vector<Asset> assets = CarAssets();
    assets.push_back(MeshAsset("Court", [] { return Shaded(MakeCourt(), 3); }));
    assets.push_back(MeshAsset("Surroundings", [] { return Shaded(MakeSurroundings(), 3); }));
    assets.push_back(MeshAsset("Land", [] { return MakeLand({.from = 60}); }));
    assets.push_back(MeshAsset("Greenery", [] {
        Plants plants = Grow();
        return WithParts("Greenery", {&plants.leaves, &plants.wood});
    }));
    assets.push_back(Material::Grain());
    assets.push_back(VehicleDirtController::Splashes());
    assets.push_back(SkyAsset("day"));
    return assets;
}

void BuildCarShow(Scene& scene) {
    const Ref<Material> solid = Material::Shared("solid", "Solid"),
                        ground = Material::Shared("ground", "Ground", 2500);
    scene.Add("Court").Add<MeshRenderer>(Mesh::Named("Court"), ground).SetShadows(false, true);
    Object& land = scene.Add("Land");
    land.Add<MeshRenderer>(Mesh::Named("Land"), ground).SetShadows(false, false);
    land.SetPosition({0, -0.2f, 0});
    scene.Add("Surroundings").Add<MeshRenderer>(Mesh::Named("Surroundings"), solid);
    // The materials follow the order in which WithParts joined the mesh, leaves before wood.
    scene.Add("Greenery")
        .Add<MeshRenderer>(
            Mesh::Named("Greenery"), std::vector{Material::Shared("leaf", "Leaves"), solid});
    AddLightTo(scene);
    scene.Add("Probe").Add<ReflectionProbe>().Owner().SetPosition({0, 2.5f, 7});
    PlaceCars(scene);

    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    // HandJet starts from its own numbers: 18 away at a pitch of 8 is 1.5 + 18 * sin 8 = 4.0 up
    // and 17.8 back. That is close to this place, so the first turn of the view hardly shifts the
    // eye.
    eye.SetPosition({0, 4, 18});
    eye.SetRotation(LookAlong(float3(0, 2.1f, 0) - eye.Position()));
    eye.Add<Camera>().fieldOfView = 24;
    eye.Add<HandJet>();
}
