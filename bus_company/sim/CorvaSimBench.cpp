#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/TestCatalogue.h"

#include <benchmark/benchmark.h>

namespace {

struct Packaged {
    Packaged() {
        Files::SetDataFolder("/tmp/kelvane-bench");
        Resources::Replace("Corva/CorvaData", ToJson(TestCatalogue()));
    }
};

// A company after some years: its buses run on all routes, and every list is as long as it gets.
struct GrownCompany : Packaged {
    explicit GrownCompany(int buses) {
        sim.NewGame("PO Besar", true, 0, "sby");
        sim.S.garageLevel = 5;
        sim.S.cash = sim.S.openingCash = 50'000'000'000;
        for (int i = 0; i < buses; i++) {
            BusState& bus = sim.S.buses.Add();
            bus.uid = sim.S.nextUid++;
            bus.model = sim.D->busModels[i % 5].id;
            bus.plate = "L 7" + std::to_string(i) + " UZ";
            bus.year = 2024;
            bus.condition = 90;
            bus.bookValue = 600'000'000;
            bus.routeId = sim.D->routes[i % 4].id;
            bus.ticketPrice = 100'000;
            bus.departHour = 5 + i % 15;
            bus.driverUid = AddStaff(StaffRole::Driver);
            bus.conductorUid = AddStaff(StaffRole::Conductor);
            if (i % 2) AddStaff(StaffRole::Driver);
        }
        for (int i = 0; i < 4000; i++) {
            const std::string src = "leg:" + std::to_string(i % 100) + ":" +
                                    std::to_string(i * 1440) + ":0";
            sim.Post("ticket", 3'250'000, 3'250'000, src, src);
        }
        for (int day = -399; day <= 0; day++)
            sim.PostOn(day, "fuel", 1'250'000, -1'250'000, "fuel");
        for (int i = 0; i < 120; i++)
            sim.Log("Medium bus (L 1234 UZ) back from Surabaya, profit Rp 4.250.000");
    }

    int AddStaff(StaffRole role) {
        StaffState& person = sim.S.staff.Add();
        person.uid = sim.S.nextUid++;
        person.name = "Hendra Kurniawan";
        person.role = role;
        person.skill = 3;
        person.salary = 4'200'000;
        return person.uid;
    }

    CorvaSim sim;
};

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

void AGameDayInStepsOfTenMinutes(benchmark::State& state) {
    GrownCompany company(80);
    CorvaSim& sim = company.sim;
    CorvaSim::Offline = true;  // without the saves
    for (auto _ : state) {
        for (int step = 0; step < 144; step++) {
            const int day = sim.S.Day();
            sim.S.minute += 10;
            if (sim.S.Day() != day) sim.CloseDay(day);
            sim.Tick(10);
        }
    }
    CorvaSim::Offline = false;
}
BENCHMARK(AGameDayInStepsOfTenMinutes)->Unit(benchmark::kMillisecond);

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
