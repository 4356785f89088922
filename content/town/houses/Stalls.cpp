#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr uint32_t Bamboo = 0xB99B5A, Tarpaulin = 0x2E6FA8;

// Jars, fruit and bags of crackers along a board.
void AddTreats(Shape& shape, float width, SeededRandom& random) {
    constexpr float Apart = 0.32f;
    constexpr int Round = 7;
    const int count = int(width / Apart);
    for (int i = 0; i < count; ++i) {
        const uint32_t colour = OneOf(
            random, {palette::Red, palette::Gold, 0x7FA23E, palette::Orange, 0xE3D7B8, 0xC98A45});
        const auto at = shape.Move(Shifted({(float(i) + 0.5f) * Apart - width / 2, 0, 0}));
        shape.look = {colour, 0.35f, 0, 0.08f};
        if (Quality::Now().plain) {
            AddMound(shape, {-0.1f, 0, -0.1f}, {0.1f, random.Float(0.12f, 0.3f), 0.1f}, 0.03f);
            continue;
        }
        switch (random.Int(0, 3)) {
        case 0:  // a jar with its lid
            shape.Lathe({{0.1f, 0}, {0.11f, 0.22f}, {0.08f, 0.26f}}, Round);
            shape.look = {palette::Red, 0.4f, 0, 0.05f};
            shape.Lathe({{0.09f, 0.26f}, {0.09f, 0.3f}, {0, 0.31f}}, Round);
            break;
        case 1:  // sauce
            for (const float x : {-0.06f, 0.06f}) {
                shape.look.colour = x < 0 ? 0xB3262D : 0x3A2418;
                const auto bottle = shape.Move(Shifted({x, 0, 0}));
                shape.Lathe({{0.045f, 0}, {0.045f, 0.18f}, {0.015f, 0.25f}, {0, 0.29f}}, Round);
            }
            break;
        default:  // a dish of fruit or cakes
            shape.look.colour = palette::Cream;
            shape.Lathe({{0.09f, 0}, {0.15f, 0.06f}, {0, 0.05f}}, Round);
            const auto dish = shape.Move(Shifted({0, 0.07f, 0}));
            AddFruit(shape, {0.27f, 0.27f}, 0.065f, colour);
        }
    }
}

// What keeps the flies off the food.
void AddCase(Shape& shape) {
    if (Quality::Now().plain) return;
    for (const float x : {-0.86f, 0.86f}) {
        for (const float z : {-0.36f, 0.36f})
            AddPost(shape, {x, 1.08f, z}, 0.52f, 0.03f);
    }
    AddSlab(shape, {-0.9f, 1.6f, -0.4f}, {0.9f, 1.64f, 0.4f});
}

void AddWheel(Shape& shape) {
    constexpr float Radius = 0.34f, Half = 0.025f, Rim = 0.27f;
    shape.look = {palette::Rubber, 0.9f};
    if (Quality::Now().plain) {
        shape.Lathe({{0, -Half}, {Radius, -Half}, {Radius, Half}, {0, Half}}, 8);
        return;
    }
    shape.Lathe({{Rim, -Half}, {Radius, -Half}, {Radius, Half}, {Rim, Half}}, 14);
    shape.look = {palette::Chrome, 0.4f};
    for (int spoke = 0; spoke < 3; ++spoke) {
        const auto turned = shape.Move(Turned(float(spoke) * 60 + 15, {0, 1, 0}));
        AddSlab(shape, {-0.28f, -0.012f, -0.012f}, {0.28f, 0.012f, 0.012f});
    }
}

void AddUmbrella(Shape& shape, uint32_t colour) {
    constexpr int Panels = 8;
    constexpr float Radius = 1.3f, Low = 2.05f, High = 2.6f;
    shape.look = {palette::Chrome, 0.5f};
    AddPost(shape, {0, 0, 0}, High, 0.05f);
    for (int i = 0; i < Panels; ++i) {
        const auto rim = [](int at) {
            const float turn = 2 * Pi * float(at) / Panels;
            return float3(std::sin(turn) * Radius, Low, std::cos(turn) * Radius);
        };
        shape.look = {i % 2 ? palette::Cream : colour, 0.85f};
        for (const float under : {0.0f, -0.02f}) {
            const float3 out = under < 0 ? float3(0, -1, 0) : Unit(rim(i) + rim(i + 1));
            const uint32_t top = shape.Vertex({{0, High + under, 0}, out});
            shape.Vertex({rim(i), out});
            shape.Vertex({rim(i + 1), out});
            shape.Triangle(top, top + 1, top + 2);
        }
    }
}

}  // namespace

void AddWarung(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Wide = 4.6f, High = 2.5f, Counter = -1.5f;
    Shape& walls = block.walls;
    const uint32_t paint = OneOf(random, {0x3E7C8C, 0x6B8F4E, 0xB98A4A, 0xC46A4A, 0xD9C9A0});
    const uint32_t sign = uint32_t(random.Int(0, 99));
    // The back room, then the open half before it.
    walls.look = {paint, 0.9f};
    AddVolume(block, {-Wide / 2, 0, -WarungPlot.y}, {Wide / 2, High, -2.6f});
    walls.look = {OneOf(random, {0x8E5A3C, 0x93A09C, 0xA8603F}), 0.7f};
    const float3 back{0, High + 0.55f, -WarungPlot.y - 0.2f}, front{0, High - 0.05f, 0.35f},
        half{Wide / 2 + 0.25f, 0, 0};
    walls.Quad(front - half, front + half, back + half, back - half);
    const float3 under{0, -0.05f, 0};
    walls.look = {0x9A8462, 0.9f, 0, 0.08f};
    walls.Quad(
        back - half + under, back + half + under, front + half + under, front - half + under);
    block.AddCover({-half.x, back.z}, {half.x, 0}, High);
    {
        const auto board = block.Move(Shifted({0, High + 0.32f, 0.3f}));
        AddSign(block, SignKind::Food, sign, 3.2f);
        if (block.near) {
            walls.look = {palette::Wood, 0.8f};
            AddSlab(walls, {-1.62f, -0.42f, -0.06f}, {1.62f, 0.42f, -0.01f});
        }
    }
    if (!block.near) return;

    walls.look = {Bamboo, 0.75f};
    for (const float x : {-Wide / 2, Wide / 2})
        AddPost(walls, {x, 0, 0.1f}, High - 0.05f, 0.09f);
    walls.look = {Varied(paint, -0.15f), 0.85f};
    AddSlab(
        walls, {-Wide / 2 + 0.2f, 0, Counter - 0.25f}, {Wide / 2 - 0.2f, 0.92f, Counter + 0.25f});
    block.AddSolid({0, 0.5f, Counter}, {Wide - 0.2f, 1, 0.5f});
    {
        const auto board = walls.Move(Shifted({0, 0.92f, Counter}));
        AddTreats(walls, Wide - 0.8f, random);
    }
    {
        const auto shelf = walls.Move(Shifted({0, 0.9f, -2.58f}));
        AddGoods(walls, {Wide - 0.4f, 1.45f}, random, Trade::Snacks);
    }
    {
        const auto bulb = walls.Move(Shifted({0, High - 0.1f, -1}));
        AddTube(walls, 0.8f);
    }
    const auto bench = walls.Move(Shifted({0, 0, -0.6f}));
    walls.look = {palette::Wood, 0.75f};
    AddSlab(walls, {-1.6f, 0.4f, -0.15f}, {1.6f, 0.46f, 0.15f});
    block.AddSolid({0, 0.23f, 0}, {3.2f, 0.46f, 0.3f});
    for (const float x : {-1.4f, 1.4f})
        AddSlab(walls, {x - 0.03f, 0, -0.12f}, {x + 0.03f, 0.4f, 0.12f});
    AddShine(block, {0, 0.4f}, {3.4f, 2.8f}, 0.4f);
}

void AddStall(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    Shape& walls = block.walls;
    const auto middle = block.Move(Shifted({0, 0, -StallPlot.y / 2}));
    const uint32_t paint = OneOf(
        random, {palette::Teal, palette::Red, 0x2E6FA8, palette::Green, palette::Orange});
    const bool umbrella = random.Int(0, 1);
    walls.look = {paint, 0.5f};
    AddSlab(walls, {-0.85f, 0.42f, -0.4f}, {0.85f, 1.02f, 0.4f});
    block.AddSolid({0, 1, 0}, {1.7f, 2, 0.8f});
    if (!block.near) return;

    // A case with the food on the cart, under its own little roof.
    walls.look = {palette::Cream, 0.6f};
    AddSlab(walls, {-0.95f, 1.02f, -0.45f}, {0.95f, 1.08f, 0.45f});
    AddCase(walls);
    {
        const auto food = walls.Move(Shifted({0, 1.08f, 0}));
        AddTreats(walls, 1.6f, random);
    }
    for (const float z : {-0.42f, 0.42f}) {
        const auto wheel = walls.Move(Shifted({0.35f, 0.34f, z}) * Turned(90, {1, 0, 0}));
        AddWheel(walls);
    }
    if (umbrella) {
        AddUmbrella(walls, paint);
    } else {
        walls.look = {palette::Cream, 0.6f};
        for (const float x : {-0.8f, 0.8f})
            AddPost(walls, {x, 1.08f, 0.36f}, 0.95f, 0.05f);
        walls.look = {paint, 0.7f};
        AddSlab(walls, {-1.05f, 2.03f, -0.6f}, {1.05f, 2.09f, 0.65f});
    }
    {
        const auto board = block.Move(Shifted({0, 0.73f, 0.42f}));
        AddSign(block, SignKind::Food, uint32_t(random.Int(0, 99)), 1.6f);
    }
    for (const float x : {-1.5f, 1.5f}) {
        walls.look = {x > 0 ? palette::Red : Tarpaulin, 0.5f};
        const auto stool = walls.Move(Shifted({x, 0, 0.5f}));
        AddMound(walls, {-0.19f, 0, -0.19f}, {0.19f, 0.4f, 0.19f}, 0.05f);
        AddSlab(walls, {-0.16f, 0.4f, -0.16f}, {0.16f, 0.43f, 0.16f});
    }
    AddShine(block, {0, 0}, {2.4f, 2.2f}, 0.35f);
}
