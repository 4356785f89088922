#include "content/liveries/Liveries.h"

#include <benchmark/benchmark.h>

namespace {

// The mean of all thirty. A full one dresses a bus that the player stands before; the small ones do
// for those farther away.
void DrawOne(benchmark::State& state) {
    size_t i = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            DrawLivery(LiveryNames()[i++ % LiveryNames().size()], int(state.range(0))));
}
BENCHMARK(DrawOne)
    ->ArgName("width")
    ->Arg(2048)
    ->Arg(1024)
    ->Arg(512)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(60);

}  // namespace
