/*
 * Tests how the state of health follows from cash, losses and days in the red, what is said about
 * the causes, and what the rescues change. Books and counters are set by hand, except for the
 * bankruptcy that is reached by letting time run. Many expected sums build on the 500,000 a day
 * that the office costs.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Health : public TestCompany {};

TEST_F(Health, GoesDownStepByStep) {
    // The evaluation adds the day itself to the counts: 1, 4, 9 and 44 red days become 2, 5, 10
    // and 45, where a limit is reached. In the first case a profit wipes out nine losing days.
    // Seven days of office costs are 3,500,000, so one rupiah less is a crisis.
    struct Case {
        const char* name;
        Rupiah cash, revenue, costs;
        int lossDays, redDays;  // before today
        Rupiah debt;
        bool hasBus;
    };
    // A day costs 500,000 for the office.
    const Case cases[] = {
        {"Healthy", 3'500'000, 1'000'000, 940'000, 9, 9, 0, true},
        {"Margin declining", 3'500'000, 1'000'000, 960'000, 0, 0, 0, true},
        {"Repeated losses", 3'500'000, 0, 1, 2, 0, 0, true},
        {"Cash crisis", 3'499'999, 0, 0, 0, 0, 0, true},
        {"Cash crisis", -1, 0, 0, 0, 0, 0, true},
        {"Failing obligations", -1, 0, 0, 0, 1, 0, true},
        {"Restructuring needed", -1, 0, 0, 0, 4, 0, true},
        {"Restructuring needed", -1, 0, 0, 0, 9, 500'000'000, true},
        {"Bankrupt", -1, 0, 0, 0, 9, 500'000'001, true},
        {"Bankrupt", -1, 0, 0, 0, 9, 0, false},
        {"Bankrupt", -1, 0, 0, 0, 44, 0, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // A new game for each case, so that loans, buses and flags are not carried over.
        sim.NewGame("PO Jaya", true, 0, "sby");
        if (c.hasBus) AddBus();
        sim.S.cash = c.cash;
        sim.S.lossStreak = c.lossDays;
        sim.S.negativeCashDays = c.redDays;
        // Without this, having no bus would not be hopeless yet.
        sim.S.emergencyLoanUsed = true;
        sim.S.loans.Add({.remaining = c.debt});
        DayBook& today = sim.Book();
        today.ticket = c.revenue;
        today.fuel = c.costs;
        sim.EvaluateHealth(today);
        EXPECT_EQ(CorvaSim::HealthName(sim.S.health), c.name);
        EXPECT_EQ(sim.S.bankrupt, c.name == std::string("Bankrupt"));
    }
}

TEST_F(Health, WarnsOnlyWhenItHasBecomeCritical) {
    const char* warning = "Cash crisis - open Finance for rescue options";
    // Less than 3,500,000 is a crisis. The second day stays in it and is silent; the recovery on
    // the third makes the fourth a new crisis.
    const std::pair<Rupiah, const char*> days[] = {
        {1'000'000, warning}, {1'000'000, nullptr}, {9'000'000, nullptr}, {1'000'000, warning}};
    for (const auto& [cash, told] : days) {
        sim.S.cash = cash;
        sim.S.concerns.clear();
        sim.EvaluateHealth(sim.Book());
        EXPECT_EQ(Concerns(), told ? std::vector<std::string>{told} : std::vector<std::string>{});
    }
}

TEST_F(Health, EndsInBankruptcyAfterFortyFiveDaysInTheRed) {
    int bankruptcies = 0;
    const Subscription heard = sim.OnBankrupt.Listen([&] { bankruptcies++; });
    AddBus();
    sim.S.cash = sim.S.openingCash = -1;
    // GoBankrupt does nothing before this day, and the test expects the end exactly on it.
    sim.S.bankruptGraceDay = 47;
    sim.S.speed = 4;
    // The limit of 100 days ends the loop should the bankruptcy fail to come.
    while (!sim.S.bankrupt && sim.S.Day() < 100)
        sim.Frame(0.5);
    EXPECT_EQ(sim.S.Day(), 47);
    EXPECT_EQ(bankruptcies, 1);
    EXPECT_TRUE(CorvaSim::Peek()->bankrupt);

    const double minute = sim.S.minute;
    sim.Frame(0.5);
    EXPECT_EQ(sim.S.minute, minute);
}

TEST_F(Health, NamesTheCauseOfALoss) {
    struct Case {
        const char* advice;
        DayBook book;
    };
    // Trip costs of 101 score 0.46 in two cases: there, 2 of 10 seats score 0.5 and win, while 3
    // of 10 score 0.3 and lose. In the case of many small costs, 55 and 30 are just the usual
    // shares and score 0.
    const Case cases[] = {
        {"", {.ticket = 100, .fuel = 100}},
        {"No ticket income", {.fuel = 1}},
        {"Many small costs",
            {.ticket = 100, .fuel = 55, .salary = 30, .tax = 20, .pax = 5, .seats = 10}},
        {"Low occupancy", {.ticket = 100, .fuel = 101, .pax = 2, .seats = 10}},
        {"Trip costs", {.ticket = 100, .fuel = 101, .pax = 3, .seats = 10}},
        {"Salaries and office", {.ticket = 100, .salary = 60, .office = 60}},
        {"Repairs and breakdowns", {.ticket = 100, .maintenance = 60, .emergency = 60}},
        {"Loan interest", {.ticket = 100, .interest = 120}},
        {"Depreciation", {.ticket = 100, .depreciation = 120}},
    };
    for (const Case& c : cases)
        EXPECT_THAT(CorvaSim::LossCause(c.book), testing::StartsWith(c.advice));
    EXPECT_EQ(CorvaSim::LossCause(cases[0].book), "");
}

TEST_F(Health, NamesTheLineThatChangedMost) {
    const DayBook before{.ticket = 500, .charter = 100, .fuel = 100, .toll = 50};
    const DayBook now{.ticket = 550, .other = 50, .fuel = 200, .toll = 150};
    // Fuel and toll both cost 100 more, and the earlier line wins. Tickets gained 50, and other
    // income fell from 100 to 50 because charters belong to it.
    const CorvaSim::Cause cause = CorvaSim::MainCause(now, before);
    EXPECT_EQ(cause.line, "Diesel fuel");
    EXPECT_EQ(cause.change, -100);
    EXPECT_EQ(CorvaSim::MainCause(now, now).line, "");
}

TEST_F(Health, KnowsHowManyPassengersABusNeeds) {
    const BusState& bus = AddBusOn("sby-mlg");  // at 07:00 and 15:00
    AddBus();
    const CorvaSim::BreakEvenPoint point = sim.BreakEven(bus, "sby-mlg", 40'000);
    // 20 litres, the toll, and 100,000 for the driver, 100 a km and 50,000 for help.
    EXPECT_EQ(point.legCost, 200'000 + 50'000 + 160'000);
    // Two buses share the fixed costs, and two departures make four legs. The 75,000 a leg need
    // two fares of 39,600.
    EXPECT_EQ(point.fixedPerLeg, (500'000 + 100'000) / 2 / 4);
    EXPECT_EQ(point.paxTrip, 11);  // 39,600 of each fare are left after tax
    EXPECT_EQ(point.paxFixed, 2);
    EXPECT_EQ(sim.BreakEven(bus, "sby-mlg", 0).paxTrip, 999);
}

TEST_F(Health, SeesTheNextBillsComing) {
    sim.BookFor(1).ticket = 100'000'000;
    sim.S.loans.Add({.monthly = 7'000'000, .nextDueDay = 31});
    struct Case {
        int day;
        Rupiah due;
    };
    // On day 27 the loan and the tax lie just outside the three days, and 3 * 500,000 remain. A
    // day later both fall due, the tax being 1% of 100,000,000.
    for (const Case& c : {Case{27, 1'500'000}, Case{28, 1'500'000 + 7'000'000 + 1'000'000}}) {
        sim.S.minute = c.day * 1440;
        EXPECT_EQ(sim.ObligationsWithin(3), c.due) << c.day;
    }
}

TEST_F(Health, IsHelpedByPausingWhatLosesMoney) {
    EXPECT_EQ(sim.PauseLossSchedules(), 0);
    for (const Rupiah profit : {-1, 0, -1}) {
        AddBus().lastTripProfit = profit;
        sim.S.buses.back().lastTripDay = 0;
    }
    // Has no last trip, so its loss does not count; the bus with a profit of 0 goes on as well,
    // which leaves one to pause.
    sim.S.buses[2].lastTripDay = -1;
    EXPECT_EQ(sim.PauseLossSchedules(), 1);
    EXPECT_FALSE(sim.S.buses[0].autoDaily);
    EXPECT_EQ(sim.PauseLossSchedules(), 0);
}

TEST_F(Health, IsHelpedByOneEmergencyLoan) {
    EXPECT_TRUE(sim.EmergencyLoan());
    EXPECT_FALSE(sim.EmergencyLoan());
    // A month of fixed costs is far below the least amount, so that amount is lent.
    EXPECT_EQ(sim.S.loans[0].principal, 300'000'000);
    EXPECT_EQ(sim.S.loans[0].monthsLeft, 24);
    EXPECT_FLOAT_EQ(sim.S.loans[0].rate, 0.18f);
    EXPECT_EQ(toasts.back(), "Emergency loan already used");
}

TEST_F(Health, IsHelpedByASmallerStaff) {
    const BusState& bus = AddBusOn("sby-mlg");
    BusState& away = AddBusOn("sby-mlg");
    away.status = BusStatus::OnTrip;
    // Has no bus of his own but is out on one, which must keep him from being dismissed.
    away.driver2Uid = AddStaff().uid;
    StaffState& conductor = AddStaff(StaffRole::Conductor);
    conductor.busUid = bus.uid;
    AddStaff();
    AddStaff(StaffRole::Mechanic);
    AddStaff(StaffRole::Admin);
    sim.CutStaff();

    std::vector<int> left;
    for (const StaffState& person : sim.S.staff)
        left.push_back(person.uid);
    EXPECT_THAT(left, ElementsAre(bus.driverUid, away.driverUid, away.driver2Uid, conductor.uid));
    // Three are dismissed, the spare driver, the mechanic and the admin, and each costs 3,000,000.
    EXPECT_EQ(sim.Book().salary, 3 * 3'000'000);
    EXPECT_THAT(toasts, ElementsAre("Restructuring: staff reduced"));
}

TEST_F(Health, IsHelpedByASmallerGarage) {
    sim.Downgrade();
    EXPECT_EQ(toasts.back(), "Garage is already at the smallest level");

    sim.S.branches = {{"mlg"}};
    sim.S.garageLevel = 1;
    for (int i = 0; i < 8; i++)
        AddBus();
    // Of eight buses one belongs to a branch, leaving seven for a garage that will hold six. The
    // one on a trip is passed over, so the first parked bus goes.
    sim.S.buses[0].status = BusStatus::OnTrip;
    sim.S.buses[1].pool = "mlg";
    const int first = sim.S.buses[0].uid, branch = sim.S.buses[1].uid, sold = sim.S.buses[2].uid;
    EXPECT_EQ(sim.SoldByDowngrade(), 1);
    sim.Downgrade();
    EXPECT_EQ(sim.S.garageLevel, 0);
    EXPECT_EQ(sim.BusesIn(""), 6);
    EXPECT_TRUE(sim.Bus(first));
    EXPECT_TRUE(sim.Bus(branch)) << "it never stood in the garage";
    EXPECT_FALSE(sim.Bus(sold));
    EXPECT_EQ(toasts.back(), "Garage downsized, Rp 250.000.000 returned");
}

}  // namespace
