#include "content/people/Belongings.h"
#include "content/people/People.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/objects/World.h"
#include "people/CorvaPaxProps.h"
#include "people/FeetOnGround.h"
#include "people/Walker.h"

#include <benchmark/benchmark.h>

// What people in view cost the main thread in a frame, with their luggage, while every fifth walks:
// 80 should add less than 0.5 ms to none.
// Nothing is really drawn.

namespace {

void Frame(benchmark::State& state) {
    Device::Now().screen = {1280, 720};
    Graphics::Open({.width = 1280, .height = 720, .idle = true});
    World::AddScene("Platform", "", [&](Scene& scene) {
        Object& eye = scene.Add("Eye");
        eye.tag = "MainCamera";
        eye.SetPose({0, 6, -22}, Euler(12, 0));
        eye.Add<Camera>().fieldOfView = 60;
        for (Asset& asset : PeopleAssets())
            asset.make()();
        AddLuggage(scene.Add("Luggage"));
        constexpr const char* Does[] = {"Idle", "Walk", "Look", "Sit", "HelloRun"};
        for (int i = 0; i < state.range(0); ++i) {
            Object& object = scene.Add("Person");
            object.SetPosition({float(i % 16) * 1.2f - 9, 0, float(i / 16) * 5});
            const char* does = Does[i % std::size(Does)];
            AddPerson(object, Figures()[size_t(i) % Figures().size()]).Play(does, float(i % 7) / 7);
            object.Add<CorvaPaxProps>().seed = i;
            if (does != Does[1]) continue;
            auto& walker = object.Add<Walker>();
            walker.findsGround = true;
            walker.Go({float3(0, 0, 1e4f)});
            object.Add<FeetOnGround>();
        }
    });
    for (auto _ : state) {
        World::Step();
        Graphics::Draw({});
    }
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Frame)->Arg(0)->Arg(80)->Unit(benchmark::kMillisecond);

}  // namespace
