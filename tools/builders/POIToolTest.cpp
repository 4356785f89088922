#include "tools/builders/POITool.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/TestScene.h"
#include "tools/builders/Triangulate.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class POIToolTest : public TestScene {
protected:
    POIToolTest() {
        AddTemplate("Fence", [](Object& piece) {  // 2 m along z
            piece.Add<MeshRenderer>(Mesh::Make({.positions = {{0, 0, -1}, {0, 1, -1}, {0, 0, 1}},
                                        .indices = {0, 1, 2}}),
                nullptr);
        });
        tool = World::ActiveScene().Add("Areas").Add<POITool>();
        tool->fenceTemplate = "Fence";
        tool->currentPOI = tool->GetOrCreateCategoryFolder().Add("POI_0");
    }
    Ref<POITool> tool;
};

TEST_F(POIToolTest, FillsAnOutlineWithTrianglesThatFaceUp) {
    struct Case {
        const char* what;
        std::vector<float2> outline;
        size_t triangles;
    };
    const Case cases[] = {
        {"a square, clockwise", {{0, 0}, {0, 9}, {9, 9}, {9, 0}}, 2},
        {"the same the other way round", {{9, 0}, {9, 9}, {0, 9}, {0, 0}}, 2},
        {"an L", {{0, 0}, {0, 9}, {4, 9}, {4, 4}, {9, 4}, {9, 0}}, 4},
        {"three points", {{0, 0}, {0, 9}, {9, 9}}, 1},
        {"a line", {{0, 0}, {0, 3}, {0, 6}, {0, 9}}, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const std::vector<uint32_t> corners = Triangulate(c.outline);
        ASSERT_EQ(corners.size(), 3 * c.triangles);
        for (size_t i = 0; i < corners.size(); i += 3) {
            const float2 a = c.outline[corners[i]], b = c.outline[corners[i + 1]],
                         d = c.outline[corners[i + 2]];
            EXPECT_LT((b.x - a.x) * (d.y - a.y) - (b.y - a.y) * (d.x - a.x), 0);
        }
    }
}

TEST_F(POIToolTest, FencesAllEdgesButTheGates) {
    tool->controlPoints = {{0, 0, 0}, {0, 0, 5}, {4, 0, 5}, {4, 0, 0}};
    tool->gateEdges = {{3, 2}, {0, 3}};
    Object& fence = *tool->EnsurePOIChildren()->Child("Fence");
    tool->GenerateFence(fence);
    std::vector<std::string> names;
    std::vector<float3> places;
    for (const Object* piece : fence.Child("Pieces")->Children()) {
        names.push_back(piece->name);
        places.push_back(piece->Position());
    }
    EXPECT_THAT(names,
        ElementsAre("Fence_0_1_0", "Fence_0_1_1", "Fence_0_1_2", "Fence_1_2_0", "Fence_1_2_1"));
    EXPECT_THAT(places, ElementsAre(float3(0, 0, 1), float3(0, 0, 3), float3(0, 0, 4.5f),
                            float3(1, 0, 5), float3(3, 0, 5)));
    EXPECT_FLOAT_EQ(fence.Child("Pieces/Fence_0_1_2")->Scale().z, 0.5f);
    tool->CombineFence(fence);
    EXPECT_EQ(fence.Get<MeshRenderer>()->GetMesh()->Data().Triangles(), 5u);

    tool->CenterPivot();
    EXPECT_EQ(tool->currentPOI->Position(), float3(4, 0, 2.5f)) << "into the gate";
    EXPECT_EQ(tool->currentPOI->ToWorld(tool->controlPoints[1]), float3(0, 0, 5));
}

TEST_F(POIToolTest, CountsThePlotsOfAScene) {
    Object& folder = tool->GetOrCreateCategoryFolder();
    for (const char* name : {"Lights", "POI_3", "POI_1", "POI_x"})
        folder.Add(name);
    EXPECT_EQ(tool->FindFirstFreeIndex(), 2);
    EXPECT_EQ(tool->FindContainerWithMaxIndex()->name, "POI_3");
    tool->SortContainersByIndex();
    std::vector<std::string> names;
    for (const Object* plot : folder.Children())
        names.push_back(plot->name);
    EXPECT_THAT(names, ElementsAre("POI_0", "POI_1", "POI_3", "Lights", "POI_x"));
}

}  // namespace
