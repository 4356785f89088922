#include "app/graphics/PlainMachine.h"
#include "content/town/Plan.h"
#include "content/town/TownScene.h"
#include "driving/town/scenery/ChunkActivator.h"
#include "engine/base/Files.h"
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
    Region region = Region::Town;
};
constexpr float Eye = 2.4f;  // of who sits in a truck
constexpr View Views[] = {
    {"avenue", {-150, Eye, 5}, {200, Eye, 0}},
    {"market street", {-100, Eye, 241}, {300, Eye, 258}},
    {"kampung", {184, Eye, -60}, {188, Eye, -250}},
    {"estate", {400, Eye, 432}, {700, Eye, 446}},
    {"over the river", {-300, Eye, 20}, {-700, Eye, 20}},
    {"works", {1000, Eye, 100}, {1000, Eye, -300}},
    {"fields", {45, Eye, -560}, {45, Eye, -900}},
    {"from above", {0, 160, -300}, {60, 0, 100}},
    {"mountain village", {-900, Eye, -560}, {-600, 60, -250}, Region::Mountains},
    {"mountain road", {-720, 26 + Eye, -350}, {-520, 47 + Eye, -318}, Region::Mountains},
};

std::vector<Asset> MadeAgain() {
    static const std::vector<Asset> all = TownAssets();
    std::vector<Asset> assets;
    for (const Asset& asset : all) {
        assets.push_back({asset.name, [&asset] {
                              benchmark::DoNotOptimize(asset.make());
                              return [] {};
                          }});
    }
    return assets;
}

// All that the town is made of, on a scene's worker threads: at most 3 s.
void MakeAll(benchmark::State& state) {
    Scenes::SetTable({{"Made", "Made", [](Scene&) {}, MadeAgain}});
    for (auto _ : state)
        Scenes::LoadNow("Made");
}
BENCHMARK(MakeAll)->Unit(benchmark::kMillisecond)->UseRealTime();

// They are made for the tier that holds, and the next one needs its own.
void ForgetMeshes() {
    for (const MeshRenderer* each : FindAll<MeshRenderer>(Find::All)) {
        if (const Ref<Mesh> mesh = each->GetMesh()) mesh->Destroy();
    }
}

// What the main thread does when the scene opens.
void Build(benchmark::State& state) {
    Scenes::SetTable({{"Play", "Play", [](Scene& scene) { BuildTown(scene); }, TownAssets}});
    Scenes::LoadNow("Play");
    for (auto _ : state) {
        state.PauseTiming();
        World::RemoveScene(World::ActiveScene());
        state.ResumeTiming();
        World::AddScene("Play", "Play", [](Scene& scene) { BuildTown(scene); });
    }
    ForgetMeshes();
    World::Clear();
}
BENCHMARK(Build)->Unit(benchmark::kMillisecond)->Iterations(3);

void StandAt(const View& view) {
    Scene& scene = World::ActiveScene();
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>().farthest = 6000;
    eye.SetPose(view.from, LookAlong(view.to - view.from));
    scene.Add("Player").tag = "Player";
    FirstTagged("Player")->SetPosition(view.from);
}

// Of the main thread alone, however busy the machine is.
double WorkedMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

// The main thread's part of a frame on the way along the avenue at 90 km/h, while blocks come and
// go. `worst` is the frame with the most work; what comes and goes has at most 3 ms of it.
void Drive(benchmark::State& state) {
    constexpr float Frame = 1 / 60.0f, Speed = 25;
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    Scenes::SetTable({{"Play", "Play", [](Scene& scene) { BuildTown(scene); }, TownAssets}});
    Scenes::LoadNow("Play");
    StandAt({"", {-1100, Eye, 38}, {0, Eye, 0}});
    for (int frame = 0; frame < 60; ++frame) {
        World::Step(Frame);
        Graphics::Draw({});
    }
    Object &eye = Camera::Main()->Owner(), &player = *FirstTagged("Player");
    double worst = 0;
    for (auto _ : state) {
        const double start = WorkedMs();
        for (Object* each : {&eye, &player})
            each->SetPosition(each->Position() + float3(Speed * Frame, 0, 0));
        World::Step(Frame);
        Graphics::Draw({});
        worst = std::max(worst, WorkedMs() - start);
    }
    state.counters["worst"] = worst;
    ForgetMeshes();
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Drive)->Unit(benchmark::kMillisecond)->Iterations(5000);

// The same limit as in the depot: on the lowest tier 33 ms on eight idle cores, which is `oneCore`
// plus an eighth of `allCores`.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    SetPlainMachine(int(state.range(0)));
    const View& view = Views[state.range(2)];
    Regions::Now = view.region;
    Scenes::SetTable({{"Play", "Play", [](Scene& scene) { BuildTown(scene); }, TownAssets}});
    Scenes::LoadNow("Play");
    state.SetLabel(view.name);
    StandAt(view);
    FindOne<CarWashLighting>()->Apply(state.range(1));
    const float3 middle = view.from + Unit(view.to - view.from) * 60.0f;
    for (Light* light : Light::All()) {
        if (light->kind == Light::Kind::Sun)
            light->area = {middle - float3(130, 20, 65), middle + float3(130, 20, 65)};
    }
    for (int frame = 0; frame < 120; ++frame)  // until all is there
        World::Step();
    MeasurePictures(state);

    // In view, whole meshes counted.
    double triangles = 0, draws = 0;
    for (const MeshRenderer* each : FindAll<MeshRenderer>()) {
        if (!each->Visible() || !each->InUse() || !Camera::Main()->Sees(each->WorldBox())) continue;
        triangles += double(each->GetMesh()->Data().Triangles());
        draws += double(each->GetMesh()->Data().parts.size() + 1);
    }
    state.counters["triangles"] = triangles;
    state.counters["draws"] = draws;
    state.counters["blocks"] = FindOne<ChunkActivator>()->ActiveCount();
    ForgetMeshes();
    World::Clear();
    Graphics::Close();
    Regions::Now = Region::Town;
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "night", "view"})
    ->ArgsProduct({{0}, {0, 1}, benchmark::CreateDenseRange(0, std::size(Views) - 1, 1)})
    ->ArgsProduct({{1, 2}, {0}, {0, 1, 9}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
