#include "bus_company/depot/yard/DepotYard.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"
#include "content/grounds/Floors.h"
#include "content/grounds/Wear.h"
#include "engine/base/Random.h"

#include <span>

namespace {

using Garage = DepotYard;

constexpr float West = -236, East = 44, South = -54.3f, North = 36.2f;
constexpr float AnnexEast = -58;  // where the annex ends and the main yard begins
constexpr float AnnexSouth = -19.6f;
constexpr float AisleSouth = 10.4f, AisleNorth = 22.4f;
constexpr uint32_t Concrete = 0x7E7B76;

constexpr Area Asphalt[] = {
    {West, AisleSouth, AnnexEast, AisleNorth},  // the aisle in the annex
    {AnnexEast, AisleSouth, 40, AisleNorth},    // and between the main rows
    {West, -19, AnnexEast, -5.5f},              // both lanes for arrivals
    {AnnexEast, -19, -27.7f, -5.5f},            // where they begin
    {West, -5.5f, -222, AisleSouth},            // the annex lane
    {-35, -5.5f, 30, AisleSouth},               // main row A
    {-27.7f, -9.9f, 30, -5.5f},                 // the way to its doors
    {-35, AisleNorth, 30, North},               // main row B
    {-32.1f, -60.9f, -27.7f, -19},              // in from the road
    {30, -60.9f, 38.4f, AisleSouth},            // out to the road
    {30, AisleNorth, 38.4f, 46},                // out at the back
    {-27.7f, -51.5f, 3, -38.5f},                // the car park
    {-57.5f, -22.8f, -47.3f, -19},              // motorcycles
};
constexpr float PathHeight = 0.1f;
constexpr Area Paths[] = {
    {-34.7f, -55, -32.3f, -14.5f},  // past the terminal
    {-27.3f, -38.5f, -24.5f, -10},  // to the platform
    {-24.5f, -18, 18.5f, -15.2f},
};

bool InAnnex(const Area& area) {
    return area.east <= AnnexEast;
}

bool Paved(float2 place) {
    constexpr Area Roads[] = {{-999, -80, 999, South - 6.6f}, {-999, 45.9f, 999, 60}};
    const auto has = [&](const Area& area) { return area.Has(place); };
    return std::ranges::any_of(Asphalt, has) || std::ranges::any_of(Paths, has) ||
           std::ranges::any_of(Roads, has);
}

// A single stone from one end to the other. Nobody sees its ends or its underside.
void AddEdgeStone(Shape& shape, float2 from, float2 to, float height) {
    constexpr float Half = 0.09f;
    const float2 along = glm::normalize(to - from), side = float2(along.y, -along.x) * Half;
    const auto at = [&](float2 end, float across, float up) {
        return float3(end.x + side.x * across, up, end.y + side.y * across);
    };
    const float3 a = at(from, -1, height), b = at(to, -1, height), c = at(to, 1, height),
                 d = at(from, 1, height), down{0, -height - 0.05f, 0};
    shape.Quad(a, b, c, d);
    shape.Quad(a + down, b + down, b, a);
    shape.Quad(d, c, c + down, d + down);
}

// Kerbs wherever asphalt ends in the green. They lie flush along the aisle, where buses roll over
// them into their places.
void AddKerbs(Shape& shape, const Area& area, bool old) {
    constexpr float Stone = 2, Flush = 0.015f, High = 0.11f;
    SeededRandom random(uint32_t(area.Width() * 10));
    const float2 corners[] = {{area.west, area.south}, {area.west, area.north},
        {area.east, area.north}, {area.east, area.south}};
    for (int i = 0; i < 4; ++i) {
        const float2 from = corners[i], to = corners[(i + 1) % 4],
                     along = glm::normalize(to - from), out{-along.y, along.x};
        const bool aisle = i % 2 && (from.y == AisleSouth || from.y == AisleNorth);
        const int stones = std::max(1, int(glm::distance(from, to) / Stone));
        for (int stone = 0; stone < stones; ++stone) {
            const float2 a = glm::mix(from, to, float(stone) / stones),
                         b = glm::mix(from, to, (stone + 0.985f) / stones);
            if (Paved((a + b) / 2.0f + out * 0.4f)) continue;
            const bool missing = old && random.Int(0, 7) == 0;
            shape.look = {
                Varied(0xB3AEA3, random.Float(-0.12f, 0.04f) - (old ? 0.08f : 0)), 0.9f, 1};
            if (!missing) AddEdgeStone(shape, a, b, aisle ? Flush : High);
        }
    }
}

void AddWear(Shape& shape, const Area& area, bool old) {
    const auto hasPlace = [&](int p) {
        const float3 place = Garage::PhysSlotPos(p);
        return area.Has({place.x, place.z});
    };
    if (hasPlace(0) || hasPlace(12)) return;  // bays cover these two
    if (std::min(area.Width(), area.Depth()) < 4.3f) return;

    constexpr float Apart = 7;
    SeededRandom random(uint32_t(area.west + 1000));
    std::vector<float2> taken;
    const auto scatter = [&](float metresEach, float margin, const auto& add) {
        for (int i = 0; i < area.Width() * area.Depth() / metresEach; ++i) {
            const float2 place(random.Float(area.west + margin, area.east - margin),
                random.Float(area.south + margin, area.north - margin));
            const auto near = [&](float2 other) { return glm::distance(place, other) < Apart; };
            if (std::ranges::any_of(taken, near)) continue;
            taken.push_back(place);
            add(place);
        }
    };
    scatter(old ? 150 : 500, 2, [&](float2 place) {
        const float2 size{random.Float(1.2f, 2.6f), random.Float(1.4f, 4.5f)};
        AddRepair(shape, place, size, random.Int(0, 1) * 90 + random.Float(-3, 3));
    });
    if (old) {
        scatter(200, 1, [&](float2 place) {
            AddPothole(shape, place, random.Float(0.3f, 0.8f), random.Int(1, 999));
        });
    }
    scatter(old ? 200 : 800, 2, [&](float2 place) {
        // Along the lane or straight across.
        const bool across = random.Int(0, 1);
        const float room = (across ? area.north - place.y : area.east - place.x) - 0.5f;
        AddSealedCrack(
            shape, place, across ? 0 : 90, std::min(random.Float(5, 12), room), random.Int(1, 999));
    });
}

// Along the ways of the buses.
void AddTracks(Shape& shape, bool annex) {
    struct Way {
        float2 from, to;
    };
    constexpr Way Main[] = {{{-30, -60}, {-30, -10}}, {{-29, -8}, {AnnexEast, -8}},
        {{AnnexEast, 16.4f}, {34, 16.4f}}, {{34, 14}, {34, -60}}};
    constexpr Way Annex[] = {{{AnnexEast, -8}, {-226, -8}}, {{AnnexEast, -16.4f}, {-128, -16.4f}},
        {{-228, -6}, {-228, 15}}, {{-226, 16.4f}, {AnnexEast, 16.4f}}};
    for (const Way& way : annex ? std::span(Annex) : std::span(Main))
        AddTyreTracks(shape, way.from, way.to, palette::Asphalt);
}

MeshData MakeYardGround(bool annex, bool old) {
    Shape shape;
    AddTracks(shape, annex);
    for (const Area& area : Asphalt) {
        if (InAnnex(area) != annex) continue;
        AddWear(shape, area, old);
        AddKerbs(shape, area, old);
        AddGround(shape, area, 0, 1.2f, PlainAsphalt);
    }
    // What lies below comes last: where it is covered it then costs nothing.
    const Area all = annex ? Area{West, AnnexSouth, AnnexEast, North}
                           : Area{AnnexEast, South, East, North};
    AddGround(shape, all, -0.04f, 2.4f, old ? WasteLand : Lawn);
    return std::move(shape.mesh);
}

void AddParking(Shape& shape) {
    for (int i = 0; i <= 5; ++i) {
        const float x = -14 + i * 3.0f;
        AddStripe(shape, {x, 0, -51}, {x, 0, -46.8f}, 0.1f, palette::RoadWhite);
        AddStripe(shape, {x, 0, -43.2f}, {x, 0, -39}, 0.1f, palette::RoadWhite);
    }
}

void AddArrowAt(Shape& shape, float x, float z, float heading) {
    const auto at = shape.Move(Shifted({x, 0, z}) * Turned(heading, {0, 1, 0}));
    AddArrow(shape);
}

// The outline of the yard, with its gates left open.
struct Side {
    float3 from, to;
};
constexpr Side Sides[] = {
    {{West, 0, North}, {30.6f, 0, North}},
    {{38.4f, 0, North}, {East, 0, North}},
    {{East, 0, South}, {East, 0, North}},
    {{38.6f, 0, South}, {East, 0, South}},
    {{-27.2f, 0, South}, {29.6f, 0, South}},
    {{AnnexEast, 0, South}, {-35.2f, 0, South}},
    {{AnnexEast, 0, South}, {AnnexEast, 0, AnnexSouth}},
    {{West, 0, AnnexSouth}, {AnnexEast, 0, AnnexSouth}},
    {{West, 0, AnnexSouth}, {West, 0, North}},
};

}  // namespace

MeshData MakeOldYard() {
    return MakeYardGround(false, true);
}
MeshData MakeNewYard() {
    return MakeYardGround(false, false);
}
MeshData MakeOldAnnex() {
    return MakeYardGround(true, true);
}
MeshData MakeNewAnnex() {
    return MakeYardGround(true, false);
}

std::vector<Bounds> RaisedGrounds() {
    constexpr Area Platform{-24.5f, -15.2f, 18.5f, -10}, Lounge{-46.4f, -39.4f, -34.8f, -21.6f};
    std::vector<Bounds> grounds;
    const auto add = [&](const Area& area, float height) {
        grounds.push_back(
            {{area.west, height - 0.5f, area.south}, {area.east, height, area.north}});
    };
    add(Platform, 0.22f);
    add(Lounge, 0.04f);
    for (const Area& path : Paths)
        add(path, PathHeight);
    return grounds;
}

MeshData MakePaths() {
    Shape shape;
    for (const Area& path : Paths)
        AddGround(shape, path, PathHeight, 1.2f, PavingStones);
    return std::move(shape.mesh);
}

MeshData MakeFence() {
    Shape shape;
    for (const Side& side : Sides)
        AddSheetFence(shape, side.from, side.to);
    return std::move(shape.mesh);
}

MeshData MakeWalls() {
    Shape shape;
    for (const Side& side : Sides)
        AddBoundaryWall(shape, side.from, side.to);
    return std::move(shape.mesh);
}

MeshData MakeMarkings() {
    Shape shape;
    AddParking(shape);
    for (float z : {-50.0f, -36.0f, -12.0f})
        AddArrowAt(shape, -30, z, 0);
    for (float x : {-70.0f, -150.0f, -200.0f}) {
        AddArrowAt(shape, x, Garage::LoopZ, -90);
        AddArrowAt(shape, x, Garage::Lane2Z, -90);
        AddArrowAt(shape, x + 12, 16.4f, 90);
    }
    for (float z : {-4.0f, -28.0f, -50.0f})
        AddArrowAt(shape, 34, z, 180);
    const float between = (Garage::LoopZ + Garage::Lane2Z) / 2;
    for (float x = Garage::MergeX0; x < Garage::LaneSplitX1; x += 6) {
        if (std::abs(x + 1.5f - Garage::FuelX) > 9)
            AddStripe(shape, {x, 0, between}, {x + 3, 0, between}, 0.12f, palette::RoadWhite);
    }
    return std::move(shape.mesh);
}

MeshData MakeBay() {
    constexpr float Half = 2.2f, Rear = -6.7f, Front = 6.3f;
    Shape shape;
    AddGround(shape, {-Half, Rear, Half, Front}, 0, 2.2f, [](float2) {
        return Look{Concrete, 0.85f, 1};
    });
    AddOil(shape, {0.15f, Rear + 2.6f}, {0.6f, 1.1f}, Concrete);
    for (int side : {-1, 1}) {
        const float x = side * (Half - 0.035f);
        AddStripe(shape, {x, 0, Rear}, {x, 0, Front}, 0.07f, palette::RoadWhite);
    }
    shape.look = {palette::RoadYellow, 0.7f};
    shape.Box({0, 0.06f, Rear + 0.7f}, {2.2f, 0.14f, 0.2f}, 0.03f);
    return std::move(shape.mesh);
}
