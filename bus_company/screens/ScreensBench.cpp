#include "bus_company/screens/CorvaUI.h"
#include "bus_company/screens/RoutePicker.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/map/OperationsMap.h"
#include "bus_company/shell/MapGeometry.h"
#include "bus_company/sim/GrownCompany.h"
#include "engine/base/Text.h"
#include "engine/canvas/Probe.h"
#include "engine/objects/World.h"

#include <benchmark/benchmark.h>

namespace {

// After seven good years: 1,000 buses, and 300 routes for each of them.
struct Company {
    Company() {
        company.sim.S.tutorialDone = true;
        ui = &CorvaUI::Make();
        ui->Open("Routes");
        Draw();
    }
    ~Company() { World::Clear(); }

    static void Draw() { benchmark::DoNotOptimize(Canvas::Quads()); }

    GrownCompany company{1000, 300};
    Overlay* ui = nullptr;
};

// Forecasts included. At most 16 ms.
void OpenTheRoutePicker(benchmark::State& state) {
    const Company company;
    for (auto _ : state) {
        company.ui->Part<RoutePicker>().Open(company.ui->Part<RoutesScreen>().selBus);
        company.Draw();
        company.ui->CloseModal();
    }
}
BENCHMARK(OpenTheRoutePicker)->Unit(benchmark::kMillisecond);

// From the letter to the new list, a quarter of a second later. At most 4 ms.
void TypeInItsSearchField(benchmark::State& state) {
    const Company company;
    company.ui->Part<RoutePicker>().Open(company.ui->Part<RoutesScreen>().selBus);
    Clock::Hold(Clock::Utc());
    for (auto _ : state) {
        state.PauseTiming();
        company.Draw();
        state.ResumeTiming();
        FindOne<InputField>()->Set(Overlay::rpSearch == "a" ? "e" : "a");
        Clock::Step(0.3);
        company.ui->Part<RoutePicker>().OnFrame(0);
        company.Draw();
    }
}
BENCHMARK(TypeInItsSearchField)->Unit(benchmark::kMillisecond);

// At most 5 ms.
void RedrawAScreen(benchmark::State& state, const char* screen) {
    const Company company;
    company.ui->Open(screen);
    for (auto _ : state) {
        company.ui->Render();
        company.Draw();
    }
}
BENCHMARK_CAPTURE(RedrawAScreen, Fleet, "Fleet")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Routes, "Routes")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Staff, "Staff")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Workshop, "Workshop")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Dashboard, "Dashboard")->Unit(benchmark::kMillisecond);

void RedrawATab(benchmark::State& state, const char* screen, const char* tab) {
    const Company company;
    company.ui->Open(screen, tab);
    for (auto _ : state) {
        company.ui->Render();
        company.Draw();
    }
}
BENCHMARK_CAPTURE(RedrawATab, Statement, "Finance", "m")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawATab, Performance, "Finance", "perf")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawATab, Loans, "Finance", "loan")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawATab, Branches, "Develop", "branch")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawATab, Charters, "Fleet", "charter")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawATab, Coachbuilder, "Fleet", "karoseri")->Unit(benchmark::kMillisecond);

// 300 roads lead over the islands, and all buses are on them.
struct Map : Company {
    explicit Map(int zoom) {
        auto data = std::make_shared<CorvaData>(*company.sim.D);
        auto road = MapGeometry::RoadShapes().begin();
        for (RouteDef& route : data->routes)
            route.via = Split((road++)->first, '|');
        company.sim.D = data;
        for (BusState& bus : company.sim.S.buses) {
            bus.status = BusStatus::OnTrip;
            bus.tripEnd = company.sim.S.minute + 900 - bus.uid;
        }
        ui->Part<OperationsMap>().zoom = zoom;
        ui->Open("Map");
        Draw();
    }
};

// At most 16 ms.
void RedrawTheMap(benchmark::State& state) {
    const Map map(int(state.range(0)));
    for (auto _ : state) {
        map.ui->Render();
        map.Draw();
    }
}
BENCHMARK(RedrawTheMap)->Arg(2)->Arg(5)->Unit(benchmark::kMillisecond);

// At most 1 ms a frame.
void DragTheMap(benchmark::State& state) {
    const Map map(int(state.range(0)));
    Box& picture = *map.ui->content->Owner().Below("Map")->Get<Box>();
    for (auto _ : state) {
        picture.SetPos(picture.Pos() + float2(0.01f, 0));
        map.Draw();
    }
    state.counters["vertices"] = double(Canvas::Quads().vertices.size());
}
BENCHMARK(DragTheMap)->Arg(2)->Arg(5)->Unit(benchmark::kMillisecond);

// Once, when the map is opened for the first time.
void ReadTheRoads(benchmark::State& state) {
    for (auto _ : state) {
        MapGeometry::Forget();
        benchmark::DoNotOptimize(MapGeometry::RoadShapes());
    }
}
BENCHMARK(ReadTheRoads)->Unit(benchmark::kMillisecond);

// Nobody touches the list of buses, and nothing changes. At most 0.3 ms.
void AnIdleFrame(benchmark::State& state) {
    const Company company;
    company.ui->Open("Fleet");
    Clock::Hold(Clock::Utc());
    for (auto _ : state) {
        World::Step(1 / 30.0f);
        company.Draw();
    }
}
BENCHMARK(AnIdleFrame)->Unit(benchmark::kMillisecond);

}  // namespace
