#pragma once

#include "bus_company/sim/CorvaSim.h"

#include <array>
#include <map>
#include <string>
#include <vector>

// Every layout in every body, on the cheapest chassis that carries it and with as many seats as go
// in.
std::vector<BusState> AllCoaches();

// On how many routes of all cities each kind of bus is the best one for a company that has made its
// name: by the kind of road, and on all roads for who leaves late in the evening or drives at
// Lebaran.
constexpr std::array Roads{
    "commuters", "next towns", "mountains", "far", "very far", "by night", "Lebaran"};
constexpr size_t ByNight = 5, AtLebaran = 6;
using Wins = std::map<std::string, std::array<int, Roads.size()>>;
Wins BestBuses();
