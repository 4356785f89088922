#pragma once

#include "bus_company/depot/yard/Mover.h"

// The ways that buses drive through the yard. All begin where the bus stands, but for the way in.

constexpr float WayInFromX = DepotYard::EntryLaneX - 330;  // on the road
std::vector<Leg> WayFromRoad(const Mover& bus, float3 place, float3 facing);
std::vector<Leg> WayToPlatform(const Mover& bus, int platform);
std::vector<Leg> WayToWorkshop(const Mover& bus, int bay);
std::vector<Leg> WayOut(const Mover& bus, Leg::Exit gate);

// At a branch, whose rows lie like the main ones here, around an origin of its own.
std::vector<Leg> WayOutOfBranch(const Mover& bus);
std::vector<Leg> WayIntoBranch(const Mover& bus, float3 place, float3 facing);

// Whether buses come there: on the lanes, in the aisle and where they park. Counts from the branch's
// origin there.
bool BusesComeTo(float3 place);
bool BusesOfBranchComeTo(float3 place);

// How far along its entry lane a way comes to that z; -1 if it never does.
float OnEntryLane(const Leg& leg, float z);
