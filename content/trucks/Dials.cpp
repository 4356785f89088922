#include "content/trucks/TruckParts.h"
#include "vehicles/driving/DialHands.h"

#include <span>

// The round instruments, with figures that a driver can read at a glance.

namespace {

constexpr Look Marks{.colour = 0xF1EDDC, .roughness = 0.6f, .glow = 0.5f},
    Warning{.colour = 0xE0402C, .roughness = 0.6f, .glow = 0.5f};

// Each figure is one stroke of the pen, in a field one wide and 1.5 high.
std::span<const float2> StrokeOf(char figure) {
    static constexpr float2 Zero[] = {{0.5f, 1.5f}, {0.87f, 1.32f}, {1, 0.75f}, {0.87f, 0.18f},
        {0.5f, 0}, {0.13f, 0.18f}, {0, 0.75f}, {0.13f, 1.32f}, {0.5f, 1.5f}},
                            One[] = {{0.2f, 1.15f}, {0.6f, 1.5f}, {0.6f, 0}},
                            Two[] = {{0.03f, 1.15f}, {0.2f, 1.42f}, {0.5f, 1.5f}, {0.85f, 1.4f},
                                {0.95f, 1.08f}, {0.75f, 0.7f}, {0, 0}, {1, 0}},
                            Three[] = {{0.05f, 1.35f}, {0.5f, 1.5f}, {0.9f, 1.3f}, {0.88f, 0.98f},
                                {0.42f, 0.8f}, {0.92f, 0.6f}, {0.95f, 0.2f}, {0.5f, 0},
                                {0.03f, 0.16f}},
                            Four[] = {{0.72f, 0}, {0.72f, 1.5f}, {0, 0.42f}, {1, 0.42f}},
                            Five[] = {{0.92f, 1.5f}, {0.18f, 1.5f}, {0.1f, 0.84f}, {0.55f, 0.95f},
                                {0.95f, 0.7f}, {0.95f, 0.25f}, {0.5f, 0}, {0.03f, 0.15f}},
                            Six[] = {{0.82f, 1.5f}, {0.3f, 1.1f}, {0.02f, 0.5f}, {0.16f, 0.1f},
                                {0.5f, 0}, {0.86f, 0.1f}, {1, 0.46f}, {0.82f, 0.8f}, {0.5f, 0.9f},
                                {0.08f, 0.66f}},
                            Eight[] = {{0.5f, 0.8f}, {0.12f, 1}, {0.15f, 1.35f}, {0.5f, 1.5f},
                                {0.85f, 1.35f}, {0.88f, 1}, {0.5f, 0.8f}, {0.03f, 0.5f},
                                {0.06f, 0.13f}, {0.5f, 0}, {0.94f, 0.13f}, {0.97f, 0.5f},
                                {0.5f, 0.8f}},
                            Empty[] = {{0.95f, 0}, {0.1f, 0}, {0.1f, 0.78f}, {0.8f, 0.78f},
                                {0.1f, 0.78f}, {0.1f, 1.5f}, {0.95f, 1.5f}},
                            Full[] = {{0.1f, 0}, {0.1f, 0.78f}, {0.8f, 0.78f}, {0.1f, 0.78f},
                                {0.1f, 1.5f}, {0.95f, 1.5f}};
    switch (figure) {
    case '0': return Zero;
    case '1': return One;
    case '2': return Two;
    case '3': return Three;
    case '4': return Four;
    case '5': return Five;
    case '6': return Six;
    case '8': return Eight;
    case 'E': return Empty;
    case 'F': return Full;
    default: return {};
    }
}

// A line of even width on the face of a dial, whose y axis points out of it.
void Draw(Shape& shape, std::span<const float2> points, float wide) {
    constexpr float Lift = 0.006f;
    uint32_t left = 0, right = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const float2 along = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0],
                     aside = float2(-along.y, along.x) * (wide / 2 / glm::length(along + 1e-6f));
        const auto vertex = [&](float2 place) {
            return shape.Vertex({{place.x, Lift, place.y}, {0, 1, 0}});
        };
        const uint32_t newLeft = vertex(points[i] + aside), newRight = vertex(points[i] - aside);
        if (i > 0) shape.Face(left, newLeft, newRight, right);
        left = newLeft, right = newRight;
    }
}

void Write(Shape& shape, std::string_view text, float2 middle, float high) {
    constexpr float Apart = 1.42f;
    const float size = high / 1.5f;
    float2 corner = middle - float2(Apart * (text.size() - 1.0f) + 1, 1.5f) * (size / 2);
    for (char figure : text) {
        std::vector<float2> points;
        for (float2 point : StrokeOf(figure))
            points.push_back(corner + point * size);
        Draw(shape, points, high * 0.17f);
        corner.x += Apart * size;
    }
}

float2 OnScale(float share, float radius) {
    const float turn = glm::radians(std::lerp(DialHands::From, DialHands::To, share));
    return float2(std::sin(turn), std::cos(turn)) * radius;
}

void AddMark(Shape& shape, float share, float from, float to, float wide) {
    Draw(shape, std::array{OnScale(share, from), OnScale(share, to)}, wide);
}

mat4 Facing(const DialPlace& dial) {
    return Shifted(dial.middle) * Turned(DialTilt, {1, 0, 0}) * Turned(-90, {1, 0, 0});
}

void AddFace(Shape& shape, float radius) {
    shape.look = {.colour = 0x14181D, .roughness = 0.5f, .glow = 0.1f};
    shape.Lathe({{radius, 0.004f}, {0, 0.004f}}, 24);
    shape.look = {.colour = 0xC9CCD0, .roughness = 0.28f, .metal = 0.6f};
    shape.Lathe({{radius, 0.003f}, {radius + 0.002f, 0.010f}, {radius + 0.006f, 0.002f}}, 24);
}

// Up to `most`, with a figure at every step and a short mark between two of them.
struct Scale {
    float most, step, red;
};

void AddDial(Shape& shape, const DialPlace& dial, const Scale& scale) {
    const auto moved = shape.Move(Facing(dial));
    const float radius = dial.radius;
    AddFace(shape, radius);
    for (int mark = 0; mark * scale.step / 2 <= scale.most; ++mark) {
        const float value = mark * scale.step / 2, share = value / scale.most;
        const bool isStep = mark % 2 == 0;
        shape.look = value >= scale.red ? Warning : Marks;
        AddMark(shape, share, radius * (isStep ? 0.80f : 0.87f), radius * 0.96f,
            isStep ? 0.0030f : 0.0018f);
        if (isStep)
            Write(shape, std::to_string(int(value)), OnScale(share, radius * 0.59f), 0.0135f);
    }
    if (scale.red >= scale.most) return;
    std::vector<float2> red;
    for (float share : Steps(4))
        red.push_back(OnScale(std::lerp(scale.red / scale.most, 1.0f, share), radius * 0.93f));
    shape.look = Warning;
    Draw(shape, red, 0.005f);
}

void AddFuelDial(Shape& shape, const DialPlace& dial) {
    const auto moved = shape.Move(Facing(dial));
    const float radius = dial.radius;
    AddFace(shape, radius);
    shape.look = Marks;
    for (const float share : {0.25f, 0.5f, 0.75f})
        AddMark(shape, share, radius * 0.66f, radius * 0.94f, 0.0024f);
    for (const auto& [letter, share] : {std::pair("E", 0.0f), std::pair("F", 1.0f)}) {
        shape.look = share == 0 ? Warning : Marks;
        Write(shape, letter, OnScale(share, radius * 0.66f), 0.012f);
    }
}

}  // namespace

void AddDials(const TruckShape& truck, Shape& shape) {
    constexpr float InHundreds = 100;
    const std::vector<DialPlace> dials = DialsOf(truck);
    const float mostRpm = truck.figures.mostRpm / InHundreds;
    AddDial(shape, dials[0], {120, 20, 1e9f});
    AddDial(
        shape, dials[1], {mostRpm * DialHands::OverTheRed, mostRpm > 30 ? 10.0f : 5.0f, mostRpm});
    AddFuelDial(shape, dials[2]);
}
