#pragma once

#include "bus_company/sim/CorvaData.h"
#include "bus_company/sim/records/Coachbuilder.h"

#include <string>
#include <vector>

// What the dealer says of a chassis, its bodies and those who build them.
std::string ChassisSummary(const ChassisDef& chassis);
struct ChassisFact {
    std::string label, value;
    bool drives = false;  // engine and costs; else frame and comfort
};
std::vector<ChassisFact> ChassisTechnology(const ChassisDef& chassis);
std::string BodiesFor(const std::string& chassis, const CorvaData& catalogue);
std::string BodyName(const std::string& model);  // "Bus 8"
std::string TermsOf(const CoachbuilderDef& builder);
std::string Ticked(bool on, const std::string& label);  // of something that can be chosen
