#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float GroundFloor = 3.7f, Storey = 3.3f;
constexpr float Front = -0.9f;  // the upper floors reach out over the terrace,
constexpr float Shop = -2.5f;   // behind which the shop begins
constexpr float Deep = 2.2f;    // as far as one sees into an open one
constexpr float Back = -ShophouseDepth;
constexpr float Spill = 0.06f;  // what the shops' light leaves on the walls around them

enum class Face { Windows, Balcony, Glass, Shutters, Count };

// Some neighbours were built as one: they share height, colour and face.
struct Row {
    float left, unit;
    int count, floors;
    Face face;
    uint32_t wall, trim;

    float Top() const { return GroundFloor + float(floors - 1) * Storey; }
    float Width() const { return unit * float(count); }
};

void AddShell(Block& block, const Row& row) {
    const float right = row.left + row.Width(), top = row.Top();
    Shape& walls = block.walls;
    walls.look = {row.wall, 0.9f};
    AddWalls(block, {row.left, GroundFloor, Back}, {right, top + Parapet, Front});
    AddWalls(block, {row.left, 0, Back}, {right, GroundFloor, Shop - Deep});
    block.AddSolid(
        {row.left + row.Width() / 2, top / 2, (Back + Shop) / 2}, {row.Width(), top, Shop - Back});
    block.AddRoof({row.left, GroundFloor, Back}, {right, top + Parapet, Front});
    AddFlatRoof(block, {row.left, 0, Back}, {right, top + Parapet, Front});
    walls.look = {row.trim, 0.85f};
    AddSlab(walls, {row.left - 0.05f, top + Parapet, Front - 0.15f},
        {right + 0.05f, top + Parapet + 0.12f, Front + 0.12f}, 0.03f);
    if (!block.near && Quality::Now().plain) return;
    walls.look = {Varied(row.wall, -0.25f), 0.9f, 0, Spill};
    walls.Quad({row.left, GroundFloor, Shop - Deep}, {right, GroundFloor, Shop - Deep},
        {right, GroundFloor, Front}, {row.left, GroundFloor, Front});  // over the terrace
}

// An upper floor of one house, around the middle of its front.
void AddFloor(Block& block, const Row& row, SeededRandom& random) {
    Shape& walls = block.walls;
    const auto middle = walls.Move(Shifted({0, Storey * 0.52f, 0}));
    switch (row.face) {
    case Face::Windows:
        for (const float side : {-0.23f, 0.23f}) {
            const auto at = walls.Move(Shifted({side * row.unit, 0, 0}));
            AddWindow(walls, {1.15f, 1.45f}, random, row.trim, true);
        }
        break;
    case Face::Balcony: {
        const auto at = walls.Move(Shifted({0, -Storey * 0.52f, 0}));
        walls.look = {row.trim, 0.85f};
        AddSlab(walls, {-row.unit * 0.42f, -0.06f, 0}, {row.unit * 0.42f, 0.1f, 0.9f});
        const auto rail = walls.Move(Shifted({0, 0.1f, 0.85f}));
        AddRailing(walls, row.unit * 0.84f, Varied(row.trim, -0.4f));
        const auto wall = walls.Move(Shifted({0, 1.25f, -0.85f}));
        AddWindow(walls, {row.unit * 0.5f, 2.1f}, random, row.trim, false);
        break;
    }
    case Face::Glass: {
        AddPane(walls, {row.unit * 0.86f, 2.2f}, random);
        walls.look = {row.trim, 0.4f, 0.3f};
        for (int i = 1; i < 4; ++i) {
            const float x = row.unit * 0.86f * (float(i) / 4 - 0.5f);
            AddSlab(walls, {x - 0.03f, -1.1f, 0}, {x + 0.03f, 1.1f, 0.07f});
        }
        break;
    }
    case Face::Shutters:
        AddWindow(walls, {1.0f, 1.5f}, random, row.trim, false);
        walls.look = {row.trim, 0.7f};
        for (const int side : {-1, 1})
            AddSlab(walls, {side * 0.8f - 0.27f, -0.78f, 0}, {side * 0.8f + 0.27f, 0.78f, 0.07f});
        break;
    case Face::Count: break;
    }
}

// What a shop puts before its door.
void AddWares(Block& block, float width, Trade trade, SeededRandom& random) {
    Shape& walls = block.walls;
    const float side = random.Int(0, 1) ? width * 0.3f : -width * 0.3f;
    const auto at = block.Move(Shifted({side, 0, 0.6f}));
    switch (trade) {
    case Trade::Clothes:
    case Trade::Fabric:  // on a rail
        walls.look = {palette::Chrome, 0.4f, 0.6f};
        for (const float x : {-0.83f, 0.83f})
            AddPost(walls, {x, 0, 0}, 1.6f, 0.035f);
        {
            const auto rail = block.Move(Shifted({0, 1.58f, 0}));
            AddWashing(block, 3, random);
        }
        break;
    case Trade::Meals:
    case Trade::Groceries:  // water in gallons
        for (int i = 0; i < 4; ++i) {
            const auto bottle = walls.Move(
                Shifted({float(i) * 0.32f - 0.6f, 0, random.Float(-0.05f, 0.05f)}));
            const bool plain = Quality::Now().plain;
            walls.look = {0x5AA6CE, 0.15f, 0, 0.03f};
            walls.Lathe({{0.13f, 0}, {0.14f, 0.3f}, {0.04f, 0.41f}}, plain ? 5 : 9);
            if (plain) continue;
            walls.look = {0x2E6FA8, 0.3f};
            walls.Lathe({{0.142f, 0.14f}, {0.146f, 0.16f}, {0.142f, 0.18f}}, 9);
            walls.Lathe({{0.045f, 0.39f}, {0.045f, 0.45f}, {0, 0.455f}}, 7);
        }
        break;
    case Trade::Tools:
    case Trade::Paint:
    case Trade::Electronics: AddCrates(walls, 5, random); break;
    default: AddPot(block, uint32_t(random.Int(0, 99)));
    }
}

// What the ground floor opens to the street.
void AddShop(Block& block, const Row& row, Trade trade, SeededRandom& random) {
    constexpr float High = 2.75f;
    Shape& walls = block.walls;
    const float wide = row.unit - 0.3f;
    const auto at = block.Move(Shifted({0, 0.1f, Shop}));
    const int kind = random.Int(0, 9);
    walls.look = {row.wall, 0.9f, 0, kind < 2 ? 0.02f : Spill};
    AddSlab(walls, {-wide / 2, High, -0.1f}, {wide / 2, GroundFloor - 0.1f, 0});
    if (kind < 2) {
        AddShutter(
            walls, {wide, High}, OneOf(random, {0x8E969A, 0x4E7396, 0x5E8A76, 0xA9A79C, 0xB0563F}));
        return;
    }
    const bool glazed = kind < 6;
    AddShopRoom(walls, {wide, High, Deep - 0.05f}, random, trade, glazed);
    {
        const auto lamp = walls.Move(Shifted({0, High, -Deep * 0.4f}));
        AddTube(walls, 1.2f);
    }
    AddShine(block, {0, 1.5f}, {row.unit * 0.7f, 3.6f}, 0.55f, 0xFFD9A8);
    AddWares(block, wide, trade, random);
}

constexpr float2 Painted{GroundFloor - 0.8f, GroundFloor + 2.8f};  // from there to there

// Rain runs down a bare wall from its top and splashes up from the ground, for many years.
void AddYears(Shape& walls, const Row& row, float side, bool painted, SeededRandom& random) {
    const float half = (Front - Back) / 2, top = row.Top() + Parapet;
    const float room = top - (painted ? Painted.y : 0);
    const uint32_t dirt = Varied(row.wall, -0.3f);
    walls.look = {dirt, 0.95f};
    const float to = Shop - (Front + Back) / 2;  // there the terrace begins
    AddFade(walls, {side > 0 ? -to : -half, 0}, {side > 0 ? half : to, 1.1f}, 0, dirt, row.wall);
    AddFade(walls, {-half, top - std::min(room, 1.3f)}, {half, top}, 0, row.wall,
        Varied(row.wall, -0.09f));
    for (float x = -half + 0.5f; x < half - 0.8f; x += random.Float(0.7f, 2.4f)) {
        const float wide = random.Float(0.08f, 0.3f);
        AddFade(walls, {x, top - std::min(room, random.Float(1, 2.8f))}, {x + wide, top}, 0.006f,
            row.wall, Varied(row.wall, random.Float(-0.17f, -0.11f)), -wide * 0.6f);
    }
    if (Quality::Now().plain) return;
    walls.look = {row.trim, 0.85f};
    for (int floor = 1; floor < row.floors; ++floor) {
        const float y = GroundFloor + float(floor - 1) * Storey;
        if (painted && y < Painted.y) continue;
        AddSlab(walls, {-half, y - 0.1f, -0.02f}, {half, y + 0.1f, 0.05f});
    }
    walls.look = {0x8E969A, 0.5f};
    AddPost(walls, {side * 5.25f, 0.2f, 0.08f}, top - 0.5f, 0.11f);  // the rain pipe
}

// What somebody painted on a wall that all who pass can see, and a few small windows beside it.
void AddEnd(Block& block, const Row& row, float side, uint32_t seed) {
    SeededRandom random(seed);
    const float x = side < 0 ? row.left : row.left + row.Width();
    const auto at = block.Move(Shifted({x, 0, (Front + Back) / 2}) * Turned(side * 90, {0, 1, 0}) *
                               Shifted({0, 0, 0.02f}));
    const uint32_t poster = uint32_t(random.Int(0, 99));
    const bool painted = random.Int(0, 2) > 0;
    if (painted) {
        const auto wall = block.Move(Shifted({0, (Painted.x + Painted.y) / 2, 0}));
        AddSign(block, SignKind::Poster, poster, 7);
    }
    if (!block.near) return;
    AddYears(block.walls, row, side, painted, random);
    for (int floor = 1; floor < row.floors; ++floor) {
        for (const float z : {-4.6f, 4.6f}) {
            const auto window = block.walls.Move(
                Shifted({z, GroundFloor + (float(floor) - 0.4f) * Storey, 0}));
            AddWindow(block.walls, {0.7f, 0.8f}, random, row.trim, false);
        }
    }
}

// All that one sees of a house from afar: panes in its front, and the pillars before its shop.
void AddPanes(Shape& walls, const Row& row, SeededRandom& random) {
    for (int floor = 1; floor < row.floors; ++floor) {
        const auto up = walls.Move(
            Shifted({0, GroundFloor + (float(floor) - 0.48f) * Storey, Front}));
        AddPane(walls, {row.unit * 0.6f, 1.5f}, random);
    }
    if (Quality::Now().plain) {
        const auto shop = walls.Move(Shifted({0, 1.5f, Front - 0.2f}));
        AddPane(walls, {row.unit * 0.9f, 2.6f}, random);
        return;
    }
    const float half = row.unit / 2;
    walls.look = {row.wall, 0.9f};
    AddSlab(walls, {-half, 0, Front - 0.31f}, {0.3f - half, GroundFloor, Front - 0.01f});
    walls.Quad({-half, 2.8f, Shop}, {half, 2.8f, Shop}, {half, GroundFloor, Shop},
        {-half, GroundFloor, Shop});
    const auto shop = walls.Move(Shifted({0, 1.4f, Shop}));
    AddPane(walls, {row.unit - 0.3f, 2.8f}, random);
    for (int i = 0; i < 6; ++i) {  // what lies on its shelves
        const float x = (float(i % 3) - 1.45f) * row.unit * 0.29f, y = i < 3 ? -1.1f : 0;
        walls.look = {OneOf(random, {0x9C8F7A, 0x7A5A48, 0x58728A, 0x8A5560, 0xA89560, 0x5F7D68}),
            0.9f, 0, 0.04f};
        walls.Quad({x, y, 0.03f}, {x + row.unit * 0.25f, y, 0.03f},
            {x + row.unit * 0.25f, y + 0.75f, 0.03f}, {x, y + 0.75f, 0.03f});
    }
}

// Only pillars stand on the terrace, so that one sees the shops as one drives along them.
void AddGroundFloor(Block& block, const Row& row, bool last, Trade trade, SeededRandom& random) {
    Shape& walls = block.walls;
    const float half = row.unit / 2;
    walls.look = {row.wall, 0.9f};
    AddSlab(walls, {-half, 0, Shop - Deep}, {-half + 0.15f, GroundFloor, Shop});
    AddSlab(walls, {half - 0.15f, 0, Shop - Deep}, {half, GroundFloor, Shop});
    AddPillar(block, {-half + 0.15f, 0, Front - 0.16f}, GroundFloor, 0.3f);
    if (last) AddPillar(block, {half - 0.15f, 0, Front - 0.16f}, GroundFloor, 0.3f);
    AddShop(block, row, trade, random);
    if (random.Int(0, 2) == 0) return;
    const auto cloth = walls.Move(Shifted({0, GroundFloor - 0.35f, Front}));
    AddAwning(walls, row.unit - 0.1f, random.Float(1.2f, 1.7f),
        OneOf(random, {palette::Red, 0x2E6FA8, palette::Green, palette::Orange, 0x9AA4A8}),
        random.Int(0, 1));
}

void AddUpperFloors(Block& block, const Row& row, SeededRandom& random) {
    Shape& walls = block.walls;
    const float half = row.unit / 2;
    for (int floor = 1; floor < row.floors; ++floor) {
        const auto up = block.Move(Shifted({0, GroundFloor + float(floor - 1) * Storey, Front}));
        AddFloor(block, row, random);
        walls.look = {row.trim, 0.85f};
        AddSlab(walls, {-half, -0.12f, 0}, {half, 0.12f, 0.1f});
        if (floor == 1 || random.Int(0, 1)) continue;  // there hangs the board
        const auto cooler = walls.Move(
            Shifted({row.unit * (random.Int(0, 1) ? 0.36f : -0.36f), 0.25f, 0}));
        AddAirConditioner(walls);
    }
    for (int floor = 0; floor < row.floors; ++floor) {
        const float y = floor ? GroundFloor + (float(floor) - 0.45f) * Storey : 1.9f;
        const auto back = walls.Move(
            Shifted({floor ? 0.8f : -0.8f, y, Back}) * Turned(180, {0, 1, 0}));
        AddSmallWindow(walls, {1.2f, 1.1f}, random);
    }
    walls.look = {row.trim, 0.85f};
    if (row.face == Face::Glass || row.face == Face::Shutters)
        AddSlab(walls, {-half - 0.09f, GroundFloor, Front},
            {-half + 0.09f, row.Top() + Parapet, Front + 0.16f});
    if (random.Int(0, 1)) return;
    const auto tank = walls.Move(
        Shifted({random.Float(-1, 1), row.Top(), random.Float(-8, -3.5f)}));
    AddWaterTank(walls, OneOf(random, {palette::Orange, 0x2E6FA8, 0xB8BCC0}));
}

void AddHouse(Block& block, const Row& row, int number, uint32_t sign, SeededRandom& random) {
    const auto at = block.Move(Shifted({row.left + (float(number) + 0.5f) * row.unit, 0, 0}));
    const SignKind kind = random.Int(0, 4) ? SignKind::Shop : SignKind::Food;
    if (block.near) {
        AddGroundFloor(block, row, number == row.count - 1, TradeOf(kind, sign), random);
        AddUpperFloors(block, row, random);
    } else {
        AddPanes(block.walls, row, random);
    }
    // A board over the terrace.
    const float wide = std::min(row.unit - 0.25f, 4.4f), high = wide / 4,
                out = row.face == Face::Balcony ? 1.1f : 0.24f;
    const auto board = block.Move(Shifted({0, GroundFloor + 0.15f + high / 2, Front + out}));
    if (block.near) {
        block.walls.look = {palette::Steel, 0.6f};
        AddSlab(block.walls, {-wide / 2, -high / 2, -0.14f}, {wide / 2, high / 2, -0.01f});
    }
    AddSign(block, kind, sign, wide);
}

}  // namespace

void AddShophouses(Block& block, float width, uint32_t seed) {
    SeededRandom random(seed);
    const int count = std::max(1, int(width / 4.6f));
    const float unit = width / float(count);
    for (int built = 0; built < count;) {
        const uint32_t wall = OneOf(random, {0xEFE6D2, 0xE7D3B5, 0xCFDAD2, 0xF0D2B8, 0xD5DBE2,
                                                0xE9D9A6, 0xDDBFB0, 0xB9CDC6, 0xF3EEE2});
        const Row row{
            .left = float(built) * unit - width / 2,
            .unit = unit,
            .count = std::min(random.Int(1, 4), count - built),
            .floors = random.Int(0, 5) ? random.Int(2, 3) : 4,
            .face = Face(random.Int(0, int(Face::Count) - 1)),
            .wall = wall,
            .trim = OneOf(
                random, {palette::PlasterTrim, Varied(wall, -0.28f), 0x8E5B45, 0x4F6F73, 0xB98A4A}),
        };
        AddShell(block, row);
        for (int i = 0; i < row.count; ++i) {
            // From afar each has the same sign as near by.
            SeededRandom own(seed * 977 + uint32_t(built + i));
            AddHouse(block, row, i, seed + uint32_t(built + i) * 4, own);
        }
        // Each has its own poster, and keeps it as one comes near.
        if (!built) AddEnd(block, row, -1, seed);
        if (built + row.count == count) AddEnd(block, row, 1, seed + 50);
        built += row.count;
    }
    AddPavement(block, {-width / 2, Shop - Deep}, {width / 2, 0}, 0xB8AC98, 0.1f);
}

void AddAlley(Block& block, float width, bool closed, uint32_t seed) {
    constexpr float High = 2.3f;
    const float half = width / 2;
    AddPavement(block, {-half, -AlleyDepth}, {half, 0}, 0xB8AC98, 0.09f);
    if (!closed) return;
    AddYardWall(block, {-half, 0, 0.2f - AlleyDepth}, {half, 0, 0.2f - AlleyDepth}, 0xCFC4AE, High);
    if (!block.near || width < 1.6f) return;
    {
        const auto door = block.walls.Move(Shifted({0, 0.09f, 0.36f - AlleyDepth}));
        AddDoor(block.walls, {0.9f, 1.9f}, seed % 2 ? 0x4F6F73 : 0x6B4A35);
    }
    const auto pot = block.Move(Shifted({half - 0.5f, 0.09f, 1 - AlleyDepth}));
    AddPot(block, seed);
}
