/*
 * Keeps the buyer's choices for a new bus and works out the rest from them on demand. Layout and
 * body are stored as ids and the seats as an index; the getters look them up again for the current
 * chassis, so a layout that no longer fits gives way to the first that does. Layout and body
 * depend on each other: choosing a layout can clear the body, and choosing a body can change the
 * layout. Pay turns the finished plan into a chassis purchase and a body order.
 */
#include "bus_company/garage/showroom/BuildPlan.h"

#include "engine/base/TX.h"

#include <algorithm>

using Rules = CorvaKaroseri;

void BuildPlan::Restart() {
    ChooseLayout("");
}

const ChassisDef& BuildPlan::Chassis() const {
    return Rules::Chassis()[chassisNumber];
}

// ---- Seats ----

std::vector<const LayoutDef*> BuildPlan::Layouts() const {
    const std::vector<std::string> bodies = Bodies();
    std::vector<const LayoutDef*> layouts;
    for (const LayoutDef& each : Rules::Layouts()) {
        // A layout is offered only if some body for this chassis can take it, so that the body
        // step has something to fit it.
        const bool fits = std::ranges::any_of(
            bodies, [&each](const std::string& model) { return Rules::LayoutFits(model, &each); });
        if (fits && Rules::LayoutOnChassis(&each, Chassis().id)) layouts.push_back(&each);
    }
    return layouts;
}

const LayoutDef* BuildPlan::Layout() const {
    const std::vector<const LayoutDef*> layouts = Layouts();
    const auto chosen = std::ranges::find(layouts, layout, &LayoutDef::id);
    if (chosen != layouts.end()) return *chosen;
    return layouts.empty() ? nullptr : layouts.front();
}

void BuildPlan::ChooseLayout(const std::string& id) {
    layout = id;
    // The index belonged to the former layout's seat options and means nothing in the new list.
    seatOption = 0;
    if (Rules::Orderable(body, Chassis().id) && Rules::LayoutFits(body, Layout())) return;
    body.clear();
    interior.builder.clear();  // or his surcharge would stay in the price
}

std::vector<int> BuildPlan::SeatOptions() const {
    return Rules::SeatOptions(LikelyBody(), Layout());
}

int BuildPlan::SeatOption() const {
    // The options depend on the body too, so the list can get shorter under a stored index: 3 with
    // two options left gives 1. An empty list gives 0.
    return std::clamp(seatOption, 0, std::max(0, int(SeatOptions().size()) - 1));
}

int BuildPlan::Seats() const {
    const std::vector<int> options = SeatOptions();
    return options.empty() ? 0 : options[SeatOption()];
}

int BuildPlan::PassengerSeats() const {
    return Rules::FinalSeats(Seats(), toilet, smoking);
}

void BuildPlan::DropFacilities() {
    const LayoutDef* seats = Layout();
    // This only ever switches off. Going from class 2 to class 1 keeps the toilet and drops the
    // smoking room; without a layout both go.
    toilet = toilet && seats && seats->cls >= 1;
    smoking = smoking && seats && seats->cls >= 2;
}

// ---- The body ----

std::vector<std::string> BuildPlan::Bodies() const {
    std::vector<std::string> bodies;
    for (const BusModelDef& model : sim.D->busModels) {
        if (Rules::Orderable(model.id, Chassis().id)) bodies.push_back(model.id);
    }
    std::ranges::sort(bodies, {}, &Rules::BodyNumber);
    return bodies;
}

std::string BuildPlan::LikelyBody() const {
    // Prices and seat options need a model before one is chosen, so the first suitable one in data
    // order stands in. ChooseUsualBody goes by body number and may settle on another.
    if (!body.empty()) return body;
    for (const BusModelDef& model : sim.D->busModels) {
        if (Rules::Orderable(model.id, Chassis().id) && Rules::LayoutFits(model.id, Layout()))
            return model.id;
    }
    return sim.D->busModels.front().id;
}

bool BuildPlan::ChooseBody(const std::string& model) {
    const LayoutDef* before = Layout();
    body = model;
    // Cleared first, so that a body without a maker doesn't keep the former coachbuilder.
    interior.builder.clear();
    if (const CoachbuilderDef* maker = Rules::MakerOf(body)) interior.builder = maker->id;
    if (Rules::LayoutFits(body, before)) return false;

    // As much like the old seats as possible, else like what the body is known for.
    const std::vector<const LayoutDef*> layouts = Layouts();
    const auto take = [&](auto suits) {
        const auto found = std::ranges::find_if(layouts, [&](const LayoutDef* each) {
            return Rules::LayoutFits(body, each) && suits(each->cls);
        });
        if (found == layouts.end()) return false;
        layout = (*found)->id;
        return true;
    };
    const int usual = sim.D->Model(body).cls;
    // The chain stops at the first success: the old class, then the body's usual class, then
    // whatever fits. Coming from class 1 to a body that takes only classes 0 and 2 and is usually
    // 2, the plan gets class 2.
    take([&](int cls) { return !before || cls == before->cls; }) ||
        take([&](int cls) { return cls == usual; }) || take([](int) { return true; });
    seatOption = 0;
    return true;
}

bool BuildPlan::ChooseUsualBody() {
    const std::vector<std::string> bodies = Bodies();
    if (bodies.empty()) return false;
    const auto fits = [this](
                          const std::string& model) { return Rules::LayoutFits(model, Layout()); };
    // A body that still suits is kept, so stepping back to the seats and forward again doesn't
    // lose it.
    if (std::ranges::count(bodies, body) > 0 && fits(body)) return true;
    const auto first = std::ranges::find_if(bodies, fits);
    // If no body fits the layout, the first one is taken and ChooseBody looks for a layout to
    // match.
    ChooseBody(first == bodies.end() ? bodies.front() : *first);
    return true;
}

// ---- What it comes to ----

Rupiah BuildPlan::BodyPrice() const {
    return Rules::OrderPrice(LikelyBody(), Layout(), Seats(), toilet, smoking, interior);
}

int BuildPlan::BuildDays() const {
    return Rules::BuildDays(LikelyBody(), Chassis().id, Layout(), interior);
}

float BuildPlan::Comfort() const {
    const LayoutDef* seats = Layout();
    const float comfort = Rules::Comfort(seats, SeatOption(), int(SeatOptions().size()), &Chassis(),
                              toilet, smoking) +
                          Rules::InteriorComfort(interior, seats, LikelyBody());
    return std::clamp(comfort, 0.2f, 0.98f);
}

std::string BuildPlan::Pool() const {
    return sim.TargetPool();
}

void BuildPlan::FindRoom() {
    // The pool stays as it is if it has room. If none has, it stays too, and Pay refuses the
    // order.
    if (sim.PoolHasRoomForOrder(Pool())) return;
    for (const std::string& pool : sim.Pools()) {
        if (sim.PoolHasRoomForOrder(pool)) {
            sim.BuyPool = pool;
            return;
        }
    }
}

void BuildPlan::NextPool() {
    const std::vector<std::string> pools = sim.Pools();
    const auto now = std::ranges::find(pools, Pool());
    // Wraps round: after the last of three pools, (2 + 1) % 3 leads back to the first.
    sim.BuyPool = pools[size_t(now - pools.begin() + 1) % pools.size()];
}

// Returns false in every case, so that Pay can show a reason and give up in one statement.
bool BuildPlan::Refuse(const std::string& reason) const {
    sim.Toast(reason);
    return false;
}

bool BuildPlan::Pay() {
    const LayoutDef* seats = Layout();
    if (!seats || body.empty()) return false;
    const std::string pool = Pool();
    if (!sim.PoolHasRoomForOrder(pool)) return Refuse(sim.PoolIsFull(pool));
    if (sim.S.cash < Total()) return Refuse(TX::T("Not enough cash. Consider a bank loan"));
    if (!Rules::BuilderMakes(Builder(), body))
        return Refuse(TX::T("This coachbuilder does not build this body"));

    // The checks stand before this purchase because a body order that fails afterwards leaves the
    // chassis in stock. The order then takes the last chassis in stock as the one just bought.
    if (!sim.BuyChassis(Chassis().id)) return false;
    return sim.OrderBody(sim.S.chassisStock.back().uid, body, seats->id, Seats(), toilet, smoking,
               pool, interior) ||
           Refuse(TX::T("The chassis is kept in stock. Order the body from the Coachbuilder tab."));
}
