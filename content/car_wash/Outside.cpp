#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Pieces.h"
#include "content/grounds/Beds.h"
#include "content/grounds/Country.h"
#include "engine/base/Random.h"

namespace {

using layout::Plot;

constexpr uint32_t Neon = 0x1C9BFF;

// A drop of water that shines, flat and round, with a glint on it.
void AddDrop(Shape& shape, float height) {
    const auto flat = shape.Move(glm::scale(mat4(1), float3(height, height, height * 0.3f)));
    shape.look = {.colour = 0x128CE8, .roughness = 0.2f, .glow = 0.9f};
    shape.Lathe({{0, -0.42f}, {0.18f, -0.38f}, {0.3f, -0.24f}, {0.32f, -0.08f}, {0.25f, 0.1f},
                    {0.13f, 0.3f}, {0.04f, 0.5f}, {0, 0.56f}},
        20);
    shape.look = {.colour = 0xF4FBFF, .roughness = 0.3f, .glow = 1};
    for (int face : {-1, 1})
        shape.Ball({-0.13f * float(face), -0.14f, 0.24f * float(face)}, {0.05f, 0.09f, 0.06f}, 8);
}

void AddNeonFrame(Shape& shape, float2 size, float z) {
    shape.look = {.colour = Neon, .roughness = 0.4f, .glow = 1};
    const float x = size.x / 2, y = size.y / 2;
    const float3 corners[] = {{-x, -y, z}, {-x, y, z}, {x, y, z}, {x, -y, z}};
    for (int i = 0; i < 4; ++i)
        shape.Limb(corners[i], corners[(i + 1) % 4], 0.05f, 0.05f, 5, 1);
}

}  // namespace

MeshData MakeWashWalls() {
    Shape shape;
    AddBoundaryWall(shape, {Plot.west, 0, Plot.north}, {Plot.east, 0, Plot.north});
    AddBoundaryWall(shape, {Plot.west, 0, -57.6f}, {Plot.west, 0, Plot.north});
    AddBoundaryWall(shape, {Plot.east, 0, -57.6f}, {Plot.east, 0, Plot.north});
    for (int i = 0; i < 3; ++i) {
        const auto flag = shape.Move(Shifted({22 + i * 2.6f, 0, -56.2f}));
        AddFlag(shape, 7.5f);
    }
    return std::move(shape.mesh);
}

// Stands whether or not all the bays below it are built.
MeshData MakeSignFrame() {
    constexpr float Posts = 6, Depth = 0.34f;
    Shape shape;
    const auto place = shape.Move(Shifted(SignPlace));
    shape.look = {0xEFF1EE, 0.35f};
    for (int side : {-1, 1})
        shape.Box({side * Posts, -SignPlace.y / 2 + 0.45f, 0.4f},
            {Depth, SignPlace.y + 0.9f, Depth}, 0.05f);
    for (float y : {-0.62f, 0.62f})
        shape.Box({0, y, 0.4f}, {2 * Posts, 0.16f, 0.16f}, 0.03f);
    for (int i = 0; i <= 10; ++i) {
        const float x = (i / 5.0f - 1) * Posts;
        if (i < 10)
            shape.Limb({x, i % 2 ? -0.6f : 0.6f, 0.4f}, {x + Posts / 5, i % 2 ? 0.6f : -0.6f, 0.4f},
                0.04f, 0.04f, 5, 1);
    }
    const auto looksSouth = shape.Move(Turned(180, {0, 1, 0}));
    AddSignBoard(shape, SignSize);
    AddNeonFrame(shape, SignSize + 0.34f, SignDepth);
    const auto emblem = shape.Move(Shifted({SignSize.x / 2 - 0.5f, 0.15f, SignDepth + 0.25f}));
    AddDrop(shape, 2.5f);
    return std::move(shape.mesh);
}

// Every third one, round the board.
MeshData MakeSignBulbs(int group) {
    constexpr float Apart = 0.78f, Radius = 0.12f;
    const float2 size = SignSize + 0.86f;
    const float round = 2 * (size.x + size.y);
    const int count = 3 * int(round / Apart / 3);
    Shape shape;
    const auto place = shape.Move(Shifted(SignPlace) * Turned(180, {0, 1, 0}));
    shape.look = {.colour = 0xFF9A1C, .roughness = 0.3f, .glow = 1};
    for (int i = group; i < count; i += 3) {
        float way = float(i) * round / float(count);
        float2 at = -size / 2.0f;
        for (const float2 side : {float2(size.x, 0), {0, size.y}, {-size.x, 0}, {0, -size.y}}) {
            const float length = glm::length(side), part = std::clamp(way, 0.0f, length);
            at += side * (part / length);
            way -= length;
        }
        shape.Ball({at.x, at.y, SignDepth}, float3(Radius), 6);
    }
    return std::move(shape.mesh);
}

MeshData MakePylon() {
    constexpr float Width = 2.9f, Height = 7.6f;
    Shape shape;
    const auto place = shape.Move(Shifted(PylonPlace));
    shape.look = {0xB9B1A2, 0.85f};
    shape.Box({0, 0.2f, 0}, {Width + 0.9f, 0.5f, 1.3f}, 0.06f);
    shape.look = {palette::Navy, 0.35f};
    shape.Box({0, Height / 2 + 0.3f, 0}, {Width, Height, 0.5f}, 0.12f);
    shape.look = {palette::Gold, 0.3f, 1};
    for (int side : {-1, 1})
        shape.Box(
            {side * (Width / 2 + 0.02f), Height / 2 + 0.3f, 0}, {0.09f, Height, 0.56f}, 0.03f);
    const auto top = shape.Move(Shifted({0, Height - 1.1f, 0}));
    AddDrop(shape, 2.3f);
    return std::move(shape.mesh);
}

// Along the road, with wires that sag from pole to pole.
MeshData MakePowerLine() {
    constexpr float Apart = 28, Z = -59.1f, Top = 8.6f;
    constexpr int Poles = 9;
    Shape shape;
    for (int i = 0; i < Poles; ++i) {
        const float x = (i - Poles / 2) * Apart - 10;
        shape.look = {0x9A968C, 0.85f};
        shape.Limb({x, 0, Z}, {x, Top, Z}, 0.16f, 0.1f, 8, 1);
        shape.look = {palette::Steel, 0.5f};
        for (float y : {Top - 0.3f, Top - 1.2f})
            shape.Box({x, y, Z}, {0.1f, 0.1f, 1.9f}, 0.02f);
        if (i % 3 == 1) {
            shape.look = {0x7E8688, 0.5f};
            const auto can = shape.Move(Shifted({x, Top - 2.9f, Z + 0.5f}));
            shape.Lathe({{0.3f, 0}, {0.3f, 0.9f}, {0, 1}}, 12);
        }
        if (i + 1 == Poles) break;
        shape.look = {palette::Rubber, 0.7f};
        for (const float2 wire : {float2(Top - 0.2f, -0.85f), {Top - 0.2f, 0.85f},
                 {Top - 1.1f, -0.8f}, {Top - 1.1f, 0.1f}, {Top - 1.1f, 0.8f}}) {
            std::vector<float3> points;
            for (int part = 0; part <= 6; ++part) {
                const float share = float(part) / 6, sag = 4 * share * (1 - share);
                points.push_back(
                    {x + share * Apart, wire.x - sag * (0.5f + 0.15f * wire.y), Z + wire.y});
            }
            shape.Pipe(points, 0.018f, 3);
        }
    }
    return std::move(shape.mesh);
}

// Beyond the wall, where one looks over the bays to the west.
MeshData MakeWashFields() {
    constexpr float Edge = Plot.west - 3;
    MeshData fields = MakeRiceFields({-236, -20}, {Edge, 38});
    fields.Append(MakeRiceFields({-61, -53}, {Edge, -21}));
    return fields;
}

// Hedges along the lanes, and beds round the trees.
MeshData MakeWashGardens() {
    Plants plants = Garden();
    struct Hedge {
        float2 from, to;
    };
    constexpr Hedge Hedges[] = {
        {{-25.6f, -28.4f}, {0, -28.4f}},
        {{4, -28.4f}, {29.6f, -28.4f}},
        {{-25.6f, -57.6f}, {layout::HandWashIn.west - 0.5f, -57.6f}},
        {{4, -57.6f}, {29.8f, -57.6f}},
        {{-35.4f, -56}, {-35.4f, -22}},
        {{-25.6f, 11}, {-11, 11}},
        {{22, 14.6f}, {29.8f, 14.6f}},
        {{38.9f, -56}, {38.9f, 20}},
    };
    uint32_t seed = 1;
    for (const Hedge& hedge : Hedges)
        plants.AddClippedHedge(
            {hedge.from.x, 0, hedge.from.y}, {hedge.to.x, 0, hedge.to.y}, seed++);
    // Flowers before those that one looks at most.
    for (float x = -24; x < 30; x += 2.6f) {
        if (x > -1 && x < 5) continue;
        const uint32_t colour = int(x + 30) / 5 % 2 ? palette::Flowers : 0xF0B93Au;
        plants.AddFlowers({x, 0, -29.3f}, {0.75f, 0.32f, 0.5f}, seed++, colour);
    }
    for (const float3 pot : {float3(0, 0.1f, -18.6f), {12, 0.1f, -18.6f}, {0, 0.1f, -11},
             {12, 0.1f, -11}, {-11, 0.1f, -7}, {-11, 0.1f, 5}, {0, 0.1f, 14}, {12, 0.1f, 14}})
        AddPotted(plants, pot, seed++);
    AddRing(plants, {20, 0, -40}, 1.8f, 9);
    return WithParts("", {&plants.leaves, &plants.wood});
}
