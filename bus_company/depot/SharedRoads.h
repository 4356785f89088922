#pragma once

#include "bus_company/depot/yard/YardTraffic.h"

// The roads before and behind the depot belong to everybody: cars stop for a bus that pulls out,
// and buses see the cars. `speed` is that of the company's clock.
void OpenRoads(YardTraffic& yard);
void ShareRoads(const Movers& buses, int speed);
