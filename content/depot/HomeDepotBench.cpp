#include "bus_company/sim/CorvaSim.h"
#include "content/buses/BusShape.h"
#include "content/depot/HomeDepot.h"
#include "engine/base/Files.h"
#include "engine/base/Resources.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Graphics.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = std::filesystem::temp_directory_path() / "kelvane-depot-bench";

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

// At most 150 ms by day with the software renderer.
void Picture(benchmark::State& state) {
    if (!Graphics::Open({.width = 1280, .height = 720}))
        return state.SkipWithError("There is no display here");
    Files::SetDataFolder(Folder);
    Found(40);
    Scenes::SetTable({{"Play", "Play", BuildHomeDepot, HomeDepotAssets}});
    Scenes::LoadNow("Play");
    World::Step();
    CorvaSim::I->S.speed = 0;
    CorvaSim::I->S.minute = state.range(0) ? 900 : 240;  // since six in the morning
    World::Step();
    Graphics::Draw(Canvas::Quads());
    Graphics::Picture();  // the first one also compiles the shaders
    for (auto _ : state)
        benchmark::DoNotOptimize(Graphics::Picture());
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Picture)->ArgName("night")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
