#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

Rupiah CorvaSim::UpgradeCost() const {
    return 0;
}

bool CorvaSim::UpgradeGarage() {
    return false;
}

int CorvaSim::Tier(const std::string&) const {
    return 0;
}

Rupiah CorvaSim::LandPerM2(const std::string&) const {
    return 0;
}

Rupiah CorvaSim::BranchCost(const std::string&, int) const {
    return 0;
}

bool CorvaSim::OpenBranch(const std::string&) {
    return false;
}

bool CorvaSim::UpgradeBranch(const std::string&) {
    return false;
}

int CorvaSim::TotalCapacity() const {
    return 0;
}

std::vector<std::string> CorvaSim::Pools() const {
    return {};
}

Rupiah CorvaSim::MoveCost(const BusState&, const std::string&) const {
    return 0;
}

bool CorvaSim::MoveBus(int, const std::string&) {
    return false;
}

void CorvaSim::RebuildRoutes() {
    D = CorvaData::Load()->ForHome(S.homeBase);
}

void CorvaSim::TrimHomes() {}
