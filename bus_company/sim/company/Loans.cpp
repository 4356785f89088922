#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

const std::vector<int>& CorvaSim::LoanTenors() {
    static const std::vector<int> none;
    return none;
}

Rupiah CorvaSim::Installment(Rupiah, int, double) {
    return 0;
}

Rupiah CorvaSim::CreditLimit() const {
    return 0;
}

bool CorvaSim::MaxLoanReached(Rupiah) const {
    return false;
}

bool CorvaSim::TakeLoan(Rupiah, int, bool) {
    return false;
}

bool CorvaSim::RepayEarly(int) {
    return false;
}

const LoanState* CorvaSim::NextLoanDue() const {
    return nullptr;
}
