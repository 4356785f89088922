#include "content/buses/BusBody.h"
#include "content/buses/Buses.h"
#include "content/liveries/Liveries.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();

// Made anew for each load, as in a program that has just started.
std::vector<Asset> AllBuses() {
    std::vector<Asset> assets;
    for (const BusShape& bus : BusShapes()) {
        const auto make = [&bus] {
            benchmark::DoNotOptimize(MakeBus(bus));
            benchmark::DoNotOptimize(DrawLivery(bus.livery));
            return [] {};
        };
        assets.push_back({std::string(bus.id), make});
    }
    return assets;
}

// All ten bodies and their liveries on a scene's worker threads: on the first start with all the
// shade in their corners, later with what the first one kept.
void MakeAll(benchmark::State& state) {
    const bool first = state.range(0);
    Scenes::SetTable({{"Yard", "Yard", [](Scene&) {}, AllBuses}});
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

// What a scene's builder does for each bus that stands in it.
void PlaceOne(benchmark::State& state) {
    Files::SetDataFolder(Folder);
    Scenes::SetTable({{"Yard", "Yard", [](Scene&) {}, [] { return BusAssets({"exec"}); }}});
    Scenes::LoadNow("Yard");
    AddBusTemplates();
    for (auto _ : state)
        benchmark::DoNotOptimize(Place("Corva/Buses/exec"));
    World::Clear();
}
BENCHMARK(PlaceOne)->Unit(benchmark::kMicrosecond)->Iterations(200);

}  // namespace
