/*
 * Measures the street in two ways: the time to make its assets, and the cost of drawing it on
 * three tiers, by day and by night, with and without houses. Both work in the run's own data
 * folder and delete it at the end, so that a later measurement does not find what an earlier one
 * left.
 */
#include "app/graphics/PlainMachine.h"
#include "content/trials/street/Street.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/window/PictureCost.h"
#include "places/light/CarWashLighting.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

const std::string Folder = RunFolder();

// All houses of both tables, on one thread: on the first start, and later with the shade that the
// first one kept.
void MakeAll(benchmark::State& state) {
    const bool first = state.range(0);
    Files::SetDataFolder(Folder);
    std::vector<Asset> assets = StreetAssets();
    const auto make = [&] {
        for (const Asset& asset : assets)
            benchmark::DoNotOptimize(asset.make());
    };
    // A round that is not timed fills the folder with what the timed ones will find there.
    if (!first) make();
    for (auto _ : state) {
        // Without this, later rounds would find what the first one kept.
        if (first) std::filesystem::remove_all(Folder);
        make();
    }
    std::filesystem::remove_all(Folder);
}
BENCHMARK(MakeAll)->ArgName("first")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);

// A driver looks down the street of shops. Without the houses it is a road with kerbs and hills.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Files::SetDataFolder(Folder);
    SetPlainMachine(int(state.range(0)));
    Scenes::SetTable({{"Street", "Street", BuildStreet, StreetAssets}});
    Scenes::LoadNow("Street");
    FindOne<CarWashLighting>()->Apply(state.range(1));
    Object& town = *FindObject("Town");
    if (!state.range(2)) {
        // Comes after Apply(), so that nothing it does to the night objects can bring them back.
        // They hang outside the town and need a switch of their own.
        town.SetActive(false);
        FindOne<CarWashLighting>()->nightOnly->SetActive(false);
    }
    World::Step();
    double triangles = 0, draws = 0;
    // Counts what the camera sees of the town; road, kerbs and hills are not in it.
    for (const MeshRenderer* each : town.AllBelow<MeshRenderer>()) {
        if (!each->InUse() || !Camera::Main()->Sees(each->WorldBox())) continue;
        triangles += double(each->GetMesh()->Data().Triangles());
        draws += double(1 + each->GetMesh()->Data().parts.size());
    }

    MeasurePictures(state);
    state.counters["triangles"] = triangles;
    state.counters["draws"] = draws;
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(Folder);
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "night", "houses"})
    ->ArgsProduct({{0, 1, 2}, {0, 1}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
