#include "app/graphics/PlainMachine.h"
#include "content/trials/crossroads/Crossroads.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Graphics.h"
#include "engine/scenes/Scenes.h"
#include "engine/window/PictureCost.h"
#include "places/light/CarWashLighting.h"

#include <benchmark/benchmark.h>

namespace {

const std::string Folder = RunFolder();

void Open(int cars) {
    Random::Seed(1);
    Files::SetDataFolder(Folder);  // a player's own preferences may have no traffic
    Scenes::SetTable({{"Crossroads", "Crossroads", BuildCrossroads, CrossroadsAssets}});
    Scenes::LoadNow("Crossroads");
    // From here the far corner lies where new cars appear: they keep coming until the pool is
    // empty.
    FirstTagged("Player")->SetPosition({-70, 0, -70});
    for (TrafficPath* lane : FindAll<TrafficPath>())
        lane->spawnInterval = 1;
    for (int frame = 0; frame < 9000; ++frame)
        World::Step(1 / 30.0f);
    for (TrafficPath* lane : FindAll<TrafficPath>())
        lane->spawnInterval = INFINITY;
    auto& all = CarAIController::activeCars;
    while (int(all.size()) > cars)
        all[Random::Int(0, int(all.size()) - 1)]->DespawnTraffic();
}

// What the main thread has to do in a frame, thirty of them a second. All cars together may take
// 3 ms of it.
void Frame(benchmark::State& state) {
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    Open(int(state.range(0)));
    for (auto _ : state) {
        World::Step(1 / 30.0f);
        Graphics::Draw({});
    }
    state.counters["cars"] = double(CarAIController::activeCars.size());
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Frame)
    ->ArgName("cars")
    ->Arg(0)
    ->Arg(20)
    ->Arg(40)
    ->Arg(60)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(900);

// The crossing on the lowest tier, with and without its cars: `oneCore` is for triangles and draws,
// `allCores` for pixels, as in the depot's benchmark.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    SetPlainMachine(0);
    Open(int(state.range(0)));
    FindOne<CarWashLighting>()->Apply(state.range(1));
    World::Step();
    MeasurePictures(state, [] { World::Step(1 / 30.0f); });
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"cars", "night"})
    ->ArgsProduct({{0, 20, 60}, {0, 1}})
    ->Iterations(60)
    ->Unit(benchmark::kMillisecond);

}  // namespace
