#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class Employees : public TestOverlay {
protected:
    Employees() {
        SkipGuide();
        Ui().Open("Staff");
        World::Step();
    }

    static void Look(const char* tab = "") {
        Ui().Open("Staff", tab);
        World::Step();
    }

    CorvaSim& sim = Company();
};

TEST_F(Employees, AreHiredAsTheyStandInTheList) {
    EXPECT_TRUE(Probe("No employees yet. Open RECRUIT to hire your first driver.").Found());
    Probe("Tab_hire").Press();
    Probe("Btn_Mechanic (2)").Press();
    const StaffState wanted = *std::ranges::find(
        sim.Candidates(), StaffRole::Mechanic, &StaffState::role);
    Probe("Hire").Press();
    ASSERT_EQ(sim.S.staff.size(), 1);
    EXPECT_EQ(sim.S.staff.back().name, wanted.name);
    EXPECT_EQ(sim.S.cash, sim.D->startCash - wanted.salary / 4);
}

TEST_F(Employees, AreNotTakenForThoseOfYesterday) {
    Probe("Tab_hire").Press();
    sim.S.minute += 1440;
    Probe("Hire").Press();
    EXPECT_EQ(sim.S.staff.size(), 0);
    Probe("Hire").Press();
    EXPECT_EQ(sim.S.staff.size(), 1) << "the list shows those of today";
}

TEST_F(Employees, LeaveWithASeverance) {
    const BusState& bus = AddBusOn(sim, "sby-mlg");
    Look();
    const Rupiah before = sim.S.cash;
    Probe("Btn_Fire").Press();
    Probe("Btn_CANCEL").Press();
    EXPECT_EQ(sim.S.staff.size(), 1);
    Probe("Btn_Fire").Press();
    EXPECT_TRUE(Probe("Let Budi 2 go? Severance Rp 3.000.000").Found());
    Probe("Btn_YES").Press();
    EXPECT_EQ(sim.S.staff.size(), 0);
    EXPECT_EQ(sim.S.cash, before - 3'000'000);
    EXPECT_EQ(bus.driverUid, -1);
}

TEST_F(Employees, TakeTheirPlacesWhenTheSwitchGoesOn) {
    const BusState& bus = AddBusOn(sim, "sby-mlg");
    AddStaff(sim, StaffRole::Conductor);
    Look();
    Probe("Btn_AUTO CREW: ON").Press();
    EXPECT_EQ(ToastText(), "Auto crew is off: arrange crew per bus");
    EXPECT_EQ(bus.conductorUid, -1);
    Probe("Btn_AUTO CREW: OFF").Press();
    EXPECT_EQ(ToastText(), "Crew arranged: 1 assignment");
    EXPECT_EQ(bus.conductorUid, sim.S.staff.back().uid);
    Probe("Btn_AUTO CREW: ON").Press();
    Probe("Btn_AUTO CREW: OFF").Press();
    EXPECT_EQ(ToastText(), "Auto crew is on");
}

TEST_F(Employees, HaveAnEffectWithLimits) {
    for (int i = 0; i < 5; ++i) {
        AddStaff(sim, StaffRole::Admin);
        AddStaff(sim, StaffRole::Mechanic);
    }
    Look();
    EXPECT_TRUE(Probe("Team effect: admins 5/3 = +12% passengers  ·  mechanics 5 = -40% wear  ·  "
                      "conductors 0  ·  drivers 0")
                    .Found());
    EXPECT_FALSE(Probe("Energy").Found()) << "only those who travel get tired";
}

TEST_F(Employees, OnDutyAreThoseWhoseBusIsAway) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    Look("duty");
    EXPECT_TRUE(Probe("No bus is on the road right now.").Found());
    bus.status = BusStatus::Boarding;
    Look("duty");
    EXPECT_TRUE(Probe("Driver: Budi 2").Found());
    Probe("Btn_Crew").Press();
    EXPECT_TRUE(Probe("Bus crew").Found());
}

}  // namespace
