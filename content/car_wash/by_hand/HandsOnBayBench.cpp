#include "app/graphics/PlainMachine.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"

#include <benchmark/benchmark.h>

namespace {

// Until he scrubs: then his hands feel the car in each frame.
void Open(int tier) {
    constexpr int Scrubs = 150 * 30;
    Files::SetDataFolder(RunFolder());
    SetPlainMachine(tier);
    Scenes::SetTable({{"HandsOnBay", "HandsOnBay", BuildHandsOnBay, HandsOnBayAloneAssets}});
    Scenes::LoadNow("HandsOnBay");
    for (int frame = 0; frame < Scrubs; ++frame)
        World::Step(1 / 30.0f);
}

// The main thread's part of a frame.
void Frame(benchmark::State& state) {
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    Open(0);
    for (auto _ : state) {
        World::Step(1 / 60.0f);
        Graphics::Draw({});
    }
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Frame)->Unit(benchmark::kMillisecond)->Iterations(1800);

// Work for one picture, on one core and on all of them.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Open(int(state.range(0)));
    MeasurePictures(state, [] { World::Step(1 / 60.0f); });
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)->ArgName("tier")->Arg(0)->Arg(2)->Unit(benchmark::kMillisecond)->Iterations(40);

}  // namespace
