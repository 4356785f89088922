#include "bus_company/garage/showroom/GarageScreen.h"
#include "content/garage/FloorMirror.h"
#include "content/garage/GarageScene.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();

// With a bus or a chassis on the turntable, on each of the player's three levels.
void Picture(benchmark::State& state, const char* model) {
    if (!Graphics::Open({.width = 1280, .height = 720}))
        return state.SkipWithError("There is no display here");
    Files::SetDataFolder(Folder);
    Quality::SetLevel(int(state.range(0)));
    Scenes::SetTable({{"Garasi", "Garasi", BuildGarage, GarageAssets}});
    Scenes::LoadNow("Garasi");
    FindOne<GarageScreen>()->Owner().Destroy();  // only the hall: no company runs here
    FindOne<CorvaGarasi>()->Owner().Destroy();
    Object* spawn = FindObject("Content/CarSpawnPoint");
    Object* shown = Place(model, {.parent = spawn});
    if (auto* mirror = spawn->Get<FloorMirror>()) mirror->mirrored = shown;
    World::Step();
    Graphics::Draw(Canvas::Quads());
    Graphics::Picture();  // the first one also compiles the shaders
    for (auto _ : state) {
        Graphics::Draw(Canvas::Quads());
        benchmark::DoNotOptimize(Graphics::Picture());
    }
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK_CAPTURE(Picture, bus, "Corva/Buses/exec")
    ->ArgName("level")
    ->DenseRange(0, 2)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(Picture, chassis, "Corva/Sasis/Sasis_05_Tronton_B")
    ->ArgName("level")
    ->Arg(2)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
