#include "engine/drawing/Mesh.h"

#include "engine/objects/TestScene.h"

#include <glm/gtc/matrix_transform.hpp>

namespace {

// Clockwise seen from where its normal points to, which is what makes a triangle visible.
bool FacesItsNormals(const MeshData& mesh) {
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const uint32_t *corner = &mesh.indices[i], a = corner[0], b = corner[1], c = corner[2];
        const float3 side = mesh.positions[b] - mesh.positions[a];
        if (glm::dot(glm::cross(side, mesh.positions[c] - mesh.positions[a]), mesh.normals[a]) <=
            0) {
            return false;
        }
    }
    return true;
}

}  // namespace

TEST(Mesh, StaysVisibleWhenMirrored) {
    const MeshData& box = UnitBox()->Data();
    EXPECT_TRUE(FacesItsNormals(box));
    EXPECT_TRUE(FacesItsNormals(UnitQuad()->Data()));

    MeshData merged;
    merged.Append(box, glm::translate(mat4(1), {5, 0, 0}));
    merged.Append(box, glm::scale(mat4(1), {-2, 1, 1}));
    EXPECT_TRUE(FacesItsNormals(merged));
    EXPECT_EQ(merged.Triangles(), 24u);
    EXPECT_EQ(BoundsOf(merged).low, float3(-1, -0.5f, -0.5f));
    EXPECT_EQ(BoundsOf(merged).high, float3(5.5f, 0.5f, 0.5f));
}

TEST(Mesh, BoundsHoldTheTurnedBox) {
    const Bounds turned = Bounds{{-1, 0, -1}, {1, 2, 1}}.MovedBy(glm::mat4_cast(Euler(0, 45)));
    EXPECT_NEAR(turned.high.x, std::sqrt(2.0f), 1e-5f);
    EXPECT_NEAR(turned.high.y, 2, 1e-5f);
}

TEST(Mesh, IsMadeOnceForAllScenesThatNeedIt) {
    int made = 0;
    const auto load = [&] {
        MeshAsset("Test shelter", [&] { return ++made, MeshData{}; }).make()();
    };
    load();
    const Ref<Mesh> first = Mesh::Named("Test shelter");
    load();
    EXPECT_EQ(made, 1);
    EXPECT_EQ(Mesh::Named("Test shelter"), first);

    first->Destroy();
    EXPECT_FALSE(Mesh::Named("Test shelter"));
}
