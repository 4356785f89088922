#include "content/shapes/Carve.h"
#include "content/trucks/TruckParts.h"

// The doors of a cab, of which the driver's opens.

namespace {

using namespace looks;

constexpr float LiningInset = 0.04f, SeamWidth = 0.009f;

// Where a door ends, along z and up.
struct DoorEdges {
    float front, back, foot, belt, roof;
    float arch;        // over the wheel the door ends with its arch
    float archHeight;  // there its front edge begins

    explicit DoorEdges(const TruckShape& truck)
        : front(truck.doorFront), back(truck.doorBack),
          foot(truck.Tall() ? truck.cabFloor - 0.16f : truck.cab.sill + 0.06f),
          belt(truck.panes[1].low(1.3f)), roof(truck.cab.eave - 0.03f),
          arch(std::min(truck.axles.front - truck.axles.radius - 0.1f, front)),
          archHeight(std::max(foot, truck.axles.radius * 2 + 0.06f)) {}
};

float3 OnDoor(const CabPanels& cab, float2 place, float lift) {
    return cab.On(cab.AlongAt(place.x, place.y), place.y, lift).place;
}

// The windows reach farther forward than the lines of the door: to the pillar of the windscreen.
float2 PillarAt(const CabPanels& cab, float height) {
    return {cab.On(1.02f, height).place.z, height};
}

// The narrow side between skin and lining, of the door itself or of its frame.
void AddRim(const CabPanels& cab, Shape& shape, bool ofDoor) {
    const DoorEdges edges(cab.Truck());
    const float2 corners[] = {{edges.arch, edges.foot}, {edges.back, edges.foot},
        {edges.back, edges.roof}, PillarAt(cab, edges.roof), PillarAt(cab, edges.belt),
        {edges.front, edges.belt}, {edges.front, edges.archHeight}};
    constexpr int Pieces = 5;
    shape.look = Gap;
    for (size_t i = 1; i < std::size(corners); ++i) {
        for (int piece = 0; piece < Pieces; ++piece) {
            const float2 from = glm::mix(corners[i - 1], corners[i], float(piece) / Pieces),
                         to = glm::mix(corners[i - 1], corners[i], float(piece + 1) / Pieces);
            const float3 a = OnDoor(cab, from, 0), b = OnDoor(cab, to, 0),
                         c = OnDoor(cab, to, -LiningInset), d = OnDoor(cab, from, -LiningInset);
            ofDoor ? shape.Quad(a, b, c, d) : shape.Quad(d, c, b, a);
        }
    }
}

// Rubber along the door, down the pillar of the windscreen, where one sees into the gap.
void AddSeal(const CabPanels& cab, Shape& shape) {
    const DoorEdges edges(cab.Truck());
    const float2 low = PillarAt(cab, edges.belt), high = PillarAt(cab, edges.roof);
    std::vector<float2> way;
    for (const float share : Steps(4))
        way.push_back(glm::mix(high, low, share));
    way.insert(way.end(), {{edges.front, edges.belt}, {edges.front, edges.belt - 0.25f}});
    shape.look = {.colour = 0x34363A, .roughness = 0.8f};
    for (const int side : BothSidesOf) {
        std::vector<float3> points;
        for (const float2 place : way) {
            const float3 right = OnDoor(cab, place, -LiningInset - 0.002f);
            points.push_back({side * right.x, right.y, right.z});
        }
        shape.Pipe(points, 0.005f, 5);
    }
}

}  // namespace

void DrawDoors(const CabPanels& cab, TruckParts& parts) {
    constexpr float Wide = SeamWidth, Lift = 0.008f;  // lower, the skin's corners show through
    const TruckShape& truck = cab.Truck();
    const auto [front, back, foot, belt, roof, arch, archHeight] = DoorEdges(truck);
    Shape& seams = parts.seams;
    seams.look = Gap;
    cab.LayFlank(seams, {back + Wide, back - Wide}, {foot, roof}, Lift);
    cab.LayFlank(seams, {front + Wide, front - Wide}, {archHeight, belt}, Lift);
    cab.LayFlank(seams, {arch, back}, {foot - Wide, foot + Wide}, Lift);

    seams.look = Black;
    cab.LayFlank(seams, {back + 0.24f, back + 0.08f}, {belt - 0.17f, belt - 0.11f}, 0.01f);
    seams.look = truck.Tall() ? Chrome : Black;
    for (const int side : BothSidesOf) {
        const auto at = [&](float z) {
            return cab.On(side * cab.AlongAt(z, belt - 0.13f), belt - 0.13f, 0.03f).place;
        };
        seams.Pipe({at(back + 0.23f), at(back + 0.09f)}, 0.011f, 6);
    }
    if (!truck.Tall()) return;
    // Two steps up, and a rail to hold on to.
    for (const int side : BothSidesOf) {
        const float x = side * (truck.cab.halfWidth(truck.cab.sill) - 0.12f);
        const float z = (truck.axles.front + truck.axles.radius + 0.1f + truck.Front()) / 2;
        parts.trim.look = Black;
        parts.trim.Box({x, truck.cab.sill + 0.02f, z - 0.08f}, {0.28f, 0.05f, 0.42f}, 0.015f);
        const auto rail = [&](float height) {
            return cab.On(side * cab.AlongAt(back - 0.06f, height), height, 0.05f).place;
        };
        parts.trim.look = Chrome;
        parts.trim.Pipe({rail(belt - 0.25f), rail(belt + 0.5f)}, 0.013f, 6);
    }
}

float3 DoorHinge(const TruckShape& truck) {
    return {truck.cab.halfWidth(truck.panes.front().low(0)), 0, truck.doorFront};
}

MeshData TakeDoor(const CabPanels& cab, TruckParts& parts) {
    const TruckShape& truck = cab.Truck();
    const DoorEdges edges(truck);
    const float inside = truck.cab.halfWidth(edges.roof) - 0.1f;
    const CabPane& window = truck.panes[1];
    const float windowEnds = cab.On(window.to, edges.belt + 0.1f).place.z - 0.005f;
    // The pillar leans, so the door has a part below the window's line and one above it.
    const float2 low = PillarAt(cab, edges.belt), high = PillarAt(cab, edges.roof);
    const float3 lean = Unit(float3(0, low.x - high.x, high.y - low.y));
    const Plane below[] = {{{-1, 0, 0}, -inside}, {{0, -1, 0}, -edges.foot},
        {{0, 1, 0}, edges.belt}, {{0, 0, -1}, -edges.back}, {{0, 0, 1}, edges.front}};
    const Plane above[] = {{{-1, 0, 0}, -inside}, {{0, -1, 0}, -edges.belt},
        {{0, 1, 0}, edges.roof}, {{0, 0, -1}, -std::min(edges.back, windowEnds)},
        {lean, glm::dot(lean, float3(0, low.y, low.x))}};

    Shape paint, solid, lining;
    for (const auto& [whole, taken] :
        {std::pair(&parts.paint, &paint), std::pair(&parts.seams, &solid),
            std::pair(&parts.lining, &lining), std::pair(&parts.glass, &parts.doorGlass)}) {
        for (const std::span<const Plane> part : {std::span(below), std::span(above)})
            taken->mesh.Append(Carve(whole->mesh, part));
    }
    AddRim(cab, solid, true);
    AddRim(cab, parts.seams, false);
    AddSeal(cab, parts.seams);

    // Below the floor one would look through the cab.
    constexpr float Thick = 0.03f;
    parts.seams.look = Black;
    const float front = truck.Tall() ? edges.front : edges.arch;
    parts.seams.Box({truck.cab.halfWidth(edges.foot) - LiningInset - Thick,
                        (edges.foot + truck.cabFloor) / 2, (edges.back + front) / 2},
        {Thick, truck.cabFloor - edges.foot, front - edges.back}, 0);
    parts.solid.mesh.Append(parts.seams.mesh);
    parts.cabin.mesh.Append(parts.lining.mesh);
    return WithParts("", {&paint, &solid, &lining});
}
