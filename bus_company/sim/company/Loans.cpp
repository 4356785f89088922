/*
 * Grants bank loans and takes early repayment, keeping the open loans in S.loans. TakeLoan checks
 * the limits, stores rate and installment with the loan and books the cash through Post;
 * RepayEarly books the rest out again and drops the loan. Both save before they report the change.
 */
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/records/WithId.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Rupiah AlwaysGranted = 1'000'000'000;

constexpr float EmergencySurcharge = 0.06f;
constexpr float DoubtfulBelow = 2.5f;  // reputation
constexpr float DoubtSurcharge = 0.02f;

}  // namespace

// Equal payments that cover interest and principal, at a twelfth of the yearly rate each month;
// months must be at least 1. 1,000,000,000 over 36 months at 12% gives 33,214,309. Without
// interest the formula would divide by zero, hence the plain division.
Rupiah CorvaSim::Installment(Rupiah principal, int months, float annualRate) {
    if (annualRate == 0) return principal / months;
    const double rate = double(annualRate) / 12;
    return Cut(rate * double(principal) / (1 - std::pow(1 + rate, -months)));
}

// The bank lends up to 70% of what the company owns.
Rupiah CorvaSim::CreditLimit() const {
    return std::max(AlwaysGranted, AssetValue() * 7 / 10);
}

bool CorvaSim::MaxLoanReached(Rupiah more) const {
    // Debt may reach the limit exactly: 500,000,000 on top of 500,000,000 passes a limit of
    // 1,000,000,000, one rupiah more does not.
    return S.loans.size() >= MaxBankLoans || CreditLimit() < Debt() + more;
}

bool CorvaSim::TakeLoan(Rupiah amount, int months, bool emergency) {
    // An emergency loan skips both the debt limit and the limit on the number of loans.
    if (!emergency && MaxLoanReached(amount)) {
        return Refuse(
            S.loans.size() < MaxBankLoans
                ? TX::T("The bank rejected the loan: debt too high for your assets")
                : TX::F("The bank rejected the loan: maximum {0} active loans", MaxBankLoans));
    }

    const float rate = (emergency ? EmergencySurcharge : 0) + D->loanAnnualRate +
                       (S.reputation < DoubtfulBelow ? DoubtSurcharge : 0);
    const LoanState& loan = S.loans.Add({
        .uid = S.nextUid++,
        .principal = amount,
        .remaining = amount,
        .monthly = Installment(amount, months, rate),
        .rate = rate,
        .monthsLeft = months,
        .nextDueDay = S.Day() + DaysPerMonth,
    });
    Post("loan_in", amount, amount, "loan:" + std::to_string(loan.uid));
    Log(TX::F("Bank loan Rp {0} for {1} months, installment Rp {2}/month", Rp(amount), months,
        Rp(loan.monthly)));
    Toast(TX::F("Loan approved: Rp {0}", Rp(amount)));
    Save();
    OnChanged();
    return true;
}

bool CorvaSim::RepayEarly(int loanUid) {
    const LoanState* loan = WithUid(S.loans, loanUid);
    if (!loan) return false;
    if (S.cash < loan->remaining) return Refuse(TX::T("Not enough cash to repay"));

    // Posted before Remove, as loan points into S.loans. Just the remaining principal is paid,
    // with no interest on top.
    Post("loan_principal", loan->remaining, -loan->remaining, "repay:" + std::to_string(loanUid));
    S.loans.Remove(*loan);
    Toast(TX::T("Loan repaid. Debt free!"));
    Save();
    OnChanged();
    return true;
}

// Null without loans; of several due on the same day, the first in the list wins.
const LoanState* CorvaSim::NextLoanDue() const {
    const auto next = std::ranges::min_element(S.loans, {}, &LoanState::nextDueDay);
    return next == S.loans.end() ? nullptr : &*next;
}
