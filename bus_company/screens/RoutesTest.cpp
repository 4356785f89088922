#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/SchedulePanel.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/shell/BusTexts.h"
#include "bus_company/sim/TestFleet.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Routes : public TestOverlay {
protected:
    Routes() { SkipGuide(); }
    ~Routes() override {
        CorvaSim::Ports = {};
        Overlay::rpSearch = Overlay::rpIsland = Overlay::rpProv = "";
        Overlay::rpSort = 0;
    }

    // A depot in Malang, with a bus.
    BusState& AddBranchBus() {
        sim.S.cash = 10'000'000'000;
        sim.OpenBranch("mlg");
        BusState& bus = AddBus(sim);
        bus.pool = "mlg";
        return bus;
    }

    static int MinuteAt(int day, int hour) { return day * 1440 + (hour - 6) * 60; }

    static void Look(const BusState& bus) { Ui().OpenBus(bus.uid); }

    static void OpenPicker(const BusState& bus) {
        Look(bus);
        Probe("ChooseRoute").Press();
    }
    // The destinations, from top to bottom.
    static std::vector<std::string> Listed() {
        std::vector<std::string> ids;
        for (Box* box : FindAll<Box>()) {
            const std::string& name = box->Owner().name;
            if (name.starts_with("Route_")) ids.push_back(name.substr(6));
        }
        return ids;
    }

    CorvaSim& sim = Company();
};

TEST_F(Routes, SayWhatEachBusIsDoing) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    const auto plan = [&](int day, int hour) {
        bus.status = BusStatus::Parked;
        sim.S.minute = MinuteAt(day, hour);
    };
    const auto trip = [&](BusStatus status, double share) {
        bus.status = status;
        bus.tripStart = sim.S.minute - 1000 * share;
        bus.tripEnd = bus.tripStart + 1000;
    };
    struct Case {
        const char* status;
        std::function<void()> before;
    };
    // The first day is a Friday.
    const Case cases[] = {
        {"Departs at 07:00", [&] { plan(0, 6); }},
        {"Turnaround in pool (30 min)", [&] { bus.readyAt = sim.S.minute + 29.5; }},
        {"Departs at 15:00", [&] { plan(0, 14), bus.readyAt = 0; }},
        {"Preparing to depart", [&] { plan(0, 15); }},
        {"Delayed: Assign a driver first", [&] { bus.driverUid = -1; }},
        {"Departs tomorrow 07:00", [&] { plan(0, 23); }},
        {"Departs Monday 07:00", [&] { bus.dayMask = CorvaSim::Weekdays; }},
        {"Day off · departs Monday 07:00", [&] { plan(1, 12); }},
        {"Day off · departs tomorrow 07:00", [&] { plan(2, 12); }},
        {"Ready in garage", [&] { bus.autoDaily = false; }},
        {"Boarding 12 pax", [&] { bus.status = BusStatus::Boarding, bus.paxOut = 12; }},
        {"To Malang · near Pandaan", [&] { trip(BusStatus::OnTrip, 0.235); }},
        {"Back to Surabaya · near Malang", [&] { trip(BusStatus::OnTrip, 0.54); }},
        {"Charter: back in 9h", [&] { trip(BusStatus::Charter, 0.5); }},
        {"In workshop (2h)",
            [&] { bus.status = BusStatus::Workshop, bus.serviceUntil = sim.S.minute + 61; }},
        {"Emergency repair (2h)", [&] { bus.status = BusStatus::Broken; }},
        {"Arriving at the pool", [&] { CorvaSim::Ports.Arriving = [](int) { return true; }; }},
        {"Leaving the pool to Malang",
            [&] {
                trip(BusStatus::OnTrip, 0);
                CorvaSim::Ports.InPool = [](int) { return true; };
            }},
    };
    for (const Case& c : cases) {
        c.before();
        EXPECT_EQ(StatusText(Company(), bus), c.status);
    }
}

TEST_F(Routes, KeepWhatIsEditedUntilAnotherBusIsChosen) {
    BusState& first = AddBusOn(sim, "sby-mlg");
    BusState& second = AddBusOn(sim, "sby-slo");
    Look(first);
    Probe("Btn_Auto: ON").Press();
    EXPECT_TRUE(Probe("Btn_Auto: OFF").Found());
    Look(second);
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.route, "sby-slo");
    Look(first);
    EXPECT_TRUE(Probe("Btn_Auto: ON").Found());

    // What waits for the bus's return is what the player last wanted.
    first.status = BusStatus::OnTrip;
    sim.SavePendingSchedule(first.uid, {"sby-jkt", 300'000, 9, false, CorvaSim::Weekdays});
    Look(second);
    Look(first);
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.route, "sby-jkt");
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.days, CorvaSim::Weekdays);
}

TEST_F(Routes, StoreNothingOfARefusedSchedule) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    for (const char* button : {"Btn_SAVE SCHEDULE", "Btn_DEPART NOW"}) {
        Look(bus);
        Ui().Part<SchedulePanel>().edit.route = "sby-slo";
        Probe("Btn_Weekdays").Press();
        sim.S.branches = {{"mlg", 0, 0}};
        bus.pool = "mlg";  // moved while its old schedule was on show
        Ui().Part<SchedulePanel>().editFor = bus.uid;
        Probe(button).Press();
        EXPECT_EQ(ToastText(), "This route starts in Surabaya. Move the bus to that pool first");
        EXPECT_EQ(bus.routeId, "sby-mlg");
        EXPECT_EQ(bus.dayMask, CorvaSim::EveryDay);
        EXPECT_EQ(bus.status, BusStatus::Parked);
        bus.pool.clear();
    }
}

TEST_F(Routes, SendABusOff) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    Look(bus);
    Ui().Part<SchedulePanel>().edit.route = "sby-slo";
    Probe("Btn_DEPART NOW").Press();
    EXPECT_EQ(bus.status, BusStatus::Boarding);
    EXPECT_EQ(bus.routeId, "sby-slo");
    EXPECT_FALSE(Ui().PanelOpen());

    Look(bus);
    EXPECT_FALSE(Probe("Btn_DEPART NOW").CanPress());
    Ui().Part<SchedulePanel>().edit.route = "sby-mlg";
    Probe("Btn_SAVE FOR NEXT TRIP").Press();
    EXPECT_EQ(bus.routeId, "sby-slo");
    EXPECT_EQ(bus.pendRoute, "sby-mlg");
}

TEST_F(Routes, NoticeThatABusHasComeIn) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    bus.status = BusStatus::OnTrip;
    Look(bus);
    EXPECT_FALSE(Probe("Btn_DEPART NOW").CanPress());
    bus.status = BusStatus::Parked;
    Pass(2);
    EXPECT_TRUE(Probe("Btn_DEPART NOW").CanPress());
}

TEST_F(Routes, StopThePriceAtItsLimits) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    bus.ticketPrice = 10'000'000;
    Look(bus);
    const Rupiah most = sim.MaxTicket(bus, "sby-mlg");
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.price, most);
    Probe("Btn_+").Press();
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.price, most);
    const std::string note = "Highest price Rp " + CorvaSim::Rp(most);
    EXPECT_TRUE(Probe(note).Found());
    Pass(3);
    EXPECT_FALSE(Probe(note).Found());
}

TEST_F(Routes, StepsGoOnWhileTheirButtonIsHeld) {
    Look(AddBusOn(sim, "sby-jkt"));
    const Rupiah& price = Ui().Part<SchedulePanel>().edit.price;
    const Rupiah first = price;
    Input::MoveMouse(Probe("Btn_+").Place().Centre());
    Input::PressButton(0, true);
    Pass(0.3f);
    EXPECT_EQ(price, first) << "it may still be a click";
    Pass(0.5f);
    const Rupiah later = price;
    EXPECT_GT(later, first);
    Pass(0.3f);
    EXPECT_GT(price, later) << "although each step builds the button anew";
    Input::PressButton(0, false);
    Pass(0.1f);
    const Rupiah last = price;
    Pass(0.5f);
    EXPECT_EQ(price, last);
}

TEST_F(Routes, AreFoundByTownProvinceAndIsland) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    OpenPicker(bus);
    EXPECT_EQ(Listed().size(), 4);
    Probe("Btn_Nearest").Press();
    EXPECT_THAT(Listed(), ElementsAre("sby-mlg", "sby-slo", "sby-dps", "sby-jkt"));
    Probe("Btn_A-Z").Press();
    EXPECT_THAT(Listed(), ElementsAre("sby-dps", "sby-jkt", "sby-mlg", "sby-slo"));

    // The list changes while the player goes on typing.
    Probe("Search").Type("s");
    Pass(0.4f);
    EXPECT_THAT(Listed(), ElementsAre("sby-dps", "sby-slo"));
    Input::Type("olo");
    Pass(0.4f);
    EXPECT_THAT(Listed(), ElementsAre("sby-slo"));

    struct Case {
        const char* typed;
        std::vector<std::string> found;
    };
    for (const Case& c : {Case{"SOL", {"sby-slo"}}, Case{" jatim ", {"sby-mlg"}},
             Case{"jawa t", {"sby-mlg", "sby-slo"}}, Case{"surabaya", {}}}) {
        Probe("Search").Press();
        FindOne<InputField>()->Set(c.typed);
        Pass(0.4f);
        EXPECT_EQ(Listed(), c.found) << c.typed;
    }
    Probe("Search").Press();
    FindOne<InputField>()->Set("");
    Pass(0.4f);

    Probe("Chip_Java").Press();
    EXPECT_EQ(Listed().size(), 3);
    Probe("Chip_DKI Jakarta").Press();
    EXPECT_THAT(Listed(), ElementsAre("sby-jkt"));

    // The filter stays for the next time, but not for a city that has no such route.
    Probe("Btn_X").Press();
    OpenPicker(bus);
    EXPECT_THAT(Listed(), ElementsAre("sby-jkt"));
    Ui().CloseModal();
    OpenPicker(AddBranchBus());
    EXPECT_THAT(Listed(), ElementsAre("mlg-kdr", "mlg-sby"));
}

TEST_F(Routes, ChooseOneWithoutChangingTheBus) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    BusState& other = AddBusOn(sim, "sby-slo");
    other.departHour = 7;
    const Rupiah price = bus.ticketPrice;
    OpenPicker(bus);
    EXPECT_EQ(CorvaSim::I->ForecastMask, -1);
    Probe("Route_sby-slo").Press();
    Probe("Btn_CHOOSE THIS ROUTE").Press();
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.route, "sby-slo");
    EXPECT_EQ(
        Ui().Part<SchedulePanel>().edit.price, sim.D->BaseTicket(*sim.D->Route("sby-slo"), 1));
    EXPECT_GE(sim.SameRouteGapHours(bus, "sby-slo", Ui().Part<SchedulePanel>().edit.hour), 2)
        << "right behind the other";
    EXPECT_EQ(bus.routeId, "sby-mlg");
    EXPECT_EQ(bus.ticketPrice, price);

    Probe("Btn_SAVE SCHEDULE").Press();
    EXPECT_EQ(bus.routeId, "sby-slo");
    EXPECT_EQ(ToastText(), "Schedule saved");
}

TEST_F(Routes, ListThePoolThatTheBusStandsIn) {
    AddBusOn(sim, "sby-mlg");
    const BusState& branchBus = AddBranchBus();
    Look(branchBus);
    EXPECT_EQ(Ui().Part<RoutesScreen>().routesPool, "mlg");
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.route, "mlg-sby");
    Probe("Btn_Surabaya (1)").Press();
    EXPECT_NE(Ui().Part<RoutesScreen>().selBus, branchBus.uid);
    EXPECT_TRUE(Probe("Btn_All (1)").Found());
}

TEST_F(Routes, StayWhereThePlayerHasScrolledTo) {
    for (int i = 0; i < 30; ++i)
        AddBusOn(sim, "sby-mlg").plate = "L " + Digits(100 + i) + " AB";
    AddBranchBus();
    Look(*sim.S.buses.begin());
    const auto list = [] { return Overlay::ListScroll(*Ui().content); };
    list()->SetPosition({0, 0.5f});
    World::Step();
    const float before = list()->content->Pos().y;
    EXPECT_GT(before, 100);
    Probe("Medium bus (L 115 AB)").Press();
    EXPECT_EQ(Ui().sim->Bus(Ui().Part<RoutesScreen>().selBus)->plate, "L 115 AB");
    EXPECT_NEAR(list()->content->Pos().y, before, 1);
}

}  // namespace
