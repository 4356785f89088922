/*
 * Tests the finance screen through the overlay: the revenue each period shows, the course of a
 * loan, offers that must be disabled, and room for long texts. The fixture opens a tab and steps
 * the world before anything is probed.
 */
#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class FinanceScreen : public TestOverlay {
protected:
    FinanceScreen() { SkipGuide(); }

    void Look(const char* tab) {
        Ui().Open("Finance", tab);
        World::Step();
    }
    // A day of the books on which `ticket` came in.
    void AddDay(Rupiah ticket) {
        auto& books = sim.S.books;
        DayBook& book = books.emplace_back();
        // Days are numbered from 0, so the number equals the index in the books.
        book.day = int(books.size()) - 1;
        book.ticket = ticket;
    }

    CorvaSim& sim = Company();
};

TEST_F(FinanceScreen, EachTabShowsItsOwnDays) {
    sim.S.books.clear();
    for (int day = 0; day < 40; ++day)
        AddDay(1'000'000 * (day + 1));
    // Makes day 39 the present one, which is the last of the 40 books.
    sim.S.minute = 39 * 24 * 60;
    struct Case {
        const char *what, *tab, *revenue;
    };
    // Day n brings n + 1 million. The last 30 days bring 11 to 40 million, and (11 + 40) * 30 / 2
    // = 765.
    for (const Case& c : {
             Case{"today", "", "Rp 40.000.000"},
             Case{"yesterday", "y", "Rp 39.000.000"},
             Case{"the last 30 days", "m", "Rp 765.000.000"},
         }) {
        Look(c.tab);
        EXPECT_TRUE(Probe(c.revenue).Found()) << c.what;
    }
}

TEST_F(FinanceScreen, ALoanIsTakenAfterAQuestionAndPaidBack) {
    sim.S.cash = 2'000'000'000;
    Look("loan");
    // Read after the screen has opened, since Look steps the world.
    const Rupiah before = sim.S.cash;
    Probe("Take_500000000").Press();
    EXPECT_EQ(sim.S.cash, before);
    Probe("YES").Press();
    World::Step();
    EXPECT_EQ(sim.S.cash, before + 500'000'000);
    Probe("Repay").Press();
    EXPECT_EQ(sim.S.loans.size(), 1) << "not before he has been asked";
    Probe("YES").Press();
    // Paid back at once, the loan costs no more than its principal.
    EXPECT_EQ(sim.S.cash, before);
    EXPECT_TRUE(sim.S.loans.empty());
}

TEST_F(FinanceScreen, OffersNoLoanThatTheBankRefuses) {
    sim.S.cash = 2'000'000'000;
    // Loans with only 1 left add next to no debt, so it is their number that must disable the
    // offers.
    for (int i = 0; i < CorvaSim::MaxBankLoans; ++i)
        sim.S.loans.Add({.remaining = 1});
    Look("loan");
    for (const char* offer : {"Take_500000000", "Take_1000000000", "Take_2500000000"})
        EXPECT_FALSE(Probe(offer).CanPress()) << offer;
}

// Both bases have a Look, one to open a tab and one to check the room, so calls have to name the
// class.
class FinanceTexts : public FinanceScreen, protected TestRoom {};

TEST_F(FinanceTexts, HaveRoom) {
    Open();
    SkipGuide();
    CorvaSave& save = Company().S;
    for (const char* route : {"sby-jkt", "sby-mlg", "sby-dps"}) {
        BusState& bus = AddBusOn(Company(), route, "exec");
        bus.lifeTrips = 1'234;
        bus.lifeProfit = -98'765'432'100;
        save.routeStats.push_back(
            {.id = route, .pax = 99, .seats = 100, .profit = 9'876'543'210, .arrivals = 100});
    }
    DayBook& book = Company().Book();
    book.ticket = 12'345'678'900;
    book.capex = book.fuel = 98'765'432'100;
    book.subsidy = 1'000'000;
    book.pax = book.trips = book.paxLost = 12'345;
    book.seats = 20'000;
    // The overdue loan and the poor health below bring out additional and longer texts.
    save.loans.Add({.remaining = 2'345'600'000, .monthly = 123'400'000, .monthsLeft = 36})
        .overdue = 1;
    save.health = CorvaSim::Restructuring;
    InAllLanguagesAndSizes([this] {
        for (const char* tab : {"", "y", "perf", "loan"}) {
            FinanceScreen::Look(tab);
            TestRoom::Look();
        }
    });
}

}  // namespace
