#include "content/buildings/Walls.h"

#include "content/buildings/Roofs.h"
#include "engine/drawing/Quality.h"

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

constexpr float Storey = 3.1f, WindowsApart = 2.4f, WindowUp = 1.7f;

void AddHomeWindow(Shape& shape, float2 size, const Look& pane) {
    const float2 half = size / 2.0f;
    if (Quality::Now().plain) {  // three flat layers, the widest one behind
        shape.look = {palette::PlasterTrim, 0.7f};
        AddPane(shape, {0, 0, 0.02f}, size + 0.16f);
        AddPane(shape, {0, 0, 0.08f}, {0.08f, size.y});
        shape.look = pane;
        return AddPane(shape, {0, 0, 0.05f}, size);
    }
    shape.look = pane;
    AddPane(shape, {0, 0, 0.02f}, size);
    shape.look = {palette::PlasterTrim, 0.7f};
    shape.Box({0, -half.y - 0.06f, 0.07f}, {size.x + 0.3f, 0.1f, 0.18f}, 0);
    shape.Box({0, half.y + 0.07f, 0.16f}, {size.x + 0.4f, 0.08f, 0.36f}, 0);
    for (const float x : {-half.x, 0.0f, half.x})
        shape.Box({x, 0, 0.03f}, {0.08f, size.y, 0.08f}, 0);
    shape.Box({0, half.y - 0.32f, 0.03f}, {size.x, 0.06f, 0.07f}, 0);
}

// They stand open on both sides of a window.
void AddShutters(Shape& shape, float2 size, uint32_t colour) {
    const float2 half = size / 2.0f;
    for (const float side : {-1.0f, 1.0f}) {
        constexpr int Louvres = 5;
        const float x = side * (half.x + size.x / 4 + 0.05f);
        shape.look = {colour, 0.7f};
        if (Quality::Now().plain) {
            AddPane(shape, {x, 0, 0.04f}, {size.x / 2, size.y});
            continue;
        }
        shape.Box({x, 0, 0.04f}, {size.x / 2, size.y, 0.05f}, 0);
        shape.look = {Varied(colour, -0.3f), 0.8f};
        for (int i = 0; i < Louvres; ++i) {
            const float y = (float(i) + 0.5f) / Louvres * (size.y - 0.16f) - half.y + 0.08f;
            const float3 right{size.x / 4 - 0.07f, 0, 0}, up{0, 0.045f, 0}, at{x, y, 0.07f};
            shape.Quad(at - right - up, at + right - up, at + right + up, at - right + up);
        }
    }
}

// Two steps up to the door, under a small roof of its own on two posts. A lamp hangs there, and
// over the door there is glass.
void AddPorch(Shape& shape, uint32_t wood, uint32_t roof, const Look& pane, uint32_t seed) {
    constexpr float Floor = 0.32f, DoorHeight = 1.95f, Half = 1.35f, Deep = 1.5f, Eaves = 2.75f;
    shape.look = {0xB9A58C, 0.85f};
    shape.Box({0, Floor / 2, Deep / 2}, {2 * Half, Floor, Deep}, 0.03f);
    shape.Box({0, Floor / 4, Deep + 0.18f}, {1.5f, Floor / 2, 0.36f}, 0.02f);
    shape.look = {palette::PlasterTrim, 0.7f};
    shape.Box({0, Floor + 1.19f, 0.02f}, {1.2f, 2.38f, 0.08f}, 0);
    for (const float x : {-Half + 0.12f, Half - 0.12f}) {
        shape.Box({x, (Floor + Eaves) / 2, Deep - 0.14f}, {0.14f, Eaves - Floor, 0.14f}, 0.02f);
        shape.Box({x, Floor + 0.2f, Deep - 0.14f}, {0.24f, 0.4f, 0.24f}, 0.02f);
    }
    shape.Box({0, Eaves, Deep - 0.14f}, {2 * Half, 0.16f, 0.12f}, 0);
    shape.look = {wood, 0.55f};
    shape.Box({0, Floor + DoorHeight / 2, 0.06f}, {0.96f, DoorHeight, 0.06f}, 0);
    shape.look = {Varied(wood, -0.25f), 0.6f};
    for (const float y : {0.5f, 1.4f})
        shape.Box({0, Floor + y, 0.1f}, {0.62f, y > 1 ? 0.75f : 0.6f, 0.02f}, 0);
    shape.look = pane;
    AddPane(shape, {0, Floor + DoorHeight + 0.2f, 0.07f}, {0.96f, 0.24f});
    shape.look = {.colour = 0xFFD9A0, .roughness = 0.3f, .glow = 0.9f};
    shape.Ball({0, Eaves - 0.28f, Deep / 2}, float3(0.11f), 6);
    const auto up = shape.Move(Shifted({0, Eaves + 0.08f, Deep / 2 - 0.4f}));
    AddHipRoof(shape, {2 * Half + 0.6f, Deep + 1.6f, 0.75f, roof, seed}, 1.4f, 0.4f);
}

// The way to the road between two bushes, and for some a tank on a frame, which saves water for
// the hours without any.
void AddFrontGarden(Shape& shape, float width, uint32_t seed) {
    shape.look = {palette::Paving, 0.9f};
    shape.Box({0, 0.06f, 3.4f}, {1.3f, 0.14f, 3.2f}, 0);
    for (const float side : {-1.0f, 1.0f}) {
        shape.look = {Varied(0x55803A, side * 0.05f), 0.95f};
        shape.Ball({side * 2.1f, 0.35f, 0.9f}, {0.75f, 0.6f, 0.5f}, Quality::Now().plain ? 5 : 8);
    }
    if (seed % 3 || Quality::Now().plain) return;
    constexpr float Stand = 2.4f, Radius = 0.55f;
    const auto at = shape.Move(Shifted({width / 2 + 1, 0, -1.5f}));
    shape.look = {palette::Steel, 0.6f};
    for (const float2 foot : {float2(-0.4f, -0.4f), {0.4f, -0.4f}, {0.4f, 0.4f}, {-0.4f, 0.4f}})
        shape.Box({foot.x, Stand / 2, foot.y}, {0.08f, Stand, 0.08f}, 0);
    shape.Box({0, Stand, 0}, {1.1f, 0.08f, 1.1f}, 0);
    shape.look = {palette::Orange, 0.4f};
    shape.Lathe({{Radius, Stand}, {Radius, Stand + 1.1f}, {Radius, Stand + 1.1f},
                    {0.25f, Stand + 1.3f}, {0, Stand + 1.35f}},
        10);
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
    constexpr uint32_t Woods[] = {0x4F7A5C, 0x7A4A30, 0x3F6F78, 0x9A6236, 0x5E7F95};
    const uint32_t wood = Woods[house.seed % std::size(Woods)];
    const float height = house.storeys * Storey;
    SeededRandom random(house.seed);
    shape.look = {house.wall, 0.9f};
    shape.Box({0, height / 2, 0}, {house.width, height, house.depth}, 0.04f);
    shape.look = {Varied(house.wall, -0.3f), 0.9f};
    shape.Box({0, 0.2f, 0}, {house.width + 0.08f, 0.5f, house.depth + 0.08f}, 0.04f);

    const int windows = std::max(1, int(house.width / WindowsApart));
    for (int side : {0, 180}) {
        const auto turned = shape.Move(OnWall(side, house.depth / 2));
        const bool front = house.near && side == 0;
        for (int i = 0; i < windows * house.storeys; ++i) {
            const float x = (i % windows - (windows - 1) / 2.0f) * WindowsApart;
            const Look pane = Pane(random);
            const float2 size{random.Int(0, 3) ? 1.1f : 0.9f, 1.15f};
            if (front && i == windows / 2) {
                const auto at = shape.Move(Shifted({x, 0, 0}));
                AddPorch(shape, wood, house.roof, pane, house.seed);
                AddFrontGarden(shape, house.width - 2 * x, house.seed);
                continue;
            }
            const auto at = shape.Move(Shifted({x, i / windows * Storey + WindowUp, 0}));
            if (front) {
                AddHomeWindow(shape, size, pane);
                if (house.seed / 3 % 3) AddShutters(shape, size, wood);
                continue;
            }
            shape.look = pane;
            AddPane(shape, {0, 0, 0.02f}, size);
        }
    }
    if (house.near) {
        for (int i = 0; i < 2 * house.storeys; ++i) {
            const auto at = shape.Move(OnWall(i % 2 ? 90 : -90, house.width / 2) *
                                       Shifted({0, i / 2 * Storey + WindowUp, 0}));
            AddHomeWindow(shape, {1.1f, 1.15f}, Pane(random));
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
