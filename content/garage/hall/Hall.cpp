#include "content/garage/hall/Hall.h"

#include "content/garage/chassis/Metalwork.h"

namespace {

constexpr float GateFrom = -11, GateTo = 2, GateHeight = 6.0f;
constexpr float DadoHeight = 3.3f;
constexpr uint32_t Dado = 0x3C5A60, Upper = 0xA99B86, Timber = 0x7E5234;
constexpr float PostsApart = 6, LampHeight = 4.5f;

const Look Wood{.colour = Timber, .roughness = 0.55f};

// Light that the lamps on the posts throw at the wall. It is baked into the glow of its points, so
// that forty lamps cost nothing.
float LampLight(float x, float y) {
    const float toPost = std::abs(x - PostsApart * std::round(x / PostsApart));
    const float up = y - LampHeight;
    const float reach = up > 0 ? 2.6f : 3.4f, wide = 1.5f + std::abs(up) * 0.5f;
    return SmoothStep(reach, 0, std::abs(up)) * std::exp(-toPost * toPost / (wide * wide));
}

// A wall's field in its own plane: from `from` to `to` along x, facing z.
void AddField(Shape& shape, float from, float to, float low, float high) {
    constexpr float Wide = 0.75f, High = 0.45f;  // a cell
    const auto part = [&](uint32_t colour, float foot, float top) {
        if (top - foot < 0.01f) return;
        const int columns = std::max(1, int((to - from) / Wide)),
                  rows = std::max(1, int((top - foot) / High));
        shape.Patch(Steps(columns), Steps(rows), [&](float u, float v) {
            const float x = std::lerp(from, to, u), y = std::lerp(foot, top, v);
            shape.look = {.colour = colour, .roughness = 0.8f, .glow = 0.6f * LampLight(x, y)};
            return Spot{{x, y, 0}, {0, 0, 1}};
        });
    };
    part(Dado, low, std::min(high, DadoHeight));
    part(Upper, std::max(low, DadoHeight), high);
}

void AddPost(Shape& shape, float x) {
    shape.look = Wood;
    shape.Box({x, HallHeight / 2, 0.14f}, {0.34f, HallHeight, 0.34f}, 0.03f);
    shape.look = {.colour = 0x7C7468, .roughness = 0.8f};
    shape.Box({x, 0.22f, 0.16f}, {0.52f, 0.44f, 0.50f}, 0.05f);
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 1};
    shape.Box({x, 0.50f, 0.14f}, {0.37f, 0.03f, 0.37f}, 0.01f);
    // A lantern of brass and milk glass.
    shape.look = {.colour = 0xFFE0A8, .roughness = 0.4f, .glow = 1};
    shape.Box({x, LampHeight, 0.46f}, {0.19f, 0.46f, 0.19f}, 0.05f);
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 1};
    for (float y : {LampHeight - 0.26f, LampHeight + 0.22f})
        shape.Box({x, y + 0.025f, 0.46f}, {0.25f, 0.05f, 0.25f}, 0.02f);
    shape.Box({x, LampHeight, 0.36f}, {0.05f, 0.05f, 0.14f}, 0.01f);
    // An arm to either side, as under the old joglo roofs.
    shape.look = Wood;
    for (int side : {-1, 1})
        AddTube(shape, {x, HallHeight - 1.5f, 0.14f}, {x + side * 1.1f, HallHeight - 0.2f, 0.14f},
            {0.16f, 0.20f});
}

// Four petals round a seed: the sugar palm's fruit, cut through.
void AddKawung(Shape& shape, float3 at, float size, const Look& look) {
    shape.look = look;
    for (int i = 0; i < 4; i++) {
        const auto petal = shape.Move(
            Shifted(at) * Turned(45 + i * 90.0f, {0, 0, 1}) * Shifted({0, size * 0.50f, 0}) *
            glm::scale(mat4(1), float3(size * 0.20f, size * 0.36f, 1)) * Turned(90, {1, 0, 0}));
        shape.Lathe({{1, 0}, {0, 0.002f}}, 12);
    }
    AddTurned(shape, at, at + float3(0, 0, 1), {{size * 0.07f, 0}, {0, 0.003f}}, 8);
}

// A long cloth with a batik border, hung on a bamboo.
void AddCloth(Shape& shape, float x, uint32_t colour) {
    constexpr float Top = 7.75f, Wide = 1.7f, Long = 3.7f;
    shape.look = {.colour = colour, .roughness = 0.9f, .glow = 0.10f};
    shape.Sheet(12, 8, [&](float u, float v) {
        const float hang = 1 - v;
        return float3(
            x + (u - 0.5f) * Wide, Top - hang * Long, 0.16f + 0.035f * hang * std::sin(u * 13 + x));
    });
    const Look gold{.colour = palette::Gold, .roughness = 0.6f, .glow = 0.12f};
    shape.look = gold;
    for (float y : {Top - 0.35f, Top - Long + 0.18f, Top - Long + 0.34f})
        shape.Box({x, y, 0.215f}, {Wide - 0.05f, 0.045f, 0.012f}, 0.003f);
    for (int i = 0; i < 4; i++)
        AddKawung(shape, {x, Top - 0.88f - i * 0.66f, 0.215f}, 0.62f, gold);
    shape.look = {.colour = 0xB58A4A, .roughness = 0.5f};
    AddCan(shape, {x - Wide / 2 - 0.1f, Top, 0.18f}, {x + Wide / 2 + 0.1f, Top, 0.18f}, 0.035f, 10);
}

// A skirting and two thin lines, which carry the eye round the hall.
void AddLines(Shape& shape, float from, float to) {
    const float middle = (from + to) / 2, width = to - from;
    shape.look = {.colour = 0x20262B, .roughness = 0.5f};
    shape.Box({middle, 0.10f, 0.02f}, {width, 0.20f, 0.05f}, 0.01f);
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 1};
    shape.Box({middle, DadoHeight, 0.02f}, {width, 0.06f, 0.05f}, 0.012f);
    shape.look = {.colour = palette::Red, .roughness = 0.5f};
    shape.Box({middle, DadoHeight - 0.22f, 0.005f}, {width, 0.12f, 0.02f}, 0.005f);
}

// Windows under the roof with a lattice of clay stars, which breaks the light.
void AddLattice(Shape& shape, float from, float to) {
    constexpr float Low = 5.9f, High = 7.7f, Cell = 0.6f;
    shape.look = {.colour = 0xD9ECF7, .roughness = 0.5f, .glow = 1};
    shape.Box({(from + to) / 2, (Low + High) / 2, 0.005f}, {to - from, High - Low, 0.02f}, 0.004f);
    // It hangs too high for anyone to see how thick it is.
    shape.look = {.colour = 0xB4694A, .roughness = 0.85f};
    const int columns = static_cast<int>((to - from) / Cell);
    const auto bar = [&](float3 middle, float length, float width, float turn) {
        const auto at = shape.Move(Shifted(middle) * Turned(turn, {0, 0, 1}));
        const float x = width / 2, y = length / 2;
        shape.Quad({-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0});
    };
    const float width = (to - from) / columns, middle = (Low + High) / 2;
    for (int i = 0; i <= columns; i++)
        bar({from + i * width, middle, 0.10f}, High - Low, 0.08f, 0);
    for (int j = 0; j <= 3; j++)
        bar({(from + to) / 2, Low + j * Cell, 0.11f}, to - from, 0.08f, 90);
    for (int i = 0; i < columns * 3; i++) {
        for (float turn : {45.0f, -45.0f})
            bar({from + (i / 3 + 0.5f) * width, Low + (i % 3 + 0.5f) * Cell, 0.09f}, Cell * 1.3f,
                0.055f, turn);
    }
}

void AddGate(Shape& shape) {
    const float middle = (GateFrom + GateTo) / 2, width = GateTo - GateFrom;
    shape.look = {.colour = palette::Navy, .roughness = 0.4f};
    shape.Box({middle, GateHeight + 0.16f, 0.08f}, {width + 0.6f, 0.36f, 0.5f}, 0.03f);
    for (float x : {GateFrom - 0.12f, GateTo + 0.12f})
        shape.Box({x, GateHeight / 2, 0.08f}, {0.26f, GateHeight, 0.5f}, 0.03f);
    // Its leaves are folded back on both sides.
    for (int i = 0; i < 4; i++) {
        for (int side : {-1, 1}) {
            const float edge = side < 0 ? GateFrom : GateTo;
            const auto leaf = shape.Move(Shifted({edge - side * (0.16f + i * 0.13f), 0, 0.55f}) *
                                         Turned(side * (i % 2 ? 86 : 94), {0, 1, 0}));
            shape.look = {.colour = 0x2F5F86, .roughness = 0.45f};
            shape.Box({0, GateHeight / 2, 0}, {1.5f, GateHeight - 0.1f, 0.07f}, 0.015f);
            shape.look = {.colour = palette::Gold, .roughness = 0.35f};
            shape.Box({0, 1.2f, 0}, {1.5f, 0.10f, 0.08f}, 0.01f);
        }
    }
    shape.look = {.colour = 0xE8B43C, .roughness = 0.6f};
    shape.Box({middle, 0.012f, 0.0f}, {width, 0.02f, 0.14f}, 0.004f);
}

// A camera above the ceiling looks over the walls. There it is dark, as under any roof.
void AddAttic(Shape& shape) {
    constexpr float Top = 18;
    shape.look = {.colour = 0x2A1D14, .roughness = 0.9f};
    shape.Quad({-HallHalf, HallHeight, 0}, {HallHalf, HallHeight, 0}, {HallHalf, Top, 0},
        {-HallHalf, Top, 0});
}

// Posts, and what hangs between them.
void AddBays(Shape& shape, Wall wall) {
    constexpr int Bays = 6;
    constexpr uint32_t Cloths[] = {0x8E2A2C, 0x1F3F66, 0x2C5A4C};
    for (int i = 0; i <= Bays; i++) {
        const float x = (i - Bays / 2) * PostsApart;
        if (wall == Wall::Right && x > GateFrom && x < GateTo) continue;
        AddPost(shape, x);
        if (i == Bays) continue;
        if (wall == Wall::Left) {
            AddLattice(shape, x + 0.5f, x + PostsApart - 0.5f);
            continue;
        }
        const float middle = x + PostsApart / 2;
        const bool atName = wall == Wall::Behind && middle > 0;
        const bool atGate = wall == Wall::Right && middle > GateFrom - 1 && middle < GateTo + 2;
        if (!atName && !atGate) AddCloth(shape, middle, Cloths[i % 3]);
    }
}

constexpr float TubesAt[] = {-12, -6, 0, 6, 12}, TubeHeight = HallHeight - 0.85f;

// Boards, seen from below only, and the beams that carry them.
void AddBoards(Shape& shape) {
    for (int i = 0; i < int(2 * HallHalf); i++) {
        const float x = -HallHalf + i;
        shape.look = {.colour = Varied(0x6E4A31, i % 3 * 0.08f - 0.08f), .roughness = 0.7f};
        shape.Quad({x, HallHeight, -HallHalf}, {x + 1, HallHeight, -HallHalf},
            {x + 1, HallHeight, HallHalf}, {x, HallHeight, HallHalf});
    }
    for (int i = -3; i <= 3; i++) {
        shape.look = Wood;
        shape.Box({0, HallHeight - 0.24f, i * PostsApart}, {2 * HallHalf, 0.42f, 0.28f}, 0.03f);
    }
}

}  // namespace

mat4 AtWall(Wall wall, float x, float away) {
    return Turned(static_cast<int>(wall) * 90.0f, {0, 1, 0}) * Shifted({x, 0, away - HallHalf});
}

MeshData MakeHallWalls() {
    Shape shape;
    for (Wall wall : {Wall::Behind, Wall::Left, Wall::Ahead, Wall::Right}) {
        const auto at = shape.Move(AtWall(wall));
        AddAttic(shape);
        if (wall == Wall::Right) {
            AddField(shape, -HallHalf, GateFrom, 0, HallHeight);
            AddField(shape, GateTo, HallHalf, 0, HallHeight);
            AddField(shape, GateFrom, GateTo, GateHeight, HallHeight);
            AddLines(shape, -HallHalf, GateFrom - 0.3f);
            AddLines(shape, GateTo + 0.3f, HallHalf);
            AddGate(shape);
        } else {
            AddField(shape, -HallHalf, HallHalf, 0, HallHeight);
            AddLines(shape, -HallHalf, HallHalf);
        }
        AddBays(shape, wall);
    }
    return std::move(shape.mesh);
}

MeshData MakeHallRoof() {
    Shape shape;
    AddBoards(shape);
    shape.look = {.colour = 0x22262A, .roughness = 0.5f};
    for (float x : TubesAt) {
        shape.look = {.colour = 0x22262A, .roughness = 0.5f};
        shape.Box({x, TubeHeight + 0.07f, 0}, {0.50f, 0.10f, 32}, 0.02f);
        for (int k = 0; k < 6; k++)
            shape.Box({x, HallHeight - 0.55f, (k - 2.5f) * 6}, {0.02f, 0.4f, 0.02f}, 0.004f);
        shape.look = {.colour = 0xFFF2DC, .roughness = 0.5f, .glow = 1};
        shape.Box({x, TubeHeight, 0}, {0.34f, 0.05f, 31.8f}, 0.015f);
    }
    // The lamps that look at the bus.
    for (const float3& lamp : SpotPlaces) {
        const float3 along = Unit(float3(0, 1.5f, 0) - lamp);
        shape.look = looks::BlackPaint;
        AddTurned(shape, lamp - along * 0.42f, lamp,
            {{0, 0}, {0.13f, 0.02f}, {0.16f, 0.10f}, {0.20f, 0.42f}}, 20);
        AddTube(shape, lamp - along * 0.2f, {lamp.x, HallHeight - 0.3f, lamp.z}, {0.05f, 0.05f});
        shape.look = {.colour = 0xFFF4E0, .roughness = 0.3f, .glow = 1};
        AddTurned(shape, lamp, lamp + along, {{0.19f, -0.03f}, {0, -0.02f}}, 20);
    }
    return std::move(shape.mesh);
}

// The polished floor is no mirror: beams drown in it, and long lamps run into soft bands.
MeshData MakeMirroredRoof() {
    Shape shape;
    shape.Patch(Steps(84), Steps(16), [&](float u, float v) {
        const float x = (2 * u - 1) * HallHalf, z = (2 * v - 1) * HallHalf;
        float light = 0;
        for (float tube : TubesAt)
            light += SmoothStep(1.6f, 0, std::abs(x - tube)) * SmoothStep(17, 14, std::abs(z));
        shape.look = {.colour = Mixed(0x4A3423, 0xFFF2DC, light),
            .roughness = 0.8f,
            .glow = 0.40f * light * light};
        return Spot{{x, TubeHeight, z}, {0, -1, 0}};
    });
    return std::move(shape.mesh);
}

MeshData MakeHallFloor() {
    // Rings of the turntable first, then slabs up to the walls. Roughness is what dulls the mirror
    // here, and metal marks what has joints.
    struct Zone {
        float from, to;
        Look look;
    };
    constexpr float R = TurntableRadius;
    const Zone zones[] = {
        {0.02f, R - 0.5f, {.colour = 0x4A4D52, .roughness = 0}},
        {R - 0.5f, R - 0.42f, {.colour = palette::Gold, .roughness = 0.1f}},
        {R - 0.42f, R - 0.06f, {.colour = 0x1B3453, .roughness = 0}},
        {R - 0.06f, R, {.colour = 0xFFD28A, .roughness = 0.6f, .glow = 0.9f}},
        {R, R + 0.03f, {.colour = 0x15171A, .roughness = 1}},
        {R + 0.03f, R + 0.6f, {.colour = 0x6A645B, .roughness = 0}},
    };
    constexpr int Round = 120;
    Shape shape;
    const auto add = [&](const Look& look, float from, float to, int rows, bool square) {
        shape.look = look;
        shape.Patch(Steps(Round), Steps(rows), [&](float u, float v) {
            const float turn = 2 * Pi * u;
            const float2 out{std::sin(turn), std::cos(turn)};
            const float edge = square ? HallHalf / std::max(std::abs(out.x), std::abs(out.y)) : to;
            const float2 place = out * std::lerp(from, edge, v);
            return Spot{{place.x, 0, place.y}, {0, 1, 0}, place};
        });
    };
    for (const Zone& zone : zones)
        add(zone.look, zone.from, zone.to, zone.to - zone.from > 2 ? 8 : 1, false);
    add({.colour = 0x5E5A54, .roughness = 0, .metal = 1}, R + 0.6f, 0, 18, true);
    return std::move(shape.mesh);
}
