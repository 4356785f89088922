#include "bus_company/bodywork/CorvaDoor.h"

#include "engine/objects/TestScene.h"

namespace {

class Doors : public TestScene {
protected:
    void SetUp() override {
        door.step = step;
        CorvaDoor::SpeedMul = 1;
        World::Step();
    }
    void TearDown() override { CorvaDoor::SpeedMul = 1; }
    static void Wait(float seconds) {
        for (float left = seconds; left > 0; left -= 1 / 60.0f)
            World::Step(std::min(left, 1 / 60.0f));
    }

    Object& bus = World::ActiveScene().Add("Bus_1");
    Object &panel = bus.Add("Pintu_Depan"), &step = bus.Add("Pintu_Tangga");
    CorvaDoor& door = panel.Add<CorvaDoor>();
};

TEST_F(Doors, PlugOutThenSlideAndTheStepGoesInLast) {
    EXPECT_FALSE(CorvaDoor::Busy(&bus));
    EXPECT_FLOAT_EQ(step.LocalPosition().x, 0.3f);  // under the floor
    CorvaDoor::Set(&bus, true);
    Wait(0.3f);
    EXPECT_NEAR(panel.LocalPosition().x, -0.07f, 0.01f);
    EXPECT_FLOAT_EQ(panel.LocalPosition().z, 0);
    Wait(CorvaDoor::OpenSec - 0.25f);
    EXPECT_NEAR(panel.LocalPosition().z, -0.85f, 1e-4f);
    EXPECT_FALSE(door.Moving());
    EXPECT_TRUE(CorvaDoor::Busy(&bus)) << "nobody drives with an open door";

    CorvaDoor::Set(&bus, false);
    Wait(CorvaDoor::OpenSec - 0.05f);
    EXPECT_FLOAT_EQ(step.LocalPosition().x, 0) << "somebody may stand on it";
    Wait(0.7f);
    EXPECT_FLOAT_EQ(step.LocalPosition().x, 0.3f);
    EXPECT_LT(glm::length(panel.LocalPosition()), 1e-4f);
    EXPECT_FALSE(CorvaDoor::Busy(&bus));
}

TEST_F(Doors, KeepPaceWithTheClock) {
    CorvaDoor::SpeedMul = 4;
    CorvaDoor::Set(&bus, true);
    Wait(CorvaDoor::OpenSec / 4 + 0.03f);
    EXPECT_FALSE(door.Moving());
}

TEST_F(Doors, WaitForWhoeverIsOnTheStairs) {
    CorvaDoor::Set(&bus, true);
    Wait(2);
    auto somebody = door.Keep(), another = door.Keep();
    CorvaDoor::Set(&bus, false);
    Wait(5);
    somebody.reset();
    Wait(1);
    EXPECT_NEAR(panel.LocalPosition().z, -0.85f, 1e-4f);
    EXPECT_TRUE(CorvaDoor::Busy(&bus)) << "the bus waits as well";
    another.reset();
    Wait(CorvaDoor::OpenSec + 0.7f);
    EXPECT_FALSE(CorvaDoor::Busy(&bus));
}

// The bus left the picture while people still climbed in.
TEST_F(Doors, ShutAtOnceWhenNobodySeesThem) {
    CorvaDoor::Set(&bus, true);
    Wait(1);
    bus.SetActive(false);
    EXPECT_FALSE(CorvaDoor::Busy(&bus));
    EXPECT_LT(glm::length(panel.LocalPosition()), 1e-4f);
}

}  // namespace
