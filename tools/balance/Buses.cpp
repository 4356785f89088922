#include "tools/balance/Buses.h"

#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "tools/balance/Plans.h"

#include <algorithm>
#include <functional>

namespace {

constexpr int Today = 2027;  // when all companies are founded

// As they stand in the market, and the same for every city.
std::vector<BusState> UsedBuses(const CorvaData& data) {
    constexpr double ShareLeft = 0.3;
    constexpr int Age = 8;
    std::vector<BusState> buses;
    for (const BusModelDef& model : data.busModels) {
        if (CorvaKaroseri::InProduction(model.id)) continue;
        BusState& bus = buses.emplace_back();
        bus.uid = -int(buses.size());
        bus.model = model.id;
        bus.condition = 80;
        bus.year = Today - Age;
        bus.purchasePrice = CorvaSim::Money(double(model.priceNew) * ShareLeft);
    }
    return buses;
}

// A bus gets older, and the money for it could have paid back a loan.
double CapitalPerDay(const CorvaSim& sim, const BusState& bus) {
    const double perYear = double(sim.D->depreciationPerYear) + double(sim.D->loanAnnualRate);
    return perYear / 365 * double(bus.purchasePrice);
}

size_t RoadOf(const RouteDef& route) {
    enum { Commuters, NextTowns, Mountains, Far, VeryFar };
    constexpr float CommuterKm = 110, NextTownKm = 300, FarKm = 700, MountainKmPerHour = 36;
    if (route.km <= CommuterKm) return Commuters;
    if (route.km / route.hours < MountainKmPerHour) return Mountains;
    return route.km <= NextTownKm ? NextTowns : route.km <= FarKm ? Far : VeryFar;
}

std::string KindOf(const CorvaSim& sim, const BusState& bus) {
    return bus.layout.empty() ? std::string("used ") + CorvaKaroseri::ClassNames[sim.Spec(bus).cls]
                              : "new " + bus.layout;
}

// The kind of bus that has most left when it has paid for itself.
std::string BestKind(const CorvaSim& sim, const std::vector<BusState>& buses,
    const std::function<Plan(const BusState&)>& planFor) {
    auto left = [&](const BusState& bus) { return planFor(bus).perDay - CapitalPerDay(sim, bus); };
    return KindOf(sim, *std::ranges::max_element(buses, {}, left));
}

// Everybody goes home for the holidays.
void BeginLebaran(CorvaSim& sim) {
    sim.S.events.push_back({.id = "lebaran", .startDay = 0, .endDay = 9, .demandMul = 1.7f});
}

}  // namespace

std::vector<BusState> AllCoaches() {
    std::vector<BusState> coaches;
    for (const char* model : {"dd", "sleeper", "zt5dd"}) {
        for (const LayoutDef& layout : CorvaKaroseri::Layouts()) {
            const ChassisDef* below = nullptr;
            for (const ChassisDef& chassis : CorvaKaroseri::Chassis()) {
                if (CorvaKaroseri::Orderable(model, chassis.id) &&
                    CorvaKaroseri::LayoutOnChassis(&layout, chassis.id) &&
                    (!below || chassis.price < below->price)) {
                    below = &chassis;
                }
            }
            if (!below || !CorvaKaroseri::LayoutFits(model, &layout)) continue;

            BusState& coach = coaches.emplace_back();
            coach.uid = -100 - int(coaches.size());
            coach.model = model;
            coach.year = Today;
            coach.condition = 95;
            coach.chassis = below->id;
            coach.layout = layout.id;
            coach.seatsOpt = CorvaKaroseri::SeatOptions(model, &layout).front();
            coach.interior = InteriorSpec{.builder = CorvaKaroseri::MakerOf(model)->id};
            coach.purchasePrice = below->price + CorvaKaroseri::OrderPrice(model, &layout,
                                                     coach.seatsOpt, false, false, coach.interior);
        }
    }
    return coaches;
}

Wins BestBuses() {
    constexpr int NightHour = 21;
    Wins wins;
    for (const HomeBaseDef& home : *CorvaData::Load()->homeBases) {
        CorvaSim sim;
        const CorvaSim::OneSave atTheEnd(sim);
        sim.NewGame("PO Coba", true, 0, home.id);
        sim.S.reputation = 4.5f;
        sim.S.garageLevel = 3;
        std::vector<BusState> buses = UsedBuses(*sim.D);
        for (const BusState& coach : AllCoaches())
            buses.push_back(coach);

        for (const RouteDef& route : sim.D->routes) {
            auto anyHour = [&](const BusState& bus) { return BestPlanOn(sim, bus, route, {}); };
            auto atNight = [&](BusState bus) {
                bus.routeId = route.id;
                bus.departHour = NightHour;
                return BestFare(sim, bus, {});
            };
            wins[BestKind(sim, buses, anyHour)][RoadOf(route)]++;
            wins[BestKind(sim, buses, atNight)][ByNight]++;
            BeginLebaran(sim);
            wins[BestKind(sim, buses, anyHour)][AtLebaran]++;
            sim.S.events.clear();
        }
    }
    return wins;
}
