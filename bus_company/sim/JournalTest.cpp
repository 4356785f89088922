/*
 * Checks that cash, ledger and day books agree whatever is posted, including on past days and
 * beyond the limits of the lists. Most tests post a few amounts and then compare the cash with
 * LedgerCash or with the lines of a book. The others cover the comparison with yesterday, the
 * correction of cash that was not posted, and the way amounts are written.
 */
#include "bus_company/sim/TestCompany.h"
#include "bus_company/sim/YesterdayByNow.h"

#include <gmock/gmock.h>

namespace {

class Journal : public TestCompany {};

TEST_F(Journal, PaysOnceForEachKey) {
    const Rupiah before = sim.S.cash;
    EXPECT_TRUE(sim.Post("ticket", 500, 500, "leg", "leg:1:0"));
    EXPECT_FALSE(sim.Post("ticket", 500, 500, "leg", "leg:1:0"));
    EXPECT_EQ(sim.S.cash, before + 500);
    EXPECT_EQ(sim.Book().ticket, 500);
}

TEST_F(Journal, ForgetsTheOldestButNeverTheMoney) {
    for (int i = 0; i < 4500; i++)
        sim.Post("fuel", 7, -7, "fuel", "key" + std::to_string(i));
    EXPECT_EQ(sim.S.ledger.size(), 4000);
    // Numbers start at 1 and 500 of the 4500 entries are gone, so the oldest left is 501.
    EXPECT_EQ(sim.S.ledger.front().id, 501);
    EXPECT_EQ(sim.S.txKeys.size(), 3000);
    // Holds only because the 500 dropped entries, -3500 in cash, are kept as a sum.
    EXPECT_EQ(sim.LedgerCash(), sim.S.cash);

    for (int day = 0; day < 450; day++)
        sim.PostOn(day, "ticket", 10, 10, "day");
    EXPECT_EQ(sim.S.books.size(), 400);
    // Of 450 days the first 50 lose their book. They earned 10 each, and day 0 also carries the
    // fuel, which makes 500 - 31,500 = -31,000.
    EXPECT_EQ(sim.S.lifeNetTrimmed, 50 * 10 - 4500 * 7);

    for (int i = 0; i < 130; i++)
        sim.Log("line " + std::to_string(i));
    EXPECT_EQ(sim.S.log.size(), 120);
    EXPECT_EQ(sim.S.log.back(), "01/01 06:00  line 129");
}

TEST_F(Journal, BooksOnAPastDay) {
    sim.S.minute = 3 * 1440;
    sim.PostOn(2, "tax", 900, -900, "tax:2");
    EXPECT_EQ(sim.S.minute, 3 * 1440);
    EXPECT_EQ(sim.BookFor(2).tax, 900);
    EXPECT_EQ(sim.S.ledger.back().day, 2);
    // This is 23:59 on day 2, as the clock starts at 06:00.
    EXPECT_EQ(sim.S.ledger.back().minute, 2 * 1440 + 1439 - 360);

    const size_t entries = sim.S.ledger.size();
    sim.PostOn(2, "tax", 0, 0, "tax:2");
    EXPECT_EQ(sim.S.ledger.size(), entries);
}

TEST_F(Journal, KnowsHowYesterdayStoodAtThisHour) {
    sim.S.minute = 120;
    sim.Post("ticket", 500, 500, "leg");
    EXPECT_FALSE(YesterdayByNow(sim.S)) << "there is none before the first day";
    sim.S.minute = 600;
    sim.Post("ticket", 900, 900, "leg");

    // It is 11:00 on the second day, so yesterday counts up to minute 300: the ticket of minute
    // 120 is in, that of minute 600 is not.
    sim.S.minute = 1440 + 300;
    sim.PostOn(0, "salary", 70, -70, "salary:0");
    EXPECT_EQ(YesterdayByNow(sim.S)->ticket, 500);
    sim.S.minute = 1440 + 600;
    // The entry at exactly the same minute counts as well, so it is 500 + 900.
    EXPECT_EQ(YesterdayByNow(sim.S)->ticket, 1400);
    EXPECT_EQ(YesterdayByNow(sim.S)->salary, 0) << "wages are paid at the end of the day";

    // These fill the ledger with entries of today and push yesterday's out.
    for (int i = 0; i < 4000; i++)
        sim.Post("fuel", 1, -1, "fuel");
    EXPECT_FALSE(YesterdayByNow(sim.S)) << "the journal no longer reaches back so far";
}

TEST_F(Journal, KnowsItsLines) {
    sim.Post("maintenance", 1000, -1000, "service:1");
    sim.Post("maint_subsidy", 300, 300, "reward");
    sim.Post("ad_income", 50, 50, "reward");
    // An unknown kind is missing from the profit below, but its cash is in the ledger, so the last
    // check still holds.
    sim.Post("bribe", 5, -5, "?");
    const DayBook& book = sim.Book();
    EXPECT_EQ(book.maintenance, 700);
    EXPECT_EQ(book.subsidy, 300);
    EXPECT_EQ(book.other, 50);
    EXPECT_EQ(book.adIncome, 50);
    EXPECT_EQ(book.NetProfit(), 50 - 700);
    EXPECT_EQ(sim.LedgerCash(), sim.S.cash);
}

TEST_F(Journal, TakesBackCashThatNobodyPosted) {
    struct Case {
        const char* what;
        Rupiah journal, cash, after;
    };
    // The first gap is 150,000,000, which is over the fixed limit but under a fifth of the
    // journal. The second, 250,000,000, is over both. In the last case the floor decides.
    const Case cases[] = {
        {"a small gap stays", 1'000'000'000, 1'150'000'000, 1'150'000'000},
        {"a large one does not", 1'000'000'000, 1'250'000'000, 1'000'000'000},
        {"less than posted stays", 1'000'000'000, 10'000'000, 10'000'000},
        {"a poor company keeps enough to go on", 10'000'000, 500'000'000, 50'000'000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // With no entries left, the opening cash alone makes up the journal.
        sim.S.ledger.clear();
        sim.S.openingCash = c.journal;
        sim.S.cash = c.cash;
        EXPECT_EQ(sim.CashCheck("load"), c.cash != c.after);
        EXPECT_EQ(sim.S.cash, c.after);
        if (c.cash != c.after) EXPECT_EQ(sim.LedgerCash(), c.after);
    }
    // Two of the four cases are corrected, and only those count.
    EXPECT_EQ(sim.S.cashCorrections, 2);
    EXPECT_EQ(CorvaSim::PendingNotice, "Cash balance adjusted to match the company records");
}

TEST_F(Journal, WritesMoneyAsPlayersReadIt) {
    EXPECT_EQ(CorvaSim::Rp(0), "0");
    EXPECT_EQ(CorvaSim::Rp(999), "999");
    EXPECT_EQ(CorvaSim::Rp(1'000'000), "1.000.000");
    EXPECT_EQ(CorvaSim::Rp(-5000), "-5.000");
    EXPECT_EQ(CorvaSim::RpShort(1'500'000'000), "1.5 B");
    EXPECT_EQ(CorvaSim::RpShort(-1'500'000), "-1.5 M");
    EXPECT_EQ(CorvaSim::RpShort(2'340'000), "2.3 M");
    EXPECT_EQ(CorvaSim::RpShort(15'400), "15 K");
    EXPECT_EQ(CorvaSim::RpShort(999), "999");
    EXPECT_EQ(CorvaSim::Money(2.5), 3);
    EXPECT_EQ(CorvaSim::Money(-2.5), -3);
    // Infinity is no amount of money, so it gives the lowest one and not the highest.
    EXPECT_EQ(CorvaSim::Money(1 / 0.0), std::numeric_limits<Rupiah>::min());
}

}  // namespace
