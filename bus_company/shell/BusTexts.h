#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Math.h"

// What all screens say about a bus: where it is, when it leaves and who drives it.
bool OutOfPool(const CorvaSim& sim, const BusState& bus);
std::string StatusText(const CorvaSim& sim, const BusState& bus);
std::string TripText(const CorvaSim& sim, const BusState& bus);  // of one that is on its trip
std::string HoursText(const CorvaSim& sim, const std::string& routeId, int first);
bool CrewShort(const CorvaSim& sim, const BusState& bus);  // its route asks for a second driver
std::string CrewLabel(const CorvaSim& sim, const BusState& bus);
std::string CrewLine(const CorvaSim& sim, const BusState& bus);
std::string PoolName(const CorvaSim& sim, const std::string& pool);

struct Whereabouts {
    float2 pos{0};     // on the map
    std::string near;  // the nearest town
    bool returning = false;
};
Whereabouts BusWhere(const CorvaSim& sim, const BusState& bus);
