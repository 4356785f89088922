/*
 * Steps small scenes through simulated time and checks where the cars end up: whether they wait at
 * a held gate, keep apart, and go on when the road is free. `Open` sets up the straight road for
 * the first two tests; the third builds its loop itself.
 */
#include "engine/base/Random.h"
#include "engine/objects/TestScene.h"
#include "places/traffic/CarWashTraffic.h"
#include "places/traffic/CorvaRoadTraffic.h"

namespace {

class Road : public TestScene {
protected:
    CarWashTraffic& Open(int count) {
        auto& road = World::ActiveScene().Add("Road").Add<CarWashTraffic>();
        road.lanes = {{-63.5f, 1}};
        for (int i = 0; i < count; ++i)
            cars.emplace_back(road.cars.emplace_back(World::ActiveScene().Add("Car")));
        World::Step();
        return road;
    }
    float X(int car) const { return cars[car]->Position().x; }

    std::vector<Ref<Object>> cars;
};

TEST_F(Road, OnlyCarsThatCanStillStopWaitForAHeldGate) {
    CarWashTraffic& road = Open(1);
    const float from = X(0);
    struct Case {
        const char* what;
        float ahead;
        bool waits;
    };
    // At 9 m/s a car waits for a gate more than 81 / 18 + 5 = 9.5 m from its bumper. These places
    // count from its middle: with the usual half length of 2.35, 30 m leaves 27.65 and 10 m leaves
    // 7.65.
    for (const Case& c : {Case{"far enough", 30, true}, Case{"too near", 10, false}}) {
        SCOPED_TRACE(c.what);
        cars[0]->SetPosition({from, 0, -63.5f});
        for (int i = 0; i < 100; ++i)
            World::Step(0.05f);  // up to speed again
        const float gate = X(0) + c.ahead;
        for (int i = 0; i < 200; ++i) {
            // A hold lasts 0.6 s, so it must be renewed all through these 10 s.
            road.RequestGateHold(gate);
            World::Step(0.05f);
        }
        EXPECT_EQ(X(0) < gate, c.waits);
        // Clear in both cases: one car waits well before the gate, the other is long past it.
        EXPECT_EQ(road.GateClear(gate, -63.5f), true);
        if (!c.waits) continue;
        for (int i = 0; i < 100; ++i)
            World::Step(0.05f);
        EXPECT_GT(X(0), gate) << "goes on once nobody holds it any more";
    }
}

TEST_F(Road, CarsNeverTouchEachOtherNorABusWhereTheyComeIn) {
    CarWashTraffic& road = Open(14);
    const float3 bus{road.minX + 5, 0, -63.5f};
    for (int i = 0; i < 6000; ++i) {
        road.Extra = {bus};
        if (i > 3000) road.Extra.clear();
        World::Step(0.05f);
        for (size_t a = 0; a < cars.size(); ++a) {
            // The bus counts from 5 s on, until it leaves after frame 3000. The cars' distance to
            // each other counts in all 300 s.
            if (i > 100 && i <= 3000) EXPECT_GT(std::abs(X(a) - bus.x), 6) << "car " << a;
            for (size_t b = 0; b < a; ++b)
                ASSERT_GT(std::abs(X(a) - X(b)), 4.5f) << a << " and " << b << " in frame " << i;
        }
    }
}

TEST_F(Road, BehindTheDepotItIsALoop) {
    auto& road = World::ActiveScene().Add("Back road").Add<CorvaRoadTraffic>();
    road.lanes = {{{-100, 0, 48}, {0, 0, 48}, {100, 0, 48}}};
    for (int i = 0; i < 4; ++i)
        road.cars.push_back({cars.emplace_back(World::ActiveScene().Add("Car")), 0});
    // `OnStart` reads lanes and cars once, so both are filled before the first step.
    World::Step();
    const float3 gate{0, 0, 48};
    for (int i = 0; i < 800; ++i) {
        CorvaRoadTraffic::RequestGateHold(gate);
        World::Step(0.05f);
    }
    EXPECT_TRUE(CorvaRoadTraffic::GateClear(gate));
    for (int a = 0; a < 4; ++a) {
        EXPECT_TRUE(CorvaRoadTraffic::BodyAt(cars[a]->Position(), 0, 0));
        for (int b = 0; b < a; ++b)
            EXPECT_GT(std::abs(X(a) - X(b)), 4.8f) << "they queue";
    }
    const float x = X(0);
    // One second, to outlast the 0.6 s of the last hold.
    for (int i = 0; i < 20; ++i)
        World::Step(0.05f);
    EXPECT_NE(X(0), x);
}

}  // namespace
