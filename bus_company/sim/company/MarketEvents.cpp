/*
 * Lets market events begin, by the calendar or by luck, and tells which are running. RollEvents
 * takes one day: it forgets old events, starts those of the date and then lets a single draw
 * choose at most one more. StartEvent copies texts and multipliers from the constant tables into
 * S.events, logs the event and announces it. Readers get the running ones from ActiveEvents and
 * their text from WhatItBrings.
 */
#include "bus_company/sim/company/MarketEvents.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr int DaysRemembered = 30;
constexpr float ComplaintReputation = 0.15f;

// One draw a day decides what happens: up to the first number diesel gets dearer, and so on.
constexpr float DearFuelUpTo = 0.06f, SpikeUpTo = 0.12f, RainUpTo = 0.16f, ComplaintUpTo = 0.19f,
                PromoUpTo = 0.22f;

// Template of an event. A multiplier of 1 changes nothing, so a table names just what differs.
struct Happening {
    const char* id;
    const char* title;
    const char* desc;
    int days;
    float demandMul = 1;
    float fuelMul = 1;
    float breakdownMul = 1;
};

// TX
constexpr Happening Lebaran{"lebaran", "Lebaran Homecoming Season",
    "Passenger demand up to +70% for 10 days", 10, 1.7f, 1, 1.1f};
constexpr Happening Holiday{"holiday", "School Holiday", "Demand +30% for 2 weeks", 14, 1.3f};

// TX
constexpr Happening DearFuel{
    "fuel", "Diesel Price Increase", "Operational cost +12% for 7 days", 7, 1, 1.12f};
constexpr Happening Spike{
    "spike", "Ticket Demand Spike", "{0} route demand +40% for 2 days", 2, 1.4f};
constexpr Happening Rain{
    "rain", "Extreme Weather", "Delays and breakdown risk up for 3 days", 3, 0.95f, 1, 1.6f};
constexpr Happening Complaint{"complaint", "Passenger Complaint Went Viral",
    "Reputation dropped. Keep buses in good condition", 3, 0.9f};
constexpr Happening Promo{
    "promo", "Ticket Promo Season", "Travelers hunt promos: demand +15% for 3 days", 3, 1.15f};

// Nothing happens twice at the same time.
void StartEvent(CorvaSim& sim, const Happening& what, int day, const RouteDef* route = nullptr) {
    std::vector<EventState>& events = sim.S.events;
    // The last day still counts as on, so the same event can start again on the day after it at
    // the earliest.
    const bool stillOn = std::ranges::any_of(events,
        [&](const EventState& event) { return event.id == what.id && event.endDay >= day; });
    if (stillOn) return;

    // The first day is one of the days: 10 days from day 90 end on day 99.
    const EventState& event = events.emplace_back(EventState{
        .id = what.id,
        .title = what.title,
        .desc = route ? TX::F(what.desc, route->to) : what.desc,
        .startDay = day,
        .endDay = day + what.days - 1,
        .demandMul = what.demandMul,
        .fuelMul = what.fuelMul,
        .breakdownMul = what.breakdownMul,
        .routeId = route ? route->id : "",
    });
    sim.Log(TX::T(event.title) + ": " + WhatItBrings(sim, event));
    sim.OnEventStarted(event);
}

}  // namespace

// A spike's saved text already has the city in it and would not match the text to translate. So
// the template is translated and filled again; if the route is gone, the saved text has to do.
std::string WhatItBrings(const CorvaSim& sim, const EventState& event) {
    const RouteDef* route = event.id == Spike.id ? sim.D->Route(event.routeId) : nullptr;
    return route ? TX::F(Spike.desc, route->to) : TX::T(event.desc);
}

void CorvaSim::RollEvents(int day) {
    if (Offline) return;
    // An event that ended on day 100 is kept through day 130 and dropped on day 131.
    std::erase_if(
        S.events, [day](const EventState& event) { return event.endDay < day - DaysRemembered; });

    const Date date = Epoch.AddDays(day);
    auto isDate = [&](int dayOfMonth, int month) {
        return date.Day() == dayOfMonth && date.Month() == month;
    };
    if (isDate(1, 4)) StartEvent(*this, Lebaran, day);
    if (isDate(20, 6) || isDate(18, 12)) StartEvent(*this, Holiday, day);

    // The draw depends on the day, so asking again gives the same luck. The limits add up: 0.08
    // lies between 0.06 and 0.12 and means a spike, and from 0.22 on nothing happens.
    const float luck = Noise(day, 99, 1);
    if (luck < DearFuelUpTo) {
        StartEvent(*this, DearFuel, day);
    } else if (luck < SpikeUpTo) {
        const int routes = int(D->routes.size());
        // The route is drawn with other numbers than the luck, and none can be picked from an
        // empty catalogue.
        if (routes > 0) StartEvent(*this, Spike, day, &D->routes[Pick(routes, day, 2, 3)]);
    } else if (luck < RainUpTo && IsRainy(date)) {
        StartEvent(*this, Rain, day);
    } else if (luck < ComplaintUpTo) {
        // Outside the rainy season a draw meant for rain, such as 0.13, ends up here as well.
        // Reputation falls even if StartEvent then finds a complaint still running.
        AddReputation(-ComplaintReputation);
        StartEvent(*this, Complaint, day);
    } else if (luck < PromoUpTo) {
        StartEvent(*this, Promo, day);
    }
}

// First and last day both count. The pointers lead into S.events and hold until that list changes.
std::vector<const EventState*> CorvaSim::ActiveEvents() const {
    std::vector<const EventState*> active;
    for (const EventState& event : S.events) {
        if (event.startDay <= S.Day() && S.Day() <= event.endDay) active.push_back(&event);
    }
    return active;
}

bool CorvaSim::IsBadEvent(const EventState& event) {
    return event.demandMul < 0.97f || event.fuelMul > 1.03f || event.breakdownMul > 1.05f;
}
