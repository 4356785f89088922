#include "bus_company/depot/CorvaGarage3D.h"

#include "bus_company/sim/TestCompany.h"
#include "engine/canvas/WorldText.h"
#include "engine/objects/World.h"

namespace {

class Depot : public TestCompany {
protected:
    Scene& scene = World::ActiveScene();

    void TearDown() override { World::Clear(); }

    CorvaGarage3D& Open() {
        auto& depot = World::ActiveScene().Add("Depot").Add<CorvaGarage3D>();
        World::Step();
        return depot;
    }
    BusState& AddBusIn(int slot) {
        BusState& bus = AddBus();
        bus.slot = slot;
        return bus;
    }
    static bool Shown(const BusState& bus) {
        return FindObject("Buses/Bus_" + std::to_string(bus.uid));
    }
};

TEST_F(Depot, ShowsEachBusInItsSlotUnlessItIsAway) {
    BusState &home = AddBusIn(3), &away = AddBusIn(4), &elsewhere = AddBusIn(3);
    away.status = BusStatus::OnTrip;
    sim.S.branches.push_back({.id = "mlg"});
    elsewhere.pool = "mlg";
    Open();

    ASSERT_TRUE(Shown(home));
    const Object& model = *FindObject("Bus_" + std::to_string(home.uid));
    EXPECT_LT(glm::distance(model.Position(), CorvaGarage3D::SlotPos(3)), 1e-3f);
    EXPECT_FALSE(Shown(away));
    EXPECT_FALSE(Shown(elsewhere));

    away.status = BusStatus::Parked;
    sim.OnBusArrived(away);
    home.status = BusStatus::Charter;
    sim.OnBusChanged(home);
    World::Step();
    EXPECT_TRUE(Shown(away));  // on its way in
    EXPECT_TRUE(Shown(home));  // not out yet

    BusState& bought = AddBusIn(5);
    sim.OnBusAdded(bought);
    sim.OnBusAdded(bought);
    EXPECT_EQ(FindObjectsStarting("Bus_" + std::to_string(bought.uid)).size(), 1u);
    sim.OnBusRemoved(bought);
    EXPECT_FALSE(Shown(bought));
}

TEST_F(Depot, GrowsWithTheGarage) {
    CorvaGarage3D& depot = World::ActiveScene().Add("Depot").Add<CorvaGarage3D>();
    const auto add = [](const char* name) { return Ref(World::ActiveScene().Add(name)); };
    for (Ref<Object>& group : depot.levelGroups)
        group = add("Level");
    for (Ref<Object>& mark : depot.bayMarks)
        mark = add("Bay");
    for (Ref<Object>& wild : depot.wildBays)
        wild = add("Weeds");
    depot.futureSite = add("Site");
    World::Step();
    EXPECT_TRUE(depot.levelGroups[0]->Active());
    EXPECT_FALSE(depot.levelGroups[1]->Active());
    EXPECT_TRUE(depot.bayMarks[9]->Active());    // the platform
    EXPECT_FALSE(depot.bayMarks[10]->Active());  // nobody's
    EXPECT_TRUE(depot.bayMarks[CorvaGarage3D::Phys(sim.Capacity() - 1)]->Active());
    EXPECT_FALSE(depot.bayMarks[CorvaGarage3D::Phys(sim.Capacity())]->Active());
    EXPECT_FALSE(depot.wildBays[CorvaGarage3D::Phys(sim.Capacity() - 1)]->Active());
    EXPECT_TRUE(depot.wildBays[CorvaGarage3D::Phys(sim.Capacity())]->Active());

    sim.S.garageLevel = 3;
    sim.OnGarageChanged();
    EXPECT_TRUE(depot.levelGroups[3]->Active());
    EXPECT_FALSE(depot.levelGroups[4]->Active());
    EXPECT_FALSE(depot.futureSite->Active());
}

TEST_F(Depot, IsDarkFromQuarterPastSixToHalfPastFive) {
    CorvaGarage3D& depot = World::ActiveScene().Add("Depot").Add<CorvaGarage3D>();
    depot.lighting = World::ActiveScene().Add("Light").Add<CarWashLighting>();
    struct Case {
        const char* time;
        double minuteOfDay;
        bool night;
    };
    for (const Case& c : {Case{"05:29", 329, true}, {"05:30", 330, false}, {"18:14", 1094, false},
             {"18:15", 1095, true}}) {
        SCOPED_TRACE(c.time);
        sim.S.minute = c.minuteOfDay - 360;
        World::Step();
        EXPECT_EQ(CarWashLighting::Night, c.night);
    }
}

TEST_F(Depot, BearsTheCompanysName) {
    auto& sign = World::ActiveScene().Add("Sign").Add<WorldText>();
    sign.Set("PO Talvik TRANS");
    auto& board = World::ActiveScene().Add("SignCanvas").Add("Words").Add<WorldText>();
    board.Set("GARASI BUS");
    Open();
    EXPECT_EQ(sign.Words(), "PO JAYA");
    EXPECT_EQ(board.Words(), "BUS GARAGE - SURABAYA");

    sim.RenameCompany("Melati");
    EXPECT_EQ(sign.Words(), "PO MELATI");
}

}  // namespace
