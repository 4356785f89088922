#include "content/town/houses/Parts.h"
#include "content/town/houses/Places.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr uint32_t Concrete = 0xB8AE9C;

// A shop in a house of its own, its glass front at the back of the yard.
struct Shop {
    std::string_view sign;
    float2 plot;
    float yard;
    int floors = 1;
    uint32_t wall, band, frame;
    float signWidth = 6.8f;
    Trade trade = Trade::Groceries;
};

void AddShopHouse(Block& block, const Shop& shop, SeededRandom& random) {
    constexpr float GroundFloor = 4.2f, Storey = 3.4f;
    Shape& walls = block.walls;
    const float half = shop.plot.x / 2 - 0.8f, back = -shop.plot.y + 1,
                high = GroundFloor + float(shop.floors - 1) * Storey + 1.1f;
    AddPavement(block, {-shop.plot.x / 2, -shop.plot.y}, {shop.plot.x / 2, 0}, Concrete);
    walls.look = {shop.wall, 0.85f};
    AddVolume(block, {-half, 0, back}, {half, high, -shop.yard});

    const auto front = block.Move(Shifted({0, 0, -shop.yard}));
    const float2 window{2 * half - 1.2f, 2.8f};
    if (block.near) {
        AddShopWindow(walls, window, shop.frame, random, shop.trade);
    } else {
        const auto glass = walls.Move(Shifted({0, window.y / 2, 0}));
        AddPane(walls, window, random);
    }
    // The broad band over the window tells from afar which shop it is.
    walls.look = {shop.band, 0.5f, 0, 0.05f};
    AddSlab(walls, {-half - 0.2f, 3.1f, 0}, {half + 0.2f, 5.1f, 0.9f}, 0.05f);
    {
        const auto board = block.Move(Shifted({0, 4.1f, 0.93f}));
        AddSign(block, shop.sign, std::min(shop.signWidth, 2 * half - 1));
    }
    for (int floor = 1; floor < shop.floors; ++floor) {
        const auto up = walls.Move(Shifted({0, GroundFloor + (float(floor) - 0.3f) * Storey, 0}));
        if (block.near)
            AddWindowBand(walls, {2 * half - 2, 1.5f}, random, shop.frame);
        else
            AddPane(walls, {2 * half - 2, 1.5f}, random);
    }
    AddShine(block, {0, 3}, {half * 1.1f, 4.5f}, 0.5f);
    if (!block.near) return;

    for (const float x : {-half / 2, half / 2}) {
        const auto behind = walls.Move(Shifted({x, 2, back + shop.yard}) * Turned(180, {0, 1, 0}));
        AddSmallWindow(walls, {1.6f, 1}, random);
    }
    const auto tank = walls.Move(Shifted({half * 0.6f, high - Parapet, -4}));
    AddWaterTank(walls, OneOf(random, {palette::Orange, 0x2E6FA8, 0xB8BCC0}));
}

// Places for cars before the shop; some are taken.
void AddParking(Block& block, float left, float right, float depth, SeededRandom& random) {
    constexpr float Apart = 2.6f, Deep = 4.8f;
    for (float x = left; x <= right + 0.1f; x += Apart) {
        AddLine(block, {x, -depth + 0.4f}, {x, -depth + Deep});
        if (x > right - 1 || random.Int(0, 2)) continue;
        const auto at = block.Move(Shifted({x + Apart / 2, 0, -depth + 2.6f}) *
                                   Turned(random.Int(0, 1) ? 180 : 0, {0, 1, 0}));
        AddParkedCar(block, uint32_t(random.Int(0, 99)));
    }
}

// Its front is hung with cloth, and the best is in front.
void AddMarketTable(Shape& shape, bool front, SeededRandom& random) {
    shape.look = {OneOf(random, {0x2E6FA8, 0x1E7A4C, 0xB3262D, 0xD8852A, 0x2F7D86}), 0.9f};
    AddMound(shape, {-2.14f, 0, -0.64f}, {2.14f, 0.7f, 0.64f}, 0.04f);
    shape.look = {Varied(palette::Wood, random.Float(-0.2f, 0.1f)), 0.8f};
    AddSlab(shape, {-2.16f, 0.7f, -0.66f}, {2.16f, 0.78f, 0.66f});
    for (int heap = 0; heap < 4; ++heap) {
        const auto at = shape.Move(Shifted({float(heap) * 1.05f - 1.575f, 0.8f, 0}));
        const uint32_t colour = OneOf(
            random, {0xC8442E, 0xE0A83A, 0x6B9A3A, 0xD8852A, 0x8A4A7A, 0xE3D7B8, 0x4F7F36});
        AddFruit(shape, {0.96f, 1.1f}, front ? random.Float(0.15f, 0.19f) : 0.24f, colour);
    }
}

// Two doors with panels, between a foot and a ledge.
void AddWardrobe(Shape& shape, float2 size, uint32_t wood) {
    const float half = size.x / 2;
    shape.look = {wood, 0.45f};
    AddSlab(shape, {-half, 0.08f, -0.28f}, {half, size.y, 0.28f});
    shape.look.colour = Varied(wood, -0.3f);
    AddSlab(shape, {-half + 0.05f, 0, -0.24f}, {half - 0.05f, 0.08f, 0.24f});
    AddSlab(shape, {-half - 0.06f, size.y, -0.3f}, {half + 0.06f, size.y + 0.08f, 0.34f});
    if (Quality::Now().plain) return;
    const auto panel = [&](float2 low, float2 high, float out, float light) {
        shape.look.colour = Varied(wood, light);
        shape.Quad({low, out}, {high.x, low.y, out}, {high, out}, {low.x, high.y, out});
    };
    for (const float side : {-1.0f, 1.0f}) {
        const float middle = side * half / 2, wide = half / 2 - 0.03f;
        panel({middle - wide, 0.13f}, {middle + wide, size.y - 0.05f}, 0.29f, 0.1f);
        for (const float from : {0.22f, size.y * 0.52f}) {
            panel({middle - wide + 0.1f, from}, {middle + wide - 0.1f, from + size.y * 0.36f}, 0.3f,
                -0.2f);
        }
        shape.look.colour = palette::Gold;
        AddSlab(shape, {side * 0.07f - 0.015f, size.y * 0.46f, 0.28f},
            {side * 0.07f + 0.015f, size.y * 0.52f, 0.33f});
    }
}

void AddChair(Shape& shape, uint32_t wood) {
    shape.look = {wood, 0.45f};
    AddSlab(shape, {-0.21f, 0.42f, -0.21f}, {0.21f, 0.47f, 0.21f});
    AddSlab(shape, {-0.21f, 0.72f, -0.21f}, {0.21f, 0.98f, -0.17f});
    for (const float x : {-0.19f, 0.19f}) {
        AddPost(shape, {x, 0, -0.19f}, 0.74f, 0.04f);
        AddPost(shape, {x, 0, 0.19f}, 0.42f, 0.04f);
    }
}

void AddDiningTable(Shape& shape, uint32_t wood) {
    shape.look = {Varied(wood, 0.08f), 0.35f};
    AddSlab(shape, {-0.75f, 0.72f, -0.42f}, {0.75f, 0.77f, 0.42f}, 0.015f);
    for (const float x : {-0.66f, 0.66f}) {
        for (const float z : {-0.34f, 0.34f})
            AddPost(shape, {x, 0, z}, 0.72f, 0.07f);
    }
    for (const float x : {-0.38f, 0.38f}) {
        for (const float turn : {0.0f, 180.0f}) {
            const auto at = shape.Move(Turned(turn, {0, 1, 0}) * Shifted({x, 0, -0.58f}));
            AddChair(shape, wood);
        }
    }
}

void AddSofa(Shape& shape, uint32_t wood, uint32_t cloth) {
    shape.look = {wood, 0.45f};
    for (const float x : {-0.92f, 0.92f})
        AddSlab(shape, {x - 0.05f, 0, -0.36f}, {x + 0.05f, 0.62f, 0.36f});
    AddSlab(shape, {-0.9f, 0.16f, -0.36f}, {0.9f, 0.3f, 0.34f});
    AddSlab(shape, {-0.9f, 0.3f, -0.4f}, {0.9f, 0.98f, -0.33f});
    shape.look = {cloth, 0.9f};
    for (const float x : {-0.43f, 0.43f}) {
        AddSlab(shape, {x - 0.41f, 0.3f, -0.3f}, {x + 0.41f, 0.46f, 0.35f}, 0.05f);
        AddSlab(shape, {x - 0.41f, 0.46f, -0.33f}, {x + 0.41f, 0.86f, -0.2f}, 0.05f);
    }
}

}  // namespace

void AddMinimarket(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    AddShopHouse(block,
        {"Minimarket Lancar", {22, 28}, 14, 1, palette::Cream, 0x2F62A8, palette::Red}, random);
    if (!block.near) return;
    AddParking(block, -9, 9, 14, random);
    const auto pole = block.Move(Shifted({9.6f, 0, -0.6f}));
    block.walls.look = {palette::Steel, 0.5f};
    AddPost(block.walls, {0, 0, 0}, 6, 0.16f);
    block.AddSolid({0, 3, 0}, {0.2f, 6, 0.2f});
    const auto board = block.Move(Shifted({0, 6.3f, 0.1f}));
    AddSlab(block.walls, {-1.35f, -0.37f, -0.12f}, {1.35f, 0.37f, -0.01f});
    AddSign(block, "Minimarket Lancar", 2.6f);
}

void AddBakery(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    AddShopHouse(block,
        {"Roti Mentari", {20, 28}, 14, 2, 0xF0D9B5, 0xD8852A, 0x6B3F24, 6, Trade::Cakes}, random);
    if (!block.near) return;
    Shape& walls = block.walls;
    {
        const auto cloth = walls.Move(Shifted({0, 3.1f, -13.1f}));
        AddAwning(walls, 17, 1.2f, 0xB5552A, true);
    }
    // The oven's chimney, and bread in crates by the door.
    walls.look = {0xA8583E, 0.9f};
    AddSlab(walls, {-7, 0, -24}, {-5.8f, 11, -22.8f});
    const auto crates = walls.Move(Shifted({-7, 0, -13}));
    AddCrates(walls, 8, random);
    AddParking(block, -4, 9, 14, random);
}

void AddElectronics(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    AddShopHouse(block,
        {"Toko Elektronik Sinar Baru", {20, 28}, 14, 3, 0xD5DBE2, 0xC22A2E, palette::Steel, 7,
            Trade::Electronics},
        random);
    if (!block.near) return;
    const auto crates = block.walls.Move(Shifted({7.5f, 0, -13}));
    AddCrates(block.walls, 9, random);
    AddParking(block, -9, 4, 14, random);
}

void AddPharmacy(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    AddShopHouse(block,
        {"Apotek Husada", {20, 26}, 14, 2, palette::PlasterTrim, 0x1E7A4C, 0x1E7A4C, 6,
            Trade::Medicine},
        random);
    {
        const auto cross = block.walls.Move(Shifted({7.6f, 7, -13.9f}));
        AddCross(block.walls, 1.6f, 0x2FC97A);
    }
    if (block.near) AddParking(block, -9, 9, 14, random);
}

void AddGrocery(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Yard = 14, Half = 8.5f, High = 4;
    Shape& walls = block.walls;
    AddPavement(block, {-10, -26}, {10, 0}, Concrete);
    walls.look = {0xCFE0D0, 0.9f};
    AddWalls(block, {-Half, 0, -25}, {Half, High, -Yard});
    block.AddSolid({0, High / 2, -19.5f}, {2 * Half, High, 11});
    {
        const auto up = walls.Move(Shifted({0, High, -19.3f}));
        AddPitchedRoof(block, {.width = 18.6f, .depth = 13.4f, .rise = 3.2f, .ridge = 9}, random);
    }
    const auto front = block.Move(Shifted({0, 0, -Yard}));
    AddBoard(block, "Kelontong Bu Ratih", {0, 3.5f, 1.9f}, 6, palette::Steel);
    if (!block.near) return;
    {
        const auto goods = walls.Move(Shifted({0, 0.05f, 0.05f}));
        AddGoods(walls, {15, 2.7f}, random);
    }
    {
        const auto cloth = walls.Move(Shifted({0, 3.3f, 0}));
        AddAwning(walls, 17, 1.9f, 0x2E6FA8, true);
    }
    // Rice, gas bottles and water gallons stand outside.
    {
        const auto sacks = walls.Move(Shifted({-6, 0, 1.2f}));
        AddSacks(walls, 8, 0xE3D7B8);
    }
    for (int i = 0; i < 5; ++i) {
        walls.look = {i % 2 ? 0x5DA34Eu : 0x8CC152u, 0.5f};
        const auto bottle = walls.Move(Shifted({3 + float(i) * 0.4f, 0, 1.1f}));
        walls.Lathe({{0.16f, 0}, {0.17f, 0.34f}, {0.06f, 0.44f}, {0, 0.46f}}, 6);
    }
    const auto crates = walls.Move(Shifted({6.8f, 0, 1.2f}));
    AddCrates(walls, 6, random);
    AddShine(block, {0, 0}, {9, 5}, 0.4f);
}

void AddMarket(Block& block, uint32_t seed) {
    constexpr float Yard = 15, Half = 21, Back = -41, High = 4.6f;
    constexpr float Middle = (Back - Yard) / 2, Deep = -Yard - Back;
    SeededRandom random(seed);
    Shape& walls = block.walls;
    AddPavement(block, {-23, -42}, {23, 0}, 0xA9A293);
    block.AddCover({-Half, Back}, {Half, 1.2f - Yard}, High);
    // The lower roof lies round a higher one, and light comes in between.
    for (const bool upper : {false, true}) {
        const auto up = walls.Move(Shifted({0, upper ? High + 3.4f : High, Middle}));
        AddPitchedRoof(block,
            {.width = upper ? 32.0f : 2 * Half + 3,
                .depth = upper ? 13 : Deep + 3,
                .rise = upper ? 3.4f : 5.2f,
                .ridge = upper ? 32.0f : 22,
                .colour = upper ? 0xA9573Du : 0xB8603Fu,
                .course = 1.4f},
            random);
    }
    walls.look = {palette::Plaster, 0.85f};
    AddWalls(block, {-15.5f, High + 1.5f, Middle - 5.6f}, {15.5f, High + 3.4f, Middle + 5.6f});
    walls.look = {0xD8CBB0, 0.9f};
    AddWalls(block, {-Half, 0, Back + 0.6f}, {Half, High, -Yard - 7});
    block.AddSolid({0, High / 2, Middle - 3.4f}, {2 * Half, High, Deep - 7});
    const auto front = block.Move(Shifted({0, 0, -Yard}));
    AddBoard(block, "Pasar Melati", {0, High + 1.4f, 1.75f}, 9, 0x1E7A4C);
    AddShine(block, {0, 0}, {20, 7}, 0.5f);
    if (!block.near) return;

    walls.look = {0x4F8A6B, 0.7f};
    for (int i = 0; i < 8; ++i) {
        const float x = -Half + float(i) * 6;
        AddPillar(block, {x, 0, 0.8f}, High, 0.3f);
        AddPillar(block, {x, 0, -6.6f}, High, 0.3f);
    }
    // Rows of tables under the front of the roof, full of fruit and vegetables.
    for (int i = 0; i < 14; ++i) {
        const auto table = walls.Move(
            Shifted({-18.2f + float(i % 7) * 6, 0, i < 7 ? -1.2f : -4.6f}));
        AddMarketTable(walls, i < 7, random);
    }
    // Behind them everyone has a shop of his own.
    constexpr Trade Lanes[] = {Trade::Clothes, Trade::Groceries, Trade::Fabric, Trade::Meals,
        Trade::Clothes, Trade::Snacks, Trade::Tools, Trade::Fabric};
    constexpr float Lane = (2 * Half - 2) / std::size(Lanes);
    for (size_t i = 0; i < std::size(Lanes); ++i) {
        const auto goods = walls.Move(Shifted({(float(i) + 0.5f) * Lane - Half + 1, 0, -6.97f}));
        AddGoods(walls, {Lane - 0.2f, 3}, random, Lanes[i]);
    }
    for (const float x : {-12.0f, 0.0f, 12.0f}) {
        const auto lamp = walls.Move(Shifted({x, High - 0.4f, -2.8f}));
        AddTube(walls, 3);
    }
    // Who finds no place inside sells under a cloth at the street.
    for (const float x : {-19.5f, -14.5f, 15.5f, 20.0f}) {
        const auto stall = block.Move(Shifted({x, 0, 4.2f}));
        AddStall(block, seed + uint32_t(x + 30));
    }
}

void AddFurniture(Block& block, uint32_t seed) {
    constexpr float Yard = 15, Half = 12.5f, High = 4.4f;
    SeededRandom random(seed);
    Shape& walls = block.walls;
    AddPavement(block, {-14, -34}, {14, 0}, 0xB09A7A);
    walls.look = {0xE7D3B5, 0.9f};
    AddWalls(block, {-Half, 0, -33}, {Half, High, -Yard - 5});
    block.AddSolid({0, High / 2, -26.5f}, {2 * Half, High, 13});
    {
        const auto up = walls.Move(Shifted({0, High, -24}));
        AddPitchedRoof(block,
            {.width = 2 * Half + 1.6f, .depth = 19.5f, .rise = 5, .ridge = 13, .course = 1.2f},
            random);
    }
    const auto front = block.Move(Shifted({0, 0, -Yard}));
    AddBoard(block, "Mebel Jati Luhur", {0, High + 0.5f, 0.9f}, 7, 0x5A3520);
    AddShine(block, {0, 0}, {12, 6}, 0.4f);
    if (!block.near) return;

    walls.look = {0x6B3F24, 0.6f};
    for (int i = 0; i < 6; ++i)
        AddPillar(block, {-Half + float(i) * Half * 0.4f, 0, 0.2f}, High, 0.26f);
    // Wardrobes stand along the wall of the open hall, what one sits on before them.
    for (int i = 0; i < 9; ++i) {
        const float x = -10.6f + float(i) * 2.65f;
        const uint32_t wood = OneOf(random, {0x8A5230, 0xA8683A, 0x6B3F24, 0xC08A52});
        {
            const auto at = walls.Move(Shifted({x, 0, -4.6f}));
            AddWardrobe(walls, {random.Float(1.3f, 1.9f), random.Float(1.75f, 2.35f)}, wood);
        }
        const auto front = walls.Move(Shifted({x, 0, -1.7f}));
        if (i % 2)
            AddDiningTable(walls, wood);
        else
            AddSofa(walls, wood, OneOf(random, {0x7A2E2A, 0x2F5D62, 0xC9B48C, 0x4F6B3A}));
    }
    // Logs and planks wait beside the yard.
    for (int i = 0; i < 6; ++i) {
        walls.look = {Varied(0x9A7650, random.Float(-0.12f, 0.12f)), 0.9f};
        const float x = Half - 0.6f - float(i % 3) * 0.62f + float(i / 3) * 0.3f,
                    y = 0.3f + float(i / 3) * 0.5f;
        walls.Limb({x, y, 2}, {x, y, 6.5f}, 0.29f, 0.26f, 7, 0);
    }
}

void AddRestaurant(Block& block, uint32_t seed) {
    constexpr float Yard = 15, Half = 12, High = 3.4f;
    SeededRandom random(seed);
    Shape& walls = block.walls;
    AddPavement(block, {-14, -32}, {14, 0}, Concrete);
    // A hall that is open on three sides, under a steep roof on a flat one.
    {
        const auto up = walls.Move(Shifted({0, High, -22}));
        AddPitchedRoof(block,
            {.width = 2 * Half + 2, .depth = 17, .rise = 2.6f, .ridge = 14, .course = 1}, random);
        const auto top = walls.Move(Shifted({0, 1.9f, 0}));
        AddPitchedRoof(block,
            {.width = 16, .depth = 7.5f, .rise = 3.6f, .ridge = 8, .colour = 0x9C5A44}, random);
    }
    walls.look = {0xE9D9A6, 0.9f};
    AddWalls(block, {-Half, 0, -31}, {Half, High, -24});
    block.AddSolid({0, 1.2f, -23}, {2 * Half, 2.4f, 15});
    const auto front = block.Move(Shifted({0, 0, -Yard}));
    AddBoard(block, "Rumah Makan Selera Ibu", {0, High + 0.95f, 1.4f}, 8, palette::Red);
    AddShine(block, {0, 0}, {13, 7}, 0.55f);
    if (!block.near) return;

    walls.look = {0x8E3B2E, 0.6f};
    for (int i = 0; i < 6; ++i)
        AddPillar(block, {-Half + 0.2f + float(i) * (Half - 0.2f) * 0.4f, 0, 0}, High, 0.24f);
    AddSlab(walls, {-Half, 0, -0.1f}, {-2, 0.7f, 0.1f});
    AddSlab(walls, {2, 0, -0.1f}, {Half, 0.7f, 0.1f});
    for (int i = 0; i < 10; ++i) {
        const auto table = walls.Move(
            Shifted({-9.6f + float(i % 5) * 4.8f, 0, i < 5 ? -2.2f : -5.6f}));
        AddTable(walls, i % 3 ? palette::Wood : 0xB5552A);
    }
    {
        // Plates are piled up in the window, as is the custom.
        const auto food = walls.Move(Shifted({0, 0, -8.9f}));
        AddGoods(walls, {20, 2.7f}, random, Trade::Meals);
    }
    for (const float x : {-7.0f, 0.0f, 7.0f}) {
        const auto lamp = walls.Move(Shifted({x, High - 0.3f, -4}));
        AddTube(walls, 1.6f);
    }
    AddParking(block, -13, 13, 14, random);
}
