#include "app/graphics/PlainMachine.h"
#include "car_wash/dirt/VehicleDirtController.h"
#include "content/trials/car_show/CarShow.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();
constexpr int DirtyCars = 2, VarnishedCars = 3, PlainCars = 4;

void OpenShow(int tier, int cars) {
    Files::SetDataFolder(Folder);
    SetPlainMachine(tier);
    Preferences::SetInt("car_show", cars);
    Scenes::SetTable({{"CarShow", "CarShow", BuildCarShow, CarShowAssets}});
    Scenes::LoadNow("CarShow");
    World::Step();
}

// Twenty cars fill the picture. Dirty ones may take a tenth more than varnished ones.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    OpenShow(int(state.range(0)), int(state.range(1)));
    // The eye stands close, so that there is little else.
    Object& eye = Camera::Main()->Owner();
    eye.SetPosition({0, 2.5f, 9.3f});
    Camera::Main()->fieldOfView = 40;
    MeasurePictures(state);
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "cars"})
    ->ArgsProduct({{0, 2}, {PlainCars, VarnishedCars, DirtyCars}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(40);

// A frame in which the machine's brush and a jet wash one car, and what is seen of it is sent: at
// most 0.3 ms.
void Wash(benchmark::State& state) {
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    OpenShow(0, DirtyCars);
    auto& car = *FindOne<VehicleDirtController>();
    car.uploadRate = 1000;
    float along = 0;
    for (auto _ : state) {
        along = along < 1 ? along + 0.01f : 0;
        car.ApplyBand(VehicleDirtController::Brush::Foam,
            std::lerp(car.profileZMin, car.profileZMax, along), 0.4f, 0.01f);
        car.Apply(VehicleDirtController::Brush::Rinse,
            car.Owner().ToWorld({0.8f, 0.7f, car.profileZMin + along}), 0.75f, 0.01f);
        benchmark::DoNotOptimize(car.StageProgress(VehicleDirtController::Brush::Foam));
        benchmark::DoNotOptimize(car.Cleanliness());
        car.OnLate(1 / 60.0f);
    }
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Wash)->Unit(benchmark::kMicrosecond);

// Once for each car when a scene begins.
void SetUp(benchmark::State& state) {
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    OpenShow(0, DirtyCars);
    auto& car = *FindOne<VehicleDirtController>();
    for (auto _ : state)
        car.Setup();
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(SetUp)->Unit(benchmark::kMicrosecond);

}  // namespace
