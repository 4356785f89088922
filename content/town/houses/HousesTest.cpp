#include "content/town/houses/Houses.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"

#include <gmock/gmock.h>

namespace {

// How far a box's corners lie apart along an axis, seen from above.
struct Footprint {
    float2 middle, across, along;  // halves

    bool ApartAlong(float2 axis, const Footprint& other) const {
        const auto half = [axis](const Footprint& each) {
            return std::abs(glm::dot(each.across, axis)) + std::abs(glm::dot(each.along, axis));
        };
        return std::abs(glm::dot(middle - other.middle, axis)) > half(*this) + half(other);
    }
    bool Touches(const Footprint& other) const {
        for (const float2 axis : {across, along, other.across, other.along}) {
            const float2 unit = axis / glm::length(axis);
            if (ApartAlong(unit, other)) return false;
        }
        return true;
    }
};

Footprint FootprintOf(const Block::Solid& solid) {
    const auto flat = [&](int column, float half) {
        return float2(solid.pose[column].x, solid.pose[column].z) * half;
    };
    return {
        {solid.pose[3].x, solid.pose[3].z}, flat(0, solid.size.x / 2), flat(2, solid.size.z / 2)};
}

Footprint TruckAt(const Premises& premises) {
    const float turn = glm::radians(premises.heading);
    const float2 ahead{std::sin(turn), std::cos(turn)}, right{ahead.y, -ahead.x};
    return {{premises.bay.x, premises.bay.z}, right * 1.5f, ahead * 6.0f};
}

// Along the street before the door: in on one side, out on the other.
Footprint WayThrough(const Premises& premises) {
    const float half = std::min(premises.plot.x / 2 - 1.6f, 10.0f);
    return {{0, -0.7f}, {half, 0}, {0, 0.7f}};
}

TEST(Houses, KeepTheBayFreeForATruck) {
    for (const Premises& premises : AllPremises()) {
        SCOPED_TRACE(premises.kind);
        Block block;
        premises.add(block, 3);
        for (const Block::Solid& solid : block.solids) {
            const float3 at(solid.pose[3]);
            EXPECT_FALSE(FootprintOf(solid).Touches(TruckAt(premises)) ||
                         FootprintOf(solid).Touches(WayThrough(premises)))
                << "something stands at " << at.x << ", " << at.z;
            EXPECT_LE(std::abs(at.x), premises.plot.x / 2 + 0.1f);
            EXPECT_THAT(at.z, testing::AllOf(testing::Ge(-premises.plot.y), testing::Le(0.1f)));
        }
    }
}

TEST(Houses, StayCheapAndKeepTheirNames) {
    constexpr size_t MostNear = 8000, MostInMarket = 14'000, MostFar = 500;
    for (const Premises& premises : AllPremises()) {
        for (const bool near : {true, false}) {
            SCOPED_TRACE(std::string(premises.kind) + (near ? ", near" : ", far"));
            Block block;
            block.near = near;
            premises.add(block, 3);
            size_t triangles = 0;
            for (const Shape* shape : {&block.walls, &block.ground, &block.leaves, &block.signs})
                triangles += shape->mesh.Triangles();
            EXPECT_LE(triangles, !near                       ? MostFar
                                 : premises.kind == "market" ? MostInMarket
                                                             : MostNear);
            EXPECT_GT(block.signs.mesh.Triangles(), 0u);
        }
    }
}

TEST(Houses, KeepTheirBoardsAndPostersAsOneComesNear) {
    for (uint32_t seed = 0; seed < 20; ++seed) {
        SCOPED_TRACE(seed);
        Block near, far;
        far.near = false;
        for (Block* each : {&near, &far})
            AddShophouses(*each, 9 + float(seed), seed);
        EXPECT_EQ(near.signs.mesh.uvs, far.signs.mesh.uvs);
    }
}

class Roofs : public TestScene {};

// Else the eye of who drives stands behind one and sees nothing but tiles.
TEST_F(Roofs, AreInTheWayOfAnEyeWhateverTheHouse) {
    constexpr float Low = 3, Deep = 2.2f, Thick = 1, Sky = 40;  // shades over windows are less
    std::map<std::string, std::function<void(Block&)>> houses{
        {"home", [](Block& block) { AddHome(block, 3); }},
        {"kampung", [](Block& block) { AddKampungHome(block, 3); }},
        {"warung", [](Block& block) { AddWarung(block, 3); }},
        {"shophouses", [](Block& block) { AddShophouses(block, 40, 3); }}};
    for (const Premises& premises : AllPremises())
        houses[std::string(premises.kind)] = [&premises](Block& block) { premises.add(block, 3); };
    for (const auto& [kind, add] : houses) {
        SCOPED_TRACE(kind);
        Block block;
        add(block);
        Object& house = World::ActiveScene().Add(kind);
        for (const Block::Solid& solid : block.solids) {
            Object& wall = house.Add("Wall");
            wall.SetPose(float3(solid.pose[3]), quat(solid.pose));
            wall.Add<BoxCollider>().size = solid.size;
        }
        const MeshData &roofs = block.roofs.mesh, &seen = block.walls.mesh;
        if (!roofs.indices.empty())
            house.Add("Roofs").Add<MeshCollider>(roofs.positions, roofs.indices).onlyHides = true;
        for (size_t i = 0; i < seen.indices.size(); i += 3) {
            const auto corner = [&](size_t at) { return seen.positions[seen.indices[i + at]]; };
            const float3 middle = (corner(0) + corner(1) + corner(2)) / 3.0f,
                         across = glm::cross(corner(1) - corner(0), corner(2) - corner(0));
            const float longest = std::max({glm::distance(corner(0), corner(1)),
                glm::distance(corner(1), corner(2)), glm::distance(corner(2), corner(0))});
            if (middle.y < Low || std::abs(across.y) < Deep * longest) continue;
            const auto hit = Physics::Ray(
                middle + float3(0, Sky, 0), {0, -1, 0}, Sky + Thick, {.sight = true});
            EXPECT_TRUE(hit) << "at " << middle.x << ", " << middle.y << ", " << middle.z;
        }
        house.DestroyNow();
    }
}

}  // namespace
