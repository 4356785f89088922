#include "tools/builders/RoadTool.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

#include <gmock/gmock.h>

namespace {

class RoadToolTest : public TestScene {
protected:
    static RoadTool& AddRoad(const std::vector<float3>& nodes) {
        Object& place = World::ActiveScene().Add("Place");
        auto& road = place.Add("Road").Add<RoadTool>();
        for (const float3 node : nodes) {
            Object& object = place.Add("Peg");
            object.SetPosition(node);
            road.controlPoints.push_back(object);
        }
        return road;
    }
    static const MeshData& MeshOf(const char* name) {
        return FindObject(std::string("Place/Mesh/") + name)
            ->Get<MeshRenderer>()
            ->GetMesh()
            ->Data();
    }
};

TEST_F(RoadToolTest, DrawsItsLineThroughTheNodes) {
    struct Case {
        const char* what;
        std::vector<float3> nodes;
        size_t points;
        float3 end;
    };
    const Case cases[] = {
        {"a point every 2 m, and the last node", {{0, 0, 0}, {0, 0, 9}}, 6, {0, 0, 9}},
        {"a short one keeps its slope", {{0, 0, 0}, {0, 1, 1}}, 2, {0, 1, 1}},
        {"no truck climbs 20 m in 100", {{0, 0, 0}, {0, 20, 100}}, 52, {0, 8.749f, 100}},
        {"one node is no road", {{0, 0, 0}}, 0, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const std::vector<float3>& line = AddRoad(c.nodes).GetSampledCenterLine();
        ASSERT_EQ(line.size(), c.points);
        if (!line.empty()) EXPECT_LT(glm::distance(line.back(), c.end), 0.01f);
    }
}

TEST_F(RoadToolTest, BuildsTheRoadWithAllThatOneSeesFromIt) {
    RoadTool& road = AddRoad({{0, 0, 0}, {0, 0, 50}});
    road.GenerateRoad();
    EXPECT_FLOAT_EQ(road.roadLength, 50);
    // Both ends are level for 30 m, so all of this short one is.
    EXPECT_EQ(road.terrainOuterLeft[13], float3(-205.5f, 0, 26));
    EXPECT_EQ(road.terrainBgOuterRight[13], float3(213.5f, 0, 26));
    EXPECT_EQ(MeshOf("TerrainMesh").positions.size(), 26u * 8);

    const auto layerAt = [](float x) {
        const auto hit = Physics::Ray({x, 5, 26}, {0, -1, 0}, 10);
        return std::pair(hit->object->Layer(), std::round(hit->point.y * 100));
    };
    EXPECT_EQ(layerAt(4.9f), std::pair(int(Layers::Road), 20.0f));
    EXPECT_EQ(layerAt(-5.25f), std::pair(int(Layers::Terrain), 10.0f)) << "the shoulder";
    EXPECT_EQ(layerAt(-150), std::pair(int(Layers::Terrain), 0.0f));
    const auto wall = Physics::Ray({0, 3, 26}, {-1, 0, 0}, 300);
    ASSERT_TRUE(wall);
    EXPECT_EQ(wall->object->name, "BackgroundLeft");

    road.backgroundPadWidth = 0.001f;
    road.GenerateRoad();
    EXPECT_EQ(MeshOf("TerrainMesh").positions.size(), 26u * 6);
    EXPECT_EQ(road.terrainBgOuterLeft, road.terrainOuterLeft);

    road.ClearMesh();
    road.ReloadNodesFromFolderTarget(true);
    EXPECT_TRUE(road.controlPoints.empty()) << "its nodes went as well";
    EXPECT_TRUE(FindObject("Place/Mesh")->Children().empty());
}

}  // namespace
