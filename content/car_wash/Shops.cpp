#include "content/buildings/Stalls.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/car_wash/Pieces.h"
#include "engine/base/Random.h"

namespace {

// Flat-roofed, with a shopfront under an awning, a board above it and a water tank on the roof.
struct Shop {
    float width, depth = 7;
    int storeys = 1;
    uint32_t wall, accent;
};
constexpr float Storey = 3.5f;

void AddAwning(Shape& shape, float width, uint32_t colour) {
    const int stripes = std::max(2, int(width / 0.55f));
    const auto tilted = shape.Move(Shifted({0, 2.75f, 0.75f}) * Turned(14, {1, 0, 0}));
    for (int i = 0; i < stripes; ++i) {
        shape.look = {i % 2 ? palette::Cream : colour, 0.85f};
        shape.Box({(i + 0.5f - stripes / 2.0f) * width / stripes, 0, 0},
            {width / stripes, 0.05f, 1.5f}, 0.01f);
    }
}

void AddShop(Shape& shape, const Shop& shop, uint32_t seed) {
    const float height = shop.storeys * Storey, front = shop.depth / 2;
    shape.look = {shop.wall, 0.88f};
    shape.Box({0, height / 2, 0}, {shop.width, height, shop.depth}, 0.05f);
    shape.look = {Varied(shop.wall, -0.22f), 0.9f};
    shape.Box({0, 0.2f, 0}, {shop.width + 0.08f, 0.4f, shop.depth + 0.08f}, 0.03f);
    shape.Box({0, height + 0.2f, 0}, {shop.width + 0.2f, 0.5f, shop.depth + 0.2f}, 0.05f);
    {
        const auto pane = shape.Move(Shifted({0, 1.45f, front}));
        AddWindow(shape, {shop.width - 1.4f, 2.1f}, seed);
    }
    shape.look = {shop.accent, 0.5f};
    shape.Box({0, 3.15f, front + 0.08f}, {shop.width - 0.3f, 0.66f, 0.14f}, 0.03f);
    shape.look = {palette::Cream, 0.6f, 0, 0.5f};
    shape.Box({0, 3.15f, front + 0.16f}, {shop.width * 0.55f, 0.2f, 0.03f}, 0.01f);
    {
        const auto on = shape.Move(Shifted({0, 0, front}));
        AddAwning(shape, shop.width - 0.4f, shop.accent);
    }
    for (int storey = 1; storey < shop.storeys; ++storey) {
        for (float x = -shop.width / 2 + 1.5f; x < shop.width / 2 - 0.8f; x += 2.3f) {
            const auto window = shape.Move(Shifted({x, storey * Storey + 2, front}));
            AddWindow(shape, {1.3f, 1.4f}, seed + uint32_t(x * 10 + 90));
        }
    }
    const auto tank = shape.Move(Shifted({shop.width * 0.28f, height + 0.4f, -shop.depth * 0.25f}));
    shape.look = {0xD98A2E, 0.45f};
    shape.Lathe({{0.6f, 0}, {0.64f, 0.3f}, {0.6f, 0.6f}, {0.64f, 0.9f}, {0.6f, 1.1f}, {0.2f, 1.35f},
                    {0, 1.36f}},
        12);
}

}  // namespace

// Until there is money for it.
MeshData MakePlotToBuild() {
    Shape shape;
    constexpr float Half = 2.6f;
    for (int side : {-1, 1}) {
        AddSheetFence(shape, {-Half, 0, side * Half}, {Half, 0, side * Half});
        AddSheetFence(shape, {side * Half, 0, -Half}, {side * Half, 0, Half});
    }
    const auto heap = shape.Move(Shifted({0.4f, 0, 0.3f}));
    AddHeap(shape, 1.5f, palette::Sand);
    return std::move(shape.mesh);
}

// Neighbours: shops with homes above them, and stalls on the pavement before them.
MeshData MakeShopRow() {
    constexpr uint32_t Walls[] = {0xEADFC8, 0xE0B99A, 0xBFD0D6, 0xE9E4D8, 0xCFE0D0};
    constexpr uint32_t Accents[] = {0x2F6FA8, 0xC9502F, 0x3E8E63, 0xE0A83A, 0xB3262D};
    constexpr float Width = 4.8f;
    Shape shape;
    SeededRandom random(23);
    for (int i = 0; i < 4; ++i) {
        const auto at = shape.Move(
            Shifted({-41.5f - i * Width, 0, -49.5f}) * Turned(180, {0, 1, 0}));
        AddShop(shape,
            {.width = Width - 0.04f,
                .depth = 9,
                .storeys = 2 + random.Int(0, 1),
                .wall = Walls[i],
                .accent = Accents[i]},
            uint32_t(40 + i));
    }
    for (int i = 0; i < 2; ++i) {
        const auto at = shape.Move(Shifted({46.5f + i * 5.4f, 0, -55.2f}) * Turned(180, {0, 1, 0}));
        AddStall(shape, Accents[i + 1]);
    }
    return std::move(shape.mesh);
}
