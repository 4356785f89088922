/*
 * Builds what stands around a site: factories, a harbour, houses, city blocks or an oil mill. Each
 * Make function composes one such neighbourhood from the pieces defined before it and returns a
 * single mesh, in the same coordinates as the ground, with its buildings set outside the plots.
 * The random numbers come from fixed seeds, so a neighbourhood looks the same each time. Within
 * one function they form a single sequence, so an added draw shifts the ones that follow.
 */
#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/sites/SitePieces.h"
#include "engine/base/Random.h"

namespace {

// `middle` is the middle of the wall's foot, which is why the box is raised by half its height.
void AddWall(Shape& shape, float3 middle, float3 size, uint32_t colour) {
    shape.look = {colour, 0.88f};
    shape.Box(middle + float3(0, size.y / 2, 0), size, 0.05f);
}

// With ribs, half open or shut.
void AddRollerDoor(Shape& shape, float2 size, uint32_t colour) {
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0, size.y / 2, 0.02f}, {size.x + 0.4f, size.y + 0.3f, 0.1f}, 0.02f);
    for (int i = 0; i < int(size.y / 0.4f); ++i) {
        shape.look = {Varied(colour, i % 2 ? -0.05f : 0.05f), 0.5f, 0.2f};
        shape.Box({0, 0.2f + i * 0.4f, 0.08f}, {size.x, 0.38f, 0.06f}, 0.02f);
    }
}

// A long hall under sheets, with a strip of windows, doors for lorries and the firm's colour.
struct Hall {
    float3 at;
    float2 size;
    float height;
    uint32_t wall, colour;
};
void AddHall(Shape& shape, const Hall& hall) {
    const float2 size = hall.size;
    const float rise = size.y * 0.16f;
    // Made from the size: 44 by 24 gives 332. Each window takes the next number and the roof gets
    // the one after the last, so a change to the windows also changes the roof's seed.
    uint32_t seed = uint32_t(size.x * 7 + size.y);
    const auto moved = shape.Move(Shifted(hall.at));
    AddWall(shape, float3(0), {size.x, hall.height, size.y}, hall.wall);
    shape.look = {Varied(hall.wall, -0.3f), 0.9f};
    shape.Box({0, 0.5f, 0}, {size.x + 0.1f, 1, size.y + 0.1f}, 0.03f);
    shape.look = {hall.colour, 0.7f};
    shape.Box({0, hall.height - 2.7f, 0}, {size.x + 0.08f, 0.5f, size.y + 0.08f}, 0.02f);
    for (const int side : {0, 90, 180, -90}) {
        const bool end = side % 180;
        const float wide = end ? size.y : size.x;
        const auto turned = shape.Move(OnWall(side, (end ? size.x : size.y) / 2));
        for (float x = -wide / 2 + 3; x < wide / 2 - 2; x += 4) {
            const auto window = shape.Move(Shifted({x, hall.height - 1.4f, 0}));
            AddWindow(shape, {2.6f, 1}, seed++);
        }
        // On a long wall of 44 the doors stand at -15 and 2. The step of 99 leaves an end wall
        // with one door at most, moved to the middle. An end wall of 12 starts at x 1, which isn't
        // below 6 - 5, and so gets none.
        for (float x = -wide / 2 + 7; x < wide / 2 - 5; x += end ? 99 : 17) {
            const auto door = shape.Move(Shifted({end ? 0 : x, 0, 0}));
            AddRollerDoor(shape, {4.2f, 4}, Varied(hall.colour, 0.1f));
        }
        if (!end) continue;
        const auto up = shape.Move(Shifted({0, hall.height, -0.02f}));
        AddGable(shape, size.y, rise, hall.wall);
    }
    const auto up = shape.Move(Shifted({0, hall.height, 0}));
    for (float x = -size.x / 2 + 6; x < size.x / 2 - 3; x += 9) {  // they turn in the warm air
        const auto fan = shape.Move(Shifted({x, rise + 0.1f, 0}));
        shape.look = {0xC9CED2, 0.35f, 0.6f};
        shape.Lathe({{0.3f, 0}, {0.3f, 0.3f}, {0.55f, 0.5f}, {0.5f, 0.85f}, {0, 1}}, 12);
    }
    // Set on top of the walls with the same rise as the gables, so that the two meet. The sheets
    // stick out by 0.5 at the ends and 0.7 along the sides.
    AddSheetRoof(shape, {size.x + 1, size.y + 1.4f, rise, 0xAEB8BA, seed}, 0.12f);
}

void AddTank(Shape& shape, float3 at, float radius, float height, uint32_t colour) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {colour, 0.45f, 0.2f};
    shape.Lathe({{radius, 0}, {radius, 0}, {radius, height}, {radius, height},
                    {radius * 0.6f, height + radius * 0.3f}, {0, height + radius * 0.38f}},
        20);
    shape.look = {palette::Steel, 0.5f};
    for (float y : {0.25f, 0.6f})
        shape.Box({0, height * y, radius}, {0.6f, 0.08f, 0.1f}, 0.02f);
}

void AddCrane(Shape& shape, float3 at) {
    constexpr float Height = 24, Span = 14, Reach = 34;
    const auto moved = shape.Move(Shifted(at));
    shape.look = {0xC9502F, 0.5f};
    for (float x : {-Span / 2, Span / 2}) {
        for (float z : {-6.0f, 6.0f})
            shape.Box({x, Height / 2, z}, {0.9f, Height, 0.9f}, 0.05f);
        shape.Box({x, Height * 0.45f, 0}, {0.6f, 0.7f, 12}, 0.05f);
    }
    // The beam is 48 long around x 10 and so reaches from -14 behind the legs to 34 in front of
    // them.
    shape.Box({Reach / 2 - Span / 2, Height, 0}, {Reach + Span, 1.3f, 2}, 0.08f);
    shape.Limb({0, Height + 9, 0}, {Reach, Height + 0.6f, 0}, 0.12f, 0.12f, 6, 1);
    shape.Limb({0, Height + 9, 0}, {-Span / 2, Height + 0.6f, 0}, 0.12f, 0.12f, 6, 1);
    shape.Box({0, Height + 4.5f, 0}, {0.7f, 9, 0.7f}, 0.05f);
    shape.look = {palette::Cream, 0.5f};
    shape.Box({6, Height - 2, 0}, {3, 2.4f, 2.6f}, 0.1f);
}

void AddShip(Shape& shape, float3 at) {
    constexpr float Length = 84, Width = 15, Side = 8;
    const auto moved = shape.Move(Shifted(at));
    shape.look = {0x23405E, 0.5f};
    // u runs from stern to bow, and v from one rim under the keel to the other. At v 0.5 the hull
    // is lowest, at -1; at both rims it is 7 high and, away from the bow, 7.5 out. The sixth power
    // keeps the width nearly full until close to the bow, where it falls to 0.
    shape.Sheet(24, 6, [&](float u, float v) {
        const float along = u * 2 - 1, bow = 1 - std::pow(std::max(0.0f, along), 6.0f);
        const float around = (v - 0.5f) * Pi;
        return float3(std::sin(around) * Width / 2 * bow,
            Side * (1 - std::cos(around)) * 0.5f + Side * std::abs(v * 2 - 1) * 0.5f - 1,
            along * Length / 2);
    });
    shape.look = {0x8E4A34, 0.8f};
    shape.Box({0, Side - 0.7f, -2}, {Width * 0.9f, 0.3f, Length * 0.86f}, 0.05f);
    shape.look = {palette::Cream, 0.5f};
    shape.Box({0, Side + 5.5f, -Length * 0.36f}, {Width * 0.8f, 12, 9}, 0.2f);
    shape.look = {palette::Red, 0.5f};
    shape.Box({0, Side + 14, -Length * 0.39f}, {3, 5, 4}, 0.2f);
    SeededRandom random(5);
    // Four across, in three bays and two layers. The divisions are whole ones: i = 17 gives column
    // 1, layer 1 and bay 4 % 3 = 1.
    for (int i = 0; i < 24; ++i) {
        AddContainer(shape,
            {(i % 4 - 1.5f) * 2.7f, Side - 0.5f + i / 12 * 2.6f, -14 + i / 4 % 3 * 13.0f},
            TradeColours[random.Int(0, 3)]);
    }
}

}  // namespace

MeshData MakeFactories() {
    Shape shape;
    AddHall(shape, {{100, 0, -14}, {44, 24}, 9, 0xD5D0C2, 0x2F6FA8});
    AddHall(shape, {{104, 0, 18}, {52, 20}, 8, 0xB9C7C9, 0xC9502F});
    AddHall(shape, {{-20, 0, 49}, {50, 12}, 7.5f, 0xDCD3BD, 0x3E8E63});
    AddHall(shape, {{33, 0, 49}, {44, 12}, 7, 0xC7D0D2, 0xD59A35});
    AddTank(shape, {72, 0, 44}, 4.5f, 11, 0xD9D9D2);
    AddTank(shape, {84, 0, 47}, 3.2f, 14, 0xC7CDCB);
    shape.look = {0xC4BBA8, 0.9f};
    for (float z : {-18.0f, -8.0f}) {
        shape.Limb({128, 0, z}, {128, 30, z}, 1.5f, 1, 14, 2);
        shape.look = {palette::Red, 0.8f};
        shape.Limb({128, 26, z}, {128, 28, z}, 1.16f, 1.12f, 14, 1);
        // Back to the chimney's colour, since the next pass starts with it.
        shape.look = {0xC4BBA8, 0.9f};
    }
    return std::move(shape.mesh);
}

MeshData MakeHarbour() {
    constexpr uint32_t Colours[] = {0xB8472F, 0x2F6FA8, 0x3E8E63, 0xD59A35, 0x8A8F94};
    Shape shape;
    SeededRandom random(9);
    for (int row = 0; row < 8; ++row) {
        for (int bay = 0; bay < 5; ++bay) {
            for (int up = random.Int(1, 4) - 1; up >= 0; --up)
                AddContainer(shape, {70 + row % 3 * 2.8f, up * 2.6f, -32 + bay * 14.0f},
                    Colours[random.Int(0, 4)]);
        }
    }
    // With legs at x 79 and 93 the cranes stand on the quay, which ends at 96, and their beams
    // reach to 120, right across the ship.
    for (float z : {-18.0f, 20.0f})
        AddCrane(shape, {86, 0, z});
    AddShip(shape, {104, 0, 2});
    // After this quarter turn, x in the lines below counts as -z on the site, and z as x: -46
    // becomes a row at z 46, behind the plot.
    const auto behind = shape.Move(Turned(90, {0, 1, 0}));
    for (int i = 0; i < 24; ++i) {
        // The draw is made once for each stack. A 0 leaves a gap, and level 1 stands on the
        // ground, at 2.6 - 2.6.
        for (int up = random.Int(0, 3); up > 0; --up)
            AddContainer(shape, {-46 - i % 3 * 3.0f, up * 2.6f - 2.6f, -44 + i / 3 * 13.5f},
                Colours[random.Int(0, 4)]);
    }
    return std::move(shape.mesh);
}

MeshData MakeRoadside() {
    Shape shape;
    for (int i = 0; i < 5; ++i) {
        const auto at = shape.Move(Shifted({-42 + i * 22.0f, 0, 49}) * Turned(180, {0, 1, 0}));
        AddHouse(shape, {.width = 13, .depth = 8, .storeys = 1 + i % 2, .seed = uint32_t(i + 40)});
    }
    return std::move(shape.mesh);
}

MeshData MakeCityBlocks() {
    constexpr uint32_t Walls[] = {0xEADFC8, 0xBFD0D6, 0xE0B99A, 0xD9C9A8, 0xE9E4D8, 0xA9BFB4};
    constexpr uint32_t Awnings[] = {0xC9502F, 0x2F6FA8, 0xE0A83A, 0x3E8E63, 0xD8487A};
    Shape shape;
    SeededRandom random(17);
    // Puts one block at the middle of its foot. It draws its storeys, colours, balconies and
    // window seeds as it goes, so a block's storeys and size affect the looks of those after it.
    const auto block = [&](float3 place, float2 size) {
        const int storeys = random.Int(3, 8);
        const uint32_t wall = Walls[random.Int(0, 5)];
        const float height = storeys * 3.4f;
        const auto moved = shape.Move(Shifted(place));
        AddWall(shape, float3(0), {size.x, height, size.y}, wall);
        shape.look = {Varied(wall, -0.25f), 0.9f};
        shape.Box({0, height + 0.3f, 0}, {size.x + 0.4f, 0.7f, size.y + 0.4f}, 0.05f);
        shape.Box({size.x * 0.2f, height + 1.8f, 0}, {3, 2.6f, 3}, 0.05f);
        for (int heading : {0, 90, 180, 270}) {
            const float wide = heading % 180 ? size.y : size.x,
                        out = heading % 180 ? size.x : size.y;
            const auto on = shape.Move(OnWall(heading, out / 2));
            // Shops on the ground floor, and a balcony here and there.
            for (float x = -wide / 2 + 2; x < wide / 2 - 1; x += 3.6f) {
                shape.look = {palette::Steel, 0.3f};
                shape.Box({x, 1.4f, 0.02f}, {3, 2.6f, 0.08f}, 0.02f);
                shape.look = {Awnings[random.Int(0, 4)], 0.7f};
                shape.Box({x, 2.95f, 0.5f}, {3.3f, 0.14f, 1.1f}, 0.03f);
                shape.Box({x, 3.35f, 0.06f}, {3.2f, 0.6f, 0.12f}, 0.02f);
            }
            for (int storey = 1; storey < storeys; ++storey) {
                if (random.Int(0, 2) == 0) {
                    shape.look = {Varied(wall, -0.12f), 0.85f};
                    shape.Box({0, storey * 3.4f + 0.6f, 0.5f}, {wide * 0.55f, 1.1f, 1}, 0.04f);
                }
                for (float x = -wide / 2 + 1.8f; x < wide / 2 - 1; x += 3) {
                    const auto at = shape.Move(Shifted({x, storey * 3.4f + 2, 0}));
                    AddWindow(shape, {1.7f, 1.5f}, uint32_t(random.Int(1, 9999)));
                }
            }
        }
    };
    // The blocks stand 18 apart and are at most 16 wide, so a gap of at least 2 stays between
    // them.
    for (float x = -44; x < 64; x += 18)
        block({x, 0, 50}, {random.Float(12, 16), 11});
    for (float z : {-28.0f, -10.0f, 8.0f, 28.0f}) {
        block({80, 0, z}, {14, 13});
        block({100, 0, z + 2}, {15, 14});
    }
    return std::move(shape.mesh);
}

MeshData MakeOilMill() {
    Shape shape;
    AddHall(shape, {{92, 0, 8}, {36, 18}, 10, 0xB9B49A, 0x4F6B34});
    for (float z : {-16.0f, -6.0f})
        AddTank(shape, {78, 0, z}, 4.2f, 9, 0xE2DDCB);
    shape.look = {0x8E8578, 0.8f};
    shape.Limb({114, 0, 6}, {114, 26, 6}, 1.1f, 0.8f, 12, 2);
    SeededRandom random(3);
    for (int i = 0; i < 5; ++i) {
        shape.look = {Varied(0xB5532B, random.Float(-0.15f, 0.1f)), 0.9f};
        // Centred on the ground, so only the upper half shows, as a heap 1.6 high. At 4 apart and
        // 2.6 in radius the heaps run into each other.
        shape.Ball({74 + i * 4.0f, 0, 26}, {2.6f, 1.6f, 2.4f}, 10);  // harvested fruit
    }
    return std::move(shape.mesh);
}
