#include "content/town/Ground.h"

#include "content/nature/Land.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "content/town/Plan.h"
#include "content/town/Relief.h"
#include "driving/town/streets/Flat.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float UnderStreets = 0.12f;  // so much lower is what they and the yards lie on
constexpr float Bank = 40;             // beside the river: as wide as a square of land
constexpr uint32_t Grass = 0x7C9350, Earth = 0xA6936F, Field = 0x8AA354, Forest = 0x3D5E3B;

constexpr float WayStep = 16;

float FromWay(const std::vector<float2>& way, float2 place) {
    if (way.empty()) return 1e9f;
    // Asked many thousand times: a look at every twelfth point rules out most of the way.
    constexpr size_t Stride = 12;
    constexpr float Reach = Stride * WayStep * 0.6f;
    const auto middleOf = [&](size_t first) {
        return way[std::min(first + Stride / 2, way.size() - 1)];
    };
    float nearest = 1e9f;
    for (size_t first = 0; first < way.size(); first += Stride)
        nearest = std::min(nearest, glm::distance(place, middleOf(first)));
    for (size_t first = 0; first < way.size(); first += Stride) {
        if (glm::distance(place, middleOf(first)) > nearest + Reach) continue;
        for (size_t i = first; i < std::min(first + Stride, way.size() - 1); ++i) {
            const float2 along = way[i + 1] - way[i];
            const float share = Clamp01(glm::dot(place - way[i], along) / glm::dot(along, along));
            nearest = std::min(nearest, glm::distance(place, way[i] + along * share));
        }
    }
    return nearest;
}

const std::vector<float2>& River() {
    return Regions::Once([] { return SmoothWay(PlanOfTown().river.way, WayStep); });
}
const std::vector<float2>& Railway() {
    return Regions::Once([] { return SmoothWay(PlanOfTown().railway, WayStep); });
}

// How far it rises on a metre, in x and in z.
float2 SlopeAt(float2 place, float step) {
    const float height = GroundHeight(place);
    return float2(GroundHeight(place + float2(step, 0)) - height,
               GroundHeight(place + float2(0, step)) - height) /
           step;
}

// Looked at from so far that colours meet where the ground has fewer steps.
float SteepAt(float2 place) {
    constexpr float Across = 16;
    return glm::length(SlopeAt(place - Across / 2, Across));
}

Look LookOfLand(float2 place, float height) {
    constexpr uint32_t Rock = 0x80705A, Floor = 0x3F5A30;
    const float wild = Hills(place / 90.0f);
    if (Regions::Now == Region::Mountains) {
        const float forest = Clamp01(
            0.35f + 0.9f * wild + SmoothStep(10, 90, Streets().FromStreets(place)));
        const uint32_t green = Mixed(Mixed(Grass, 0x5F7F3E, 0.5f), Forest, forest);
        // Out there the ground has too few steps to show where exactly it is bare.
        const float beyond = glm::length(glm::max(glm::abs(place) - TownReach, float2(0)));
        const float steep = SteepAt(place) + 0.3f * (Noise(place / 30.0f) - 0.5f);
        const float bare = SmoothStep(0.55f, 0.8f, steep) * SmoothStep(250, 0, beyond);
        const uint32_t valley = Mixed(Grass, Field, Noise(place / 140.0f));
        const uint32_t open = Mixed(
            valley, Mixed(green, Rock, 0.85f * bare), SmoothStep(1, 9, height));
        const uint32_t dry = Mixed(
            open, 0xA3A259, 0.5f * SmoothStep(0.5f, 0.85f, Noise(place / 26.0f)));
        return {Varied(Mixed(dry, Floor, WoodAt(place)),
                    wild * 0.22f + 0.16f * (Noise(place / 8.0f) - 0.5f)),
            0.95f, 1};
    }
    const float forest = Clamp01(
        SmoothStep(3, 70, height) + wild * 0.5f * SmoothStep(1, 6, height));
    const float trodden = SmoothStep(60, 5, Streets().FromStreets(place)) *
                          SmoothStep(0.35f, 0.75f, Noise(place / 34.0f));
    const uint32_t open = Mixed(Mixed(Grass, Field, Noise(place / 140.0f)), Earth, 0.8f * trodden);
    return {Varied(Mixed(open, Forest, forest), wild * 0.25f), 0.95f, 1};  // no joints, no pools
}

// A sheet along a way, through columns that lie so far aside and so high.
struct Column {
    float aside, up;
    Look look;
};
void AddAlong(Shape& shape, const std::vector<float2>& way, const std::vector<Column>& columns,
    const std::function<float(float2)>& height) {
    shape.Patch(Steps(int(way.size()) - 1), Steps(int(columns.size()) - 1), [&](float u, float v) {
        const size_t i = size_t(std::round(u * float(way.size() - 1)));
        const Column& column = columns[size_t(std::round(v * float(columns.size() - 1)))];
        const float2 along = way[std::min(i + 1, way.size() - 1)] - way[i ? i - 1 : 0];
        const float2 right = float2(along.y, -along.x) / glm::length(along);
        const float2 place = way[i] + right * column.aside;
        shape.look = column.look;
        return Spot{{place.x, height(place) + column.up, place.y}, {0, 1, 0}, place};
    });
}

}  // namespace

float GroundHeight(float2 place) {
    if (Regions::Now == Region::Mountains) return MountainHeight(place);
    const float away = glm::length(glm::max(glm::abs(place) - TownReach, float2(0)));
    const float town = 1.2f * (Noise(place / 420.0f) - 0.5f);
    if (away == 0) return town;
    constexpr float2 Volcanoes[] = {{1500, 4300}, {-3900, 2300}};
    float cone = 0;
    for (const float2 volcano : Volcanoes)
        cone = std::max(cone, 1050 * std::exp(-glm::distance(place, volcano) / 640));
    const float hills = std::max(
        SmoothStep(20, 1100, away) * (50 + 230 * Hills(place / 640.0f)), 0.0f);
    const float valley = SmoothStep(60, 420, FromRiver(place));
    return town + (hills + std::min(std::max(cone - 8, 0.0f), 720.0f)) * valley;
}

float WoodAt(float2 place) {
    // Steep slopes are left to the trees.
    const float wild = Noise(place / 70.0f) + 0.3f * (Noise(place / 17.0f) - 0.5f) +
                       0.2f * SmoothStep(0.25f, 0.7f, SteepAt(place));
    return SmoothStep(0.62f, 0.78f, wild);
}

float FromRiver(float2 place) {
    return FromWay(River(), place) - PlanOfTown().river.width / 2;
}

float FromRailway(float2 place) {
    return FromWay(Railway(), place);
}

namespace {

// Beside a street the ground of the mountains has all its steps, and elsewhere few. An edge hangs
// down where they meet, so that nobody sees between them.
MeshData MakeSlopes(float2 from, float2 size) {
    constexpr int2 Squares{4, 4};
    constexpr int Near = 16, Far = 4;  // steps across a square
    constexpr float Hem = 4, NearWithin = 78;
    Shape land("Land");
    const float2 square = size / float2(Squares);
    for (int number = 0; number < Squares.x * Squares.y; ++number) {
        const float2 corner = from + square * float2(number % Squares.x, number / Squares.x);
        const bool near = Streets().Nearest(corner + square / 2.0f).away < NearWithin;
        const int steps = near ? Near : Far;
        std::vector<float> at = Steps(steps);
        at.insert(at.begin(), -1);
        at.push_back(2);
        land.Patch(
            at, at,
            [&](float u, float v) {
                const float2 share = glm::clamp(float2(u, v), 0.0f, 1.0f);
                const bool hem = share != float2(u, v);
                const float2 place = corner + square * share, slope = SlopeAt(place, 4);
                // It lies well below a street, which is level where the ground is not.
                const float height = GroundHeight(place) -
                                     0.07f * SmoothStep(2.5f, 0.5f, Streets().FromStreets(place));
                land.look = LookOfLand(place, height);
                return Spot{{place.x, height - UnderStreets - (hem ? Hem : 0), place.y},
                    Unit(float3(-slope.x, 1, -slope.y)), place};
            },
            [&](float2 low, float2 high) {
                const float2 middle = glm::clamp((low + high) / 2.0f, 0.0f, 1.0f);
                return FromRiver(corner + square * middle) < Bank * 0.6f;
            });
    }
    return std::move(land.mesh);
}

}  // namespace

// In squares. Where the river runs there are none: its banks fill the gap.
MeshData MakeLand(int part) {
    Shape land("Land");
    const float cell = Quality::Now().plain ? 26.5f : 16.4f;
    const float2 size = 2.0f * TownReach / float2(LandParts);
    const float2 from = float2(part % LandParts.x, part / LandParts.x) * size - TownReach;
    if (Regions::Now == Region::Mountains) return MakeSlopes(from, size);
    const int2 cells(glm::round(size / cell));
    const auto placeOf = [&](float u, float v) { return from + size * float2(u, v); };
    land.Patch(
        Steps(cells.x), Steps(cells.y),
        [&](float u, float v) {
            const float2 place = placeOf(u, v);
            const float height = GroundHeight(place);
            land.look = LookOfLand(place, height);
            return Spot{{place.x, height - UnderStreets, place.y}, {0, 1, 0}, place};
        },
        [&](float2 low, float2 high) {
            const float2 middle = placeOf((low.x + high.x) / 2, (low.y + high.y) / 2);
            return FromRiver(middle) < cell * 0.75f;
        });
    return std::move(land.mesh);
}

MeshData MakeRiver() {
    constexpr float WallLeans = 1.1f;
    const Look grass{Grass, 0.95f, 1}, path{Earth, 0.95f, 1}, wall{0x8F8A7E, 0.9f, 1},
        foot{0x6B6A5C, 0.9f, 1}, water{0x76836B, 0.14f, 1};
    const float half = PlanOfTown().river.width / 2;
    Shape river("River");
    const auto ground = [](float2 place) { return GroundHeight(place) - UnderStreets / 2; };
    for (const float side : {-1.0f, 1.0f}) {
        AddAlong(river, River(),
            {{side * (half + Bank), -0.02f, grass}, {side * (half + 5), 0, grass},
                {side * (half + 2), 0, path}, {side * half, 0.05f, path}},
            ground);
        AddAlong(river, River(),
            {{side * half, 0.05f, wall}, {side * (half - WallLeans), WaterHeight - 0.4f, foot}},
            ground);
    }
    AddAlong(river, River(), {{-half, 0, water}, {0, 0, water}, {half, 0, water}},
        [](float2) { return WaterHeight; });
    return std::move(river.mesh);
}

MeshData MakeRailway() {
    const Look gravel{0x8C857A, 0.95f, 1}, edge{0x8E8A5C, 0.95f, 1};
    Shape bed("Railway");
    std::vector<float2> way;
    for (const float2 place : Railway()) {
        if (FromRiver(place) > -2) way.push_back(place);
        if (FromRiver(place) > -2 || way.size() < 2) continue;
        AddAlong(bed, way,
            {{-5, 0, edge}, {-2.2f, 0.02f, gravel}, {2.2f, 0.02f, gravel}, {5, 0, edge}},
            [](float2 at) { return GroundHeight(at) - 0.04f; });
        way.clear();
    }
    AddAlong(bed, way, {{-5, 0, edge}, {-2.2f, 0.02f, gravel}, {2.2f, 0.02f, gravel}, {5, 0, edge}},
        [](float2 at) { return GroundHeight(at) - 0.04f; });
    return std::move(bed.mesh);
}

// Rings around the town, each farther from the last.
MeshData MakeHills(int part) {
    constexpr float Farthest = 5200;
    Shape hills("Hills");
    const int2 cells = Quality::Now().plain ? int2(10, 24) : int2(16, 30);
    hills.Patch(Steps(cells.x), Steps(cells.y), [&](float u, float v) {
        const float turn = 2 * Pi * (float(part) + u) / HillParts;
        const float2 ahead(std::sin(turn), std::cos(turn));
        // Where a line from the middle leaves the town.
        const float border = std::min(TownReach.x / std::max(std::abs(ahead.x), 1e-4f),
            TownReach.y / std::max(std::abs(ahead.y), 1e-4f));
        // It begins a little inside and below, or one could see through at the edge.
        const float away = border * std::pow(Farthest / border, v) - (v == 0 ? 30.0f : 0);
        const float2 place = ahead * away;
        const float step = away * 0.01f, height = GroundHeight(place) - (v == 0 ? 0.5f : 0);
        const float3 normal(height - GroundHeight(place + float2(step, 0)), step,
            height - GroundHeight(place + float2(0, step)));
        hills.look = LookOfLand(place, height);
        return Spot{{place.x, height - UnderStreets, place.y}, Unit(normal), place};
    });
    return std::move(hills.mesh);
}
