#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "games/Scenes.h"
#include "tests/traffic/TrafficWatch.h"
#include "tests/traffic/Wanderer.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = std::filesystem::temp_directory_path() / "kelvane-traffic-bench";

// So many minutes of driving, thirty frames a second. Touches, cars beside their lane and stuck
// ones should not happen at all; those that vanish were behind a player who stood, or far away.
void Drive(benchmark::State& state, const char* scene) {
    const bool withPlayer = state.range(2);
    Random::Seed(state.range(1));
    Files::SetDataFolder(Folder);  // a player's own preferences may have no traffic
    Scenes::SetTable(GameScenes());
    Scenes::LoadNow(scene);
    if (withPlayer) Wanderer::Begin();
    auto& watch = TrafficManager::Instance->Owner().Add<TrafficWatch>();
    for (auto _ : state) {
        for (int frame = 0; frame < state.range(0) * 60 * 30; ++frame)
            World::Step(1 / 30.0f);
    }
    state.counters["cars"] = watch.most;
    state.counters["km"] = watch.metres / 1000;
    state.counters["touches"] = watch.touches;
    state.counters["offLane"] = watch.offLane;
    state.counters["stuck"] = watch.stuck;
    state.counters["vanished"] = watch.vanished;
    state.counters["longestStand"] = watch.longestStand;
    World::Clear();
}
BENCHMARK_CAPTURE(Drive, Crossroads, "Crossroads")
    ->ArgNames({"minutes", "seed", "player"})
    ->ArgsProduct({{30}, {1, 2, 3}, {0, 1}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

}  // namespace
