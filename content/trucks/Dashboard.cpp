#include "content/trucks/TruckParts.h"

#include <algorithm>

// What lies between the windscreen and the driver's knees.

namespace {

constexpr Look Slot{.colour = 0x1A1C20, .roughness = 0.8f};

// The soft pad under the windscreen, the board below it, and the strip between them. They are
// lighter than one would paint them outside: little light comes in, and it is blue.
struct Surfaces {
    Look pad, board, strip;
};

Surfaces SurfacesOf(const TruckShape& truck) {
    const auto soft = [](uint32_t colour) { return Look{colour, 0.85f, 0, 0.035f}; };
    const Look wood{0xA8683A, 0.4f, 0, 0.03f};
    switch (truck.face) {
    case Face::Van: return {soft(0x9A9082), soft(0xC9C3B4), wood};
    case Face::Light: return {soft(0x8C857A), soft(0xC9B892), wood};
    case Face::Medium: return {soft(0x9A8065), soft(0xD0B88E), wood};
    case Face::Heavy: return {soft(0x8E7C70), soft(0xC9BFAA), wood};
    }
    return {};
}

// Where the dashboard ends before the rim of the wheel, which leans forward.
float DashboardFace(const TruckShape& truck) {
    return SteerPlace(truck).z + 0.05f + 0.22f * std::sin(glm::radians(SteerTilt(truck)));
}
float DashboardTop(const TruckShape& truck) {
    return truck.panes.front().low(0) - (truck.Tall() ? 0.02f : 0.05f);
}
// He reads the dials through the wheel, halfway between its hub and its rim.
float DialsHeight(const TruckShape& truck) {
    constexpr float FromHub = 0.13f;
    const float lean = glm::radians(SteerTilt(truck));
    const float3 way = SteerPlace(truck) + FromHub * float3(0, std::cos(lean), std::sin(lean)) -
                       truck.eyes;
    return truck.eyes.y + way.y / way.z * (DashboardFace(truck) - truck.eyes.z);
}

// Below the soft pad a board leans back, so that the driver sees what is on it.
struct Board {
    float pad;   // where that ends, along z
    float high;  // its upper edge
    float face;  // and where the lower one lies, along z
    static constexpr float Drop = 0.17f;
    static constexpr float StripBegins = 0.10f, StripEnds = 0.26f;  // shares of the way down

    explicit Board(const CabPanels& cab)
        : high(DashboardTop(cab.Truck()) - 0.045f), face(DashboardFace(cab.Truck())) {
        const float screen = cab.On(0, high, -0.05f).place.z;
        pad = face + std::min(0.28f, (screen - face) * 0.55f);
    }
    // Lays there what stands upright and faces the driver, so far below the strip.
    mat4 At(float x, float below) const {
        const float lean = glm::degrees(std::atan2(pad - face, Drop)),
                    length = std::hypot(pad - face, Drop);
        return Shifted({x, high, pad}) * Turned(lean, {1, 0, 0}) *
               Shifted({0, -StripEnds * length - below, 0});
    }
};

// It reaches from the windscreen to the driver's knees.
void AddPadAndBoard(const CabPanels& cab, const Surfaces& surfaces, Shape& shape) {
    constexpr float Round = 0.035f;  // the soft edge of the pad
    const Board board(cab);
    const float top = DashboardTop(cab.Truck());
    const float half = cab.Truck().cab.halfWidth(cab.Truck().cabFloor + 0.3f) - 0.08f;
    const auto within = [&](float x, float y, float z) {
        const float wall = cab.On(cab.AlongAt(z, y), y, -0.05f).place.x;
        return float3(std::clamp(x, -wall, wall), y, z);
    };
    shape.look = surfaces.pad;
    shape.Sheet(20, 8, [&](float u, float v) {
        constexpr float Flat = 0.4f, Rolled = 115;
        const float3 screen = cab.On(1.96f * u - 0.98f, top, -0.05f).place;
        const float edge = board.pad + Round, turn = glm::radians((v - Flat) / (1 - Flat) * Rolled);
        if (v < Flat)
            return within(screen.x, top, std::lerp(std::max(screen.z, edge), edge, v / Flat));
        return within(
            screen.x, top - Round + Round * std::cos(turn), edge - Round * std::sin(turn));
    });
    shape.look = Slot;  // warm air against the mist
    for (const float x : {-0.62f, 0.0f, 0.62f}) {
        const float z = cab.On(x, top, -0.05f).place.z - 0.06f;
        if (z > board.pad + Round)
            shape.Box({x * half, top, z}, {0.42f * half, 0.006f, 0.022f}, 0.002f);
    }
    shape.look = surfaces.board;
    shape.Sheet(16, 4, [&](float u, float v) {
        return within(half * (2 * u - 1), board.high - Board::Drop * v,
            std::lerp(board.pad + 0.012f, board.face, v) - 0.008f * std::sin(v * Pi));
    });
    shape.look = surfaces.strip;
    shape.Sheet(16, 2, [&](float u, float v) {
        const float down = std::lerp(Board::StripBegins, Board::StripEnds, v);
        return within(half * (2 * u - 1),
            board.high - Board::Drop * down + 0.004f * std::sin(v * Pi),
            std::lerp(board.pad + 0.012f, board.face, down) - 0.008f - 0.003f * std::sin(v * Pi));
    });
    shape.look = surfaces.pad;
    shape.Sheet(12, 5, [&](float u, float v) {
        return float3(std::lerp(-half, half, u),
            board.high - Board::Drop + 0.012f * std::sin(v * Pi) - 0.3f * v,
            board.face - 0.02f * std::sin(std::min(v * 4, 1.0f) * Pi) + 0.12f * v * v);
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

// A hood over the dials keeps the sun off them.
void AddInstruments(const TruckShape& truck, const Surfaces& surfaces, Shape& shape) {
    constexpr float HalfWidth = 0.174f, High = 0.080f, Wall = 0.012f, Deep = 0.17f;
    constexpr float Below = 0.075f;  // from the middle of the dials
    const float3 middle(truck.eyes.x, DialsHeight(truck), DashboardFace(truck));
    const auto moved = shape.Move(Shifted(middle));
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
    shape.look = surfaces.pad;
    shape.Sheet(28, 4, [&](float u, float v) {  // from outside, sinking into the pad
        const float2 at = rim(u, Wall - 0.02f * v);
        return float3(at.x, at.y - 0.03f * v * v, std::lerp(Ahead, Ahead + Deep, v));
    });
    shape.Sheet(28, 2, [&](float u, float v) {  // its edge
        const float2 at = rim(u, Wall * v);
        return float3(at, Ahead - 0.005f * std::sin(Pi * v));
    });
    shape.look = {.colour = 0x2B3036, .roughness = 0.8f, .glow = 0.12f};
    shape.Sheet(28, 1,
        [&](float u, float v) { return float3(rim(u, 0), std::lerp(Ahead + 0.07f, Ahead, v)); });
    {
        const auto leaning = shape.Move(Turned(DialTilt, {1, 0, 0}));
        shape.Patch(Steps(28), {0, 1}, [&](float u, float v) {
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
    shape.look = surfaces.pad;
    const float foot = std::max(middle.y - Below - DashboardTop(truck), 0.0f) + 0.07f;
    shape.Box({0, -Below - foot / 2, 0.035f}, {2 * (HalfWidth + Wall), foot, Deep}, 0.02f);
}

// Radio and heater.
void AddConsole(const Board& board, float x, Shape& shape) {
    const auto moved = shape.Move(board.At(x, 0.05f));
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
            shape.look = looks::Chrome;
            shape.Lathe({{size, 0}, {size, 0.006f}, {0, 0.006f}}, 12);
            shape.look = {.colour = 0x3A3E44, .roughness = 0.6f};
            shape.Lathe({{size * 0.8f, 0.006f}, {size * 0.7f, 0.018f}, {0, 0.018f}}, 12);
        }
    }
}

// A gunungan, as it stands at the beginning of every shadow play, on a foot of wood.
void AddOrnament(float3 at, Shape& shape) {
    const auto moved = shape.Move(Shifted(at) * Turned(-14, {0, 1, 0}));
    shape.look = {.colour = 0x8A5432, .roughness = 0.5f, .glow = 0.03f};
    shape.Box({0, 0.006f, 0}, {0.055f, 0.014f, 0.03f}, 0.004f);
    const Line width{{0, 0.027f}, {0.13f, 0.036f}, {0.3f, 0.042f}, {0.42f, 0.038f}, {0.56f, 0.025f},
        {0.7f, 0.014f}, {0.85f, 0.006f}, {1, 0}};
    constexpr float High = 0.13f;
    const auto leaf = [&](float size, float forward) {
        for (const int side : BothSidesOf) {
            shape.Patch({-1, 0, 1}, Steps(10), [&](float u, float v) {
                return Spot{{u * width(v) * size, 0.012f + High * (0.35f * (1 - size) + v * size),
                                side * (forward + 0.003f * (1 - std::abs(u)))},
                    Unit(float3(u * 0.5f, 0, side))};
            });
        }
    };
    shape.look = {.colour = palette::Gold, .roughness = 0.35f, .metal = 0.3f, .glow = 0.05f};
    leaf(1, 0);
    shape.look = {.colour = 0xA8323A, .roughness = 0.5f, .glow = 0.05f};
    leaf(0.78f, 0.002f);
    shape.look = {.colour = palette::Gold, .roughness = 0.35f, .glow = 0.05f};
    shape.Box({0, 0.05f, 0}, {0.005f, 0.065f, 0.015f}, 0);  // the tree of life
    for (const auto& [height, wide] :
        {std::pair(0.045f, 0.038f), std::pair(0.062f, 0.028f), std::pair(0.078f, 0.016f)})
        shape.Box({0, height, 0}, {wide, 0.005f, 0.014f}, 0);
}

}  // namespace

std::vector<DialPlace> DialsOf(const TruckShape& truck) {
    const float height = DialsHeight(truck), z = DashboardFace(truck) - 0.014f;
    const auto at = [&](float x) { return float3(truck.eyes.x + x, height, z); };
    return {{"HandSpeed", at(-0.092f), 0.060f}, {"HandRpm", at(0.092f), 0.060f},
        {"HandFuel", at(0) + float3(0, 0.034f, 0), 0.026f}};
}

void AddDashboard(const CabPanels& cab, Shape& shape) {
    const TruckShape& truck = cab.Truck();
    const Surfaces surfaces = SurfacesOf(truck);
    AddPadAndBoard(cab, surfaces, shape);
    AddInstruments(truck, surfaces, shape);
    AddDials(truck, shape);

    const Board board(cab);
    const float radio = truck.eyes.x - 0.54f, top = DashboardTop(truck),
                end = truck.cab.halfWidth(truck.cabFloor + 0.3f) - 0.2f;
    AddConsole(board, radio, shape);
    for (const float x : {-end, radio + 0.2f, end})
        AddVent(shape, board.At(x, 0.045f), {0.13f, 0.065f});
    AddOrnament({radio + 0.12f, top, cab.On(0, top, -0.05f).place.z - 0.11f}, shape);
}
