#include "bus_company/depot/CorvaGarage3D.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"
#include "engine/base/Random.h"

namespace {

// The valley in which the depot lies.
constexpr float West = -840, East = 640, South = -130, North = 112;
constexpr float FrontRoadZ = -66, BackRoadZ = 49.6f;
constexpr uint32_t Grass = 0x7F9A4C, Earth = 0x8C8457;

void AddRoad(Shape& shape, float z, float width) {
    constexpr int Pieces = 150;
    shape.Patch(Steps(Pieces), Steps(2), [&](float u, float v) {
        const float3 place{std::lerp(West, East, u), -0.02f, z + (v - 0.5f) * width};
        shape.look = {
            Varied(0x6B6965, 0.1f * (Noise(float2(place.x, z) / 23.0f) - 0.5f)), 0.82f, 1};
        return Spot{place, {0, 1, 0}, {place.x, place.z}};
    });
}

void AddField(Shape& shape, SeededRandom& random, float2 low, float2 high) {
    constexpr uint32_t Greens[] = {0x7DA23E, 0x93AE45, 0x6A9440, 0xA9B350, 0x86A63C, 0xC0B25A};
    constexpr float Bund = 0.35f;
    const bool flooded = random.Int(0, 4) == 0;
    const uint32_t colour = flooded ? 0x56654F : Greens[random.Int(0, 5)];
    const int columns = 4, rows = 3;
    const float2 bend{random.Float(-1.5f, 1.5f), random.Float(-1.5f, 1.5f)};
    shape.Patch(Steps(columns), Steps(rows), [&](float u, float v) {
        float2 flat = glm::mix(low + Bund, high - Bund, float2(u, v));
        shape.look = {Varied(colour, random.Float(-0.05f, 0.05f)), flooded ? 0.06f : 0.95f, 1};
        return Spot{{flat.x, 0.02f, flat.y}, {0, 1, 0}, flat};
    });
    (void)bend;
}

// Rice fields side by side, with earth banks between them.
void AddFields(Shape& shape, uint32_t seed, float2 low, float2 high) {
    SeededRandom random(seed);
    for (float z = low.y; z < high.y - 4;) {
        const float depth = std::min(random.Float(9, 15), high.y - z);
        for (float x = low.x - random.Float(0, 9); x < high.x - 4;) {
            const float width = std::min(random.Float(14, 30), high.x - x);
            AddField(shape, random, {std::max(x, low.x), z}, {x + width, z + depth});
            x += width;
        }
        z += depth;
    }
}

}  // namespace

MeshData MakeRoads() {
    Shape shape;
    AddRoad(shape, FrontRoadZ, 10.2f);
    AddRoad(shape, BackRoadZ, 7.6f);
    return std::move(shape.mesh);
}

MeshData MakeFields() {
    Shape shape;
    shape.Patch(Steps(148), Steps(24), [&](float u, float v) {
        const float2 flat{std::lerp(West, East, u), std::lerp(South, North, v)};
        shape.look = {Mixed(Grass, Earth, SmoothStep(0.45f, 0.8f, Noise(flat / 17.0f))), 0.95f, 1};
        return Spot{{flat.x, -0.12f, flat.y}, {0, 1, 0}, flat};
    });
    AddFields(shape, 1, {West, 74}, {East, North});
    AddFields(shape, 2, {West, South}, {East, -98});
    AddFields(shape, 3, {-228, -53}, {-62, -21});
    AddFields(shape, 4, {West, -54}, {-242, 40});
    AddFields(shape, 5, {66, -54}, {East, 40});
    return std::move(shape.mesh);
}

MeshData MakeHouses() {
    constexpr uint32_t Walls[] = {0xF0E7D4, 0xE7D3B5, 0xD9E2DC, 0xF3DDC6, 0xDFE3EA, 0xCFE0D0};
    constexpr uint32_t Roofs[] = {0xB8603F, 0xA9573D, 0xC06A45, 0x9C5A44};
    Shape shape;
    SeededRandom random(11);
    // Along both roads, each row looking at its own.
    struct Row {
        float west, east, z, heading;
    };
    for (const Row& row : {Row{-420, 300, 62, 180}, Row{-420, 300, -82, 0}, Row{48, 60, 20, 90}}) {
        for (float x = row.west; x < row.east; x += random.Float(13, 24)) {
            if (random.Int(0, 5) == 0) continue;
            const auto at = shape.Move(Shifted({x, -0.1f, row.z + random.Float(-2, 4)}) *
                                       Turned(row.heading + random.Float(-6, 6), {0, 1, 0}));
            AddHouse(shape, {.width = random.Float(8, 12),
                                .depth = random.Float(7, 9),
                                .storeys = random.Int(0, 3) ? 1 : 2,
                                .wall = Walls[random.Int(0, 5)],
                                .roof = Roofs[random.Int(0, 3)],
                                .seed = uint32_t(random.Int(1, 9999))});
        }
    }
    for (float z : {FrontRoadZ, BackRoadZ}) {
        const float edge = z == FrontRoadZ ? 4.8f : 3.6f;
        for (int side : {-1, 1})
            AddStripe(shape, {West, -0.01f, z + side * edge}, {East, -0.01f, z + side * edge},
                0.13f, palette::RoadWhite);
        for (float x = -560; x < 330; x += 9)
            AddStripe(shape, {x, -0.01f, z}, {x + 4, -0.01f, z}, 0.13f, palette::RoadWhite);
    }
    return std::move(shape.mesh);
}
