#include "content/grounds/Country.h"

#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/grounds/Hoarding.h"
#include "content/nature/Land.h"
#include "content/shapes/Piece.h"
#include "engine/base/Random.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Quality.h"

namespace {

// The valley in which the company's yard and the car wash lie.
constexpr float West = -840, East = 640, South = -130, North = 112;
constexpr float FrontRoadZ = -66, BackRoadZ = 49.6f;
constexpr uint32_t Grass = 0x7F9A4C, Earth = 0x8C8457;

// A stretch of it from west to east.
struct Part {
    float west, east;
};
constexpr Part Near{-280, 110}, Far[] = {{West, Near.west}, {Near.east, East}};

void AddStrip(Shape& shape, const Part& part, float z, float width, float height, uint32_t colour) {
    constexpr float Step = 10;
    const int steps = std::max(1, int((part.east - part.west) / Step));
    shape.Patch(Steps(steps), Steps(1), [&](float u, float v) {
        const float2 place{std::lerp(part.west, part.east, u), z + (v - 0.5f) * width};
        shape.look = {Varied(colour, 0.1f * (Noise(place / 23.0f) - 0.5f)), 0.82f, 1};
        return Spot{{place.x, height, place.y}, {0, 1, 0}, place};
    });
}

void AddRoad(Shape& shape, const Part& part, float z, float width) {
    constexpr float Height = -0.02f, Paint = 0.005f, LineWidth = 0.13f, Dash = 4, Apart = 9;
    for (float side : {-0.47f, 0.47f})
        AddStrip(shape, part, z + side * width, LineWidth, Paint, palette::RoadWhite);
    for (float x = part.west; x < part.east; x += Apart)
        AddStrip(shape, {x, x + Dash}, z, LineWidth, Paint, palette::RoadWhite);
    AddStrip(shape, part, z, width, Height, 0x6B6965);
}

// Rice in rows, of whatever age; every fifth field is still under water.
void AddField(Shape& shape, SeededRandom& random, float2 low, float2 high) {
    constexpr uint32_t Greens[] = {0x7C9A42, 0x8CA349, 0x6D8E3F, 0x9AA052, 0x7F9B45, 0xB0A45C};
    constexpr float Bank = 0.35f, RowWidth = 0.9f;
    const bool flooded = random.Int(0, 4) == 0;
    const uint32_t colour = flooded ? 0x5B6A58 : Greens[random.Int(0, 5)];
    const bool near = low.x > Near.west && high.x < Near.east;  // from afar nobody sees the rows
    SeededRandom tones(random.Int(1, 9999));
    const bool plain = Quality::Now().plain;
    const int rows = near && !flooded ? int((high.y - low.y) / (plain ? 2 * RowWidth : RowWidth))
                                      : 1;
    shape.Patch(Steps(plain ? 1 : 4), Steps(rows), [&](float u, float v) {
        const float2 place = glm::mix(low + Bank, high - Bank, float2(u, v));
        const bool furrow = int(v * rows + 0.5f) % 2;
        const float tone = tones.Float(-0.03f, 0.03f) - (furrow ? 0.13f : 0);
        shape.look = {Varied(colour, tone), flooded ? 0.06f : 0.95f, 1};
        return Spot{{place.x, 0.02f, place.y}, {0, 1, 0}, place};
    });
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

void AddCountry(Shape& shape, const Part& part) {
    AddRoad(shape, part, FrontRoadZ, 10.2f);
    AddRoad(shape, part, BackRoadZ, 7.6f);

    // Around the yard and along the edges of the valley.
    constexpr float4 Fields[] = {{West, 74, East, North}, {West, South, East, -98},
        {-228, -53, -62, -21}, {West, -54, -242, 40}, {66, -54, East, 40}};
    uint32_t seed = 1;
    for (const float4& fields : Fields) {
        const float west = std::max(fields.x, part.west), east = std::min(fields.z, part.east);
        if (west < east) AddFields(shape, seed++, {west, fields.y}, {east, fields.w});
    }

    // What lies below comes last: where it is covered it then costs nothing.
    const float Step = Quality::Now().plain ? 20 : 10;
    shape.Patch(Steps(int((part.east - part.west) / Step)), Steps(int((North - South) / Step)),
        [&](float u, float v) {
            const float2 place{std::lerp(part.west, part.east, u), std::lerp(South, North, v)};
            const float dry = SmoothStep(0.45f, 0.8f, Noise(place / 17.0f));
            shape.look = {Mixed(Grass, Earth, dry), 0.95f, 1};
            return Spot{{place.x, -0.12f, place.y}, {0, 1, 0}, place};
        });
}

MeshData MakeNearCountry() {
    Shape shape;
    AddCountry(shape, Near);
    return std::move(shape.mesh);
}

MeshData MakeFarCountry() {
    Shape shape;
    for (const Part& part : Far)
        AddCountry(shape, part);
    return std::move(shape.mesh);
}

MeshData MakeHouses() {
    Shape shape;
    SeededRandom random(11);
    // Along both roads, each row looking at its own, and one neighbour in the east.
    struct Row {
        float west, east, z, heading;
    };
    for (const Row& row : {Row{-310, 210, 62, 180}, {-310, 210, -82, 0}, {48, 50, 20, 90}}) {
        for (float x = row.west; x < row.east; x += random.Float(13, 24)) {
            if (random.Int(0, 5) == 0) continue;
            const auto at = shape.Move(Shifted({x, -0.1f, row.z + random.Float(-2, 4)}) *
                                       Turned(row.heading + random.Float(-6, 6), {0, 1, 0}));
            House house = VillageHouse(random, 12, 4);
            house.near = x > -110 && x < 90;
            AddHouse(shape, house);
        }
    }
    return std::move(shape.mesh);
}

MeshData MakeLampPost() {
    Shape shape;
    AddLampPost(shape);
    return std::move(shape.mesh);
}

MeshData MakeHills(int part) {
    return MakeLand({.from = 100,
        .length = 600,
        // One over the platform, and one over the row of buses that looks into the aisle.
        .volcanoes = {{1700, 2900}, {3350, 620}},
        .begins = float(part) / HillParts,
        .ends = float(part + 1) / HillParts});
}

constexpr Piece Pieces[] = {
    {"NearCountry", MakeNearCountry, Shading::None},
    {"FarCountry", MakeFarCountry, Shading::None},
    {"Houses", MakeHouses},
    {"LampPost", MakeLampPost},
    {"Warung", MakeWarung},
};

}  // namespace

MeshData MakeRiceFields(float2 low, float2 high) {
    Shape shape;
    AddFields(shape, 7, low, high);
    return std::move(shape.mesh);
}

std::string HillPart(int part) {
    return "Hills " + std::to_string(part);
}

std::vector<Asset> CountryAssets() {
    std::vector<Asset> assets = HoardingAssets();
    for (const Piece& piece : Pieces)
        assets.push_back(PieceAsset(piece, {"depot", {300, 130}}));
    for (int part = 0; part < HillParts; ++part)
        assets.push_back(MeshAsset(HillPart(part), [part] { return MakeHills(part); }));
    return assets;
}
