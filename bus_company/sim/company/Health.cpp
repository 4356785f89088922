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

Rupiah CorvaSim::TaxEstimate(int lastDay) const {
    Rupiah revenue = 0;
    for (const DayBook& book : S.books) {
        if (book.day > S.lastMonthTaxDay && book.day <= lastDay) revenue += book.Revenue();
    }
    return Money(double(revenue) * D->taxRateOnRevenue);
}

Rupiah CorvaSim::ObligationsWithin(int days) const {
    Rupiah sum = DailyFixedCost() * days;
    for (const LoanState& loan : S.loans) {
        if (loan.nextDueDay <= S.Day() + days) sum += loan.monthly;
    }
    const bool taxFallsDue = S.Day() + days - 1 >= S.lastMonthTaxDay + DaysPerMonth;
    return taxFallsDue ? sum + TaxEstimate() : sum;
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
