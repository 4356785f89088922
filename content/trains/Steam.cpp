#include "content/trains/CabDesk.h"
#include "content/trains/Cars.h"
#include "content/trains/SteamRods.h"
#include "content/trains/Track.h"
#include "content/trains/Trains.h"
#include "engine/drawing/MeshRenderer.h"

// An old tank locomotive: water in long tanks beside the boiler, coal behind the cab, red wheels.

namespace {

constexpr uint32_t Black = 0x25272A, Green = 0x1F5A49, Red = 0xA8322A, Gold = palette::Gold,
                   Brass = 0xC99A3C;
constexpr float Board = 1.3f, Axis = 2.22f, Boiler = 0.7f;
constexpr float Driver = 0.58f, Small = 0.38f, Apart = 1.45f;  // wheels, and between their axles
constexpr float RodX = 0.86f;
constexpr float CabFrom = -3.35f, CabTo = -1.7f, CabHalf = 1.3f, Sill = 2.44f, Eave = 3.25f;
constexpr SteamRods::Figures Rods{
    .radius = Driver, .crank = 0.24f, .rod = 2.05f, .axleHeight = Driver, .pistonZ = 2.9f};

void AddWheel(Shape& shape, float side, float radius, int spokes) {
    const auto lying = shape.Move(
        Shifted({side * Gauge / 2, 0, 0}) * Turned(-90 * side, {0, 0, 1}));
    shape.look = {0x6E6A64, 0.4f, 0.5f};
    shape.Lathe({{radius + 0.03f, -0.03f}, {radius + 0.03f, 0}, {radius, 0.01f}, {radius, 0.11f},
                    {radius - 0.07f, 0.11f}},
        22);
    shape.look = {Red, 0.45f};
    shape.Lathe({{radius - 0.07f, 0.11f}, {radius - 0.1f, 0.1f}, {radius - 0.1f, 0}}, 22);
    shape.Lathe({{0.13f, 0}, {0.13f, 0.13f}, {0.001f, 0.13f}}, 12);
    for (int i = 0; i < spokes; ++i) {
        const auto at = shape.Move(Turned(360 * float(i) / float(spokes), {0, 1, 0}));
        shape.Box({0, 0.05f, radius / 2}, {0.05f, 0.05f, radius - 0.14f}, 0.01f);
    }
}

void AddBarrel(Shape& shape, float from, float to, float radius, int segments) {
    const auto lying = shape.Move(Shifted({0, Axis, from}) * Turned(90, {1, 0, 0}));
    shape.Lathe({{radius, 0}, {radius, to - from}}, segments);
}

void AddDome(Shape& shape, float z, float radius, float height) {
    const auto at = shape.Move(Shifted({0, Axis + Boiler - 0.06f, z}));
    shape.Lathe({{radius + 0.07f, 0}, {radius, 0.07f}, {radius, height - radius * 0.5f},
                    {radius * 0.72f, height - radius * 0.14f}, {0.001f, height}},
        16);
}

void AddBoiler(Shape& shape, bool near) {
    const int segments = near ? 24 : 10;
    shape.look = {Black, 0.35f};
    AddBarrel(shape, -1.7f, 2.75f, Boiler, segments);
    shape.look = {0x1B1C1D, 0.75f};
    AddBarrel(shape, 2.75f, 3.75f, Boiler + 0.03f, segments);
    {
        const auto door = shape.Move(Shifted({0, Axis, 3.75f}) * Turned(90, {1, 0, 0}));
        shape.Lathe(
            {{Boiler + 0.03f, 0}, {Boiler * 0.8f, 0.02f}, {Boiler * 0.74f, 0.09f}, {0.001f, 0.16f}},
            segments);
        shape.look = {Brass, 0.3f, 0.9f};
        shape.Lathe({{0.09f, 0.14f}, {0.07f, 0.22f}, {0.001f, 0.23f}}, 10);
    }
    {
        const auto chimney = shape.Move(Shifted({0, Axis + Boiler - 0.05f, 3.25f}));
        shape.look = {0x1B1C1D, 0.7f};
        shape.Lathe({{0.3f, 0}, {0.19f, 0.1f}, {0.21f, 0.72f}}, 16);
        shape.look = {Brass, 0.3f, 0.9f};
        shape.Lathe(
            {{0.21f, 0.72f}, {0.27f, 0.78f}, {0.26f, 0.86f}, {0.17f, 0.86f}, {0.16f, 0.4f}}, 16);
    }
    shape.look = {Brass, 0.28f, 0.85f};
    AddDome(shape, 1.5f, 0.33f, 0.72f);
    shape.look = {Black, 0.4f};
    AddDome(shape, 0.3f, 0.28f, 0.5f);
    if (!near) return;
    shape.look = {Brass, 0.3f, 0.9f};
    for (const float z : {-0.6f, 0.9f, 2.1f, 2.75f})
        AddBarrel(shape, z, z + 0.05f, Boiler + 0.012f, segments);
}

void AddTanksAndCab(Shape& shape, bool near) {
    const float bevel = near ? 0.05f : 0;
    const auto lined = [&](float3 centre, float3 size) {
        shape.look = {Green, 0.32f};
        shape.Box(centre, size, bevel);
        if (!near) return;
        shape.look = {Gold, 0.35f};
        const float x = centre.x + std::copysign(size.x / 2 + 0.003f, centre.x);
        for (const float end : {-1.0f, 1.0f}) {
            shape.Box({x, centre.y + end * (size.y / 2 - 0.1f), centre.z},
                {0.01f, 0.025f, size.z - 0.2f}, 0);
            shape.Box({x, centre.y, centre.z + end * (size.z / 2 - 0.1f)},
                {0.01f, size.y - 0.2f, 0.025f}, 0);
        }
    };
    constexpr float Half = CabHalf;
    for (const float side : {-1.0f, 1.0f}) {
        lined({side * 1.02f, 1.85f, 0.55f}, {0.54f, 1.05f, 4.4f});
        lined(
            {side * (Half - 0.04f), 1.88f, (CabFrom + CabTo) / 2}, {0.08f, 1.12f, CabTo - CabFrom});
        shape.look = {Green, 0.32f};
        for (const float z : {CabFrom + 0.07f, CabTo - 0.07f})
            shape.Box({side * (Half - 0.04f), 2.84f, z}, {0.08f, 0.85f, 0.14f}, 0.02f);
        lined({side * 0.65f, 1.95f, -4.0f}, {1.3f, 1.25f, 1.2f});
    }
    shape.look = {Green, 0.32f};
    shape.Box({0, 1.88f, CabTo - 0.04f}, {2 * Half - 0.1f, 1.12f, 0.07f}, 0);
    for (const float x : {-1.18f, 0.0f, 1.18f}) {
        if (!near) shape.Box({x, 2.84f, CabTo - 0.04f}, {x == 0 ? 1 : 0.22f, 0.85f, 0.07f}, 0);
    }
    AddShell(shape,
        {.from = CabFrom - 0.3f,
            .to = CabTo + 0.25f,
            .halfWidth = Half + 0.06f,
            .eave = Eave,
            .top = 3.56f,
            .bands = {{Eave - 0.06f, Black}},
            .roof = Black},
        near);
    shape.look = {0x1C1B1B, 0.85f};  // coal
    shape.Box({0, 2.6f, -4.0f}, {2.3f, 0.25f, 1.0f}, 0.12f);
}

// ---- Where the driver stands ----

// A window with round corners in the wall before him, on either side of the boiler.
struct FrontWindow {
    static constexpr float2 Middle{0.86f, 2.82f}, Half{0.34f, 0.345f};

    // Of the wall's edge and the window's, in the same direction from its middle.
    std::vector<std::pair<float2, float2>> edges;

    explicit FrontWindow(float side) {
        constexpr int EachEdge = 12;
        const float2 low(0, Sill - 0.01f), high(CabHalf - 0.05f, Eave);
        const std::array corners{low, float2(low.x, high.y), high, float2(high.x, low.y), low};
        for (size_t i = 0; i + 1 < corners.size(); ++i) {
            for (int step = 0; step < EachEdge; ++step) {
                const float2 wall = glm::mix(
                    corners[i], corners[i + 1], float(step) / float(EachEdge));
                const float2 out = (wall - Middle) / Half, square = out * out;
                const float reach = std::pow(glm::dot(square, square), 0.25f);
                Add(side, wall, Middle + out / reach * Half);
            }
        }
        edges.push_back(edges.front());
    }

    void Add(float side, float2 wall, float2 window) {
        edges.push_back({{side * wall.x, wall.y}, {side * window.x, window.y}});
    }
};

void AddFrontWall(Shape& shape, float side) {
    constexpr uint32_t Lining = 0xB9B08F;
    constexpr float Outside = CabTo - 0.005f, Inside = CabTo - 0.08f;
    const FrontWindow window(side);
    const auto face = [&](float3 a, float3 b, float3 c, float3 d, bool flip) {
        flip ? shape.Quad(d, c, b, a) : shape.Quad(a, b, c, d);
    };
    for (size_t i = 0; i + 1 < window.edges.size(); ++i) {
        const auto& [wall, edge] = window.edges[i];
        const auto& [nextWall, nextEdge] = window.edges[i + 1];
        shape.look = {Green, 0.32f};
        face({wall, Outside}, {edge, Outside}, {nextEdge, Outside}, {nextWall, Outside}, side < 0);
        shape.look = {Lining, 0.75f, 0, 0.02f};
        face({wall, Inside}, {nextWall, Inside}, {nextEdge, Inside}, {edge, Inside}, side < 0);
        face({edge, Outside}, {edge, Inside}, {nextEdge, Inside}, {nextEdge, Outside}, side < 0);
    }
    // A frame of brass, whose two halves lean away from its ridge.
    constexpr float Ridge = 0.014f, Width = 0.034f, High = 0.014f;
    shape.look = {Brass, 0.35f, 0.8f};
    for (const float out : {-1.0f, 1.0f}) {
        const float z = out > 0 ? Outside : Inside;
        const auto at = [&](size_t i, float wider, float higher) {
            const float2 edge = window.edges[i].second,
                         away = edge - FrontWindow::Middle * float2(side, 1);
            return float3(edge + glm::normalize(away) * wider, z + out * higher);
        };
        for (size_t i = 0; i + 1 < window.edges.size(); ++i) {
            const bool flip = out * side > 0;
            face(at(i, Ridge, High), at(i, 0, 0), at(i + 1, 0, 0), at(i + 1, Ridge, High), !flip);
            face(at(i, Width, 0), at(i, Ridge, High), at(i + 1, Ridge, High), at(i + 1, Width, 0),
                !flip);
        }
    }
}

// How fast and how strong, above; air for the brakes and steam, below.
constexpr std::array<float2, 4> Dials{
    float2(0.37f, 3.07f), float2(0.17f, 3.07f), float2(0.37f, 2.87f), float2(0.17f, 2.87f)};
constexpr float DialsZ = CabTo - 0.09f;

// The end of the boiler, with the door of the fire, taps and pipes.
void AddFireBox(Shape& shape) {
    constexpr float End = CabTo - 0.38f, Radius = 0.54f;
    {
        const auto lying = shape.Move(Shifted({0, Axis, CabTo}) * Turned(-90, {1, 0, 0}));
        shape.look = {Black, 0.45f};
        shape.Lathe({{Radius, 0}, {Radius, 0.33f}, {Radius - 0.05f, 0.38f}, {0.001f, 0.38f}}, 28);
        shape.look = {Brass, 0.3f, 0.9f};
        shape.Lathe({{Radius + 0.012f, 0.2f}, {Radius + 0.012f, 0.25f}}, 28);
        shape.look = {0x6E6A64, 0.4f, 0.6f};
        for (int i = 0; i < 16; ++i) {
            const float turn = 2 * Pi * float(i) / 16;
            shape.Ball({0.45f * std::cos(turn), 0.385f, 0.45f * std::sin(turn)}, float3(0.016f), 6);
        }
    }
    shape.look = {Black, 0.5f};
    shape.Box({0, 1.65f, CabTo - 0.2f}, {1.0f, 0.75f, 0.36f}, 0.06f);
    shape.look = {0x3A3735, 0.5f, 0.3f};
    shape.Box({0, 1.85f, End - 0.02f}, {0.42f, 0.3f, 0.04f}, 0.015f);
    shape.look = {0xE0632A, 0.6f, 0, 0.8f};  // the fire shows round its door
    shape.Box({0, 1.69f, End - 0.025f}, {0.36f, 0.02f, 0.03f}, 0);
    shape.look = {0xB87344, 0.3f, 0.85f};  // copper, from the boiler to the dials
    for (const float2 dial : Dials) {
        shape.Pipe({{dial.x, dial.y - 0.06f, CabTo - 0.085f}, {dial.x, 2.7f, CabTo - 0.09f},
                       {dial.x * 0.8f, 2.6f, CabTo - 0.12f}},
            0.009f, 5);
    }
    shape.look = {Red, 0.45f};  // wheels of the taps
    for (const float x : {-0.2f, 0.0f, 0.2f}) {
        const auto at = shape.Move(Shifted({x, 2.52f, End - 0.05f}) * Turned(-90, {1, 0, 0}));
        shape.Lathe({{0.05f, 0}, {0.055f, 0.01f}, {0.05f, 0.02f}, {0.035f, 0.01f}, {0.05f, 0}}, 12);
        shape.Box({0, 0.01f, 0}, {0.09f, 0.008f, 0.012f}, 0);
        shape.Box({0, 0, 0}, {0.015f, 0.1f, 0.015f}, 0);
    }
}

void AddDriversPlace(Shape& shape) {
    constexpr uint32_t Wood = 0xA9784C;
    constexpr float Middle = (CabFrom + CabTo) / 2, Length = CabTo - CabFrom;
    for (const float side : {-1.0f, 1.0f}) {
        AddFrontWall(shape, side);
        const float x = side * (CabHalf - 0.09f);
        shape.look = {0x7F8C74, 0.75f, 0, 0.02f};
        shape.Box({x, 1.88f, Middle}, {0.02f, 1.1f, Length - 0.1f}, 0);
        shape.Box({side * 0.62f, 1.88f, CabTo - 0.085f}, {1.22f, 1.1f, 0.02f}, 0);
        shape.look = {0xB9B08F, 0.75f, 0, 0.02f};
        for (const float z : {CabFrom + 0.07f, CabTo - 0.07f}) {
            const float inwards = z > Middle ? -0.074f : 0.074f;
            shape.Box({x, 2.84f, z}, {0.02f, 0.85f, 0.145f}, 0);
            shape.Box({side * (CabHalf - 0.045f), 2.84f, z + inwards}, {0.085f, 0.85f, 0.012f}, 0);
        }
        shape.look = {Wood, 0.5f, 0, 0.02f};  // one leans out over a rail of wood
        shape.Box(
            {side * (CabHalf - 0.05f), Sill + 0.015f, Middle}, {0.14f, 0.04f, Length}, 0.015f);
        shape.Box({side * 0.86f, Sill, CabTo - 0.11f}, {0.72f, 0.035f, 0.09f}, 0.012f);
    }
    constexpr int Planks = 12;
    constexpr float RoofFrom = CabFrom - 0.28f, Plank = (CabTo + 0.23f - RoofFrom) / Planks;
    for (int i = 0; i < Planks; ++i) {
        shape.look = {Varied(Wood, i % 3 == 0 ? -0.07f : i % 3 == 1 ? 0.04f : 0), 0.7f, 0, 0.03f};
        shape.Box({0, Eave - 0.035f, RoofFrom + Plank * (float(i) + 0.5f)},
            {2 * CabHalf + 0.08f, 0.03f, Plank}, 0.006f);
    }
    shape.look = {0x4E4A45, 0.9f};
    shape.Box({0, Board + 0.03f, Middle}, {2 * CabHalf - 0.1f, 0.05f, Length}, 0);
    AddFireBox(shape);
    for (size_t i = 0; i < Dials.size(); ++i) {
        const auto at = shape.Move(Shifted({Dials[i], DialsZ}) * Turned(-90, {1, 0, 0}));
        AddCabDial(shape, i == 0 ? 20 : 1);
    }
}

void AddEnds(Shape& shape) {
    const float half = SteamLength / 2 - CouplerReach;
    for (const float end : {-1.0f, 1.0f}) {
        shape.look = {Red, 0.45f};
        shape.Box({0, 1.05f, end * (half - 0.06f)}, {2.4f, 0.42f, 0.12f}, 0.02f);
        shape.look = {0x4B4038, 0.6f};
        shape.Box({0, 0.78f, end * (half + 0.2f)}, {0.22f, 0.24f, CouplerReach}, 0.05f);
        const float up = end > 0 ? 3.05f : 2.85f, z = end > 0 ? 3.72f : -4.62f;
        const auto lamp = shape.Move(Shifted({0, up, z}) * Turned(end * 90, {1, 0, 0}));
        shape.look = {Brass, 0.3f, 0.9f};
        shape.Lathe({{0.2f, -0.15f}, {0.2f, 0.12f}, {0.17f, 0.12f}}, 16);
        shape.look = {palette::Headlight, 0.2f, 0, end > 0 ? 1.0f : 0.1f};
        shape.Lathe({{0.175f, 0.09f}, {0.001f, 0.11f}}, 16);
    }
}

}  // namespace

MeshData MakeSteam(bool near) {
    const float half = SteamLength / 2 - CouplerReach;
    Shape shape;
    shape.look = {Black, 0.5f};
    shape.Box({0, Board - 0.05f, -0.2f}, {2.5f, 0.1f, 2 * half - 0.6f}, near ? 0.015f : 0);
    shape.Box({0, 0.85f, 0}, {0.85f, 0.5f, 2 * half - 0.12f}, 0);  // ends in the red beams
    AddBoiler(shape, near);
    AddTanksAndCab(shape, near);
    if (near) AddDriversPlace(shape);
    AddEnds(shape);
    for (const float side : {-1.0f, 1.0f}) {
        const auto cylinder = shape.Move(
            Shifted({side * 1.0f, Driver, Rods.pistonZ + 0.1f}) * Turned(90, {1, 0, 0}));
        shape.look = {Black, 0.4f};
        shape.Lathe(
            {{0.001f, 0}, {0.3f, 0}, {0.3f, 0}, {0.3f, 0.85f}, {0.3f, 0.85f}, {0.001f, 0.88f}},
            near ? 18 : 8);
        shape.look = {Gold, 0.4f, 0.6f};
        if (near) shape.Lathe({{0.308f, 0.1f}, {0.308f, 0.14f}}, 18);
    }
    for (const float z : {-3.5f, 4.1f}) {
        const auto at = shape.Move(Shifted({0, Small, z}));
        for (const float side : {-1.0f, 1.0f})
            AddWheel(shape, side, Small, near ? 8 : 0);
    }
    if (near) return std::move(shape.mesh);
    shape.look = {Red, 0.6f};
    shape.Box({0, Driver, 0}, {1.3f, 2 * Driver, 2 * Apart + 1}, 0);
    return std::move(shape.mesh);
}

MeshData MakeSteamWheels() {
    Shape shape;
    for (const float side : {-1.0f, 1.0f}) {
        AddWheel(shape, side, Driver, 11);
        // The pins of both sides stand a quarter of a turn apart, with a weight opposite.
        const auto turned = shape.Move(Turned(side > 0 ? 90.0f : 0.0f, {1, 0, 0}));
        shape.look = {Red, 0.45f};
        shape.Box({side * (Gauge / 2 + 0.07f), -0.3f, 0}, {0.08f, 0.2f, 0.5f}, 0.04f);
        shape.look = {palette::Chrome, 0.3f, 0.8f};
        shape.Box({side * (RodX - 0.08f), Rods.crank, 0}, {0.3f, 0.09f, 0.09f}, 0.03f);
    }
    shape.look = {Black, 0.5f};
    shape.Box({0, 0, 0}, {Gauge, 0.14f, 0.14f}, 0.04f);
    return std::move(shape.mesh);
}

// From the first wheel to the last, and from the pin to the piston.
MeshData MakeRod(bool coupling) {
    Shape shape;
    shape.look = {0xB9BCBE, 0.3f, 0.8f};
    const float from = coupling ? -Apart : 0, to = coupling ? Apart : Rods.rod;
    shape.Box({0, 0, (from + to) / 2}, {0.05f, 0.09f, to - from}, 0.01f);
    for (float z = from; z < to + 0.1f; z += coupling ? Apart : to)
        shape.Box({0, 0, z}, {0.08f, 0.18f, 0.2f}, 0.04f);
    return std::move(shape.mesh);
}

MeshData MakePiston() {
    Shape shape;
    shape.look = {0xB9BCBE, 0.3f, 0.8f};
    shape.Box({0, 0, 0}, {0.12f, 0.2f, 0.26f}, 0.03f);
    shape.Box({0, 0, 0.5f}, {0.06f, 0.06f, 1}, 0.02f);
    return std::move(shape.mesh);
}

std::vector<Ref<MeshRenderer>> AddSteamRods(Object& model) {
    std::vector<Ref<MeshRenderer>> parts;
    const auto add = [&](const char* mesh, float3 place) {
        Object& part = model.Add(mesh);
        part.SetLocalPosition(place);
        parts.push_back(
            part.Add<MeshRenderer>(Mesh::Named(mesh), Material::Shared("solid", "Solid")));
        return Ref(part);
    };
    auto& rods = model.Add<SteamRods>();
    rods.figures = Rods;
    for (const float z : {-Apart, 0.0f, Apart})
        rods.wheels.push_back(add("Steam wheels", {0, Driver, z}));
    for (size_t i = 0; i < rods.sides.size(); ++i) {
        const float side = i ? 1.0f : -1.0f;
        rods.sides[i] = {add("Steam coupling rod", {side * RodX, Driver, 0}),
            add("Steam driving rod", {side * (RodX + 0.09f), Driver, 0}),
            add("Steam piston", {side * (RodX + 0.09f), Driver, 0})};
    }
    auto& cab = model.Add<CabDesk>();
    Object& dials = model.Add("Dials");
    dials.SetLocalPosition({0, 0, DialsZ});
    dials.SetLocalRotation(Euler(-90, 0));
    for (size_t i = 0; i < Dials.size(); ++i)
        cab.needles[i] = AddCabNeedle(dials, {Dials[i].x, 0, Dials[i].y}, parts);
    cab.throttle = AddCabLever(model, {0.5f, Sill, CabTo - 0.2f}, parts);
    cab.brake = AddCabLever(model, {1.14f, Sill, CabTo - 0.2f}, parts);
    return parts;
}
