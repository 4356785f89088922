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
    constexpr float CabFrom = -3.35f, CabTo = -1.7f, Half = 1.3f, Eave = 3.25f;
    for (const float side : {-1.0f, 1.0f}) {
        lined({side * 1.02f, 1.85f, 0.55f}, {0.54f, 1.05f, 4.4f});
        lined(
            {side * (Half - 0.04f), 1.88f, (CabFrom + CabTo) / 2}, {0.08f, 1.12f, CabTo - CabFrom});
        shape.look = {Green, 0.32f};
        for (const float z : {CabFrom + 0.07f, CabTo - 0.07f})
            shape.Box({side * (Half - 0.04f), 2.84f, z}, {0.08f, 0.85f, 0.14f}, 0.02f);
        lined({side * 0.65f, 1.95f, -4.0f}, {1.3f, 1.25f, 1.2f});
    }
    // The wall before the driver has two round windows, that behind him is low.
    shape.look = {Green, 0.32f};
    shape.Box({0, 1.88f, CabTo - 0.04f}, {2 * Half - 0.1f, 1.12f, 0.07f}, 0);
    for (const float x : {-1.18f, -0.42f, 0.42f, 1.18f})
        shape.Box({x, 2.84f, CabTo - 0.04f}, {std::abs(x) > 1 ? 0.22f : 0.2f, 0.85f, 0.07f}, 0);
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
    if (!near) return;
    shape.look = {0x4E4A45, 0.9f};
    shape.Box(
        {0, Board + 0.03f, (CabFrom + CabTo) / 2}, {2 * Half - 0.1f, 0.05f, CabTo - CabFrom}, 0);
    shape.look = {Black, 0.5f};  // the fire-box, with gauges and the long handle of the regulator
    shape.Box({0, 2.0f, CabTo - 0.3f}, {1.1f, 1.35f, 0.5f}, 0.08f);
    for (int i = 0; i < 3; ++i) {
        const auto gauge = shape.Move(
            Shifted({0.3f * float(i - 1), 2.52f, CabTo - 0.57f}) * Turned(-90, {1, 0, 0}));
        shape.look = {Brass, 0.3f, 0.9f};
        shape.Lathe({{0.1f, 0}, {0.1f, 0.03f}, {0.085f, 0.03f}}, 14);
        shape.look = {palette::Cream, 0.6f, 0, 0.06f};
        shape.Lathe({{0.088f, 0.022f}, {0.001f, 0.022f}}, 14);
    }
    shape.look = {0xC24A2A, 0.6f, 0, 0.7f};
    shape.Box({0, 1.72f, CabTo - 0.56f}, {0.34f, 0.05f, 0.02f}, 0);
    shape.look = {Red, 0.5f};
    shape.Box({0.2f, 2.28f, CabTo - 0.62f}, {0.62f, 0.04f, 0.04f}, 0.01f);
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
    cab.throttle = AddCabLever(model, {0.42f, 2.34f, -2.3f}, parts);
    cab.brake = AddCabLever(model, {1.06f, 2.44f, -1.9f}, parts);
    return parts;
}
