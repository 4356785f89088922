#include "content/town/traffic/Loads.h"

#include "content/shapes/Palette.h"
#include "content/trucks/TruckPaint.h"

namespace {

constexpr Look Frame{palette::Steel, 0.7f};

// From the cab to the tail, over the wheels.
struct Bed {
    float from, to, floor, half;
    float Middle() const { return (from + to) / 2; }
    float Length() const { return from - to; }
};

void AddFrame(Shape& shape, const Bed& bed, float axle, float wheelRadius) {
    shape.look = Frame;
    for (const int side : {-1, 1}) {
        shape.Box({side * 0.42f, bed.floor - 0.2f, bed.Middle() + 0.4f},
            {0.1f, 0.2f, bed.Length() + 0.8f}, 0);
        // Flaps behind the wheels.
        shape.Box({side * bed.half * 0.82f, wheelRadius + 0.1f, axle - wheelRadius - 0.14f},
            {0.4f, 0.5f, 0.02f}, 0);
    }
    shape.Box({0, bed.floor - 0.06f, bed.Middle()}, {2 * bed.half, 0.1f, bed.Length()}, 0.01f);
    shape.Box({0, wheelRadius, axle}, {2 * bed.half - 0.5f, 0.14f, 0.14f}, 0);
    shape.Box({0, 0.58f, bed.to + 0.06f}, {2 * bed.half - 0.1f, 0.16f, 0.06f}, 0.01f);
}

void AddSacks(Shape& shape, const Bed& bed, float height) {
    constexpr uint32_t Cloth[] = {0xD9CDB2, 0xCBBE9F, 0xE3D9C2};
    int kind = 0;
    for (float z = bed.from - 0.35f; z > bed.to + 0.25f; z -= 0.52f) {
        for (const float x : {-0.6f, 0.0f, 0.6f}) {
            shape.look = {Cloth[kind++ % 3], 0.95f};
            shape.Box({x * bed.half / 0.95f, bed.floor + height / 2, z},
                {0.6f * bed.half / 0.95f, height, 0.48f}, 0.1f);
        }
    }
}

}  // namespace

void AddPickupBed(Shape& shape, uint32_t paint) {
    const Bed bed{0.2f, -2.08f, 0.68f, 0.8f};
    AddFrame(shape, bed, -1.25f, 0.31f);
    shape.look = {paint, 0.3f};
    for (const int side : {-1, 1})
        shape.Box({side * bed.half, bed.floor + 0.15f, bed.Middle()}, {0.05f, 0.4f, bed.Length()});
    for (const float z : {bed.from, bed.to})
        shape.Box({0, bed.floor + 0.15f, z}, {2 * bed.half, 0.4f, 0.05f});
    AddSacks(shape, {bed.from - 0.1f, -1.2f, bed.floor, 0.72f}, 0.42f);
    constexpr uint32_t Crates[] = {palette::Green, palette::Orange, palette::Red};
    for (int i = 0; i < 3; ++i) {
        shape.look = {Crates[i], 0.7f};
        shape.Box({-0.48f + 0.48f * float(i), bed.floor + 0.2f, -1.65f}, {0.42f, 0.36f, 0.6f});
    }
}

void AddStakeBed(Shape& shape, uint32_t paint) {
    const Bed bed{1.3f, -3.08f, 1, 1.02f};
    constexpr float Height = 1.15f;
    AddFrame(shape, bed, -1.5f, 0.41f);
    // Boards in two colours between upright posts.
    const auto wall = [&](float3 middle, bool along, float length) {
        for (int board = 0; board < 4; ++board) {
            shape.look = {board % 2 ? palette::Cream : paint, 0.6f};
            const float y = bed.floor + 0.15f + float(board) * Height / 4;
            const float3 size = along ? float3(0.04f, Height / 4 - 0.03f, length)
                                      : float3(length, Height / 4 - 0.03f, 0.04f);
            shape.Box({middle.x, y, middle.z}, size, 0.01f);
        }
        shape.look = {Varied(paint, -0.35f), 0.6f};
        const int posts = std::max(2, int(length / 0.8f) + 1);
        for (int i = 0; i < posts; ++i) {
            const float at = length * (float(i) / float(posts - 1) - 0.5f);
            const float3 out = along ? float3(std::copysign(0.04f, middle.x), 0, at)
                                     : float3(at, 0, std::copysign(0.04f, middle.z));
            shape.Box({middle.x + out.x, bed.floor + Height / 2, middle.z + out.z},
                {0.07f, Height + 0.1f, 0.07f}, 0.01f);
        }
    };
    for (const int side : {-1, 1})
        wall({side * bed.half, 0, bed.Middle()}, true, bed.Length());
    wall({0, 0, bed.to}, false, 2 * bed.half);
    wall({0, 0, bed.from}, false, 2 * bed.half);
    // A cover over the load, tied down over its hump.
    shape.look = {0x4F6E8C, 0.9f};
    shape.Sheet(8, 10, [&](float u, float v) {
        const float x = 2 * u - 1, round = 1 - x * x;
        return float3(x * (bed.half - 0.03f),
            bed.floor + Height - 0.08f + round * (0.42f + 0.05f * std::sin(v * 22)),
            std::lerp(bed.from - 0.04f, bed.to + 0.04f, v));
    });
}

void AddCargoBox(Shape& shape, uint32_t paint) {
    const Bed bed{1.3f, -3.08f, 1, 1.02f};
    AddFrame(shape, bed, -1.5f, 0.41f);
    shape.look = {paint, 0.45f};
    shape.Box({0, bed.floor + 1, bed.Middle()}, {2 * bed.half, 2, bed.Length()}, 0.04f);
    shape.look = {palette::Teal, 0.5f};
    shape.Box({0, bed.floor + 0.5f, bed.Middle()},
        {2 * bed.half + 0.02f, 0.35f, bed.Length() - 0.2f}, 0.005f);
    shape.look = {palette::Gold, 0.5f};
    shape.Box({0, bed.floor + 0.74f, bed.Middle()},
        {2 * bed.half + 0.02f, 0.05f, bed.Length() - 0.2f}, 0.005f);
    shape.look = {0x8D9194, 0.4f, 0.6f};
    for (const float x : {-0.25f, 0.25f})
        shape.Box({x, bed.floor + 1, bed.to - 0.02f}, {0.04f, 1.8f, 0.04f}, 0);
}

MeshData CargoBoxLivery() {
    constexpr float Front = 1.28f, Back = -3.06f, Floor = 1.02f, High = 1.95f, Half = 1.02f;
    constexpr float Over = 0.02f, OverTail = 0.06f;
    Shape shape;
    for (const int side : {-1, 1}) {
        shape.Patch({0, 1}, {0, 1}, [&](float u, float v) {
            return Spot{{float(side) * (Half + Over), Floor + High * v, std::lerp(Front, Back, u)},
                {float(side), 0, 0}, painted::BedSide(side, u, v)};
        });
    }
    shape.Patch({0, 1}, {0, 1}, [&](float u, float v) {
        return Spot{{std::lerp(-Half, Half, u), Floor + High * v, Back - Over - OverTail},
            {0, 0, -1}, painted::Tail(u, v)};
    });
    return std::move(shape.mesh);
}

void AddFifthWheel(Shape& shape, uint32_t) {
    constexpr float Pin = -1.25f;
    const Bed bed{0.72f, -1.85f, 1.0f, 1.2f};
    shape.look = Frame;
    for (const int side : {-1, 1}) {
        shape.Box({side * 0.42f, bed.floor - 0.14f, bed.Middle()}, {0.1f, 0.24f, bed.Length()}, 0);
        shape.Box({side * 0.98f, 1.06f, -1.55f}, {0.44f, 0.03f, 1.1f}, 0.01f);  // over its wheels
        shape.Box({side * 0.98f, 0.72f, -2.08f}, {0.44f, 0.6f, 0.02f}, 0);
    }
    shape.Box({0, 0.5f, -1.55f}, {1.9f, 0.16f, 0.16f}, 0);
    shape.Box({0, 1.04f, Pin}, {0.9f, 0.08f, 0.9f}, 0.03f);
    shape.look = {palette::Chrome, 0.35f, 0.7f};
    const auto lying = shape.Move(Shifted({0.85f, 0.72f, 0.0f}) * Turned(90, {1, 0, 0}));
    shape.Lathe({{0, -0.5f}, {0.28f, -0.48f}, {0.28f, 0.48f}, {0, 0.5f}}, 14);  // fuel
}
