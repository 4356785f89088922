#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Random.h"
#include "engine/base/TestWorld.h"
#include "games/Scenes.h"
#include "tests/traffic/TrafficWatch.h"
#include "tests/traffic/Wanderer.h"

#include <gtest/gtest.h>

namespace {

class TrafficTest : public TestWorld {
protected:
    void TearDown() override { World::Clear(); }
};

// Lorries and motorcycles among them, through signals, bends, a hill and a side street, with a
// player who stops in their way. TrafficBench.cpp does the same for half an hour.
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

}  // namespace
