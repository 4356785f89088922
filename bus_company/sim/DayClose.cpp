/*
 * Closes a day of the company: running costs, wear, loans and tax are booked on that day, then the
 * world moves on to the next one and the result is saved. PostOn takes the amount for the books
 * and, apart from it, the change in cash, which is 0 for wear and penalties. Salaries, offices and
 * tax are taken whatever the cash, while an instalment is taken only if the cash left after
 * salaries and offices covers it. The sums at the end read the same state and change nothing.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr float NightRest = 25;  // fatigue that a driver sleeps off

constexpr int DaysUntilNextTry = 7;  // after an instalment that the cash did not cover
constexpr int PenaltyShare = 20;     // a twentieth of the instalment
constexpr float OverdueReputation = 0.1f;

// Each salary is divided by itself and loses its own fraction: two of 3,000,029 give 100,000 each,
// where dividing their sum would give 200,001.
Rupiah DailySalaries(const Records<StaffState>& staff) {
    Rupiah sum = 0;
    for (const StaffState& person : staff)
        sum += person.salary / CorvaSim::DaysPerMonth;
    return sum;
}

}  // namespace

void CorvaSim::CloseDay(int day) {
    // Days must be closed in rising order, as an earlier one is skipped here. The mark is set
    // before the work, so a close that is called again or broken off by an exception does not
    // charge twice.
    if (S.lastClosedDay >= day) return;
    S.lastClosedDay = day;

    try {
        KaroseriTick(day + 1);
    } catch (const std::exception& error) {
        Log::Warning(std::string("[Corva] karoseri: ") + error.what());
    }

    DayBook& book = BookFor(day);
    PaySalariesAndOffices(day);
    WriteOffBuses(day);
    ChargeLoans(day);
    ChargeTax(day);
    for (StaffState& person : S.staff) {
        if (person.role == StaffRole::Driver)
            person.fatigue = std::max(0.0f, person.fatigue - NightRest);
    }

    RollEvents(day + 1);
    CompetitorsAct(day + 1);
    // Needs the day's charges in the book already. cashEnd is not yet set at this point.
    EvaluateHealth(book);
    CheckSuccess(day);
    RefreshMarket(true);
    RefreshCandidates(true);
    RefreshCharters(true);

    book.cashEnd = S.cash;
    DayBook& tomorrow = BookFor(day + 1);
    // A book for tomorrow that already has its opening cash keeps it.
    if (tomorrow.cashStart == DayBook::Unset) tomorrow.cashStart = S.cash;

    // Comes before Save, so that the warning and its day are in the file.
    WarnOfBills(day);
    Save();
    if (!Offline) OnDayClosed(day);
}

void CorvaSim::PaySalariesAndOffices(int day) {
    const std::string src = "close:" + std::to_string(day);
    const Rupiah salaries = DailySalaries(S.staff);
    PostOn(day, "salary", salaries, -salaries, src);

    const Rupiah office = ClampedAt(D->officeCostPerDay, S.garageLevel);
    PostOn(day, "office", office, -office, src);

    const Rupiah branches = BranchOfficePerDay();
    PostOn(day, "office", branches, -branches, src + ":branch");
}

void CorvaSim::WriteOffBuses(int day) {
    for (BusState& bus : S.buses) {
        // Taken from what is left, so the loss shrinks day by day. At 0.1 a year, 365,000,000
        // loses 100,000 on the first day.
        const Rupiah loss = Money(double(bus.bookValue) * D->depreciationPerYear / 365);
        bus.bookValue -= loss;
        PostOn(day, "depreciation", loss, 0,
            "close:" + std::to_string(day) + ":dep:" + std::to_string(bus.uid));
    }
}

void CorvaSim::ChargeLoans(int day) {
    // Goes over shared pointers and not over S.loans, because a loan that is paid off is removed
    // inside the loop.
    for (const std::shared_ptr<LoanState>& held : S.loans.Held()) {
        LoanState& loan = *held;
        // A loan due on day 30 is charged when day 29 closes.
        if (day + 1 < loan.nextDueDay) continue;

        const Rupiah interest = Money(double(loan.remaining) * loan.rate / 12);
        // At a rate of 0.12, 10,000,000 costs 100,000 interest a month, so 5,000,000 of a
        // 5,100,000 instalment pays off debt. If the interest eats the whole instalment, the debt
        // stays level and does not grow.
        const Rupiah principal = std::min(
            loan.remaining, std::max<Rupiah>(0, loan.monthly - interest));
        // No part payment: the whole instalment waits seven days and monthsLeft stays. The penalty
        // joins the debt, so later interest is reckoned on it too.
        if (S.cash < interest + principal) {
            loan.nextDueDay += DaysUntilNextTry;
            loan.overdue++;
            S.overduePayments++;
            AddReputation(-OverdueReputation);
            Remind(Concern::Loan);

            const Rupiah penalty = loan.monthly / PenaltyShare;
            loan.remaining += penalty;
            PostOn(day, "interest", penalty, 0,
                "penalty:" + std::to_string(loan.uid) + ":" + std::to_string(day));
            continue;
        }

        // Built before monthsLeft goes down, which gives each instalment of a loan a source of its
        // own.
        const std::string src = "install:" + std::to_string(loan.uid) + ":" +
                                std::to_string(loan.monthsLeft);
        PostOn(day, "interest", interest, -interest, src);
        PostOn(day, "loan_principal", principal, -principal, src);
        loan.overdue = 0;
        loan.remaining -= principal;
        loan.monthsLeft--;
        loan.nextDueDay += DaysPerMonth;
        // Whichever comes first ends the loan. A rest that remains after the last month is dropped
        // with it.
        if (loan.remaining <= 0 || loan.monthsLeft <= 0) {
            S.loans.Remove(loan);
            Log(TX::T("A loan has been fully paid"));
        }
    }
}

void CorvaSim::ChargeTax(int day) {
    if (day - S.lastMonthTaxDay < DaysPerMonth) return;

    const Rupiah tax = TaxEstimate(day);
    PostOn(day, "tax", tax, -tax, "tax:" + std::to_string(day));
    // Moves on even when the tax is zero, so the next thirty days count from this close.
    S.lastMonthTaxDay = day;
    if (tax > 0) Log(TX::F("Monthly business tax Rp {0}", Rp(tax)));
}

void CorvaSim::WarnOfBills(int day) {
    const int days = E().cashWarnDays;
    const Rupiah due = ObligationsWithin(days);
    if (S.bankrupt || S.cash >= due || S.cashWarnDay == day) return;

    S.cashWarnDay = day;
    Log(TX::F("Cash warning: Rp {0} due in {1} days, cash Rp {2}", Rp(due), days, Rp(S.cash)));
    Remind(Concern::Bills);
}

// Must add up the same parts as PaySalariesAndOffices, or forecasts would differ from what the
// close takes.
Rupiah CorvaSim::DailyFixedCost() const {
    return DailySalaries(S.staff) + ClampedAt(D->officeCostPerDay, S.garageLevel) +
           BranchOfficePerDay();
}

Rupiah CorvaSim::BranchOfficePerDay() const {
    Rupiah sum = 0;
    for (const BranchState& branch : S.branches)
        sum += ClampedAt(D->branch.officePerDay, branch.level);
    return sum;
}

int CorvaSim::ActiveBuses() const {
    return int(std::count_if(
        S.buses.begin(), S.buses.end(), [](const BusState& bus) { return bus.Moving(); }));
}

// Buses count at their written-down value, chassis and orders at full price. Cash is not included
// and debt is not taken off.
Rupiah CorvaSim::AssetValue() const {
    Rupiah sum = 0;
    for (const BusState& bus : S.buses)
        sum += bus.bookValue;
    for (const ChassisUnit& chassis : S.chassisStock)
        sum += chassis.price;
    for (const KaroseriOrder& order : S.karoseri)
        sum += order.total;
    return sum;
}

Rupiah CorvaSim::Debt() const {
    Rupiah sum = 0;
    for (const LoanState& loan : S.loans)
        sum += loan.remaining;
    return sum;
}
