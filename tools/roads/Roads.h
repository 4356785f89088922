#pragma once

#include "bus_company/sim/records/Rupiah.h"

#include <string>
#include <string_view>
#include <vector>

// The way that a bus takes from one town to another, by motorways, roads and ferries.
struct Way {
    float km = 0;
    float hours = 0;
    Rupiah toll = 0;                 // with the fares of the ferries
    std::vector<std::string> towns;  // with the first and the last
};

// Between neighbours. Motorways come first.
struct Stretch {
    std::string from, to;
    bool ferry = false;
};
std::vector<Stretch> AllStretches();

// The quickest way to every town that can be reached.
std::vector<Way> WaysFrom(std::string_view city);
