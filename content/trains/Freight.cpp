#include "content/trains/Cars.h"
#include "content/trains/Trains.h"
#include "engine/base/Random.h"

namespace {

constexpr float Floor = 1.02f;

void AddLadder(Shape& shape, float3 foot, float height, float side) {
    shape.look = {palette::Cream, 0.6f};
    for (const float z : {-0.2f, 0.2f})
        shape.Box(foot + float3(0, height / 2, z), {0.03f, height, 0.03f}, 0);
    for (float up = 0.2f; up < height; up += 0.32f)
        shape.Box(foot + float3(side * 0.01f, up, 0), {0.025f, 0.025f, 0.42f}, 0);
}

}  // namespace

MeshData MakeTank(bool near) {
    Shape shape;
    AddFrame(shape, {TankLength, 4.2f, Floor, 1.2f}, near);
    constexpr float Radius = 1.2f, Middle = Floor + Radius + 0.1f, Half = 5.4f;
    {
        const auto lying = shape.Move(Shifted({0, Middle, -Half}) * Turned(90, {1, 0, 0}));
        shape.look = {0xD9D5C8, 0.35f, 0.1f};
        const int round = near ? 24 : 9;
        shape.Lathe(
            {{0.001f, -0.32f}, {Radius * 0.6f, -0.24f}, {Radius, 0}, {Radius, 0.9f}}, round);
        shape.Lathe({{Radius, 1.9f}, {Radius, 2 * Half}, {Radius * 0.6f, 2 * Half + 0.24f},
                        {0.001f, 2 * Half + 0.32f}},
            round);
        shape.look = {palette::Teal, 0.4f};
        shape.Lathe({{Radius + 0.004f, 0.9f}, {Radius + 0.004f, 1.9f}}, round);
    }
    if (!near) return std::move(shape.mesh);
    shape.look = {0x5B5F60, 0.6f};
    {
        const auto top = shape.Move(Shifted({0, Middle + Radius - 0.05f, 0}));
        shape.Lathe({{0.42f, 0}, {0.42f, 0.26f}, {0.36f, 0.3f}, {0.001f, 0.3f}}, 16);
    }
    for (const float side : {-1.0f, 1.0f}) {
        AddLadder(shape, {side * 1.22f, Floor, 0}, 2.3f, side);
        for (const float z : {-4.3f, -1.5f, 1.5f, 4.3f}) {
            shape.look = {0x3B3E40, 0.7f};
            shape.Box({side * 0.75f, Floor + 0.22f, z}, {0.5f, 0.5f, 0.2f}, 0.03f);
        }
    }
    shape.look = {0x6B6F70, 0.8f};
    shape.Box({0, Middle + Radius + 0.04f, 0}, {0.5f, 0.04f, 8.5f}, 0);
    return std::move(shape.mesh);
}

MeshData MakeContainerCar(bool near) {
    constexpr uint32_t Colour = 0x2F6E86;
    constexpr float Length = 12.19f, Height = 2.59f, Half = 1.22f;
    Shape shape;
    AddFrame(shape, {ContainerLength, 4.9f, Floor, 1.25f}, near);
    const float middle = Floor + 0.06f + Height / 2;
    shape.look = {Colour, 0.55f};
    shape.Box({0, middle, 0}, {2 * Half - 0.06f, Height, Length - 0.06f}, 0);
    if (!near) return std::move(shape.mesh);
    for (const float side : {-1.0f, 1.0f}) {
        for (float z = -Length / 2 + 0.35f; z < Length / 2 - 0.2f; z += 0.36f) {
            shape.look = {Varied(Colour, 0.06f), 0.55f};
            shape.Box({side * (Half - 0.02f), middle, z}, {0.05f, Height - 0.3f, 0.17f}, 0.015f);
        }
        shape.look = {Varied(Colour, -0.2f), 0.5f};
        for (const float end : {-1.0f, 1.0f}) {
            shape.Box({side * (Half - 0.05f), middle, end * (Length / 2 - 0.05f)},
                {0.13f, Height + 0.02f, 0.13f}, 0.015f);
        }
        for (const float up : {-1.0f, 1.0f})
            shape.Box({side * (Half - 0.05f), middle + up * (Height / 2 - 0.05f), 0},
                {0.12f, 0.13f, Length}, 0.015f);
    }
    shape.look = {palette::Chrome, 0.4f, 0.7f};  // bars that hold the doors
    for (const float x : {-0.75f, -0.35f, 0.35f, 0.75f})
        shape.Box({x, middle, -Length / 2 - 0.02f}, {0.035f, Height - 0.3f, 0.035f}, 0);
    return std::move(shape.mesh);
}

MeshData MakeCoalCar(bool near) {
    constexpr uint32_t Steel = 0x5A4A3E, Coal = 0x1C1B1B;
    constexpr float Top = 2.85f, Half = 1.38f, Length = 12.9f;
    Shape shape;
    AddFrame(shape, {CoalLength, 4.6f, Floor, 1.35f}, near);
    const float middle = (Floor + Top) / 2;
    shape.look = {Steel, 0.75f};
    for (const float side : {-1.0f, 1.0f}) {
        shape.Box({side * (Half - 0.04f), middle, 0}, {0.08f, Top - Floor, Length}, 0.01f);
        shape.Box({0, middle, side * (Length / 2 - 0.04f)}, {2 * Half, Top - Floor, 0.08f}, 0.01f);
    }
    // Heaped three times, as it falls from the bunker.
    shape.look = {Coal, 0.8f};
    shape.Patch(Steps(near ? 8 : 2), Steps(near ? 30 : 3), [&](float u, float v) {
        const auto height = [&](float x, float z) {
            const float pile = std::abs(std::cos(1.5f * Pi * 2 * z)) * std::sin(Pi * x);
            return Top - 0.28f + 0.5f * pile + 0.1f * Noise({x * 9, z * 40});
        };
        const float x = (u - 0.5f) * 2 * (Half - 0.08f), z = (v - 0.5f) * (Length - 0.16f);
        const float slopeX = (height(u + 0.05f, v) - height(u - 0.05f, v)) / (0.1f * 2 * Half),
                    slopeZ = (height(u, v + 0.01f) - height(u, v - 0.01f)) / (0.02f * Length);
        shape.look.colour = Varied(Coal, 0.9f * Noise({x * 5, z * 5}));
        return Spot{{x, height(u, v), z}, Unit(float3(-slopeX, 1, -slopeZ)), {u, v}};
    });
    if (!near) return std::move(shape.mesh);
    for (const float side : {-1.0f, 1.0f}) {
        for (float z = -Length / 2 + 0.1f; z < Length / 2; z += 1.28f) {
            shape.look = {Varied(Steel, -0.15f), 0.75f};
            shape.Box({side * (Half + 0.03f), middle, z}, {0.1f, Top - Floor, 0.09f}, 0.01f);
        }
        shape.look = {Varied(Steel, 0.12f), 0.7f};
        shape.Box({side * Half, Top, 0}, {0.14f, 0.09f, Length + 0.05f}, 0.015f);
        AddLadder(shape, {side * (Half + 0.1f), Floor, Length / 2 - 0.5f}, Top - Floor, side);
    }
    return std::move(shape.mesh);
}

// For sacks and crates: boards between posts, and a door that slides.
MeshData MakeGoodsVan(bool near) {
    constexpr uint32_t Boards = 0x8A4A35, Posts = 0x5E3327;
    constexpr float Eave = 3.1f, Half = 1.36f, Length = 12.1f;
    Shape shape;
    AddFrame(shape, {GoodsLength, 4.4f, Floor, 1.32f}, near);
    AddShell(shape,
        {.from = -Length / 2,
            .to = Length / 2,
            .halfWidth = Half,
            .eave = Eave,
            .top = 3.56f,
            .bands = {{Floor - 0.04f, Boards}},
            .roof = 0x7E8280},
        near);
    if (!near) return std::move(shape.mesh);
    for (const float side : {-1.0f, 1.0f}) {
        shape.look = {Varied(Boards, -0.3f), 0.8f};  // between the boards
        for (float up = Floor + 0.26f; up < Eave; up += 0.26f)
            shape.Box({side * Half, up, 0}, {0.012f, 0.016f, Length}, 0);
        shape.look = {Posts, 0.7f};
        for (float z = -Length / 2 + 0.05f; z < Length / 2 + 0.1f; z += 1.5f)
            shape.Box({side * (Half + 0.02f), (Floor + Eave) / 2, z}, {0.07f, Eave - Floor, 0.08f},
                0.01f);
        shape.look = {Varied(Boards, 0.1f), 0.7f};
        shape.Box({side * (Half + 0.06f), 2.02f, 0}, {0.05f, 1.94f, 2.3f}, 0.015f);
        shape.look = {Posts, 0.7f};
        for (const float turn : {-38.0f, 38.0f}) {
            const auto at = shape.Move(
                Shifted({side * (Half + 0.09f), 2.02f, 0}) * Turned(turn, {1, 0, 0}));
            shape.Box({0, 0, 0}, {0.03f, 0.08f, 2.6f}, 0);
        }
        shape.Box({side * (Half + 0.05f), 3.02f, 1.1f}, {0.08f, 0.06f, 4.8f}, 0.01f);
        AddLadder(shape, {side * (Half + 0.1f), Floor, Length / 2 - 0.4f}, Eave - Floor, side);
    }
    return std::move(shape.mesh);
}

// Trunks of teak between stakes.
MeshData MakeTimberCar(bool near) {
    constexpr uint32_t Bark = 0x6B5340, Cut = 0xC79A62;
    constexpr float Trunk = 0.3f, Length = 5.5f;
    Shape shape;
    AddFrame(shape, {TimberLength, 4.6f, Floor, 1.3f}, near);
    shape.look = {0x6E5B47, 0.85f};
    shape.Box({0, Floor + 0.03f, 0}, {2.6f, 0.08f, 12.6f}, 0);
    SeededRandom random(11);
    for (const float pile : {-3.1f, 3.1f}) {
        for (int row = 0; row < 3; ++row) {
            const int trunks = 4 - row;
            for (int i = 0; i < trunks; ++i) {
                const float x = (float(i) - float(trunks - 1) / 2) * 2 * Trunk,
                            up = Floor + 0.07f + Trunk + float(row) * Trunk * 1.74f,
                            thick = Trunk * random.Float(0.88f, 1),
                            out = random.Float(-0.12f, 0.12f);
                const auto lying = shape.Move(
                    Shifted({x, up, pile - Length / 2 + out}) * Turned(90, {1, 0, 0}));
                const int round = near ? 12 : 5;
                shape.look = {Varied(Bark, random.Float(-0.12f, 0.12f)), 0.95f};
                shape.Lathe({{thick, 0}, {thick, Length}}, round);
                shape.look = {Varied(Cut, random.Float(-0.1f, 0.1f)), 0.8f};
                shape.Lathe({{0.001f, 0}, {thick, 0}}, round);
                shape.Lathe({{thick, Length}, {0.001f, Length}}, round);
            }
        }
    }
    for (const float side : {-1.0f, 1.0f}) {
        for (const float z : {-5.2f, -3.1f, -1.0f, 1.0f, 3.1f, 5.2f}) {
            shape.look = {0x3B3E40, 0.7f};
            shape.Box({side * 1.27f, Floor + 0.85f, z}, {0.09f, 1.7f, 0.12f}, near ? 0.015f : 0);
        }
    }
    if (!near) return std::move(shape.mesh);
    shape.look = {0xA9ADAA, 0.4f, 0.6f};  // chains over each pile
    for (const float z : {-4.2f, -2.0f, 2.0f, 4.2f})
        shape.Pipe(
            {{-1.2f, 2.1f, z}, {-0.62f, 2.72f, z}, {0.62f, 2.72f, z}, {1.2f, 2.1f, z}}, 0.02f, 5);
    return std::move(shape.mesh);
}
