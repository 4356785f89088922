/*
 * Drives a motor through a small world of blocks, with keys or a queued jump, and checks speed,
 * height and place afterwards. Each test starts on a floor whose top is at zero, and Pass lets
 * time go by in steps of a sixtieth of a second.
 */
#include "driving/on_foot/CharacterMotor.h"

#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"

namespace {

class Walking : public TestScene {
protected:
    void SetUp() override {
        TestScene::SetUp();
        Block({0, -0.5f, 0}, {60, 1, 60});
        motor = &World::ActiveScene().Add("Walker").Add<CharacterMotor>();
        World::Step();
    }
    static void Block(float3 centre, float3 size) {
        Object& block = World::ActiveScene().Add("Block");
        block.SetPosition(centre);
        block.Add<BoxCollider>().size = size;
    }
    void Pass(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            World::Step();
            // The peak of a jump falls between two checks of the test, so it's gathered here.
            highest = std::max(highest, motor->Owner().Position().y);
        }
    }
    float3 Place() const { return motor->Owner().Position(); }

    CharacterMotor* motor = nullptr;
    float highest = 0;
};

TEST_F(Walking, HeRunsStepsOverKerbsAndStopsAtWalls) {
    Block({0, 0, 7}, {60, 0.3f, 6});     // a kerb of 0.15
    Block({0, 1.5f, 9.5f}, {60, 3, 1});  // a wall
    // At 10 m/s² the walk is reached in 0.14 seconds and the run 0.32 after Shift, well within
    // each pass.
    Input::PressKey(Key::W, true);
    Pass(0.8f);
    EXPECT_NEAR(motor->Speed(), motor->walkSpeed, 0.01f);
    Input::PressKey(Key::Shift, true);
    Pass(0.8f);
    EXPECT_NEAR(motor->Speed(), motor->runSpeed, 0.01f);
    Pass(3);
    EXPECT_NEAR(Place().y, 0.15f, 0.02f);
    EXPECT_NEAR(Place().z, 9 - motor->body.radius, 0.15f);
    Input::PressKey(Key::W, false);
    Input::PressKey(Key::Shift, false);
    Pass(1);
    EXPECT_EQ(motor->Speed(), 0);
}

TEST_F(Walking, HeJumpsAMetreHighAndLandsFartherOn) {
    motor->Jump();
    Pass(1.2f);
    // Velocity loses a frame of gravity before the first move, so the peak stays a little under a
    // metre.
    EXPECT_NEAR(highest, motor->jumpHeight, 0.12f);
    EXPECT_NEAR(Place().y, 0, 0.01f);
    // He is in the air for 2 * 6.32 / 20 = 0.63 seconds, at the least forward speed because he
    // jumps from standing.
    EXPECT_NEAR(Place().z, motor->jumpForwardMin * 0.63f, 0.2f);
    EXPECT_TRUE(motor->Grounded());
}

}  // namespace
