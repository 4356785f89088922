#include "content/town/houses/Parts.h"
#include "content/town/houses/Places.h"
#include "content/town/houses/Signs.h"

namespace {

constexpr uint32_t Concrete = 0xA9A293, Sheets = 0x9AA4A8;

// A hall of metal sheets. Its ridge runs towards the street, so the front has a gable.
struct Hall {
    float half, front, back, high, rise;
    uint32_t wall, roof, base = 0x8E8A80;
};
void AddGabledHall(Block& block, const Hall& hall, SeededRandom& random) {
    Shape& walls = block.walls;
    const float middle = (hall.front + hall.back) / 2, deep = hall.front - hall.back;
    walls.look = {hall.wall, 0.7f};
    AddWalls(block, {-hall.half, 0, hall.back}, {hall.half, hall.high, hall.front});
    block.AddSolid({0, hall.high / 2, middle}, {2 * hall.half, hall.high, deep});
    {
        const auto up = walls.Move(Shifted({0, hall.high, middle}) * Turned(90, {0, 1, 0}));
        AddPitchedRoof(block,
            {.width = deep + 1.4f,
                .depth = 2 * hall.half + 1.4f,
                .rise = hall.rise,
                .ridge = deep + 1.4f,
                .colour = hall.roof,
                .course = 3,
                .gable = Varied(hall.wall, 0.04f),
                .over = 0.7f},
            random);
    }
    if (!block.near) return;
    // A brick base, and the ribs between the sheets.
    walls.look = {hall.base, 0.9f};
    AddSlab(
        walls, {-hall.half - 0.06f, 0, hall.back}, {hall.half + 0.06f, 1.1f, hall.front + 0.06f});
    walls.look = {Varied(hall.wall, -0.16f), 0.7f};
    for (float x = -hall.half + 2; x < hall.half - 1; x += 2)
        AddSlab(walls, {x - 0.04f, 1.1f, hall.front}, {x + 0.04f, hall.high, hall.front + 0.05f});
}

// At the height of a truck's bed, with rubber where it touches.
void AddDock(Block& block, float2 from, float2 to) {
    constexpr float Bed = 1.1f;
    Shape& walls = block.walls;
    walls.look = {Concrete, 0.9f};
    AddSlab(walls, {from.x, 0, from.y}, {to.x, Bed, to.y});
    block.AddSolid(
        {(from.x + to.x) / 2, Bed / 2, (from.y + to.y) / 2}, {to.x - from.x, Bed, to.y - from.y});
    if (!block.near) return;
    for (float x = from.x; x < to.x - 0.4f; x += 0.8f) {
        walls.look = {int((x - from.x) / 0.8f) % 2 ? palette::Gold : palette::Rubber, 0.8f};
        AddSlab(walls, {x, Bed - 0.22f, to.y}, {x + 0.8f, Bed + 0.01f, to.y + 0.07f});
    }
}

void AddPallet(Shape& walls, uint32_t colour, float height) {
    walls.look = {palette::Wood, 0.9f};
    AddSlab(walls, {-0.6f, 0, -0.5f}, {0.6f, 0.14f, 0.5f});
    walls.look = {colour, 0.85f};
    AddSlab(walls, {-0.56f, 0.14f, -0.46f}, {0.56f, 0.14f + height, 0.46f}, 0.03f);
}

void AddBounds(Block& block, float2 plot, uint32_t colour) {
    const float half = plot.x / 2 - 0.2f;
    for (const float side : {-half, half})
        AddYardWall(block, {side, 0, 0}, {side, 0, -plot.y + 0.2f}, colour, 2);
}

}  // namespace

void AddBuildingSupplier(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    Shape& walls = block.walls;
    AddPavement(block, {-17, -36}, {17, 0}, 0xB3A68C);
    // The shop stands on the left as one looks at it, an open shed on the right.
    {
        const auto shop = block.Move(Shifted({8.5f, 0, 0}));
        walls.look = {0xE7D3B5, 0.9f};
        AddVolume(block, {-7.5f, 0, -35}, {7.5f, 7.2f, -15});
        const auto front = block.Move(Shifted({0, 0, -15}));
        AddBoard(block, "Toko Bangunan Sumber Jaya", {0, 4.4f, 0.5f}, 9, palette::Steel);
        const auto up = walls.Move(Shifted({0, 6.1f, 0}));
        AddWindowBand(walls, {12, 1.1f}, random, palette::PlasterTrim);
    }
    {
        const auto shed = walls.Move(Shifted({-8.3f, 5, -25}));
        AddPitchedRoof(block,
            {.width = 17, .depth = 20, .rise = 1.6f, .ridge = 17, .colour = Sheets, .course = 3},
            random);
    }
    if (!block.near) return;
    {
        const auto shop = block.Move(Shifted({8.5f, 0, -15}));
        const auto goods = walls.Move(Shifted({0, 0.05f, 0.05f}));
        AddGoods(walls, {13, 2.9f}, random, Trade::Tools);
        const auto cloth = walls.Move(Shifted({0, 3.3f, 0}));
        AddAwning(walls, 15, 1.8f, 0x2F62A8, false);
        AddShine(block, {0, 0}, {9, 5}, 0.4f);
    }
    for (int i = 0; i < 4; ++i) {
        walls.look = {0x4E7396, 0.6f};
        AddPillar(block, {-16.3f + float(i) * 5.3f, 0, -15.6f}, 5, 0.22f);
        AddPost(walls, {-16.3f + float(i) * 5.3f, 0, -34}, 5, 0.22f);
    }
    walls.look = {0xA8583E, 0.95f};
    AddSlab(walls, {-16.8f, 0, -35}, {0.8f, 3.2f, -34.7f});
    block.AddSolid({-8, 1.5f, -25}, {17, 3, 17});
    // Cement on pallets, bricks, beams on their rack, and heaps of sand and gravel before it all.
    for (int i = 0; i < 10; ++i) {
        const auto at = walls.Move(
            Shifted({-15 + float(i % 5) * 1.6f, 0, i < 5 ? -17.0f : -18.6f}));
        const bool bricks = i % 5 > 2;
        AddPallet(walls, bricks ? Varied(0xB05A3C, random.Float(-0.1f, 0.1f)) : 0xB9B5AA,
            random.Float(0.7f, 1.3f));
    }
    for (int i = 0; i < 8; ++i) {
        walls.look = {i % 2 ? 0x6F5A4Au : 0x7E8488u, 0.6f, i % 2 ? 0 : 0.4f};
        const float y = 0.5f + float(i % 4) * 0.55f, x = -4.4f + float(i / 4) * 1.6f;
        AddSlab(walls, {x, y, -30}, {x + 1.2f, y + 0.16f, -17});
    }
    struct Heap {
        float x, z, radius;
        uint32_t colour;
    };
    for (const Heap& heap : {Heap{-13.5f, -12, 2.4f, palette::Sand}, {-9.2f, -12.6f, 2, 0x8E8A84},
             {-5.3f, -12.8f, 1.7f, 0x6B6763}}) {
        const auto at = walls.Move(Shifted({heap.x, 0.02f, heap.z}));
        AddHeapOf(walls, heap.radius, heap.colour);
    }
    AddBounds(block, {34, 36}, 0xC9BDA6);
}

void AddWorkshop(Block& block, uint32_t seed) {
    constexpr float Front = -15, Half = 12, High = 5;
    SeededRandom random(seed);
    Shape& walls = block.walls;
    AddPavement(block, {-13, -32}, {13, 0}, 0x9A958A);
    // Three bays are open to the yard.
    walls.look = {0x4E7396, 0.8f};
    AddWalls(block, {-Half, 0, -31}, {Half, High, Front - 7});
    AddSlab(walls, {-Half, High - 1.3f, Front - 0.15f}, {Half, High, Front});
    block.AddSolid({0, High / 2, (Front - 31) / 2}, {2 * Half, High, Front + 31});
    {
        const auto up = walls.Move(Shifted({0, High, (Front - 31) / 2}));
        AddPitchedRoof(block,
            {.width = 2 * Half + 1,
                .depth = 17.2f,
                .rise = 1.9f,
                .ridge = 2 * Half + 1,
                .colour = 0xA0705A,
                .course = 3},
            random);
    }
    AddBoard(block, "Bengkel Maju Motor", {0, High + 0.5f, Front + 0.5f}, 7.5f, palette::Steel);
    AddShine(block, {0, Front + 1}, {12, 6}, 0.5f, 0xDCE6FF);
    if (!block.near) return;

    const auto front = block.Move(Shifted({0, 0, Front}));
    for (int i = 0; i < 4; ++i) {
        walls.look = {palette::Gold, 0.7f};
        AddPost(walls, {-Half + 0.2f + float(i) * (Half - 0.2f) * 2 / 3, 0, -0.2f}, High, 0.4f);
    }
    walls.look = {0x8E8A80, 0.9f};
    for (const float side : {-1.0f, 1.0f})
        AddSlab(walls, {side * Half - 0.1f, 0, -7}, {side * Half + 0.1f, High, 0});
    {
        const auto tools = walls.Move(Shifted({0, 0.2f, -6.9f}));
        AddGoods(walls, {22, 3.2f}, random, Trade::Tools);
    }
    for (int i = 0; i < 3; ++i) {
        const auto lamp = walls.Move(Shifted({-8 + float(i) * 8, High - 0.5f, -2}));
        AddTube(walls, 2);
    }
    {
        const auto car = block.Move(Shifted({-8, 0.5f, -3.4f}));
        AddParkedCar(block, seed);
    }
    for (int i = 0; i < 3; ++i) {
        const auto bike = block.Move(
            Shifted({-1.6f + float(i) * 1.5f, 0, -1.6f}) * Turned(20, {0, 1, 0}));
        AddMotorcycle(block, seed + uint32_t(i));
    }
    // Tyres in piles, drums of oil, and a rack with gas for welding.
    for (int i = 0; i < 5; ++i) {
        const auto pile = walls.Move(Shifted({5.4f + float(i) * 1.15f, 0, 0.8f}));
        walls.look = {Varied(palette::Rubber, float(i) * 0.08f), 0.95f};
        const float high = 0.5f + float(i * 3 % 4) * 0.27f;
        walls.Lathe({{0.46f, 0}, {0.5f, 0.1f}, {0.5f, high}, {0.4f, high + 0.06f}, {0.26f, high},
                        {0.26f, high - 0.2f}},
            9);
    }
    for (int i = 0; i < 4; ++i) {
        const auto drum = walls.Move(Shifted({-11 + float(i) * 0.66f, 0, 0.7f}));
        AddDrum(walls, i % 2 ? 0x9C4A32 : 0x2E6FA8);
    }
}

void AddWarehouse(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -24, Half = 19;
    Shape& walls = block.walls;
    AddPavement(block, {-21, -48}, {21, 0}, Concrete);
    AddGabledHall(block, {Half, Front, -47, 8, 3.4f, 0xC9CFD0, 0x7F8B90}, random);
    AddDock(block, {-15, Front}, {15, Front + 2.6f});
    AddBoard(block, "Gudang Samudra", {0, 8.6f, Front + 0.3f}, 9, palette::Navy);
    for (int i = 0; i < 4; ++i) {
        const auto door = block.Move(Shifted({-11.4f + float(i) * 7.6f, 1.1f, Front + 0.06f}));
        if (i == 1 || !block.near) {
            walls.look = {0x3A3F44, 0.9f, 0, 0.03f};
            AddSlab(walls, {-2, 0, -0.05f}, {2, 3.6f, 0.06f});
        } else {
            AddShutter(walls, {4, 3.6f}, 0x3F6B8F);
        }
    }
    {
        // The roof over the dock, on arms.
        block.AddCover({-16, Front}, {16, Front + 4.4f}, 5.4f);
        const auto roof = walls.Move(Shifted({0, 5.9f, Front}));
        AddAwning(walls, 32, 4.4f, Sheets, false);
    }
    AddShine(block, {0, Front + 6}, {17, 8}, 0.5f, 0xE6ECFF);
    if (!block.near) return;
    for (int i = 0; i < 4; ++i) {
        const auto lamp = walls.Move(Shifted({-11.4f + float(i) * 7.6f, 5.2f, Front + 0.8f}));
        AddTube(walls, 1.4f);
    }
    for (int i = 0; i < 7; ++i) {
        const auto pallet = walls.Move(
            Shifted({-14 + float(i) * 1.5f + (i > 2 ? 16.5f : 0), 1.1f, Front + 0.9f}));
        AddPallet(walls, OneOf(random, {0xB98E5A, 0xC7A77B, 0x8CA3AE}), random.Float(0.6f, 1.2f));
    }
    // Where a truck backs in.
    for (float x = -15.2f; x < 16; x += 7.6f)
        AddLine(block, {x, Front + 3}, {x, Front + 14}, palette::RoadYellow);
    AddBounds(block, {42, 48}, 0xB9B1A2);
}

void AddTextileWorks(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -24, Half = 24, High = 6.5f, Tooth = 8;
    Shape& walls = block.walls;
    AddPavement(block, {-26, -54}, {26, 0}, Concrete);
    walls.look = {0xB8674A, 0.9f};
    AddWalls(block, {-Half, 0, -53}, {Half, High, Front});
    block.AddSolid({0, High / 2, (Front - 53) / 2}, {2 * Half, High, Front + 53});
    block.AddRoof({-Half, High, -53}, {Half, High + 3, Front});
    // A roof like a saw: its steep sides are glass and look away from the sun.
    for (float x = -Half; x < Half - 1; x += Tooth) {
        const float3 low{x, High, 0}, top{x + Tooth * 0.15f, High + 3, 0}, next{x + Tooth, High, 0},
            front{0, 0, Front}, back{0, 0, -53};
        walls.look = {0x8E9A9E, 0.6f};
        walls.Quad(next + back, top + back, top + front, next + front);
        walls.look = {.colour = 0xDCE6F0, .roughness = 0.08f, .glow = 0.07f, .alpha = 0};
        walls.Quad(low + front, top + front, top + back, low + back);
        walls.look = {0xB8674A, 0.9f};
        for (const float z : {Front, -53.0f}) {
            const float3 out{0, 0, z == Front ? 1 : -1}, at{0, 0, z};
            const uint32_t first = walls.Vertex({low + at, out});
            walls.Vertex({top + at, out});
            walls.Vertex({next + at, out});
            walls.Triangle(first, first + 1, first + 2);
        }
    }
    AddBoard(block, "Tekstil Kencana", {-11, 5.2f, Front + 0.3f}, 8.5f, palette::Steel);
    {
        walls.look = {0xA8583E, 0.9f};
        const auto chimney = walls.Move(Shifted({-19, 0, -49}));
        walls.Lathe({{1.3f, 0}, {0.8f, 19}, {0.95f, 19}, {0.95f, 19.6f}, {0, 19.6f}}, 10);
    }
    AddDock(block, {4, Front}, {20, Front + 2.4f});
    block.AddCover({3.5f, Front}, {20.5f, Front + 3.4f}, 5);
    for (const float x : {8.0f, 16.0f}) {
        const auto door = walls.Move(Shifted({x, 1.1f, Front + 0.06f}));
        AddShutter(walls, {4, 3.4f}, 0x2F7D86);
    }
    AddShine(block, {10, Front + 5}, {13, 8}, 0.5f, 0xE6ECFF);
    if (!block.near) return;
    AddBounds(block, {52, 54}, 0xB9B1A2);
    const auto front = block.Move(Shifted({0, 0, Front}));
    {
        const auto roof = walls.Move(Shifted({12, 5.4f, 0}));
        AddAwning(walls, 17, 3.4f, Sheets, false);
    }
    {
        const auto up = walls.Move(Shifted({-11, 2.4f, 0}));
        AddWindowBand(walls, {20, 1.8f}, random, palette::PlasterTrim);
    }
    // Rolls of cloth in the colours of the season.
    for (int i = 0; i < 12; ++i) {
        walls.look = {OneOf(random, {palette::Red, palette::Gold, palette::Teal, 0x3F78B5, 0xD65A8A,
                                        palette::Cream}),
            0.8f};
        const float x = 10.8f + float(i % 6) * 0.5f, y = 1.28f + float(i / 6) * 0.32f;
        walls.Limb({x, y, 0.4f}, {x, y, 1.7f}, 0.16f, 0.16f, 6, 0);
    }
}

void AddRiceDepot(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -21;
    Shape& walls = block.walls;
    AddPavement(block, {-17, -40}, {17, 0}, 0xB7AE9A);
    {
        const auto mill = block.Move(Shifted({6, 0, 0}));
        AddGabledHall(block, {10, Front, -39, 6, 3, 0xE3DCC6, 0xA9573D}, random);
        AddDock(block, {-7, Front}, {7, Front + 2.2f});
        AddBoard(block, "Depo Beras Lumbira", {0, 6.9f, Front + 0.3f}, 7, 0x1E7A4C);
        const auto door = walls.Move(Shifted({0, 1.1f, Front + 0.06f}));
        walls.look = {0x4A3E32, 0.9f, 0, 0.08f};
        AddSlab(walls, {-2.4f, 0, -0.05f}, {2.4f, 3.4f, 0.06f});
    }
    // Two silos with a bridge between their tops.
    for (const float z : {-27.0f, -35.0f}) {
        const auto silo = block.Move(Shifted({-10, 0, z}));
        walls.look = {0xBFC4C4, 0.4f, 0.5f};
        walls.Lathe({{3, 0}, {3, 10}, {3, 10}, {0.4f, 12.4f}, {0, 12.4f}}, block.near ? 14 : 8);
        block.AddSolid({0, 5, 0}, {5.6f, 10, 5.6f});
    }
    walls.look = {palette::Steel, 0.6f};
    AddSlab(walls, {-10.4f, 12.4f, -36}, {-9.6f, 12.9f, -26});
    AddShine(block, {6, Front + 5}, {10, 7}, 0.45f);
    if (!block.near) return;
    // Rice lies in the sun to dry, raked in rows.
    for (int i = 0; i < 8; ++i) {
        walls.look = {Varied(0xD9B65C, i % 2 ? 0.06f : -0.05f), 0.95f};
        const float x = -14 + float(i) * 1.1f;
        AddMound(walls, {x, 0, -18}, {x + 1, 0.1f, -9}, 0.2f);
    }
    {
        const auto sacks = walls.Move(Shifted({1.2f, 1.1f, Front + 1.1f}));
        AddSacks(walls, 12, 0xE3D7B8);
    }
    const auto more = walls.Move(Shifted({11, 1.1f, Front + 1.1f}));
    AddSacks(walls, 8, 0xD6E0C8);
}

void AddFillingStation(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float High = 5.2f;
    Shape& walls = block.walls;
    AddPavement(block, {-20, -34}, {20, 0}, Concrete);
    block.AddCover({-12, -20.5f}, {12, -9.5f}, High);
    // One drives through under a wide roof.
    {
        const auto roof = block.Move(Shifted({0, 0, -15}));
        walls.look = {palette::PlasterTrim, 0.5f};
        AddSlab(walls, {-12, High, -5.5f}, {12, High + 0.9f, 5.5f}, 0.06f);
        walls.look = {palette::Red, 0.5f, 0, 0.25f};
        AddSlab(walls, {-12.05f, High + 0.2f, -5.55f}, {12.05f, High + 0.55f, 5.55f});
        walls.look = {0xFFF6E0, 0.5f, 0, 0.55f};
        for (const float x : {-6.0f, 0.0f, 6.0f})
            AddSlab(walls, {x - 1.6f, High - 0.05f, -3}, {x + 1.6f, High + 0.01f, 3});
        const auto board = block.Move(Shifted({0, High + 0.46f, 5.58f}));
        AddSign(block, "SPBU Karang Asri", 5);
        AddShine(block, {0, 0}, {15, 10}, 0.8f, 0xFFF0D8);
    }
    for (const float x : {-7.0f, 7.0f}) {
        walls.look = {0xD9D8D2, 0.6f};
        AddPost(walls, {x, 0, -15}, High, 0.5f);
        block.AddSolid({x, 1, -15}, {1.2f, 2, 5});
    }
    walls.look = {palette::Cream, 0.85f};
    AddVolume(block, {-9, 0, -33}, {9, 4, -26});
    if (!block.near) return;
    for (const float x : {-7.0f, 7.0f}) {
        walls.look = {0x8E8A80, 0.9f};
        AddSlab(walls, {x - 0.7f, 0, -18}, {x + 0.7f, 0.18f, -12}, 0.05f);
        for (const float z : {-16.9f, -13.1f}) {
            walls.look = {palette::Red, 0.4f};
            AddSlab(walls, {x - 0.35f, 0.18f, z - 0.5f}, {x + 0.35f, 1.9f, z + 0.5f}, 0.04f);
            walls.look = {0xE6ECFF, 0.3f, 0, 0.4f};
            AddSlab(walls, {x - 0.37f, 1.2f, z - 0.32f}, {x + 0.37f, 1.65f, z + 0.32f});
        }
    }
    {
        const auto shop = walls.Move(Shifted({0, 0, -26}));
        AddShopWindow(walls, {15, 2.7f}, palette::Red, random, Trade::Groceries);
        walls.look = {palette::Red, 0.5f, 0, 0.15f};
        AddSlab(walls, {-9.1f, 3.1f, 0}, {9.1f, 3.9f, 0.5f}, 0.04f);
    }
    // The board with the prices.
    const auto prices = block.Move(Shifted({16.5f, 0, -1.2f}));
    walls.look = {palette::Red, 0.5f, 0, 0.2f};
    AddSlab(walls, {-1.2f, 0, -0.2f}, {1.2f, 6.2f, 0.2f}, 0.05f);
    block.AddSolid({0, 3, 0}, {2.4f, 6, 0.4f});
    for (int i = 0; i < 4; ++i) {
        walls.look = {i ? palette::Dark : palette::Gold, 0.5f, 0, i ? 0.0f : 0.4f};
        AddSlab(walls, {-1, 4.9f - float(i) * 0.95f, 0.19f}, {1, 5.6f - float(i) * 0.95f, 0.23f});
        if (!i) continue;
        walls.look = {0xF4F8FF, 0.4f, 0, 0.8f};
        for (int digit = 0; digit < 4; ++digit)
            AddSlab(walls, {0.55f - float(digit) * 0.4f, 5.05f - float(i) * 0.95f, 0.22f},
                {0.8f - float(digit) * 0.4f, 5.45f - float(i) * 0.95f, 0.25f});
    }
}
