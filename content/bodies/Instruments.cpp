#include "content/bodies/Instruments.h"

#include "content/shapes/Figures.h"
#include "content/shapes/Palette.h"
#include "vehicles/driving/DialHands.h"

// The round instruments, with figures that a driver can read at a glance.

namespace {

constexpr Look Marks{.colour = 0xF1EDDC, .roughness = 0.6f, .glow = 0.5f},
    Warning{.colour = 0xE0402C, .roughness = 0.6f, .glow = 0.5f};

float2 OnScale(float share, float radius) {
    const float turn = glm::radians(std::lerp(DialHands::From, DialHands::To, share));
    return float2(std::sin(turn), std::cos(turn)) * radius;
}

void AddMark(Shape& shape, float share, float from, float to, float wide) {
    DrawLine(shape, std::array{OnScale(share, from), OnScale(share, to)}, wide);
}

mat4 Facing(const DialPlace& dial) {
    return Shifted(dial.middle) * Turned(DialTilt, {1, 0, 0}) * Turned(-90, {1, 0, 0});
}

void AddFace(Shape& shape, float radius) {
    shape.look = {.colour = 0x14181D, .roughness = 0.5f, .glow = 0.1f};
    shape.Lathe({{radius, 0.004f}, {0, 0.004f}}, PiecesFor(24));
    shape.look = {.colour = 0xC9CCD0, .roughness = 0.28f, .metal = 0.6f};
    shape.Lathe(
        {{radius, 0.003f}, {radius + 0.002f, 0.010f}, {radius + 0.006f, 0.002f}}, PiecesFor(24));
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
            WriteFigures(
                shape, std::to_string(int(value)), OnScale(share, radius * 0.59f), 0.0135f);
    }
    if (scale.red >= scale.most) return;
    std::vector<float2> red;
    for (float share : Steps(4))
        red.push_back(OnScale(std::lerp(scale.red / scale.most, 1.0f, share), radius * 0.93f));
    shape.look = Warning;
    DrawLine(shape, red, 0.005f);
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
        WriteFigures(shape, letter, OnScale(share, radius * 0.66f), 0.012f);
    }
}

// A hood over the dials keeps the sun off them.
void AddHood(Shape& shape, const Look& pad, float foot) {
    constexpr float HalfWidth = 0.174f, High = 0.080f, Wall = 0.012f, Deep = 0.17f;
    constexpr float Below = 0.075f;  // from the middle of the dials
    const auto arch = [](float u, float wider) {
        const float turn = Pi * u, c = std::cos(turn), s = std::sin(turn);
        const float full = std::pow(std::pow(std::abs(c), 3.2f) + std::pow(s, 3.2f), -1 / 3.2f);
        return float2(c * full * (HalfWidth + wider), s * full * (High + wider));
    };
    const auto rim = [&](float u, float wider) {
        const float2 at = arch(std::clamp((u - 0.12f) / 0.76f, 0.0f, 1.0f), wider);
        const float down = std::max(0.12f - std::min(u, 1 - u), 0.0f) / 0.12f;
        return at - float2(0, down * Below);
    };
    constexpr float Ahead = -0.05f;
    shape.look = pad;
    shape.Sheet(
        PiecesFor(28), PiecesFor(4), [&](float u, float v) {  // from outside, sinking into the pad
            const float2 at = rim(u, Wall - 0.02f * v);
            return float3(at.x, at.y - 0.03f * v * v, std::lerp(Ahead, Ahead + Deep, v));
        });
    shape.Sheet(PiecesFor(28), PiecesFor(2), [&](float u, float v) {  // its edge
        const float2 at = rim(u, Wall * v);
        return float3(at, Ahead - 0.005f * std::sin(Pi * v));
    });
    shape.look = {.colour = 0x2B3036, .roughness = 0.8f, .glow = 0.12f};
    shape.Sheet(PiecesFor(28), 1,
        [&](float u, float v) { return float3(rim(u, 0), std::lerp(Ahead + 0.07f, Ahead, v)); });
    {
        const auto leaning = shape.Move(Turned(DialTilt, {1, 0, 0}));
        shape.Patch(Steps(PiecesFor(28)), {0, 1}, [&](float u, float v) {
            const float2 at = rim(u, 0.002f);
            return Spot{{at.x, std::lerp(-Below, at.y, v), -0.012f}, {0, 0, -1}};
        });
        // For oil, glow plugs and brakes.
        constexpr uint32_t Lamps[] = {palette::Green, palette::SignalLight, palette::Red};
        for (int i = 0; i < 3; ++i) {
            shape.look = {.colour = Lamps[i], .roughness = 0.3f, .glow = i == 0 ? 0.5f : 0.05f};
            shape.Box({(i - 1) * 0.018f, -0.045f, -0.014f}, {0.010f, 0.007f, 0.003f}, 0);
        }
    }
    shape.look = pad;
    shape.Box(
        {0, -(Below + foot) / 2, 0.035f}, {2 * (HalfWidth + Wall), foot - Below, Deep}, 0.02f);
}

}  // namespace

std::vector<DialPlace> DialsAt(float3 middle) {
    const auto at = [&](float x, float y) { return middle + float3(x, y, -0.014f); };
    return {{"HandSpeed", at(-0.092f, 0), 0.060f}, {"HandRpm", at(0.092f, 0), 0.060f},
        {"HandFuel", at(0, 0.034f), 0.026f}};
}

void AddInstruments(Shape& shape, float3 middle, float mostRpm, const Look& hood, float foot) {
    constexpr float InHundreds = 100;
    {
        const auto moved = shape.Move(Shifted(middle));
        AddHood(shape, hood, foot);
    }
    const std::vector<DialPlace> dials = DialsAt(middle);
    const float most = mostRpm / InHundreds;
    AddDial(shape, dials[0], {120, 20, 1e9f});
    AddDial(shape, dials[1], {most * DialHands::OverTheRed, most > 30 ? 10.0f : 5.0f, most});
    AddFuelDial(shape, dials[2]);
}

MeshData DialHand() {
    Shape shape("Dial hand");
    shape.look = {.colour = 0xFF6A2A, .roughness = 0.5f, .glow = 0.6f};
    shape.Box({0, 0.34f, -0.14f}, {0.09f, 0.84f, 0.03f}, 0);
    shape.look = {.colour = 0x1B1D21, .roughness = 0.5f};
    const auto facing = shape.Move(Turned(-90, {1, 0, 0}));
    shape.Lathe({{0.16f, 0.10f}, {0.13f, 0.19f}, {0, 0.2f}}, 12);
    return std::move(shape.mesh);
}

MeshRenderer& HangHand(Object& parent, const DialPlace& dial, Ref<Material> material) {
    auto& hand = parent.Add(dial.hand).Add<MeshRenderer>(
        Mesh::Named("Dial hand"), std::vector{std::move(material)});
    hand.Owner().SetLocalPosition(dial.middle);
    hand.Owner().SetLocalRotation(Euler(DialTilt, 0, dial.radius < 0.05f ? -70 : 135));
    hand.Owner().SetLocalScale(float3(dial.radius));
    return hand;
}
