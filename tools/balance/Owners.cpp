#include "tools/balance/Owners.h"

#include "bus_company/sim/tables/Geography.h"
#include "tools/balance/Buses.h"

#include <algorithm>
#include <set>

namespace {

constexpr int PoorDays = 100;  // in which a bus should have earned its price
constexpr int RichDays = 700;
constexpr int ReserveDays = 5;  // of salaries and rent, which are not spent on buses
constexpr Rupiah Reserve = 30'000'000;
constexpr Rupiah Riches = 8'000'000'000;  // from here on a good bus counts more than a cheap one

constexpr int BusesPerRoute = 2;  // more would only take each other's passengers away
constexpr int NewLookDays = 20;   // after which a timetable is thought over

// What an owner does in his own way. The sensible one leaves it as it is.
struct Habits {
    const char* onlyModel = nullptr;
    int onlyFare = 0;  // percent of the usual one
    bool oneRoute = false;
    bool branches = false;  // rather than a larger garage
};

struct Timetable {
    std::string routeId;
    Rupiah fare = 0;
    int hour = 0;
    Rupiah perDay = 0;  // what it should bring in
};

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
        if (!best.routeId.empty()) sim.SetSchedule(bus.uid, {best.routeId, best.fare, best.hour});
    }
}

// What the bus will have earned beyond its price after some time. Nothing if there is no money for
// it.
Rupiah Gain(const CorvaSim& sim, const BusState& bus, const Habits& habits) {
    const Rupiah reserve = Reserve + ReserveDays * sim.DailyFixedCost();
    if (bus.purchasePrice + reserve > sim.S.cash) return 0;
    const int days = sim.S.cash > Riches ? RichDays : PoorDays;
    return days * BestTimetable(sim, bus, habits).perDay - bus.purchasePrice;
}

// Used or built anew, whatever will have earned most.
bool BuyBus(CorvaSim& sim, const std::string& pool, const Habits& habits) {
    static const std::vector<BusState> coaches = AllCoaches();
    std::vector<BusState> offers = sim.Market();
    const int used = int(offers.size());
    offers.insert(offers.end(), coaches.begin(), coaches.end());

    int best = -1;
    Rupiah bestGain = 0;
    for (int i = 0; i < int(offers.size()); i++) {
        if (habits.onlyModel && offers[i].model != habits.onlyModel) continue;
        offers[i].pool = pool;
        const Rupiah gain = Gain(sim, offers[i], habits);
        if (gain > bestGain) {
            bestGain = gain;
            best = i;
        }
    }
    if (best < 0) return false;

    sim.BuyPool = pool;
    if (best < used) return sim.Buy(best);
    const BusState& coach = offers[best];
    return sim.BuyChassis(coach.chassis) &&
           sim.OrderBody(sim.S.nextUid - 1, coach.model, coach.layout, coach.seatsOpt, false, false,
               pool, coach.interior);
}

// Makes room for a new coach, a few at a time.
void ReplaceWeakestBus(CorvaSim& sim, const Habits& habits) {
    constexpr size_t AtATime = 3;
    if (sim.S.cash < Riches || sim.S.karoseri.size() >= AtATime) return;
    const BusState* weakest = nullptr;
    for (const BusState& bus : sim.S.buses) {
        if (bus.status != BusStatus::Parked || !bus.layout.empty() || bus.lifeTrips == 0) continue;
        if (!weakest || bus.lastTripProfit < weakest->lastTripProfit) weakest = &bus;
    }
    if (!weakest) return;
    const std::string pool = sim.PoolOf(*weakest);
    if (sim.Sell(weakest->uid)) BuyBus(sim, pool, habits);
}

// The busiest city where the company is not at home yet, on an island of its own as long as there
// is one.
std::string CityForBranch(const CorvaSim& sim) {
    std::set<std::string_view> islands;
    std::set<std::string> cities;
    for (const std::string& pool : sim.Pools()) {
        islands.insert(Geography::IslandOf(sim.PoolCity(pool)));
        cities.insert(sim.PoolCity(pool));
    }

    std::string best;
    int most = 0;
    for (const HomeBaseDef& home : *sim.D->homeBases) {
        if (cities.contains(home.city)) continue;
        int passengers = islands.contains(Geography::IslandOf(home.city)) ? 1 : 1'000'000;
        for (const RouteDef& route : sim.D->RoutesOf(home.id))
            passengers += route.dailyDemand;
        if (passengers > most) {
            most = passengers;
            best = home.id;
        }
    }
    return best;
}

// Room for more buses: what it costs to build, and for each day after.
struct Site {
    std::string branch;  // none: the garage at home
    bool isNew = false;
    int places = 0;
    Rupiah price = 0;
    Rupiah perDay = 0;

    Rupiah PricePerPlace() const { return (price + RichDays * perDay) / places; }
};

std::vector<Site> Sites(const CorvaSim& sim) {
    const CorvaData& D = *sim.D;
    std::vector<Site> sites;
    if (const size_t next = sim.S.garageLevel + 1; next < D.garageCapacity.size()) {
        sites.push_back({"", false, D.garageCapacity[next] - D.garageCapacity[next - 1],
            sim.UpgradeCost(), D.officeCostPerDay[next] - D.officeCostPerDay[next - 1]});
    }
    const BranchDef& def = D.branch;
    for (const BranchState& branch : sim.S.branches) {
        const size_t next = branch.level + 1;
        if (next >= def.capacity.size()) continue;
        sites.push_back({branch.id, false, def.capacity[next] - def.capacity[next - 1],
            sim.BranchCost(branch.id, int(next)),
            def.officePerDay[next] - def.officePerDay[next - 1]});
    }
    constexpr int LevelForBranches = 3;
    const std::string city = CityForBranch(sim);
    if (sim.S.garageLevel >= LevelForBranches && !city.empty()) {
        sites.push_back(
            {city, true, def.capacity[0], sim.BranchCost(city, 0), def.officePerDay[0]});
    }
    return sites;
}

// The next place to grow, as soon as there is money for it. The second target asks for branches on
// other islands, so they come once there are buses enough to pay for them.
void Build(CorvaSim& sim, const Habits& habits) {
    constexpr size_t BranchesForTarget = 2, BusesForTarget = 40;
    const Site* best = nullptr;
    const std::vector<Site> sites = Sites(sim);
    for (const Site& site : sites) {
        const bool wanted = site.isNew &&
                            (habits.branches || (sim.S.buses.size() >= BusesForTarget &&
                                                    sim.S.branches.size() < BranchesForTarget));
        if (wanted) {
            best = &site;
            break;
        }
        if (!best || site.PricePerPlace() < best->PricePerPlace()) best = &site;
    }
    if (!best || sim.S.cash - 2 * ReserveDays * sim.DailyFixedCost() < best->price) return;
    if (best->isNew)
        sim.OpenBranch(best->branch);
    else if (best->branch.empty())
        sim.UpgradeGarage();
    else
        sim.UpgradeBranch(best->branch);
}

void Grow(CorvaSim& sim, const Habits& habits) {
    bool full = true;
    for (const std::string& pool : sim.Pools()) {
        while (sim.PoolHasRoomForOrder(pool) && BuyBus(sim, pool, habits)) {
        }
        full = full && !sim.PoolHasRoomForOrder(pool);
    }
    // Who is rich and still finds no bus worth its price has enough of them in his cities.
    if (!full && sim.S.cash < Riches) return;
    Build(sim, habits);
    if (!habits.onlyModel) ReplaceWeakestBus(sim, habits);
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

// The third target asks for a tour and for a bus of each class.
void TakeACharter(CorvaSim& sim) {
    if (sim.S.successTier != 2 || sim.S.chartersDone > 0) return;
    for (const CharterOffer& offer : sim.Charters()) {
        for (const BusState& bus : sim.S.buses) {
            if (sim.CharterBlock(offer, bus).empty() && sim.AcceptCharter(offer.id, bus.uid))
                return;
        }
    }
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
    TakeACharter(sim);
    if (first && !S.buses.empty()) sim.TryDepart(S.buses[0].uid, true);
}

}  // namespace

void SensibleOwner(CorvaSim& sim) {
    Run(sim, {});
}

void BranchingOwner(CorvaSim& sim) {
    Run(sim, {.branches = true});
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
        sim.SetSchedule(bus.uid, {route.id, sim.MaxTicket(bus, route.id)});
    }
    HireUpTo(sim, StaffRole::Driver, 3 * int(S.buses.size()));
    sim.AutoAssignAllCrew();
}

void ContentOwner(CorvaSim& sim) {
    if (!sim.S.buses.empty() || !sim.Buy(0)) return;
    const BusState& bus = sim.S.buses[0];
    const RouteDef& route = sim.D->routes[0];
    sim.SetSchedule(bus.uid, {route.id, sim.D->BaseTicket(route, sim.Spec(bus).cls)});
    HireUpTo(sim, StaffRole::Driver, 1);
    sim.AutoAssignAllCrew();
}
