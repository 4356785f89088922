#pragma once

#include "bus_company/sim/CorvaData.h"

#include <string>

// All that a player finds in the bus company's world: buses, routes, rivals and prices.
CorvaData MakeCatalogue();

// The same as the packaged file, with one route a line.
std::string CatalogueText();
