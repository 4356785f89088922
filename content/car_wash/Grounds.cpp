#include "content/buildings/Yard.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Pieces.h"
#include "content/grounds/Wear.h"
#include "content/shapes/Palette.h"

#include <initializer_list>

namespace {

using namespace layout;

constexpr float PathHeight = 0.1f;
constexpr uint32_t Tile = 0x8F979A, Grout = 0x7F878A;

constexpr Area Paths[] = {
    {-62, Kerb + 0.2f, In.west, -55.6f},  // along the road
    {In.east, Kerb + 0.2f, HandWashIn.west, -58.6f},
    {HandWashIn.east, Kerb + 0.2f, Out.west, -58.6f}, {Out.east, Kerb + 0.2f, 62, -58.6f},
    {-26.4f, -20.4f, -9.6f, 9.5f},  // lounge and café
    {-1.5f, -20.4f, 1.5f, 16.4f},   // between the bays
    {10.5f, -20.4f, 13.5f, 16.4f}, {0.8f, -58.6f, 3.2f, HandWashFront.south},
    {0.8f, HandWashFront.north, 3.2f, -43},              // the garden
    {0.8f, -33.6f, 3.2f, -27.6f}, {-24, 24.6f, 30, 27},  // before the shops
};

std::vector<Area> Lanes() {
    std::vector<Area> lanes{
        In, Front, Behind, Out, Vacuums, HandWashIn, HandWashFront, HandWashOut};
    for (float x : BayX) {
        lanes.push_back({x - Half, Front.north, x + Half, BayFrom});
        lanes.push_back({x - Half, BayTo, x + Half, Behind.south});
    }
    return lanes;
}

// Flush with the asphalt, so that light draws where it ends.
void AddEdges(Shape& shape, const Area& path) {
    shape.look = {0xB3AEA3, 0.9f, 1};
    const float3 corners[] = {{path.west, 0, path.south}, {path.west, 0, path.north},
        {path.east, 0, path.north}, {path.east, 0, path.south}};
    for (int i = 0; i < 4; ++i) {
        const float3 from = corners[i], to = corners[(i + 1) % 4];
        const auto along = shape.Move(Along(from, to));
        const float length = glm::distance(from, to), top = PathHeight + 0.01f;
        shape.Quad({-0.1f, top, 0}, {-0.1f, top, length}, {0.1f, top, length}, {0.1f, top, 0});
        shape.Quad({-0.1f, 0, length}, {-0.1f, top, length}, {-0.1f, top, 0}, {-0.1f, 0, 0});
    }
}

}  // namespace

MeshData MakeWashGround() {
    Shape shape;
    AddTyreTracks(shape, {-30, Kerb}, {-30, -29}, palette::Asphalt);
    AddTyreTracks(shape, {-25, -24}, {14, -24}, palette::Asphalt);
    AddTyreTracks(shape, {-1, 20}, {29, 20}, palette::Asphalt);
    AddTyreTracks(shape, {34, 15}, {34, Kerb}, palette::Asphalt);
    for (float x : BayX) {
        AddTyreTracks(shape, {x, -19.5f}, {x, BayFrom}, palette::Asphalt);
        AddTyreTracks(shape, {x, BayTo}, {x, 15}, palette::Asphalt);
    }
    AddRepair(shape, {-29, -44}, {1.8f, 2.6f}, 3);
    AddSealedCrack(shape, {-10, -26.6f}, 90, 9, 4);
    AddSealedCrack(shape, {32, -34}, 0, 8, 12);
    AddRepair(shape, {33, -8}, {2.2f, 1.6f}, 90);
    for (const Area& lane : Lanes())
        AddGround(shape, lane, 0, 1.4f, PlainAsphalt);
    // What lies below comes last: where it is covered it then costs nothing.
    AddGround(shape, Plot, -0.04f, 2.4f, Lawn);
    return std::move(shape.mesh);
}

MeshData MakeWashPaths() {
    Shape shape;
    for (const Area& path : Paths) {
        AddEdges(shape, path);
        AddGround(shape, path, PathHeight, 1.4f, PavingStones);
    }
    return std::move(shape.mesh);
}

MeshData MakeWashMarks() {
    Shape shape;
    const auto arrow = [&](float x, float z, float heading) {
        const auto at = shape.Move(Shifted({x, 0, z}) * Turned(heading, {0, 1, 0}));
        AddArrow(shape);
    };
    arrow(-30, -52, 0);
    arrow(-18, -24, 90);
    arrow(11, 20, 90);
    arrow(34, 2, 180);
    arrow(34, -40, 180);
    for (float x : BayX) {
        arrow(x, 11.5f, 0);
        // Who waits for the bay stops here.
        AddStripe(shape, {x - 2.7f, 0, -9.6f}, {x + 2.7f, 0, -9.6f}, 0.3f, palette::RoadWhite);
        for (int side : {-1, 1}) {
            AddStripe(shape, {x + side * 2.7f, 0, -18}, {x + side * 2.7f, 0, -9.6f}, 0.13f,
                palette::RoadYellow);
        }
    }
    // The line before the dispatcher, and the edge of the road.
    AddStripe(shape, {-32.8f, 0, -30.4f}, {-27.2f, 0, -30.4f}, 0.3f, palette::RoadWhite);
    for (float x : {32.0f, 33.2f, 34.4f, 35.6f})
        AddStripe(shape, {x, 0, -58}, {x + 0.7f, 0, -58}, 0.35f, palette::RoadWhite);
    for (int i = 0; i <= 6; ++i) {
        const float z = Vacuums.south + 1.2f + 4.5f * float(i);
        AddStripe(shape, {25.2f, 0, z}, {30.2f, 0, z}, 0.12f, palette::RoadWhite);
    }
    return std::move(shape.mesh);
}

// Tiles with a gutter in the middle and a rail at each side.
MeshData MakeBayFloor() {
    Shape shape;
    constexpr float HalfLength = BayLength / 2, Height = 0.02f;
    AddGround(shape, {-BayPosts, -HalfLength - 0.6f, BayPosts, HalfLength + 0.6f}, 0, 0.85f,
        [](float2 place) {
            // Water stands where cars do, and runs off beside the rails.
            const float slopes = std::abs(place.x) < 3.4f ? 0 : 1;
            return Look{Varied(Tile, 0.12f * (Patches(place, 2) - 0.5f)), 0.5f, slopes};
        });
    shape.look = {Grout, 0.5f, 1};
    const auto strip = [&](float x, float width, uint32_t colour, float height) {
        shape.look = {colour, 0.4f, 1};
        shape.Quad({x - width, height, -HalfLength}, {x - width, height, HalfLength},
            {x + width, height, HalfLength}, {x + width, height, -HalfLength});
    };
    strip(0, 0.16f, 0x2C3138, Height);
    for (int side : {-1, 1}) {
        strip(side * 2.32f, 0.16f, 0x5A6166, Height);
        strip(side * 2.32f, 0.05f, 0xC9CCD0, Height + 0.015f);
    }
    return std::move(shape.mesh);
}
