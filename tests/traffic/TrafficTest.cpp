#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Random.h"
#include "engine/base/TestWorld.h"
#include "engine/drawing/Camera.h"
#include "games/Scenes.h"
#include "tools/traffic/TrafficWatch.h"
#include "tools/traffic/Wanderer.h"

#include <gtest/gtest.h>

#include <set>

namespace {

class TrafficTest : public TestWorld {
protected:
    void TearDown() override { World::Clear(); }
};

// Lorries and motorcycles among them, through signals, bends, a hill and a side street, with a
// player who stops in their way. tools/watch-traffic does it for an hour.
TEST_F(TrafficTest, FourMinutesWithoutAScratch) {
    Random::Seed(4);
    Scenes::SetTable(GameScenes());
    ASSERT_TRUE(Scenes::LoadNow("Crossroads"));
    Wanderer::Begin();
    auto& watch = TrafficManager::Instance->Owner().Add<TrafficWatch>();
    for (int frame = 0; frame < 4 * 60 * 30; ++frame)
        World::Step(1 / 30.0f);
    EXPECT_GE(watch.most, 25);
    EXPECT_GT(watch.metres, 15'000);
    EXPECT_EQ(watch.touches, 0);
    EXPECT_EQ(watch.offLane, 0);
    EXPECT_EQ(watch.stuck, 0);
}

// A truck that unloads in the street: they wait until the other lane is free and go round it, and
// nobody vanishes before its mirrors.
TEST_F(TrafficTest, GoesRoundATruckThatIsParkedInTheStreet) {
    Random::Seed(3);
    Scenes::SetTable(GameScenes());
    ASSERT_TRUE(Scenes::LoadNow("Crossroads"));
    World::Step();
    const auto lanes = FindAll<TrafficPath>();
    const TrafficPath& street = **std::ranges::max_element(lanes, {}, &TrafficPath::Length);
    Wanderer& truck = Wanderer::Begin();
    truck.ParkAt(street, int(street.waypoints.size()) / 2);
    Camera::Main()->Owner().SetPosition(truck.Owner().Position() + float3(0, 3, 0));
    auto& watch = TrafficManager::Instance->Owner().Add<TrafficWatch>();
    std::set<const CarAIController*> wentRound;
    for (int frame = 0; frame < 5 * 60 * 30; ++frame) {
        World::Step(1 / 30.0f);
        for (const Ref<CarAIController>& car : CarAIController::activeCars)
            if (car->GoesRound()) wentRound.insert(car.Get());
    }
    EXPECT_GE(wentRound.size(), 5);
    EXPECT_LT(watch.longestStand, 60);
    EXPECT_EQ(watch.touches + watch.withPlayer, 0);
    EXPECT_EQ(watch.vanished, 0);
}

}  // namespace
