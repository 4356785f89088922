#include "tools/balance/Buses.h"

#include "bus_company/garage/rules/CorvaKaroseri.h"

#include <algorithm>
#include <limits>

namespace {

constexpr double CapitalPerYear = 0.3;  // what a bus costs for being there: it ages, and money does

// As they stand in the market, and the same for every city.
std::vector<BusState> UsedBuses(const CorvaData& data) {
    constexpr double ShareLeft = 0.3;
    std::vector<BusState> buses;
    for (const BusModelDef& model : data.busModels) {
        if (CorvaKaroseri::InProduction(model.id)) continue;
        BusState& bus = buses.emplace_back();
        bus.uid = -int(buses.size());
        bus.model = model.id;
        bus.condition = 70;
        bus.purchasePrice = CorvaSim::Money(double(model.priceNew) * ShareLeft);
    }
    return buses;
}

double BestPerDay(const CorvaSim& sim, BusState bus, const RouteDef& route) {
    bus.routeId = route.id;
    bus.departHour = 7;
    const Rupiah usual = sim.D->BaseTicket(route, sim.Spec(bus).cls);
    Rupiah best = std::numeric_limits<Rupiah>::min();
    for (int percent = 60; percent <= 150; percent += 10) {
        const Rupiah fare = sim.ClampTicket(bus, route.id, usual * percent / 100);
        best = std::max(best, ForecastPerDay(sim, bus, fare));
    }
    return double(best) - CapitalPerYear / 365 * double(bus.purchasePrice);
}

}  // namespace

Rupiah ForecastPerDay(const CorvaSim& sim, const BusState& bus, Rupiah fare) {
    const Rupiah income = 2 * fare * sim.ForecastPassengers(bus, bus.routeId, fare);
    const Rupiah profit = income - sim.ForecastTripCost(bus, bus.routeId);
    const auto trips = sim.DepartureHours(bus.routeId, bus.departHour).size();
    return profit * Rupiah(trips) / sim.CycleDays(bus.routeId);
}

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

std::map<std::string, std::array<int, 3>> BestBuses(const std::vector<std::string>& homes) {
    constexpr float NearKm = 150, FarKm = 400;
    std::map<std::string, std::array<int, 3>> wins;
    for (const std::string& home : homes) {
        CorvaSim sim;
        const CorvaSim::OneSave atTheEnd(sim);
        sim.NewGame("PO Coba", true, 0, home);
        sim.S.reputation = 4;
        sim.S.garageLevel = 3;
        std::vector<BusState> buses = UsedBuses(*sim.D);
        for (const BusState& coach : AllCoaches())
            buses.push_back(coach);
        for (const RouteDef& route : sim.D->routes) {
            const BusState* best = nullptr;
            double most = 0;
            for (const BusState& bus : buses) {
                const double perDay = BestPerDay(sim, bus, route);
                if (best && perDay <= most) continue;
                best = &bus;
                most = perDay;
            }
            const std::string kind = best->layout.empty()
                                         ? CorvaKaroseri::ClassNames[sim.Spec(*best).cls]
                                         : best->layout;
            wins[kind][route.km <= NearKm ? 0 : route.km < FarKm ? 1 : 2]++;
        }
    }
    return wins;
}
