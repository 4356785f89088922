/*
 * Runs the sensors and the light controller together in a small scene, with the player as the only
 * traffic. He is placed far off, then before the side street's line, then facing away from it, and
 * each time the test looks which blocker is disabled.
 */
#include "driving/town/traffic/SignalSensors.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"

#include <gtest/gtest.h>

namespace {

// An avenue along z, whose ways drive together, and a side street along x.
class SignalSensorsTest : public TestScene {
protected:
    void SetUp() override {
        TestScene::SetUp();
        player = World::ActiveScene().Add("Player");
        player->tag = "Player";
        Object& crossing = World::ActiveScene().Add("Crossing");
        signals = crossing.Add<TrafficLightController>();
        for (const float heading : {0.0f, 180.0f, 90.0f}) {
            Object& line = crossing.Add("Line");
            // Each line lies 10 m from the middle and faces it, so the one with heading 90 is at x
            // = -10.
            line.SetPose(Euler(0, heading) * float3(0, 0, -10), Euler(0, heading));
            auto& box = line.Add<BoxCollider>();
            box.size = {6, 1, 1};
            // Lights 0 and 1 form one turn, light 2 the other.
            signals->lights.push_back({.trafficBlocker = box, .withLast = heading == 180});
        }
        crossing.Add<SignalSensors>();
    }
    void Wait(float seconds) const {
        for (float time = 0; time < seconds; time += 0.1f)
            World::Step(0.1f);
    }
    bool Green(size_t light) const { return !signals->lights[light].trafficBlocker->Enabled(); }

    Ref<Object> player;
    Ref<TrafficLightController> signals;
};

TEST_F(SignalSensorsTest, NobodyWaitsForNobody) {
    player->SetPosition({0, 0, -500});
    Wait(60);
    EXPECT_TRUE(Green(0) && Green(1)) << "as long as nobody comes from the side";

    // He stands 4 m before the side street's line and faces it.
    player->SetPose({-14, 0, 0}, Euler(0, 90));
    // The avenue has had its 5 s long ago, so only the next look, 3 s of yellow and 1 s of red
    // remain.
    Wait(5);
    EXPECT_TRUE(Green(2)) << "after the yellow light";
    Wait(60);
    EXPECT_TRUE(Green(2)) << "nobody is on the avenue";

    player->SetPose({-14, 0, 0}, Euler(0, -90));
    Wait(60);
    EXPECT_TRUE(Green(2)) << "he has turned his back on it";
}

}  // namespace
