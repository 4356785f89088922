/*
 * Checks who is offered for hire, what hiring and firing cost, and how people are tied to buses.
 * The clock starts on day 1, since the day is the seed for the candidates. Exact names are
 * expected, so a change to the name lists, the salts or the order of places shows up here.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Hiring : public TestCompany {
protected:
    // Minute 0 is therefore 06:00 of day 0, not midnight.
    Hiring() { sim.S.minute = 1440; }  // 06:00 of day 1

    std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const StaffState& person : sim.Candidates())
            names.push_back(person.name);
        return names;
    }
};

TEST_F(Hiring, OffersTheSamePeopleToEverybodyEachDay) {
    struct Candidate {
        const char* name;
        StaffRole role;
        int skill;
        Rupiah salary;
    };
    // The salaries follow from role and skill: mechanics with skill 2 and 5 differ by 3 x 250,000
    // = 750,000. The rows stand in the order of roles that the sort gives.
    const Candidate candidates[] = {
        {"Imam Saputra", StaffRole::Driver, 5, 5'400'000},
        {"Gilang Firmansyah", StaffRole::Driver, 4, 4'800'000},
        {"Gilang Prasetyo", StaffRole::Driver, 5, 5'400'000},
        {"Eko Prasetyo", StaffRole::Mechanic, 2, 4'100'000},
        {"Fajar Wibowo", StaffRole::Mechanic, 5, 4'850'000},
        {"Sari Gunawan", StaffRole::Admin, 3, 3'450'000},
        {"Teguh Wibowo", StaffRole::Conductor, 3, 3'800'000},
        {"Wahyu Gunawan", StaffRole::Conductor, 3, 3'800'000},
    };
    const std::vector<StaffState>& offered = sim.Candidates();
    ASSERT_EQ(offered.size(), std::size(candidates));
    for (size_t i = 0; i < offered.size(); i++) {
        EXPECT_EQ(offered[i].name, candidates[i].name);
        EXPECT_EQ(offered[i].role, candidates[i].role);
        EXPECT_EQ(offered[i].skill, candidates[i].skill);
        EXPECT_EQ(offered[i].salary, candidates[i].salary);
        EXPECT_FLOAT_EQ(offered[i].rating, 3.4f + 0.3f * float(offered[i].skill));
    }
}

TEST_F(Hiring, PutsTheFirstDriverOnTheWaitingBus) {
    const BusState& bus = AddBus();
    sim.S.tutorialStep = 2;
    sim.S.cash = 1'000'000;
    EXPECT_FALSE(sim.Hire(-1));
    // Eight people are offered, so 8 is the first index past the end. Neither refusal may cost
    // money or move the list.
    EXPECT_FALSE(sim.Hire(8));
    ASSERT_TRUE(sim.Hire(0));

    const StaffState& driver = sim.S.staff.back();
    EXPECT_EQ(driver.name, "Imam Saputra");
    EXPECT_EQ(bus.driverUid, driver.uid);
    // Hire itself moves the tutorial from 2 to 3; the step to 4 comes from the calls that follow,
    // with a bus waiting for a driver.
    EXPECT_EQ(sim.S.tutorialStep, 4);
    // The fee is a quarter of Imam's salary: 5,400,000 / 4 = 1,350,000.
    EXPECT_EQ(sim.S.cash, 1'000'000 - 1'350'000) << "a company may hire more than it can pay";
    EXPECT_THAT(toasts,
        ElementsAre("Imam Saputra joined as Driver", "Imam Saputra drives Medium bus (L 1234 AB)"));
    EXPECT_EQ(CorvaSim::Peek()->staff.size(), 1);

    // Somebody else looks for the job now, and stands with the other drivers.
    EXPECT_THAT(
        Names(), ElementsAre("Gilang Firmansyah", "Gilang Prasetyo", "Yudi Maulana", "Eko Prasetyo",
                     "Fajar Wibowo", "Sari Gunawan", "Teguh Wibowo", "Wahyu Gunawan"));
}

TEST_F(Hiring, SendsPeopleHomeUnlessTheyAreOnTheRoad) {
    BusState& bus = AddBusOn("sby-mlg");
    bus.conductorUid = AddStaff(StaffRole::Conductor).uid;
    bus.status = BusStatus::OnTrip;
    // The trip also protects the conductor, though the message speaks of a driver.
    EXPECT_FALSE(sim.Fire(bus.conductorUid));
    EXPECT_THAT(toasts, ElementsAre("Driver is on a trip"));

    bus.status = BusStatus::Parked;
    EXPECT_TRUE(sim.Fire(bus.conductorUid));
    EXPECT_TRUE(sim.Fire(bus.driverUid));
    // Firing clears the places on the bus too, so it keeps no uid of somebody who has left.
    EXPECT_THAT(bus.Crew(), ElementsAre(-1, -1, -1));
    EXPECT_TRUE(sim.S.staff.empty());
    EXPECT_EQ(sim.Book().salary, 2 * 3'000'000);
    EXPECT_EQ(sim.S.log.back(), "02/01 06:00  Budi 2 left the company (severance Rp 3.000.000)");
    EXPECT_FALSE(sim.Fire(999));
}

TEST_F(Hiring, FindsNoDriversWhereTheCatalogueHasNoSalaryForThem) {
    CorvaData data = TestCatalogue();
    data.staff.driverSalary.clear();
    sim.D = std::make_shared<CorvaData>(data);
    // Forcing a refresh drops any people drawn with the old catalogue.
    sim.RefreshCandidates(true);
    // Of the eight places, the three for drivers stay empty.
    EXPECT_EQ(Names().size(), 5);
}

}  // namespace
