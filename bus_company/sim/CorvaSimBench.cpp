#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/GrownCompany.h"

#include <benchmark/benchmark.h>

namespace {

void AFrameInWhichNothingIsDue(benchmark::State& state) {
    GrownCompany company(80);
    company.sim.S.minute = 20 * 60;  // all buses wait for the morning
    for (auto _ : state)
        company.sim.Tick(1 / 15.0);
}
BENCHMARK(AFrameInWhichNothingIsDue)->Unit(benchmark::kMicrosecond);

// The worst frame, and it comes again and again: every bus wants to leave and none can.
void AFrameInWhichNobodyCanDrive(benchmark::State& state) {
    GrownCompany company(100);
    CorvaSim& sim = company.sim;
    sim.S.minute = 8 * 60;
    for (BusState& bus : sim.S.buses)
        bus.departHour = 14;
    for (StaffState& person : sim.S.staff)
        person.fatigue = 100;
    for (auto _ : state)
        sim.Tick(0);
}
BENCHMARK(AFrameInWhichNobodyCanDrive)->Unit(benchmark::kMicrosecond);

// What the route screen asks for, for 300 routes. It should be there within 3 ms.
void ForecastsForAListOfRoutes(benchmark::State& state) {
    const GrownCompany company(100);
    const CorvaSim& sim = company.sim;
    const BusState& bus = sim.S.buses[0];
    for (auto _ : state) {
        for (int row = 0; row < 300; row++) {
            const RouteDef& route = sim.D->routes[row % sim.D->routes.size()];
            benchmark::DoNotOptimize(sim.ForecastPassengers(bus, route.id, 100'000));
            benchmark::DoNotOptimize(sim.ShareForecast(bus, route.id, 100'000));
            benchmark::DoNotOptimize(sim.ForecastTripCost(bus, route.id));
            benchmark::DoNotOptimize(sim.RivalsOn(route));
        }
    }
}
BENCHMARK(ForecastsForAListOfRoutes)->Unit(benchmark::kMillisecond);

// The longest time away that is made up for: 24 hours are twelve game days. The player waits for
// it, so it should take at most 30 ms.
void CatchingUpTwelveDays(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto company = std::make_unique<GrownCompany>(80);
        CorvaSim& sim = company->sim;
        for (const char* city : {"mlg", "jkt", "dps"})
            sim.OpenBranch(city);
        sim.S.offlineExtraHours = 4;
        state.ResumeTiming();

        const CorvaSim::AwayResult away = sim.RunAway(24 * 3600);

        state.PauseTiming();
        state.counters["trips"] = away.trips;
        company.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(CatchingUpTwelveDays)->Unit(benchmark::kMillisecond);

// After seven good years, with buses that leave and come home all the time. At most 0.5 ms, saves
// included.
void AFrameAtFourTimesTheSpeed(benchmark::State& state) {
    GrownCompany company(1000);
    company.sim.SetSpeed(4);
    for (auto _ : state)
        company.sim.Frame(1 / 30.0);
}
BENCHMARK(AFrameAtFourTimesTheSpeed)->Iterations(6000)->Unit(benchmark::kMicrosecond);

void WriteASaveAsSignedText(benchmark::State& state) {
    const GrownCompany company(100);
    size_t size = 0;
    for (auto _ : state)
        size = CorvaSaveGuard::Wrap(ToJson(company.sim.S)).size();
    state.counters["MB"] = double(size) / 1e6;
}
BENCHMARK(WriteASaveAsSignedText)->Unit(benchmark::kMillisecond);

void ReadASaveBack(benchmark::State& state) {
    const GrownCompany company(100);
    const std::string text = CorvaSaveGuard::Wrap(ToJson(company.sim.S));
    for (auto _ : state) {
        CorvaSaveGuard::State signature;
        CorvaSave save;
        FromJson(CorvaSaveGuard::Unwrap(text, signature), save);
        benchmark::DoNotOptimize(save);
    }
}
BENCHMARK(ReadASaveBack)->Unit(benchmark::kMillisecond);

}  // namespace
