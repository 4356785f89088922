#include "content/train_line/Country.h"

#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/train_line/Line.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

namespace {

using namespace line;

constexpr float ValleyHalf = 1384, ValleyReach = 575;  // a long field with round ends
constexpr uint32_t Grass = 0x7F9A4C, Earth = 0x8C8457, Mud = 0x6E6248, Water = 0x5E7A74;
constexpr float RoadHalf = 3.6f, Ramp = 34;

float ToRim(float2 place) {
    const float beyond = std::max(std::abs(place.x) - ValleyHalf, 0.0f);
    return ValleyReach - glm::length(float2(beyond, place.y));
}

float ToRiver(float2 place) {
    return std::abs(place.x - RiverMiddle(place.y)) - RiverHalf - BankWidth;
}

struct Village {
    float2 middle;
    float reach;
    int houses;
};
// Those without houses of their own lie below the town.
constexpr Village Villages[] = {{{0, 350}, 50, 0}, {{0, 260}, 55, 0}, {{-460, 490}, 50, 0},
    {{-370, 490}, 52, 0}, {{-280, 490}, 52, 0}, {{-190, 490}, 52, 0}, {{-100, 490}, 52, 0},
    {{-10, 490}, 52, 0}, {{80, 490}, 52, 0}, {{150, 480}, 40, 0}, {{110, 290}, 55, 12},
    {{-100, 270}, 50, 10}, {{-330, 330}, 52, 10}, {{620, 270}, 60, 12}, {{90, -330}, 70, 14},
    {{330, -330}, 80, 18}, {{-90, -350}, 45, 8}, {{-300, 20}, 60, 9}, {{420, 40}, 55, 8},
    {{1000, -60}, 60, 10}, {{-980, 40}, 60, 10}, {{1240, 250}, 60, 12}, {{-1180, 330}, 60, 12},
    {{-1250, -300}, 70, 12}, {{1330, -250}, 55, 9}, {{1560, 40}, 60, 9}, {{-1580, -60}, 60, 9}};

float ToStation(float2 place) {
    constexpr float Yard = 34;
    float nearest = 1e9f;
    for (const Station& station : Stations) {
        const float3 from = At(station.stop - 230), to = At(station.stop + 60);
        const float2 a(from.x, from.z), along = float2(to.x, to.z) - a;
        const float share = Clamp01(glm::dot(place - a, along) / glm::dot(along, along));
        nearest = std::min(nearest, glm::distance(place, a + along * share) - Yard);
    }
    return nearest;
}

float ToRoad(float2 place) {
    return std::abs(place.x - RoadX) - RoadHalf;
}

// Rice of whatever age; some fields are still under water, and mirror the sky.
void AddField(Shape& shape, SeededRandom& random, float2 low, float2 high) {
    constexpr uint32_t Greens[] = {
        0x7FA23F, 0x8FAC46, 0x6F963C, 0xA0A650, 0x86A246, 0xC0AA56, 0x78A044};
    constexpr float Bank = 0.45f, RowWidth = 1.1f, NearBy = 75;
    const float2 middle = (low + high) / 2.0f;
    const float fromRails = Away(middle);
    if (ToRiver(middle) < 12 || ToRim(middle) < 0 || ToRoad(middle) < 12 || fromRails < 15 ||
        ToVillage(middle) < 4 || ToStation(middle) < 2)
        return;
    const bool flooded = random.Int(0, 5) == 0;
    const uint32_t colour = flooded ? Water : Greens[random.Int(0, 6)];
    const bool rows = fromRails < NearBy && !flooded && !Quality::Now().plain;
    const int furrows = rows ? int((high.y - low.y) / RowWidth) : 1;
    const float tone = random.Float(-0.05f, 0.05f);
    shape.Patch(Steps(1), Steps(furrows), [&](float u, float v) {
        const float2 place = glm::mix(low + Bank, high - Bank, float2(u, v));
        const bool furrow = rows && int(v * float(furrows) + 0.5f) % 2;
        shape.look = {Varied(colour, tone - (furrow ? 0.14f : 0)), flooded ? 0.06f : 0.95f, 1};
        return Spot{{place.x, flooded ? 0.03f : 0.16f, place.y}, {0, 1, 0}, place};
    });
}

void AddFields(Shape& shape, uint32_t seed, float west, float east) {
    SeededRandom random(seed);
    for (float z = -ValleyReach; z < ValleyReach;) {
        const float depth = random.Float(11, 19);
        for (float x = west; x < east - 4;) {
            const float width = std::min(random.Float(18, 36), east - x);
            AddField(shape, random, {x, z}, {x + width, z + depth});
            x += width;
        }
        z += depth;
    }
}

// Grass and bare earth below and between the fields, on one side of the river.
void AddGround(Shape& shape, float west, float east) {
    constexpr float Cell = 28;
    const auto edge = [&](float x, float z) {
        const float river = RiverMiddle(z), bank = RiverHalf + BankWidth;
        return x < RiverX ? std::min(x, river - bank) : std::max(x, river + bank);
    };
    const bool cut = west < RiverX && east > RiverX;
    const auto sheet = [&](float from, float to) {
        const int columns = std::max(1, int((to - from) / Cell)),
                  rows = int(2 * ValleyReach / Cell);
        shape.Patch(Steps(columns), Steps(rows), [&](float u, float v) {
            const float z = std::lerp(-ValleyReach, ValleyReach, v);
            const float2 place(edge(std::lerp(from, to, u), z), z);
            const float dry = SmoothStep(0.5f, 0.8f, Noise(place / 23.0f));
            shape.look = {
                Varied(Mixed(Grass, Earth, dry), 0.2f * (Noise(place / 61.0f) - 0.5f)), 0.95f, 1};
            return Spot{{place.x, 0, place.y}, {0, 1, 0}, place};
        });
    };
    if (!cut) return sheet(west, east);
    sheet(west, RiverX - 0.01f);
    sheet(RiverX + 0.01f, east);

    const auto strip = [&](float from, float to, float fromUp, float toUp, Look look) {
        shape.Patch(Steps(1), Steps(90), [&](float u, float v) {
            const float z = std::lerp(-ValleyReach - 200, ValleyReach + 200, v);
            const float2 place(RiverMiddle(z) + std::lerp(from, to, u), z);
            shape.look = look;
            shape.look.colour = Varied(look.colour, 0.16f * (Noise(place / 9.0f) - 0.5f));
            return Spot{{place.x, std::lerp(fromUp, toUp, u), place.y},
                Unit(float3(fromUp - toUp, to - from, 0)), place};
        });
    };
    const float water = RiverHalf + 2, bank = RiverHalf + BankWidth;
    strip(-bank, -water, 0, -WaterDepth - 0.3f, {Mixed(Grass, Mud, 0.4f), 0.95f, 1});
    strip(water, bank, -WaterDepth - 0.3f, 0, {Mixed(Grass, Mud, 0.4f), 0.95f, 1});
    strip(-water - 2, water + 2, -WaterDepth, -WaterDepth, {0x6C7F68, 0.07f, 1});
    constexpr float Below = -0.04f,
                    Over = 5;  // the fields' edge is straighter than that of the bank
    strip(-bank - Over, -bank, Below, Below, {Grass, 0.95f, 1});
    strip(bank, bank + Over, Below, Below, {Grass, 0.95f, 1});
}

}  // namespace

// It climbs to the rails.
float LineRoadHeight(float z) {
    const float away = std::min(std::abs(std::abs(z) - line::At(Road).z), std::abs(z));
    return 0.1f + (RailHeight - 0.1f) * SmoothStep(Ramp, 5, away);
}

float ToVillage(float2 place) {
    float nearest = 1e9f;
    for (const Village& village : Villages)
        nearest = std::min(nearest, glm::distance(place, village.middle) - village.reach);
    return nearest;
}

float ValleyHeight(float2 place) {
    const float intoRiver = -ToRiver(place);
    return intoRiver > 0 ? -WaterDepth * std::min(intoRiver / BankWidth, 1.0f) : 0;
}

bool FreeForTrees(float2 place, float room) {
    return ToRiver(place) > -2 && ToRim(place) > 5 && ToRoad(place) > room && Away(place) > room &&
           ToStation(place) > -12;
}

MeshData MakeValley(int part) {
    const float whole = 2 * (ValleyHalf + ValleyReach), width = whole / ValleyParts;
    const float west = -whole / 2 + width * float(part);
    Shape shape("Valley");
    AddFields(shape, uint32_t(part + 1), west, west + width);
    AddGround(shape, west, west + width);
    return std::move(shape.mesh);
}

MeshData MakeLineRoad() {
    constexpr float Paint = 0.02f, Dash = 4, Apart = 10, Step = 3;
    Shape shape("Line road");
    const float end = ValleyReach + 30;
    const auto strip = [&](float2 across, float2 along, float up, const Look& look,
                           float down = 0) {
        shape.look = look;
        const int steps = std::max(1, int((along.y - along.x) / Step));
        shape.Patch(Steps(1), Steps(steps), [&](float u, float v) {
            const float2 place(std::lerp(across.x, across.y, u), std::lerp(along.x, along.y, v));
            const float outer = across.y > 0 ? u : 1 - u;
            return Spot{{place.x, std::max(LineRoadHeight(place.y) + up - down * outer * 3, -0.1f),
                            place.y},
                {0, 1, 0}, place};
        });
    };
    const Look white{palette::RoadWhite, 0.8f, 1};
    const float rails = line::At(Road).z, gap = 1.35f;
    for (const float2 along : {float2(-end, -rails - gap), float2(-rails + gap, -gap),
             float2(gap, rails - gap), float2(rails + gap, end)}) {
        strip({-RoadHalf, RoadHalf}, along, 0, {0x6F6D69, 0.85f});
        strip({RoadHalf, RoadHalf + 2.2f}, along, 0, {0x9A8C6C, 0.95f, 1}, 1);
        strip({-RoadHalf - 2.2f, -RoadHalf}, along, 0, {0x9A8C6C, 0.95f, 1}, 1);
        for (const float side : {-1.0f, 1.0f})
            strip(side * float2(RoadHalf - 0.25f) + float2(-0.06f, 0.06f), along, Paint, white);
        for (float z = along.x + 8; z < along.y - 8; z += Apart)
            strip({-0.06f, 0.06f}, {z, z + Dash}, Paint, white);
        // Where one waits for a train.
        for (const float z : {along.x, along.y}) {
            if (std::abs(z) > end - 1) continue;
            const float inwards = z == along.x ? 1.0f : -1.0f, at = z + inwards * 5.2f;
            strip(inwards > 0 ? float2(-RoadHalf + 0.4f, 0) : float2(0, RoadHalf - 0.4f),
                {at - 0.2f, at + 0.2f}, Paint, white);
        }
    }
    return std::move(shape.mesh);
}

MeshData MakeMillSheds() {
    constexpr float Width = 9, Height = 6;
    Shape shape("Mill sheds");
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = shape.Move(Shifted({side * (MillHalf - MillShed / 2), 0, 0}));
        for (const float wall : {-1.0f, 1.0f}) {
            shape.look = {0xC9C2B0, 0.9f};
            shape.Box({0, Height / 2, wall * Width / 2}, {MillShed, Height, 0.3f});
            for (float x = -MillShed / 2 + 5; x < MillShed / 2; x += 9.5f) {
                shape.look = {0x9A9484, 0.9f};
                shape.Box({x, Height / 2, wall * (Width / 2 + 0.2f)}, {0.7f, Height, 0.5f});
            }
        }
        shape.look = {0xB7B0A0, 0.9f};
        shape.Box({side * MillShed / 2, Height / 2, 0}, {0.3f, Height, Width});
        const auto up = shape.Move(Shifted({0, Height, 0}));
        AddSheetRoof(shape,
            {.width = MillShed + 1, .depth = Width + 1.6f, .rise = 2, .colour = 0x8C7A6C}, 0.3f);
        for (const float end : {-1.0f, 1.0f}) {
            const auto gable = shape.Move(
                Turned(end * 90, {0, 1, 0}) * Shifted({0, 0, MillShed / 2}));
            AddGable(shape, Width, 1.8f, 0xC9C2B0);
        }
    }
    return std::move(shape.mesh);
}

MeshData MakeVillages() {
    Shape shape("Villages");
    SeededRandom random(5);
    for (const Village& village : Villages) {
        std::vector<float2> taken;
        for (int tries = 0; tries < 400 && int(taken.size()) < village.houses; ++tries) {
            const float turn = random.Float(0, 2 * Pi),
                        away = village.reach * std::sqrt(random.Float(0, 1));
            const float2 place = village.middle + away * float2(std::sin(turn), std::cos(turn));
            const bool tooNear = std::ranges::any_of(
                taken, [&](float2 other) { return glm::distance(other, place) < 15; });
            if (tooNear || ToRoad(place) < 9 || Away(place) < 24 || ToRiver(place) < 8) continue;
            taken.push_back(place);
            const float heading = (std::abs(place.x) < 40 ? 90.0f : 0.0f) +
                                  (random.Int(0, 1) ? 180.0f : 0.0f) + random.Float(-7, 7);
            const auto at = shape.Move(
                Shifted({place.x, -0.1f, place.y}) * Turned(heading, {0, 1, 0}));
            AddHouse(shape, VillageHouse(random, 12.5f, 5));
        }
    }
    return std::move(shape.mesh);
}
