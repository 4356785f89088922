#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Pieces.h"

namespace {

constexpr float Floor = 0.24f;
constexpr float LoungeWidth = 11.5f, LoungeDepth = 9, LoungeHeight = 3.5f;
constexpr uint32_t Wood = 0x8A5A34, Terracotta = 0xB98E6A, Cushion = 0x2F7D86;

// Looks towards z, as whoever sits there.
void AddSofa(Shape& shape, float width, uint32_t colour) {
    shape.look = {Wood, 0.6f};
    shape.Box({0, 0.12f, -0.05f}, {width, 0.14f, 0.8f}, 0.03f);
    shape.look = {colour, 0.9f};
    const int seats = std::max(1, int(width / 0.65f));
    for (int i = 0; i < seats; ++i) {
        const float x = (i - (seats - 1) / 2.0f) * (width - 0.3f) / seats;
        shape.Box({x, 0.32f, 0}, {(width - 0.34f) / seats, 0.26f, 0.66f}, 0.08f);
        shape.Box({x, 0.62f, -0.36f}, {(width - 0.34f) / seats, 0.5f, 0.2f}, 0.08f);
    }
    for (int side : {-1, 1})
        shape.Box({side * (width / 2 - 0.08f), 0.4f, -0.05f}, {0.18f, 0.46f, 0.78f}, 0.06f);
}

struct Sofa {
    float x, z, heading, width;
};
constexpr Sofa Sofas[] = {
    {3.6f, -1.2f, 90, 2}, {3.6f, 1.6f, 90, 2}, {0.4f, 2.6f, 180, 2}, {0.4f, -2.4f, 0, 2}};

void AddLowTable(Shape& shape, float3 at) {
    shape.look = {Wood, 0.5f};
    shape.Box(at + float3(0, 0.36f, 0), {1.2f, 0.06f, 0.7f}, 0.02f);
    for (int side : {-1, 1})
        shape.Box(at + float3(side * 0.45f, 0.18f, 0), {0.07f, 0.34f, 0.5f}, 0.01f);
    shape.look = {palette::Cream, 0.4f};
    for (float x : {-0.3f, 0.15f}) {
        const auto cup = shape.Move(Shifted(at + float3(x, 0.39f, x * 0.4f)));
        shape.Lathe({{0.035f, 0}, {0.045f, 0.09f}, {0, 0.09f}}, 8);
    }
}

void AddParasol(Shape& shape, float3 at, uint32_t colour) {
    constexpr int Fields = 8;
    constexpr float Radius = 1.5f, High = 2.75f, Low = 2.3f;
    const auto moved = shape.Move(Shifted(at));
    shape.look = {Wood, 0.6f};
    shape.Limb({0, 0, 0}, {0, High + 0.1f, 0}, 0.035f, 0.03f, 6, 1);
    shape.Lathe({{0.42f, 0.72f}, {0.42f, 0.76f}, {0, 0.76f}}, 14);
    shape.look = {palette::Steel, 0.5f};
    shape.Lathe({{0.3f, 0}, {0.28f, 0.08f}, {0, 0.08f}}, 12);
    for (int i = 0; i < Fields; ++i) {
        shape.look = {i % 2 ? palette::Cream : colour, 0.85f, 0, 0.1f};
        const auto corner = [&](int k) {
            const float turn = 2 * Pi * float(k) / Fields;
            return float3(std::cos(turn) * Radius, Low, std::sin(turn) * Radius);
        };
        // Seen from above, and from below.
        const float3 top{0, High, 0}, a = corner(i), b = corner(i + 1);
        const float3 out = glm::normalize(glm::cross(b - top, a - top));
        for (const float3 normal : {out, -out}) {
            const uint32_t first = shape.Vertex({top, normal});
            shape.Vertex({a, normal});
            shape.Vertex({b, normal});
            shape.Triangle(first, first + 1, first + 2);
        }
    }
    for (int i = 0; i < 3; ++i) {
        const float turn = 2 * Pi * float(i) / 3 + at.x;
        const auto stool = shape.Move(Shifted({std::cos(turn) * 0.85f, 0, std::sin(turn) * 0.85f}));
        shape.look = {colour, 0.5f};
        shape.Lathe({{0.16f, 0}, {0.13f, 0.44f}, {0.17f, 0.46f}, {0, 0.46f}}, 8);
    }
}

// An island, a sail and the beach, 3.2 by 1.1 metres. Each layer lies a little before the last.
void AddSeaPicture(Shape& shape) {
    constexpr float HalfWidth = 1.6f, Low = -0.55f, High = 0.55f, Horizon = 0.02f;
    float depth = 0;
    const auto layer = [&](float2 across, int columns, uint32_t below, uint32_t above, auto low,
                           auto high) {
        depth += 0.008f;
        shape.Patch(Steps(columns), {0, 1}, [&](float u, float v) {
            const float x = Blend(across.x, across.y, u);
            shape.look = {Mixed(below, above, v), 0.6f, 0, 0.3f};
            return Spot{{x, Blend(low(u), high(u), v), depth}, {0, 0, 1}};
        });
    };
    const auto level = [](float height) { return [height](float) { return height; }; };
    const float2 whole{-HalfWidth, HalfWidth};
    layer(whole, 1, 0xFBE0B0, 0x58AEDC, level(Horizon), level(High));
    layer({0.62f, 0.98f}, 10, 0xFFF3CF, 0xFFF3CF, level(Horizon), [](float u) {
        return Horizon + 0.18f * std::sqrt(std::max(0.0f, 1 - (2 * u - 1) * (2 * u - 1)));
    });
    layer({-1.5f, 0.4f}, 12, 0x7FB0A8, 0x47788C, level(Horizon), [](float u) {
        return Horizon + 0.36f * std::pow(std::sin(Pi * u), 2.2f) +
               0.04f * std::sin(9 * u) * u * (1 - u);
    });
    layer(whole, 1, 0x2FA3B8, 0x1F7397, level(Low), level(Horizon));
    layer({-0.05f, 0.3f}, 1, 0xE8604C, 0xF7F3E8, level(-0.12f),
        [](float u) { return -0.1f + 0.42f * u; });
    layer(
        {-0.12f, 0.42f}, 4, 0x5A3B26, 0x7A5233,
        [](float u) { return -0.2f + 0.05f * std::abs(2 * u - 1); }, level(-0.13f));
    layer(whole, 14, 0xF1DDB2, 0xFBF3DD, level(Low),
        [](float u) { return -0.42f + 0.16f * u * u + 0.025f * std::sin(11 * u); });
}

}  // namespace

// A roof of tiles on wooden posts, open to the breeze and to the bays.
MeshData MakeGuestLounge() {
    constexpr float HalfX = LoungeWidth / 2, HalfZ = LoungeDepth / 2;
    Shape shape;
    const auto place = shape.Move(Shifted(LoungePlace));
    shape.look = {Terracotta, 0.45f};
    shape.Box({0, Floor / 2, 0}, {LoungeWidth + 1, Floor, LoungeDepth + 1}, 0.04f);
    shape.Box(
        {HalfX + 0.8f, Floor / 4, 0}, {0.7f, Floor / 2, 4}, 0.03f);  // a step towards the bays

    // The wall behind the counter, with a picture of the sea.
    shape.look = {palette::Plaster, 0.88f};
    shape.Box({-HalfX + 0.15f, Floor + 1.6f, 0}, {0.2f, 3.2f, LoungeDepth}, 0.03f);
    shape.look = {palette::Navy, 0.5f};
    shape.Box({-HalfX + 0.27f, 2.3f, 0}, {0.06f, 1.3f, 3.4f}, 0.02f);
    {
        const auto on = shape.Move(Shifted({-HalfX + 0.31f, 2.3f, 0}) * Turned(90, {0, 1, 0}));
        AddSeaPicture(shape);
    }
    shape.look = {Wood, 0.5f};
    shape.Box({-HalfX + 1.5f, Floor + 0.52f, 0}, {0.6f, 1.04f, 4.4f}, 0.04f);
    shape.look = {palette::Cream, 0.4f};
    shape.Box({-HalfX + 1.5f, Floor + 1.07f, 0}, {0.76f, 0.06f, 4.6f}, 0.02f);

    shape.look = {Wood, 0.6f};
    for (float x : {-HalfX + 0.2f, -HalfX / 3, HalfX / 3, HalfX - 0.2f}) {
        for (int side : {-1, 1}) {
            const float z = side * (HalfZ - 0.2f);
            shape.Box({x, Floor + LoungeHeight / 2, z}, {0.22f, LoungeHeight, 0.22f}, 0.03f);
        }
    }
    for (int side : {-1, 1}) {
        shape.Box(
            {0, LoungeHeight + 0.1f, side * (HalfZ - 0.2f)}, {LoungeWidth, 0.26f, 0.2f}, 0.03f);
        shape.Box(
            {side * (HalfX - 0.2f), LoungeHeight + 0.1f, 0}, {0.2f, 0.26f, LoungeDepth}, 0.03f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    for (float x : {-2.5f, 0.5f, 3.5f}) {
        for (float z : {-2.0f, 2.0f})
            shape.Ball({x, 2.85f, z}, {0.2f, 0.15f, 0.2f}, 8);
    }
    for (const Sofa& sofa : Sofas) {
        const auto at = shape.Move(
            Shifted({sofa.x, Floor, sofa.z}) * Turned(sofa.heading, {0, 1, 0}));
        AddSofa(shape, sofa.width, Cushion);
    }
    AddLowTable(shape, {0.4f, Floor, 0});
    const auto up = shape.Move(Shifted({0, Floor + LoungeHeight, 0}));
    AddJogloRoof(shape, LoungeWidth, LoungeDepth);
    return std::move(shape.mesh);
}

std::vector<Seat> LoungeSeats() {
    std::vector<Seat> seats;
    for (const Sofa& sofa : Sofas)
        seats.push_back({LoungePlace + float3(sofa.x, Floor, sofa.z), sofa.heading});
    return seats;
}

// A box with a hatch and an awning, and parasols before it.
MeshData MakeCafe() {
    constexpr float Width = 5.6f, Depth = 2.5f, Height = 2.7f, Sill = 1.05f;
    Shape shape;
    {
        const auto place = shape.Move(
            Shifted(CafePlace + float3(-4.6f, 0.1f, 0)) * Turned(90, {0, 1, 0}));
        shape.look = {palette::Teal, 0.5f};
        shape.Box({0, Height / 2, -Depth / 2 + 0.06f}, {Width, Height, 0.12f}, 0.03f);
        for (int side : {-1, 1})
            shape.Box({side * Width / 2, Height / 2, 0}, {0.12f, Height, Depth}, 0.03f);
        shape.Box({0, Sill / 2, Depth / 2}, {Width, Sill, 0.12f}, 0.03f);
        shape.Box({0, Height - 0.15f, Depth / 2}, {Width, 0.36f, 0.12f}, 0.03f);
        shape.look = {palette::Steel, 0.5f};
        shape.Box({0, Height + 0.06f, 0}, {Width + 0.3f, 0.14f, Depth + 0.3f}, 0.04f);
        shape.look = {Wood, 0.5f};
        shape.Box({0, Sill + 0.03f, Depth / 2 + 0.16f}, {Width - 0.2f, 0.07f, 0.55f}, 0.02f);
        shape.look = {palette::TubeLight, 0.5f, 0, 0.8f};
        shape.Box({0, Height - 0.2f, 0.3f}, {3.6f, 0.05f, 0.1f}, 0.02f);
        // Bottles and a coffee machine.
        constexpr uint32_t Goods[] = {0xD8487A, 0xE0A83A, 0x3E8E63, 0xC9502F, 0x8A5A34};
        for (int i = 0; i < 14; ++i) {
            shape.look = {Goods[i % 5], 0.4f, 0, 0.12f};
            shape.Box({-2.2f + i * 0.2f, 1.85f + i % 2 * 0.02f, -Depth / 2 + 0.25f},
                {0.11f, 0.3f, 0.11f}, 0.03f);
        }
        shape.look = {palette::Chrome, 0.25f, 1};
        shape.Box({1.7f, Sill + 0.32f, Depth / 2 - 0.25f}, {0.7f, 0.5f, 0.4f}, 0.05f);
        constexpr int Stripes = 10;
        for (int i = 0; i < Stripes; ++i) {
            shape.look = {i % 2 ? palette::Cream : 0xE0663Au, 0.85f, 0, 0.1f};
            const float x = (i + 0.5f - Stripes / 2.0f) * Width / Stripes;
            const auto tilted = shape.Move(
                Shifted({x, Height - 0.2f, Depth / 2 + 0.7f}) * Turned(17, {1, 0, 0}));
            shape.Box({0, 0, 0}, {Width / Stripes, 0.04f, 1.5f}, 0.01f);
        }
    }
    constexpr uint32_t Colours[] = {0xE0663A, palette::Teal, palette::Gold};
    for (int i = 0; i < 3; ++i)
        AddParasol(
            shape, CafePlace + float3(1.2f + i % 2 * 3.8f, 0.1f, -3.6f + i * 3.4f), Colours[i]);
    return std::move(shape.mesh);
}

namespace {

// Cloth between two high and two low corners, seen from above and from below.
void AddSail(Shape& shape, float3 from, float2 size, uint32_t colour) {
    constexpr float High = 3.9f, Low = 2.9f;
    const auto sail = [=](float u, float v) {
        const float across = std::lerp(u, 1 - u, v);  // the high corners lie across from each other
        const float sag = 0.25f * std::sin(Pi * u) * std::sin(Pi * v);
        return from + float3(u * size.x, std::lerp(High, Low, across) - sag, v * size.y);
    };
    shape.look = {colour, 0.85f, 0, 0.02f};
    shape.Sheet(6, 6, [&](float u, float v) { return sail(v, u); });
    shape.Sheet(6, 6, [&](float u, float v) { return sail(u, v) - float3(0, 0.03f, 0); });
    shape.look = {0xEFF1EE, 0.4f};
    for (int corner = 0; corner < 4; ++corner) {
        const float3 top = sail(float(corner & 1), float(corner >> 1));
        shape.Limb({top.x, 0, top.z}, top + float3(0, 0.15f, 0), 0.07f, 0.05f, 6, 1);
    }
}

}  // namespace

// Yellow machines with their hoses, under sails that give shade.
MeshData MakeVacuums() {
    constexpr int Places = 6;
    constexpr float Apart = 4.5f;
    using layout::Vacuums;
    Shape shape;
    for (int i = 0; i < Places; ++i) {
        const float z = Vacuums.south + 3.45f + Apart * float(i);
        const auto at = shape.Move(Shifted({30.2f, 0, z}));
        shape.look = {palette::Platform, 0.85f};
        shape.Box({0, 0.1f, 0}, {1, 0.2f, 1}, 0.04f);
        shape.look = {palette::Gold, 0.35f};
        shape.Lathe({{0.3f, 0.2f}, {0.3f, 1.25f}, {0.24f, 1.4f}, {0, 1.42f}}, 14);
        shape.look = {palette::Navy, 0.35f};
        shape.Lathe({{0.31f, 0.75f}, {0.31f, 1}}, 14);
        shape.look = {palette::Steel, 0.6f};
        shape.Pipe({{-0.25f, 0.5f, 0}, {-0.6f, 0.15f, 0.1f}, {-0.9f, 0.5f, 0.25f},
                       {-0.6f, 1, 0.35f}, {-0.3f, 1.25f, 0.3f}},
            0.05f, 6);
    }
    for (int i = 0; i < Places; i += 2)
        AddSail(shape, {24.4f, 0, Vacuums.south + 1.4f + Apart * float(i)},
            {6.6f, 2 * Apart - 0.5f}, i == 2 ? 0x4FB3D9u : palette::Cream);
    return std::move(shape.mesh);
}
