#include "app/graphics/PlainMachine.h"
#include "content/train_line/TrainLine.h"
#include "content/trains/Trains.h"
#include "driving/train/WagonController.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/RunFolder.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Graphics.h"
#include "engine/objects/World.h"
#include "engine/window/PictureCost.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/controls/GameInput.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();

enum View { FromCab, FromBehind, FromBeside };  // the last one sees the whole train

// A train so many cars long, at the first station. Without any there is none, not even the engine.
void OpenLine(int tier, int wagons, View view, float hour = 9) {
    Files::SetDataFolder(Folder);
    SetPlainMachine(tier);
    Preferences::SetFloat("StartTimeSetting", hour);
    Preferences::SetInt("Route_FinishIndex", 2);
    Scenes::SetTable({{"Play", "TrainLine", BuildTrainLine, TrainLineAssets}});
    Scenes::LoadNow("Play");
    using Mode = DriveCamera::Mode;
    auto* eye = FindOne<DriveCamera>();
    eye->mode = view == FromCab ? Mode::Driver : view == FromBehind ? Mode::Follow : Mode::LookAt;
    Object* train = FirstTagged("Player");
    eye->Owner().SetPose(train->ToWorld({-34, 7, 26}), train->Rotation() * Euler(6, 140));
    if (wagons > 0)
        train->Get<WagonController>()->wagonSetup = {{Coach, wagons}};
    else
        train->Destroy();
    if (auto* screen = FindObject("TrainCanvas")) screen->Destroy();
    World::Step();
}

double ThreadSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// The main thread's part of a frame: a train of 12 cars may take 0.1 ms of it. `least` is that of
// the quickest of many rows of frames, since a busy machine slows all of them.
void Frame(benchmark::State& state) {
    constexpr int Row = 60;
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    OpenLine(2, int(state.range(0)), FromBeside);
    GameInput::accelAmount = 1;
    auto* eye = FindOne<DriveCamera>();  // looks at the sky, or passengers would move for it
    eye->SetEnabled(false);
    eye->Owner().SetRotation(Euler(-80, 0));
    double least = 1e9;
    for (auto _ : state) {
        const double start = ThreadSeconds();
        for (int frame = 0; frame < Row; ++frame) {
            World::Step(1 / 60.0f);
            Graphics::Draw({});
        }
        least = std::min(least, (ThreadSeconds() - start) / Row);
    }
    state.counters["least"] = least * 1e6;
    if (const auto* train = FindOne<TrainController>())
        state.counters["speed"] = train->currentSpeed;
    GameInput::Release();
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Frame)->ArgName("wagons")->Arg(0)->Arg(12)->Unit(benchmark::kMicrosecond)->Iterations(40);

// A picture of 1280 × 720 without a graphics card, as content_depot_bench measures it: `oneCore` is
// for triangles and draws, `allCores` for pixels.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    OpenLine(int(state.range(0)), int(state.range(1)), View(state.range(2)),
        state.range(3) ? 20.0f : 9.0f);
    MeasurePictures(state, [] { World::Step(); });
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "wagons", "view", "night"})
    ->ArgsProduct({{0}, {0, 12}, {FromBeside}, {0, 1}})
    ->ArgsProduct({{0}, {12}, {FromCab, FromBehind}, {0, 1}})
    ->ArgsProduct({{1, 2}, {12}, {FromBeside}, {0}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
