#pragma once

#include "bus_company/sim/CorvaSim.h"

#include <array>
#include <map>
#include <string>
#include <vector>

// From what the route screen tells about a trip.
Rupiah ForecastPerDay(const CorvaSim& sim, const BusState& bus, Rupiah fare);

// Every layout in every body, on the cheapest chassis that carries it and with as many seats as go
// in.
std::vector<BusState> AllCoaches();

// On how many routes each kind of bus earns most for a company that has made its name: near, middle
// and far ones. Used buses go by their class, new ones by their seats.
std::map<std::string, std::array<int, 3>> BestBuses(const std::vector<std::string>& homes);
