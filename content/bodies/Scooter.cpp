#include "content/bodies/Scooter.h"

#include "content/shapes/Line.h"
#include "content/shapes/Palette.h"

#include <cmath>

namespace {

constexpr Look Plastic{0x22262B, 0.55f}, Metal{0x8F9498, 0.4f, 0.4f};

// How wide and high the body is at that place of its length. The first and last close it.
struct Section {
    float z, low, high, half;
};

// Flanks that stand almost upright, and round shoulders.
void AddHull(Shape& shape, const std::vector<Section>& sections, int segments, int rows) {
    const auto part = [&](float Section::*value) {
        std::vector<float2> points;
        for (size_t i = 0; i < sections.size(); ++i)
            points.push_back({i, sections[i].*value});
        return Line(std::move(points));
    };
    const Line z = part(&Section::z), low = part(&Section::low), high = part(&Section::high),
               half = part(&Section::half);
    const auto last = float(sections.size() - 1);
    shape.Sheet(segments, int(last) * rows, [&](float u, float v) {
        constexpr float Fullness = 2.7f;
        const float turn = -2 * Pi * u, c = std::cos(turn), s = std::sin(turn), at = v * last;
        const float out = std::pow(
            std::pow(std::abs(c), Fullness) + std::pow(std::abs(s), Fullness), -1 / Fullness);
        const float middle = (low(at) + high(at)) / 2, rise = (high(at) - low(at)) / 2;
        return float3(half(at) * s * out, middle + rise * c * out, z(at));
    });
}

void AddWheel(Shape& shape, float axle, bool near) {
    const int segments = near ? 11 : 8;
    constexpr int Spokes = 5;
    constexpr float Radius = ScooterWheel, Rim = 0.195f, Hub = 0.05f;
    const auto at = shape.Move(Shifted({0, Radius, axle}) * Turned(-90, {0, 0, 1}));
    shape.look = {palette::Rubber, 0.9f};
    shape.Lathe({{Rim, -0.045f}, {Radius - 0.025f, -0.055f}, {Radius, 0}, {Radius - 0.025f, 0.055f},
                    {Rim, 0.045f}},
        segments);
    shape.look = Metal;
    if (!near) {
        shape.Lathe({{0, -0.05f}, {Rim + 0.02f, -0.03f}}, segments);
        shape.Lathe({{Rim + 0.02f, 0.03f}, {0, 0.05f}}, segments);
        return;
    }
    // One looks between the spokes at the inside of the rim.
    shape.Lathe({{Rim, 0.045f}, {Rim, -0.045f}}, segments);
    shape.Lathe(
        {{0, -0.06f}, {Hub, -0.06f}, {Hub, -0.06f}, {Hub, 0.06f}, {Hub, 0.06f}, {0, 0.06f}}, 5);
    for (int i = 0; i < Spokes; ++i) {
        const auto turned = shape.Move(Turned(i * 360.0f / Spokes, {0, 1, 0}));
        const float3 left{-0.02f, 0.025f, 0}, right{0.02f, 0.025f, 0}, out{0, 0, Rim};
        for (const int face : {0, 180}) {
            const auto over = shape.Move(Turned(face, {0, 0, 1}));
            shape.Quad(left, left + out, right + out, right);
            shape.Quad(
                right, right + out, right + out - float3(0, 0.05f, 0), right - float3(0, 0.05f, 0));
        }
    }
}

// Follows the tyre, with a point ahead and behind.
void AddMudguard(Shape& shape, float axle, float from, float to, int pieces) {
    shape.Sheet(6, pieces, [&](float u, float v) {
        const float turn = 2 * Pi * u, along = std::lerp(from, to, v);
        const float width = 0.085f * std::sqrt(0.01f + 3.96f * v * (1 - v)),
                    x = width * std::sin(turn);
        const float radius = ScooterWheel + 0.055f + 0.02f * std::cos(turn) - 5 * x * x;
        return float3(x, ScooterWheel + radius * std::cos(along), axle + radius * std::sin(along));
    });
}

}  // namespace

void AddScooter(Shape& shape, uint32_t paint, bool near) {
    const Look painted{paint, 0.25f};
    const int segments = near ? 8 : 6;
    for (const float axle : {ScooterAxle, -ScooterAxle})
        AddWheel(shape, axle, near);

    // The engine swings with the rear wheel, on its left; the silencer is on the other side.
    shape.look = Plastic;
    shape.Limb({-0.1f, 0.33f, -0.1f}, {-0.11f, 0.28f, -0.62f}, 0.1f, 0.075f, near ? 6 : 4, 1);
    shape.Limb({0.11f, 0.3f, -0.36f}, {0.135f, 0.36f, -0.84f}, 0.045f, 0.06f, near ? 6 : 4, 1);
    for (const int side : {-1, 1}) {
        shape.Limb({side * 0.08f, ScooterWheel, ScooterAxle}, {side * 0.06f, 0.66f, 0.43f}, 0.024f,
            0.03f, near ? 4 : 3, 1);
    }

    // Flanks that rise towards the tail, and a sill under the rider's feet.
    shape.look = painted;
    AddHull(shape,
        {{-0.89f, 0.75f, 0.752f, 0.001f}, {-0.87f, 0.69f, 0.8f, 0.085f},
            {-0.55f, 0.56f, 0.81f, 0.15f}, {-0.2f, 0.38f, 0.78f, 0.18f},
            {0.01f, 0.32f, 0.72f, 0.165f}, {0.05f, 0.5f, 0.502f, 0.001f}},
        segments, 1);
    AddHull(shape,
        {{-0.1f, 0.25f, 0.38f, 0.165f}, {0.3f, 0.25f, 0.385f, 0.17f},
            {0.35f, 0.3f, 0.302f, 0.001f}},
        6, 1);

    // The shield before his legs is wide at the knees, and drawn in where the wheel turns.
    shape.Loft(
        {{0.27f, 0.13f, 0.03f, 0.29f}, {0.5f, 0.175f, 0.05f, 0.35f}, {0.73f, 0.225f, 0.085f, 0.41f},
            {0.86f, 0.19f, 0.09f, 0.395f}, {0.94f, 0.001f, 0.001f, 0.36f}},
        segments, 1);
    AddMudguard(shape, ScooterAxle, -0.95f, 1.05f, near ? 6 : 4);

    // The head turns with the handlebar and carries the lamp.
    AddHull(shape,
        {{0.24f, 0.98f, 0.982f, 0.001f}, {0.26f, 0.93f, 1.03f, 0.1f}, {0.36f, 0.89f, 1.06f, 0.16f},
            {0.46f, 0.9f, 1.01f, 0.12f}, {0.49f, 0.95f, 0.952f, 0.001f}},
        segments, 1);
    shape.look = {palette::Headlight, 0.12f};
    shape.Box(ScooterHeadlamp.place, ScooterHeadlamp.size, near ? 0.015f : 0);
    shape.look = {0x9E161C, 0.12f};
    shape.Box(ScooterTailLamp.place, ScooterTailLamp.size, 0);

    // The seat has a step for whoever sits behind.
    shape.look = Plastic;
    AddHull(shape,
        {{-0.8f, 0.82f, 0.822f, 0.001f}, {-0.77f, 0.76f, 0.87f, 0.11f},
            {-0.42f, 0.74f, 0.885f, 0.145f}, {-0.31f, 0.73f, 0.835f, 0.155f},
            {-0.06f, 0.7f, 0.825f, 0.13f}, {0.03f, 0.72f, 0.722f, 0.001f}},
        segments, 1);
    for (const int side : {-1, 1})
        shape.Limb({side * 0.1f, 1.0f, 0.34f}, {side * 0.33f, 1.02f, 0.27f}, 0.016f, 0.021f,
            near ? 5 : 3, 1);
    if (!near) return;

    shape.Box({0, 0.39f, 0.16f}, {0.27f, 0.02f, 0.38f}, 0);
    shape.Limb({0, 0.72f, -0.8f}, {0, 0.55f, -0.9f}, 0.04f, 0.02f, 4, 1);
    AddMudguard(shape, -ScooterAxle, -1.5f, -0.2f, 4);
    for (const int side : {-1, 1}) {
        shape.Limb({side * 0.2f, 1.02f, 0.32f}, {side * 0.27f, 1.18f, 0.29f}, 0.008f, 0.008f, 3, 1);
        shape.Ball({side * 0.3f, 1.2f, 0.285f}, {0.06f, 0.04f, 0.014f}, 5);
    }
    shape.look = Metal;
    shape.Box({0.19f, 0.345f, -0.6f}, {0.012f, 0.06f, 0.28f}, 0);
    shape.look = {palette::Cream, 0.6f};
    shape.Box({0, 0.57f, -0.925f}, {0.2f, 0.09f, 0.01f}, 0);
    shape.look = {palette::SignalLight, 0.2f};
    for (const int side : {-1, 1})
        shape.Box({side * 0.15f, 0.77f, 0.465f}, {0.075f, 0.04f, 0.05f}, 0);
}

void AddParkedScooter(Shape& shape, uint32_t paint, bool near) {
    const auto leaning = shape.Move(Turned(8, {0, 0, 1}));
    AddScooter(shape, paint, near);
    if (!near) return;
    shape.look = Plastic;
    shape.Limb({-0.12f, 0.3f, 0.02f}, {-0.24f, 0.04f, -0.04f}, 0.015f, 0.015f, 3, 1);
}
