#include "bus_company/screens/FleetScreen.h"

#include "app/adverts/RewardedAdManager.h"
#include "bus_company/screens/SchedulePanel.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

#include <gmock/gmock.h>

namespace {

class Fleet : public TestOverlay {
protected:
    Fleet() { SkipGuide(); }

    static void Look(const char* tab = "") {
        Ui().Open("Fleet", tab);
        World::Step();
    }
    void OpenBranches() {
        sim.S.branches = {{"jkt", 0, 0}, {"mlg", 0, 0}};
        sim.RebuildRoutes();
    }

    CorvaSim& sim = Company();
};

TEST_F(Fleet, SellsTheOfferThatItShows) {
    Look("showroom");
    const BusState offer = sim.Market()[0];
    Probe("Btn_BUY").Press();
    ASSERT_EQ(sim.S.buses.size(), 1);
    EXPECT_EQ(sim.S.buses.back().km, offer.km);
    EXPECT_EQ(sim.S.cash, sim.D->startCash - offer.purchasePrice);
    EXPECT_EQ(Ui().sub, "") << "shows the fleet with the new bus";
    Probe("Btn_NO THANKS").Press();

    Look("market");
    sim.S.minute += 1440;
    Probe("Btn_BUY").Press();
    EXPECT_EQ(sim.S.buses.size(), 1) << "the offers of yesterday are gone";
    Probe("Btn_BUY").Press();
    EXPECT_EQ(sim.S.buses.size(), 2);
}

TEST_F(Fleet, APartnerPaysWhatIsMissing) {
    World::ActiveScene().Add("Adverts").Add<RewardedAdManager>();
    for (const Rupiah earnedMeanwhile : {0, 5'000'000}) {
        SCOPED_TRACE(earnedMeanwhile);
        Pass(2);
        sim.S.adShortDay = -999;
        sim.S.cash = sim.Market()[0].purchasePrice - 1;
        const size_t buses = sim.S.buses.size();
        Look("market");
        ASSERT_TRUE(Probe("+Rp 1 M & buy").Press());
        sim.S.cash += earnedMeanwhile;
        Pass(9);
        Probe("CloseAdvert").Press();
        Pass(1);
        EXPECT_EQ(sim.S.buses.size(), buses + 1);
        EXPECT_EQ(sim.S.cash, 999'999 + earnedMeanwhile);
    }
}

TEST_F(Fleet, AsksForThePoolWhenThereAreSeveral) {
    OpenBranches();
    for (int i = 0; i < sim.CapacityOf("jkt"); ++i)
        AddBus(sim).pool = "jkt";
    Look("market");
    Probe("Btn_BUY").Press();
    EXPECT_TRUE(Probe("FULL").Found());
    std::vector<std::string> pools;
    for (const Text* text : Ui().modal->AllBelow<Text>()) {
        const size_t island = text->Get().find("  <size");
        if (island != std::string::npos) pools.push_back(text->Get().substr(0, island));
    }
    EXPECT_THAT(pools, testing::ElementsAre("Main pool Surabaya", "Pool Jakarta", "Pool Malang"));
    Probe("Btn_CANCEL").Press();
    EXPECT_FALSE(Ui().modal);

    Probe("Btn_BUY").Press();
    Probe("Btn_BUY HERE").Press();
    EXPECT_EQ(sim.PoolOf(sim.S.buses.back()), "");

    const size_t buses = sim.S.buses.size();
    Probe("Btn_NO THANKS").Press();
    Look("market");
    Probe("Btn_BUY").Press();
    sim.S.minute += 1440;
    Probe("Btn_BUY HERE").Press();
    EXPECT_EQ(sim.S.buses.size(), buses);
    EXPECT_EQ(ToastText(), "This offer has expired");

    sim.S.minute += 1440;
    Pass(1);  // the new offers are shown
    Probe("Btn_BUY").Press();
    Probe("Btn_BUY HERE").Press();
    EXPECT_EQ(sim.S.buses.size(), buses + 1);
}

TEST_F(Fleet, ShowsTheBusesOfOnePool) {
    AddBus(sim).pool = "gone";
    Look();
    EXPECT_FALSE(Probe("All pools").Found());
    OpenBranches();
    AddBus(sim).pool = "mlg";
    Look();
    const auto sold = [] {
        int buttons = 0;
        for (Button* button : Ui().content->Owner().AllBelow<Button>())
            buttons += button->Owner().name.starts_with("Btn_Sell");
        return buttons;
    };
    EXPECT_EQ(sold(), 2);
    Ui().Part<FleetScreen>().fleetPool = "mlg";
    Ui().Render();
    EXPECT_EQ(sold(), 1);
    sim.S.branches.clear();
    Ui().Render();
    EXPECT_EQ(sold(), 2) << "its pool is gone";
}

TEST_F(Fleet, SellsABusAfterAQuestion) {
    const BusState& bus = AddBus(sim);
    const Rupiah before = sim.S.cash, value = sim.ResaleValue(bus);
    Look();
    Probe("Sell " + CorvaSim::RpShort(value)).Press();
    EXPECT_EQ(sim.S.buses.size(), 1);
    Probe("Btn_YES").Press();
    EXPECT_EQ(sim.S.buses.size(), 0);
    EXPECT_EQ(sim.S.cash, before + value);
}

TEST_F(Fleet, MovesABusToAnotherPool) {
    OpenBranches();
    const BusState& bus = AddBusOn(sim, "sby-mlg");
    Ui().OpenBus(bus.uid);
    Probe("Pool").Press();
    EXPECT_TRUE(Probe("CURRENT").Found());
    Probe("Btn_MOVE").Press();
    Probe("Btn_YES").Press();
    EXPECT_EQ(bus.pool, "jkt");
    EXPECT_EQ(Ui().Part<SchedulePanel>().edit.route, "jkt-bdg") << "its old route starts elsewhere";
}

}  // namespace
