#include "content/shapes/Shape.h"

#include "content/shapes/Line.h"
#include "content/shapes/Shade.h"
#include "engine/base/TestWorld.h"

namespace {

// What a closed shape encloses. Faces that look inwards take away from it.
float Volume(const MeshData& mesh) {
    float volume = 0;
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const float3 a = mesh.positions[mesh.indices[i]], b = mesh.positions[mesh.indices[i + 1]],
                     c = mesh.positions[mesh.indices[i + 2]];
        volume += glm::dot(a, glm::cross(b, c)) / 6;
    }
    return volume;
}

TEST(Shape, OperationsMakeClosedThingsThatFaceOutwards) {
    struct Case {
        const char* what;
        void (*make)(Shape& shape);
        float volume, error;
    };
    const Case cases[] = {
        {"a box loses little to its bevels",
            [](Shape& shape) {
                shape.Box({1, 2, 3}, {1, 2, 3});
            },
            6, 0.02f},
        {"a turned drum",
            [](Shape& shape) {
                shape.Lathe({{0, 0}, {1, 0}, {1, 0}, {1, 2}, {1, 2}, {0, 2}}, 32);
            },
            6.28f, 0.05f},
        {"a ball",
            [](Shape& shape) {
                shape.Ball({0, 5, 0}, {1, 1, 2}, 32);
            },
            8.38f, 0.2f},
        {"a limb",
            [](Shape& shape) {
                shape.Limb({0, 0, 0}, {0, 0, 2}, 1, 1, 32, 8);
            },
            10.47f, 0.2f},
        {"a body over rings",
            [](Shape& shape) {
                shape.Loft({{0, 0, 0}, {0, 1, 1}, {2, 1, 1}, {2, 0, 0}}, 32);
            },
            6.0f, 0.5f},
        {"a box in a mirror",
            [](Shape& shape) {
                shape.at = glm::scale(mat4(1), float3(-1, 1, 1));
                shape.Box({1, 0, 0}, {1, 1, 1});
            },
            1, 0.02f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Shape shape;
        c.make(shape);
        EXPECT_NEAR(Volume(shape.mesh), c.volume, c.error);
    }
}

TEST(Line, NeverSwingsBeyondItsPoints) {
    const Line line{{0, 1}, {1, 1}, {1.1f, 3}, {4, 3}, {5, 2}};
    for (float x = -1; x < 6; x += 0.05f) {
        EXPECT_GE(line(x), 1);
        EXPECT_LE(line(x), 3);
    }
    EXPECT_EQ(line(-1), 1);
    EXPECT_EQ(line(6), 2);
}

class ShadeTest : public TestWorld {
protected:
    // A floor of which only the last two corners lie at the wall.
    ShadeTest() {
        wall.Quad({-9, 0, 0}, {9, 0, 0}, {9, 9, 0}, {-9, 9, 0});
        floor.Quad({-1, 0, 9}, {1, 0, 9}, {1, 0, 0.1f}, {-1, 0, 0.1f});
        shade.Add(wall.mesh);
    }
    std::vector<uint32_t> Bake() {
        std::vector<MeshData> meshes{floor.mesh};
        shade.BakeOnce("floor", meshes, {});
        std::vector<uint32_t> shades;
        for (uint32_t colour : meshes[0].colours)
            shades.push_back(colour >> 24);
        return shades;
    }
    Shape wall, floor;
    Shade shade;
};

TEST_F(ShadeTest, CornersAreDarker) {
    const std::vector<uint32_t> shades = Bake();
    EXPECT_EQ(shades[0], 255u);
    EXPECT_LT(shades[2], 200u);
}

TEST_F(ShadeTest, IsKeptUntilTheShapesChange) {
    const std::vector<uint32_t> baked = Bake();
    const std::string path = Files::InData("shade_floor");
    std::string kept;
    ASSERT_TRUE(Files::Read(path, kept));
    kept.back() = 7;
    Files::Write(path, kept);
    EXPECT_EQ(Bake().back(), 7u);

    Files::Write(path, "half a fi");
    EXPECT_EQ(Bake(), baked);

    shade.Add(floor.mesh);
    Files::Write(path, kept);
    EXPECT_EQ(Bake(), baked);
}

}  // namespace
