#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/tables/Geography.h"

#include <benchmark/benchmark.h>

namespace {

// As many routes as a real city has.
std::vector<RouteDef> RoutesFrom(const HomeBaseDef& home) {
    std::vector<RouteDef> routes;
    for (const Geography::City& city : Geography::Cities()) {
        const float km = Geography::RoadKm(home.city, city.name);
        if (km < 50 || km > 800 || routes.size() == 75) continue;
        RouteDef& route = routes.emplace_back();
        route.id = home.id + "-" + std::string(city.name);
        route.from = home.city;
        route.to = city.name;
        route.km = km;
        route.hours = km / 60;
        route.toll = Rupiah(km) * 500;
        route.ticketEco = Rupiah(km) * 400;
        route.dailyDemand = 600;
    }
    return routes;
}

CorvaData LargeCatalogue() {
    CorvaData data = TestCatalogue();
    data.homeBases->push_back({"dps", "Denpasar", "Bali", {"DK"}});
    for (HomeBaseDef& home : *data.homeBases)
        home.routes = RoutesFrom(home);
    data.routes = std::exchange(data.homeBases->front().routes, {});

    data.competitors.clear();
    for (int i = 0; i < 12; i++) {
        CompetitorDef& rival = data.competitors.emplace_back(
            CompetitorDef{"PO Melati " + std::string(i, 'I'), {}, 5, 1, 3, 0.5f});
        for (int route = 0; route < 4; route++)
            rival.routes.push_back(data.routes[i * 5 + route].id);
    }
    return data;
}

struct Packaged {
    Packaged() {
        Files::SetDataFolder("/tmp/kelvane-bench");
        Resources::Replace("Corva/CorvaData", ToJson(LargeCatalogue()));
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
            bus.routeId = sim.D->routes[i * 11 % sim.D->routes.size()].id;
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
