#include "app/localisation/Localization.h"
#include "engine/canvas/Kit.h"
#include "engine/scenes/Scenes.h"

#include <benchmark/benchmark.h>

namespace {

// So many texts that nobody writes to. With a translator for each, a frame may take 0.2 ms more.
void IdleTexts(benchmark::State& state) {
    Box& screen = *Canvas::Make("Screen").Get<Box>();
    for (int i = 0; i < 5'000; ++i)
        AddText(screen, "Bus " + std::to_string(i));
    if (state.range(0)) Localization::AttachAll();
    World::Step();
    for (auto _ : state)
        World::Step();
    World::Clear();
}
BENCHMARK(IdleTexts)->ArgName("translated")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
