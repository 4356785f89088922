#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

void CorvaSim::CheckSuccess(int) {}

void CorvaSim::CheckTour(int) {}

std::vector<CorvaSim::Condition> CorvaSim::TierConditions(int) const {
    return {};
}

std::vector<CorvaSim::Condition> CorvaSim::TourConditions(int) const {
    return {};
}

bool CorvaSim::TierReady(int) const {
    return false;
}

bool CorvaSim::TourReady(int) const {
    return false;
}

void CorvaSim::MigrateTiers() {}

bool CorvaSim::ClaimTierBonus(int, bool, const std::string&) {
    return false;
}

bool CorvaSim::ClaimTourBonus(int, bool, const std::string&) {
    return false;
}

std::string CorvaSim::TierTitle() const {
    return {};
}

float CorvaSim::RepShown() const {
    return 0;
}

Rupiah CorvaSim::CompanyValue() const {
    return 0;
}
