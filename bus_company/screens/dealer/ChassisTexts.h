#pragma once

#include "bus_company/sim/CorvaData.h"
#include "bus_company/sim/records/Coachbuilder.h"

// What the dealer says of a chassis.
std::string ChassisSummary(const ChassisDef& chassis);
std::string ChassisTechnology(const ChassisDef& chassis);  // a line for each figure
std::string BodiesFor(const std::string& chassis, const CorvaData& catalogue);
std::string BodyName(const std::string& model);  // "Bus 8"
