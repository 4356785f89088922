#include "tools/balance/Owners.h"

#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/sim/tables/Geography.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace {

constexpr int UsedBusDays = 100;  // in which it should have earned its price
constexpr int NewCoachDays = 300;
constexpr int ReserveDays = 5;  // of salaries and rent, which are not spent on buses
constexpr Rupiah Reserve = 30'000'000;
constexpr Rupiah Riches = 8'000'000'000;  // old buses are no longer good enough

constexpr int BusesPerRoute = 2;  // more would only take each other's passengers away
constexpr int NewLookDays = 20;   // after which a timetable is thought over

// What an owner does in his own way. The sensible one leaves it as it is.
struct Habits {
    const char* onlyModel = nullptr;
    int onlyFare = 0;  // percent of the usual one
    bool oneRoute = false;
    size_t branches = 2;
};

struct Timetable {
    std::string routeId;
    Rupiah fare = 0;
    int hour = 0;
    Rupiah perDay = 0;  // what it should bring in
};

// From what the route screen tells about a trip.
Rupiah ForecastPerDay(const CorvaSim& sim, const BusState& bus, Rupiah fare) {
    const Rupiah income = 2 * fare * sim.ForecastPassengers(bus, bus.routeId, fare);
    const Rupiah profit = income - sim.ForecastTripCost(bus, bus.routeId);
    const auto trips = sim.DepartureHours(bus.routeId, bus.departHour).size();
    return profit * Rupiah(trips) / sim.CycleDays(bus.routeId);
}

// The route that the others drive already, if they keep to one.
bool Considers(const Habits& habits, const CorvaSim& sim, const RouteDef& route) {
    if (!habits.oneRoute) return true;
    const std::string city = route.from;
    return std::ranges::none_of(sim.S.buses, [&](const BusState& other) {
        return !other.routeId.empty() && sim.CityOf(other) == city && other.routeId != route.id;
    });
}

Timetable BestTimetable(const CorvaSim& sim, BusState bus, const Habits& habits) {
    Timetable best;
    const std::string city = sim.CityOf(bus);
    for (const RouteDef& route : sim.D->routes) {
        if (route.from != city) continue;
        const auto others = std::ranges::count_if(sim.S.buses, [&](const BusState& other) {
            return other.uid != bus.uid && other.routeId == route.id;
        });
        if (!Considers(habits, sim, route) || (others >= BusesPerRoute && !habits.oneRoute))
            continue;

        bus.routeId = route.id;
        bus.departHour = others == 0 ? 7 : others == 1 ? 12 : sim.BestHour(bus, route.id);
        const Rupiah usual = sim.D->BaseTicket(route, sim.Spec(bus).cls);
        for (int percent = 80; percent <= 140; percent += 10) {
            if (habits.onlyFare > 0 && percent != habits.onlyFare) continue;
            const Rupiah fare = sim.ClampTicket(bus, route.id, usual * percent / 100);
            const Rupiah perDay = ForecastPerDay(sim, bus, fare);
            if (perDay > best.perDay) best = {route.id, fare, bus.departHour, perDay};
        }
    }
    return best;
}

// Rivals come and the company's name grows, so what was best does not stay so.
void PlanTimetables(CorvaSim& sim, const Habits& habits) {
    for (const BusState& bus : sim.S.buses) {
        if (!bus.routeId.empty() && (sim.S.Day() + bus.uid) % NewLookDays != 0) continue;
        const Timetable best = BestTimetable(sim, bus, habits);
        if (!best.routeId.empty())
            sim.SetSchedule(bus.uid, best.routeId, best.fare, best.hour, true);
    }
}

// What the bus will have earned beyond its price by then. Nothing if there is no money for it.
Rupiah GainAfter(int days, const CorvaSim& sim, const BusState& bus, const Habits& habits) {
    const Rupiah reserve = Reserve + ReserveDays * sim.DailyFixedCost();
    if (bus.purchasePrice + reserve > sim.S.cash) return 0;
    return days * BestTimetable(sim, bus, habits).perDay - bus.purchasePrice;
}

bool BuyUsedBus(CorvaSim& sim, const std::string& pool, const Habits& habits) {
    int best = -1;
    Rupiah bestGain = 0;
    const std::vector<BusState>& market = sim.Market();
    for (int i = 0; i < int(market.size()); i++) {
        BusState bus = market[i];
        if (habits.onlyModel && bus.model != habits.onlyModel) continue;
        bus.pool = pool;
        const Rupiah gain = GainAfter(UsedBusDays, sim, bus, habits);
        if (gain > bestGain) {
            bestGain = gain;
            best = i;
        }
    }
    sim.BuyPool = pool;
    return best >= 0 && sim.Buy(best);
}

BusState NewCoach(const char* model, const char* chassis, const char* layoutId) {
    const LayoutDef* layout = CorvaKaroseri::LayoutOf(layoutId);
    BusState coach;
    coach.uid = -100 - layout->cls;
    coach.model = model;
    coach.chassis = chassis;
    coach.layout = layoutId;
    coach.seatsOpt = CorvaKaroseri::SeatOptions(model, layout).front();
    coach.interior = InteriorSpec{.builder = CorvaKaroseri::MakerOf(model)->id};
    coach.purchasePrice = CorvaKaroseri::ChassisOf(chassis)->price +
                          CorvaKaroseri::OrderPrice(
                              model, layout, coach.seatsOpt, false, false, coach.interior);
    return coach;
}

bool OrderCoach(CorvaSim& sim, const std::string& pool, const Habits& habits) {
    BusState best;
    Rupiah bestGain = 0;
    for (BusState coach : {NewCoach("sleeper", "Sasis_02_Medium_Udara", "eks22"),
             NewCoach("sleeper", "Sasis_03_Premium_Udara", "sleeper21"),
             NewCoach("zt5dd", "Sasis_04_Tronton_A", "dd")}) {
        coach.pool = pool;
        const Rupiah gain = GainAfter(NewCoachDays, sim, coach, habits);
        if (gain > bestGain) {
            bestGain = gain;
            best = coach;
        }
    }
    return bestGain > 0 && sim.BuyChassis(best.chassis) &&
           sim.OrderBody(sim.S.nextUid - 1, best.model, best.layout, best.seatsOpt, false, false,
               pool, best.interior);
}

// Makes room for a new coach.
void ReplaceWeakestBus(CorvaSim& sim, const Habits& habits) {
    const BusState* weakest = nullptr;
    for (const BusState& bus : sim.S.buses) {
        if (bus.status != BusStatus::Parked || !bus.layout.empty() || bus.lifeTrips == 0) continue;
        if (!weakest || bus.lastTripProfit < weakest->lastTripProfit) weakest = &bus;
    }
    if (!weakest) return;
    const std::string pool = sim.PoolOf(*weakest);
    if (sim.Sell(weakest->uid)) OrderCoach(sim, pool, habits);
}

// The busiest city of an island where the company is not at home yet.
std::string CityForBranch(const CorvaSim& sim) {
    std::set<std::string_view> islands;
    for (const std::string& pool : sim.Pools())
        islands.insert(Geography::IslandOf(sim.PoolCity(pool)));

    std::string best;
    int most = 0;
    for (const HomeBaseDef& home : *sim.D->homeBases) {
        int passengers = 0;
        for (const RouteDef& route : sim.D->RoutesOf(home.id))
            passengers += route.dailyDemand;
        if (passengers > most && !islands.contains(Geography::IslandOf(home.city))) {
            most = passengers;
            best = home.id;
        }
    }
    return best;
}

void Build(CorvaSim& sim, const Habits& habits) {
    constexpr int LevelForBranches = 3;
    const Rupiah spare = sim.S.cash - 2 * ReserveDays * sim.DailyFixedCost();
    if (sim.S.garageLevel >= LevelForBranches && sim.S.branches.size() < habits.branches) {
        const std::string city = CityForBranch(sim);
        if (spare > sim.BranchCost(city, 0)) sim.OpenBranch(city);
    } else if (sim.UpgradeCost() > 0 && spare > sim.UpgradeCost()) {
        sim.UpgradeGarage();
    }
}

void Grow(CorvaSim& sim, const Habits& habits) {
    bool full = true;
    for (const std::string& pool : sim.Pools()) {
        while (sim.PoolHasRoomForOrder(pool) && BuyUsedBus(sim, pool, habits)) {
        }
        full = full && !sim.PoolHasRoomForOrder(pool);
    }
    if (!full) return;
    Build(sim, habits);
    // The second target asks for many buses, so none is sold before.
    if (sim.S.successTier > 1 && sim.S.cash > Riches && !habits.onlyModel)
        ReplaceWeakestBus(sim, habits);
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

void Run(CorvaSim& sim, const Habits& habits) {
    // One loan gets the company going. It is paid back as soon as that does not hurt.
    const CorvaSave& S = sim.S;
    if (S.Day() == 3) sim.TakeLoan(CorvaSim::LoanOptions[0], CorvaSim::LoanTenors[1], false);
    if (S.Day() > 60 && !S.loans.empty() && S.cash > 2 * sim.Debt()) sim.RepayEarly(S.loans[0].uid);
    for (int tier = 1; tier <= S.successTier; tier++)
        sim.ClaimTierBonus(tier, false, "");

    const bool first = S.buses.empty();
    Grow(sim, habits);
    PlanTimetables(sim, habits);
    StaffUp(sim);
    if (first && !S.buses.empty()) sim.TryDepart(S.buses[0].uid, true);
}

}  // namespace

void SensibleOwner(CorvaSim& sim) {
    Run(sim, {});
}

void BranchingOwner(CorvaSim& sim) {
    Run(sim, {.branches = 37});
}

void OneModelOwner(CorvaSim& sim) {
    Run(sim, {.onlyModel = "medium", .onlyFare = 120});
}

void OneFareOwner(CorvaSim& sim) {
    Run(sim, {.onlyFare = 120});
}

void OneRouteOwner(CorvaSim& sim) {
    Run(sim, {.oneRoute = true});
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
    if (!sim.S.buses.empty() || !sim.Buy(0)) return;
    const BusState& bus = sim.S.buses[0];
    const RouteDef& route = sim.D->routes[0];
    sim.SetSchedule(bus.uid, route.id, sim.D->BaseTicket(route, sim.Spec(bus).cls), 7, true);
    HireUpTo(sim, StaffRole::Driver, 1);
    sim.AutoAssignAllCrew();
}
