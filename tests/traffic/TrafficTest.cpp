#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Random.h"
#include "engine/base/TestWorld.h"
#include "engine/drawing/Camera.h"
#include "games/Scenes.h"
#include "tools/traffic/TrafficWatch.h"
#include "tools/traffic/Wanderer.h"

#include <gtest/gtest.h>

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

// A truck that unloads in the street: they queue behind it, and nobody vanishes before its mirrors.
TEST_F(TrafficTest, QueuesBehindATruckThatIsParkedInTheStreet) {
    Random::Seed(4);
    Scenes::SetTable(GameScenes());
    ASSERT_TRUE(Scenes::LoadNow("Crossroads"));
    World::Step();
    const auto lanes = FindAll<TrafficPath>();
    const TrafficPath& street = **std::ranges::max_element(lanes, {}, &TrafficPath::Length);
    Wanderer& truck = Wanderer::Begin();
    truck.ParkAt(street, int(street.waypoints.size()) / 2);
    Camera::Main()->Owner().SetPosition(truck.Owner().Position() + float3(0, 3, 0));
    auto& watch = TrafficManager::Instance->Owner().Add<TrafficWatch>();
    for (int frame = 0; frame < 3 * 60 * 30; ++frame)
        World::Step(1 / 30.0f);
    const auto waits = std::ranges::count_if(
        CarAIController::activeCars, [&](const Ref<CarAIController>& car) {
            const float ahead = truck.Owner().ToLocal(car->Owner().Position()).z;
            return car->Path() == &street && car->Car().Speed() < 0.5f && ahead < 0 && ahead > -80;
        });
    EXPECT_GE(waits, 2);
    EXPECT_EQ(watch.touches + watch.withPlayer, 0);
    EXPECT_EQ(watch.vanished, 0);
}

}  // namespace
