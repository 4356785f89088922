#include "bus_company/screens/RoutePicker.h"
#include "bus_company/shell/CorvaUI.h"
#include "bus_company/sim/GrownCompany.h"
#include "engine/canvas/Probe.h"
#include "engine/objects/World.h"

#include <benchmark/benchmark.h>

namespace {

// 80 buses, and 300 routes for each of them.
struct Overlay {
    Overlay() {
        company.sim.S.tutorialDone = true;
        ui = &Canvas::Make("CorvaUI").Owner().Add<CorvaUI>();
        ui->Open("Routes");
        Draw();
    }
    ~Overlay() { World::Clear(); }

    static void Draw() { benchmark::DoNotOptimize(Canvas::Quads()); }

    GrownCompany company{80, 300};
    CorvaUI* ui = nullptr;
};

// Forecasts included. At most 16 ms.
void OpenTheRoutePicker(benchmark::State& state) {
    const Overlay overlay;
    for (auto _ : state) {
        overlay.ui->Owner().GetOrAdd<RoutePicker>().Open(overlay.ui->selBus);
        overlay.Draw();
        overlay.ui->CloseModal();
    }
}
BENCHMARK(OpenTheRoutePicker)->Unit(benchmark::kMillisecond);

// From the letter to the new list, a quarter of a second later. At most 4 ms.
void TypeInItsSearchField(benchmark::State& state) {
    const Overlay overlay;
    overlay.ui->Owner().GetOrAdd<RoutePicker>().Open(overlay.ui->selBus);
    Clock::Hold(Clock::Utc());
    for (auto _ : state) {
        state.PauseTiming();
        overlay.Draw();
        state.ResumeTiming();
        FindOne<InputField>()->Set(CorvaUI::rpSearch == "a" ? "e" : "a");
        Clock::Step(0.3);
        overlay.ui->OnFrame(0);
        overlay.Draw();
    }
}
BENCHMARK(TypeInItsSearchField)->Unit(benchmark::kMillisecond);

// At most 5 ms.
void RedrawAScreen(benchmark::State& state, const char* screen) {
    const Overlay overlay;
    overlay.ui->Open(screen);
    for (auto _ : state) {
        overlay.ui->Render();
        overlay.Draw();
    }
}
BENCHMARK_CAPTURE(RedrawAScreen, Fleet, "Fleet")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Routes, "Routes")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Staff, "Staff")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RedrawAScreen, Workshop, "Workshop")->Unit(benchmark::kMillisecond);

// Nobody touches the list of 80 buses, and nothing changes. At most 0.3 ms.
void AnIdleFrame(benchmark::State& state) {
    const Overlay overlay;
    overlay.ui->Open("Fleet");
    Clock::Hold(Clock::Utc());
    for (auto _ : state) {
        World::Step(1 / 30.0f);
        overlay.Draw();
    }
}
BENCHMARK(AnIdleFrame)->Unit(benchmark::kMillisecond);

}  // namespace
