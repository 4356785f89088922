#include "content/trucks/TruckParts.h"

namespace {

constexpr Look Lining{.colour = 0xB0A796, .roughness = 0.85f, .glow = 0.03f},
    Floor{.colour = 0x3A3936, .roughness = 0.9f}, Plastic{.colour = 0x2E3136, .roughness = 0.75f};

struct Fabrics {
    uint32_t seats, piping, fringe;
};

Fabrics FabricsOf(const TruckShape& truck) {
    switch (truck.face) {
    case Face::Van: return {0x4F6478, 0xC9CCD0, 0x3A949E};
    case Face::Light: return {0x6B4A36, 0xC9A468, 0x2A8A72};
    case Face::Medium: return {0x6B4A36, 0xC9A468, 0xC8323A};
    case Face::Heavy: return {0x7A2F2C, 0xE0A83A, 0x2A5590};
    }
    return {};
}

void AddSeat(Shape& shape, const Fabrics& fabrics, float3 at, float width) {
    const Look cloth{.colour = fabrics.seats, .roughness = 0.9f};
    const auto moved = shape.Move(Shifted(at));
    shape.look = cloth;
    shape.Box({0, 0, 0}, {width, 0.15f, 0.5f}, 0.05f);
    const auto leaning = shape.Move(Shifted({0, 0.04f, -0.22f}) * Turned(-10, {1, 0, 0}));
    shape.Box({0, 0.34f, 0}, {width, 0.66f, 0.13f}, 0.05f);
    shape.look = {.colour = fabrics.piping, .roughness = 0.9f};
    for (const int side : BothSidesOf)
        shape.Box({side * (width / 2 - 0.05f), 0.36f, 0.055f}, {0.05f, 0.5f, 0.04f}, 0.015f);
    shape.look = cloth;
    if (width < 0.6f) shape.Box({0, 0.76f, 0.01f}, {0.27f, 0.17f, 0.1f}, 0.04f);
}

// Scallops with a golden hem hang along the windscreen, as in any truck that its driver loves.
void AddFringe(const CabPanels& cab, uint32_t colour, Shape& shape) {
    constexpr int Scallops = 17;
    const int points = PiecesFor(6);
    const CabPane& screen = cab.Truck().panes.front();
    const float high = screen.high(0) + 0.01f, deep = 0.052f;
    const auto hang = [&](float from, float to, float lift) {
        shape.Patch(Steps(Scallops * points), {0, 1}, [&](float u, float v) {
            const float round = std::abs(std::sin(u * Scallops * Pi));
            const float down = std::lerp(from, to, v) * (0.62f + 0.38f * std::sqrt(round));
            Spot spot = cab.On(std::lerp(screen.from, screen.to, u), high - deep * down, lift);
            spot.normal = -spot.normal;
            return spot;
        });
    };
    shape.look = {.colour = colour, .roughness = 0.9f, .glow = 0.03f};
    hang(0, 0.85f, -0.05f);
    shape.look = {.colour = palette::Gold, .roughness = 0.7f, .glow = 0.05f};
    hang(0.85f, 1, -0.05f);
}

// Folded up against the sky of the cab, with a seam round each.
void AddVisors(const CabPanels& cab, Shape& shape) {
    const float low = cab.Truck().panes.front().high(0) + 0.03f, high = low + 0.115f;
    const auto lay = [&](float2 along, float2 heights, float lift) {
        for (const int side : BothSidesOf) {
            shape.Patch(Steps(PiecesFor(8)), Steps(PiecesFor(3)), [&](float u, float v) {
                Spot spot = cab.On(side * std::lerp(along.x, along.y, u),
                    std::lerp(heights.x, heights.y, v), -lift - 0.008f * std::sin(Pi * v));
                spot.normal = -spot.normal;
                return spot;
            });
        }
    };
    shape.look = {.colour = 0x7C7264, .roughness = 0.9f, .glow = 0.02f};
    lay({0.10f, 0.74f}, {low, high}, 0.058f);
    shape.look = {.colour = 0xC4BAA6, .roughness = 0.85f, .glow = 0.03f};
    lay({0.11f, 0.73f}, {low + 0.008f, high - 0.008f}, 0.063f);
}

}  // namespace

float SteerTilt(const TruckShape& truck) {
    return truck.face == Face::Van ? 32 : truck.face == Face::Light ? 50 : 58;
}

float3 SteerPlace(const TruckShape& truck) {
    return truck.eyes + float3(0, -0.40f, 0.47f);
}

void AddCabin(const CabPanels& cab, TruckParts& parts) {
    Shape& cabin = parts.cabin;
    const TruckShape& truck = cab.Truck();
    const float3 steer = SteerPlace(truck);
    const float half = truck.cab.halfWidth(truck.cabFloor + 0.3f) - 0.06f;
    const float belt = truck.panes.front().low(0), back = truck.cab.tail(belt) + 0.05f;
    const Fabrics fabrics = FabricsOf(truck);
    parts.lining.look = Lining;
    cab.AddLining(parts.lining);

    cabin.look = Floor;
    const float front = truck.cab.nose(truck.cabFloor) - truck.cab.noseDepth;
    cabin.Box({0, truck.cabFloor, (front + back) / 2}, {2 * half, 0.05f, front - back}, 0);
    if (truck.face != Face::Van) {  // the engine is under there
        cabin.look = Plastic;
        cabin.Box({0, truck.cabFloor + 0.13f, (steer.z + back) / 2 - 0.05f},
            {0.42f, 0.26f, steer.z - back}, 0.05f);
    }

    const float seat = truck.eyes.y - 0.80f;
    AddSeat(cabin, fabrics, {truck.eyes.x, seat, truck.eyes.z - 0.02f}, 0.5f);
    const float bench = half + truck.eyes.x - 0.34f;
    AddSeat(cabin, fabrics, {-half + bench / 2, seat, truck.eyes.z - 0.04f}, bench);

    AddDashboard(cab, cabin);
    AddFringe(cab, fabrics.fringe, cabin);
    AddVisors(cab, cabin);

    cabin.look = Plastic;
    const float lean = glm::radians(SteerTilt(truck));
    cabin.Pipe({steer, steer + 0.34f * float3(0, -std::sin(lean), std::cos(lean))}, 0.032f, 8);
    const float3 lever(truck.eyes.x - 0.33f, truck.cabFloor + 0.2f, steer.z - 0.02f);
    cabin.Pipe({lever, lever + float3(0.01f, 0.34f, -0.08f)}, 0.010f, 6);
    cabin.look = {.colour = 0x8A4A2E, .roughness = 0.3f, .glow = 0.02f};
    cabin.Ball(lever + float3(0.01f, 0.36f, -0.085f), float3(0.025f), 12);
    cabin.look = looks::Black;
    for (const float x : {-0.13f, 0.02f, 0.14f})
        cabin.Box({truck.eyes.x + x, truck.cabFloor + 0.14f, steer.z + 0.2f}, {0.07f, 0.1f, 0.03f},
            0.008f);
}
