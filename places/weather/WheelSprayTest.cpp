#include "places/weather/WheelSpray.h"

#include "engine/objects/TestScene.h"

namespace {

class WheelSprayTest : public TestScene {
protected:
    WheelSprayTest() { spray.Build(scene.Add("Rain")); }

    // So many drops are in the air after a second on the road.
    size_t After(float metresPerSecond, float rain) {
        bus.SetPosition({0, 0, 0});
        for (int frame = 0; frame < 60; ++frame) {
            bus.SetPosition(bus.Position() + bus.Forward() * (metresPerSecond / 60));
            World::Step(1 / 60.0f);
            spray.Step(
                {vehicles.Children(), roofs, puddles, rain, {0, 5, -20}, {0, 0, 0}}, splashes);
        }
        return spray.Drops();
    }

    Scene& scene = World::ActiveScene();
    Object &vehicles = scene.Add("Vehicles"), &bus = vehicles.Add("Bus");
    Particles& splashes = scene.Add("Splashes").Add<Particles>(nullptr, 100);
    Roofs roofs;
    Puddles puddles;
    WheelSpray spray;
};

TEST_F(WheelSprayTest, OnlyAMovingBusOnWetGroundThrowsWater) {
    EXPECT_EQ(After(10, 0), 0u);
    EXPECT_EQ(After(0, 1), 0u);
    EXPECT_GT(After(10, 1), 100u);
    EXPECT_GT(splashes.Count(), 10u);
}

TEST_F(WheelSprayTest, ABusThatJumpsToAnotherPlaceThrowsNone) {
    EXPECT_EQ(After(5000, 1), 0u);
}

}  // namespace
