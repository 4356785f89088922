/*
 * Builds the scenery in front of a branch: a monument on its plinth, four benches around it and
 * loose things such as pallets, containers and stalls. A table holds one forecourt for each theme
 * number, and MakeForecourt draws the entry it is asked for into a single mesh. The pieces are
 * drawn around their own origin; the caller places them with Shape::Move, and a move lasts as long
 * as the variable that holds it.
 */
#include "content/buildings/Yard.h"
#include "content/depot/sites/SitePieces.h"
#include "engine/base/Random.h"

#include <array>

// Between a branch's office and its gate: something that tells what people here live from, and what
// they have put down beside it.
namespace {

// A cog wheel, as tall as a man and a half.
void AddCog(Shape& shape) {
    constexpr int Teeth = 14;
    // A lathe turns its profile around the y axis, so the wheel is drawn lying flat and this
    // quarter turn stands it up.
    const auto up = shape.Move(Shifted({0, 2.1f, 0}) * Turned(90, {1, 0, 0}));
    shape.look = {0xC9502F, 0.45f};
    shape.Lathe({{1.15f, -0.25f}, {1.55f, -0.25f}, {1.55f, -0.25f}, {1.55f, 0.25f}, {1.55f, 0.25f},
                    {1.15f, 0.25f}, {1.15f, 0.25f}, {1.15f, -0.25f}},
        28);
    for (int i = 0; i < Teeth; ++i) {
        const auto tooth = shape.Move(Turned(i * 360.0f / Teeth, {0, 1, 0}));
        shape.Box({1.72f, 0, 0}, {0.42f, 0.5f, 0.34f}, 0.04f);
        // The even ones of the 14 teeth bring a spoke with them, which makes seven. A spoke runs
        // from 0.25 to 1.25 and so ends inside both the hub and the rim.
        if (i % 2) continue;
        shape.Box({0.75f, 0, 0}, {1, 0.26f, 0.16f}, 0.03f);
    }
    shape.look = {palette::Steel, 0.4f};
    shape.Lathe({{0.4f, -0.32f}, {0.4f, 0.32f}, {0.4f, 0.32f}, {0, 0.32f}}, 16);
    shape.Lathe({{0, -0.32f}, {0.4f, -0.32f}}, 16);
}

void AddAnchor(Shape& shape) {
    shape.look = {0x23405E, 0.45f};
    const auto tilted = shape.Move(Turned(12, {0, 0, 1}));
    shape.Limb({0, 0.3f, 0}, {0, 3.9f, 0}, 0.2f, 0.16f, 10, 2);
    shape.Limb({-1.1f, 3.2f, 0}, {1.1f, 3.2f, 0}, 0.13f, 0.13f, 8, 2);
    std::vector<float3> arms, ring;
    // The arms follow a circle of radius 1.9 around height 2.2, so the middle point (i = 0) lies
    // at 0.3, where the shank starts. The tips, at 1.2 radians, lie at about x 1.77 and y 1.51.
    for (int i = -5; i <= 5; ++i) {
        const float turn = i * 0.24f;
        arms.push_back({std::sin(turn) * 1.9f, 2.2f - std::cos(turn) * 1.9f, 0});
    }
    shape.Pipe(arms, 0.18f, 10);
    for (const int side : {-1, 1}) {
        const float3 tip = side < 0 ? arms.front() : arms.back();
        shape.Limb(tip + float3(-side * 0.45f, -0.1f, 0), tip + float3(side * 0.1f, 0.55f, 0), 0.3f,
            0.04f, 8, 2);
    }
    for (int i = 0; i <= 12; ++i)
        ring.push_back({std::sin(i * Pi / 6) * 0.36f, 4.25f + std::cos(i * Pi / 6) * 0.36f, 0});
    shape.Pipe(ring, 0.07f, 8);
}

// Water falls from bowl to bowl.
void AddFountain(Shape& shape) {
    struct Bowl {
        float height, radius;
    };
    shape.look = {0xCFC6B4, 0.7f};
    shape.Lathe({{0.5f, 0}, {0.24f, 0.5f}, {0.22f, 3.2f}, {0, 3.3f}}, 14);
    for (const Bowl& bowl : {Bowl{0.9f, 1.7f}, {2.0f, 1.1f}, {2.9f, 0.6f}}) {
        shape.look = {0xCFC6B4, 0.7f};
        shape.Lathe({{0.2f, bowl.height - 0.35f}, {bowl.radius, bowl.height},
                        {bowl.radius + 0.06f, bowl.height + 0.1f},
                        {bowl.radius - 0.06f, bowl.height + 0.1f}},
            24);
        shape.look = {0x6FA3B0, 0.05f};
        shape.Lathe({{bowl.radius - 0.06f, bowl.height + 0.06f}, {0, bowl.height + 0.06f}}, 24);
        shape.look = {0xC8DDE2, 0.15f};
        for (int i = 0; i < 10; ++i) {
            const float turn = i * Pi / 5, x = std::cos(turn), z = std::sin(turn), r = bowl.radius;
            // Each jet ends 0.16 outside its own bowl, over the wider one below: 0.76 from the top
            // bowl, above one of 1.1.
            shape.Limb({x * r, bowl.height + 0.05f, z * r},
                {x * (r + 0.16f), bowl.height - 0.75f, z * (r + 0.16f)}, 0.025f, 0.045f, 5, 1);
        }
    }
}

// A bunch as it comes from the tree, with its thorns.
void AddPalmFruit(Shape& shape) {
    SeededRandom random(8);
    shape.look = {0x5A1F14, 0.6f};
    shape.Ball({0, 1.9f, 0}, {1.2f, 1.65f, 1.2f}, 16);
    for (int i = 0; i < 130; ++i) {
        // An even draw of height and of angle spreads the points evenly over a sphere, whereas two
        // even angles would crowd them at the poles.
        const float up = random.Float(-1, 1), turn = random.Float(0, 2 * Pi),
                    flat = std::sqrt(1 - up * up);
        const float3 out{flat * std::cos(turn), up, flat * std::sin(turn)};
        shape.look = {Mixed(0xC7512C, 0x3A1512, SmoothStep(-0.2f, 0.9f, up)), 0.35f};
        shape.Ball(float3(0, 1.9f, 0) + out * float3(1.25f, 1.7f, 1.25f), float3(0.3f), 7);
    }
    shape.look = {0x8A7A48, 0.8f};
    shape.Limb({0, 3.2f, 0}, {0.3f, 4.4f, 0}, 0.3f, 0.24f, 8, 2);
}

void AddKilometreStone(Shape& shape) {
    shape.look = {palette::Cream, 0.8f};
    shape.Lathe({{0.95f, 0}, {0.95f, 2.5f}, {0.85f, 3.1f}, {0.5f, 3.5f}, {0, 3.6f}}, 20);
    shape.look = {palette::RoadYellow, 0.7f};
    shape.Lathe({{0.965f, 2.2f}, {0.965f, 2.5f}, {0.87f, 3.1f}, {0.52f, 3.52f}, {0, 3.63f}}, 20);
    shape.look = {palette::Dark, 0.6f};
    for (const float y : {0.9f, 1.5f})
        shape.Lathe({{0.97f, y}, {0.97f, y + 0.16f}}, 20);
}

void AddPallets(Shape& shape, int high) {
    for (int i = 0; i < high; ++i) {
        shape.look = {Varied(palette::Wood, i % 2 ? 0.05f : -0.05f), 0.85f};
        shape.Box({0, 0.12f + i * 0.15f, 0}, {1.2f, 0.04f, 1}, 0.01f);
        shape.Box({0, 0.06f + i * 0.15f, 0}, {1.2f, 0.09f, 0.9f}, 0.01f);
    }
}

// Rows of four, three and two pipes, each shifted by half a pipe so that it lies over the hollows
// below. The number is there only to fit Thing::add.
void AddPipes(Shape& shape, int) {
    shape.look = {0x9AA5A8, 0.4f, 0.5f};
    for (int row = 0; row < 3; ++row) {
        for (int i = 0; i < 4 - row; ++i)
            shape.Limb({-3, 0.32f + row * 0.5f, (i + row * 0.5f) * 0.6f},
                {3, 0.32f + row * 0.5f, (i + row * 0.5f) * 0.6f}, 0.28f, 0.28f, 10, 1);
    }
}

void AddBollards(Shape& shape, int count) {
    shape.look = {palette::Steel, 0.5f};
    for (int i = 0; i < count; ++i) {
        const auto at = shape.Move(Shifted({i * 2.2f, 0, 0}));
        shape.Lathe(
            {{0.3f, 0}, {0.22f, 0.1f}, {0.2f, 0.5f}, {0.34f, 0.62f}, {0.3f, 0.72f}, {0, 0.74f}},
            12);
    }
}

void AddFruitHeap(Shape& shape, int) {
    AddHeap(shape, 2.6f, 0xA8492A);
}

void AddBox(Shape& shape, int which) {
    AddContainer(shape, float3(0), TradeColours[which]);
}

void AddShop(Shape& shape, int which) {
    constexpr uint32_t Awnings[] = {0x2F6FA8, 0xC9502F, 0x3E8E63, 0xE0A83A};
    AddStall(shape, Awnings[which]);
}

// One loose item. What its number means depends on the function: a count for AddPallets, a
// colour's index for AddBox, nothing for AddPipes. The heading is in degrees.
struct Thing {
    void (*add)(Shape& shape, int number);
    int number;
    float x, z, heading = 0;
};
struct Forecourt {
    void (*monument)(Shape&);
    std::vector<Thing> things;
};
// The order is the theme number, 0 to 4, which is used without a check. The table is built on the
// first call and then kept, so the reference stays valid.
const std::array<Forecourt, 5>& Forecourts() {
    static const std::array<Forecourt, 5> all{{
        {AddCog,
            {{AddPipes, 0, -33, -14, 8}, {AddPipes, 0, -33, -18.5f, 4}, {AddPallets, 7, -7, -11},
                {AddPallets, 4, -5.4f, -11.3f, 8}, {AddPallets, 9, -7.2f, -12.8f, 4}}},
        {AddAnchor, {{AddBox, 1, -34.5f, -15}, {AddBox, 0, -31.5f, -15.4f},
                        {AddBox, 3, -6, -14, 90}, {AddBollards, 8, -28, -39}}},
        {AddKilometreStone, {{AddShop, 0, -34, -11, 180}, {AddShop, 1, -28.5f, -11, 180},
                                {AddShop, 3, -23, -11, 180}, {AddShop, 2, -6, -11, 180}}},
        {AddFountain, {{AddShop, 1, -34, -12, 90}, {AddShop, 3, -34, -18, 90}}},
        {AddPalmFruit, {{AddFruitHeap, 0, -33, -13}, {AddFruitHeap, 0, -28, -11.5f},
                           {AddPallets, 6, -7, -11}}},
    }};
    return all;
}

}  // namespace

MeshData MakeForecourt(int theme) {
    Shape shape;
    const auto at = shape.Move(Shifted({MonumentPlace.x, 0, MonumentPlace.y}));
    AddPlinth(shape, 2.4f);
    {
        // Read from right to left: the monument is enlarged, turned and then lifted onto the
        // plinth, which keeps its own size. The block ends this move before the benches follow.
        const auto up = shape.Move(Shifted({0, PlinthHeight, 0}) * Turned(20, {0, 1, 0}) *
                                   glm::scale(mat4(1), float3(1.1f)));
        Forecourts()[theme].monument(shape);
    }
    for (const float heading : {45.0f, 135.0f, 225.0f, 315.0f}) {
        // Each bench is pushed out 6.4 along a diagonal and turned half round. The diagonals leave
        // the axes free for the path that Grounds.cpp lays to the monument.
        const auto bench = shape.Move(
            Turned(heading, {0, 1, 0}) * Shifted({0, 0, 6.4f}) * Turned(180, {0, 1, 0}));
        AddBench(shape, 2.2f);
    }
    // Undoes the shift to the monument, so that the things' places count from the site's origin.
    // Plain negation is enough only because `at` neither turns nor scales.
    const auto back = shape.Move(Shifted({-MonumentPlace.x, 0, -MonumentPlace.y}));
    for (const Thing& thing : Forecourts()[theme].things) {
        const auto there = shape.Move(
            Shifted({thing.x, 0, thing.z}) * Turned(thing.heading, {0, 1, 0}));
        thing.add(shape, thing.number);
    }
    return std::move(shape.mesh);
}
