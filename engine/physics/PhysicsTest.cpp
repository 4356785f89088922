#include "engine/physics/Physics.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"

namespace {

constexpr float3 Down{0, -1, 0};

class PhysicsTest : public TestScene {
protected:
    static Object& AddBox(std::string name, float3 place, float3 size) {
        Object& object = World::ActiveScene().Add(std::move(name));
        object.SetPosition(place);
        object.Add<BoxCollider>().size = size;
        return object;
    }
    static float HeightAt(float x) {
        const auto hit = Physics::Ray({x, 10, 0}, Down, 20);
        return hit ? hit->point.y : NAN;
    }
};

TEST_F(PhysicsTest, ARayMeetsWhatStandsThereAtThatMoment) {
    Object& step = AddBox("Step", {0, 0, 0}, {2, 1, 2});
    EXPECT_NEAR(HeightAt(0), 0.5f, 1e-4f);
    EXPECT_FALSE(Physics::Ray({0, 0, 0}, Down, 20)) << "from inside";
    step.SetPosition({5, 1, 0});
    EXPECT_TRUE(std::isnan(HeightAt(0)));
    EXPECT_NEAR(HeightAt(5), 1.5f, 1e-4f);
    step.SetLocalScale({1, 3, 1});
    EXPECT_NEAR(HeightAt(5), 2.5f, 1e-4f);
    step.SetActive(false);
    EXPECT_TRUE(std::isnan(HeightAt(5)));

    World::ActiveScene().Add("Ramp").Add<MeshCollider>(
        std::vector<float3>{{-9, 0, -9}, {9, 9, -9}, {0, 4.5f, 9}}, std::vector<uint32_t>{0, 1, 2});
    EXPECT_NEAR(HeightAt(2), 5.5f, 1e-4f);
}

TEST_F(PhysicsTest, ABodyFallsRestsAndGoesWhereItIsPut) {
    AddBox("Ground", {0, -1, 0}, {100, 2, 100});
    Object& crate = AddBox("Crate", {0, 3, 0}, {1, 1, 1});
    crate.Add<RigidBody>();
    World::Step(0.2f);
    EXPECT_LT(crate.Position().y, 2.9f);
    for (int i = 0; i < 100; i++)
        World::Step(0.02f);
    EXPECT_NEAR(crate.Position().y, 0.5f, 0.01f);

    crate.SetPosition({20, 0.5f, 0});
    for (const float seconds : {0.001f, 0.02f}) {  // without a physics step, and with one
        World::Step(seconds);
        EXPECT_NEAR(crate.Position().x, 20, 0.01f);
    }
    EXPECT_EQ(Physics::Ray({20, 10, 0}, Down, 20)->object, &crate);
}

// The frame rate is no multiple of the physics steps, yet nothing jerks.
TEST_F(PhysicsTest, ABodyGlidesAtAnyFrameRate) {
    Object& sled = AddBox("Sled", {0, 500, 0}, {1, 1, 1});
    auto& body = sled.Add<RigidBody>();
    World::Step(0.02f);
    body.SetVelocity({10, 0, 0});
    World::Step(0.04f);
    for (const float seconds : {0.007f, 0.007f, 0.016f, 0.033f, 0.001f, 0.05f}) {
        const float before = sled.Position().x;
        World::Step(seconds);
        EXPECT_NEAR(sled.Position().x - before, 10 * seconds, 1e-3f) << seconds;
    }
}

}  // namespace
