#include "app/graphics/PlainMachine.h"
#include "bus_company/sim/CorvaSim.h"
#include "content/buses/BusShape.h"
#include "content/depot/HomeDepot.h"
#include "engine/base/Files.h"
#include "engine/base/Resources.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"
#include "places/weather/CorvaRain.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();

// Made anew for each load, as in a program that has just started.
std::vector<Asset> MadeAgain() {
    static const std::vector<Asset> all = HomeDepotAssets();
    std::vector<Asset> assets;
    for (const Asset& asset : all) {
        assets.push_back({asset.name, [&asset] {
                              benchmark::DoNotOptimize(asset.make());
                              return [] {};
                          }});
    }
    return assets;
}

// All ten buses, their liveries and the whole depot on a scene's worker threads: at most 3 s on the
// first start, and 0.5 s later, with the shade that the first one kept.
void MakeAll(benchmark::State& state) {
    const bool first = state.range(0);
    Scenes::SetTable({{"Made", "Made", [](Scene&) {}, MadeAgain}});
    Files::SetDataFolder(Folder);
    if (!first) Scenes::LoadNow("Made");
    for (auto _ : state) {
        if (first) std::filesystem::remove_all(Folder);
        Files::SetDataFolder(Folder);
        Scenes::LoadNow("Made");
    }
    std::filesystem::remove_all(Folder);
}
BENCHMARK(MakeAll)->ArgName("first")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->UseRealTime();

// A company with some of every model, and room for all of them.
void Found(int buses) {
    CorvaData catalogue;
    catalogue.garageCapacity.assign(5, buses);
    for (const BusShape& bus : BusShapes())
        catalogue.busModels.push_back({.id = std::string(bus.id)});
    Resources::Replace("Corva/CorvaData", ToJson(catalogue));
    CorvaData::Forget();

    CorvaSim sim;
    sim.NewGame("PO Melati", true, 0, "sby");
    sim.S.garageLevel = 4;
    for (int i = 0; i < buses; ++i) {
        const BusShape& shape = BusShapes()[i % BusShapes().size()];
        sim.S.buses.Add({.uid = sim.S.nextUid++, .model = std::string(shape.id), .slot = i});
    }
    sim.Quit();  // saves
}

struct Yard {
    int tier;
    bool night;
    int buses;
    bool rain;
};

void OpenYard(const Yard& yard) {
    Files::SetDataFolder(Folder);
    SetPlainMachine(yard.tier);
    Found(yard.buses);
    Scenes::SetTable({{"Play", "Play", BuildHomeDepot, HomeDepotAssets}});
    Scenes::LoadNow("Play");
    World::Step();
    CorvaSim::I->S.speed = 0;
    CorvaSim::I->S.minute = yard.night ? 900 : 240;  // since six in the morning
    CorvaRain::SetForce(yard.rain);
    for (int frame = 0; frame < 120; ++frame)
        World::Step();  // until the first drops are down
}

// The main thread's part of a frame. Rain may take 0.5 ms of it; the buses are soaked meanwhile.
void Frame(benchmark::State& state) {
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    OpenYard({2, false, 40, bool(state.range(0))});
    for (auto _ : state) {
        World::Step(1 / 60.0f);
        Graphics::Draw({});
    }
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Frame)->ArgName("rain")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(600);

// Every feature that is seen in the yard keeps to this: on the lowest tier, drawn by eight
// processor cores, 33 ms by day and at night with 40 buses, and hardly more in the rain. `oneCore`
// is the part that no further core helps with: triangles and draws. `allCores` is shared by all of
// them: pixels.
//
// The README beside this has the figures for each tier: write yours there. What is counted in
// DetailLevels shares the triangles that Quality.cpp allows, so one thing more makes the others
// coarser. Without that limit 40 buses would cost 43 ms of one core on the lowest tier, and 135 of
// all.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    OpenYard(
        {int(state.range(0)), bool(state.range(1)), int(state.range(2)), bool(state.range(3))});
    MeasurePictures(state);
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "night", "buses", "rain"})
    ->ArgsProduct({{0, 1, 2}, {0, 1}, {0, 10, 40}, {0}})
    ->ArgsProduct({{0, 1, 2}, {0, 1}, {40}, {1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
