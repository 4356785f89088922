#pragma once

#include "bus_company/depot/yard/YardPeople.h"

// Where people cross the entry lane on foot. Buses wait for them there, and nobody stops on it.

int ZebraAt(float3 place, float within);  // -1: nowhere near one
// A bus stands on it, or comes too fast to stop.
bool ZebraBusy(const Movers& movers, int zebra, bool onlyBodies);

// The highest speed with which the bus still stops in time. Call it once a frame.
float LimitAtZebra(const Movers& movers, Mover& bus, const YardPeople& people, float dt);

// The shortest way out of a bus that somebody has walked into, or so near to one.
std::optional<float3> WayOutOfBus(const Movers& movers, float3 place, float within);
