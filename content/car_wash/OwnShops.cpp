#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/car_wash/Pieces.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float Depth = 7, Floor = 0.14f, Opening = 3.1f;
constexpr float Front = -Depth / 2, Back = Depth / 2 - 0.2f;
constexpr uint32_t Wood = 0x8A5A34, Mirror = 0xBFE3F2;

// What whoever walks round a hall sees of it: windows, a cooler, the pipe from the roof, and dark
// paint where the rain splashes.
void AddOuterWall(Shape& shape, float side, float x, uint32_t wall, uint32_t accent) {
    constexpr float Top = Opening + 0.95f;
    const auto there = shape.Move(Shifted({side * x, 0, 0}) * Turned(90 * side, {0, 1, 0}));
    shape.look = {Varied(wall, -0.35f), 0.9f};
    shape.Box({0, 0.25f, 0.01f}, {Depth + 0.02f, 0.5f, 0.05f}, 0.02f);
    shape.look = {accent, 0.5f};
    shape.Box({0, Opening + 0.1f, 0.01f}, {Depth + 0.02f, 0.2f, 0.05f}, 0.02f);
    for (const float along : {-1.7f, 0.3f}) {
        const auto window = shape.Move(Shifted({along, 1.75f, 0}));
        AddWindow(shape, {1.2f, 1.1f}, uint32_t(x * 10 + along * 3 + 20));
    }
    shape.look = {palette::Cream, 0.5f};
    shape.Box({2, 2.35f, 0.2f}, {0.85f, 0.6f, 0.3f}, 0.03f);
    shape.look = {palette::Dark, 0.7f};
    const auto fan = shape.Move(Shifted({1.9f, 2.35f, 0.355f}) * Turned(90, {1, 0, 0}));
    shape.Lathe({{0.23f, 0}, {0.001f, 0.004f}}, 14);
    shape.look = {palette::Steel, 0.5f};
    shape.Limb({1.25f, 0, 0.04f}, {1.25f, Top, 0.04f}, 0.045f, 0.045f, 7, 0);
}

// Open towards the bays, so that one sees from there who works in it.
void AddHall(Shape& shape, float width, uint32_t wall, uint32_t accent, uint32_t floor) {
    constexpr float Top = Opening + 0.95f;
    shape.look = {floor, 0.35f};
    shape.Box({0, Floor / 2, 0}, {width, Floor, Depth}, 0.03f);
    shape.look = {wall, 0.88f};
    shape.Box({0, Top / 2, Depth / 2 - 0.1f}, {width, Top, 0.2f}, 0.03f);
    for (const float side : {-1.0f, 1.0f})
        shape.Box({side * (width / 2 - 0.1f), Top / 2, 0}, {0.2f, Top, Depth}, 0.03f);
    shape.Box({0, Top, -0.15f}, {width + 0.3f, 0.2f, Depth + 0.5f}, 0.04f);
    // The lamps light the walls inside.
    shape.look = {Mixed(wall, palette::Cream, 0.5f), 0.85f, 0, 0.3f};
    shape.Box({0, Top / 2, Back}, {width - 0.4f, Top - 0.2f, 0.02f}, 0.005f);
    for (const float side : {-1.0f, 1.0f})
        shape.Box(
            {side * (width / 2 - 0.21f), Top / 2, 0}, {0.02f, Top - 0.2f, Depth - 0.3f}, 0.005f);
    shape.look = {Mixed(wall, accent, 0.3f), 0.7f};
    for (const float side : {-1.0f, 1.0f}) {
        shape.Box(
            {side * (width / 2 - 0.225f), Floor + 0.45f, 0}, {0.02f, 0.9f, Depth - 0.3f}, 0.005f);
    }
    for (const float side : {-1.0f, 1.0f}) {
        if (!Quality::Now().plain) AddOuterWall(shape, side, width / 2, wall, accent);
    }
    shape.look = {accent, 0.5f};
    shape.Box({0, Opening + 0.44f, Front - 0.02f}, {width, 0.88f, 0.14f}, 0.03f);
    shape.Box({0, 0.62f, Back - 0.03f}, {width - 0.4f, 0.12f, 0.06f}, 0.01f);
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    for (float x = -width / 2 + 1.4f; x < width / 2 - 1; x += 2.4f) {
        for (const float z : {-1.8f, 1.2f})
            shape.Box({x, Opening + 0.72f, z}, {1.3f, 0.06f, 0.14f}, 0.02f);
    }
}

// Turns for ever, as such poles do on every street: here it only looks so.
void AddBarberPole(Shape& shape, float3 at) {
    constexpr uint32_t Colours[] = {palette::Red, palette::Cream, 0x2F6FA8, palette::Cream};
    const auto moved = shape.Move(Shifted(at));
    for (int i = 0; i < 8; ++i) {
        shape.look = {Colours[i % 4], 0.4f, 0, 0.4f};
        const auto tilted = shape.Move(Shifted({0, float(i) * 0.12f, 0}) * Turned(14, {0, 0, 1}));
        shape.Lathe({{0.11f, -0.06f}, {0.11f, 0.06f}}, 12);
    }
}

// Whoever sits in it looks out.
void AddBarberChair(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {palette::Chrome, 0.25f, 1};
    shape.Lathe({{0.34f, 0}, {0.32f, 0.05f}, {0.07f, 0.08f}, {0.06f, 0.36f}}, 16);
    for (const float side : {-1.0f, 1.0f})
        shape.Limb({side * 0.32f, 0.66f, 0.16f}, {side * 0.32f, 0.66f, -0.24f}, 0.03f, 0.03f, 6, 1);
    shape.look = {palette::Red, 0.4f};
    shape.Box({0, 0.42f, -0.02f}, {0.56f, 0.14f, 0.54f}, 0.05f);
    const auto back = shape.Move(Shifted({0, 0.78f, 0.28f}) * Turned(-8, {1, 0, 0}));
    shape.Box({0, 0, 0}, {0.54f, 0.66f, 0.12f}, 0.05f);
}

void AddMirror(Shape& shape, float x) {
    shape.look = {Wood, 0.5f};
    shape.Box({x, Floor + 0.9f, Back - 0.2f}, {1.5f, 0.08f, 0.4f}, 0.02f);
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    shape.Box({x, 1.85f, Back - 0.02f}, {1.36f, 1.36f, 0.04f}, 0.02f);
    shape.look = {Mirror, 0.08f, 0.4f};
    shape.Box({x, 1.85f, Back - 0.05f}, {1.2f, 1.2f, 0.04f}, 0.01f);
    constexpr uint32_t Bottles[] = {0x2F7D86, 0xE0A83A, 0xF3EEE2, 0xB3262D};
    for (int i = 0; i < 4; ++i) {
        const auto at = shape.Move(
            Shifted({x - 0.5f + 0.15f * float(i), Floor + 0.94f, Back - 0.2f}));
        shape.look = {Bottles[i], 0.3f};
        shape.Lathe(
            {{0.035f, 0}, {0.035f, 0.13f}, {0.014f, 0.17f}, {0.014f, 0.21f}, {0, 0.21f}}, 8);
    }
}

// Red drawers, as every mechanic has them.
void AddToolCabinet(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {palette::Red, 0.35f};
    shape.Box({0, 0.55f, 0}, {1.1f, 1.0f, 0.5f}, 0.03f);
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    for (int i = 0; i < 5; ++i)
        shape.Box({0, 0.2f + 0.18f * float(i), -0.26f}, {0.9f, 0.025f, 0.03f}, 0.008f);
}

// A car stands on its four arms.
void AddLift(Shape& shape, float x) {
    constexpr float Apart = 1.5f;
    for (const float side : {-1.0f, 1.0f}) {
        const float post = x + side * Apart;
        shape.look = {palette::Gold, 0.4f};
        shape.Box({post, Floor + 1.45f, 0}, {0.22f, 2.9f, 0.34f}, 0.03f);
        shape.look = {palette::Steel, 0.5f};
        for (const float z : {-1.0f, 1.0f})
            shape.Limb({post, Floor + LiftHeight - 0.02f, 0},
                {x + side * 0.62f, Floor + LiftHeight - 0.02f, z}, 0.06f, 0.05f, 6, 1);
    }
}

}  // namespace

MeshData MakeBarberShop() {
    Shape shape;
    AddHall(shape, 7, 0xE9E4D8, palette::Red, 0xD8CDB8);
    for (const float3& chair : BarberChairs) {
        AddBarberChair(shape, chair);
        AddMirror(shape, chair.x);
    }
    for (const float side : {-1.0f, 1.0f}) {
        const auto waits = shape.Move(
            Shifted({side * 2.9f, Floor, -1.2f}) * Turned(-90 * side, {0, 1, 0}));
        AddBench(shape);
    }
    AddBarberPole(shape, {-3.4f, 1.4f, Front - 0.16f});
    return std::move(shape.mesh);
}

// Tyres, oil, and a car on the lift.
MeshData MakeServiceShop() {
    Shape shape;
    AddHall(shape, 10, 0xBFD0D6, palette::Orange, 0x8E9498);
    AddLift(shape, LiftPlace.x);
    AddToolCabinet(shape, {-1.2f, Floor, Back - 0.3f});
    AddToolCabinet(shape, {-2.5f, Floor, Back - 0.3f});
    shape.look = {palette::Steel, 0.6f};
    shape.Box({-1.8f, 2, Back - 0.03f}, {2.6f, 1.1f, 0.05f}, 0.01f);
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    for (int i = 0; i < 9; ++i) {
        const float x = -2.9f + 0.27f * float(i), length = 0.3f + 0.06f * float(i % 4);
        shape.Limb(
            {x, 2.35f, Back - 0.08f}, {x, 2.35f - length, Back - 0.08f}, 0.03f, 0.022f, 6, 1);
    }
    for (const float3 pile :
        {float3(-4.2f, Floor, 2.4f), {-4.2f, Floor, 1.4f}, {-4.2f, Floor, 0.4f}}) {
        const auto at = shape.Move(Shifted(pile));
        AddTyres(shape, 3 + int(pile.z) % 3);
    }
    for (int i = 0; i < 3; ++i) {
        const auto at = shape.Move(Shifted({-4.2f + 0.7f * float(i), 0, Front - 0.6f}));
        AddBarrel(shape, i % 2 ? 0x3C5F7Au : palette::Red);
    }
    return std::move(shape.mesh);
}

// As bright as a showroom: there the last swirl in the paint is found.
MeshData MakeDetailingShop() {
    Shape shape;
    AddHall(shape, 9, 0x3B4655, 0x1F8FCB, 0xC9D3DA);
    // Lamps in a comb.
    constexpr float Side = 0.62f;
    shape.look = {palette::Headlight, 0.4f, 0, 1};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 5; ++column) {
            const float3 middle((float(column) - 2 + 0.5f * float(row % 2)) * Side * 1.74f,
                Opening + 0.64f, (float(row) - 1) * Side * 1.5f);
            for (int edge = 0; edge < 3; ++edge) {
                const auto corner = [&](int i) {
                    const float turn = Pi / 3 * float(i) + Pi / 6;
                    return middle + Side * float3(std::cos(turn), 0, std::sin(turn));
                };
                shape.Limb(corner(edge), corner(edge + 1), 0.03f, 0.03f, 5, 0);
            }
        }
    }
    constexpr uint32_t Bottles[] = {0x1F8FCB, 0xFFC53D, 0xE8604C, 0xF2F8FA};
    for (const float y : {1.2f, 1.75f}) {
        shape.look = {palette::Steel, 0.5f};
        shape.Box({-2.7f, y - 0.03f, Back - 0.18f}, {2.6f, 0.05f, 0.34f}, 0.01f);
        for (int i = 0; i < 12; ++i) {
            const auto at = shape.Move(Shifted({-3.85f + 0.21f * float(i), y, Back - 0.18f}));
            shape.look = {Bottles[(i + int(y)) % 4], 0.3f};
            shape.Lathe(
                {{0.055f, 0}, {0.055f, 0.2f}, {0.02f, 0.26f}, {0.02f, 0.32f}, {0, 0.32f}}, 8);
        }
    }
    return std::move(shape.mesh);
}
