/*
 * Handles the growth of the company's premises: the home garage, branch pools in other cities, and
 * the buses moved between them. Upgrades and openings share one path, in which Build checks the
 * cash and pays, the new level or branch is recorded, and ShowGrowth adds reputation, tells the
 * listeners and saves. A new branch also changes which routes are on offer, so RebuildRoutes puts
 * together a new catalogue view in D. The home garage goes by the empty pool name, branches by
 * their home id.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <unordered_set>

namespace {

constexpr const char* MainHome = "sby";

constexpr float GarageReputation = 0.15f;
constexpr float BranchReputation = 0.05f;

}  // namespace

// Gives 0 once the table ends, which means no further level rather than a free one. With costs of
// 0, 500 and 1500 million, level 0 pays 500 million for the next.
Rupiah CorvaSim::UpgradeCost() const {
    const size_t next = S.garageLevel + 1;
    return next < D->garageUpgradeCost.size() ? D->garageUpgradeCost[next] : 0;
}

// Levels count from 0 in the save and from 1 in what the player reads, hence the level + 1 in the
// texts.
bool CorvaSim::UpgradeGarage() {
    const int level = S.garageLevel + 1;
    if (level >= int(D->garageCapacity.size())) {
        return Refuse(TX::T("Garage is at maximum level"));
    }
    if (!Build("garage:" + std::to_string(level), UpgradeCost())) return false;

    S.garageLevel = level;
    Log(TX::F("Garage upgraded to level {0} (capacity {1} buses)", level + 1, Capacity()));
    Toast(TX::F("Garage level {0}! Capacity {1} buses", level + 1, Capacity()));
    ShowGrowth(GarageReputation);
    return true;
}

// A city on neither list falls into the last tier, 2. One on both counts as tier 0.
int CorvaSim::Tier(const std::string& homeId) const {
    if (std::ranges::count(BD().tier1, homeId)) return 0;
    return std::ranges::count(BD().tier2, homeId) ? 1 : 2;
}

Rupiah CorvaSim::LandPerM2(const std::string& homeId) const {
    return ClampedAt(BD().landPerM2, Tier(homeId));
}

// Each level adds to the land of the one before.
Rupiah CorvaSim::BranchCost(const std::string& homeId, int level) const {
    level = std::clamp(level, 0, int(BD().capacity.size()) - 1);
    const int before = level > 0 ? ClampedAt(BD().areaM2, level - 1) : 0;
    // Only the added land is charged. If level 0 had 400 square metres and level 1 had 600, the
    // upgrade would pay for 200.
    const int land = ClampedAt(BD().areaM2, level) - before;
    return ClampedAt(BD().buildCost, level) + land * LandPerM2(homeId);
}

bool CorvaSim::OpenBranch(const std::string& homeId) {
    // These cases return without a message: an unknown city, the home base itself, or a city that
    // already has a branch.
    if (!D->Home(homeId) || homeId == S.homeBase || Branch(homeId)) return false;
    if (!Build("branch:" + homeId + ":0", BranchCost(homeId, 0))) return false;

    S.branches.push_back({.id = homeId, .openDay = S.Day()});
    // Must follow the push_back, as it reads the routes of the branches in S.
    RebuildRoutes();
    const std::string city = PoolCity(homeId);
    Log(TX::F("Opened a branch pool in {0} (capacity {1} buses)", city, CapacityOf(homeId)));
    Toast(TX::F("Branch pool {0} opened! New routes from {0}", city));
    ShowGrowth(BranchReputation);
    return true;
}

bool CorvaSim::UpgradeBranch(const std::string& homeId) {
    const auto branch = std::ranges::find(S.branches, homeId, &BranchState::id);
    if (branch == S.branches.end()) return false;

    const int level = branch->level + 1;
    if (level >= int(BD().capacity.size())) return Refuse(TX::T("Garage is at maximum level"));
    const std::string src = "branch:" + homeId + ":" + std::to_string(level);
    if (!Build(src, BranchCost(homeId, level))) return false;

    branch->level = level;
    const std::string city = PoolCity(homeId);
    const int capacity = CapacityOf(homeId);
    Log(TX::F(
        "Branch pool {0} upgraded to level {1} (capacity {2} buses)", city, level + 1, capacity));
    Toast(TX::F("Pool {0} level {1}! Capacity {2} buses", city, level + 1, capacity));
    ShowGrowth(BranchReputation);
    return true;
}

// Cash equal to the price is enough. Callers change their level or branch only after this returns
// true, so a refusal leaves everything as it was.
bool CorvaSim::Build(const std::string& what, Rupiah price) {
    if (S.cash < price) return Refuse(TX::T("Not enough cash. Consider a bank loan"));
    Post("capex", price, -price, what);
    return true;
}

void CorvaSim::ShowGrowth(float reputation) {
    AddReputation(reputation);
    OnGarageChanged();
    // Saving comes after the reputation, so one save holds the payment, the new level and the
    // reputation.
    Save();
    OnChanged();
}

int CorvaSim::TotalCapacity() const {
    int sum = 0;
    for (const std::string& pool : Pools())
        sum += CapacityOf(pool);
    return sum;
}

std::vector<std::string> CorvaSim::Pools() const {
    std::vector<std::string> pools{""};
    for (const BranchState& branch : S.branches)
        pools.push_back(branch.id);
    return pools;
}

// The diesel, and what else the way costs.
Rupiah CorvaSim::MoveCost(const BusState& bus, const std::string& pool) const {
    // For 100 km at 5 km per litre and diesel at 10,000, the fuel comes to 200,000, with the
    // charge per km on top. Counting at least 1 km per litre avoids a division by zero.
    const float km = CityKm(CityOf(bus), PoolCity(pool));
    return Money(km / std::max(1.0f, Spec(bus).kmPerL) * D->solarPrice + km * BD().moveCostPerKm);
}

bool CorvaSim::MoveBus(int busUid, const std::string& to) {
    BusState* bus = Bus(busUid);
    // Anything that is not a branch, the home base's id included, means the home garage.
    const std::string pool = Branch(to) ? to : "";
    if (!bus || PoolOf(*bus) == pool) return false;
    // A bus can be marked as parked while it is still arriving, and that one has to wait too.
    if (bus->status != BusStatus::Parked || Arriving(*bus)) {
        return Refuse(TX::T("Bus must be parked in the garage to move"));
    }
    const std::string from = CityOf(*bus), city = PoolCity(pool);
    const int capacity = CapacityOf(pool);
    if (BusesIn(pool) >= capacity) {
        return Refuse(TX::F("Pool {0} is full ({1} buses)", city, capacity));
    }
    const Rupiah cost = MoveCost(*bus, pool);
    if (S.cash < cost) return Refuse(TX::T("Not enough cash"));

    // Every refusal lies above this line. Listeners hear of the removal while the bus still has
    // its old slot and pool, and of the addition once it has the new ones.
    OnBusRemoved(*bus);
    Post("other", -cost, -cost,
        "move:" + std::to_string(busUid) + ":" + std::to_string(Cut(S.minute)));
    bus->slot = FreeSlot(pool);
    bus->pool = pool;
    const RouteDef* route = D->Route(bus->routeId);
    // A route that starts elsewhere cannot be served from the new pool, so it goes together with
    // its fare. One that starts in the new city stays.
    if (route && route->from != city) {
        bus->routeId.clear();
        bus->ticketPrice = 0;
    }
    Log(TX::F("{0} moved from {1} to pool {2} (Rp {3})", BusName(*bus), from, city, Rp(cost)));
    Toast(TX::F("{0} moved to pool {1}", BusName(*bus), city));
    OnBusAdded(*bus);
    OnBusMoved(*bus);
    Save();
    OnChanged();
    return true;
}

void CorvaSim::RebuildRoutes() {
    // Starts afresh from the loaded catalogue, so routes from an earlier call do not pile up.
    D = CorvaData::Load()->ForHome(S.homeBase);
    if (S.branches.empty()) return;

    // Branch routes go into a copy, which leaves the home's catalogue alone and keeps the loops
    // over D valid while the copy grows.
    auto view = std::make_shared<CorvaData>(*D);
    std::unordered_set<std::string> known;
    for (const RouteDef& route : D->routes)
        known.insert(route.id);
    for (const BranchState& branch : S.branches) {
        for (const RouteDef& route : D->RoutesOf(branch.id)) {
            // The insert succeeds for the first route with an id, so the home's own routes win and
            // a route shared by two branches appears once.
            if (known.insert(route.id).second) view->routes.push_back(route);
        }
    }
    D = view;
}

void CorvaSim::TrimHomes() {
    std::vector<std::string> keep = Pools();
    // The main home is kept even when the company neither lives there nor has a branch there.
    keep.insert(keep.end(), {MainHome, S.homeBase});
    D->TrimUnusedHomes(keep);
}
