#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/GPSRoad.h"
#include "driving/delivery/way/GPSRoute.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

#include <map>

using testing::ElementsAre, testing::SizeIs;

namespace {

// Streets are told as "A>B C, B>A": where one may drive from each point.
class GPSTest : public TestScene {
protected:
    GPSTest() {
        World::AddScene("Town", "", [this](Scene& scene) {
            game = scene.Add("Game").Add<GameManager>();
            gps = scene.Add("GPS").Add<GPSManager>();
            gps->gameManager = game;
        });
    }

    void AddNodes(std::initializer_list<std::pair<std::string, float2>> all) {
        for (const auto& [name, place] : all) {
            Object& object = World::ActiveScene().Add(name);
            object.SetPosition({place.x, 0, place.y});
            nodes[name] = object.Add<GPSNode>();
        }
        gps->RefreshNodes();
    }
    void Link(const std::string& from, std::initializer_list<std::string> to) {
        for (const std::string& each : to)
            nodes[from]->ConnectTo(*nodes[each], false);
    }

    Ref<GameManager> game;
    Ref<GPSManager> gps;
    std::map<std::string, Ref<GPSNode>> nodes;
};

TEST_F(GPSTest, KnowsWhereToBeginAndHowFarItIs) {
    AddNodes({{"G", {4, 0}}, {"A", {60, 0}}, {"B", {165, 0}}, {"C", {0, 150}}, {"D", {0, 70}},
        {"E", {0, -170}}, {"F", {-150, 40}}, {"H", {-150, -60}}, {"I", {-40, -60}},
        {"K", {-300, -60}}, {"L", {80, -110}}, {"M", {300, -110}}, {"N", {40, -80}}});
    Link("G", {"A", "E", "I"});
    Link("A", {"G"});
    Link("B", {"A"});
    Link("C", {"D"});
    Link("D", {"G"});
    Link("F", {"H"});
    Link("H", {"I"});
    Link("I", {"G"});
    Link("K", {"H"});
    Link("L", {"M", "N"});
    Link("M", {"G"});
    Link("N", {"I"});
    Object& pickup = World::ActiveScene().Add("Pickup");
    game->citySpawnPoints = {pickup};

    // The shortest way from L would suit better, but the one over the fewest streets is too long.
    game->leftOfMiddle = 0;
    const auto start = game->FindSpawnNearPickup(0);
    ASSERT_TRUE(start);
    EXPECT_LT(glm::distance(start->place, float3(-150, 0.3f, -60)), 1e-3f);
    EXPECT_NEAR(EulerOf(start->turn).y, 90, 1e-3f);

    // The street that is nearest leads away.
    Object& player = World::ActiveScene().Add("Player");
    player.SetPosition({-150, 0, 45});
    gps->Player = player;
    auto& job = World::ActiveScene().Add("Job").Add<JobManager>();
    job.gpsManager = gps;
    EXPECT_NEAR(job.RouteDistance(player.Position(), pickup), 226.183f, 0.01f);

    Object& ribbon = World::ActiveScene().Add("Ribbon");
    ribbon.Add<MeshRenderer>();
    ribbon.Add<GPSRoute>().RequestPath();
    constexpr size_t Pieces = 5, Arrows = 17, Corners = 4, Strokes = 2;
    EXPECT_EQ(ribbon.Get<MeshRenderer>()->GetMesh()->VertexCount(),
        (Pieces + Arrows * Strokes) * Corners);
}

TEST_F(GPSTest, DrawsEachStreetOnce) {
    AddNodes({{"J", {0, 0}}, {"N1", {0, 40}}, {"N2", {0, 80}}, {"E1", {50, 0}}, {"R1", {-40, 20}},
        {"R2", {-40, -20}}, {"X", {500, 500}}});
    Link("J", {"N1", "E1", "R1"});
    Link("N1", {"N2"});
    Link("E1", {"J"});
    Link("R1", {"R2"});
    Link("R2", {"J"});
    EXPECT_THAT(GPSRoads(gps->nodes), ElementsAre(SizeIs(13), SizeIs(2), SizeIs(19)));
}

}  // namespace
