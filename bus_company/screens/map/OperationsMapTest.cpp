/*
 * Tests the map through its buttons, a pinch and the rows of buses, with one bus on a trip. The
 * fixture opens the screen and lets half a second pass; the tests then press, let time run and
 * read zoom, focus or the dots.
 */
#include "bus_company/screens/map/OperationsMap.h"

#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class OperationsMapTest : public TestOverlay {
protected:
    OperationsMapTest() {
        SkipGuide();
        bus = &AddBusOn(Company(), "sby-jkt");
        bus->status = BusStatus::OnTrip;
        bus->tripEnd = 2'000;
        Ui().Open("Map");
        Pass(0.5f);
    }

    static OperationsMap& Map() { return *Ui().Get<OperationsMap>(); }

    BusState* bus = nullptr;
};

TEST_F(OperationsMapTest, ZoomsInStepsAndEndsAtTheLastOne) {
    EXPECT_EQ(Map().zoom, 2);
    Probe("Btn_+").Press();
    Probe("Btn_+").Press();  // too early: it is still flying
    // Half a second outlasts a zoom flight of 0.28 seconds, so zoom has been written by then.
    Pass(0.5f);
    EXPECT_EQ(Map().zoom, 3);
    // Three of these presses lead from step 3 to step 6; the other six must change nothing.
    for (int i = 0; i < 9; ++i) {
        Probe("Btn_+").Press();
        Pass(0.5f);
    }
    EXPECT_EQ(Map().zoom, 6);
    Probe("Btn_H").Press();
    EXPECT_EQ(Map().zoom, 2);
}

TEST_F(OperationsMapTest, TwoFingersSettleOnTheNearestStep) {
    Probe("MapView").Pinch(1.27f);  // 2.9 times as wide as the view
    Pass(0.5f);
    EXPECT_EQ(Map().zoom, 3);
}

TEST_F(OperationsMapTest, FliesToABus) {
    Probe("BusRow" + std::to_string(bus->uid)).Press();
    Pass(1);
    EXPECT_EQ(Map().zoom, Overlay::FocusZoom);
    EXPECT_EQ(Map().focus, bus->uid);

    // Whoever leaves during a flight is not brought back.
    Probe("Btn_-").Press();
    Ui().Open("Fleet");
    Pass(1);
    EXPECT_EQ(Ui().screen, "Fleet");
}

TEST_F(OperationsMapTest, CountsTheSameRivalsAsTheSchedule) {
    const CorvaSim& sim = Company();
    const int rivals = sim.RivalsOn(*sim.D->Route("sby-jkt"));
    EXPECT_TRUE(Probe("My buses 1 · competitors " + std::to_string(rivals)).Found());
}

TEST_F(OperationsMapTest, BusesMoveWithoutABuildAndTurnBackWithOne) {
    // This reference tells a moved dot from a rebuilt one: it stays valid while MoveDots only
    // shifts anchors, and goes empty once a render replaces the dot.
    const Ref<Object> dot = FindObject("Bus" + std::to_string(bus->uid));
    const float2 before = dot->Get<Box>()->AnchorMin();
    Company().S.minute += 300;
    // Three seconds stay below the ten after which MoveDots asks for a new picture anyway.
    Pass(3);
    ASSERT_TRUE(dot);
    EXPECT_NE(dot->Get<Box>()->AnchorMin(), before);
    // The trip ends at minute 2000, so by now the bus is on its way back and its mark no longer
    // fits.
    Company().S.minute = 1'500;
    Pass(3);
    EXPECT_FALSE(dot);
}

class MapTexts : public OperationsMapTest, protected TestRoom {};

TEST_F(MapTexts, HaveRoom) {
    Open();
    SkipGuide();
    Company().S.branches = {{"jkt", 1, 0}, {"mlg", 0, 0}};
    for (const char* route : {"sby-jkt", "sby-dps"})
        AddBusOn(Company(), route, "exec").status = BusStatus::OnTrip;
    InAllLanguagesAndSizes([this] {
        Ui().Open("Map");
        Look();
    });
}

}  // namespace
