/*
 * Tests the map geometry on a small set of road shapes: an edge drawn from either end, edges
 * joined over towns, a bus placed by the minute of its trip, and a route measured along its roads.
 * The last test draws lines on a canvas and checks that they follow the size of their box. The
 * shapes are swapped in as a resource and kept once read, so the fixture calls Forget after the
 * swap and again at the end.
 */
#include "bus_company/shell/BusTexts.h"
#include "bus_company/shell/CorvaMapLines.h"
#include "bus_company/shell/Overlay.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/objects/World.h"

#include <gmock/gmock.h>

namespace {

using Line = MapGeometry::Line;

float2 At(const char* city) {
    return MapGeometry::PlaceOf(city);
}

// Surabaya has a road to Mojokerto and one to Malang; from there on it goes to Kediri. The road to
// Jember goes round by Denpasar.
class Map : public TestCompany {
protected:
    Map() {
        // Each key has its two towns in alphabetical order, as EdgeKey builds it, and the points
        // run from the first town to the second.
        Resources::Replace("Corva/RoadShapes",
            R"({"Malang|Surabaya":[[112.6,-7.9],[112.9,-7.6],[112.7,-7.2]],)"
            R"("Mojokerto|Surabaya":[[112.4,-7.5],[112.7,-7.2]],)"
            R"("Kediri|Malang":[[112,-7.8],[112.3,-8],[112.6,-7.9]],)"
            R"("Denpasar|Surabaya":[[115.2,-8.6],[112.7,-7.2]],)"
            R"("Denpasar|Jember":[[115.2,-8.6],[113.7,-8.2]]})");
        // Shapes that an earlier test has read would otherwise still be in use.
        MapGeometry::Forget();
    }
    ~Map() override {
        World::Clear();
        MapGeometry::Forget();
    }
};

TEST_F(Map, DrawsARoadFromEitherEnd) {
    EXPECT_EQ(MapGeometry::EdgeKey("Surabaya", "Malang"), "Malang|Surabaya");
    const Line out = MapGeometry::EdgePath("Surabaya", "Malang");
    Line back = MapGeometry::EdgePath("Malang", "Surabaya");
    ASSERT_EQ(out.size(), 3);
    // The shapes give their points to one decimal only, yet both ends must equal the towns' own
    // places exactly.
    EXPECT_EQ(out.front(), At("Surabaya"));
    EXPECT_EQ(out.back(), At("Malang"));
    std::ranges::reverse(back);
    EXPECT_EQ(out, back);
}

TEST_F(Map, FindsAWayOverOtherTowns) {
    Line way = MapGeometry::EdgePath("Surabaya", "Malang");
    const Line last = MapGeometry::EdgePath("Malang", "Kediri");
    // Malang ends the first road and begins the second, so it is skipped once: 3 + 3 - 1 = 5
    // points.
    way.insert(way.end(), last.begin() + 1, last.end());
    EXPECT_EQ(MapGeometry::ChainPath("Surabaya", "Kediri"), way);

    // The only roads to Jember lead over Denpasar, and a straight line of two points is expected
    // instead. Palu has no road at all and gets the same.
    const Line straight{At("Surabaya"), At("Jember")};
    EXPECT_EQ(MapGeometry::ChainPath("Surabaya", "Jember"), straight) << "a detour over Bali";
    EXPECT_EQ(MapGeometry::ChainPath("Surabaya", "Palu"), Line({At("Surabaya"), At("Palu")}));
}

TEST_F(Map, KnowsWhereABusIsAtAnyMinuteOfItsTrip) {
    BusState& bus = AddBusOn("sby-mlg");  // which is listed with four towns
    bus.status = BusStatus::OnTrip;
    bus.tripStart = 1000;
    bus.tripEnd = 2000;
    const Line first = MapGeometry::EdgePath("Surabaya", "Sidoarjo");

    struct Case {
        double minute;
        const char* near;
        bool returning;
        float way;  // as a share of the route
    };
    // The trip lasts 1000 minutes: 470 out, 60 at the far end, 470 back. Minute 1235 is 235 / 470
    // = 0.5 of the way out, and 1765 is as far from the end, so it gives the same place with
    // `returning` set. Minutes before the start and after the end hold the bus at Surabaya.
    for (const Case& c : {Case{900, "Surabaya", false, 0}, Case{1000, "Surabaya", false, 0},
             Case{1235, "Pandaan", false, 0.5f}, Case{1470, "Malang", false, 1},
             Case{1530, "Malang", false, 1}, Case{1765, "Pandaan", true, 0.5f},
             Case{2000, "Surabaya", true, 0}, Case{2500, "Surabaya", true, 0}}) {
        SCOPED_TRACE(c.minute);
        sim.S.minute = c.minute;
        const Whereabouts where = BusWhere(sim, bus);
        EXPECT_EQ(where.near, c.near);
        EXPECT_EQ(where.returning, c.returning);
        EXPECT_NEAR(
            MapGeometry::MapDist(where.pos, MapGeometry::RoutePos("sby-mlg", c.way).pos), 0, 1e-4f);
    }

    // It stays in its city while the trip waits for its model to leave the yard.
    sim.S.minute = 1470;
    // By the clock alone the bus would be in Malang at this minute, as the table above has it.
    CorvaSim::Ports.InPool = [](int) { return true; };
    EXPECT_EQ(BusWhere(sim, bus).pos, At("Surabaya"));
    EXPECT_EQ(BusWhere(sim, bus).near, "Surabaya");
}

TEST_F(Map, MeasuresARouteByItsRoadsNotItsTowns) {
    const std::vector<std::string> towns = MapGeometry::ViaOf("sby-mlg");
    EXPECT_THAT(towns, testing::ElementsAre("Surabaya", "Sidoarjo", "Pandaan", "Malang"));
    float whole = 0;
    std::vector<float> ends;
    // Each entry is the distance from the start to town i + 1, so the last one equals `whole` and
    // asks for a share of exactly 1.
    for (size_t i = 1; i < towns.size(); ++i)
        ends.push_back(whole += MapGeometry::Length(MapGeometry::EdgePath(towns[i - 1], towns[i])));
    for (size_t i = 0; i < ends.size(); ++i) {
        const MapGeometry::Spot spot = MapGeometry::RoutePos("sby-mlg", ends[i] / whole);
        EXPECT_EQ(spot.near, towns[i + 1]);
        EXPECT_NEAR(MapGeometry::MapDist(spot.pos, At(towns[i + 1].c_str())), 0, 1e-4f);
    }
    EXPECT_EQ(MapGeometry::RoutePos("unknown", 0.5f).pos, At("Surabaya"));
}

TEST_F(Map, LinesFollowTheSizeOfTheMap) {
    Box& map = Canvas::Make("Screen").Get<Box>()->Add({.anchor = {0, 0}, .size = {200, 100}});
    // The places are shares of the box: right along the bottom to half the width, then up to the
    // top. In a box of 200 x 100 the far corner is (100, 100), and the 3 units allowed leave room
    // for the line's own width.
    CorvaMapLines::Make(map, "Roads", {{{0, 0}, {0.5f, 0}}, {{0.5f, 0}, {0.5f, 1}}}, {1, 0, 0}, 2);
    const auto farthest = [] {
        float2 corner{0};
        for (const auto& vertex : Canvas::Quads().vertices)
            corner = glm::max(corner, vertex.place);
        return corner;
    };
    EXPECT_LT(glm::distance(farthest(), float2(100, 100)), 3);
    // The lines are not made again; the new size alone must move their vertices.
    map.SetSize({800, 400});
    EXPECT_LT(glm::distance(farthest(), float2(400, 400)), 3);
}

}  // namespace
