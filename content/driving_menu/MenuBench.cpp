#include "app/graphics/PlainMachine.h"
#include "content/driving_menu/DrivingMenu.h"
#include "content/menu/MenuScene.h"
#include "driving/menu/MenuManager.h"
#include "driving/menu/wheel/SpinWheelManager.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"

#include <benchmark/benchmark.h>

namespace {

const std::string Folder = RunFolder();

// `oneCore` is the part that no further core helps with: triangles and draws. `allCores` is shared
// by all of them: pixels. Vehicle -1 is the bus company's menu, for comparison.
constexpr int LuckyWheel = 9;  // beyond the last vehicle: it lies over that one
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Files::SetDataFolder(Folder);
    SetPlainMachine(int(state.range(0)));
    Preferences::SetInt("Qualitylevel", int(state.range(0)));
    const int vehicle = int(state.range(1));
    Scenes::SetTable({{"Company", "Company", BuildMenu, MenuAssets},
        {"Driving", "Driving", BuildDrivingMenu, DrivingMenuAssets}});
    Scenes::LoadNow(vehicle < 0 ? "Company" : "Driving");
    World::Step();
    for (int i = 0; i < vehicle; ++i)
        FindOne<MenuManager>()->NextCar();
    if (vehicle == LuckyWheel) FindOne<SpinWheelManager>()->ShowSpinWheel();
    MeasurePictures(state, [] { World::Step(); });
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "vehicle"})
    ->ArgsProduct({{0, 1, 2}, {-1, 0, 2, 6, 7, LuckyWheel}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
