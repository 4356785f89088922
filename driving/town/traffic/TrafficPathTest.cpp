#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Clock.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TrafficPathTest : public TestScene {
protected:
    void SetUp() override {
        TestScene::SetUp();
        AddTemplate("Traffic/Car/Toy", [](Object& root) {
            root.tag = "Car";
            root.SetLayer(Layers::Traffic);
            root.Add<BoxCollider>().size = {1.7f, 1, 4};
            auto& car = root.Add<CarController>();
            for (int i = 0; i < 4; ++i)
                car.wheels[i].hub = {i % 2 ? 0.7f : -0.7f, 0.31f, i < 2 ? 1.2f : -1.2f};
            root.Add<CarAIController>();
        });
        auto& ground = World::ActiveScene().Add("Ground").Add<BoxCollider>();
        ground.centre = {0, -0.5f, 0};
        ground.size = {2000, 1, 100};
        World::ActiveScene().Add("Player").tag = "Player";
    }

    static void AddManager(int cars) {
        World::Build(
            [=] { World::ActiveScene().Add("Manager").Add<TrafficManager>().carCount = cars; });
    }
    // A lane along x with points so far from the player.
    static TrafficPath& AddLane(const std::vector<float>& places) {
        auto& lane = World::ActiveScene().Add("Lane").Add<TrafficPath>();
        for (const float x : places)
            lane.waypoints.push_back({x, 0, 0});
        return lane;
    }
    static std::vector<int> WhereCarsAre() {
        std::vector<int> places;
        for (const Ref<CarAIController>& car : CarAIController::activeCars)
            places.push_back(int(std::round(car->Owner().Position().x)));
        return places;
    }
};

TEST_F(TrafficPathTest, CarsAppearNeitherBeforeThePlayersEyesNorOnEachOther) {
    AddManager(9);
    AddLane({20, 45, 55, 80, 130, 299, 301, 350, 399, 420, 440});
    World::Step(0.01f);
    EXPECT_THAT(WhereCarsAre(), IsEmpty()) << "lanes are not linked yet";
    World::Step(0.01f);
    World::Step(0.001f);
    EXPECT_THAT(WhereCarsAre(), ElementsAre(55, 130, 299, 350, 399));
}

TEST_F(TrafficPathTest, WhoIsFarAwayRestsAndDrivesAgain) {
    AddManager(1);
    AddLane({0, 310, 395, 600}).spawnInterval = 1;
    for (int i = 0; i < 30; ++i)
        World::Step(0.1f);
    ASSERT_EQ(WhereCarsAre().size(), 1u);
    FirstTagged("Player")->SetPosition({-800, 0, 0});
    World::Step(0.1f);
    EXPECT_THAT(WhereCarsAre(), IsEmpty());
    FirstTagged("Player")->SetPosition({0, 0, 0});
    for (int i = 0; i < 30; ++i)
        World::Step(0.1f);
    EXPECT_EQ(WhereCarsAre().size(), 1u);
}

TEST_F(TrafficPathTest, TrafficStaysRoundWhoeverWalksAwayFromHisTruck) {
    AddManager(1);
    AddLane({0, 310, 395, 600}).spawnInterval = 1;
    Object& walker = World::ActiveScene().Add("Walker");
    FirstTagged("Player")->SetPosition({-800, 0, 0});
    TrafficManager::Instance->walker = walker;
    for (int i = 0; i < 30; ++i)
        World::Step(0.1f);
    EXPECT_EQ(WhereCarsAre().size(), 1u);
    TrafficManager::Instance->walker = nullptr;
    World::Step(0.1f);
    EXPECT_THAT(WhereCarsAre(), IsEmpty()) << "he sits in his truck again";
}

// A call or the open chat stops the clock, while frames go on.
TEST_F(TrafficPathTest, NothingPilesUpWhileTimeRests) {
    AddManager(1);
    AddLane({0, 60, 100, 200, 300, 395, 600});
    for (int i = 0; i < 20; ++i)
        World::Step(1 / 30.0f);
    ASSERT_EQ(WhereCarsAre().size(), 1u);
    const RigidBody& body = CarAIController::activeCars[0]->Car().Body();
    const float before = glm::length(body.Velocity());
    Clock::SetScale(0);
    for (int i = 0; i < 300; ++i)
        World::Step(1 / 30.0f);
    Clock::SetScale(1);
    World::Step(1 / 30.0f);
    EXPECT_NEAR(glm::length(body.Velocity()), before, 1);
}

}  // namespace
