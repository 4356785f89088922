#pragma once

#include "bus_company/sim/CorvaData.h"

#include <string>
#include <vector>

// What the company's rules would stumble over in a catalogue, each fault with its row: "route
// sby-mlg: takes no time". A good one has none.
std::vector<std::string> FaultsOf(const CorvaData& data);
