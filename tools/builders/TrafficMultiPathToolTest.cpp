#include "tools/builders/TrafficMultiPathTool.h"

#include "driving/town/traffic/TrafficPath.h"
#include "engine/objects/TestScene.h"
#include "tools/builders/SceneMarkers.h"

#include <gtest/gtest.h>

#include <map>

namespace {

using Flow = TrafficMultiPathTool::LaneFlowMode;
using Lanes = std::map<std::string, std::vector<float3>>;

class LanesTest : public TestScene {
protected:
    static Lanes LanesOf(const TrafficMultiPathTool& tool) {
        Lanes lanes;
        for (const Object* lane : tool.Owner().Children())
            lanes[lane->name] = lane->Get<TrafficPath>()->waypoints;
        return lanes;
    }
};

TEST_F(LanesTest, LieSideBySideAlongTheLine) {
    struct Case {
        const char* what;
        float length;
        int lanes;
        float offset;
        Flow flow;
        Lanes expected;
    };
    const Case cases[] = {
        {"the last gap may be shorter", 12, 1, 0, Flow::OneWay,
            {{"Traffic", {{0, 0, 0}, {0, 0, 5}, {0, 0, 10}, {0, 0, 12}}}}},
        {"no point comes twice", 10, 1, 0, Flow::OneWay,
            {{"Traffic", {{0, 0, 0}, {0, 0, 5}, {0, 0, 10}}}}},
        {"traffic keeps left", 5, 3, 0, Flow::TwoWay,
            {{"TrafficLeft1", {{-4, 0, 0}, {-4, 0, 5}}}, {"Traffic", {{0, 0, 0}, {0, 0, 5}}},
                {"TrafficRight1", {{4, 0, 5}, {4, 0, 0}}}}},
        {"also if all lanes are shifted", 5, 2, 3, Flow::TwoWay,
            {{"TrafficLeft", {{1, 0, 0}, {1, 0, 5}}}, {"TrafficRight", {{5, 0, 5}, {5, 0, 0}}}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        auto& tool = World::ActiveScene().Add("MultiTraffic").Add<TrafficMultiPathTool>();
        tool.controlPoints = {{0, 0, 0}, {0, 0, c.length}};
        tool.laneCount = 4;  // until the designer changes his mind
        tool.RebuildAllLanes();
        tool.laneCount = c.lanes;
        tool.globalOffset = c.offset;
        tool.laneFlow = c.flow;
        tool.RebuildAllLanes();
        EXPECT_EQ(LanesOf(tool), c.expected);
    }
}

TEST_F(LanesTest, ToolsAndCamerasAreNumberedByName) {
    Object& road = World::ActiveScene().Add("Road");
    for (const char* name : {"MultiTraffic 1", "MultiTraffic 4", "MultiTraffic"})
        road.Add(name).Add<TrafficMultiPathTool>();
    Object& last = *road.Children().back();
    last.Get<TrafficMultiPathTool>()->EnsureAutoNumber();
    EXPECT_EQ(last.name, "MultiTraffic 5");

    const std::pair<const char*, int> cameras[] = {{"Cam 3", 3}, {"Cam 3 left", 3}, {"Cam", -1},
        {"Cam x", -1}, {"Cam  3", -1}, {"Cam -2", -2}};
    for (const auto& [name, number] : cameras)
        EXPECT_EQ(road.Add(name).Add<CinematicNode>().NodeIndex(), number) << name;
}

}  // namespace
