#include "tools/builders/TerrainTool.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

namespace {

using TerrainToolTest = TestScene;

TEST_F(TerrainToolTest, CoversItsWidthWithWholeSquares) {
    struct Case {
        const char* what;
        float width;
        size_t corners;
        float reaches;
    };
    const Case cases[] = {
        {"40 by 10", 1000, 1600, 1000},
        {"what is begun is a whole square", 1010, 1640, 1025},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        auto& tool = World::ActiveScene().Add("Tool").Add<TerrainTool>();
        tool.TerrainWidth = c.width;
        tool.Generate();
        tool.Generate();  // in place of the first one
        EXPECT_EQ(tool.Owner().Children().size(), 2u);
        EXPECT_EQ(tool.grassMesh->VertexCount(), c.corners);
        EXPECT_EQ(tool.grassMesh->Box().low, float3(0, 0, -125));
        EXPECT_EQ(tool.grassMesh->Box().high, float3(c.reaches, 0, 125));
    }
}

TEST_F(TerrainToolTest, WhoLeavesTheBankStandsInTheRiver) {
    auto& tool = World::ActiveScene().Add("Tool").Add<TerrainTool>();
    tool.EnableRiver = true;
    tool.EnableBackgroundRight = true;
    tool.BackgroundMaterial = Material::Make("solid");
    tool.Generate();
    const std::pair<float, float> heights[] = {{440, 0}, {462.5f, -1.5f}, {480, -3}, {540, -1.2f}};
    for (const auto& [x, height] : heights) {
        const auto ground = Physics::Ray({x, 5, 3}, {0, -1, 0}, 20);
        ASSERT_TRUE(ground);
        EXPECT_NEAR(ground->point.y, height, 0.01f) << x;
    }
    const MeshData& wall = tool.backgroundParent->Child("BackgroundRight")
                               ->Get<MeshRenderer>()
                               ->GetMesh()
                               ->Data();
    EXPECT_EQ(wall.positions.size(), 22u);
    EXPECT_EQ(wall.Triangles(), 20u);
    EXPECT_EQ(wall.uvs.back(), float2(5, 1));
    EXPECT_LT(wall.normals[0].x, 0) << "seen from within";
}

}  // namespace
