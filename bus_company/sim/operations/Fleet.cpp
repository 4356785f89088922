/*
 * Keeps the company's buses: finds them, assigns them to pools, gives them slots and plates, and
 * values and sells them. An empty pool id stands for the home depot, and a bus whose branch does
 * not exist counts there too, so the methods ask PoolOf instead of reading bus.pool where that
 * matters. AddBus and Sell change the list of buses; most of the rest answers questions from the
 * current state.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/records/WithId.h"
#include "engine/base/Math.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr int FewestSlots = 80;  // a small garage has more places to stand than buses it may hold

}  // namespace

BusState* CorvaSim::Bus(int uid) {
    return WithUid(S.buses, uid);
}

const BusState* CorvaSim::Bus(int uid) const {
    return WithUid(S.buses, uid);
}

const BranchState* CorvaSim::Branch(const std::string& id) const {
    return WithId(S.branches, id);
}

std::string CorvaSim::PoolOf(const BusState& bus) const {
    return Branch(bus.pool) ? bus.pool : "";
}

std::string CorvaSim::TargetPool() const {
    return Branch(BuyPool) ? BuyPool : "";
}

// A level beyond the table gives its last entry.
int CorvaSim::Capacity() const {
    return ClampedAt(D->garageCapacity, S.garageLevel);
}

int CorvaSim::CapacityOf(const std::string& pool) const {
    if (pool.empty()) return Capacity();
    const BranchState* branch = Branch(pool);
    return branch ? ClampedAt(BD().capacity, branch->level) : 0;
}

// For a named pool one check of the branch is enough, because then PoolOf returns bus.pool for
// each bus in it. The home depot needs PoolOf for every bus, to find those with a missing branch.
int CorvaSim::BusesIn(const std::string& pool) const {
    // Screens ask this for each of fifty pools, with a thousand buses.
    if (!pool.empty())
        return Branch(pool) ? int(std::ranges::count(S.buses, pool, &BusState::pool)) : 0;
    return int(
        std::ranges::count_if(S.buses, [&](const BusState& bus) { return PoolOf(bus) == pool; }));
}

// Returns the lowest free place: with 0, 1 and 3 taken it is 2. When all are taken it is 0, so two
// buses may then share a place.
int CorvaSim::FreeSlot(const std::string& pool) const {
    std::vector<bool> taken(std::max(CapacityOf(pool), FewestSlots));
    for (const BusState& bus : S.buses) {
        // The range check comes first because a slot outside the list must not be used as an
        // index.
        if (bus.slot >= 0 && bus.slot < int(taken.size()) && PoolOf(bus) == pool) {
            taken[bus.slot] = true;
        }
    }
    const auto free = std::ranges::find(taken, false);
    return free == taken.end() ? 0 : int(free - taken.begin());
}

std::string CorvaSim::HomeCity() const {
    const HomeBaseDef* home = D->Home(S.homeBase);
    return home ? home->city : "Surabaya";
}

std::string CorvaSim::PoolCity(const std::string& pool) const {
    const HomeBaseDef* home = D->Home(pool);
    return home ? home->city : HomeCity();
}

std::string CorvaSim::CityOf(const BusState& bus) const {
    return PoolCity(PoolOf(bus));
}

// The uid alone decides the plate within a set of regions. Without known regions, uid 1 gives
// region 1 of four, "W", then 37 + 7000 = 7037, then B and I: "W 7037 BI". The uid must not be
// negative.
std::string CorvaSim::PlateFrom(const HomeBaseDef* home, int uid) {
    std::vector<std::string> regions{"L", "W", "N", "S"};
    if (home && !home->plates.empty()) regions = home->plates;

    return regions[uid % regions.size()] + " " + std::to_string(uid * 37 % 2000 + 7000) + " " +
           char('A' + uid % 26) + char('B' + uid * 7 % 24);
}

std::string CorvaSim::BusName(const BusState& bus) const {
    return SpecName(bus) + " (" + bus.plate + ")";
}

// Each modTag has its own block of a million: with modTag 0, bus 5 becomes 1,000,005. Blocks stay
// apart while uids are below a million.
int CorvaSim::BusVid(int uid) const {
    return uid + (S.modTag + 1) * 1'000'000;
}

// The bus joins the pool with a number, a plate and a place of its own.
BusState& CorvaSim::AddBus(BusState bus, const std::string& pool, Rupiah price) {
    // The plate is made from the uid, so the uid comes first. The slot is chosen before the bus is
    // in the list, so that its old slot does not count as taken.
    bus.uid = S.nextUid++;
    bus.pool = pool;
    bus.bookValue = bus.purchasePrice = price;
    bus.plate = PlateFor(bus.uid);
    bus.slot = FreeSlot(pool);
    bus.livery = Ports.ModelLivery(bus.model);
    return S.buses.Add(std::move(bus));
}

// The caller has already found the pool full; this only words the reason. Fewer buses than places
// means that orders take up the rest. The advice to upgrade is given only for the home garage
// while a higher level exists.
std::string CorvaSim::PoolIsFull(const std::string& pool) const {
    if (const int buses = BusesIn(pool); buses < CapacityOf(pool))
        return TX::F(
            "Pool {0} is full: {1} buses and {2} on order", PoolCity(pool), buses, OrdersFor(pool));
    const bool canGrow = pool.empty() && S.garageLevel + 1 < int(D->garageCapacity.size());
    return canGrow ? TX::F("Garage is full ({0} buses). Upgrade your garage", Capacity())
                   : TX::F("Pool {0} is full ({1} buses)", PoolCity(pool), CapacityOf(pool));
}

Rupiah CorvaSim::ResaleValue(const BusState& bus) const {
    // A bus brings 70% of its book value at condition 0 and 95% at 100. At 40 it is 0.7 + 0.25 x
    // 0.4 = 0.8, so 500 million gives 400 million.
    return Cut(float(bus.bookValue) * (0.7f + 0.25f * Clamp01(bus.condition / 100)));
}

bool CorvaSim::Sell(int busUid) {
    BusState* bus = Bus(busUid);
    if (!bus) return false;
    if (bus->status != BusStatus::Parked) {
        return Refuse(TX::T("Bus must be parked in the garage to sell"));
    }

    // The list gives up its bus in Remove, but the log, the toast and the listeners still read it
    // afterwards. The save callback holds it as well, until the result of the save is known.
    const std::shared_ptr<BusState> held = S.buses.Hold(*bus);  // its listeners still look at it
    const std::string uid = std::to_string(busUid);
    const Rupiah amount = ResaleValue(*bus);
    const Rupiah loss = bus->bookValue - amount;
    Post("asset_sale", amount, amount, "sell:" + uid);
    // The sale brings the cash; the rest of the book value is booked without moving any. Together
    // they clear it: 400 + 100 = 500 million.
    if (loss > 0) Post("depreciation", loss, 0, "sell_loss:" + uid);
    if (loss < 0) Post("other", -loss, 0, "sell_gain:" + uid);

    if (StaffState* driver = Staff(bus->driverUid)) driver->busUid = -1;
    S.buses.Remove(*bus);

    Log(TX::F("Sold {0} for Rp {1}", BusName(*bus), Rp(amount)));
    Toast(TX::F("{0} sold for Rp {1}", BusName(*bus), Rp(amount)));
    OnBusRemoved(*bus);
    // Whoever is thrown out of the game before the sale is on the disk has his bus again, as it
    // was.
    Save([this, held](bool written) {
        if (written && I == this) DeleteBusMods(*held);
    });
    return true;
}
