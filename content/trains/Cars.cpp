#include "content/trains/Cars.h"

#include "content/trains/Track.h"
#include "engine/base/Random.h"

namespace {

constexpr float WheelRadius = 0.4f, WheelOut = Gauge / 2;
constexpr uint32_t Under = 0x2B2C2E, Grease = 0x3B3531;

void AddWheels(Shape& shape, float z) {
    for (const float side : {-1.0f, 1.0f}) {
        const auto lying = shape.Move(
            Shifted({side * WheelOut, WheelRadius, z}) * Turned(-90 * side, {0, 0, 1}));
        shape.look = {Grease, 0.6f};
        // The flange runs inside of the rail's head.
        shape.Lathe({{WheelRadius + 0.03f, -0.03f}, {WheelRadius + 0.03f, 0}, {WheelRadius, 0.01f},
                        {WheelRadius, 0.1f}, {WheelRadius - 0.08f, 0.1f}},
            16);
        shape.look = {0x55504A, 0.5f, 0.3f};
        shape.Lathe(
            {{WheelRadius - 0.08f, 0.1f}, {0.14f, 0.06f}, {0.12f, 0.13f}, {0.001f, 0.13f}}, 12);
    }
    shape.look = {Grease, 0.6f};
    shape.Box({0, WheelRadius, z}, {2 * WheelOut, 0.14f, 0.14f}, 0.04f);
}

}  // namespace

void AddBogie(Shape& shape, float z, int axles, float apart, bool near) {
    const auto moved = shape.Move(Shifted({0, 0, z}));
    const float length = apart * float(axles - 1) + 1.1f;
    shape.look = {Under, 0.7f};
    if (!near) {
        shape.Box({0, 0.45f, 0}, {2.1f, 0.75f, length}, 0);
        return;
    }
    for (int i = 0; i < axles; ++i)
        AddWheels(shape, (float(i) - float(axles - 1) / 2) * apart);
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 0.92f;
        shape.look = {Under, 0.7f};
        shape.Box({x, 0.66f, 0}, {0.14f, 0.2f, length}, 0.03f);
        for (int i = 0; i < axles; ++i) {
            const float at = (float(i) - float(axles - 1) / 2) * apart;
            shape.look = {Under, 0.7f};
            shape.Box({x, WheelRadius, at}, {0.2f, 0.3f, 0.34f}, 0.05f);
            shape.look = {0x6B6660, 0.5f};
            shape.Box({x + side * 0.11f, WheelRadius, at}, {0.04f, 0.17f, 0.17f}, 0.03f);
        }
        shape.look = {0x4A4643, 0.6f};  // the springs between them
        for (int i = 0; i + 1 < axles; ++i) {
            const float at = (float(i) - float(axles - 2) / 2) * apart;
            for (const float along : {-0.16f, 0.16f})
                shape.Box({x, 0.5f, at + along}, {0.16f, 0.28f, 0.16f}, 0.06f);
        }
    }
    shape.look = {Under, 0.7f};
    shape.Box({0, 0.72f, 0}, {1.8f, 0.2f, 0.6f}, 0.04f);
}

void AddFrame(Shape& shape, const CarFrame& frame, bool near) {
    const float half = frame.length / 2 - CouplerReach;
    shape.look = {Under, 0.7f};
    shape.Box({0, frame.floor - 0.14f, 0}, {2 * frame.halfWidth - 0.1f, 0.28f, 2 * half}, 0.03f);
    for (const float end : {-1.0f, 1.0f}) {
        AddBogie(shape, end * frame.bogies, 2, 2.1f, near);
        if (!near) continue;
        // A knuckle, which takes hold of that of the next car, and the hose for its brakes.
        shape.look = {0x4B4038, 0.6f};
        shape.Box({0, 0.78f, end * (half + 0.2f)}, {0.2f, 0.22f, CouplerReach}, 0.04f);
        shape.Box({0.05f, 0.78f, end * (half + CouplerReach - 0.02f)}, {0.3f, 0.28f, 0.16f}, 0.05f);
        shape.look = {palette::Rubber, 0.9f};
        shape.Pipe({{end * 0.45f, 0.85f, end * half}, {end * 0.45f, 0.5f, end * (half + 0.2f)},
                       {end * 0.2f, 0.45f, end * (half + CouplerReach)}},
            0.03f, 5);
    }
}

// The wall leans in a little above the eave, and the roof is a flat arch.
void AddShell(Shape& shape, const CarShell& shell, bool near) {
    const float length = shell.to - shell.from, middle = (shell.from + shell.to) / 2;
    for (size_t i = 0; i < shell.bands.size(); ++i) {
        const float low = shell.bands[i].height,
                    high = i + 1 < shell.bands.size() ? shell.bands[i + 1].height : shell.eave;
        shape.look = {shell.bands[i].colour, 0.38f};
        for (const float side : {-1.0f, 1.0f}) {
            const float x = side * shell.halfWidth;
            shape.Quad({x, low, side > 0 ? shell.from : shell.to},
                {x, high, side > 0 ? shell.from : shell.to},
                {x, high, side > 0 ? shell.to : shell.from},
                {x, low, side > 0 ? shell.to : shell.from});
        }
        for (const float end : {-1.0f, 1.0f}) {
            const float z = middle + end * length / 2, x = end * shell.halfWidth;
            shape.Quad({x, low, z}, {x, high, z}, {-x, high, z}, {-x, low, z});
        }
    }
    const int columns = near ? 12 : 5;
    const auto arch = [&](float u) {
        constexpr float Fullness = 2.5f;
        const float turn = Pi * (u - 0.5f), c = std::abs(std::cos(turn)), s = std::sin(turn);
        const float round = std::pow(
            std::pow(c, Fullness) + std::pow(std::abs(s), Fullness), -1 / Fullness);
        return float2(
            s * round * shell.halfWidth, shell.eave + (shell.top - shell.eave) * c * round);
    };
    shape.look = {shell.roof, 0.6f};
    const auto roof = [&](int pieces, float from, float to, float raised) {
        shape.Patch(Steps(pieces), {0, 1}, [&](float u, float v) {
            constexpr float Near = 0.01f;
            const float2 at = arch(u),
                         along = arch(std::min(u + Near, 1.0f)) - arch(std::max(u - Near, 0.0f));
            const float3 up = Unit(float3(-along.y, along.x, 0));
            return Spot{float3(at.x, at.y, std::lerp(from, to, v)) + up * raised, up, {u, v}};
        });
    };
    roof(columns, shell.from, shell.to, 0);
    if (near && shell.sheets > 0) {
        constexpr float Seam = 0.07f;
        shape.look = {Varied(shell.roof, -0.16f), 0.7f};
        for (float z = shell.from + shell.sheets; z < shell.to - Seam; z += shell.sheets)
            roof(columns, z, z + Seam, 0.012f);
    }
    for (const float end : {-1.0f, 1.0f}) {
        const float z = middle + end * length / 2;
        shape.look = {shell.bands.back().colour, 0.38f};
        for (int i = 0; i < columns; ++i) {
            const float2 a = arch(float(i) / float(columns)),
                         b = arch(float(i + 1) / float(columns));
            const uint32_t first = shape.Vertex({{a.x, a.y, z}, {0, 0, end}});
            shape.Vertex({{b.x, b.y, z}, {0, 0, end}});
            shape.Vertex({{0, shell.eave, z}, {0, 0, end}});
            shape.Triangle(first, first + 1, first + 2);
        }
    }
}

void AddCarWindow(Shape& shape, const CarWindow& window, bool near) {
    constexpr uint32_t Lights[] = {0xFFC27A, 0xFFD9A0, 0xFFE3B8};
    SeededRandom random(window.seed);
    const auto at = shape.Move(Shifted({window.side * window.wall, window.height, window.z}) *
                               Turned(90 * window.side, {0, 1, 0}));
    const auto pane = [&](float2 size, float out) {
        const float x = size.x / 2, y = size.y / 2;
        shape.Quad({x, -y, out}, {x, y, out}, {-x, y, out}, {-x, -y, out});
    };
    if (near) {
        shape.look = {palette::Dark, 0.5f};
        pane(window.size + float2(0.12f), 0.006f);
    }
    shape.look = {.colour = Lights[random.Int(0, 2)],
        .roughness = 0.08f,
        .glow = random.Float(0.2f, 0.35f),
        .alpha = 0};
    pane(window.size, 0.014f);
}
