#include "app/adverts/RewardedAdManager.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class Workshop : public TestOverlay {
protected:
    Workshop() { SkipGuide(); }
    ~Workshop() override { CorvaSim::Ports = {}; }

    static void Look() {
        Ui().Open("Workshop");
        World::Step();
    }

    CorvaSim& sim = Company();
};

TEST_F(Workshop, ServicesOnlyWhatStandsThereAndNeedsIt) {
    BusState& bus = AddBus(sim);
    struct Case {
        const char* what;
        BusStatus status;
        float condition;
        bool arriving, can;
    };
    for (const Case& c : {
             Case{"worn", BusStatus::Parked, 96.9f, false, true},
             Case{"good", BusStatus::Parked, 97, false, false},
             Case{"away", BusStatus::OnTrip, 50, false, false},
             Case{"driving in", BusStatus::Parked, 50, true, false},
         }) {
        bus.status = c.status;
        bus.condition = c.condition;
        CorvaSim::Ports.Arriving = [&c](int) { return c.arriving; };
        Look();
        EXPECT_EQ(Probe("Service").CanPress(), c.can) << c.what;
    }
}

TEST_F(Workshop, ListsTheWorstFirst) {
    for (float condition : {80.0f, 30.0f, 55.0f})
        AddBus(sim).condition = condition;
    Look();
    const auto top = [](const char* words) { return Probe(words).Place().Centre().y; };
    EXPECT_GT(top("Condition 30%"), top("Condition 55%"));
    EXPECT_GT(top("Condition 55%"), top("Condition 80%"));
}

TEST_F(Workshop, SetsWhenBusesAreServicedByThemselves) {
    Look();
    EXPECT_TRUE(Probe("Service below 35%").Found());
    for (int i = 0; i < 9; ++i)
        Probe("Btn_-").Press();
    EXPECT_TRUE(Probe("Service below 20%").Found());
    EXPECT_FALSE(Probe("Btn_-").CanPress());
    for (int i = 0; i < 9; ++i)
        Probe("Btn_+").Press();
    EXPECT_TRUE(Probe("Service below 60%").Found());
    EXPECT_FALSE(Probe("Btn_+").CanPress());
    const bool on = sim.S.autoService;
    Probe(on ? "Auto service: ON" : "Auto service: OFF").Press();
    EXPECT_NE(sim.S.autoService, on);
}

TEST_F(Workshop, FinishesAServiceForAnAdvert) {
    World::ActiveScene().Add("Adverts").Add<RewardedAdManager>();
    Pass(2);
    BusState& bus = AddBus(sim);
    const auto bringIn = [&] {
        bus.status = BusStatus::Workshop;
        bus.condition = 40;
        bus.serviceUntil = sim.S.minute + 5000;
        Look();
    };
    for (int i = 0; i < sim.E().adServiceNowPerDay; ++i) {
        bringIn();
        ASSERT_TRUE(Probe("FINISH NOW").Press());
        Pass(9);
        Probe("CloseAdvert").Press();
        Pass(1);
        EXPECT_EQ(bus.status, BusStatus::Parked);
        EXPECT_GT(bus.condition, 90);
    }
    bringIn();
    EXPECT_FALSE(Probe("FINISH NOW").Found());
    EXPECT_FALSE(Probe("Service").CanPress());
}

}  // namespace
