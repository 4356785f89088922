#include "content/bodies/Cockpit.h"

#include "content/shapes/Palette.h"

#include <algorithm>

namespace {

constexpr Look Slot{.colour = 0x1A1C20, .roughness = 0.8f},
    Chrome{.colour = 0xD8DBE0, .roughness = 0.2f, .metal = 1};
constexpr float Drop = 0.17f;                            // of the board
constexpr float BoardBegins = 0.045f;                    // below the top of the pad
constexpr float StripBegins = 0.10f, StripEnds = 0.26f;  // shares of the way down

}  // namespace

mat4 Cockpit::At(float x, float below) const {
    const float lean = glm::degrees(std::atan2(pad - face, Drop)),
                length = std::hypot(pad - face, Drop);
    return Shifted({x, top - BoardBegins, pad}) * Turned(lean, {1, 0, 0}) *
           Shifted({0, -StripEnds * length - below, 0});
}

void Cockpit::Draw(Shape& shape, const Looks& looks) const {
    constexpr float Round = 0.035f;  // the soft edge of the pad
    const float high = top - BoardBegins;
    const auto within = [&](float x, float y, float z) {
        const float most = wall(y, z);
        return float3(std::clamp(x, -most, most), y, z);
    };
    shape.look = looks.pad;
    shape.Sheet(PiecesFor(20), PiecesFor(8), [&](float u, float v) {
        constexpr float Flat = 0.4f, Rolled = 115;
        const float3 behind = screen(u);
        const float edge = pad + Round, turn = glm::radians((v - Flat) / (1 - Flat) * Rolled);
        if (v < Flat)
            return within(behind.x, top, std::lerp(std::max(behind.z, edge), edge, v / Flat));
        return within(
            behind.x, top - Round + Round * std::cos(turn), edge - Round * std::sin(turn));
    });
    shape.look = Slot;  // warm air against the mist
    for (const float x : {-0.62f, 0.0f, 0.62f}) {
        const float z = screen((x + 1) / 2).z - 0.06f;
        if (z > pad + Round) shape.Box({x * half, top, z}, {0.42f * half, 0.006f, 0.022f}, 0.002f);
    }
    shape.look = looks.board;
    shape.Sheet(PiecesFor(16), PiecesFor(4), [&](float u, float v) {
        return within(half * (2 * u - 1), high - Drop * v,
            std::lerp(pad + 0.012f, face, v) - 0.008f * std::sin(v * Pi));
    });
    shape.look = looks.strip;
    shape.Sheet(PiecesFor(16), PiecesFor(2), [&](float u, float v) {
        const float down = std::lerp(StripBegins, StripEnds, v);
        return within(half * (2 * u - 1), high - Drop * down + 0.004f * std::sin(v * Pi),
            std::lerp(pad + 0.012f, face, down) - 0.008f - 0.003f * std::sin(v * Pi));
    });
    shape.look = looks.pad;
    shape.Sheet(PiecesFor(12), PiecesFor(5), [&](float u, float v) {
        return float3(std::lerp(-half, half, u), high - Drop + 0.012f * std::sin(v * Pi) - 0.3f * v,
            face - 0.02f * std::sin(std::min(v * 4, 1.0f) * Pi) + 0.12f * v * v);
    });
}

// A frame with blades in it.
void AddVent(Shape& shape, const mat4& place, float2 size) {
    constexpr int Blades = 4;
    constexpr float3 at{0, 0, -0.01f};
    const auto moved = shape.Move(place);
    shape.look = {.colour = 0x9A948A, .roughness = 0.5f};
    shape.Box(at, {size.x, size.y, 0.02f}, 0.006f);
    shape.look = Slot;
    shape.Box(at - float3(0, 0, 0.003f), {size.x - 0.016f, size.y - 0.016f, 0.018f}, 0);
    shape.look = {.colour = 0x555C64, .roughness = 0.6f};
    for (int i = 0; i < Blades; ++i) {
        const float y = (size.y - 0.016f) * ((i + 0.5f) / Blades - 0.5f);
        const auto turned = shape.Move(
            Shifted(at + float3(0, y, -0.012f)) * Turned(-35, {1, 0, 0}));
        shape.Box({0, 0, 0}, {size.x - 0.018f, 0.003f, 0.014f}, 0);
    }
}

// Radio and heater.
void AddRadio(Shape& shape, const mat4& place) {
    const auto moved = shape.Move(place);
    shape.look = {.colour = 0x23272C, .roughness = 0.4f};
    shape.Box({0, 0.012f, -0.006f}, {0.21f, 0.062f, 0.024f}, 0.006f);
    shape.look = {.colour = 0x7FE3C0, .roughness = 0.4f, .glow = 0.5f};
    shape.Box({0, 0.02f, -0.019f}, {0.1f, 0.026f, 0.004f}, 0);
    shape.look = {.colour = 0x9DA2A8, .roughness = 0.5f};
    for (int i = 0; i < 5; ++i)
        shape.Box({(i - 2) * 0.021f, -0.008f, -0.019f}, {0.016f, 0.009f, 0.004f}, 0);
    for (const float at : {-0.08f, 0.0f, 0.08f}) {
        const bool heats = at == 0;
        for (const float y : {-0.055f, 0.012f}) {
            if (heats && y > 0) continue;
            const auto knob = shape.Move(
                Shifted({at, y, y > 0 ? -0.016f : -0.006f}) * Turned(-90, {1, 0, 0}));
            const float size = y > 0 ? 0.014f : 0.02f;
            shape.look = Chrome;
            shape.Lathe({{size, 0}, {size, 0.006f}, {0, 0.006f}}, PiecesFor(12));
            shape.look = {.colour = 0x3A3E44, .roughness = 0.6f};
            shape.Lathe({{size * 0.8f, 0.006f}, {size * 0.7f, 0.018f}, {0, 0.018f}}, PiecesFor(12));
        }
    }
}

MeshData SteeringWheel(std::string name) {
    constexpr float Radius = 0.205f, Thick = 0.0135f;
    Shape shape(std::move(name));
    const auto moved = shape.Move(Turned(-90, {1, 0, 0}));  // what lies up now faces the driver
    std::vector<float2> round;
    for (const float share : Steps(PiecesFor(10)))
        round.push_back(float2(Radius, 0) +
                        Thick * float2(-std::cos(share * 2 * Pi), std::sin(share * 2 * Pi)));
    shape.look = {.colour = 0x5E4A3D, .roughness = 0.5f, .glow = 0.02f};  // leather
    shape.Lathe(round, PiecesFor(40));
    shape.look = {.colour = 0xA39C90, .roughness = 0.5f, .metal = 0.2f};
    for (const float spoke : {90.0f, 180.0f, 270.0f}) {
        const auto turned = shape.Move(Turned(spoke, {0, 1, 0}));
        shape.Box({0, -0.008f, 0.125f}, {0.036f, 0.008f, 0.15f}, 0.003f);
    }
    shape.look = {.colour = 0x6B5646, .roughness = 0.7f, .glow = 0.02f};
    shape.Lathe({{0.058f, -0.02f}, {0.064f, 0}, {0.058f, 0.012f}, {0.03f, 0.018f}, {0, 0.019f}},
        PiecesFor(20));
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 0.4f};
    shape.Lathe({{0.026f, 0.017f}, {0.024f, 0.022f}, {0.020f, 0.020f}}, PiecesFor(20));
    return std::move(shape.mesh);
}
