#include "bus_company/depot/yard/YardWatch.h"
#include "bus_company/depot/yard/Zebra.h"
#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/TestFleet.h"

#include <gmock/gmock.h>

namespace {

using testing::IsEmpty;

// Its only route takes a bus away for 15 hours, so that all are out and home again within a day.
class LongRoute : public CatalogueWorld {
protected:
    LongRoute() {
        CorvaData data = TestCatalogue();
        data.routes.resize(1);
        data.routes[0].hours = 7;
        Pack(data);
    }
};

class Yard : public LongRoute {
protected:
    CorvaSim sim;
    YardTraffic yard{sim};
    YardWatch watch{sim, yard};

    Yard() {
        sim.NewGame("PO Jaya", true, 0, "sby");
        sim.S.garageLevel = 2;
        sim.S.speed = 1;
        watch.afterFrame = [this] {
            for (StaffState& person : sim.S.staff)
                person.fatigue = 0;
        };
        yard.bodyOf = [](const BusState& bus) {
            return YardTraffic::Body{bus.slot % 5 == 4 ? 14.2f : 12 + 0.3f * float(bus.slot % 4)};
        };
    }
    BusState& AddBusAt(int hour) {
        BusState& bus = AddBusOn(sim, sim.D->routes[0].id);
        bus.slot = sim.FreeSlot();
        bus.departHour = hour;
        return bus;
    }
    const Mover& Of(const BusState& bus) const { return yard.Buses().at(bus.uid); }
    bool IsHome(const BusState& bus) const {
        const Mover& m = Of(bus);
        return m.shown && !m.Driving() &&
               glm::distance(m.place, DepotYard::SlotPos(bus.slot)) < 0.01f;
    }
};

TEST_F(Yard, BringsABusToThePlatformOutAndHomeAgain) {
    const BusState& bus = AddBusAt(6);
    yard.Open();
    watch.Play(28);
    EXPECT_EQ(bus.status, BusStatus::Boarding);
    EXPECT_TRUE(Of(bus).atPlatform);

    watch.Play(20);
    EXPECT_TRUE(CorvaSim::Ports.InPool(bus.uid));
    const double start = bus.tripStart;
    watch.Play(60);
    EXPECT_GT(bus.tripStart, start);  // the trip began when it was out
    EXPECT_FALSE(Of(bus).shown);
    EXPECT_FALSE(CorvaSim::Ports.InPool(bus.uid));

    while (bus.status == BusStatus::OnTrip)
        watch.Play(1);
    watch.Play(5);
    EXPECT_TRUE(CorvaSim::Ports.Arriving(bus.uid));
    EXPECT_FALSE(sim.TryDepart(bus.uid, true));
    watch.Play(180);
    EXPECT_TRUE(IsHome(bus));
    EXPECT_EQ(yard.Snaps(), 0);
}

TEST_F(Yard, WaitsForThoseWhoGetOnButNotForEver) {
    struct Case {
        const char* what;
        bool slow, runner;
        float longest;
    };
    const Case cases[] = {
        {"all are in", false, false, 0},
        {"the last ones climb in", true, false, 12},
        {"somebody runs for it", true, true, 30},
    };
    BusState& bus = AddBusAt(6);
    yard.people.stillBoarding = [&](int) { return false; };
    std::string heard;
    bool door = false;
    yard.people.board = [&](const Mover&) { heard += "on "; };
    yard.people.boardEnd = [&](int) { heard += "end "; };
    yard.people.unload = [&](const Mover&, float) { heard += "off "; };
    yard.people.setDoor = [&](const Mover&, bool open) { door = open; };
    yard.people.doorBusy = [&](const Mover&) { return door; };
    yard.Open();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        heard.clear();
        yard.people.stillBoarding = [&](int) { return c.slow; };
        yard.people.runnerComing = [&](int) { return c.runner; };
        while (!Of(bus).boarding)
            watch.Play(1);
        EXPECT_TRUE(door);
        while (Of(bus).shown) {
            watch.Play(0.1);
            EXPECT_FALSE(door && Of(bus).speed > 0);
        }
        EXPECT_NEAR(Of(bus).heldForPassengers, c.longest, 0.1);
        while (bus.status != BusStatus::Parked || Of(bus).Driving())
            watch.Play(1);
        EXPECT_EQ(heard, "on end off ");
        EXPECT_FALSE(door);
    }
}

TEST_F(Yard, StopsBeforeTheZebraAndNeverOnIt) {
    const BusState& bus = AddBusAt(6);
    bool somebodyWalks = true;
    yard.people.onZebra = [&](int) { return somebodyWalks; };
    yard.Open();
    while (!(bus.status == BusStatus::Parked && Of(bus).shown && Of(bus).speed == 0 &&
             Of(bus).waitedAtZebra > 1))
        watch.Play(0.5);
    EXPECT_FALSE(ZebraBusy(yard.Buses(), 0, false));
    const float nose = Of(bus).place.z + Of(bus).length / 2;
    EXPECT_NEAR(nose, DepotYard::Zebras[0].z - 3.5f, 0.8f);

    somebodyWalks = false;
    while (!ZebraBusy(yard.Buses(), 0, true))
        watch.Play(0.1);
    somebodyWalks = true;  // too late for this one
    watch.Play(30);
    EXPECT_FALSE(ZebraBusy(yard.Buses(), 0, true));
}

TEST(Bus, PushesOutWhoeverHasWalkedIntoIt) {
    Movers buses;
    Mover& bus = buses[1];
    bus.StandAt({10, 0, 0}, {1, 0, 0});
    struct Case {
        const char* what;
        float3 place, out;
    };
    for (const Case& c : {Case{"its side", {10, 0, -1.1f}, {0, 0, -0.22f}},
             Case{"its nose", {15.9f, 0, 0.2f}, {0.12f, 0, 0}}}) {
        SCOPED_TRACE(c.what);
        const auto out = WayOutOfBus(buses, c.place, 0);
        ASSERT_TRUE(out);
        EXPECT_LT(glm::distance(*out, c.out), 0.01f);
    }
    EXPECT_FALSE(WayOutOfBus(buses, {10, 0, 1.5f}, 0));
}

// Most players leave all their buses at 07:00.
TEST_F(Yard, NobodyDrivesThroughAnybody) {
    for (int i = 0; i < 20; ++i)
        AddBusAt(7);
    yard.inView = [](float3, float3) { return true; };  // so nobody is helped either
    yard.Open();
    watch.Play(420);
    EXPECT_EQ(watch.departures, 20);
    watch.Play(1980);
    EXPECT_EQ(watch.arrivals, 20);
    EXPECT_EQ(yard.Snaps(), 0);
    EXPECT_LT(watch.deepest, 0.05f) << watch.deepestPair;
    EXPECT_LT(watch.worstLeap, 0.1f);
    EXPECT_LT(watch.sharpestTurn, 12);  // degrees a metre
    EXPECT_THAT(watch.Misplaced(), IsEmpty());
}

TEST_F(Yard, KeepsUpWithTheFastClock) {
    for (int i = 0; i < 20; ++i)
        AddBusAt(6 + i % 8);
    sim.S.speed = 4;
    // The player sees the whole yard, but not where buses queue on the road.
    yard.inView = [](float3 middle, float3) { return middle.x > -240; };
    int trips = 0;
    const Subscription arrived = sim.OnBusArrived.Listen([&](const BusState&) { ++trips; });
    yard.Open();
    watch.Play(2400);
    EXPECT_GT(watch.arrivals, 200);
    EXPECT_GE(trips, 20 * 24);  // in 26 days, a few of them spent in the workshop
    EXPECT_EQ(yard.Snaps(), 0);
    EXPECT_LT(watch.deepest, 0.05f) << watch.deepestPair;
}

TEST_F(Yard, NobodyIsStuckWherePicturesAreFew) {
    for (int i = 0; i < 20; ++i)
        AddBusAt(6 + i % 8);
    sim.S.speed = 4;
    yard.inView = [](float3 middle, float3) { return middle.x > -240; };
    yard.Open();
    watch.Play(1200, 0.25f);
    EXPECT_GT(watch.arrivals, 100);
    EXPECT_EQ(yard.Snaps(), 0);
    EXPECT_LT(watch.deepest, 0.05f) << watch.deepestPair;
}

TEST_F(Yard, LosesNoBusWhosePlansChangeOnTheWay) {
    BusState &calledOff = AddBusAt(6), &sold = AddBusAt(6);
    yard.Open();
    watch.Play(15);
    ASSERT_TRUE(Of(calledOff).Driving());

    calledOff.status = BusStatus::Parked;
    calledOff.autoDaily = false;
    sim.OnBusChanged(calledOff);
    sim.OnBusRemoved(sold);
    watch.Play(120);
    EXPECT_TRUE(IsHome(calledOff));
    EXPECT_FALSE(yard.Buses().contains(sold.uid));
}

TEST_F(Yard, DrivesToTheWorkshopAndBack) {
    BusState &annex = AddBusAt(23), &mainRow = AddBusAt(23);
    mainRow.slot = 64;
    annex.condition = mainRow.condition = 50;
    sim.S.garageLevel = 3;
    yard.Open();
    sim.Service(annex.uid);
    sim.Service(mainRow.uid);
    watch.Play(240);
    for (BusState* bus : {&annex, &mainRow}) {
        SCOPED_TRACE(bus->slot);
        EXPECT_GE(Of(*bus).workshopBay, 0);
        EXPECT_FALSE(Of(*bus).Driving());
        bus->serviceUntil = sim.S.minute;
    }
    watch.Play(300);
    EXPECT_TRUE(IsHome(annex));
    EXPECT_TRUE(IsHome(mainRow));
}

}  // namespace
