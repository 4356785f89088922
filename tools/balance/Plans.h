#pragma once

#include "bus_company/sim/CorvaSim.h"

#include <string>

// What an owner always does, whatever it costs him. Who thinks has no such habits.
struct Habits {
    const char* onlyModel = nullptr;
    int onlyFare = 0;  // percent of the usual one
    bool oneRoute = false;
    bool branches = false;  // rather than a larger garage
};

// Where a bus drives, what it asks, and when it first leaves.
struct Plan {
    std::string routeId;
    Rupiah fare = 0;
    int hour = 7;
    double perDay = 0;  // what it should bring in, without salaries and offices
};

// What the bus earns a day with the route, fare and hour that it has.
double EarnsPerDay(const CorvaSim& sim, const BusState& bus);

// The most that the bus can earn with the route and hour that it has, on that route at any hour, or
// on any route from its city. No route if it would lose money on all.
Plan BestFare(const CorvaSim& sim, BusState bus, const Habits& habits);
Plan BestPlanOn(const CorvaSim& sim, BusState bus, const RouteDef& route, const Habits& habits);
Plan BestPlan(const CorvaSim& sim, BusState bus, const Habits& habits);
