#include "app/graphics/PlainMachine.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/forecourt/CarWashCameraManager.h"
#include "content/car_wash/AutoWash.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/RunFolder.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"
#include "places/light/CarWashLighting.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int Customers = 12;

// With customers in all bays and in the queue.
void Open(int tier, bool night) {
    Files::SetDataFolder(RunFolder());
    SetPlainMachine(tier);
    Random::Seed(3);
    // All that can be built, and room for a long queue.
    Preferences::SetText(CarWashSaveManager::Key,
        R"({"businessName":"BENCH","upgrades":[0,0,0,5],"assets":[1,1,1,1,1,1,1,1,1,1]})");
    Scenes::SetTable({{"AutoWash", "AutoWash", BuildAutoWash, AutoWashAssets}});
    Scenes::LoadNow("AutoWash");
    World::Step();
    auto& game = *FindOne<CarWashGameManager>();
    game.baseSpawnInterval = 24;  // more than the machines can wash
    game.ApplyUpgrades();
    const auto count = [] { return int(CustomerVehicleController::Active.size()); };
    for (int frame = 0; count() != Customers && frame < 30 * 1200; ++frame)
        World::Step(1 / 30.0f);
    FindOne<CarWashLighting>()->Apply(night);
    World::Step();
}

// Close to a car while foam rains on it.
void LookAtFoam() {
    auto& view = *FindOne<CarWashCameraManager>();
    view.SetMode(CarWashCameraManager::Mode::Wash);
    const auto foams = [&] {
        return view.sequence->State == WashSequenceController::MachineState::Foam &&
               view.sequence->StepProgress > 0.5f;
    };
    for (int frame = 0; !foams() && frame < 30 * 600; ++frame)
        World::Step(1 / 30.0f);
}

// The main thread's part of a frame.
void Frame(benchmark::State& state) {
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    Open(2, false);
    for (auto _ : state) {
        World::Step(1 / 60.0f);
        Graphics::Draw(Canvas::Quads());
    }
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Frame)->Unit(benchmark::kMillisecond)->Iterations(1800);

// As for the bus company's depot: work for one picture, on one core and on all of them.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Open(int(state.range(0)), bool(state.range(1)));
    if (state.range(2)) LookAtFoam();
    MeasurePictures(state, [] { World::Step(0); });  // photos that were asked for are taken
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "night", "close"})
    ->ArgsProduct({{0, 1, 2}, {0, 1}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
