/*
 * Closes days directly with CloseDay and compares the day's book, the cash and the loans with sums
 * worked out by hand. With no staff or branches the office still costs 500,000 a day, which the
 * tests with tight cash rely on. AddLoan gives a loan that first falls due at the close of day 29.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::Contains;
using testing::HasSubstr;

class DayClose : public TestCompany {
protected:
    LoanState& AddLoan(Rupiah remaining, Rupiah monthly, int months) {
        LoanState& loan = sim.S.loans.Add();
        loan.uid = sim.S.nextUid++;
        loan.remaining = loan.principal = remaining;
        loan.monthly = monthly;
        // One percent a month.
        loan.rate = 0.12f;
        loan.monthsLeft = months;
        loan.nextDueDay = 30;
        return loan;
    }
};

TEST_F(DayClose, PaysSalariesOfficesAndWearOnce) {
    AddStaff().salary = 3'000'029;  // each one's day is cut by itself
    AddStaff().salary = 3'000'029;
    sim.S.branches.push_back({.id = "mlg", .level = 7});
    BusState& bus = AddBus();
    bus.bookValue = 365'000'000;
    const Rupiah before = sim.S.cash;

    sim.CloseDay(0);
    // The second close of the same day must change nothing.
    sim.CloseDay(0);
    const DayBook& book = sim.BookFor(0);
    EXPECT_EQ(book.salary, 200'000);
    EXPECT_EQ(book.office, 500'000 + 2'800'000);
    EXPECT_EQ(book.depreciation, 100'000);
    EXPECT_EQ(bus.bookValue, 364'900'000);
    // 200,000 for salaries and 3,300,000 for offices. The wear of 100,000 is in the book but takes
    // no cash.
    EXPECT_EQ(sim.S.cash, before - 3'500'000);
    EXPECT_EQ(book.cashEnd, sim.S.cash);
    EXPECT_EQ(sim.BookFor(1).cashStart, sim.S.cash);
    EXPECT_EQ(sim.LedgerCash(), sim.S.cash);
    EXPECT_EQ(sim.DailyFixedCost(), 3'500'000);
}

TEST_F(DayClose, TakesTaxEveryThirtyDaysButNeverForTheFirstDay) {
    // The last tax day starts at 0, so day 30 is the first with thirty days behind it.
    for (int day = 0; day <= 30; day++) {
        sim.PostOn(day, "ticket", 1'000'000, 1'000'000, "leg");
        sim.S.minute = CorvaSave::LastMinuteOf(day) + 1;
        sim.CloseDay(day);
        EXPECT_EQ(sim.BookFor(day).tax, day == 30 ? 300'000 : 0) << day;
    }
    EXPECT_EQ(sim.S.lastMonthTaxDay, 30);
}

TEST_F(DayClose, ChargesALoanUntilItIsPaid) {
    LoanState& loan = AddLoan(10'000'000, 5'100'000, 2);
    // Keeps the loan alive when the close takes it off the list, so the reference stays valid.
    const auto held = sim.S.loans.Hold(loan);
    sim.CloseDay(28);
    EXPECT_EQ(loan.monthsLeft, 2);
    sim.CloseDay(29);
    EXPECT_EQ(sim.BookFor(29).interest, 100'000);
    EXPECT_EQ(sim.BookFor(29).loanPrincipal, 5'000'000);
    EXPECT_EQ(loan.remaining, 5'000'000);
    EXPECT_EQ(loan.nextDueDay, 60);

    // Of the last 5,100,000, 500,000 is interest and 4,600,000 pays off debt. The other 45,400,000
    // goes when monthsLeft reaches 0.
    loan.remaining = 50'000'000;  // what is left after the last month is dropped
    sim.CloseDay(59);
    EXPECT_TRUE(sim.S.loans.empty());
    EXPECT_THAT(sim.S.log, Contains(HasSubstr("A loan has been fully paid")));
}

TEST_F(DayClose, PunishesAMissedInstalment) {
    LoanState& loan = AddLoan(10'000'000, 1'000'000, 12);
    // The office takes 500,000 first, so the instalment of 1,000,000 is not covered.
    sim.S.cash = 1'000'000;
    sim.S.reputation = 0.55f;
    sim.CloseDay(29);
    EXPECT_EQ(loan.remaining, 10'050'000);
    EXPECT_EQ(loan.monthsLeft, 12);
    EXPECT_EQ(loan.nextDueDay, 37);
    EXPECT_EQ(loan.overdue, 1);
    // Plain subtraction of 0.1 would give 0.45, so AddReputation does more than subtract.
    EXPECT_EQ(sim.S.reputation, 0.5f);
    EXPECT_EQ(sim.S.cash, 500'000) << "only the office is paid";
    EXPECT_THAT(Concerns(), Contains("Loan installment overdue! The bank will charge a penalty"));
}

TEST_F(DayClose, WarnsOnceOfBillsThatTheCashWillNotCover) {
    // 1,400,000 is left after the close, against 1,500,000 for three days.
    sim.S.cash = 1'900'000;  // after tonight's office three more days of it are due
    sim.CloseDay(0);
    EXPECT_THAT(Concerns(), Contains("Cash warning: Rp 1.500.000 due in 3 days"));
}

TEST_F(DayClose, TellsTheDayThatItClosedButNotWhileThePlayerIsAway) {
    std::vector<int> closed;
    const Subscription heard = sim.OnDayClosed.Listen([&](int day) { closed.push_back(day); });
    Play(19);
    EXPECT_THAT(closed, testing::ElementsAre(0));

    CorvaSim::Offline = true;
    sim.CloseDay(1);
    // Offline is shared by all sims, so it must be put back before another test runs.
    CorvaSim::Offline = false;
    EXPECT_THAT(closed, testing::ElementsAre(0));
}

}  // namespace
