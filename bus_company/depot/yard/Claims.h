#pragma once

#include "bus_company/depot/yard/Mover.h"

// Before a bus pulls out or backs in, it claims the ground that its body will sweep. It waits until
// no other body and no other claim is there. Departures that would get into each other's way go
// one by one, and who has waited longest goes first.
//
// All claims are dealt out before any bus moves.
void DealClaims(Movers& movers, float dt);

bool NeedsClaim(const Leg& leg);
bool StandsIn(const Mover& bus, const std::vector<float3>& ground);
bool StandsInClaim(const Movers& movers, const Mover& bus);  // of somebody else
bool BodiesLeaveFree(const Movers& movers, const Mover& bus, const std::vector<float3>& ground);
