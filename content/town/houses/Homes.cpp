#include "content/town/houses/Parts.h"
#include "content/town/houses/Places.h"
#include "content/town/houses/Signs.h"

namespace {

constexpr uint32_t Roofs[] = {0xB8603F, 0xA9573D, 0x9C5A44, 0x8A4A3A, 0x6F6A66};

uint32_t WallColour(SeededRandom& random) {
    return OneOf(
        random, {0xF0E7D4, 0xE7D3B5, 0xD9E2DC, 0xF3DDC6, 0xCFE0D0, 0xE9D9A6, 0xC8D7DF, 0xE4C9C0});
}

// A porch under its own roof before the door, with two posts and a bench.
void AddPorch(Block& block, float width, uint32_t roof, uint32_t trim, SeededRandom& random) {
    constexpr float Deep = 2, High = 2.7f;
    Shape& walls = block.walls;
    walls.look = {0xB4593C, 0.6f};
    AddSlab(walls, {-width / 2, 0, 0}, {width / 2, 0.18f, Deep});
    walls.look = {trim, 0.8f};
    for (const float x : {-width / 2 + 0.15f, width / 2 - 0.15f})
        AddPillar(block, {x, 0.18f, Deep - 0.2f}, High - 0.18f, 0.2f);
    const float3 back{0, High + 0.75f, 0}, front{0, High, Deep + 0.3f},
        half{width / 2 + 0.3f, 0, 0}, thick{0, -0.12f, 0};
    walls.look = {roof, 0.85f};
    walls.Quad(front - half, front + half, back + half, back - half);
    block.AddRoof({-half.x, High, 0}, {half.x, back.y, front.z});
    walls.look = {Varied(roof, -0.3f), 0.9f};
    walls.Quad(front - half + thick, front + half + thick, front + half, front - half);
    walls.look = {0xE2DAC8, 0.9f};
    walls.Quad(
        back - half + thick, back + half + thick, front + half + thick, front - half + thick);
    const auto bench = walls.Move(Shifted({width * 0.25f, 0.18f, 0.35f}));
    walls.look = {palette::Wood, 0.7f};
    AddSlab(walls, {-0.7f, 0.36f, -0.2f}, {0.7f, 0.42f, 0.2f});
    AddSlab(walls, {-0.65f, 0, -0.05f}, {0.65f, 0.36f, 0.05f});
    if (random.Int(0, 2)) {
        const auto lamp = walls.Move(Shifted({0, High - 0.1f, Deep / 2}));
        AddTube(walls, 0.5f);
        AddShine(block, {0, Deep + 0.6f}, {3, 2.6f}, 0.3f);
    }
}

}  // namespace

void AddHome(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    Shape& walls = block.walls;
    const uint32_t wall = WallColour(random), roof = Roofs[random.Int(0, 4)];
    const uint32_t trim = OneOf(random, {palette::PlasterTrim, 0x7A4A30, 0x4F6F73, 0x9AA4A8});
    const bool tall = random.Int(0, 2) == 0;
    const float wide = 9.4f, front = -5.6f, back = -HomePlot.y + 1.4f, high = tall ? 6.3f : 3.2f;

    walls.look = {wall, 0.9f};
    AddWalls(block, {-wide / 2, 0, back}, {wide / 2, high, front});
    block.AddSolid({0, high / 2, (front + back) / 2}, {wide, high, front - back});
    {
        const auto up = walls.Move(Shifted({0, high, (front + back) / 2}));
        const float deep = front - back + 1.3f, across = wide + 1.3f;
        const bool gables = random.Int(0, 2) == 0;
        AddPitchedRoof(block,
            {.width = across,
                .depth = deep,
                .rise = deep * 0.3f,
                .ridge = gables ? across : across - deep * 0.75f,
                .colour = roof,
                .gable = wall},
            random);
    }
    AddPavement(block, {-HomePlot.x / 2, -HomePlot.y}, {HomePlot.x / 2, 0},
        random.Int(0, 1) ? palette::Lawn : 0xA89F8C);

    const auto wallFront = block.Move(Shifted({0, 0, front}));
    if (!block.near) {
        for (const float x : {-2.8f, 2.8f}) {
            const auto at = walls.Move(Shifted({x, high - 1.6f, 0}));
            AddPane(walls, {1.8f, 1.3f}, random);
        }
        return;
    }
    AddPorch(block, 4.4f, roof, trim, random);
    {
        const auto door = walls.Move(Shifted({-0.6f, 0.18f, 0}));
        AddDoor(walls, {0.95f, 2.1f}, OneOf(random, {palette::Wood, 0x7A4A30, palette::Teal}));
    }
    for (const float x : {-3.4f, 1.0f, 3.4f}) {
        const auto at = walls.Move(Shifted({x, 1.65f, 0}));
        AddWindow(walls, {x == 1 ? 1.1f : 1.6f, 1.25f}, random, trim, x != 1);
    }
    if (tall) {
        for (const float x : {-3.0f, 0.0f, 3.0f}) {
            const auto at = walls.Move(Shifted({x, 4.9f, 0}));
            AddWindow(walls, {1.4f, 1.3f}, random, trim, true);
        }
    }
    // Dark paint below, where the rain splashes, and windows to the neighbours.
    const float deep = front - back;
    walls.look = {Varied(wall, -0.25f), 0.9f};
    AddSlab(walls, {-wide / 2 - 0.03f, 0, -deep - 0.03f}, {wide / 2 + 0.03f, 0.55f, 0.03f});
    for (const int side : {90, -90}) {
        for (const float along : {0.28f, 0.72f}) {
            const auto at = walls.Move(Shifted({0, high - 1.45f, -deep * along}) *
                                       Turned(float(side), {0, 1, 0}) * Shifted({0, 0, wide / 2}));
            AddWindow(walls, {1.2f, 1.2f}, random, trim, true);
        }
    }
    // Wall and gate to the street, with the drive beside the garden.
    const auto street = block.Move(Shifted({0, 0, -front - 0.2f}));
    const float half = HomePlot.x / 2 - 0.1f, gate = 3.4f;
    const float drive = random.Int(0, 1) ? half - gate - 0.4f : -half + 0.4f;
    const uint32_t fence = random.Int(0, 1) ? wall : 0xB9B1A2;
    AddYardWall(block, {-half, 0, 0}, {drive, 0, 0}, fence, 1.3f);
    AddYardWall(block, {drive + gate, 0, 0}, {half, 0, 0}, fence, 1.3f);
    for (const float side : {-half, half})
        AddYardWall(
            block, {side, 0, 0}, {side, 0, -HomePlot.y + 0.5f}, Varied(fence, -0.08f), 1.5f);
    {
        const auto at = block.Move(Shifted({drive + gate / 2, 0, 0}));
        AddGate(block, gate, OneOf(random, {0x2C3138, 0x7A4A30, 0x8E969A, palette::Green}));
    }
    for (int i = 0; i < 3; ++i) {
        const auto at = block.Move(
            Shifted({random.Float(-4.5f, 4.5f), 0, -random.Float(0.7f, 2.2f)}));
        if (random.Int(0, 2))
            AddPot(block, seed + uint32_t(i));
        else
            AddBananas(block, seed + uint32_t(i));
    }
}

void AddKampungHome(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    Shape& walls = block.walls;
    const uint32_t wall = WallColour(random);
    const float wide = KampungPlot.x - random.Float(0.3f, 1.2f), front = -random.Float(1, 1.9f),
                back = -KampungPlot.y, high = random.Float(2.7f, 3.1f);
    walls.look = {wall, 0.9f};
    AddWalls(block, {-wide / 2, 0, back}, {wide / 2, high, front});
    block.AddSolid({0, high / 2, (front + back) / 2}, {wide, high, front - back});
    // The lower part is painted in another colour, or was never plastered.
    const uint32_t base = OneOf(random, {Varied(wall, -0.35f), 0xA8583E, palette::Teal, 0x8E8A80});
    {
        const auto up = walls.Move(Shifted({0, high, (front + back) / 2}));
        const bool sheets = random.Int(0, 2) == 0;
        AddPitchedRoof(block,
            {.width = wide + 0.8f,
                .depth = front - back + 1.4f,
                .rise = sheets ? 1.1f : 2,
                .ridge = wide + 0.8f,
                .colour = sheets ? 0x93867A : Roofs[random.Int(0, 3)],
                .gable = wall,
                .over = 0.4f},
            random);
    }
    AddPavement(block, {-KampungPlot.x / 2, back}, {KampungPlot.x / 2, 0}, 0xA39A86);
    if (!block.near) return;

    for (const float side : {-1.0f, 1.0f}) {
        const auto end = walls.Move(
            Shifted({side * wide / 2, 1.75f, (front + back) / 2}) * Turned(side * 90, {0, 1, 0}));
        AddWindow(walls, {1.1f, 0.9f}, random, palette::PlasterTrim, false);
    }
    const auto wallFront = block.Move(Shifted({0, 0, front}));
    walls.look = {base, 0.9f};
    AddSlab(walls, {-wide / 2 - 0.02f, 0, -0.1f}, {wide / 2 + 0.02f, 0.75f, 0.03f});
    const float door = random.Float(-0.8f, 0.8f);
    {
        const auto at = walls.Move(Shifted({door, 0, 0.02f}));
        AddDoor(walls, {0.9f, 2.05f}, OneOf(random, {palette::Wood, palette::Teal, 0x3F78B5}));
    }
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = walls.Move(Shifted({door + side * 1.7f, 1.6f, 0}));
        AddWindow(walls, {0.95f, 1.05f}, random,
            OneOf(random, {palette::PlasterTrim, palette::Wood}), false);
    }
    // Washing on a line, pots, and a stove of somebody who sells fried bananas.
    if (random.Int(0, 1)) {
        // Where there is more room beside the door.
        constexpr float Half = 1.15f, High = 1.8f;
        const auto line = block.Move(
            Shifted({door + (door > 0 ? -1.0f : 1.0f) * (Half + 0.6f), 0, 0.8f}));
        walls.look = {0xB99B5A, 0.75f};
        for (const float x : {-Half, Half})
            AddPost(walls, {x, 0, 0}, High + 0.05f, 0.05f);
        const auto up = block.Move(Shifted({0, High, 0}));
        AddWashing(block, 4, random);
    }
    for (const float x : {-wide * 0.4f, wide * 0.4f}) {
        const auto at = block.Move(Shifted({x, 0, 0.45f}));
        AddPot(block, seed + uint32_t(x > 0));
    }
}

namespace {

void AddGateway(Block& block, float width) {
    Shape& walls = block.walls;
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = block.Move(Shifted({side * (width / 2 + 0.35f), 0, 0}));
        walls.look = {palette::Red, 0.7f};
        AddSlab(walls, {-0.35f, 0, -0.35f}, {0.35f, 4.2f, 0.35f}, 0.04f);
        walls.look = {palette::Cream, 0.7f};
        AddSlab(walls, {-0.42f, 0.5f, -0.42f}, {0.42f, 0.7f, 0.42f});
        AddSlab(walls, {-0.45f, 4.2f, -0.45f}, {0.45f, 4.35f, 0.45f});
        block.AddSolid({0, 2, 0}, {0.7f, 4, 0.7f});
    }
    const float half = width / 2 + 0.6f;
    walls.look = {palette::Cream, 0.7f};
    AddSlab(walls, {-half, 4.35f, -0.2f}, {half, 5.2f, 0.2f}, 0.03f);
    walls.look = {palette::Tiles, 0.85f};
    AddSlab(walls, {-half - 0.2f, 5.2f, -0.4f}, {half + 0.2f, 5.35f, 0.4f}, 0.05f);
    const auto board = block.Move(Shifted({0, 4.77f, 0.22f}));
    AddSign(block, "Kampung Karang Asri", 3.2f);
}

// Little flags of paper on a string, from roof to roof.
void AddFlagString(Block& block, float width, float height) {
    constexpr int Flags = 9;
    const auto at = [&](float share) {
        return float3(width * (share - 0.5f), height - 1.6f * share * (1 - share), 0);
    };
    for (int i = 0; i < Flags; ++i) {
        const float3 left = at((float(i) + 0.1f) / Flags), right = at((float(i) + 0.9f) / Flags);
        block.leaves.look = {i % 2 ? palette::Cream : palette::Red, 0.8f};
        const float3 out{0, 0, 1};
        const uint32_t first = block.leaves.Vertex({left, out});
        block.leaves.Vertex({right, out});
        block.leaves.Vertex({(left + right) / 2.0f - float3(0, 0.36f, 0), out});
        block.leaves.Triangle(first, first + 1, first + 2);
    }
}

}  // namespace

void AddKampungLane(Block& block, uint32_t seed) {
    constexpr float Lane = 3;
    AddPavement(block, {-Lane / 2, -KampungLanePlot.y}, {Lane / 2, 0}, 0x9C9585);
    {
        const auto gate = block.Move(Shifted({0, 0, -0.6f}));
        AddGateway(block, Lane);
    }
    for (int i = 0; block.near && i < 4; ++i) {
        const auto up = block.Move(Shifted({0, 0, -5.5f - float(i) * 8}));
        AddFlagString(block, Lane + 2.4f, 3.4f);
    }
    const int rows = int((KampungLanePlot.y - 2) / KampungPlot.x);
    for (int i = 0; i < 2 * rows; ++i) {
        const float side = i % 2 ? 1.0f : -1.0f, away = 2 + (float(i / 2) + 0.5f) * KampungPlot.x;
        const auto at = block.Move(
            Shifted({side * Lane / 2, 0, -away}) * Turned(-side * 90, {0, 1, 0}));
        AddKampungHome(block, seed + uint32_t(i));
    }
}

// Three of its homes, behind the wall with its name and a guard's hut.
void AddEstate(Block& block, uint32_t seed) {
    constexpr float Yard = 15;
    AddPavement(block, {-18.5f, -Yard}, {18.5f, 0}, 0xB8AE9C);
    for (int i = 0; i < 3; ++i) {
        const auto home = block.Move(
            Shifted({float(i - 1) * (HomePlot.x + 0.2f), 0, -Yard - 0.9f}));
        AddHome(block, seed + uint32_t(i) * 7);
    }
    Shape& walls = block.walls;
    {
        const auto name = block.Move(Shifted({-14.8f, 0, -1.2f}));
        walls.look = {palette::PlasterTrim, 0.85f};
        AddSlab(walls, {-3.4f, 0, -0.35f}, {3.4f, 2.2f, 0}, 0.05f);
        block.AddSolid({0, 1, -0.2f}, {6.8f, 2, 0.4f});
        const auto board = block.Move(Shifted({0, 1.25f, 0.03f}));
        AddSign(block, "Perumahan Griya Melati", 6);
    }
    const auto hut = block.Move(Shifted({15.5f, 0, -2.4f}));
    walls.look = {palette::Teal, 0.7f};
    AddSlab(walls, {-1, 0, -1}, {1, 1, 1});
    walls.look = {palette::PlasterTrim, 0.7f};
    AddSlab(walls, {-1.35f, 2.4f, -1.35f}, {1.35f, 2.55f, 1.35f}, 0.04f);
    block.AddSolid({0, 1.2f, 0}, {2, 2.4f, 2});
    AddShine(block, {0, 0}, {4, 4}, 0.4f);
    if (!block.near) return;
    for (const float x : {-0.9f, 0.9f}) {
        for (const float z : {-0.9f, 0.9f})
            AddPost(walls, {x, 1, z}, 1.4f, 0.12f);
    }
    const auto street = block.Move(Shifted({-15.5f, 0, 2.4f}));
    AddHedge(block, {-18, 0, -2.2f}, {-18, 0, -Yard + 0.5f}, seed);
}

// Its square of trodden earth under an old tree, and the first homes.
void AddVillage(Block& block, uint32_t seed) {
    constexpr float Yard = 17;
    AddPavement(block, {-18, -34}, {18, 0}, 0xA8936C);
    for (int i = 0; i < 5; ++i) {
        const auto home = block.Move(Shifted({float(i - 2) * KampungPlot.x, 0, -Yard - 2}));
        AddKampungHome(block, seed + uint32_t(i));
    }
    {
        const auto gate = block.Move(Shifted({-14.4f, 0, -1.5f}));
        AddGateway(block, 4.4f);
    }
    {
        const auto tree = block.Move(Shifted({12, 0, -13.5f}));
        AddTree(block, 3);
    }
    for (const float x : {-16.0f, 16.5f}) {
        const auto bananas = block.Move(Shifted({x, 0, -15}));
        AddBananas(block, seed + uint32_t(x + 20));
    }
    const auto warung = block.Move(Shifted({-6, 0, -12.8f}));
    AddWarung(block, seed);
}
