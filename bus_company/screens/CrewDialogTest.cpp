/*
 * Plays through the crew dialog by its buttons and compares the words on the screen with the uids
 * that the bus holds. Each test starts with one bus on a long route that has a driver but neither
 * a second driver nor a conductor, and adds the reserve people it needs. Buttons of the same name
 * occur on several cards, so the order of the presses follows which places are still empty.
 */
#include "bus_company/screens/CrewDialog.h"

#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class Crews : public TestOverlay {
protected:
    Crews() { SkipGuide(); }

    StaffState& AddTired(float fatigue, StaffRole role = StaffRole::Driver) {
        StaffState& person = AddStaff(sim, role);
        person.fatigue = fatigue;
        return person;
    }

    // Must stand before bus, because members are initialised in the order of their declaration and
    // bus is made from it.
    CorvaSim& sim = Company();
    BusState& bus = AddBusOn(sim, "sby-jkt");  // 11 hours, so it needs a second driver
};

TEST_F(Crews, FillsPlacesFromTheReserveAndEmptiesThem) {
    AddBusOn(sim, "sby-mlg");  // its driver stays there
    AddTired(70);
    const StaffState& rested = AddTired(10);
    const StaffState& conductor = AddTired(0, StaffRole::Conductor);

    Ui().Part<CrewDialog>().CrewModal(bus.uid);
    EXPECT_EQ(Probe("None").Color(), Overlay::Red);
    // The first driver's card says CHANGE, so the first ASSIGN belongs to the second driver.
    Probe("Btn_ASSIGN").Press();
    EXPECT_TRUE(Probe("Choose second driver").Found());
    // The driver with fatigue 10 was added after the one with 70, so coming first shows that the
    // rested go before the tired.
    EXPECT_EQ(Probe("People").Words().substr(0, rested.name.size()), rested.name);
    Probe("Btn_ASSIGN").Press();
    EXPECT_EQ(bus.driver2Uid, rested.uid);

    Probe("Btn_ASSIGN").Press();
    EXPECT_TRUE(Probe("Choose conductor").Found());
    Probe("Btn_ASSIGN").Press();
    EXPECT_EQ(bus.conductorUid, conductor.uid);
    // With all three places taken each card says CHANGE.
    EXPECT_FALSE(Probe("Btn_ASSIGN").Found());

    Probe("Btn_REMOVE").Press();
    EXPECT_EQ(bus.driver2Uid, -1);
    EXPECT_TRUE(Probe("Btn_ASSIGN").Found());
}

TEST_F(Crews, LeavesACrewAloneThatIsOnItsWay) {
    AddTired(0);
    Ui().Part<CrewDialog>().CrewModal(bus.uid);
    Probe("Btn_ASSIGN").Press();
    bus.status = BusStatus::OnTrip;  // while the player was choosing
    // Far enough ahead that the bus does not come home during the test.
    bus.tripEnd = sim.S.minute + 1000;
    Probe("Btn_ASSIGN").Press();
    EXPECT_EQ(bus.driver2Uid, -1);
    EXPECT_EQ(ToastText(), "Bus must be parked in the garage");
    // The refused assignment leaves the picker open.
    EXPECT_TRUE(Probe("Choose second driver").Found());

    Probe("Btn_BACK").Press();
    EXPECT_TRUE(Probe("Crew can be changed when the bus is parked in the pool").Found());
    EXPECT_FALSE(Probe("Btn_CHANGE").CanPress());
    EXPECT_FALSE(Probe("Btn_ASSIGN").CanPress());
}

TEST_F(Crews, TellsOnceWhatTheArrangementHasDone) {
    AddTired(0);
    AddTired(0, StaffRole::Conductor);
    AddTired(0, StaffRole::Conductor);
    Ui().Part<CrewDialog>().CrewModal(bus.uid);
    EXPECT_TRUE(Probe("Reserve: 1 drivers, 2 conductors").Found());
    Probe("Btn_ARRANGE CREW AUTOMATICALLY").Press();
    // One driver and one conductor were missing, which makes two assignments and leaves 1 - 1 = 0
    // drivers and 2 - 1 = 1 conductor.
    EXPECT_TRUE(Probe("Crew arranged: 2 assignments  ·  Reserve: 0 drivers, 1 conductors").Found());
    Probe("Btn_AUTO ROTATION: ON").Press();
    EXPECT_FALSE(sim.S.autoCrew);
    EXPECT_TRUE(Probe("Reserve: 0 drivers, 1 conductors").Found());
    Probe("Btn_ARRANGE CREW AUTOMATICALLY").Press();
    // Nothing was left to arrange, but the bus has a route, so only the reserve is told.
    EXPECT_TRUE(Probe("Reserve: 0 drivers, 1 conductors").Found());

    // A conductor joins only for a route, and the player hears so.
    sim.Bus(bus.uid)->routeId.clear();
    // The conductor goes back to the reserve, which makes two again.
    sim.Bus(bus.uid)->conductorUid = -1;
    Probe("Btn_ARRANGE CREW AUTOMATICALLY").Press();
    EXPECT_TRUE(Probe("Choose a route first  ·  Reserve: 0 drivers, 2 conductors").Found());
}

TEST_F(Crews, LeadsToNewPeopleWhenNobodyIsFree) {
    Ui().Part<CrewDialog>().CrewPicker(bus.uid, CorvaSim::Place::Conductor);
    EXPECT_TRUE(
        Probe("No reserve conductor. Every conductor already works on another bus.").Found());
    Probe("Btn_HIRE CONDUCTOR").Press();
    EXPECT_FALSE(Ui().modal);
    // Gold marks the chosen filter, so the picker has passed on its role.
    EXPECT_EQ(Probe("Btn_Conductor (2)").Color(), Overlay::Gold);
    Probe("Hire").Press();
    EXPECT_EQ(sim.S.staff.back().role, StaffRole::Conductor);
}

TEST_F(Crews, ShowsHowRestedSomebodyIs) {
    struct Case {
        float fatigue, width;
        Colour colour;
    };
    // The bar shows what is left of 100: fatigue 40 fills 0.6 of it, and 100 leaves it empty.
    for (const Case& c : {Case{40, 0.6f, Overlay::Green}, Case{60, 0.4f, Overlay::Gold},
             Case{80, 0.2f, Overlay::Red}, Case{100, 0, Overlay::Red}}) {
        sim.Staff(bus.driverUid)->fatigue = c.fatigue;
        Ui().Part<CrewDialog>().CrewModal(bus.uid);
        // The gauge needs a frame before its parts can be measured.
        World::Step();
        EXPECT_NEAR(Probe("Fill").Place().Width() / Probe("Gauge").Place().Width(), c.width, 0.01f);
        EXPECT_EQ(Probe("Fill").Color(), c.colour) << c.fatigue;
    }
}

}  // namespace
