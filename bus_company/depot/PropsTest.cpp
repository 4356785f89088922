#include "bus_company/depot/BusWash.h"
#include "bus_company/depot/CorvaDepartureBoard.h"
#include "bus_company/depot/CorvaDiecastShelf.h"
#include "bus_company/depot/CorvaLevelVariant.h"
#include "bus_company/depot/CorvaShedRoof.h"
#include "bus_company/depot/NearOnly.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"

namespace {

class Props : public TestCompany {
protected:
    void TearDown() override { World::Clear(); }
};

TEST_F(Props, OfOneLevelGoWithTheNext) {
    auto& variant = World::ActiveScene().Add("Variant").Add<CorvaLevelVariant>();
    variant.minLevel = 1;
    variant.maxLevel = 2;
    const Object& tent = variant.Owner().Add("Tent");
    for (int level : {0, 1, 2, 3, 2}) {
        SCOPED_TRACE(level);
        sim.S.garageLevel = level;
        World::Step(0.6f);
        EXPECT_EQ(tent.Active(), level == 1 || level == 2);
    }
}

TEST_F(Props, TheShedRoofIsSeenThroughFromAbove) {
    Object& shed = World::ActiveScene().Add("Roof");
    shed.SetPosition({0, 9, 16});
    shed.SetScale({50, 1, 40});
    auto& sheets = shed.Add<MeshRenderer>(UnitBox(), Material::Make("solid"));
    auto& roof = shed.Add<CorvaShedRoof>();
    roof.roof = sheets.Materials()[0];
    roof.roofFade = Material::Make("letters");

    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    struct Case {
        const char* from;
        float height, pitch;
        bool seenThrough;
    };
    for (const Case& c : {Case{"high above, looking down", 23, 40, true},
             {"high above, looking level", 23, 0, false}, {"on the ridge", 11.2f, 40, false},
             {"the yard", 1.7f, 5, false}, {"above again", 23, 40, true}}) {
        SCOPED_TRACE(c.from);
        eye.SetPose({0, c.height, 15.9f}, Euler(c.pitch, 0));
        World::Step(0.2f);
        EXPECT_EQ(sheets.Materials()[0], c.seenThrough ? roof.roofFade : roof.roof);
    }
}

TEST_F(Props, TheBoardListsWhoLeavesNext) {
    Object& object = World::ActiveScene().Add("Board");
    auto& board = object.Add<CorvaDepartureBoard>();
    board.colTime = object.Add<WorldText>();
    for (Ref<WorldText>& status : board.colStatus)
        status = object.Add<WorldText>();
    sim.S.minute += (22 * 60) - sim.S.MinuteOfDay();
    struct Bus {
        int hour;
        BusStatus status = BusStatus::Parked;
        bool dayOff = false;
    };
    const int today = CorvaSim::DowOf(sim.S.Day());
    for (const Bus& each : {Bus{6}, {5, BusStatus::Parked, true}, {5}, {12, BusStatus::Boarding},
             {7, BusStatus::Broken}}) {
        BusState& bus = AddBusOn(sim.D->RoutesOf("sby")[0].id);
        bus.departHour = each.hour;
        bus.status = each.status;
        if (each.dayOff) bus.dayMask = CorvaSim::EveryDay & ~(1 << today);
    }
    World::Step();
    EXPECT_EQ(board.colTime->Words(), "12:00\n21:00\n06:00\n05:00\n");
    EXPECT_EQ(board.colStatus[CorvaDepartureBoard::DayOff]->Words(), "\n\n\nDAY OFF\n");
}

TEST_F(Props, MiniaturesStandOnTheirShelfWhileSomebodyIsNear) {
    AddTemplate("Corva/Buses/toy", [](Object& bus) {
        bus.Add<BoxCollider>();
        for (const char* part : {"Body", "Body_Middle"}) {
            Object& body = bus.Add(part);
            body.Add<MeshRenderer>(UnitBox(), Material::Make("solid"));
            body.SetLocalScale({2.5f, 4, 12});
            body.SetLocalPosition({0, 2, 1});
        }
    });
    Object& shelf = World::ActiveScene().Add("Shelf");
    const Object &one = shelf.Add("One"), &two = shelf.Add("Two");
    shelf.Add<NearOnly>(20);
    shelf.Add<CorvaDiecastShelf>().slots = {
        {shelf.Child("One"), "toy"}, {shelf.Child("Two"), "never built"}};
    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    for (const float far : {80.0f, 5.0f, 80.0f}) {
        SCOPED_TRACE(far);
        eye.SetPosition({0, 0, -far});
        for (int i = 0; i < 3; ++i)
            World::Step();
        EXPECT_EQ(one.Active(), far < 10);
    }
    ASSERT_EQ(one.Children().size(), 1);
    EXPECT_TRUE(two.Children().empty());
    const Object& toy = *one.Children()[0];
    EXPECT_FALSE(toy.Get<BoxCollider>());
    const auto parts = toy.AllBelow<MeshRenderer>(Find::All);
    ASSERT_EQ(parts.size(), 1);
    const Bounds box = parts[0]->WorldBox();
    EXPECT_NEAR(box.Size().z, 0.36f, 0.001f);
    EXPECT_NEAR(box.low.y, 0, 0.001f);
    EXPECT_NEAR(box.Centre().z, 0, 0.001f);
}

TEST_F(Props, TheWashRunsWhileABusDrivesThrough) {
    Object& place = World::ActiveScene().Add("Wash");
    place.SetPosition({-82, 0, -8});
    place.SetRotation(Euler(0, -90));
    auto& wash = place.Add<BusWash>();
    World::Step();
    Movers buses;
    Mover& bus = buses[1];
    const auto busy = [&](float3 at, bool drives) {
        bus.place = at;
        bus.legs.resize(drives);
        World::Step(0.3f);
        wash.Watch(buses);
        return wash.Busy();
    };
    EXPECT_FALSE(busy({-60, 0, -8}, true));
    EXPECT_FALSE(busy({-82, 0, -8}, false)) << "It only stands there.";
    EXPECT_TRUE(busy({-76, 0, -8}, true));
    EXPECT_FALSE(busy({-76, 0, -16}, true)) << "It passes on the other lane.";
}

}  // namespace
