#include "content/town/houses/Parts.h"
#include "content/town/houses/Places.h"
#include "content/town/houses/Signs.h"

namespace {

constexpr uint32_t Paving = 0xB8AE9C, White = palette::PlasterTrim;

// Long and tiled, with a veranda before its rooms: schools and offices of the state look like that.
struct Wing {
    float width, depth;
    uint32_t wall, base, roof = 0xB8603F;
};
void AddWing(Block& block, const Wing& wing, SeededRandom& random) {
    constexpr float High = 3.5f, Veranda = 2;
    Shape& walls = block.walls;
    const float half = wing.width / 2;
    walls.look = {wing.wall, 0.9f};
    AddWalls(block, {-half, 0, -wing.depth}, {half, High, -Veranda});
    block.AddSolid({0, High / 2, -wing.depth / 2}, {wing.width, High, wing.depth});
    {
        const auto up = walls.Move(Shifted({0, High, -wing.depth / 2}));
        const float deep = wing.depth + 1.4f;
        AddPitchedRoof(block,
            {.width = wing.width + 1.2f,
                .depth = deep,
                .rise = deep * 0.3f,
                .ridge = wing.width + 1.2f - deep * 0.8f,
                .colour = wing.roof,
                .course = block.near ? 1.1f : 3},
            random);
    }
    if (!block.near) {
        const auto at = walls.Move(Shifted({0, 1.8f, -Veranda}));
        AddPane(walls, {wing.width * 0.8f, 1.3f}, random);
        return;
    }
    walls.look = {wing.base, 0.8f};
    AddSlab(walls, {-half, 0, -Veranda}, {half, 0.9f, -Veranda + 0.04f});
    AddSlab(walls, {-half, 0, -Veranda}, {half, 0.15f, 0});
    const int rooms = std::max(1, int(wing.width / 7));
    for (int i = 0; i <= rooms * 2; ++i) {
        walls.look = {White, 0.8f};
        AddPost(walls, {wing.width * (float(i) / float(rooms * 2) - 0.5f) * 0.98f, 0, -0.15f}, High,
            0.22f);
    }
    for (int i = 0; i < rooms; ++i) {
        const float x = wing.width * ((float(i) + 0.5f) / float(rooms) - 0.5f);
        {
            const auto door = walls.Move(Shifted({x - 2.3f, 0.15f, -Veranda}));
            AddDoor(walls, {1, 2.1f}, wing.base);
        }
        const auto window = walls.Move(Shifted({x + 0.7f, 1.75f, -Veranda}));
        AddWindowBand(walls, {3.6f, 1.2f}, random, White);
    }
}

// Red over white, high over the yard.
void AddFlagPole(Block& block, float3 foot) {
    Shape& walls = block.walls;
    walls.look = {White, 0.5f};
    AddSlab(walls, foot - float3(0.9f, 0, 0.9f), foot + float3(0.9f, 0.35f, 0.9f), 0.03f);
    AddPost(walls, foot, 8, 0.09f);
    block.AddSolid(foot + float3(0, 1, 0), {1.8f, 2, 1.8f});
    for (int i = 0; i < 2; ++i) {
        walls.look = {i ? palette::Cream : palette::Red, 0.8f};
        for (const float side : {0.02f, -0.02f}) {
            const float3 a = foot + float3(0.05f, 7.9f - float(i) * 0.55f, 0),
                         out{1.65f, -0.15f, 0.2f}, down{0, -0.55f, 0};
            side > 0 ? walls.Quad(a + down, a + down + out, a + out, a)
                     : walls.Quad(a, a + out, a + down + out, a + down);
        }
    }
}

// A fence to the street with a gateway in the middle, where trucks turn in.
void AddFront(Block& block, float width, uint32_t colour) {
    constexpr float Gateway = 30;
    const float half = width / 2 - 0.3f, inner = Gateway / 2;
    if (!block.near || inner > half) return;
    for (const float side : {-1.0f, 1.0f}) {
        AddFence(block, {side * inner, 0, -0.3f}, {side * half, 0, -0.3f}, colour);
        block.walls.look = {Varied(colour, 0.1f), 0.8f};
        AddSlab(block.walls, {side * inner - 0.25f, 0, -0.55f}, {side * inner + 0.25f, 2, -0.05f},
            0.03f);
    }
}

// A low wall with the name of what lies behind it.
void AddNameWall(Block& block, std::string_view words, float3 place, float width) {
    block.walls.look = {White, 0.85f};
    AddSlab(block.walls, place + float3(-width * 0.55f, 0, -0.3f),
        place + float3(width * 0.55f, width * 0.25f + 0.8f, 0), 0.04f);
    block.AddSolid(place + float3(0, 0.8f, -0.15f), {width * 1.1f, 1.6f, 0.3f});
    const auto board = block.Move(Shifted(place + float3(0, width * 0.125f + 0.55f, 0.03f)));
    AddSign(block, words, width);
}

}  // namespace

void AddSchool(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    AddPavement(block, {-23, -46}, {23, 0}, 0xB9A98C);
    const Wing wing{34, 9, palette::Cream, 0xB3262D};
    {
        const auto back = block.Move(Shifted({0, 0, -35}));
        AddWing(block, wing, random);
        AddBoard(block, "Sekolah Dasar Harapan", {0, 4.6f, 1.1f}, 6.5f, palette::Navy);
    }
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = block.Move(Shifted({side * 14, 0, -25}) * Turned(-side * 90, {0, 1, 0}));
        AddWing(block, {17, 8, palette::Cream, 0xB3262D}, random);
    }
    AddFlagPole(block, {0, 0, -23});
    AddFront(block, 46, 0xB3262D);
    if (!block.near) return;
    for (const float side : {-1.0f, 1.0f})
        AddYardWall(
            block, {side * 22.8f, 0, -0.3f}, {side * 22.8f, 0, -45.5f}, palette::Cream, 1.8f);
    AddLine(block, {-6, -17}, {6, -17}, palette::RoadYellow);
    AddLine(block, {-6, -29}, {6, -29}, palette::RoadYellow);
    AddLine(block, {-6, -17}, {-6, -29}, palette::RoadYellow);
    AddLine(block, {6, -17}, {6, -29}, palette::RoadYellow);
    const auto tree = block.Move(Shifted({9.5f, 0, -16}));
    AddTree(block, seed);
}

void AddHospital(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -19, Half = 22, Storey = 3.6f;
    Shape& walls = block.walls;
    AddPavement(block, {-25, -44}, {25, 0}, Paving);
    walls.look = {White, 0.85f};
    AddVolume(block, {-Half, 0, -42}, {Half, 3 * Storey, Front - 2});
    walls.look = {0xCFE3D6, 0.85f};
    AddVolume(block, {-7, 0, -30}, {7, 4 * Storey + 0.6f, Front});
    {
        const auto front = block.Move(Shifted({0, 0, Front}));
        AddBoard(block, "Rumah Sakit Cahaya Melati", {0, 3.1f * Storey, 0.2f}, 12, 0x1E7A4C);
        const auto cross = walls.Move(Shifted({0, 3.95f * Storey, 0}));
        AddCross(walls, 1.7f, 0x2FC97A);
    }
    for (int floor = 0; floor < 3; ++floor) {
        for (const float side : {-1.0f, 1.0f}) {
            const auto at = walls.Move(
                Shifted({side * 14.5f, (float(floor) + 0.55f) * Storey, Front - 2}));
            if (block.near)
                AddWindowBand(walls, {13.4f, 1.5f}, random, 0x8FB8A4);
            else
                AddPane(walls, {13.4f, 1.5f}, random);
        }
    }
    // Ambulances stop under the porch.
    walls.look = {0x1E7A4C, 0.6f};
    AddSlab(walls, {-8, 3.7f, Front}, {8, 4.3f, Front + 6}, 0.05f);
    block.AddRoof({-8, 3.7f, Front}, {8, 4.3f, Front + 6});
    AddShine(block, {0, Front + 3}, {11, 7}, 0.6f, 0xF0F4FF);
    if (!block.near) return;

    const auto porch = block.Move(Shifted({0, 0, Front}));
    walls.look = {White, 0.7f};
    for (const float x : {-7.4f, 7.4f})
        AddPillar(block, {x, 0, 5.5f}, 3.7f, 0.5f);
    {
        const auto doors = walls.Move(Shifted({0, 0, 0.02f}));
        AddGlassFront(walls, {8, 2.9f}, palette::Chrome, random);
        const auto lamp = walls.Move(Shifted({0, 3.66f, 3}));
        AddTube(walls, 6);
    }
    const auto street = block.Move(Shifted({0, 0, -Front}));
    AddFront(block, 50, 0x1E7A4C);
    for (const float x : {-15.0f, 15.0f}) {
        const auto palm = block.Move(Shifted({x, 0, -15.5f}));
        AddPalm(block, seed + uint32_t(x + 20));
    }
}

void AddMosque(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -15, Half = 9.5f, High = 5.6f, Middle = -25;
    constexpr uint32_t Dome = 0x2F7D66;
    Shape& walls = block.walls;
    AddPavement(block, {-18, -40}, {18, 0}, 0xCFC6B2);
    walls.look = {palette::Cream, 0.85f};
    AddVolume(block, {-Half, 0, -35}, {Half, High, Front - 3});
    {
        const auto top = walls.Move(Shifted({0, High, Middle - 1.5f}));
        walls.look = {palette::Cream, 0.85f};
        walls.Lathe({{4.6f, 0}, {4.6f, 1.5f}}, 12);
        block.AddRoof({-4.8f, 0, -4.8f}, {4.8f, 7, 4.8f}, {3, 3});
        walls.look = {Dome, 0.35f};
        walls.Lathe({{4.7f, 1.5f}, {4.9f, 2.6f}, {4.2f, 4.4f}, {2.6f, 5.9f}, {0.7f, 6.9f},
                        {0.12f, 7.6f}, {0.1f, 8.6f}, {0, 8.7f}},
            block.near ? 14 : 7);
    }
    // The tower from which the call comes.
    {
        const auto tower = block.Move(Shifted({13, 0, Front - 5}));
        walls.look = {palette::Cream, 0.85f};
        AddSlab(walls, {-1.3f, 0, -1.3f}, {1.3f, 13, 1.3f}, 0.05f);
        AddSlab(walls, {-1.8f, 13, -1.8f}, {1.8f, 13.4f, 1.8f}, 0.05f);
        AddSlab(walls, {-0.9f, 13.4f, -0.9f}, {0.9f, 15.8f, 0.9f}, 0.05f);
        block.AddSolid({0, 6.7f, 0}, {2.6f, 13.4f, 2.6f});
        walls.look = {Dome, 0.35f};
        walls.Lathe({{1.3f, 15.8f}, {1.3f, 16.4f}, {0.8f, 17.6f}, {0.08f, 18.4f}, {0, 19.4f}},
            block.near ? 10 : 5);
    }
    AddShine(block, {0, Front + 2}, {13, 7}, 0.5f, 0xE8FFE8);
    AddBoard(block, "Masjid Al Ikhsan", {0, 5.6f, Front}, 5, palette::Gold);
    if (!block.near) return;

    // A porch of arches, with green glass in the windows behind it.
    const auto front = block.Move(Shifted({0, 0, Front}));
    walls.look = {White, 0.8f};
    AddSlab(walls, {-Half, 4.1f, -3}, {Half, 4.8f, 0}, 0.05f);
    block.AddRoof({-Half, 4.1f, -3}, {Half, 4.8f, 0});
    AddSlab(walls, {-Half, 0, -3}, {Half, 0.3f, 0.4f});
    for (int i = 0; i < 6; ++i) {
        const float x = -Half + 0.3f + float(i) * (Half - 0.3f) * 0.4f;
        walls.look = {White, 0.8f};
        AddPillar(block, {x, 0.3f, -0.3f}, 3.8f, 0.4f);
        if (i == 5) continue;
        // What the arch leaves open narrows towards its top.
        const float to = x + (Half - 0.3f) * 0.4f, middle = (x + to) / 2;
        for (const float side : {-1.0f, 1.0f}) {
            const float edge = side < 0 ? x : to;
            const uint32_t first = walls.Vertex({{edge, 4.1f, -0.1f}, {0, 0, 1}});
            walls.Vertex({{edge, 2.9f, -0.1f}, {0, 0, 1}});
            walls.Vertex({{middle, 4.1f, -0.1f}, {0, 0, 1}});
            walls.Triangle(first, first + 1, first + 2);
        }
    }
    for (const float x : {-6.4f, -3.2f, 3.2f, 6.4f}) {
        const auto window = walls.Move(Shifted({x, 2.1f, -3}));
        AddWindow(walls, {1.2f, 2.4f}, random, Dome, false);
    }
    {
        const auto door = walls.Move(Shifted({0, 0.3f, -3}));
        AddDoor(walls, {2.4f, 2.9f}, palette::Wood);
    }
    // Washing places to one side, and shade before them.
    const auto palm = block.Move(Shifted({-14, 0, 6}));
    AddPalm(block, seed);
}

void AddPostOffice(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -15, Half = 11, High = 4.2f;
    Shape& walls = block.walls;
    AddPavement(block, {-13, -30}, {13, 0}, Paving);
    walls.look = {palette::Cream, 0.85f};
    AddWalls(block, {-Half, 0, -29}, {Half, High, Front});
    block.AddSolid({0, High / 2, -22}, {2 * Half, High, 14});
    {
        const auto up = walls.Move(Shifted({0, High, -22}));
        AddPitchedRoof(block,
            {.width = 2 * Half + 1.6f, .depth = 15.6f, .rise = 4.4f, .ridge = 11, .course = 1.1f},
            random);
    }
    const auto front = block.Move(Shifted({0, 0, Front}));
    walls.look = {palette::Orange, 0.6f, 0, 0.04f};
    AddSlab(walls, {-Half - 0.1f, 3.1f, 0}, {Half + 0.1f, 3.7f, 1.9f}, 0.04f);
    AddBoard(block, "Kantor Pos Taman Sari", {0, 4.5f, 1.7f}, 6.5f, palette::Navy);
    AddShine(block, {0, 0}, {11, 6}, 0.4f);
    if (!block.near) return;
    {
        const auto glass = walls.Move(Shifted({0, 0.05f, 0}));
        AddShopWindow(walls, {7, 2.7f}, palette::Navy, random, Trade::Paper);
    }
    for (const float x : {-7.6f, 7.6f}) {
        const auto window = walls.Move(Shifted({x, 1.75f, 0}));
        AddWindowBand(walls, {5, 1.4f}, random, White);
    }
    walls.look = {palette::Cream, 0.8f};
    for (const float x : {-10.4f, -4.0f, 4.0f, 10.4f})
        AddPillar(block, {x, 0, 1.6f}, 3.1f, 0.3f);
    // The letter box by the street.
    const auto box = block.Move(Shifted({-9, 0, 13.6f}));
    walls.look = {palette::Orange, 0.5f};
    AddSlab(walls, {-0.3f, 0.5f, -0.25f}, {0.3f, 1.4f, 0.25f}, 0.05f);
    AddPost(walls, {0, 0, 0}, 0.5f, 0.14f);
    walls.look = {palette::Dark, 0.8f};
    AddSlab(walls, {-0.2f, 1.15f, 0.25f}, {0.2f, 1.2f, 0.26f});
    const auto pole = block.Move(Shifted({18, 0, -1}));
    AddFlagPole(block, {0, 0, 0});
}

void AddTerminal(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Hall = -36, Half = 24;
    Shape& walls = block.walls;
    AddPavement(block, {-31, -50}, {31, 0}, 0xA6A196);
    walls.look = {palette::Plaster, 0.85f};
    AddVolume(block, {-Half, 0, -48}, {Half, 7, Hall});
    walls.look = {palette::Navy, 0.6f};
    AddSlab(walls, {-Half - 0.4f, 5.4f, -48.4f}, {Half + 0.4f, 7.4f, Hall + 0.6f}, 0.06f);
    AddBoard(block, "Terminal Bayu", {0, 8.6f, Hall + 0.5f}, 12, palette::Navy);
    // A roof over the platform, and one over the bays.
    for (const float z : {-31.0f, -21.0f}) {
        block.AddCover({-Half, z - 3.6f}, {Half, z + 3.6f}, 4.4f);
        const auto roof = walls.Move(Shifted({0, z < -30 ? 4.4f : 4.9f, z}));
        walls.look = {0xDCE0E0, 0.5f};
        const float3 left{-Half, 0, 0}, right{Half, 0, 0}, back{0, 0.7f, -3.6f},
            front{0, 0.7f, 3.6f};
        walls.Quad(left, right, right + back, left + back);
        walls.Quad(left + front, right + front, right, left);
        walls.look = {0xB9B1A2, 0.8f};
        const float3 under{0, -0.06f, 0};
        walls.Quad(left + back + under, right + back + under, right + under, left + under);
        walls.Quad(left + under, right + under, right + front + under, left + front + under);
    }
    AddShine(block, {0, -26}, {30, 12}, 0.55f, 0xFFF0D8);
    if (!block.near) return;

    {
        const auto glass = walls.Move(Shifted({0, 0.1f, Hall}));
        AddGlassFront(walls, {40, 3.4f}, palette::Navy, random);
    }
    walls.look = {palette::Platform, 0.85f};
    AddSlab(walls, {-Half, 0, Hall}, {Half, 0.22f, -28}, 0.04f);
    for (const float z : {-31.0f, -21.0f}) {
        for (int i = 0; i < 6; ++i) {
            const float x = -Half + 1.5f + float(i) * 9;
            walls.look = {palette::Navy, 0.5f};
            AddPost(walls, {x, 0, z}, z < -30 ? 4.4f : 4.9f, 0.26f);
            block.AddSolid({x, 2, z}, {0.4f, 4, 0.4f});
            if (i == 5) continue;
            const auto lamp = walls.Move(Shifted({x + 4.5f, z < -30 ? 4.25f : 4.75f, z}));
            AddTube(walls, 2.4f);
        }
    }
    for (int i = 0; i < 8; ++i) {
        walls.look = {i % 2 ? palette::Wood : palette::Teal, 0.6f};
        const float x = -21 + float(i) * 6;
        AddSlab(walls, {x - 1.2f, 0.6f, -33.4f}, {x + 1.2f, 0.68f, -32.9f});
        AddSlab(walls, {x - 1.2f, 0.68f, -33.45f}, {x + 1.2f, 1.1f, -33.4f});
    }
    for (int i = 0; i <= 10; ++i) {
        const float x = -Half + 1.5f + float(i) * 4.5f;
        AddLine(block, {x, -27.6f}, {x - 2, -16}, palette::RoadWhite);
    }
}

void AddOffice(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float Front = -15, Half = 11, Storey = 3.5f;
    constexpr int Floors = 5;
    Shape& walls = block.walls;
    AddPavement(block, {-14, -34}, {14, 0}, Paving);
    walls.look = {0xCFC9BC, 0.8f};
    AddVolume(block, {-Half, 0, -32}, {Half, Floors * Storey + 0.6f, Front});
    const auto front = block.Move(Shifted({0, 0, Front}));
    for (int floor = 1; floor < Floors; ++floor) {
        const auto up = walls.Move(Shifted({0, (float(floor) + 0.55f) * Storey, 0}));
        if (block.near)
            AddWindowBand(walls, {2 * Half - 3, 1.9f}, random, palette::Steel);
        else
            AddPane(walls, {2 * Half - 3, 1.9f}, random);
    }
    walls.look = {palette::Navy, 0.6f};
    for (const float side : {-1.0f, 1.0f})
        AddSlab(walls, {side * (Half - 0.6f) - 0.6f, 0, -0.1f},
            {side * (Half - 0.6f) + 0.6f, Floors * Storey + 1.2f, 0.35f}, 0.04f);
    AddBoard(block, "Kantor Niaga Talvik", {0, 4.1f, 2.7f}, 6, palette::Gold);
    AddShine(block, {0, 0}, {11, 6}, 0.5f);
    if (!block.near) return;
    walls.look = {palette::Steel, 0.5f};
    AddSlab(walls, {-4.5f, 3, 0}, {4.5f, 3.3f, 2.8f}, 0.04f);
    block.AddRoof({-4.5f, 3, 0}, {4.5f, 3.3f, 2.8f});
    for (const float x : {-4.2f, 4.2f})
        AddPillar(block, {x, 0, 2.5f}, 3, 0.25f);
    {
        const auto glass = walls.Move(Shifted({0, 0.05f, 0}));
        AddGlassFront(walls, {17, 2.8f}, palette::Steel, random);
    }
    for (const float x : {-6.0f, 5.0f}) {
        const auto tank = walls.Move(Shifted({x, Floors * Storey + 0.6f - Parapet, -8}));
        AddWaterTank(walls, 0xB8BCC0);
    }
    const auto street = block.Move(Shifted({0, 0, -Front}));
    AddFront(block, 28, palette::Steel);
}

void AddVillageHall(Block& block, uint32_t seed) {
    SeededRandom random(seed);
    constexpr float High = 3.3f, Middle = -25;
    Shape& walls = block.walls;
    AddPavement(block, {-16, -36}, {16, 0}, 0xB9A98C);
    // An open hall under the roof of Java: steep in the middle, flat around it.
    {
        const auto up = walls.Move(Shifted({0, High, Middle}));
        AddPitchedRoof(
            block, {.width = 21, .depth = 16, .rise = 2.4f, .ridge = 13, .course = 1}, random);
        const auto top = walls.Move(Shifted({0, 1.6f, 0}));
        AddPitchedRoof(block,
            {.width = 12.5f, .depth = 7.6f, .rise = 4.2f, .ridge = 5, .colour = 0x9C5A44}, random);
    }
    walls.look = {palette::Cream, 0.9f};
    AddWalls(block, {-9, 0, -32}, {9, High, -28});
    block.AddSolid({0, 1, -25}, {18.5f, 2, 13.5f});
    AddFlagPole(block, {-9, 0, -13});
    AddNameWall(block, "Balai Desa Karang Asri", {-13.1f, 0, -3}, 5);
    AddShine(block, {0, -18}, {13, 8}, 0.4f);
    if (!block.near) return;

    const auto hall = block.Move(Shifted({0, 0, Middle}));
    walls.look = {0xB4593C, 0.6f};
    AddSlab(walls, {-9.5f, 0, -7}, {9.5f, 0.35f, 7}, 0.04f);
    for (int i = 0; i < 12; ++i) {
        walls.look = {i % 3 ? 0x7A4A30u : 0x1E7A4Cu, 0.6f};
        const float x = -9 + float(i % 4) * 6, z = 6.6f - float(i / 4) * 4.6f;
        AddPost(walls, {x, 0.35f, z}, High - 0.35f, 0.26f);
    }
    for (int i = 0; i < 6; ++i) {
        const auto table = walls.Move(Shifted({-6 + float(i % 3) * 6, 0.35f, i < 3 ? 3.6f : 0}));
        AddTable(walls, palette::Wood);
    }
}
