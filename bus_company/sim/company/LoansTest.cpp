/*
 * Checks the installment formula, the bank's limits and early repayment on a test company. The
 * first test closes sixty days one by one, so that the installments are really booked; the others
 * call the loan methods directly and read the refusals from the toasts.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Loans : public TestCompany {};

TEST_F(Loans, AreRepaidInEqualInstalments) {
    EXPECT_EQ(CorvaSim::Installment(1'000'000'000, 36, 0.12f), 33'214'309);
    EXPECT_EQ(CorvaSim::Installment(1'000'000'000, 36, 0), 27'777'777);

    ASSERT_TRUE(sim.TakeLoan(1'000'000'000, 2));
    EXPECT_EQ(sim.S.cash, 3'000'000'000);
    EXPECT_EQ(sim.Book().loanIn, 1'000'000'000);
    const Rupiah monthly = sim.S.loans[0].monthly;
    Rupiah paid = 0;
    for (int day = 0; day < 60; day++) {
        // The clock must already stand in the next day when a day is closed. So the payment due on
        // day 30 is booked when day 29 closes, and the next with day 59.
        sim.S.minute = CorvaSave::LastMinuteOf(day) + 1;
        sim.CloseDay(day);
        const DayBook& book = sim.BookFor(day);
        paid += book.loanPrincipal;
        // Interest and principal are whole rupiahs, so their sum may miss the installment by one.
        EXPECT_NEAR(book.interest + book.loanPrincipal, day % 30 == 29 ? monthly : 0, 1) << day;
    }
    EXPECT_NEAR(paid, 1'000'000'000, 2);
    EXPECT_TRUE(sim.S.loans.empty());
}

TEST_F(Loans, AreGrantedUpToALimit) {
    EXPECT_TRUE(sim.TakeLoan(500'000'000, 36));
    // Debt would be 1,000,000,001, one rupiah over what is granted without assets.
    EXPECT_FALSE(sim.TakeLoan(500'000'001, 36));
    EXPECT_EQ(toasts.back(), "The bank rejected the loan: debt too high for your assets");

    // 70% of this value lifts the debt limit out of the way, so that the number of loans stops the
    // fourth one.
    AddBus().bookValue = 10'000'000'000;
    EXPECT_EQ(sim.CreditLimit(), 7'000'000'000);
    EXPECT_TRUE(sim.TakeLoan(500'000'000, 36));
    EXPECT_TRUE(sim.TakeLoan(500'000'000, 36));
    EXPECT_FALSE(sim.TakeLoan(500'000'000, 36));
    EXPECT_EQ(toasts.back(), "The bank rejected the loan: maximum 3 active loans");

    // In an emergency nobody asks, but it is dear; and dearer for a company of bad repute.
    sim.S.reputation = 2.4f;
    EXPECT_TRUE(sim.TakeLoan(500'000'000, 36, true));
    EXPECT_FLOAT_EQ(sim.S.loans[2].rate, 0.12f);
    // 0.12 as usual, 0.06 for the emergency and 0.02 for a reputation below 2.5.
    EXPECT_FLOAT_EQ(sim.S.loans[3].rate, 0.2f);
}

TEST_F(Loans, CanBeRepaidEarly) {
    EXPECT_EQ(sim.NextLoanDue(), nullptr);
    sim.TakeLoan(300'000'000, 24, true);
    sim.TakeLoan(300'000'000, 24, true);
    const int first = sim.S.loans[0].uid;
    EXPECT_EQ(sim.NextLoanDue()->uid, first);

    // One rupiah short at first, then exactly enough.
    sim.S.cash = 299'999'999;
    EXPECT_FALSE(sim.RepayEarly(first));
    sim.S.cash++;
    EXPECT_TRUE(sim.RepayEarly(first));
    EXPECT_FALSE(sim.RepayEarly(first));
    EXPECT_EQ(sim.S.cash, 0);
    EXPECT_EQ(sim.Debt(), 300'000'000);
    // The first two toasts are the approvals of the loans.
    toasts.erase(toasts.begin(), toasts.begin() + 2);
    EXPECT_THAT(toasts, ElementsAre("Not enough cash to repay", "Loan repaid. Debt free!"));
}

}  // namespace
