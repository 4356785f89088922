#include "content/trains/Cars.h"
#include "content/trains/Trains.h"

// Where passengers travel: red below, cream above, and a line of gold between them.

namespace {

constexpr uint32_t Red = 0xA63029, Cream = palette::Cream, Gold = palette::Gold;
constexpr CarFrame Frame{.length = CoachLength, .bogies = 7.1f, .floor = 1.12f, .halfWidth = 1.46f};
constexpr float Half = CoachLength / 2 - CouplerReach, Wall = 1.46f;

void AddDoor(Shape& shape, float side, float z) {
    const auto at = shape.Move(Shifted({side * Wall, 0, z}) * Turned(90 * side, {0, 1, 0}));
    // It wears the colours of the wall, within a dark gap.
    shape.look = {0x2A2422, 0.8f};
    shape.Box({0, 2.1f, 0}, {0.86f, 1.99f, 0.016f}, 0);
    const auto panel = [&](uint32_t colour, float low, float high, float out) {
        shape.look = {colour, 0.38f};
        shape.Box({0, (low + high) / 2, out}, {0.8f, high - low, 0.03f}, out > 0.005f ? 0 : 0.01f);
    };
    panel(Varied(Red, -0.04f), 1.135f, 1.72f, 0.004f);
    panel(Varied(Cream, -0.03f), 1.77f, 3.065f, 0.004f);
    panel(Gold, 1.72f, 1.77f, 0.006f);
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    shape.Box({-0.3f, 1.94f, 0.045f}, {0.16f, 0.03f, 0.025f}, 0.008f);
    shape.Box({-0.3f, 1.94f, 0.022f}, {0.2f, 0.09f, 0.012f}, 0.004f);
    for (const float x : {-0.5f, 0.5f}) {
        shape.Pipe({{x, 1.4f, 0}, {x, 1.44f, 0.06f}, {x, 2.46f, 0.06f}, {x, 2.5f, 0}}, 0.014f, 5);
    }
    shape.look = {palette::Steel, 0.7f};
    for (const float up : {0.55f, 0.85f})
        shape.Box({0, up, -0.02f}, {0.8f, 0.04f, 0.3f}, 0);
}

// What hangs below the floor and lies on the roof.
void AddMachines(Shape& shape) {
    shape.look = {0x35383B, 0.7f};
    for (const float3 box : {float3(-0.75f, 2.1f, 2.4f), float3(0.75f, -0.6f, 1.7f),
             float3(-0.75f, -2.6f, 1.5f), float3(0.75f, 2.6f, 1.2f)})
        shape.Box({box.x, 0.72f, box.y}, {0.95f, 0.58f, box.z}, 0.04f);
    shape.look = {0xA9AEAD, 0.6f};
    for (const float z : {-4.6f, 4.6f}) {
        shape.Box({0, 3.78f, z}, {1.5f, 0.2f, 2.6f}, 0.07f);
        shape.look = {0x6E7374, 0.7f};
        shape.Box({0, 3.885f, z}, {1.0f, 0.02f, 2.0f}, 0.005f);
        shape.look = {0x44494B, 0.7f};  // two fans below their grilles
        for (const float along : {-0.5f, 0.5f}) {
            const auto at = shape.Move(Shifted({0, 3.89f, z + along}));
            shape.Lathe(
                {{0.4f, 0}, {0.4f, 0.03f}, {0.34f, 0.03f}, {0.32f, 0.01f}, {0.001f, 0.01f}}, 14);
        }
        shape.look = {0xA9AEAD, 0.6f};
    }
    // Air for the compartments comes in along the ridge.
    for (float z = -2.43f; z < 2.5f; z += 1.62f) {
        shape.look = {0xA0A5A4, 0.6f};
        shape.Box({0, 3.78f, z}, {0.34f, 0.14f, 0.5f}, 0.05f);
    }
}

void AddBody(Shape& shape, bool near) {
    AddFrame(shape, Frame, near);
    AddShell(shape,
        {.from = -Half,
            .to = Half,
            .halfWidth = Wall,
            .eave = 3.18f,
            .top = 3.74f,
            .bands = {{0.98f, Red}, {1.72f, Gold}, {1.77f, Cream}, {2.98f, Gold}, {3.02f, Cream}},
            .roof = 0x8D9292,
            .sheets = 1.62f},
        near);
    if (!near) return;
    AddMachines(shape);
    for (const float end : {-1.0f, 1.0f}) {  // bellows, through which one walks to the next car
        shape.look = {palette::Rubber, 0.9f};
        for (int i = 0; i < 3; ++i)
            shape.Box({0, 2.15f, end * (Half + 0.06f + 0.12f * float(i))},
                {1.15f - 0.06f * float(i % 2), 2.1f, 0.09f}, 0.02f);
    }
    for (const float side : {-1.0f, 1.0f}) {
        for (const float z : {-Half + 0.75f, Half - 0.75f})
            AddDoor(shape, side, z);
    }
}

}  // namespace

MeshData MakeCoach(bool near) {
    constexpr int Windows = 10;
    constexpr float Apart = 1.62f;
    Shape shape;
    AddBody(shape, near);
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < Windows; ++i) {
            AddCarWindow(shape,
                {.side = side,
                    .wall = Wall,
                    .z = (float(i) - (Windows - 1) / 2.0f) * Apart,
                    .height = 2.34f,
                    .size = {1.2f, 0.82f},
                    .seed = uint32_t(i * 2 + (side > 0))},
                near);
        }
        for (const float z : {-Half + 0.75f, Half - 0.75f})
            AddCarWindow(shape,
                {.side = side, .wall = Wall + 0.02f, .z = z, .height = 2.45f, .size = {0.5f, 0.7f}},
                near);
    }
    return std::move(shape.mesh);
}

// Wide windows at the tables, small ones at the kitchen, and a fan above its stove.
MeshData MakeDiningCar(bool near) {
    Shape shape;
    AddBody(shape, near);
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < 5; ++i) {
            AddCarWindow(shape,
                {.side = side,
                    .wall = Wall,
                    .z = -6.4f + 2.1f * float(i),
                    .height = 2.34f,
                    .size = {1.7f, 0.86f},
                    .seed = uint32_t(i + 31)},
                near);
        }
        for (const float z : {4.6f, 6.6f})
            AddCarWindow(shape,
                {.side = side,
                    .wall = Wall,
                    .z = z,
                    .height = 2.55f,
                    .size = {0.8f, 0.42f},
                    .seed = 7},
                near);
    }
    if (near) {
        shape.look = {palette::Chrome, 0.4f, 0.7f};
        const auto at = shape.Move(Shifted({0.3f, 3.7f, 7.4f}));
        shape.Lathe({{0.2f, 0}, {0.2f, 0.22f}, {0.3f, 0.24f}, {0.05f, 0.36f}, {0.001f, 0.36f}}, 12);
    }
    return std::move(shape.mesh);
}

// For trunks, bicycles and the post: two wide doors on each side, and a few small windows.
MeshData MakeLuggageVan(bool near) {
    constexpr float DoorWidth = 2.2f;
    Shape shape;
    AddBody(shape, near);
    for (const float side : {-1.0f, 1.0f}) {
        for (const float z : {-3.6f, 3.6f}) {
            const auto at = shape.Move(Shifted({side * Wall, 0, z}) * Turned(90 * side, {0, 1, 0}));
            shape.look = {Varied(Cream, -0.14f), 0.45f};
            shape.Box({0, 2.06f, 0.02f}, {DoorWidth, 1.86f, 0.05f}, near ? 0.012f : 0);
            if (!near) continue;
            shape.look = {Gold, 0.4f};
            for (const float x : {-0.55f, 0.55f})
                shape.Box({x, 2.06f, 0.05f}, {0.9f, 0.03f, 0.01f}, 0);
            shape.look = {palette::Chrome, 0.3f, 0.8f};
            for (const float x : {-0.1f, 0.1f})
                shape.Box({x, 1.9f, 0.07f}, {0.03f, 0.5f, 0.03f}, 0);
            shape.look = {palette::Steel, 0.6f};  // the rail on which they slide
            shape.Box({0, 3.04f, 0.03f}, {2 * DoorWidth, 0.06f, 0.08f}, 0);
        }
        for (const float z : {-6.6f, -0.7f, 0.7f, 6.6f})
            AddCarWindow(shape,
                {.side = side,
                    .wall = Wall,
                    .z = z,
                    .height = 2.62f,
                    .size = {0.72f, 0.36f},
                    .seed = uint32_t(z + 60)},
                near);
    }
    return std::move(shape.mesh);
}
