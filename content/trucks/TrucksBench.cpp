#include "app/graphics/PlainMachine.h"
#include "content/buses/Buses.h"
#include "content/cargo/Cargo.h"
#include "content/people/People.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/cargo/CargoLoad.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/window/PictureCost.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/Ride.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();

// All seven bodies, their liveries and the cargo on a scene's worker threads: on the first start
// with the shade in their corners, later with what the first one kept.
void MakeAll(benchmark::State& state) {
    const bool first = state.range(0);
    static const std::vector<Asset> all = TruckAssets();
    Scenes::SetTable({{"Yard", "Yard", [](Scene&) {},
        [] {
            std::vector<Asset> again;
            for (const Asset& asset : all)
                again.push_back({asset.name, [&asset] {
                                     benchmark::DoNotOptimize(asset.make());
                                     return [] {};
                                 }});
            return again;
        }}});
    Files::SetDataFolder(Folder);
    Scenes::LoadNow("Yard");
    for (auto _ : state) {
        if (first) std::filesystem::remove_all(Folder);
        Files::SetDataFolder(Folder);
        Scenes::LoadNow("Yard");
    }
    std::filesystem::remove_all(Folder);
}
BENCHMARK(MakeAll)->ArgName("first")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->UseRealTime();

// One physics step of a truck on the road; the last one pulls a trailer.
void Step(benchmark::State& state) {
    AddTruckTemplates();
    World::AddScene("Plain", "", [](Scene& scene) { AddBox(scene, {0, -1, 0}, {9000, 2, 9000}); });
    auto& truck = DrivenTruck::Make(*Place(TruckTemplates()[state.range(0)]));
    truck.vehicle->throttle = 0.5f;
    truck.vehicle->steer = 0.2f;
    for (auto _ : state)
        World::Step(World::PhysicsStep);
    World::Clear();
}
BENCHMARK(Step)
    ->ArgName("truck")
    ->Arg(0)
    ->Arg(4)
    ->Arg(6)
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000);

void AddRoad(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Day();
    AddSun(scene)->area = {{-60, 0, -20}, {60, 12, 120}};
    Shape ground;
    ground.look = {.colour = palette::Asphalt, .roughness = 0.82f};
    ground.Sheet(40, 40, [](float u, float v) { return float3(u - 0.5f, 0, 0.5f - v) * 400.0f; });
    scene.Add("Ground")
        .Add<MeshRenderer>(Mesh::Make(std::move(ground.mesh)), Material::Shared("ground", "Ground"))
        .SetShadows(false, true);
}

// One truck as its driver follows it, and others 30 to 100 m down the road.
void BuildRoad(Scene& scene, int vehicles, const std::vector<std::string>& kinds, bool laden) {
    AddRoad(scene);
    for (int i = 0; i < vehicles; ++i) {
        Object& truck = *Place(kinds[(i + 2) % kinds.size()]);
        truck.SetPosition(i == 0 ? float3(0) : float3(i % 2 ? -5 : 5, 0, 25 + 7 * i));
        if (laden) truck.Add<CargoLoad>().PutOn(i % int(CargoKinds.size()), false);
    }
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose({-4, 3.6f, -11}, LookAlong({3, -1.6f, 14}));
    eye.Add<Camera>().fieldOfView = 55;
}

// Trucks are to cost no more than as many buses.
enum Kind { Empty, Laden, Buses };
const std::vector<std::string> BusTemplates{"Corva/Buses/exec"};

// `oneCore` is the part that no further core helps with: triangles and draws. `allCores` is shared
// by all of them: pixels.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Files::SetDataFolder(Folder);
    SetPlainMachine(int(state.range(0)));
    static int vehicles;
    static bool laden, buses;
    vehicles = int(state.range(1));
    laden = state.range(2) == Laden;
    buses = state.range(2) == Buses;
    Scenes::SetTable({{"Road", "Road",
        [](Scene& scene) {
            BuildRoad(scene, vehicles, buses ? BusTemplates : TruckTemplates(), laden);
        },
        [] {
            AddTruckTemplates();
            AddBusTemplates();
            AddCargoTemplates();
            std::vector<Asset> assets = buses ? BusAssets({"exec"}) : TruckAssets();
            std::ranges::move(CargoAssets(), std::back_inserter(assets));
            assets.push_back(Material::Grain());
            assets.push_back(SkyAsset("day"));
            return assets;
        }}});
    Scenes::LoadNow("Road");
    MeasurePictures(state, [] { World::Step(); });
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "vehicles", "kind"})
    ->ArgsProduct({{0, 2}, {0, 1, 11}, {Empty}})
    ->ArgsProduct({{0, 2}, {11}, {Laden, Buses}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// What a driver sees for hours: his cab and his hands, with an empty road before them.
void FromTheSeat(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Files::SetDataFolder(Folder);
    SetPlainMachine(int(state.range(0)));
    static std::string name;
    name = TruckTemplates()[state.range(1)];
    Scenes::SetTable({{"Road", "Road",
        [](Scene& scene) {
            AddRoad(scene);
            AddBox(scene, {0, -1, 0}, {400, 2, 400});
            auto& truck = DrivenTruck::Make(*Place(name));
            truck.AddEye(scene).mode = DriveCamera::Mode::Driver;
        },
        [] {
            AddTruckTemplates();
            AddPeopleTemplates();
            std::vector<Asset> assets = TruckAssets({name});
            std::ranges::move(PeopleAssets(), std::back_inserter(assets));
            assets.push_back(Material::Grain());
            assets.push_back(SkyAsset("day"));
            return assets;
        }}});
    Scenes::LoadNow("Road");
    MeasurePictures(state, [] { World::Step(); });
    World::Clear();
    Graphics::Close();
}
BENCHMARK(FromTheSeat)
    ->ArgNames({"tier", "truck"})
    ->ArgsProduct({{0, 2}, {0, 5}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
