#include "bus_company/bodywork/CorvaSeatKit.h"

#include "engine/objects/World.h"

#include <gmock/gmock.h>

#include <set>

namespace {

using Kit = CorvaSeatKit;
using testing::ElementsAre;
using testing::FloatNear;

// All vertices of surfaces that take their picture from that cell.
std::vector<float3> Of(const Mesh& mesh, float4 cell) {
    std::vector<float3> places;
    const MeshData& data = mesh.Data();
    for (size_t i = 0; i < data.uvs.size(); i++) {
        const float2 at = (data.uvs[i] - float2(cell)) / float2(cell.z, cell.w);
        if (at.x >= 0 && at.y >= 0 && at.x < 1 && at.y < 1) places.push_back(data.positions[i]);
    }
    return places;
}

struct SeatKit : testing::Test {
    ~SeatKit() override {
        Kit::CurrentArches.reset();
        World::Clear();
    }
    Ref<Mesh> Build(const char* id, int seats, bool withFloor = false, float front = 3.95f,
        float back = -5.75f) {
        LayoutDef layout;
        layout.id = id;
        return Kit::BuildLayout(&layout, seats, false, false, 1.5f, front, back, placed, withFloor);
    }
    int placed = 0;
};

TEST_F(SeatKit, PlacesWhatIsOrdered) {
    struct Case {
        const char* layout;
        int seats;
        float widest;   // from the middle
        float lastRow;  // the cloth that lies farthest back
        float highest;
    };
    const Case cases[] = {
        {"eko32", 41, 1.145f, -2.98f, 2.88f},  // the last row holds a single one
        {"vip22", 28, 1.145f, -3.84f, 2.88f},
        {"sleeper21", 30, 1.145f, -5.66f, 3.46f},  // in two storeys
        {"unknown", 36, 1.145f, -3.49f, 2.88f},
        {"patas22", 0, 0, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.layout);
        const Ref<Mesh> mesh = Build(c.layout, c.seats);
        EXPECT_EQ(placed, c.seats);
        Bounds box;
        for (const float3& place : Of(*mesh, Kit::CFabric))
            box.Include(place);
        EXPECT_NEAR(box.high.x, c.widest, 0.01f);
        EXPECT_NEAR(box.low.z, c.lastRow, 0.03f);
        EXPECT_NEAR(box.high.y, c.highest, 0.03f);
    }
}

// Seen from the side, the frames under the floor end where a wheel begins.
TEST_F(SeatKit, LeavesTheWheelsFree) {
    Kit::CurrentArches = Kit::Wheels.at("Sasis_01_Medium_PerDaun").arches;
    std::set<float> rubber;
    for (const float3& place : Of(*Build("eks22", 0, true), Kit::CRubber)) {
        if (place.x < -1.22f) rubber.insert(place.z);
    }
    std::vector<float> edges;
    for (float z : rubber) {
        if (edges.empty() || z - edges.back() > 0.1f) edges.push_back(z);
    }
    constexpr float Half = 0.015f;
    EXPECT_THAT(edges, ElementsAre(FloatNear(-3.85f - Half, 0.01f), FloatNear(-2.52f - Half, 0.01f),
                           FloatNear(2.19f - Half, 0.01f), FloatNear(3.53f - Half, 0.01f)));
}

// Each choice shows, and the same one always looks the same.
TEST_F(SeatKit, ClothLooksAsChosen) {
    std::set<std::vector<uint32_t>> cloths;
    for (const char* material : {"fabric", "velvet", "leather", "perforated"})
        cloths.insert(Kit::Atlas(material, "plain", {0.5f, 0.1f, 0.1f}).pixels);
    for (const char* motif : {"stripe", "check", "logo", "wave", "diamond", "dots", "chevron",
             "pinstripe", "twotone", "batik", "quilted"})
        cloths.insert(Kit::Atlas("fabric", motif, {0.5f, 0.1f, 0.1f}).pixels);
    EXPECT_EQ(cloths.size(), 15);
    EXPECT_TRUE(cloths.contains(Kit::Atlas("fabric", "batik", {0.5f, 0.1f, 0.1f}).pixels));
}

}  // namespace
