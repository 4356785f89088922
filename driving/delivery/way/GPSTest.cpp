/*
 * Tests way-finding on small street plans made up on the spot. A test places named points with
 * AddNodes, joins them with Link or ConnectTo, and then asks GPSManager for a way or GameManager
 * for a starting place, or steps the world so that the ribbon or the map works from where the
 * truck stands. The fixture's GameManager, GPSManager and points by name are shared by its helpers
 * and the test. Points have to be placed before they are joined. The expected lengths are metres
 * that can be summed again from the coordinates.
 */
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/way/CameraMinimap.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/GPSRoad.h"
#include "driving/delivery/way/GPSRoute.h"
#include "engine/canvas/Canvas.h"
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

    // The second number of a place becomes z, as the streets lie flat at height 0. RefreshNodes
    // comes after the last point, so that the manager can find them all.
    void AddNodes(std::initializer_list<std::pair<std::string, float2>> all) {
        for (const auto& [name, place] : all) {
            Object& object = World::ActiveScene().Add(name);
            object.SetPosition({place.x, 0, place.y});
            nodes[name] = object.Add<GPSNode>();
        }
        gps->RefreshNodes();
    }
    // Joins one way only; the tests pass true to ConnectTo where one may drive both ways. Both
    // names must have gone through AddNodes before, because the map answers an unknown one with a
    // new, empty Ref.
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
}

// Two parallel streets, joined at both ends. He is halfway between the first two points of the one
// in the west.
TEST_F(GPSTest, KnowsOnWhichStreetHeIsAndWhereHeLooks) {
    AddNodes({{"W1", {0, 0}}, {"W2", {0, 60}}, {"W3", {0, 120}}, {"E5", {25, 120}},
        {"E4", {25, 90}}, {"E3", {25, 60}}, {"E2", {25, 30}}, {"E1", {25, 0}}});
    const std::vector<Ref<GPSNode>> ring = gps->nodes;
    // The points were listed once round the block, and this relies on gps->nodes keeping that
    // order. The remainder joins the last one, E1, back to W1.
    for (size_t i = 0; i < ring.size(); ++i)
        ring[i]->ConnectTo(*ring[(i + 1) % ring.size()], true);
    constexpr float3 North{0, 0, 1}, Anywhere{0};
    struct Case {
        const char* what;
        float3 ahead, to;
        float length;
    };
    // He stands at z = 30, where E2 is 25 metres away but W1 and W2 are 30, so the nearest point
    // alone would put him on the wrong street. Looking south he has to go round by W1, E1, E5 and
    // W3, 200 metres instead of 90. A zero direction leaves both ways open.
    const Case cases[] = {
        {"a point of the other street is nearer", North, {25, 0, 90}, 30 + 60 + 25 + 30},
        {"straight on", North, {0, 0, 120}, 30 + 60},
        {"nobody turns round on the road", -North, {0, 0, 120}, 30 + 25 + 120 + 25},
        {"but on foot one does", Anywhere, {0, 0, 120}, 30 + 60},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_NEAR(gps->FindWay({0, 0, 30}, c.ahead, c.to).length, c.length, 0.01f);
    }
}

// He has driven into it, and the street is behind him.
TEST_F(GPSTest, OutOfAYardTheWayLeadsToEitherSide) {
    AddNodes({{"W", {-100, 0}}, {"E", {100, 0}}, {"Kerb", {0, -5}}, {"To W", {-10, 3}},
        {"To E", {10, 3}}});
    Link("Kerb", {"To W", "To E"});
    nodes["W"]->ConnectTo(*nodes["E"], true);
    for (const std::string side : {"W", "E"}) {
        nodes["To " + side]->ConnectTo(*nodes[side], true);
        nodes["To " + side]->outerLane = nodes[side]->outerLane = 2;
        nodes["To " + side]->leadsToYard = nodes["Kerb"]->leadsToYard = true;
    }
    for (const std::string side : {"W", "E"}) {
        const float3 there = nodes[side]->Owner().Position();
        // He looks along -z, away from the street, yet the way has to begin at the kerb and take
        // the branch for the wanted side.
        EXPECT_THAT(gps->FindWay({0, 0, -12}, {0, 0, -1}, there).path,
            ElementsAre(nodes["Kerb"], nodes["To " + side], nodes[side]));
    }
}

TEST_F(GPSTest, TheRibbonLiesInHisLaneAndFollowsHim) {
    constexpr float Lane = 2;
    AddNodes({{"A", {0, 0}}, {"B", {0, 50}}, {"C", {0, 100}}, {"D", {50, 100}}, {"E", {100, 100}},
        {"F", {60, 0}}});
    Link("A", {"B"});
    Link("B", {"C"});
    Link("C", {"D"});
    Link("D", {"E"});
    nodes["F"]->ConnectTo(*nodes["D"], true);
    // With both lanes alike the ribbon has no other lane to change to, so its distance from the
    // middle can be checked on both streets.
    for (auto& [name, node] : nodes)
        node->outerLane = node->innerLane = Lane;
    Object &target = World::ActiveScene().Add("Target"), &truck = World::ActiveScene().Add("Truck");
    target.SetPosition({100, 0, 100});
    game->citySpawnPoints = {target};
    truck.SetPosition({-Lane, 0, 0});
    gps->Player = truck;
    Object& object = World::ActiveScene().Add("Ribbon");
    object.Add<MeshRenderer>();
    auto& ribbon = object.Add<GPSRoute>();
    World::Step();
    // Traffic keeps to the left: going along +z the lane is at x = -2, and after the corner, going
    // along +x, at z = 102. The bounds leave out the bend at C and the last metres.
    for (const float3 place : ribbon.Way()) {
        if (place.z < 90) EXPECT_NEAR(place.x, -Lane, 0.01f);
        if (place.x > 10 && place.x < 90) EXPECT_NEAR(place.z, 100 + Lane, 0.01f);
    }
    const float whole = ribbon.Left();
    EXPECT_NEAR(whole, 200, 10);

    // Two metres beside the ribbon is well within strayDistance, so the same ribbon stays and only
    // what is left of it shrinks.
    truck.SetPosition({0, 0, 50});
    World::Step();
    EXPECT_NEAR(ribbon.Left(), whole - 48, 0.01f);

    // The old ribbon is now about 18 metres off, more than strayDistance (16), and the target
    // 17.9, more than arrivalDistance (10), so a new search is due. Twenty frames of 0.1 leave two
    // seconds for it.
    truck.SetPosition({92, 0, 84});  // he has taken another street, and is nearly there
    for (int frame = 0; frame < 20; ++frame)
        World::Step(0.1f);
    EXPECT_NEAR(ribbon.Left(), 18, 1);

    truck.SetPosition({60, 0, 10});  // or a long one
    for (int frame = 0; frame < 20; ++frame)
        World::Step(0.1f);
    // About 90 metres remain to D on the street from F, and D to E adds 50.
    EXPECT_NEAR(ribbon.Left(), 140, 10);
}

// The yard's door lies along the street, so to the left of it he turns left, and then right again.
TEST_F(GPSTest, TheRibbonChangesLanesOnlyToCrossTheStreet) {
    constexpr float Outer = 5, Inner = 2;
    struct Case {
        const char* what;
        float side, lane;  // metres to the right of the street's middle
    };
    const Case cases[] = {
        {"a yard at the kerb", -15, Outer},
        {"a yard beyond those who come along", 15, Inner},
    };
    // End and Door get their real places in the loop below, before the first step, so that one
    // plan serves both yards.
    AddNodes({{"A", {0, 0}}, {"B", {0, 25}}, {"C", {0, 50}}, {"Turn", {0, 75}}, {"End", {0, 0}},
        {"Door", {0, 0}}});
    Link("A", {"B"});
    Link("B", {"C"});
    Link("C", {"Turn"});
    Link("Turn", {"End"});
    Link("End", {"Door"});
    for (const char* street : {"A", "B", "C", "Turn"}) {
        nodes[street]->outerLane = Outer;
        nodes[street]->innerLane = Inner;
    }
    Object &target = World::ActiveScene().Add("Target"), &truck = World::ActiveScene().Add("Truck");
    game->citySpawnPoints = {target};
    truck.SetPosition({-Outer, 0, 0});
    gps->Player = truck;
    Object& object = World::ActiveScene().Add("Ribbon");
    object.Add<MeshRenderer>();
    auto& ribbon = object.Add<GPSRoute>();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        nodes["End"]->Owner().SetPosition({c.side, 0, 80});
        nodes["Door"]->Owner().SetPosition({c.side, 0, 90});
        target.SetPosition({c.side, 0, 92});
        World::Step();
        int seen = 0;
        for (const float3 place : ribbon.Way()) {
            // Only the stretch between the start and the turn at z = 75 counts, where he must
            // already be in the right lane: x = -5 for the yard on the left, x = -2 for the one
            // across the street.
            if (place.z < 30 || place.z > 60) continue;
            EXPECT_NEAR(place.x, -c.lane, 0.01f);
            ++seen;
        }
        // Without this an empty way would pass, as the loop would have nothing to compare.
        EXPECT_GT(seen, 2);
    }
}

TEST_F(GPSTest, DrawsEachStreetOnce) {
    AddNodes({{"J", {0, 0}}, {"N1", {0, 40}}, {"N2", {0, 80}}, {"E1", {50, 0}}, {"R1", {-40, 20}},
        {"R2", {-40, -20}}, {"X", {500, 500}}});
    Link("J", {"N1", "E1", "R1"});
    Link("N1", {"N2"});
    Link("E1", {"J"});
    Link("R1", {"R2"});
    Link("R2", {"J"});
    // J to N2, J to E1 and the loop over R1 and R2 make three lines, and X, joined to nothing,
    // adds none. The sizes fit six steps a link, 2 * 6 + 1 = 13 and 3 * 6 + 1 = 19, while the
    // single straight link has just its two ends.
    EXPECT_THAT(GPSRoads(gps->nodes), ElementsAre(SizeIs(13), SizeIs(2), SizeIs(19)));
}

// A long street goes right through the picture, from behind the eye to beyond the map's edge.
TEST_F(GPSTest, TheMapShowsTheStreetThatOneIsOn) {
    AddNodes({{"A", {0, -400}}, {"B", {0, 900}}});
    nodes["A"]->ConnectTo(*nodes["B"], true);
    Box& screen = *Canvas::Make("Screen").Get<Box>();
    Box& window = screen.Add({.size = {200, 300}});
    auto& map = window.Owner().Add<CameraMinimap>();
    map.Player = World::ActiveScene().Add("Truck");
    World::Step();
    for (int frame = 0; frame < map.everyNFrames; ++frame)
        World::Step();
    // Starting from the infinities makes both checks fail if the map has drawn nothing.
    float lowest = INFINITY, highest = -INFINITY;
    for (const LineMesh::Vertex& each : map.vertices) {
        lowest = std::min(lowest, each.place.y);
        highest = std::max(highest, each.place.y);
    }
    EXPECT_LT(lowest, window.Local().bottom);
    EXPECT_GT(highest, window.Local().top);
}

}  // namespace
