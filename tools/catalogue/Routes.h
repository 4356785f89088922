#pragma once

#include "bus_company/sim/CorvaData.h"

#include <vector>

// The routes of a home base, the busiest first. In all lists the same places hold the same kind of
// route: from 0 on every third goes to a town nearby, from 1 on to one farther off, from 2 on to a
// distant one.
std::vector<RouteDef> RoutesFrom(const HomeBaseDef& home, const std::vector<HomeBaseDef>& homes);
