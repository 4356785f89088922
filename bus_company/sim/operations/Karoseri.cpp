/*
 * Sells chassis to the player, takes orders to have a body built on one, and turns finished orders
 * into buses. A chassis stays in S.chassisStock until OrderBody moves it into an order in
 * S.karoseri; KaroseriTick later hands a due order to Deliver, which makes the bus and drops the
 * order. Cash is paid twice, for the chassis when it is bought and for the body when it is
 * ordered, and the bus enters the fleet at the sum of both. An empty pool name stands for the home
 * pool.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/records/WithId.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr double ChassisResale = 0.9;

}  // namespace

bool CorvaSim::BuyChassis(const std::string& id) {
    const ChassisDef* chassis = CorvaKaroseri::ChassisOf(id);
    if (!chassis) return false;
    // Cash equal to the price is enough, and nothing has changed yet when this refuses.
    if (S.cash < chassis->price) return Refuse(TX::T("Not enough cash. Consider a bank loan"));

    const int uid = S.nextUid++;
    // The first number is the amount for the books, the second the signed change of cash.
    Post("capex", chassis->price, -chassis->price, "chassis:" + std::to_string(uid));
    S.chassisStock.Add({.uid = uid, .id = id, .price = chassis->price, .day = S.Day()});
    const std::string name = TX::T(chassis->name);
    Log(TX::F("Bought chassis {0} for Rp {1}", name, Rp(chassis->price)));
    Toast(TX::F("{0} bought. Order a body at the coachbuilder", name));
    Save();
    return true;
}

bool CorvaSim::SellChassis(int uid) {
    const ChassisUnit* chassis = WithUid(S.chassisStock, uid);
    if (!chassis) return false;

    // A chassis bought for 1,132,500,000 brings 1,019,250,000. This is worked out before Remove,
    // as chassis points into the stock.
    const Rupiah amount = Money(double(chassis->price) * ChassisResale);
    Post("asset_sale", amount, amount, "chassis_sell:" + std::to_string(uid));
    S.chassisStock.Remove(*chassis);
    Log(TX::F("Sold chassis for Rp {0}", Rp(amount)));
    Toast(TX::F("Chassis sold for Rp {0}", RpShort(amount)));
    Save();
    return true;
}

int CorvaSim::OrdersFor(const std::string& pool) const {
    return int(std::ranges::count(S.karoseri, pool, &KaroseriOrder::pool));
}

// A place is taken as soon as the bus for it is ordered.
bool CorvaSim::PoolHasRoomForOrder(const std::string& pool) const {
    // With 4 buses, 2 orders and 6 places the next order is refused, since 6 < 6 fails.
    return BusesIn(pool) + OrdersFor(pool) < CapacityOf(pool);
}

// Nothing changes until every check has passed, so a failed order leaves cash and chassis as they
// were. An unknown body or layout, or a layout that does not fit, returns false without telling
// the player why.
bool CorvaSim::OrderBody(int chassisUid, const std::string& model, const std::string& layoutId,
    int seats, bool toilet, bool smoking, const std::string& wantedPool,
    const std::optional<InteriorSpec>& interior) {
    const ChassisUnit* chassis = WithUid(S.chassisStock, chassisUid);
    if (!chassis) return Refuse(TX::T("Buy a chassis first"));

    const BusModelDef* body = WithId(D->busModels, model);
    const LayoutDef* layout = CorvaKaroseri::LayoutOf(layoutId);
    if (!body || !layout) return false;
    if (!CorvaKaroseri::Fits(model, chassis->id)) {
        return Refuse(TX::T("This body does not fit this chassis"));
    }
    if (!CorvaKaroseri::InProduction(model)) {
        return Refuse(
            TX::T("This body is no longer built. Coachbuilders only build the newest series"));
    }
    if (!CorvaKaroseri::LayoutFits(model, layout) ||
        !CorvaKaroseri::LayoutOnChassis(layout, chassis->id)) {
        return false;
    }
    // A pool that is no branch becomes the home pool, and room is then looked for there.
    const std::string pool = Branch(wantedPool) ? wantedPool : "";
    if (!PoolHasRoomForOrder(pool)) return Refuse(PoolIsFull(pool));

    const CoachbuilderDef* builder = interior ? CorvaKaroseri::BuilderOf(interior->builder)
                                              : nullptr;
    if (interior && !CorvaKaroseri::BuilderMakes(builder, model)) {
        return Refuse(TX::T("This coachbuilder does not build this body"));
    }
    // The price covers the body alone, as BuyChassis has already taken the money for the chassis.
    const Rupiah price = CorvaKaroseri::OrderPrice(model, layout, seats, toilet, smoking, interior);
    if (S.cash < price) return Refuse(TX::T("Not enough cash. Consider a bank loan"));

    const int days = interior ? CorvaKaroseri::BuildDays(model, chassis->id, layout, interior)
                              : CorvaKaroseri::BuildDays(model, chassis->id, layout);
    const KaroseriOrder& order = S.karoseri.Add({
        .uid = S.nextUid++,
        .chassisUid = chassisUid,
        .chassis = chassis->id,
        .model = model,
        .layout = layoutId,
        .pool = pool,
        .seats = seats,
        .toilet = toilet,
        .smoking = smoking,
        .total = chassis->price + price,
        .orderDay = S.Day(),
        .readyDay = S.Day() + days,
        .interior = interior,
        .queueDays = builder ? builder->queueDays : 0,
        .realWorkDays = CorvaKaroseri::RealWorkDays(model, layout, interior),
    });
    // The order has taken the id and price of the chassis by now; the pointer must not be used
    // after this.
    S.chassisStock.Remove(*chassis);
    Post("capex", price, -price, "karoseri:" + std::to_string(order.uid));
    Log(TX::F("Body order: {0}, ready in {1} days", OrderedName(model, layout->cls), days));
    Toast(TX::F("Order placed. The bus will be ready in {0} days", days));
    Save();
    return true;
}

// Finished buses join the fleet. One for which there is no room waits at the coachbuilder.
void CorvaSim::KaroseriTick(int day) {
    // Deliver removes orders from S.karoseri during this loop, so keep walking what Held() returns
    // and not the list itself.
    for (const std::shared_ptr<KaroseriOrder>& order : S.karoseri.Held()) {
        if (order->readyDay > day) continue;

        const std::string pool = Branch(order->pool) ? order->pool : "";
        // Only buses count here, not orders, because this order already holds its own place. An
        // order that finds none stays and is tried again at the next tick.
        if (BusesIn(pool) < CapacityOf(pool)) {
            Deliver(*order, pool);
        } else if (!order->waitNotified) {
            // The flag limits the reminder to one for each waiting order.
            order->waitNotified = true;
            Remind(Concern::FullPool);
        }
    }
}

void CorvaSim::Deliver(const KaroseriOrder& order, const std::string& pool) {
    BusState built;
    built.model = order.model;
    built.year = Now().Year();
    built.condition = 100;
    built.chassis = order.chassis;
    built.layout = order.layout;
    built.seatsOpt = order.seats;
    built.toilet = order.toilet;
    built.smoking = order.smoking;
    built.interior = order.interior;
    BusState& bus = AddBus(std::move(built), pool, order.total);
    // The order is finished with here; what follows reads the new bus only.
    S.karoseri.Remove(order);

    Log(TX::F("{0} is finished at the coachbuilder", BuiltName(bus)));
    // When Remind returns true the list starts afresh with this bus. Otherwise the bus joins those
    // listed before, so that one message can tell of them all.
    if (Remind(Concern::NewBuses)) S.newBuses.clear();
    S.newBuses.push_back(bus.uid);
    // The crew comes before the events, so listeners see the bus with whatever crew it got.
    CrewNewBus(bus);
    OnBusAdded(bus);
    OnBusBuilt(bus);
}

// As it was called when it was ordered, with the plate by which it is found in the fleet.
std::string CorvaSim::BuiltName(const BusState& bus) const {
    return OrderedName(bus.model, Spec(bus).cls) + " (" + bus.plate + ")";
}

std::string CorvaSim::TellOfNewBuses() const {
    if (S.newBuses.size() > 1) return TX::F("{0} new buses joined your fleet!", S.newBuses.size());
    const BusState* bus = S.newBuses.empty() ? nullptr : Bus(S.newBuses.front());
    // The text is empty if there is no new bus or the only one has left the fleet since.
    return bus ? TX::F("{0} is finished and joined your fleet!", BuiltName(*bus)) : "";
}
