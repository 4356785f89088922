/*
 * Turns the player's choices into an order that can be built. Settle goes from the chassis to the
 * builder, the body, the layout and at last the price; each step narrows the next and replaces a
 * choice that no longer fits. The choices live in the object and are corrected in place, while a
 * Plan is filled anew each time.
 */
#include "bus_company/screens/dealer/BodyOrder.h"

#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "engine/base/TX.h"

#include <algorithm>

using Rules = CorvaKaroseri;

void BodyOrder::Open(int uid, const std::string& body) {
    chassisUid = uid;
    model = body;
    layoutId.clear();
    seatIndex = 0;
    toilet = smoking = false;
    Draw();
}

// ---- From choices to an order ----

std::vector<std::string> BodyOrder::BodiesOf(
    const CoachbuilderDef& builder, const Plan& plan) const {
    std::vector<std::string> bodies;
    for (const BusModelDef& each : sim->D->busModels) {
        if (Rules::Orderable(each.id, plan.unit->id) && Rules::BuilderMakes(&builder, each.id))
            bodies.push_back(each.id);
    }
    return bodies;
}

// A builder already chosen stays if he makes a body for this chassis. Otherwise "wira" wins
// wherever it stands in the list, and without it the first one who can. If nobody can, the id ends
// up empty.
void BodyOrder::ChooseBuilder(const Plan& plan) {
    constexpr std::string_view Usual = "wira";
    std::string first;
    for (const CoachbuilderDef& each : Rules::Builders()) {
        if (BodiesOf(each, plan).empty()) continue;
        if (each.id == interior.builder) return;
        if (first.empty() || each.id == Usual) first = each.id;
    }
    interior.builder = first;
}

void BodyOrder::ChooseLayout(Plan& plan) {
    for (const LayoutDef& each : Rules::Layouts()) {
        if (Rules::LayoutFits(model, &each) && Rules::LayoutOnChassis(&each, plan.unit->id))
            plan.layouts.push_back(&each);
    }
    auto found = std::ranges::find(plan.layouts, layoutId, &LayoutDef::id);
    // The next best is a layout of the body's own class, then simply the first. The seat index
    // counted the options of the old layout, so it starts again.
    if (found == plan.layouts.end()) {
        const BusModelDef& body = sim->D->Model(model);
        found = std::ranges::find(plan.layouts, body.cls, &LayoutDef::cls);
        if (found == plan.layouts.end()) found = plan.layouts.begin();
        seatIndex = 0;
    }
    if (found == plan.layouts.end()) return;
    plan.layout = *found;
    layoutId = plan.layout->id;
}

void BodyOrder::Reckon(Plan& plan) {
    plan.seatOptions = Rules::SeatOptions(model, plan.layout);
    const int options = int(plan.seatOptions.size());
    // With 2 options an index of 3 becomes 1. With none it becomes 0, and the seats come from the
    // body itself.
    seatIndex = std::clamp(seatIndex, 0, std::max(0, options - 1));
    // Dropped before the price is reckoned, so that nobody pays for what the layout's class does
    // not allow.
    toilet = toilet && plan.layout->cls >= 1;
    smoking = smoking && plan.layout->cls >= 2;

    plan.seats = options > 0 ? plan.seatOptions[seatIndex] : sim->D->Model(model).seats;
    plan.price = Rules::OrderPrice(model, plan.layout, plan.seats, toilet, smoking, interior);
    plan.readyDays = Rules::BuildDays(model, plan.unit->id, plan.layout, interior);
    plan.workDays = Rules::RealWorkDays(model, plan.layout, interior);
    plan.comfort = Rules::Comfort(plan.layout, seatIndex, options, plan.chassis, toilet, smoking) +
                   Rules::InteriorComfort(interior, plan.layout, model);
    plan.pool = sim->TargetPool();
}

// Brings the choices into a state that somebody can build. False if nobody can.
bool BodyOrder::Settle(Plan& plan) {
    const auto& stock = sim->S.chassisStock;
    const auto unit = std::ranges::find(stock, chassisUid, &ChassisUnit::uid);
    if (unit == stock.end()) return false;
    plan.unit = &*unit;
    plan.chassis = Rules::ChassisOf(unit->id);
    // Step and interior belong to one chassis: opening the same one again keeps them, another
    // starts afresh.
    if (lastChassis != chassisUid) {
        lastChassis = chassisUid;
        step = 0;
        interior = {};
    }
    ChooseBuilder(plan);
    plan.builder = Rules::BuilderOf(interior.builder);
    if (!plan.builder || !plan.chassis) return false;

    plan.bodies = BodiesOf(*plan.builder, plan);
    std::ranges::sort(plan.bodies, {}, &Rules::BodyNumber);
    if (std::ranges::count(plan.bodies, model) == 0) {
        // There is a first one, as ChooseBuilder passes over builders without a body.
        model = plan.bodies.front();
        layoutId.clear();
    }
    ChooseLayout(plan);
    if (!plan.layout) return false;
    Reckon(plan);
    return true;
}

void BodyOrder::PlaceOrder() {
    ui->Click();
    Plan plan;
    // Settled again because the plan behind the drawing was not kept. If the sim refuses, the
    // dialog stays open.
    if (!Settle(plan) || !sim->OrderBody(chassisUid, model, layoutId, plan.seats, toilet, smoking,
                             plan.pool, interior))
        return;
    lastChassis = -1;  // the next bus begins with a plain interior
    ui->CloseModal();
    ui->sub = "karoseri";
    ui->Render();
}
