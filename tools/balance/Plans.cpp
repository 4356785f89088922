#include "tools/balance/Plans.h"

#include <algorithm>
#include <limits>
#include <span>
#include <vector>

namespace {

constexpr size_t CloserLooks = 4;  // at the routes that promise most at first sight

// What repairs cost for each kilometre: a service makes good what the way has worn off.
double UpkeepPerKm(const CorvaSim& sim, BusState bus) {
    constexpr float Worn = CorvaSim::AutoServiceBelow, Good = 95;
    bus.condition = Worn;
    const double perPoint = double(sim.ServiceCost(bus)) / (Good - Worn);
    return perPoint * sim.E().wearPerKm * sim.AgeWear(bus) * (1 - sim.MechanicWearCut());
}

// The route that the others drive already, if they keep to one.
bool Considers(const Habits& habits, const CorvaSim& sim, const RouteDef& route) {
    if (!habits.oneRoute) return true;
    return std::ranges::none_of(sim.S.buses, [&](const BusState& other) {
        return !other.routeId.empty() && other.routeId != route.id &&
               sim.CityOf(other) == route.from;
    });
}

}  // namespace

double EarnsPerDay(const CorvaSim& sim, const BusState& bus) {
    const RouteDef& route = *sim.D->Route(bus.routeId);
    const BusModelDef& spec = sim.Spec(bus);
    const float share = sim.MarketShare(bus, route, spec);
    const double waited = 60 * sim.SameRouteGapHours(bus, route.id, bus.departHour);
    auto aboard = [&](int hour, float mul) {
        const float wanted = mul * sim.WantedNoNoise(route, spec, share, hour, waited);
        return std::min(wanted, float(spec.seats));
    };

    const std::vector<int> hours = sim.DepartureHours(route.id, bus.departHour);
    double passengers = 0;
    for (const int hour : hours)
        passengers += aboard(hour, 1) + aboard(hour + int(route.hours + 1), sim.E().returnLegMul);
    const double income = passengers * double(bus.ticketPrice) *
                          (1 - double(sim.D->taxRateOnRevenue));
    const double perTrip = double(sim.ForecastTripCost(bus, route.id)) +
                           2 * route.km * UpkeepPerKm(sim, bus);
    return (income - double(hours.size()) * perTrip) / sim.CycleDays(route.id);
}

Plan BestFare(const CorvaSim& sim, BusState bus, const Habits& habits) {
    const Rupiah usual = sim.D->BaseTicket(*sim.D->Route(bus.routeId), sim.Spec(bus).cls);
    Plan best{.perDay = std::numeric_limits<double>::lowest()};
    for (int percent = 60; percent <= 150; percent += 10) {
        if (habits.onlyFare > 0 && percent != habits.onlyFare) continue;
        bus.ticketPrice = sim.ClampTicket(bus, bus.routeId, usual * percent / 100);
        const double perDay = EarnsPerDay(sim, bus);
        if (perDay > best.perDay) best = {bus.routeId, bus.ticketPrice, bus.departHour, perDay};
    }
    return best;
}

Plan BestPlanOn(const CorvaSim& sim, BusState bus, const RouteDef& route, const Habits& habits) {
    bus.routeId = route.id;
    bus.ticketPrice = sim.D->BaseTicket(route, sim.Spec(bus).cls);
    int bestHour = 0;
    double most = std::numeric_limits<double>::lowest();
    for (bus.departHour = 5; bus.departHour <= 21; bus.departHour += 2) {
        const double perDay = EarnsPerDay(sim, bus);
        if (perDay <= most) continue;
        most = perDay;
        bestHour = bus.departHour;
    }
    bus.departHour = bestHour;
    return BestFare(sim, bus, habits);
}

Plan BestPlan(const CorvaSim& sim, BusState bus, const Habits& habits) {
    struct Look {
        const RouteDef* route;
        double perDay;
    };
    std::vector<Look> looks;
    const std::string city = sim.CityOf(bus);
    for (const RouteDef& route : sim.D->routes) {
        if (route.from != city || !Considers(habits, sim, route)) continue;
        bus.routeId = route.id;
        bus.ticketPrice = sim.D->BaseTicket(route, sim.Spec(bus).cls);
        bus.departHour = sim.BestHour(bus, route.id);
        looks.push_back({&route, EarnsPerDay(sim, bus)});
    }
    const size_t closer = std::min(looks.size(), CloserLooks);
    std::ranges::partial_sort(looks, looks.begin() + long(closer), std::greater(), &Look::perDay);

    Plan best;
    for (const Look& look : std::span(looks).first(closer)) {
        const Plan plan = BestPlanOn(sim, bus, *look.route, habits);
        if (plan.perDay > best.perDay) best = plan;
    }
    return best;
}
