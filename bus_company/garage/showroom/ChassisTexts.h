#pragma once

#include "bus_company/sim/CorvaData.h"
#include "bus_company/sim/records/Coachbuilder.h"

#include <string>
#include <vector>

// What the dealer says of a chassis.
std::string ChassisSummary(const ChassisDef& chassis);
struct ChassisFact {
    std::string label, value;
    bool drives = false;  // engine and costs; else frame and comfort
};
std::vector<ChassisFact> ChassisTechnology(const ChassisDef& chassis);
std::string BodiesFor(const std::string& chassis, const CorvaData& catalogue);
std::string BodyName(const std::string& model);  // "Bus 8"
