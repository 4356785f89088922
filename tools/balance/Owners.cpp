#include "tools/balance/Owners.h"

#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/tables/Geography.h"
#include "tools/balance/Buses.h"
#include "tools/balance/Plans.h"

#include <algorithm>
#include <optional>
#include <set>

namespace {

constexpr Rupiah Riches = 8'000'000'000;  // more than any bus costs
constexpr int ReserveDays = 5;            // of salaries and rent, which are not spent on buses
constexpr Rupiah Reserve = 30'000'000;
constexpr double LongestPayback = 700;  // days in which a bus must have earned its price

constexpr int NewLookDays = 7;  // after which a timetable is thought over

// Rivals come, the company's name grows, and in the holidays everybody travels: what was best does
// not stay so.
void PlanTimetables(CorvaSim& sim, const Habits& habits) {
    for (const BusState& bus : sim.S.buses) {
        if (!bus.routeId.empty() && (sim.S.Day() + bus.uid) % NewLookDays != 0) continue;
        const Plan best = BestPlan(sim, bus, habits);
        if (!best.routeId.empty()) sim.SetSchedule(bus.uid, {best.routeId, best.fare, best.hour});
    }
}

// Where a new branch finds most passengers for its price. Until the second target is reached, it
// lies on an island of its own.
std::string CityForBranch(const CorvaSim& sim) {
    std::set<std::string_view> islands;
    std::set<std::string> cities;
    for (const std::string& pool : sim.Pools()) {
        islands.insert(Geography::IslandOf(sim.PoolCity(pool)));
        cities.insert(sim.PoolCity(pool));
    }

    std::string best;
    double most = 0;
    for (const HomeBaseDef& home : *sim.D->homeBases) {
        if (cities.contains(home.city)) continue;
        const bool wanted = sim.S.successTier < 2 &&
                            !islands.contains(Geography::IslandOf(home.city));
        double passengers = wanted ? 1'000'000 : 1;
        for (const RouteDef& route : sim.D->RoutesOf(home.id))
            passengers += route.dailyDemand;
        const double worth = passengers / double(sim.BranchCost(home.id, 0));
        if (worth > most) {
            most = worth;
            best = home.id;
        }
    }
    return best;
}

// Room for more buses: what it costs to build, and for each day after.
struct Site {
    static constexpr int HorizonDays = 700;  // for which its rent counts
    std::string branch;                      // none: the garage at home
    bool isNew = false;
    int places = 0;
    Rupiah price = 0;
    Rupiah perDay = 0;

    Rupiah PricePerPlace() const { return (price + HorizonDays * perDay) / places; }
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

Rupiah PriceOfAPlace(const CorvaSim& sim) {
    const std::vector<Site> sites = Sites(sim);
    return sites.empty() ? 0 : std::ranges::min(sites, {}, &Site::PricePerPlace).PricePerPlace();
}

struct Offer {
    BusState bus;
    int market = -1;  // its number there; a coach has none
    double perDay = 0;
};

// The third target asks for a bus of each class.
bool MissesClass(const CorvaSim& sim, int cls) {
    return sim.S.successTier == 2 && std::ranges::none_of(sim.S.buses, [&](const BusState& bus) {
        return sim.Spec(bus).cls == cls;
    });
}

// For the next target's last few buses it is enough that they lose no money.
bool IsNearTarget(const CorvaSim& sim) {
    constexpr int LastFew = 12;
    const int missing = ClampedAt(CorvaSim::TierBuses, sim.S.successTier) - int(sim.S.buses.size());
    return sim.S.successTier > 0 && missing > 0 && missing <= LastFew;
}

// Used or built anew, whatever brings most for the money that it and its place cost. None if it
// would never pay.
std::optional<Offer> BestOffer(CorvaSim& sim, const std::string& pool, const Habits& habits) {
    std::vector<Offer> offers;
    for (const BusState& used : sim.Market())
        offers.push_back({used, int(offers.size())});
    static const std::vector<BusState> coaches = AllCoaches();
    for (const BusState& coach : coaches)
        offers.push_back({coach});

    const Rupiah reserve = Reserve + ReserveDays * sim.DailyFixedCost();
    const double place = double(PriceOfAPlace(sim));
    const bool near = IsNearTarget(sim);
    std::optional<Offer> best;
    double bestReturn = 0;
    for (Offer& offer : offers) {
        if (habits.onlyModel && offer.bus.model != habits.onlyModel) continue;
        const double price = double(offer.bus.purchasePrice);
        if (offer.bus.purchasePrice + reserve > sim.S.cash) continue;
        offer.bus.pool = pool;
        offer.perDay = BestPlan(sim, offer.bus, habits).perDay;
        double gain = offer.perDay / (price + place);
        if (MissesClass(sim, sim.Spec(offer.bus).cls))
            gain += 1;
        else if (offer.perDay <= 0 || (offer.perDay * LongestPayback < price && !near))
            continue;
        if (gain <= bestReturn) continue;
        bestReturn = gain;
        best = offer;
    }
    return best;
}

bool Buy(CorvaSim& sim, const std::string& pool, const Offer& offer) {
    sim.BuyPool = pool;
    if (offer.market >= 0) return sim.Buy(offer.market);
    const BusState& coach = offer.bus;
    return sim.BuyChassis(coach.chassis) &&
           sim.OrderBody(sim.S.nextUid - 1, coach.model, coach.layout, coach.seatsOpt, false, false,
               pool, coach.interior);
}

bool BuyBus(CorvaSim& sim, const std::string& pool, const Habits& habits) {
    const std::optional<Offer> offer = BestOffer(sim, pool, habits);
    return offer && Buy(sim, pool, *offer);
}

// A full garage still gets better: each day one bus is compared with what could stand in its place.
void Renew(CorvaSim& sim, const Habits& habits) {
    constexpr double WorthIt = 500;  // days in which the difference must have paid for itself
    // Who has half of his buses rebuilt at once earns nothing meanwhile.
    if (10 * sim.S.karoseri.size() > sim.S.buses.size()) return;
    const BusState& old = sim.S.buses[size_t(sim.S.Day()) % sim.S.buses.size()];
    if (old.status != BusStatus::Parked || old.routeId.empty()) return;
    const std::string pool = sim.PoolOf(old);
    const std::optional<Offer> offer = BestOffer(sim, pool, habits);
    if (!offer) return;
    const double more = offer->perDay - std::max(0.0, EarnsPerDay(sim, old));
    const double price = double(offer->bus.purchasePrice - sim.ResaleValue(old));
    if (more * WorthIt > price && sim.Sell(old.uid)) Buy(sim, pool, *offer);
}

// The second target asks for branches on other islands, so they come once there are buses enough to
// pay for them.
bool WantsBranch(const CorvaSim& sim, const Habits& habits) {
    constexpr size_t BranchesForTarget = 2, BusesForTarget = 34;
    return habits.branches ||
           (sim.S.buses.size() >= BusesForTarget && sim.S.branches.size() < BranchesForTarget);
}

// The next place to grow, as soon as there is money for it.
void Build(CorvaSim& sim, const Habits& habits) {
    const Site* best = nullptr;
    std::vector<Site> sites = Sites(sim);
    // Who saves for the best one for months earns nothing with it meanwhile.
    constexpr int PatienceDays = 30;
    const Rupiah soon = std::max(sim.S.cash, sim.BookSums(sim.S.Day() - PatienceDays).opResult);
    if (!sites.empty()) {
        const Rupiah limit = std::max(soon, std::ranges::min(sites, {}, &Site::price).price);
        std::erase_if(sites, [limit](const Site& site) { return site.price > limit; });
    }
    for (const Site& site : sites) {
        if (site.isNew && WantsBranch(sim, habits)) {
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

// Each day he looks after another of his garages.
void Grow(CorvaSim& sim, const Habits& habits) {
    const std::vector<std::string> pools = sim.Pools();
    const std::string& pool = pools[size_t(sim.S.Day()) % pools.size()];
    while (sim.PoolHasRoomForOrder(pool) && BuyBus(sim, pool, habits)) {
    }
    const bool full = std::ranges::none_of(
        pools, [&sim](const std::string& each) { return sim.PoolHasRoomForOrder(each); });
    // Who is rich and still finds no bus worth its price has enough of them in his cities.
    if (!full && sim.S.cash < Riches) return;
    Build(sim, habits);
    if (sim.S.buses.empty() || WantsBranch(sim, habits) || IsNearTarget(sim)) return;
    Renew(sim, habits);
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

// The third target asks for routes to two islands.
void ServeIsland(CorvaSim& sim, std::string_view island, const Habits& habits) {
    const BusState* with = nullptr;
    Plan best;
    for (const BusState& bus : sim.S.buses) {
        const std::string city = sim.CityOf(bus);
        for (const RouteDef& route : sim.D->routes) {
            if (Geography::IslandOf(route.to) != island) continue;
            if (route.id == bus.routeId) return;
            if (route.from != city) continue;
            const Plan plan = BestPlanOn(sim, bus, route, habits);
            if (with && plan.perDay <= best.perDay) continue;
            with = &bus;
            best = plan;
        }
    }
    if (with) sim.SetSchedule(with->uid, {best.routeId, best.fare, best.hour});
}

// It also asks for a tour.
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

    while (S.autoService && sim.AutoServiceAt() < CorvaSim::AutoServiceMax)
        sim.StepAutoService(1);
    const bool first = S.buses.empty();
    Grow(sim, habits);
    PlanTimetables(sim, habits);
    if (S.successTier == 2) {
        for (const char* island : {"Sumatra", "Bali"})
            ServeIsland(sim, island, habits);
    }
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
    Run(sim, {.onlyFare = 100});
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
