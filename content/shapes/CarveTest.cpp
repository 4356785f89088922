#include "content/shapes/Carve.h"

#include "content/shapes/Shape.h"

#include <gtest/gtest.h>

namespace {

float Area(const MeshData& mesh) {
    float area = 0;
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const float3 a = mesh.positions[mesh.indices[i]], b = mesh.positions[mesh.indices[i + 1]],
                     c = mesh.positions[mesh.indices[i + 2]];
        area += glm::length(glm::cross(b - a, c - a)) / 2;
    }
    return area;
}

TEST(Carve, TakesWhatLiesWithinAndLeavesAllElse) {
    Shape sheet;
    sheet.Quad({0, 0, 0}, {0, 4, 0}, {4, 4, 0}, {4, 0, 0});
    // A door that leans: between x = 1 and a line from (3, 1) to (2, 3), and between two heights.
    const float3 lean = Unit(float3(2, 1, 0));
    const Plane door[] = {{{-1, 0, 0}, -1}, {{0, -1, 0}, -1}, {{0, 1, 0}, 3},
        {lean, glm::dot(lean, float3(3, 1, 0))}};
    const MeshData taken = Carve(sheet.mesh, door);
    EXPECT_NEAR(Area(taken), 3, 1e-4f);
    EXPECT_NEAR(Area(sheet.mesh), 13, 1e-4f);
    for (size_t i = 0; i < taken.positions.size(); ++i) {
        for (const Plane& plane : door)
            EXPECT_LT(glm::dot(taken.positions[i], plane.normal), plane.distance + 1e-4f);
        EXPECT_NEAR(taken.uvs[i].x, taken.positions[i].y / 4, 1e-4f) << "the picture has moved";
    }
}

}  // namespace
