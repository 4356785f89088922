/*
 * Lays the flat parts of a branch and of a rest stop, and the ground, water, edges and plants that
 * go with them. Most of it is made of rectangles given as west, south, east and north and stacked
 * by small steps in height: the plot at -0.04, asphalt at 0, paving just above. The higher layer
 * hides the lower, so a plot runs on underneath and needs no holes. The functions fill separate
 * meshes that fit together only through their coordinates, so a moved edge has to be moved in its
 * neighbours too.
 */
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/sites/SitePieces.h"
#include "content/grounds/Beds.h"
#include "content/grounds/Floors.h"
#include "content/grounds/Wear.h"
#include "engine/base/Random.h"

#include <span>

namespace {

constexpr float RoadEdge = -43.9f, ShoreLine = 76;

constexpr Area BranchPlot{-52, -43.5f, 61, 38};
// The drives run on to z -47, past the plot's edge at -43.5, so that they reach the road.
constexpr Area BranchAsphalt[] = {
    {-41, -3.5f, 48.5f, 36},                                // both rows, and the aisle between them
    {-50, 9.5f, -41, 22.5f},                                // and its two ends
    {48.5f, 9.5f, 60, 22.5f}, {-49.2f, -47, -40.8f, 9.5f},  // in from the road
    {50.8f, -47, 59.2f, 9.5f},                              // and out
};
constexpr Area RestPlot{-46, -43.5f, 46, 38};
constexpr Area RestAsphalt[] = {{-26, -26, 5.7f, 36}, {-25, -47, -9, -26}};
constexpr Area Plaza{5.7f, -26, 39, 30};

void AddAsphalt(Shape& shape, std::span<const Area> paved, uint32_t seed) {
    SeededRandom random(seed);
    for (const Area& area : paved) {
        // Only areas of more than 9 both ways get repairs, which leaves over 3 to draw from once
        // both margins of 3 are taken off. The yard of 89.5 by 39.5 gives 3535 / 450 = 7.9 and so
        // eight repairs.
        if (std::min(area.Width(), area.Depth()) > 9) {
            for (int i = 0; i < area.Width() * area.Depth() / 450; ++i) {
                const float2 place{random.Float(area.west + 3, area.east - 3),
                    random.Float(area.south + 3, area.north - 3)};
                AddRepair(shape, place, {random.Float(1.2f, 2.6f), random.Float(1.5f, 4)}, 0);
            }
        }
        AddGround(shape, area, 0, 2.4f, PlainAsphalt);
    }
}

// Joins each corner to the next, so six corners give five tracks. It needs at least one corner, as
// `to` starts one past the first.
void AddWay(Shape& shape, std::initializer_list<float2> corners) {
    for (auto from = corners.begin(), to = from + 1; to != corners.end(); from = to++)
        AddTyreTracks(shape, *from, *to, palette::Asphalt);
}

// Heading 0 points along +z, away from the road, and 90 along +x.
void AddArrowAt(Shape& shape, float x, float z, float heading) {
    const auto at = shape.Move(Shifted({x, 0, z}) * Turned(heading, {0, 1, 0}));
    AddArrow(shape);
}

// A bay, which widens where the houses along the roads end. The road to the east goes on between.
void AddSea(Shape& shape, float shore) {
    constexpr float LastHouse = 232, East = 640;
    // No water is laid between z -55 and RoadEdge, which keeps the road's strip free.
    for (const Area& water : {Area{shore, RoadEdge, East, 60}, Area{LastHouse, 60, East, 420},
             Area{LastHouse, -420, East, -55}}) {
        AddGround(shape, water, 0.06f, 24, [](float2) { return Look{0x3F7284, 0.05f, 1}; });
    }
}

}  // namespace

MeshData MakeBranchGround(uint32_t around) {
    Shape shape;
    // The route keeps to the middle of the drives (x -45 and 55) and of the aisle (z 16), and cuts
    // both corners by 3.
    AddWay(shape, {{-45, -47}, {-45, 13}, {-42, 16}, {52, 16}, {55, 13}, {55, -47}});
    AddAsphalt(shape, BranchAsphalt, 3);
    constexpr Area Paths[] = {{2, -31.5f, 22, -3.5f}, {28, -21, 46, -3.5f},
        {MonumentPlace.x - 8, MonumentPlace.y - 8, MonumentPlace.x + 8, MonumentPlace.y + 8},
        {MonumentPlace.x + 8, MonumentPlace.y - 1.5f, 2, MonumentPlace.y + 1.5f}};
    for (const Area& area : Paths)
        AddGround(shape, area, 0.01f, 1.5f, PavingStones);
    AddGround(shape, BranchPlot, -0.04f, 2.4f, [=](float2 place) {
        return Look{Varied(around, 0.12f * (Patches(place, 7) - 0.5f)), 0.95f, 1};
    });
    return std::move(shape.mesh);
}

MeshData MakeRestGround() {
    Shape shape;
    AddWay(shape, {{-17, -47}, {-17, 34}});
    AddArrowAt(shape, -20, -34, 0);
    AddArrowAt(shape, -13.5f, -34, 180);
    AddAsphalt(shape, RestAsphalt, 5);
    AddGround(shape, Plaza, 0.015f, 1.5f, PavingStones);
    AddGround(shape, RestPlot, -0.04f, 2.4f, Lawn);
    return std::move(shape.mesh);
}

MeshData MakeBeach() {
    Shape shape;
    // The sand runs one past the shore line and lies 0.02 above the sea, so that no gap shows
    // between them.
    AddGround(shape, {46, RoadEdge, ShoreLine + 1, 60}, 0.08f, 2.5f, [](float2 place) {
        // Without noise the sand starts to darken at x 62, is half wet at 69 and fully wet at 76.
        // The noise bends this line.
        const float wet = SmoothStep(ShoreLine - 14, ShoreLine, place.x + 5 * Noise(place / 8.0f));
        return Look{Mixed(palette::Sand, 0x8F8467, wet), Blend(0.95f, 0.35f, wet), 1};
    });
    return std::move(shape.mesh);
}

MeshData MakeSea() {
    Shape shape;
    AddSea(shape, ShoreLine);
    // Small waves run out on the sand.
    SeededRandom random(4);
    for (float z = -42; z < 56; z += random.Float(2, 4.5f)) {
        const float x = ShoreLine + 1 + random.Float(0, 1.6f);
        AddGround(shape, {x, z, x + random.Float(0.12f, 0.35f), z + random.Float(1.5f, 5)}, 0.1f, 4,
            [](float2) {
                return Look{0xB9CFCE, 0.5f, 1};
            });
    }
    return std::move(shape.mesh);
}

MeshData MakeMeadow() {
    Shape shape;
    AddGround(shape, {46, RoadEdge, 78, 38}, -0.03f, 2.4f, Lawn);
    return std::move(shape.mesh);
}

MeshData MakeSquare() {
    Shape shape;
    AddGround(shape, {46, -41, 90, 3}, 0.05f, 1.5f, PavingStones);
    AddGround(shape, {46, 3, 78, 38}, -0.03f, 2.4f, Lawn);
    return std::move(shape.mesh);
}

MeshData MakeQuay() {
    Shape shape;
    AddSea(shape, 96);
    AddGround(shape, {61, RoadEdge, 96, 58}, 0.08f, 3, [](float2 place) {
        return Look{Varied(0x9C978C, 0.1f * (Patches(place, 9) - 0.5f)), 0.85f};
    });
    return std::move(shape.mesh);
}

// The road side stops at x -40 and 50, between the two drives; a line across the whole width would
// close them.
MeshData MakeBranchEdge(void (*add)(Shape& shape, float3 from, float3 to)) {
    constexpr float North = 37.6f, South = -42.8f, West = -51.6f, East = 60.6f;
    Shape shape;
    add(shape, {West, 0, South}, {West, 0, North});
    add(shape, {West, 0, North}, {East, 0, North});
    add(shape, {East, 0, South}, {East, 0, North});
    add(shape, {-40, 0, South}, {50, 0, South});
    return std::move(shape.mesh);
}

MeshData MakeRestWalls() {
    constexpr float North = 37.6f, South = -42.8f;
    Shape shape;
    AddBoundaryWall(shape, {-27, 0, North}, {45, 0, North});
    AddBoundaryWall(shape, {-8, 0, South}, {45, 0, South});
    // Kerbs between buses and guests, with gaps to walk through.
    for (float z = -25; z < 24; z += 8.8f)
        AddKerb(shape, {5.9f, 0, z}, {5.9f, 0, z + 6});
    return std::move(shape.mesh);
}

MeshData MakeBranchMarks() {
    Shape shape;
    for (float z : {-34.0f, -14.0f}) {
        AddArrowAt(shape, -45, z, 0);
        AddArrowAt(shape, 55, z, 180);
    }
    for (float x : {-30.0f, 0.0f, 30.0f})
        AddArrowAt(shape, x, 16, 90);
    for (int i = 0; i < 3; ++i) {
        const auto flag = shape.Move(Shifted({-37 + i * 2.6f, 0, -40.5f}));
        AddFlag(shape, 8);
    }
    return std::move(shape.mesh);
}

MeshData MakeBranchGardens() {
    Plants plants = Garden();
    AddHedge(plants, {-38.5f, 0, -41.2f}, {48.5f, 0, -41.2f}, 1);
    AddHedge(plants, {-38.5f, 0, -5.2f}, {1, 0, -5.2f}, 200);
    AddHedge(plants, {-39.4f, 0, -39}, {-39.4f, 0, -8}, 400);
    // A radius of 3.7 clears the foot of the monument's plinth, 2.4 + 0.5, and stays inside the
    // benches at 6.4.
    AddRing(plants, {MonumentPlace.x, 0, MonumentPlace.y}, 3.7f, 600);
    return WithParts("", {&plants.leaves, &plants.wood});
}

MeshData MakePlazaGreen() {
    Plants plants = Garden();
    AddHedge(plants, {-6.5f, 0, -41.2f}, {43, 0, -41.2f}, 1);
    AddHedge(plants, {-25, 0, 36.4f}, {43, 0, 36.4f}, 200);
    AddHedge(plants, {8, 0, -27.2f}, {38, 0, -27.2f}, 400);
    AddRing(plants, {LandmarkPlace.x, 0, LandmarkPlace.y}, 4.4f, 600);
    // Nine pots stand along x 20.4, except for the two at z -6 and -1.5, which step aside to 8.2.
    // Adding 900 keeps the number positive, since a negative float has no defined conversion to an
    // unsigned type.
    for (float z = -24; z < 16; z += 4.5f)
        AddPotted(plants, {z > -8 && z < 2 ? 8.2f : 20.4f, 0, z}, uint32_t(z + 900));
    return WithParts("", {&plants.leaves, &plants.wood});
}
