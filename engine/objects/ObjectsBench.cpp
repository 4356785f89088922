#include "engine/objects/World.h"

#include <benchmark/benchmark.h>

namespace {

class Idle : public Component {
public:
    void OnFrame(float) override {}
};
class Still : public Component {};

// 10,000 objects, of which each fifth is called each frame.
void BuildCity(Scene& scene) {
    for (int i = 0; i < 1'000; ++i) {
        Object& house = scene.Add("House");
        for (int j = 0; j < 9; ++j)
            house.Add("Window").Add<Still>();
        house.Add<Idle>();
        house.Children()[0]->Add<Idle>();
    }
}

// At most 0.1 ms.
void FrameOfTwoThousandIdleComponents(benchmark::State& state) {
    World::AddScene("City", "", BuildCity);
    for (auto _ : state)
        World::Step();
    World::Clear();
}
BENCHMARK(FrameOfTwoThousandIdleComponents)->Unit(benchmark::kMicrosecond);

void BuildAndRemoveTenThousandObjects(benchmark::State& state) {
    for (auto _ : state) {
        World::AddScene("City", "", BuildCity);
        World::Step();
        World::Clear();
    }
}
BENCHMARK(BuildAndRemoveTenThousandObjects)->Unit(benchmark::kMicrosecond);

void FindAmongTenThousandObjects(benchmark::State& state) {
    World::AddScene("City", "", BuildCity);
    for (auto _ : state)
        benchmark::DoNotOptimize(FindAll<Idle>());
    World::Clear();
}
BENCHMARK(FindAmongTenThousandObjects)->Unit(benchmark::kMicrosecond);

void MoveAThousandParents(benchmark::State& state) {
    Scene& scene = World::AddScene("City", "", BuildCity);
    for (auto _ : state) {
        for (Object* house : scene.Roots()) {
            house->SetPosition({1, 2, 3});
            for (Object* window : house->Children())
                benchmark::DoNotOptimize(window->World());
        }
    }
    World::Clear();
}
BENCHMARK(MoveAThousandParents)->Unit(benchmark::kMicrosecond);

}  // namespace
