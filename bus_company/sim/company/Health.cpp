#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

void CorvaSim::EvaluateHealth(const DayBook&) {}

void CorvaSim::GoBankrupt() {}

std::string CorvaSim::HealthName(int) {
    return {};
}

Rupiah CorvaSim::Revenue7() const {
    return 0;
}

Rupiah CorvaSim::Profit7() const {
    return 0;
}

Rupiah CorvaSim::TaxEstimate() const {
    return 0;
}

Rupiah CorvaSim::ObligationsWithin(int) const {
    return 0;
}

std::string CorvaSim::LossCause(const DayBook&) {
    return {};
}

CorvaSim::Cause CorvaSim::MainCause(const DayBook&, const DayBook&) {
    return {};
}

CorvaSim::BreakEvenPoint CorvaSim::BreakEven(const BusState&, const std::string&, Rupiah) const {
    return {};
}

int CorvaSim::PauseLossSchedules() {
    return 0;
}

bool CorvaSim::EmergencyLoan() {
    return false;
}

void CorvaSim::CutStaff() {}

void CorvaSim::Downgrade() {}
