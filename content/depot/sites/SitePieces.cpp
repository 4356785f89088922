/*
 * Builds the ground of the sites and what stands on and around them: halls, tanks, a harbour with
 * its ship, city blocks, stalls, a restaurant and a market. Each Make function gathers pieces from
 * the helpers in one local Shape and returns its mesh. Meshes such as the sea and the harbour are
 * made apart but share coordinates, so moving a quay edge or a ship in one means checking the
 * other. Varied details come from SeededRandom with given seeds: the result repeats, but an added
 * or removed draw changes all that follow it in that sequence.
 */
#include "content/depot/sites/SitePieces.h"

#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Wear.h"
#include "engine/base/Random.h"

#include <span>

namespace {

// A rectangle on the ground: west and east are x, south and north are z. West must be below east
// and south below north, as sizes are taken by plain subtraction.
struct Area {
    float west, south, east, north;
};

// Lays a flat grid whose cells are at most 4 long. A side of 89.5 gives 22.4, rounded up to 23
// cells; rounding down would stretch them beyond the step.
void AddFloor(Shape& shape, const Area& area, float height, const Look& look) {
    constexpr float Step = 4;
    const float2 from{area.west, area.south}, size{area.east - area.west, area.north - area.south};
    shape.look = look;
    shape.Patch(Steps(int(std::ceil(size.x / Step))), Steps(int(std::ceil(size.y / Step))),
        [&](float u, float v) {
            const float2 place = from + float2(u, v) * size;
            // The last value is the position on the site rather than u and v, so areas of
            // different size get the same scale and agree where they meet.
            return Spot{{place.x, height, place.y}, {0, 1, 0}, place};
        });
}

constexpr Look Asphalt{palette::Asphalt, 0.82f}, Lawn{palette::Lawn, 0.95f},
    Concrete{0x9C978C, 0.85f};

// A plot with walls on three sides, and asphalt from both gates to the road.
MeshData MakeGround(const Area& plot, std::span<const Area> paved, uint32_t seed) {
    Shape shape;
    SeededRandom random(seed);
    for (const Area& area : paved) {
        const float2 size{area.east - area.west, area.north - area.south};
        // Narrow drives get no repairs. The limit also protects the draws below, which keep 3 away
        // from each edge and need a side longer than 6 for a valid range.
        if (std::min(size.x, size.y) > 9) {
            // About one repair per 450 of area, with a fraction counting as one more: 89.5 by 39.5
            // gives 7.86, hence eight. Values in braces are drawn from left to right, so the
            // sequence is fixed.
            for (int i = 0; i < size.x * size.y / 450; ++i) {
                const float2 place{random.Float(area.west + 3, area.east - 3),
                    random.Float(area.south + 3, area.north - 3)};
                AddRepair(shape, place, {random.Float(1.2f, 2.6f), random.Float(1.5f, 4)}, 0);
            }
        }
        AddFloor(shape, area, 0, Asphalt);
    }
    // The lawn covers the whole plot, also under the paving, and lies 0.04 lower so that the two
    // surfaces do not fight for the same height.
    AddFloor(shape, plot, -0.04f, Lawn);
    return std::move(shape.mesh);
}

// Takes the middle of the base, not of the box, and lifts by half the height so that the wall
// stands on the given point.
void AddWall(Shape& shape, float3 middle, float3 size, uint32_t colour) {
    shape.look = {colour, 0.88f};
    shape.Box(middle + float3(0, size.y / 2, 0), size, 0.05f);
}

// A long hall under sheets, with a strip of windows and a gate.
void AddHall(Shape& shape, float3 at, float2 size, float height, uint32_t wall, uint32_t seed) {
    const auto moved = shape.Move(Shifted(at));
    AddWall(shape, float3(0), {size.x, height, size.y}, wall);
    shape.look = {Varied(wall, -0.3f), 0.9f};
    // The plinth is 0.1 larger than the hall both ways and so stands out 0.05 on each side instead
    // of sharing the wall's face.
    shape.Box({0, 0.5f, 0}, {size.x + 0.1f, 1, size.y + 0.1f}, 0.03f);
    for (int side : {0, 180}) {
        const auto turned = shape.Move(OnWall(side, size.y / 2));
        // Windows begin 3 from one end and stop at least 2 short of the other. A hall 44 long gets
        // ten, from x -19 to 17. The seed goes up with each one across both sides, and the roof
        // takes the next value: starting at 11, the windows use 11 to 30 and the roof 31.
        for (float x = -size.x / 2 + 3; x < size.x / 2 - 2; x += 4) {
            const auto window = shape.Move(Shifted({x, height - 1.5f, 0}));
            AddWindow(shape, {2.6f, 1}, seed++);
        }
        shape.look = {0x5C6B75, 0.5f, 0.3f};
        shape.Box({size.x * 0.2f, 2.2f, 0.03f}, {5, 4.4f, 0.12f}, 0.03f);
    }
    const auto up = shape.Move(Shifted({0, height, 0}));
    AddSheetRoof(shape, {size.x + 1, size.y + 1.4f, size.y * 0.16f, 0xAEB8BA, seed}, 0.12f);
}

// The height is that of the straight shell; the lid rises above it by 0.38 of the radius. A tank
// of radius 4.5 and height 11 peaks at 12.71.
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

// The point is the middle of the underside and the length runs along z. A stack has to step by the
// height of 2.6 used here, which callers write out themselves.
void AddContainer(Shape& shape, float3 at, uint32_t colour) {
    constexpr float Length = 12.2f, Width = 2.44f, Height = 2.6f;
    shape.look = {colour, 0.6f};
    shape.Box(at + float3(0, Height / 2, 0), {Width, Height, Length}, 0.04f);
    shape.look = {Varied(colour, -0.2f), 0.7f};
    for (int side : {-1, 1}) {
        // Thirteen ribs on each long side, from z -5.5 to 5.3. They are centred on the side face,
        // so half their thickness of 0.06 shows.
        for (float z = -Length / 2 + 0.6f; z < Length / 2; z += 0.9f)
            shape.Box(at + float3(side * Width / 2, Height / 2, z), {0.06f, Height - 0.3f, 0.4f},
                0.01f);
    }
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
    // The boom reaches from -Span to Reach: its centre is at x 10 and its length 48, so it runs
    // from -14 to 34.
    shape.Box({Reach / 2 - Span / 2, Height, 0}, {Reach + Span, 1.3f, 2}, 0.08f);
    // Both stays start at the top of the mast, 9 above the boom; one goes to the tip and the other
    // to above the rear legs.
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
    shape.Sheet(24, 6, [&](float u, float v) {
        // The hull tapers only in its front half. At along 0.5 it still has 98 percent of its
        // width and at 1 none. Without the max, the even power would close the stern as well.
        const float along = u * 2 - 1, bow = 1 - std::pow(std::max(0.0f, along), 6.0f);
        const float around = (v - 0.5f) * Pi;
        // Across the hull, v 0.5 is the keel at height -1, and v 0 and 1 are the upper edges at 4
        // + 4 - 1 = 7. The keel thus lies below the water that MakeSea puts at 0.06.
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
    constexpr uint32_t Colours[] = {0xB8472F, 0x2F6FA8, 0x3E8E63, 0xD59A35};
    // Four across, three along and two layers. Container 17 has column 1, place 1 and layer 1,
    // which puts it at x -1.35, height 10.1 and z -1.
    for (int i = 0; i < 24; ++i) {
        AddContainer(shape,
            {(i % 4 - 1.5f) * 2.7f, Side - 0.5f + i / 12 * 2.6f, -14 + i / 4 % 3 * 13.0f},
            Colours[random.Int(0, 3)]);
    }
}

// Where somebody sells drinks, fuel in bottles, or tyres.
void AddStall(Shape& shape, uint32_t awning) {
    shape.look = {palette::Wood, 0.8f};
    for (float x : {-1.9f, 1.9f}) {
        for (float z : {-1.4f, 1.4f})
            shape.Box({x, 1.25f, z}, {0.1f, 2.5f, 0.1f}, 0.01f);
    }
    shape.Box({0, 0.5f, 1.1f}, {3.6f, 1, 0.5f}, 0.03f);
    shape.look = {0xDFD3BC, 0.9f};
    shape.Box({0, 1.2f, -1.4f}, {3.8f, 2.4f, 0.08f}, 0.02f);
    // Seeded by the awning colour, so stalls with the same awning show the same goods.
    SeededRandom random(awning);
    constexpr uint32_t Goods[] = {0xD8487A, 0xE0A83A, 0x3E8E63, 0xC9502F, 0x2F6FA8};
    for (int i = 0; i < 9; ++i) {
        shape.look = {Goods[random.Int(0, 4)], 0.5f};
        shape.Box({-1.6f + i * 0.4f, 1.13f, 1.1f}, {0.26f, random.Float(0.16f, 0.34f), 0.3f}, 0.03f);
    }
    // From here on the awning and its lamp share one tilted frame, so the lamp follows the slope.
    const auto up = shape.Move(Shifted({0, 2.5f, 0}) * Turned(8, {1, 0, 0}));
    // Six strips of 0.8 side by side make a width of 4.8 centred on the stall, with the awning
    // colour on the even ones.
    for (int i = 0; i < 6; ++i) {
        shape.look = {i % 2 ? palette::Cream : awning, 0.8f};
        shape.Box({-2 + i * 0.8f, 0.05f, 0.3f}, {0.8f, 0.05f, 4}, 0.01f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    shape.Box({0, -0.1f, 0.2f}, {1.2f, 0.05f, 0.08f}, 0.01f);
}

void AddTableSet(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {palette::Wood, 0.5f};
    shape.Box({0, 0.74f, 0}, {1.9f, 0.06f, 0.85f}, 0.02f);
    // One sign serves both axes: the table's supports stand at either end in x, the benches on
    // either side in z.
    for (int side : {-1, 1}) {
        shape.Box({side * 0.75f, 0.37f, 0}, {0.08f, 0.72f, 0.6f}, 0.01f);
        shape.Box({0, 0.44f, side * 0.75f}, {1.8f, 0.05f, 0.3f}, 0.01f);
        shape.Box({0, 0.22f, side * 0.75f}, {1.4f, 0.42f, 0.06f}, 0.01f);
    }
    shape.look = {0xE9E2D2, 0.3f};
    for (float x : {-0.6f, 0.0f, 0.55f})
        shape.Lathe({{0.11f, 0.77f}, {0.13f, 0.81f}, {0, 0.80f}}, 10);
}

}  // namespace

MeshData MakeBranchGround() {
    // The two drives start at z -47, 3.5 outside the plot, and end at 9.5, where the wide strip
    // begins. At 8.4 across they are too narrow for repairs.
    constexpr Area Paved[] = {{-41, -3.5f, 48.5f, 36}, {-50, 9.5f, 60, 22.5f},
        {-49.2f, -47, -40.8f, 9.5f}, {50.8f, -47, 59.2f, 9.5f}};
    return MakeGround({-53, -43.5f, 62, 38}, Paved, 3);
}

MeshData MakeRestGround() {
    // These drives are exactly 9 wide, which the strict comparison in MakeGround still leaves
    // without repairs.
    constexpr Area Paved[] = {{-40, -26, 40, 1}, {-38, -47, -29, -26}, {29, -47, 38, -26}};
    return MakeGround({-46, -43.5f, 46, 38}, Paved, 5);
}

// Water and quay share the edge at x 92 without overlapping, and the quay lies 0.02 higher.
MeshData MakeSea() {
    Shape shape;
    AddFloor(shape, {92, -43, 640, 60}, 0.06f, {0x3F7284, 0.05f, 1});
    AddFloor(shape, {68, -43, 92, 58}, 0.08f, Concrete);
    return std::move(shape.mesh);
}

MeshData MakeFactories() {
    Shape shape;
    AddHall(shape, {100, 0, -14}, {44, 24}, 9, 0xD5D0C2, 11);
    AddHall(shape, {104, 0, 18}, {52, 20}, 8, 0xB9C7C9, 31);
    AddHall(shape, {4, 0, 49}, {96, 12}, 7, 0xDCD3BD, 51);
    AddTank(shape, {72, 0, 44}, 4.5f, 11, 0xD9D9D2);
    AddTank(shape, {84, 0, 47}, 3.2f, 14, 0xC7CDCB);
    shape.look = {0xC4BBA8, 0.9f};
    for (float z : {-18.0f, -8.0f}) {
        shape.Limb({128, 0, z}, {128, 30, z}, 1.5f, 1, 14, 2);
        shape.look = {palette::Red, 0.8f};
        // The band has to be wider than the chimney, which has narrowed to about 1.07 at this
        // height. The look is set back afterwards because the next chimney is drawn in the same
        // loop.
        shape.Limb({128, 26, z}, {128, 28, z}, 1.16f, 1.12f, 14, 1);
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
            // The height of the stack is drawn once, and the loop then counts down to the ground.
            // A draw of 3 places containers at 5.2, 2.6 and 0, each with a colour drawn for
            // itself.
            for (int up = random.Int(1, 4) - 1; up >= 0; --up)
                AddContainer(shape, {70 + row % 3 * 2.8f, up * 2.6f, -32 + bay * 14.0f},
                    Colours[random.Int(0, 4)]);
        }
    }
    for (float z : {-18.0f, 20.0f})
        AddCrane(shape, {86, 0, z});
    AddShip(shape, {104, 0, 2});
    // Turns positions as well as containers, so the x and z given below are those of the turned
    // frame. It stays in force to the end of the function; anything meant for the unturned site
    // must come before it.
    const auto behind = shape.Move(Turned(90, {0, 1, 0}));
    for (int i = 0; i < 24; ++i) {
        // Counts from one, unlike the loop above, so a draw of zero leaves the place empty; the
        // 2.6 taken off puts the lowest container on the ground.
        for (int up = random.Int(0, 3); up > 0; --up)
            AddContainer(shape, {-46 - i % 3 * 3.0f, up * 2.6f - 2.6f, -44 + i / 3 * 13.5f},
                Colours[random.Int(0, 4)]);
    }
    return std::move(shape.mesh);
}

MeshData MakeRoadside() {
    constexpr uint32_t Awnings[] = {0x2F6FA8, 0xC9502F, 0x3E8E63, 0xE0A83A};
    Shape shape;
    for (int i = 0; i < 9; ++i) {
        const auto at = shape.Move(Shifted({-30 + i * 8.5f, 0, -39}) * Turned(180, {0, 1, 0}));
        // Leaves a gap in the row at x 4.
        if (i != 4) AddStall(shape, Awnings[i % 4]);
    }
    for (int i = 0; i < 5; ++i) {
        const auto at = shape.Move(Shifted({-42 + i * 22.0f, 0, 49}) * Turned(180, {0, 1, 0}));
        AddHouse(shape, {.width = 13, .depth = 8, .storeys = 1 + i % 2, .seed = uint32_t(i + 40)});
    }
    return std::move(shape.mesh);
}

MeshData MakeCityBlocks() {
    constexpr uint32_t Walls[] = {0xE9DFCB, 0xC9D3D8, 0xDDC1A6, 0xD8DBD2, 0xB9C3CC};
    Shape shape;
    SeededRandom random(17);
    // Draws storeys, then wall colour, then one number per window from the shared sequence. The
    // order and number of calls therefore decide how every later block looks.
    const auto block = [&](float3 place, float2 size) {
        const int storeys = random.Int(3, 8);
        const uint32_t wall = Walls[random.Int(0, 4)];
        const float height = storeys * 3.4f;
        const auto moved = shape.Move(Shifted(place));
        AddWall(shape, float3(0), {size.x, height, size.y}, wall);
        shape.look = {Varied(wall, -0.25f), 0.9f};
        shape.Box({0, height + 0.3f, 0}, {size.x + 0.4f, 0.7f, size.y + 0.4f}, 0.05f);
        shape.Box({size.x * 0.2f, height + 1.8f, 0}, {3, 2.6f, 3}, 0.05f);
        for (int heading : {0, 90, 180, 270}) {
            // Headings 90 and 270 are the sides in x, where the face is as wide as the block is
            // deep. For a block of 14 by 13 they are 13 wide and stand 7 from the centre.
            const float wide = heading % 180 ? size.y : size.x, out = heading % 180 ? size.x : size.y;
            const auto on = shape.Move(OnWall(heading, out / 2));
            for (int storey = 0; storey < storeys; ++storey) {
                // Keeps windows off the corners: a face 14 wide gets four, at -5.2, -2.2, 0.8 and
                // 3.8.
                for (float x = -wide / 2 + 1.8f; x < wide / 2 - 1; x += 3) {
                    const auto at = shape.Move(Shifted({x, storey * 3.4f + 2, 0}));
                    AddWindow(shape, {1.7f, 1.5f}, uint32_t(random.Int(1, 9999)));
                }
            }
        }
    };
    // Six blocks, from x -44 to 46. Widths are at most 16 for a step of 18, so a gap of at least 2
    // remains.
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
    AddHall(shape, {92, 0, 8}, {36, 18}, 10, 0xB9B49A, 91);
    for (float z : {-16.0f, -6.0f})
        AddTank(shape, {78, 0, z}, 4.2f, 9, 0xE2DDCB);
    shape.look = {0x8E8578, 0.8f};
    shape.Limb({114, 0, 6}, {114, 26, 6}, 1.1f, 0.8f, 12, 2);
    SeededRandom random(3);
    for (int i = 0; i < 5; ++i) {
        shape.look = {Varied(0xB5532B, random.Float(-0.15f, 0.1f)), 0.9f};
        // The centres are at ground level, so only the upper half of each heap shows.
        shape.Ball({74 + i * 4.0f, 0, 26}, {2.6f, 1.6f, 2.4f}, 10);  // harvested fruit
    }
    return std::move(shape.mesh);
}

// The remainder picks the place in the row and the whole quotient the row. Table 15 is place 3 of
// row 2, at x 2.6 and z 0.3.
float3 TableInRestaurant(int table) {
    constexpr int InRow = 6;
    return {(table % InRow - 2.5f) * 5.2f, 0.18f, -5.5f + table / InRow * 2.9f};
}

MeshData MakeRestaurant(const Restaurant& restaurant) {
    constexpr float Width = 34, Depth = 15, Height = 3.9f, Kitchen = 4.5f;
    Shape shape;
    shape.look = {0xB98E6A, 0.5f};
    shape.Box({0, 0.08f, 0}, {Width + 2.4f, 0.2f, Depth + 2.4f}, 0.04f);
    // The base at 0.1 is inside the floor slab, whose top is 0.18, so no gap opens under the wall.
    AddWall(shape, {0, 0.1f, (Depth - Kitchen) / 2}, {Width, Height, Kitchen}, restaurant.wall);
    for (int i = 0; i < 7; ++i) {
        // The kitchen front is at z 3; the windows turn to face the tables and stand 0.01 before
        // it.
        const auto at = shape.Move(
            Shifted({(i - 3) * 4.6f, 2, Depth / 2 - Kitchen - 0.01f}) * Turned(180, {0, 1, 0}));
        AddWindow(shape, {2.2f, 1.4f}, uint32_t(i + 3));
    }
    shape.look = {restaurant.trim, 0.6f};
    for (int i = 0; i <= 8; ++i) {
        const float x = (i / 8.0f - 0.5f) * (Width - 0.4f);
        shape.Box({x, Height / 2, -Depth / 2 + 0.3f}, {0.28f, Height, 0.28f}, 0.03f);
        // Comes after the post on purpose of order: every bay has its post, and only the middle
        // one goes without the low base.
        if (i == 4) continue;  // the way in
        shape.Box({x, 0.5f, -Depth / 2 + 0.3f}, {0.5f, 0.9f, 0.5f}, 0.04f);
    }
    shape.Box({0, Height - 0.1f, -Depth / 2 + 0.3f}, {Width, 0.3f, 0.3f}, 0.03f);
    for (int table = 0; table < RestaurantTables; ++table)
        AddTableSet(shape, TableInRestaurant(table));
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    // Two rows of six over the same columns as the tables. Lamp 7 is at x -7.8 and z -0.5.
    for (int i = 0; i < 12; ++i)
        shape.Box({(i % 6 - 2.5f) * 5.2f, Height - 0.25f, -4.5f + i / 6 * 4}, {1.4f, 0.06f, 0.12f},
            0.015f);

    const auto up = shape.Move(Shifted({0, Height, 0}));
    using enum Restaurant::Roof;
    // The roof kinds exclude one another, so at most one is added; a value other than these three
    // would leave the hall open.
    if (restaurant.roof == Joglo) AddJogloRoof(shape, Width, Depth);
    if (restaurant.roof == Tiles)
        AddHipRoof(shape, {Width + 2, Depth + 2, 4}, Width - Depth * 0.7f);
    if (restaurant.roof == Sheets) AddSheetRoof(shape, {Width + 2, Depth + 2.4f, 2.6f, 0x4E8C7A}, 0.1f);
    return std::move(shape.mesh);
}

MeshData MakeMarket() {
    constexpr uint32_t Awnings[] = {0xC9502F, 0x2F6FA8, 0xE0A83A, 0x3E8E63, 0xD8487A};
    Shape shape;
    for (int i = 0; i < 24; ++i) {
        // Four rows of six, with whole division giving the row. Stall 20 is in column 2 of row 3,
        // at x 65 and z -4, and is turned because its row is odd.
        const float x = 52 + i % 6 * 6.5f, z = -34 + i / 6 * 10.0f;
        const auto at = shape.Move(Shifted({x, 0, z}) * Turned(i / 6 % 2 * 180, {0, 1, 0}));
        AddStall(shape, Awnings[i % 5]);
    }
    return std::move(shape.mesh);
}
