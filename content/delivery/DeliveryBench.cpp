#include "app/graphics/PlainMachine.h"
#include "content/delivery/Delivery.h"
#include "content/town/Plots.h"
#include "driving/delivery/GameManager.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/RunFolder.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"

#include <benchmark/benchmark.h>

#include <ctime>

namespace {

// A truck stands near the avenue, in the middle of the town, and is to fetch something there.
void Open(int traffic, float hour = 9) {
    Files::SetDataFolder(RunFolder());
    Random::Seed(1);
    const auto number = [](std::string_view name) {
        return int(
            std::ranges::find(CargoPlaces(), name, &CargoPlace::name) - CargoPlaces().begin());
    };
    Preferences::SetFloat("StartTimeSetting", hour);
    Preferences::SetInt("VehicleID", 2);
    Preferences::SetInt("Route_StartIndex", number("Toko Elektronik Sinar Baru"));
    Preferences::SetInt("Job_PickupIndex", number("Toko Elektronik Sinar Baru"));
    Preferences::SetInt("Route_FinishIndex", number("Pasar Melati"));
    Preferences::SetInt("Route_PotentialIncome", 50'000);
    Preferences::SetText("GameType", traffic ? "Offline" : "Online");
    Scenes::SetTable({{"Play", "Play", BuildDelivery, DeliveryAssets}});
    Scenes::LoadNow("Play");
}

double MainThreadMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

// What the main thread works in a frame, thirty of them a second, while cars drive past.
void Frame(benchmark::State& state) {
    constexpr float Step = 1 / 30.0f;
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    Open(int(state.range(0)));
    for (int frame = 0; frame < 900; ++frame) {
        World::Step(Step);
        Graphics::Draw(Canvas::Quads());
    }
    double worked = 0, most = 0;
    for (auto _ : state) {
        const double before = MainThreadMs();
        World::Step(Step);
        Graphics::Draw(Canvas::Quads());
        const double ms = MainThreadMs() - before;
        worked += ms;
        most = std::max(most, ms);
    }
    state.counters["ms"] = worked / double(state.iterations());
    state.counters["most"] = most;
    state.counters["cars"] = double(CarAIController::activeCars.size());
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Frame)->ArgName("traffic")->Arg(0)->Arg(1)->Iterations(1800)->Unit(
    benchmark::kMillisecond);

// On eight idle cores a picture takes `oneCore` and an eighth of `allCores`: 33 ms at most on the
// lowest tier.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    SetPlainMachine(int(state.range(0)));
    Open(int(state.range(2)), state.range(1) ? 21 : 9);
    SetPlainMachine(int(state.range(0)));  // again: without a card the scene has chosen Low
    for (int frame = 0; frame < 300; ++frame)
        World::Step(1 / 30.0f);
    if (!state.range(3)) FindOne<GameManager>()->controlPanel->SetActive(false);
    World::Step();
    MeasurePictures(state);
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "night", "traffic", "screen"})
    ->ArgsProduct({{0}, {0}, {0, 1}, {0, 1}})
    ->Args({0, 1, 1, 1})
    ->Args({1, 0, 1, 1})
    ->Args({2, 0, 1, 1})
    ->Iterations(40)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
