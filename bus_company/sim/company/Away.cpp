#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

float CorvaSim::OfflineCapHoursNow() const {
    return 0;
}

CorvaSim::AwayResult CorvaSim::RunAway(float) {
    return {};
}

bool CorvaSim::ClaimAwayBonus(const std::string&) {
    return false;
}

bool CorvaSim::ClaimOvertime(const std::string&) {
    return false;
}
