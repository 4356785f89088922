#include "content/delivery/Extreme.h"

#include "content/town/Plan.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/objects/TestScene.h"

namespace {

class Extreme : public TestScene {
protected:
    ~Extreme() override { Regions::Now = Region::Town; }
};

// All of them, buses and lorries as well, get up the steep road.
TEST_F(Extreme, TrafficClimbsThePass) {
    constexpr int Frames = 30 * 30;
    constexpr float Slow = 15 / 3.6f, Climbs = 0.05f;
    Scenes::SetTable({{"Extreme", "Extreme", BuildExtreme, ExtremeAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Extreme"));
    Object& player = *FirstTagged("Player");
    int climbing = 0, slow = 0;
    for (int frame = 0; frame < Frames; ++frame) {
        player.SetPose({-560, 135, 60}, quat(1, 0, 0, 0));  // beside the road, halfway up
        World::Step(1 / 30.0f);
        if (frame % 100) continue;
        for (const Ref<CarAIController>& car : CarAIController::activeCars) {
            if (car->Owner().Forward().y < Climbs) continue;
            ++climbing;
            slow += car->Car().Speed() < Slow;
        }
    }
    EXPECT_GT(climbing, 30);
    EXPECT_LT(slow, climbing / 10);
}

}  // namespace
