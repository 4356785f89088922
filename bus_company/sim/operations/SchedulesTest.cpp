/*
 * Checks that the timetable and the trips that really happen agree. Some tests ask the schedule
 * methods directly, with tables of routes, hours and day masks; others let the clock run with Play
 * and look at what the buses did. Most start from AddBusOn, whose bus first leaves at 7:00, and
 * change only the fields they need. Day 0 is a Friday, which makes day 3 the Monday that several
 * cases rely on.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

constexpr int Monday = 1 << 1;

class Schedules : public TestCompany {
protected:
    static double At(int day, double hour) {
        // The minute after the last one of the day before is midnight, and the hours are added to
        // that.
        return CorvaSave::LastMinuteOf(day - 1) + 1 + 60 * hour;
    }
};

TEST_F(Schedules, SpaceDeparturesByTheRoundTrip) {
    struct Case {
        const char* what;
        const char* route;
        int first;
        std::vector<int> hours;
    };
    // The cycle of sby-mlg is 8 hours. From 6:00 the third departure would fall on 22:00 and is
    // dropped, while 23:00 stays because the first hour is always listed.
    const Case cases[] = {
        {"4 hours there and back, and 4 for boarding, rain and rest", "sby-mlg", 5, {5, 13, 21}},
        {"nothing leaves from 22:00 on", "sby-mlg", 6, {6, 14}},
        {"nor what makes the next day's first one late", "sby-slo", 5, {5}},
        {"but for the first bus", "sby-mlg", 23, {23}},
        {"a long route leaves once a day", "sby-jkt", 0, {0}},
        {"so does one that is gone", "gone", 7, {7}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(sim.DepartureHours(c.route, c.first), c.hours);
    }
}

// What the screens list and promise must happen, with a worn bus in the rains of January.
TEST_F(Schedules, AreKept) {
    constexpr int FirstDay = 1, Days = 4;
    const CorvaSim::OneSave atTheEnd(sim);
    // Service would repair the bus, and it has to stay worn here.
    sim.S.autoService = false;
    // The changes are made to a copy of the data, which then replaces the simulation's own, so a
    // random breakdown cannot upset the times.
    auto noBreakdowns = std::make_shared<CorvaData>(*sim.D);
    noBreakdowns->economy.breakdownBase = noBreakdowns->economy.breakdownPerLegAtZero = 0;
    sim.D = noBreakdowns;
    for (const char* route : {"sby-mlg", "sby-slo", "sby-jkt"}) {
        for (const int first : {0, 5, 13, 23}) {
            SCOPED_TRACE(route + (" from " + std::to_string(first)));
            BusState& bus = AddBusOn(route);
            bus.departHour = first;
            std::vector<int> left, listed;
            const Subscription heard = sim.OnBusDeparted.Listen([&](const BusState&) {
                // Hours are counted over all days: 13:00 on day 2 is 61.
                left.push_back((sim.S.Day() * 24) + int(sim.S.MinuteOfDay() / 60));
                // Each departure resets wear and fatigue, so that only the timetable can keep a
                // bus from leaving.
                bus.condition = 25;
                for (StaffState& person : sim.S.staff)
                    person.fatigue = 0;
            });
            sim.S.minute = At(FirstDay, 0);
            sim.S.lastClosedDay = FirstDay - 1;
            // Stops six minutes before the fourth midnight, or the schedules that start at 0:00
            // would leave once more.
            Play(Days * 24 - 0.1);
            // A route whose cycle exceeds a day misses the next day's slot, so its departures are
            // listed every second day if the cycle takes two.
            for (int day = 0; day < Days; day += sim.CycleDays(route)) {
                for (const int hour : sim.DepartureHours(route, first))
                    listed.push_back((FirstDay + day) * 24 + hour);
            }
            EXPECT_EQ(left, listed);
            sim.S.buses.clear();
            sim.S.staff.clear();
        }
    }
}

TEST_F(Schedules, RunOnTheDaysOfTheirMask) {
    BusState& bus = AddBusOn("sby-mlg");
    const auto days = [&] {
        std::string text;
        // Day 0 comes first, so the text runs from Friday to Thursday.
        for (int day = 0; day < 7; day++)
            text += sim.RunsOn(bus, day) ? 'x' : '-';
        return text;
    };
    struct Case {
        int mask, stored;
        const char* fromFriday;
    };
    // 62 is bits 1 to 5, Monday to Friday, and 65 is Sunday and Saturday. Of 200 only 72 is kept,
    // which is Wednesday and Saturday.
    for (const Case& c :
        {Case{CorvaSim::Weekdays, 62, "x--xxxx"}, Case{CorvaSim::Weekends, 65, "-xx----"},
            Case{0, 127, "xxxxxxx"}, Case{200, 72, "-x---x-"}}) {
        SCOPED_TRACE(c.mask);
        sim.SetSchedule(bus.uid, {.route = "sby-mlg", .days = c.mask});
        EXPECT_EQ(bus.dayMask, c.stored);
        EXPECT_EQ(days(), c.fromFriday);
    }
    sim.SetSchedule(bus.uid, {.route = "sby-mlg", .days = Monday});
    EXPECT_EQ(sim.NextRunInDays(bus, 0), 3);
    // Monday on day 3 is past when the search starts at 4, so the next one is day 10.
    EXPECT_EQ(sim.NextRunInDays(bus, 4), 10);
}

TEST_F(Schedules, KnowWhichSlotIsDue) {
    struct Case {
        const char* what;
        const char* route;
        int first;
        int days;
        double readyHour, hour;
        int slot;
    };
    // Ready 9 minutes after the slot is within the tolerance of 10, and 11 is not. In the last two
    // cases the bus runs on Monday only: from 5:30 there are 21.5 hours left until 3:00, which is
    // just enough, and from 5:36 only 21.4.
    const Case cases[] = {
        {"not before its hour", "sby-mlg", 7, 127, 0, 6.99, -1},
        {"a little late at the stop", "sby-mlg", 7, 127, 7 + 9 / 60.0, 7.5, 7},
        {"too late home", "sby-mlg", 7, 127, 7 + 11 / 60.0, 7.5, -1},
        {"but in time for the next", "sby-mlg", 7, 127, 7 + 11 / 60.0, 15, 15},
        {"two hours of grace", "sby-mlg", 7, 127, 0, 8.99, 7},
        {"and no more", "sby-mlg", 7, 127, 0, 9, -1},
        {"not on a day off", "sby-mlg", 7, CorvaSim::EveryDay - Monday, 0, 7, -1},
        {"home by 03:00 before a day off", "sby-dps", 5, Monday, 0, 5.5, 5},
        {"not home by 03:00", "sby-dps", 5, Monday, 0, 5.6, -1},
    };
    BusState& bus = AddBusOn("sby-mlg");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        bus.routeId = c.route;
        bus.departHour = c.first;
        bus.dayMask = c.days;
        bus.readyAt = At(3, c.readyHour);
        EXPECT_EQ(sim.DueSlot(bus, 3, float(c.hour)), c.slot);
    }
}

TEST_F(Schedules, WarnOfDaysOnWhichABusCanNeverLeave) {
    BusState& bus = AddBusOn("sby-jkt");  // 23.5 hours
    // Leaving at 7:00 it would be home at 30.5, which is 6:30 on the day off and past the limit of
    // 3:00.
    EXPECT_TRUE(sim.NeverDeparts(bus, Monday));
    // Tuesday is a running day as well, so Monday's trip may last into it.
    EXPECT_FALSE(sim.NeverDeparts(bus, Monday | Monday << 1));
    EXPECT_FALSE(sim.NeverDeparts(bus, CorvaSim::Weekends));  // Sunday follows Saturday
    EXPECT_FALSE(sim.NeverDeparts(bus, CorvaSim::EveryDay));
    bus.departHour = 3;
    // From 3:00 it is home at 26.5, half an hour before the limit.
    EXPECT_FALSE(sim.NeverDeparts(bus, Monday));
}

TEST_F(Schedules, SendABusOncePerSlot) {
    BusState& bus = AddBusOn("sby-mlg");
    int departures = 0;
    const Subscription heard = sim.OnBusDeparted.Listen([&](const BusState&) { departures++; });

    EXPECT_EQ(sim.NextSlot(bus).hour, 7);
    // Twelve minutes late is beyond the tolerance, so the slot of 7:00 is lost.
    bus.readyAt = At(0, 7.2);
    EXPECT_EQ(sim.NextSlot(bus).hour, 15) << "it waits for that one";
    bus.readyAt = 0;
    Play(1.2);
    EXPECT_EQ(bus.status, BusStatus::Boarding);
    EXPECT_EQ(bus.lastSlot, 7);
    EXPECT_EQ(sim.NextSlot(bus).hour, 15);

    // Back at once, within the same slot's hours.
    bus.status = BusStatus::Parked;
    // The grace for 7:00 has not run out yet, so it is lastSlot that keeps the bus from leaving
    // twice.
    Play(1);
    EXPECT_EQ(departures, 1);

    // Brings the time played to 24 hours in all, which hold just the two slots of 7:00 and 15:00.
    Play(24 - 2.2);
    EXPECT_EQ(departures, 2);  // again at 15:00
    EXPECT_EQ(bus.tripsToday, 2);
}

TEST_F(Schedules, TellWhyABusCannotLeave) {
    BusState& bus = AddBusOn("sby-mlg");
    StaffState& driver = sim.S.staff[0];
    BusState& other = AddBus();
    // Otherwise TryDepart might find another driver and so remove the reason under test.
    sim.S.autoCrew = false;
    bool arriving = true;
    CorvaSim::Ports.Arriving = [&](int) { return arriving; };

    // From the last reason to the first: each one hides those before it.
    EXPECT_EQ(sim.CanDepart(bus), "Bus is still on the way to the pool");
    arriving = false;
    EXPECT_EQ(sim.CanDepart(bus), "");
    // Condition 15 and fatigue 85 are the last values that still pass; one step further each gives
    // its own reason.
    bus.condition = 15;
    driver.fatigue = 85;
    EXPECT_EQ(sim.CanDepart(bus), "");
    bus.condition = 14;
    EXPECT_EQ(sim.CanDepart(bus), "Bus condition too poor - service it first");
    driver.fatigue = 86;
    EXPECT_EQ(sim.CanDepart(bus), driver.name + " is too tired");
    // Being the second driver of another bus on the road also makes him busy.
    other.driver2Uid = driver.uid;
    other.status = BusStatus::OnTrip;
    EXPECT_EQ(sim.CanDepart(bus), "Driver is on another trip");
    bus.driverUid = -1;
    EXPECT_EQ(sim.CanDepart(bus), "Assign a driver first");
    bus.routeId = "gone";
    EXPECT_EQ(sim.CanDepart(bus), "Choose a route first");
    bus.role = BusRole::Tour;
    EXPECT_EQ(sim.CanDepart(bus), "Tour bus: charter only");
    bus.role = BusRole::Route;
    bus.status = BusStatus::Workshop;
    EXPECT_EQ(sim.CanDepart(bus), "Bus is not ready");

    EXPECT_FALSE(sim.TryDepart(bus.uid, false));
    EXPECT_THAT(toasts, ElementsAre());
    EXPECT_FALSE(sim.TryDepart(bus.uid, true));
    EXPECT_THAT(toasts, ElementsAre("Bus is not ready"));
}

TEST_F(Schedules, WaitUntilTheBusIsHome) {
    BusState& bus = AddBusOn("sby-mlg");
    bus.status = BusStatus::OnTrip;
    bus.tripLeg = 1;
    // After 90 minutes the bus is still out, and after 120 it is home.
    bus.tripEnd = 100;
    // The price of 1 and the hour of 30 lie out of bounds on purpose. They end up as the lowest
    // ticket price and 23.
    sim.SavePendingSchedule(bus.uid, {"sby-slo", 1, 30, false, Monday});
    Play(1.5);
    EXPECT_EQ(bus.routeId, "sby-mlg");
    Play(0.5);
    EXPECT_EQ(bus.routeId, "sby-slo");
    EXPECT_EQ(bus.ticketPrice, sim.MinTicket(bus, "sby-slo"));
    EXPECT_EQ(bus.departHour, 23);
    EXPECT_FALSE(bus.autoDaily);
    EXPECT_EQ(bus.dayMask, Monday);
    EXPECT_FALSE(bus.pendSched);
}

TEST_F(Schedules, RefuseARouteFromAnotherCity) {
    BusState& bus = AddBusOn("sby-mlg");
    // The bus stands in the home pool, so moving the home base puts it in another city than the
    // start of the route.
    sim.S.homeBase = "mlg";
    sim.SetSchedule(bus.uid, {"sby-slo", 100'000, 9});
    sim.SavePendingSchedule(bus.uid, {"sby-slo", 100'000, 9});
    EXPECT_EQ(bus.routeId, "sby-mlg");
    EXPECT_FALSE(bus.pendSched);
    const char* reason = "This route starts in Surabaya. Move the bus to that pool first";
    EXPECT_THAT(toasts, ElementsAre(reason, reason));
}

TEST_F(Schedules, KeepBusesOfARouteApart) {
    BusState& a = AddBusOn("sby-mlg");
    BusState& b = AddBusOn("sby-mlg");
    EXPECT_EQ(sim.BestHour(b, "sby-mlg"), 18);  // four hours behind it or more, in the evening rush
    // No bus serves sby-slo yet, so only the demand by hour can tell the hours apart.
    EXPECT_EQ(sim.BestHour(b, "sby-slo"), 7);

    BusState& c = AddBusOn("sby-mlg");
    BusState& alone = AddBusOn("sby-slo");
    // With the uids swapped, c comes first and a last, which shows that the hours go by uid and
    // not by place in the list.
    std::swap(a.uid, c.uid);
    EXPECT_EQ(sim.SpreadSameHourSchedules(), 3);
    EXPECT_EQ(c.departHour, 5);
    EXPECT_EQ(b.departHour, 10);
    EXPECT_EQ(a.departHour, 16);
    // A single bus shares its hour with no other, so its route is passed over.
    EXPECT_EQ(alone.departHour, 7);
    EXPECT_EQ(sim.SpreadSameHourSchedules(), 0);
}

}  // namespace
