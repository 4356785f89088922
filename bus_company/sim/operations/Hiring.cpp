#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

const std::vector<StaffState>& CorvaSim::Candidates() {
    static const std::vector<StaffState> none;
    return none;
}

void CorvaSim::RefreshCandidates(bool) {}

std::string CorvaSim::RoleName(StaffRole) {
    return {};
}

bool CorvaSim::Hire(int) {
    return false;
}

bool CorvaSim::Fire(int) {
    return false;
}
