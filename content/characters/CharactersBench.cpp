#include "app/graphics/PlainMachine.h"
#include "content/characters/Characters.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "driving/menu/outfits/CharacterMenu.h"
#include "engine/animation/Animator.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/window/PictureCost.h"

#include <benchmark/benchmark.h>

// What a picture costs with so many characters, who stand as near as the walker does to his camera.

namespace {

const std::string Folder = RunFolder();

void BuildPlain(Scene& scene, int count) {
    scene.Settings<SkySettings>() = SkySettings::Day();
    AddSun(scene)->area = {{-20, 0, -20}, {20, 6, 20}};
    Shape ground("Plain");
    ground.look = {palette::Asphalt, 0.9f};
    ground.Box({0, -0.5f, 0}, {200, 1, 200}, 0);
    scene.Add("Ground").Add<MeshRenderer>(
        Mesh::Make(std::move(ground.mesh)), Material::Shared("solid", "Solid"));
    for (int i = 0; i < count; ++i) {
        Object& body = *Place(CharacterMenu::LoadCharacters()[size_t(i)]);
        body.SetPosition({(float(i) - float(count - 1) / 2) * 0.6f, 0, 3.4f});
        CharacterMenu::FitHeight(body);
        body.Get<Animator>()->Play("Dance 6");
    }
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose({0, 2.2f, 0}, Euler(14, 0));
    eye.Add<Camera>().fieldOfView = 55;
}

// What the menu makes of them before it opens, on one core; workers share it.
void MakeAll(benchmark::State& state) {
    for (auto _ : state)
        for (const Asset& asset : CharacterAssets())
            benchmark::DoNotOptimize(asset.make());
}
BENCHMARK(MakeAll)->Unit(benchmark::kMillisecond);

// `oneCore` is the part that no further core helps with: triangles and draws. `allCores` is shared
// by all of them: pixels.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    Files::SetDataFolder(Folder);
    SetPlainMachine(int(state.range(0)));
    static int count = 0;
    count = int(state.range(1));
    Scenes::SetTable({{"Plain", "Plain", [](Scene& scene) { BuildPlain(scene, count); },
        [] {
            std::vector<Asset> assets = CharacterAssets();
            for (const Character& who : Cast())
                assets.push_back(DancesAsset(who));
            assets.push_back(SkyAsset("day"));
            return assets;
        }}});
    Scenes::LoadNow("Plain");
    MeasurePictures(state, [] { World::Step(); });
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "characters"})
    ->ArgsProduct({{0, 1, 2}, {0, 1, 8}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
