#include "content/buildings/Walls.h"

#include "content/buildings/Roofs.h"

#include <array>

namespace {

constexpr std::array WarmLights{0xFFC27Au, 0xFFD9A0u, 0xFFB366u, 0xFFE3B8u};

// Alpha 0 marks a pane that is dark glass by day. Every fifth room is empty by night, too.
Look Pane(SeededRandom& random) {
    const uint32_t colour = WarmLights[random.Int(0, WarmLights.size() - 1)];
    const float glow = random.Int(0, 4) ? random.Float(0.16f, 0.4f) : 0.015f;
    return {.colour = colour, .roughness = 0.08f, .glow = glow, .alpha = 0};
}

void AddPane(Shape& shape, float3 centre, float2 size) {
    const float3 right{size.x / 2, 0, 0}, up{0, size.y / 2, 0};
    shape.Quad(centre - right - up, centre + right - up, centre + right + up, centre - right + up);
}

}  // namespace

mat4 OnWall(float heading, float fromMiddle) {
    return Turned(heading, {0, 1, 0}) * Shifted({0, 0, fromMiddle});
}

void AddWindow(Shape& shape, float2 size, uint32_t seed) {
    SeededRandom random(seed);
    shape.look = {palette::PlasterTrim, 0.6f};
    shape.Box({0, size.y / 2 + 0.05f, 0.03f}, {size.x + 0.22f, 0.10f, 0.12f});
    shape.Box({0, -size.y / 2 - 0.05f, 0.06f}, {size.x + 0.30f, 0.09f, 0.20f});
    for (int side : {-1, 1})
        shape.Box({side * (size.x / 2 + 0.05f), 0, 0.03f}, {0.10f, size.y, 0.12f});
    shape.Box({0, 0, 0.03f}, {0.05f, size.y, 0.07f}, 0.01f);
    shape.look = Pane(random);
    AddPane(shape, {0, 0, 0.02f}, size);
}

void AddSignBoard(Shape& shape, float2 size) {
    shape.look = {palette::Navy, 0.35f};
    shape.Box({0, 0, SignDepth / 2 - 0.02f}, {size.x, size.y, SignDepth - 0.04f}, 0.04f);
    shape.look = {palette::Gold, 0.3f, 1};
    for (int side : {-1, 1}) {
        shape.Box({0, side * (size.y / 2 + 0.02f), SignDepth / 2},
            {size.x + 0.1f, 0.07f, SignDepth + 0.06f});
    }
}

void AddBoundaryWall(Shape& shape, float3 from, float3 to) {
    constexpr float Between = 4;
    const float length = glm::distance(from, to);
    const int fields = std::max(1, int(length / Between + 0.5f));
    const auto moved = shape.Move(Along(from, to));

    shape.look = {palette::PlasterShade, 0.88f};
    shape.Box({0, 0.75f, length / 2}, {0.18f, 1.6f, length});
    shape.look = {palette::PlasterBase, 0.85f};
    shape.Box({0, 0.22f, length / 2}, {0.24f, 0.56f, length});
    shape.Box({0, 1.60f, length / 2}, {0.34f, 0.10f, length}, 0.04f);
    for (int i = 0; i <= fields; ++i) {
        const float z = length * i / fields;
        shape.look = {palette::PlasterTrim, 0.85f};
        shape.Box({0, 0.92f, z}, {0.36f, 1.9f, 0.36f}, 0.03f);
        shape.look = {palette::PlasterBase, 0.85f};
        shape.Box({0, 1.92f, z}, {0.48f, 0.12f, 0.48f}, 0.04f);
    }
}

void AddSheetFence(Shape& shape, float3 from, float3 to) {
    constexpr float SheetWidth = 2, Height = 1.9f;
    const float length = glm::distance(from, to);
    SeededRandom random(uint32_t(length * 10));
    const auto along = shape.Move(Along(from, to));
    const int sheets = int(length / SheetWidth + 0.5f);
    for (int i = 0; i < sheets; ++i) {
        // None stands quite upright, and every fourth one rusts.
        const auto at = shape.Move(Shifted({0, 0, (i + 0.5f) * length / sheets}) *
                                   Turned(random.Float(-3, 3), {0, 1, 0}) *
                                   Turned(random.Float(-2, 2), {0, 0, 1}));
        const float height = Height * random.Float(0.92f, 1.05f);
        const bool rusty = random.Int(0, 3) == 0;
        shape.look = {
            Varied(rusty ? 0x8E5A3C : 0x93A09C, random.Float(-0.12f, 0.12f)), rusty ? 0.9f : 0.6f};
        shape.Box({0, height / 2, 0}, {0.04f, height, length / sheets - 0.03f}, 0.01f);
        if (i % 2) continue;
        shape.look = {palette::Wood, 0.8f};
        shape.Box(
            {0.07f, height / 2 + 0.1f, -SheetWidth / 2}, {0.09f, height + 0.2f, 0.09f}, 0.01f);
    }
}

void AddHouse(Shape& shape, const House& house) {
    constexpr float Storey = 3.1f, WindowsApart = 2.4f;
    const float height = house.storeys * Storey;
    SeededRandom random(house.seed);
    shape.look = {house.wall, 0.9f};
    shape.Box({0, height / 2, 0}, {house.width, height, house.depth}, 0.04f);
    shape.look = {Varied(house.wall, -0.3f), 0.9f};
    shape.Box({0, 0.2f, 0}, {house.width + 0.08f, 0.5f, house.depth + 0.08f}, 0.04f);

    const int windows = std::max(1, int(house.width / WindowsApart));
    for (int side : {0, 180}) {
        const auto turned = shape.Move(Turned(side, {0, 1, 0}));
        for (int i = 0; i < windows * house.storeys; ++i) {
            const float x = (i % windows - (windows - 1) / 2.0f) * WindowsApart;
            shape.look = Pane(random);
            AddPane(shape, {x, i / windows * Storey + 1.7f, house.depth / 2 + 0.02f},
                {random.Int(0, 3) ? 1.1f : 0.9f, 1.15f});
        }
    }
    const auto up = shape.Move(Shifted({0, height, 0}));
    AddHipRoof(shape,
        {.width = house.width + 1.3f,
            .depth = house.depth + 1.3f,
            .rise = house.depth * 0.32f,
            .colour = house.roof,
            .seed = house.seed},
        std::max(0.5f, house.width - house.depth * 0.8f), 0.6f);
}

House VillageHouse(SeededRandom& random, float widest, int oneIsHigh) {
    constexpr uint32_t Plasters[] = {0xF0E7D4, 0xE7D3B5, 0xD9E2DC, 0xF3DDC6, 0xDFE3EA, 0xCFE0D0};
    constexpr uint32_t Roofs[] = {0xB8603F, 0xA9573D, 0xC06A45, 0x9C5A44};
    return {.width = random.Float(8, widest),
        .depth = random.Float(7, 9),
        .storeys = random.Int(1, oneIsHigh) > 1 ? 1 : 2,
        .wall = Plasters[random.Int(0, 5)],
        .roof = Roofs[random.Int(0, 3)],
        .seed = uint32_t(random.Int(1, 9999))};
}
