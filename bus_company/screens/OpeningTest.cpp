#include "bus_company/screens/TestOverlay.h"

namespace {

// The first day of a company, with the game's own catalogue.
class Opening : public TestOverlay {
protected:
    Opening() {
        Resources::PutBack();
        CorvaData::Forget();
        Preferences::SetInt("corva_new", 1);
        Open();
    }

    static void Press(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            EXPECT_TRUE(Probe(button).CanPress()) << button;
            Probe(button).Press();
            Pass(0.3f);
        }
    }
};

TEST_F(Opening, EndsWithABusThatEarnsMoney) {
    CorvaSim& sim = Company();
    Press({"Btn_SKIP"});
    Press({"Btn_Fleet", "Tab_showroom", "Btn_BUY"});
    ASSERT_EQ(sim.S.buses.size(), 1);
    Press({"Btn_Staff", "Tab_hire", "Hire"});
    const BusState& bus = *sim.S.buses.begin();
    ASSERT_TRUE(sim.Staff(bus.driverUid));

    Press({"Btn_Routes", "ChooseRoute"});
    const std::vector<Box*> all = FindAll<Box>();
    const auto best = std::ranges::find_if(
        all, [](const Box* box) { return box->Owner().name.starts_with("Route_"); });
    Press({(*best)->Owner().name.c_str(), "Btn_CHOOSE THIS ROUTE", "Btn_DEPART NOW"});
    ASSERT_EQ(bus.status, BusStatus::Boarding);

    Press({"Btn_4x"});
    for (int seconds = 0; seconds < 600 && bus.lastTripDay < 0; ++seconds)
        Pass(1);
    EXPECT_GT(bus.lastTripProfit, 0);
}

}  // namespace
