#include "tools/balance/Owners.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int DaysToPayOff = 100;  // in which a bus should have earned its price
constexpr int ReserveDays = 5;     // of salaries and rent, which are not spent on buses
constexpr Rupiah Reserve = 30'000'000;
constexpr int NewLookDays = 20;  // after which a timetable is thought over

struct Timetable {
    std::string routeId;
    Rupiah fare = 0;
    Rupiah perDay = 0;  // what it should bring in
};

// From what the route screen tells about a trip.
Rupiah ForecastPerDay(const CorvaSim& sim, BusState bus, const RouteDef& route, Rupiah fare) {
    bus.routeId = route.id;
    const Rupiah income = 2 * fare * sim.ForecastPassengers(bus, route.id, fare);
    const Rupiah profit = income - sim.ForecastTripCost(bus, route.id);
    const auto trips = sim.DepartureHours(route.id, bus.departHour).size();
    const double days = std::ceil(sim.TripHours(bus) / 24);
    return CorvaSim::Money(double(profit) * double(trips) / days);
}

// Buses of one company take each other's passengers away, so each gets a route of its own.
bool IsFree(const CorvaSim& sim, const BusState& bus, const RouteDef& route) {
    return route.from == sim.CityOf(bus) &&
           std::ranges::none_of(sim.S.buses, [&](const BusState& other) {
               return other.uid != bus.uid && other.routeId == route.id;
           });
}

Timetable BestTimetable(const CorvaSim& sim, const BusState& bus) {
    Timetable best;
    for (const RouteDef& route : sim.D->routes) {
        if (!IsFree(sim, bus, route)) continue;
        const Rupiah usual = sim.D->BaseTicket(route, sim.Spec(bus).cls);
        for (int percent = 80; percent <= 140; percent += 10) {
            const Rupiah fare = sim.ClampTicket(bus, route.id, usual * percent / 100);
            const Rupiah perDay = ForecastPerDay(sim, bus, route, fare);
            if (perDay > best.perDay) best = {route.id, fare, perDay};
        }
    }
    return best;
}

// Rivals come and the company's name grows, so what was best does not stay so.
void PlanTimetables(CorvaSim& sim) {
    for (const BusState& bus : sim.S.buses) {
        if (!bus.routeId.empty() && (sim.S.Day() + bus.uid) % NewLookDays != 0) continue;
        const Timetable best = BestTimetable(sim, bus);
        if (!best.routeId.empty()) sim.SetSchedule(bus.uid, best.routeId, best.fare, 7, true);
    }
}

bool BuyBusThatPays(CorvaSim& sim) {
    const Rupiah reserve = Reserve + ReserveDays * sim.DailyFixedCost();
    int best = -1;
    Rupiah bestGain = 0;
    const std::vector<BusState>& market = sim.Market();
    for (int i = 0; i < int(market.size()); i++) {
        const BusState& bus = market[i];
        if (bus.purchasePrice + reserve > sim.S.cash) continue;
        const Rupiah gain = DaysToPayOff * BestTimetable(sim, bus).perDay - bus.purchasePrice;
        if (gain > bestGain) {
            bestGain = gain;
            best = i;
        }
    }
    return best >= 0 && sim.Buy(best);
}

// The best of those who are looking for work, until there are enough.
void HireUpTo(CorvaSim& sim, StaffRole role, int count) {
    while (std::ranges::count(sim.S.staff, role, &StaffState::role) < count) {
        const std::vector<StaffState>& people = sim.Candidates();
        int best = -1;
        for (int i = 0; i < int(people.size()); i++) {
            if (people[i].role == role && (best < 0 || people[i].skill > people[best].skill))
                best = i;
        }
        if (best < 0 || !sim.Hire(best)) return;
    }
}

void StaffUp(CorvaSim& sim) {
    const int buses = int(sim.S.buses.size());
    const auto longTrips = std::ranges::count_if(
        sim.S.buses, [&sim](const BusState& bus) { return sim.NeedsTwoDrivers(bus); });
    HireUpTo(sim, StaffRole::Driver, buses + int(longTrips) + buses / 4);
    HireUpTo(sim, StaffRole::Conductor, buses);
    HireUpTo(sim, StaffRole::Mechanic, std::min(buses / 4, 4));
    HireUpTo(sim, StaffRole::Admin, std::min(buses / 5, 3));
    sim.AutoAssignAllCrew();
}

}  // namespace

void SensibleOwner(CorvaSim& sim) {
    // One loan gets the company going. It is paid back as soon as that does not hurt.
    const CorvaSave& S = sim.S;
    if (S.Day() == 3) sim.TakeLoan(CorvaSim::LoanOptions[0], CorvaSim::LoanTenors[1], false);
    if (S.Day() > 60 && !S.loans.empty() && S.cash > 2 * sim.Debt()) sim.RepayEarly(S.loans[0].uid);

    const int before = int(S.buses.size());
    while (BuyBusThatPays(sim)) {
    }
    const bool full = sim.BusesIn("") == sim.Capacity();
    if (full && sim.UpgradeCost() > 0 &&
        S.cash > sim.UpgradeCost() + 2 * ReserveDays * sim.DailyFixedCost())
        sim.UpgradeGarage();

    PlanTimetables(sim);
    StaffUp(sim);
    if (before == 0 && !S.buses.empty()) sim.TryDepart(S.buses[0].uid, true);
}

void CarelessOwner(CorvaSim& sim) {
    const CorvaSave& S = sim.S;
    sim.S.autoService = false;
    sim.TakeLoan(CorvaSim::LoanOptions[0], CorvaSim::LoanTenors[0], false);

    const std::vector<BusState>& market = sim.Market();
    int dearest = -1;
    for (int i = 0; i < int(market.size()); i++) {
        if (market[i].purchasePrice <= S.cash &&
            (dearest < 0 || market[i].purchasePrice > market[dearest].purchasePrice)) {
            dearest = i;
        }
    }
    if (dearest >= 0) sim.Buy(dearest);

    for (const BusState& bus : S.buses) {
        if (!bus.routeId.empty()) continue;
        const RouteDef& route = sim.D->routes[S.buses.size()];
        sim.SetSchedule(bus.uid, route.id, sim.MaxTicket(bus, route.id), 7, true);
    }
    HireUpTo(sim, StaffRole::Driver, 3 * int(S.buses.size()));
    sim.AutoAssignAllCrew();
}

void ContentOwner(CorvaSim& sim) {
    if (sim.S.buses.empty()) BuyBusThatPays(sim);
    PlanTimetables(sim);
    HireUpTo(sim, StaffRole::Driver, 1);
    sim.AutoAssignAllCrew();
}
