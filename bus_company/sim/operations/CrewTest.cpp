/*
 * Checks who is called from the reserve, where the player may seat people, when tired crew is
 * replaced and how seats are repaired after loading. Fatigue values sit right at the limits: 85
 * can still go and 85.1 cannot, 59.9 is fresh and 60 is not. Crew() lists driver, second driver
 * and conductor in that order, with -1 for an empty seat, and the expected lists follow it.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::Contains;
using testing::ElementsAre;
using Place = CorvaSim::Place;

class Crew : public TestCompany {
protected:
    // Adds somebody who sits on no bus, so the person is in the reserve at once.
    StaffState& AddTired(float fatigue, StaffRole role = StaffRole::Driver, int skill = 3) {
        StaffState& person = AddStaff(role, skill);
        person.fatigue = fatigue;
        return person;
    }
};

TEST_F(Crew, CallsTheMostRestedFromTheReserve) {
    EXPECT_EQ(sim.AnyReserve(StaffRole::Driver), nullptr);
    const StaffState& spent = AddTired(85.1f);
    EXPECT_EQ(sim.AnyReserve(StaffRole::Driver), nullptr);
    const StaffState& tired = AddTired(60);
    EXPECT_EQ(sim.AnyReserve(StaffRole::Driver), &tired);
    // At 60 this driver can go but is not fresh, so the two calls differ.
    EXPECT_EQ(sim.FreshReserve(StaffRole::Driver), nullptr);

    AddTired(20);
    // Three drivers share fatigue 20. Skill 5 goes before 3, and of the two with 5 the one added
    // first wins. The conductor at 0 is more rested than all of them but has the wrong role.
    const StaffState& skilled = AddTired(20, StaffRole::Driver, 5);
    AddTired(20, StaffRole::Driver, 5);
    AddTired(0, StaffRole::Conductor);
    EXPECT_EQ(sim.FreshReserve(StaffRole::Driver), &skilled);
    // The reserve still lists the one who is too tired, as the last; the fitness check comes
    // later, in AnyReserve.
    EXPECT_EQ(sim.ReserveCrew(StaffRole::Driver).back(), &spent);
}

TEST_F(Crew, SitsWhereThePlayerPutsIt) {
    BusState& bus = AddBusOn("sby-mlg");
    BusState& other = AddBusOn("sby-mlg");
    BusState& away = AddBusOn("sby-mlg");
    away.status = BusStatus::OnTrip;
    // Kept as numbers, since the seats they are read from change below.
    const int first = bus.driverUid, second = other.driverUid;
    const int conductor = AddStaff(StaffRole::Conductor).uid;

    EXPECT_FALSE(sim.SetCrew(bus.uid, Place::SecondDriver, first)) << "nobody sits on two seats";
    EXPECT_FALSE(sim.SetCrew(bus.uid, Place::Driver, away.driverUid));
    EXPECT_FALSE(sim.SetCrew(away.uid, Place::Conductor, conductor));
    EXPECT_FALSE(sim.SetCrew(bus.uid, Place::Conductor, 999));
    // The four refusals have left the bus as it was.
    EXPECT_THAT(bus.Crew(), ElementsAre(first, -1, -1));

    // The driver of a parked bus may come over, and take the wheel here.
    EXPECT_TRUE(sim.SetCrew(bus.uid, Place::SecondDriver, second));
    EXPECT_TRUE(sim.SetCrew(bus.uid, Place::Conductor, conductor));
    EXPECT_EQ(other.driverUid, -1);
    // Seated as second driver, yet without a busUid, which marks the one at the wheel.
    EXPECT_EQ(sim.Staff(second)->busUid, -1);
    EXPECT_TRUE(sim.SetCrew(bus.uid, Place::Driver, second));
    // Taking the wheel gives up the second seat and sends the former driver back to the reserve.
    EXPECT_THAT(bus.Crew(), ElementsAre(second, -1, conductor));
    EXPECT_EQ(sim.Staff(second)->busUid, bus.uid);
    EXPECT_EQ(sim.Staff(first)->busUid, -1);

    EXPECT_TRUE(sim.SetCrew(bus.uid, Place::Driver, -1));
    EXPECT_EQ(sim.Staff(second)->busUid, -1);
    EXPECT_THAT(bus.Crew(), ElementsAre(-1, -1, conductor));

    // From here every bus is said to be still arriving, so even a parked one with an empty wheel
    // takes no crew.
    CorvaSim::Ports.Arriving = [](int) { return true; };
    EXPECT_FALSE(sim.SetCrew(bus.uid, Place::Driver, first));
    EXPECT_EQ(toasts.back(), "Bus is still on the way to the pool");
}

TEST_F(Crew, RelievesADriverWhoCannotGo) {
    BusState& bus = AddBusOn("sby-mlg");
    StaffState& driver = *sim.Staff(bus.driverUid);
    const StaffState& relief = AddTired(59.9f);
    driver.fatigue = 85;
    // At exactly 85 the driver stays, although a fresher one is waiting.
    EXPECT_FALSE(sim.AutoRelief(bus));
    driver.fatigue = 85.1f;
    EXPECT_TRUE(sim.AutoRelief(bus));
    EXPECT_EQ(bus.driverUid, relief.uid);
    EXPECT_EQ(driver.busUid, -1);
    // A relief goes to the log, not to the player as a message.
    EXPECT_TRUE(toasts.empty());
}

TEST_F(Crew, RotatesOnlyAsThePlayerWishes) {
    BusState& bus = AddBusOn("sby-jkt");  // 11 hours, so it needs a second driver
    StaffState& conductor = AddTired(0, StaffRole::Conductor);
    const StaffState& second = AddTired(0);
    sim.S.autoCrew = false;
    sim.AutoCrew(bus);
    EXPECT_EQ(bus.driver2Uid, -1);
    sim.S.autoCrew = true;
    sim.AutoCrew(bus);
    EXPECT_THAT(bus.Crew(), ElementsAre(bus.driverUid, second.uid, conductor.uid));

    // Better nobody than somebody who falls asleep.
    conductor.fatigue = 90;
    sim.AutoCrew(bus);
    // No other conductor is in the reserve, so the tired one leaves and the seat stays empty. The
    // second driver is still fit and keeps the place.
    EXPECT_THAT(bus.Crew(), ElementsAre(bus.driverUid, second.uid, -1));
}

TEST_F(Crew, FillsAllParkedBusesAtOnce) {
    EXPECT_EQ(sim.AutoAssignAllCrew(), 0);
    BusState& far = AddBus();
    BusState& idle = AddBus();
    BusState& away = AddBus();
    // Only this bus has a route, and one long enough for two drivers; the idle one gets a driver
    // and nothing more.
    far.routeId = "sby-jkt";
    away.status = BusStatus::Charter;
    sim.S.autoCrew = false;
    for (const float fatigue : {10.0f, 70.0f, 80.0f, 90.0f})
        AddTired(fatigue);
    AddTired(75, StaffRole::Conductor);

    EXPECT_EQ(sim.AutoAssignAllCrew(), 4);
    EXPECT_EQ(sim.LastAutoCrew, 4);
    EXPECT_FALSE(sim.S.autoCrew);
    // Drivers 4 to 7 have fatigue 10, 70, 80 and 90, and 8 is the conductor. The far bus takes 4
    // first, then 8 and 5, who are fit though not fresh. The idle bus gets 6, and 7 is too tired
    // for any. That makes 3 + 1 = 4 seats.
    EXPECT_THAT(far.Crew(), ElementsAre(4, 5, 8));
    EXPECT_THAT(idle.Crew(), ElementsAre(6, -1, -1));
    EXPECT_THAT(away.Crew(), ElementsAre(-1, -1, -1));
}

TEST_F(Crew, TellsWhatEverybodyDoes) {
    const BusState& parked = AddBusOn("sby-mlg");
    BusState& away = AddBusOn("sby-mlg");
    // Boarding already counts as moving, so this driver is on duty.
    away.status = BusStatus::Boarding;
    struct Case {
        const StaffState& person;
        const char* status;
    };
    const Case cases[] = {
        {AddStaff(StaffRole::Admin), "Office"},
        {AddTired(90, StaffRole::Mechanic), "Workshop"},
        {*sim.Staff(away.driverUid), "On duty: Medium bus (L 1234 AB)"},
        {*sim.Staff(parked.driverUid), "Assigned: Medium bus (L 1234 AB)"},
        {AddTired(60), "Resting"},
        {AddTired(59), "Standby"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(sim.CrewStatus(c.person), c.status);
}

TEST_F(Crew, HasOnePlaceEachAfterLoading) {
    BusState& first = AddBusOn("sby-mlg");
    BusState& second = AddBusOn("sby-mlg");
    const int driver = first.driverUid, idle = second.driverUid;
    const int conductor = AddStaff(StaffRole::Conductor).uid;
    // The damage: one driver at two wheels, a conductor in a driver's seat, and the same conductor
    // on both buses.
    second.driverUid = driver;
    first.driver2Uid = conductor;
    second.driver2Uid = idle;
    first.conductorUid = second.conductorUid = conductor;

    sim.RepairDriverLinks();
    // The first bus wins both duplicates. The conductor loses the second driver's seat for the
    // wrong role but keeps the right one.
    EXPECT_THAT(first.Crew(), ElementsAre(driver, -1, conductor));
    EXPECT_THAT(second.Crew(), ElementsAre(-1, idle, -1));
    EXPECT_EQ(sim.Staff(driver)->busUid, first.uid);
    // Still seated, but as second driver, so no bus is linked.
    EXPECT_EQ(sim.Staff(idle)->busUid, -1);
}

}  // namespace
