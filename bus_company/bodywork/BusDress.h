#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/objects/Object.h"

// Gives a bus that has been placed all that its owner has chosen for it: paint, names, parts, rims
// and stance. Wherever a bus of the company is shown, it looks the same.
void DressBus(Object& model, const CorvaSim& sim, const BusState& bus);

// What the company asks of the bodywork.
void JoinCompany(CorvaPorts& ports);

// Only what is fitted to it, as it was paid for.
void ShowFittings(Object& model, const CorvaSim& sim, const BusState& bus);
