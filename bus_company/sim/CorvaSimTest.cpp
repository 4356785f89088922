/*
 * Checks how time moves the simulation on: Frame turns real seconds into game minutes, and Tick
 * settles what is due by S.minute. The tests of Tick set the clock by hand and pass the minutes
 * gone by, so the two numbers are independent. What the yard shows of a bus comes from callbacks
 * in CorvaSim::Ports, which the tests replace.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

class Frame : public TestCompany {};

TEST_F(Frame, RunsTheClock) {
    struct Case {
        int speed;
        double seconds, minutes;
    };
    // Speeds 1, 2 and 4 run 1, 8 and 16 minutes a second. The last case shows that a long frame is
    // cut: 3 seconds at speed 4 would be 48 minutes, but 8 come out, as for half a second.
    for (const Case& c :
        {Case{0, 0.1, 0}, Case{1, 0.1, 0.1}, Case{2, 0.1, 0.8}, Case{4, 0.1, 1.6}, Case{4, 3, 8}}) {
        SCOPED_TRACE(c.speed);
        sim.S.minute = 100;
        sim.S.speed = c.speed;
        sim.Frame(c.seconds);
        EXPECT_NEAR(sim.S.minute, 100 + c.minutes, 1e-9);
    }
}

// With 32 bits the clock stood still after a year.
TEST_F(Frame, RunsTheClockAsWellAfterTenYears) {
    // A float this large moves in steps of 0.5, so adding 1/60 would be rounded away.
    sim.S.minute = 3650 * 1440;
    sim.S.lastClosedDay = 3650;
    for (int i = 0; i < 600; i++)
        sim.Frame(1 / 60.0);
    EXPECT_NEAR(sim.S.minute, 3650 * 1440 + 10, 1e-6);
}

TEST_F(Frame, DrawsTheSameNoiseEverywhere) {
    EXPECT_EQ(CorvaSim::Hash(0, 0, 0, 0), 901567196);
    EXPECT_EQ(CorvaSim::Hash(1, 2, 3, 0), 352449824);
    EXPECT_EQ(CorvaSim::Hash(1, 2, 3, 7), 1423450688);
    EXPECT_NEAR(sim.Noise(1, 2, 3), 0.95753, 0.000005);
}

TEST_F(Frame, SavesAndTellsChangesAlsoWhenPaused) {
    int changes = 0;
    const Subscription heard = sim.OnChanged.Listen([&] { changes++; });
    sim.S.speed = 0;
    // 15.1 seconds in all, so 30 changes mean one about every half second.
    for (int i = 0; i < 151; i++)
        sim.Frame(0.1);
    sim.Quit();
    EXPECT_NEAR(changes, 30, 1);
    EXPECT_TRUE(CorvaSim::Peek());

    CorvaSim::DeleteSave();
    sim.S.bankrupt = true;
    for (int i = 0; i < 151; i++)
        sim.Frame(0.1);
    EXPECT_FALSE(Files::Exists(CorvaSim::SavePath()));
}

TEST_F(Frame, EndsRepairsAndHoldsTheWorkshopClockForABusOnItsWay) {
    BusState& broken = AddBus();
    broken.status = BusStatus::Broken;
    broken.condition = 95;
    broken.serviceUntil = 10;
    BusState& late = AddBus();
    late.status = BusStatus::Workshop;
    late.serviceUntil = 10;
    bool arriving = true;
    CorvaSim::Ports.Arriving = [&](int uid) { return arriving && uid == late.uid; };

    sim.S.minute = 30;
    // The late bus has its end moved by these 30 minutes, from 10 to 40.
    sim.Tick(30);
    EXPECT_EQ(broken.status, BusStatus::Parked);
    EXPECT_EQ(broken.condition, 100);
    EXPECT_EQ(late.status, BusStatus::Workshop);
    EXPECT_EQ(late.serviceUntil, 40);
}

TEST_F(Frame, StartsATripWhenTheBusHasLeftTheYard) {
    BusState& bus = AddBusOn("sby-mlg");
    bus.status = BusStatus::OnTrip;
    bus.tripStart = 0;
    bus.tripEnd = 300;
    CorvaSim::Ports.InPool = [](int) { return true; };
    sim.S.minute = 1000;
    sim.Tick(20);
    EXPECT_EQ(bus.tripStart, 20);
    EXPECT_EQ(bus.tripEnd, 320);
    EXPECT_EQ(bus.tripLeg, 0);
    EXPECT_TRUE(sim.LeavingPool(bus));

    // A fast clock does not wait for a slow yard.
    sim.Tick(500);
    // The delay stops at 120 minutes in all: 20 from the first Tick and 100 of these 500. The trip
    // then ends at 420, long past at minute 1000, so the next Tick turns the bus to leg 1.
    EXPECT_EQ(bus.tripStart, 120);
    EXPECT_FALSE(sim.LeavingPool(bus)) << "the player reads what the books say";
    sim.Tick(20);
    EXPECT_EQ(bus.tripStart, 120);
    EXPECT_EQ(bus.tripLeg, 1);
    bus.tripLeg = 0;

    // While the player is away, nobody drives through the yard.
    CorvaSim::Offline = true;
    sim.Tick(20);
    CorvaSim::Offline = false;
    EXPECT_EQ(bus.tripEnd, 420);
}

TEST_F(Frame, NeverPutsBackATripThatHasBegun) {
    BusState& bus = AddBusOn("sby-mlg");
    bus.status = BusStatus::OnTrip;
    bus.tripEnd = 300;
    bool inPool = false;
    CorvaSim::Ports.InPool = [&](int) { return inPool; };
    sim.S.minute = 60;
    sim.Tick(60);
    inPool = true;  // the yard shows it late, on its way in from the trip before
    sim.Tick(20);
    EXPECT_EQ(bus.tripStart, 0);
    EXPECT_FALSE(sim.LeavingPool(bus));
}

TEST_F(Frame, LetsABusGoWhileItLooksAtAllOfThem) {
    BusState& first = AddBus();
    BusState& second = AddBus();
    first.status = second.status = BusStatus::Broken;
    // Empties the list in the middle of Tick's pass. first and second must not be read after that.
    const Subscription sells = sim.OnBusChanged.Listen(
        [&](const BusState&) { sim.S.buses.clear(); });
    sim.S.minute = 10;
    sim.Tick(10);
    EXPECT_TRUE(sim.S.buses.empty());
}

}  // namespace
