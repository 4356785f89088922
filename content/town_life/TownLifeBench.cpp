#include "app/graphics/PlainMachine.h"
#include "content/town/TownScene.h"
#include "content/town/TownTraffic.h"
#include "content/town_life/TownLife.h"
#include "driving/town/hours/DayNightManager.h"
#include "driving/town/pedestrians/NPCPool.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/PictureCost.h"
#include "places/light/CarWashLighting.h"

#include <benchmark/benchmark.h>

#include <ctime>

namespace {

struct View {
    const char* name;
    float3 from, to;
};
constexpr View Views[] = {
    {"main junction", {-2.2f, 2.4f, -26}, {0, 1.5f, 0}},
    {"avenue", {-150, 2.4f, 5}, {200, 2.4f, 0}},
    {"market street", {-100, 2.4f, 241}, {300, 2.4f, 258}},
};

// Cars drive everywhere; people, trains and the hours are what is measured.
void Open(const View& view, bool life, bool passes = false) {
    static bool lives;
    lives = life;
    Random::Seed(1);
    Files::SetDataFolder(RunFolder());
    Preferences::SetInt("TimeCycleSetting", passes ? 0 : 1);
    Scenes::SetTable({{"Play", "Play",
        [](Scene& scene) {
            CarWashLighting& lighting = BuildTown(scene);
            AddTownTraffic(scene);
            scene.Add("Player").tag = "Player";
            if (lives) AddTownLife(scene, lighting).Player = FirstTagged("Player");
        },
        LivingTownAssets}});
    Scenes::LoadNow("Play");
    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>().farthest = 6000;
    eye.SetPose(view.from, LookAlong(view.to - view.from));
    FirstTagged("Player")->SetPosition(view.from);
    const float3 middle = view.from + Unit(view.to - view.from) * 60.0f;
    for (Light* light : Light::All()) {
        if (light->kind == Light::Kind::Sun)
            light->area = {middle - float3(90, 20, 50), middle + float3(90, 20, 50)};
    }
}

void Close() {
    for (const MeshRenderer* each : FindAll<MeshRenderer>(Find::All)) {
        if (const Ref<Mesh> mesh = each->GetMesh()) mesh->Destroy();
    }
    World::Clear();
    Graphics::Close();
}

double MainThreadMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

// What the main thread works in a frame, thirty of them a second.
void Frame(benchmark::State& state) {
    constexpr float Step = 1 / 30.0f;
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    Open(Views[state.range(1)], state.range(0));
    state.SetLabel(Views[state.range(1)].name);
    for (int frame = 0; frame < 900; ++frame) {
        World::Step(Step);
        Graphics::Draw({});
    }
    double worked = 0, most = 0;
    for (auto _ : state) {
        const double before = MainThreadMs();
        World::Step(Step);
        Graphics::Draw({});
        const double ms = MainThreadMs() - before;
        worked += ms;
        most = std::max(most, ms);
    }
    state.counters["ms"] = worked / double(state.iterations());
    state.counters["most"] = most;
    state.counters["cars"] = double(CarAIController::activeCars.size());
    if (const auto* pool = FindOne<NPCPool>()) state.counters["people"] = pool->LiveCount();
    Close();
}
BENCHMARK(Frame)
    ->ArgNames({"life", "view"})
    ->ArgsProduct({{0, 1}, {0, 1, 2}})
    ->Iterations(1800)
    ->Unit(benchmark::kMillisecond);

// On eight idle cores a picture takes `oneCore` and an eighth of `allCores`: 33 ms at most on the
// lowest tier.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    SetPlainMachine(int(state.range(0)));
    Preferences::SetFloat("StartTimeSetting", state.range(1) ? 21.0f : 9.0f);
    Open(Views[state.range(3)], state.range(2));
    state.SetLabel(Views[state.range(3)].name);
    FindOne<CarWashLighting>()->Apply(state.range(1));
    for (int frame = 0; frame < 300; ++frame)
        World::Step(1 / 30.0f);
    MeasurePictures(state);
    Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "night", "life", "view"})
    ->ArgsProduct({{0}, {0, 1}, {0, 1}, {0, 1, 2}})
    ->ArgsProduct({{1, 2}, {0}, {0, 1}, {0}})
    ->Iterations(40)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

// While the hours pass, the shadows of all that stands are drawn anew again and again.
void Hours(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    SetPlainMachine(int(state.range(0)));
    Preferences::SetFloat("StartTimeSetting", 9);
    Open(Views[1], true, state.range(1));
    for (int frame = 0; frame < 60; ++frame) {
        World::Step(1 / 30.0f);
        Graphics::Draw({});
    }
    Graphics::Picture();
    const auto before = WorkMs();
    for (auto _ : state) {
        World::Step(1 / 30.0f);
        benchmark::DoNotOptimize(Graphics::Picture());
    }
    auto worked = WorkMs();
    for (const auto& [counter, thread] :
        {std::pair("oneCore", "FEngine::loop"), std::pair("allCores", "llvmpipe")})
        state.counters[counter] = (worked[thread] - before.at(thread)) / double(state.iterations());
    Close();
}
BENCHMARK(Hours)
    ->ArgNames({"tier", "pass"})
    ->ArgsProduct({{0, 2}, {0, 1}})
    ->Iterations(150)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
