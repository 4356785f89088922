/*
 * Tests CraneManager::DoCrane on flat ground with three lanes, parked cars and, if the case wants
 * it, a navigation of two nodes. Build makes that scene and lets the world take one step; the
 * tests then call the crane and look at where the truck stands.
 */
#include "driving/delivery/GameManager.h"
#include "driving/delivery/tow/CraneManager.h"
#include "driving/delivery/way/GPSManager.h"
#include "engine/objects/TestScene.h"
#include "vehicles/driving/Ride.h"

namespace {

// Two lanes lead on round a corner, and beside the first one another comes back.
class TowTest : public TestScene {
protected:
    void Build(bool route, const std::vector<float3>& parked) {
        World::AddScene("Town", "", [&](Scene& scene) {
            AddBox(scene, {0, -1, 0}, {400, 2, 400});
            TrafficPath& first = AddLane(scene, {{0, 0, 0}, {0, 0, 40}});
            first.nextPaths = {AddLane(scene, {{0, 0, 40}, {62, 0, 40}})};
            AddLane(scene, {{-5, 0, 40}, {-5, 0, 0}});

            truck = scene.Add("Truck");
            truck->tag = "Player";
            // One metre from the lane that comes back and six from the one that leads on, so with
            // a route the nearest lane is the wrong answer.
            truck->SetPosition({-6, 0, 20});
            truck->Add<Vehicle>(FiguresOf("Truck"));
            for (const float3 place : parked) {
                Object& car = scene.Add("Car");
                car.SetPosition(place + float3(0, 0.5f, 0));
                car.Add<BoxCollider>();
                car.Add<RigidBody>();
            }

            auto& game = scene.Add("Game").Add<GameManager>();
            auto& gps = scene.Add("GPS").Add<GPSManager>();
            gps.gameManager = game;
            gps.Player = truck;
            // Without this citySpawnPoints stays empty, so there is no destination and no
            // direction to prefer.
            if (route) {
                Object &from = scene.Add("From"), &to = scene.Add("To");
                to.SetPosition({0, 0, 200});
                from.Add<GPSNode>().ConnectTo(to.Add<GPSNode>(), true);
                game.citySpawnPoints = {to};
            }
            scene.Add("Tow").Add<CraneManager>();
        });
        World::Step();
    }
    static TrafficPath& AddLane(Scene& scene, std::vector<float3> points) {
        auto& lane = scene.Add("Lane").Add<TrafficPath>();
        lane.waypoints = std::move(points);
        return lane;
    }

    Ref<Object> truck;
};

TEST_F(TowTest, PutsTheVehicleOnAFreeLaneThatLeadsOn) {
    const std::vector<float3> some{{0, 0, 20}, {0, 0, 28}, {0, 0, 36}};
    std::vector<float3> everywhere = some;
    for (float x = 4; x < 62; x += 8)
        everywhere.push_back({x, 0, 40});
    struct Case {
        const char* what;
        bool route;
        std::vector<float3> parked;
        float3 place;
        float heading;
    };
    // The heights are the crane's 0.6 m over the ground, and 1.5 m more where no spot is free.
    // With cars at 20, 28 and 36 m, a search in steps of 8 m comes to 44: the first lane ends at
    // 40, which leaves 4 m along the next one, heading 90.
    const Case cases[] = {
        {"the nearest lane leads back", true, {}, {0, 0.6f, 20}, 0},
        {"cars stand there", true, some, {4, 0.6f, 40}, 90},
        {"cars stand everywhere", true, everywhere, {0, 2.1f, 20}, 0},
        {"nobody wants to go anywhere", false, {}, {-5, 0.6f, 20}, 180},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Build(c.route, c.parked);
        truck->Get<Vehicle>()->Body().SetVelocity({9, 0, 0});
        EXPECT_TRUE(CraneManager::Instance->DoCrane());
        EXPECT_LT(glm::distance(truck->Position(), c.place), 0.05f);
        EXPECT_NEAR(std::abs(AngleBetween(c.heading, EulerOf(truck->Rotation()).y)), 0, 0.1f);
        EXPECT_EQ(truck->Get<Vehicle>()->Body().Velocity(), float3(0));
        // The next case builds a town of its own, which must not mix with this one.
        World::Clear();
    }
}

TEST_F(TowTest, BringsTheVehicleToWhoWalks) {
    Build(true, {{0, 0, 6}, {0, 0, 12}, {0, 0, 24}, {0, 0, 30}, {0, 0, 36}});
    Object& walker = World::ActiveScene().Add("Walker");
    walker.SetPosition({2, 0, 30});
    GPSManager::Instance->Walker = walker;
    EXPECT_TRUE(CraneManager::Instance->DoCrane());
    // A car stands on the lane right beside him, so the truck has to take a gap farther on; the
    // lower bound keeps it off him.
    EXPECT_LT(glm::distance(truck->Position(), walker.Position()), 14);
    EXPECT_GT(glm::distance(truck->Position(), walker.Position()), 3);
}

}  // namespace
