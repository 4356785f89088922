#include "engine/drawing/Mesh.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"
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

namespace {

MeshData Boxes(int count, const char* name) {
    MeshData boxes{.name = name};
    for (int i = 0; i < count; ++i)
        boxes.Append(UnitBox()->Data());
    return boxes;
}

// A yard whose fence only High knows, and an office that has nothing to do with it.
class Details : public TestScene {
protected:
    Details() {
        Quality::SetLevel(0);
        Scenes::SetTable({{"Yard", "Yard",
                              [](Scene& scene) {
                                  scene.Add("Hall").Add<MeshRenderer>(
                                      Mesh::Named("Hall"), Ref<Material>());
                              },
                              [] {
                                  return std::vector{MeshesAsset("Yard", [] {
                                      const bool plain = Quality::Now().plain;
                                      std::vector made{Boxes(plain ? 1 : 3, "Hall")};
                                      if (!plain) made.push_back(Boxes(1, "Fence"));
                                      return made;
                                  })};
                              }},
            {"Office", "Office", [](Scene&) {}}});
        Scenes::LoadNow("Yard");
    }
    ~Details() override { Quality::SetLevel(1); }

    static size_t Shown() {
        const Ref<Mesh> hall = FindOne<MeshRenderer>()->GetMesh();
        return hall ? hall->Data().Triangles() / 12 : 0;
    }
    static bool PassUntilShown(size_t boxes) {
        for (int frame = 0; frame < 100'000 && Shown() != boxes; ++frame)
            World::Step();
        return Shown() == boxes;
    }
};

TEST_F(Details, FollowTheLevelInTheSceneThatStands) {
    const Ref<Mesh> hall = Mesh::Named("Hall");
    for (int change = 0; change < 11; ++change) {
        const bool high = change % 2 == 0;
        Quality::SetLevel(high ? 2 : 0);
        if (change % 3 == 0) World::Step();  // the next change comes while they are being made
        if (change % 3 == 1) continue;
        ASSERT_TRUE(PassUntilShown(high ? 3 : 1)) << change;
        EXPECT_EQ(bool(Mesh::Named("Fence")), high);
        EXPECT_EQ(Mesh::Named("Hall"), hall) << "whoever else shows it follows as well";
    }
}

TEST_F(Details, OfAnotherLevelGoWithTheirScene) {
    Scenes::LoadNow("Office");
    EXPECT_TRUE(Mesh::Named("Hall")) << "for the way back";
    Quality::SetLevel(2);
    Scenes::LoadNow("Office");
    EXPECT_FALSE(Mesh::Named("Hall"));
    Scenes::LoadNow("Yard");
    EXPECT_EQ(Shown(), 3u);
}

}  // namespace
