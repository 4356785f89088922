#include "content/buses/BusBody.h"

#include "content/buses/BusCabin.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shade.h"

#include <algorithm>
#include <cmath>

namespace {

using Detail = BusPanels::Detail;

class BodyMaker {
public:
    explicit BodyMaker(const BusShape& bus) : bus(bus), panels(bus), cabin(bus, panels) {
        paint.look = {.roughness = 0.42f};
        panels.CutWalls(paint, Detail::Near);
        panels.CutRoof(paint, Detail::Near);
        SetGlass();
        DrawFace();
        DrawFlanks();
        DrawTail();
        AddMirrors();
        AddDoor();
    }

    std::vector<MeshData> Meshes() {
        std::vector<MeshData> meshes;
        const auto add = [&](const char* part, std::initializer_list<const Shape*> shapes) {
            meshes.push_back(WithParts(std::string(bus.id) + " " + part, shapes));
        };
        add("Body", {&paint, &solid});
        add("Glass", {&glass});
        add("Pintu_Depan", {&doorPaint, &doorSolid, &doorGlass});
        add("HeadLamp", {&headLamp});
        add("RearLamp", {&rearLamp});
        add("ReverseLamp", {&reverseLamp});
        add("TurnSignalLeft", {&signals[0]});
        add("TurnSignalRight", {&signals[1]});
        add("Wiper", {&wipers});
        add("Part", {&cabin.shell});
        add("Kursi", {&cabin.seats});
        add("Interior_Plafon", {&cabin.ceiling});
        add("Lampu_Interior", {&cabin.lights});
        add("Dashboard", {&cabin.dashboard});

        Shade shade;
        for (const MeshData& mesh : meshes)
            shade.Add(mesh);
        shade.AddGround(8, 12);
        for (MeshData& mesh : meshes)
            shade.Bake(mesh, {});
        return meshes;
    }

private:
    void SetGlass();
    void DrawFace();
    void DrawFlanks();
    void DrawTail();
    void AddMirrors();
    void AddDoor();

    const BusShape& bus;
    BusPanels panels;
    BusCabin cabin;
    Shape paint, solid, glass, wipers;
    Shape doorPaint, doorSolid, doorGlass;
    Shape headLamp, rearLamp, reverseLamp, signals[2];
};

void BodyMaker::SetGlass() {
    for (int side : BothSides) {
        panels.SetPane(glass, Piece::Nose, side, bus.screen, 0.014f);
        panels.SetPane(glass, Piece::Tail, side, bus.rearGlass, 0.012f);
        for (const PaneRow& row : bus.sideGlass) {
            for (const Pane& pane : row) {
                panels.SetPane(glass, Piece::Flank, side, pane, 0.017f);
                if (!bus.postsEvery) continue;
                solid.look = {.colour = palette::Dark, .roughness = 0.5f};
                for (float z = pane.from - bus.postsEvery; z > pane.to + 1; z -= bus.postsEvery) {
                    panels.Lay(solid, Piece::Flank, side, z + 0.035f, z - 0.035f,
                        pane.low.Raised(0.03f), pane.high.Raised(-0.03f), 0.021f, 1, 4);
                }
            }
        }
    }
    panels.SetPane(glass, Piece::Corner, 1, bus.driverGlass, 0.012f);
}

void BodyMaker::DrawFace() {
    const float edge = 0.775f;
    solid.look = {.colour = palette::Dark, .roughness = 0.16f};
    panels.LayBoth(solid, Piece::Nose, 0, edge, bus.maskLow, bus.maskHigh, 0.006f, 14, 4);
    solid.look = {.colour = 0xD8DBE0, .roughness = 0.22f, .metal = 1};
    panels.LayBoth(
        solid, Piece::Nose, 0, edge, bus.maskHigh, bus.maskHigh.Raised(0.025f), 0.016f, 14);
    solid.look = {.colour = palette::Steel, .roughness = 0.35f, .metal = 1};
    for (int bar = 0; bar < 3; bar++) {
        const float low = 0.845f + bar * 0.075f;
        panels.LayBoth(solid, Piece::Nose, 0, 0.38f, low, low + 0.025f, 0.016f, 6);
    }

    const Line lampLow{{0.42f, 0.79f}, {edge, 0.85f}}, lampHigh{{0.42f, 1.06f}, {edge, 1.17f}};
    solid.look = {.colour = 0x1B1F25, .roughness = 0.08f};
    panels.LayBoth(solid, Piece::Nose, 0.42f, edge, lampLow, lampHigh, 0.014f, 8, 3);
    headLamp.look = {.colour = palette::Headlight, .roughness = 0.08f, .glow = 0.95f};
    for (float lamp : {0.485f, 0.585f, 0.685f}) {
        const float up = 0.25f * (lamp - 0.42f);
        panels.LayBoth(
            headLamp, Piece::Nose, lamp - 0.04f, lamp + 0.04f, 0.865f + up, 0.985f + up, 0.024f, 3);
    }
    panels.LayBoth(headLamp, Piece::Nose, 0.43f, 0.76f, lampHigh.Raised(-0.03f),
        lampHigh.Raised(-0.005f), 0.026f, 8);
    for (int side : BothSides) {
        Shape& signal = signals[side > 0];
        signal.look = {.colour = palette::SignalLight, .roughness = 0.15f, .glow = 0.35f};
        panels.Lay(signal, Piece::Nose, side, 0.735f, 0.77f, 0.90f, 1.06f, 0.024f, 2);
    }

    // Small things that tell the size.
    solid.look = {.colour = 0xF1EFE8, .roughness = 0.5f};
    panels.LayBoth(solid, Piece::Nose, 0, 0.15f, 0.60f, 0.71f, 0.014f, 3);
    solid.look = {.colour = 0x1C1E21, .roughness = 0.5f};
    panels.LayBoth(solid, Piece::Nose, 0, 0.11f, 0.64f, 0.67f, 0.017f, 2);

    wipers.look = {.colour = 0x0B0C0E, .roughness = 0.5f};
    for (float at : {-0.42f, 0.12f}) {
        const auto on = [&](float along, float height) {
            return panels.Skin().At(along, height, 0.035f).place;
        };
        wipers.Pipe({on(at, 1.40f), on(at + 0.10f, 1.72f), on(at + 0.17f, 2.05f)}, 0.012f, 6);
        wipers.Pipe(
            {on(at + 0.02f, 1.62f), on(at + 0.17f, 2.05f), on(at + 0.30f, 2.45f)}, 0.009f, 6);
    }
}

void BodyMaker::DrawFlanks() {
    const float front = bus.frontAxle - ArchRadius - 0.35f,
                back = bus.rearAxles[0] + ArchRadius + 0.35f;
    const int doors = static_cast<int>((front - back) / 1.05f);
    for (int side : BothSides) {
        solid.look = {.colour = 0x16181B, .roughness = 0.6f};
        for (int i = 0; i <= doors; i++) {
            const float z = std::lerp(front, back, static_cast<float>(i) / doors);
            panels.Lay(
                solid, Piece::Flank, side, z + 0.006f, z - 0.006f, 0.44f, 1.70f, 0.003f, 1, 3);
        }
        panels.Lay(solid, Piece::Flank, side, front, back, 1.695f, 1.707f, 0.003f, 10);
        solid.look = {.colour = palette::SignalLight, .roughness = 0.2f, .glow = 0.25f};
        for (float z : {4.55f, 1.9f, -0.3f, -2.1f, -5.0f}) {
            panels.Lay(solid, Piece::Flank, side, z + 0.06f, z - 0.06f, 0.50f, 0.54f, 0.008f);
        }
        // The boxes behind the wheel arches.
        std::vector<float> axles = bus.rearAxles;
        axles.push_back(bus.frontAxle);
        solid.look = {.colour = 0x17181A, .roughness = 0.7f};
        for (float axle : axles) {
            solid.Patch(Steps(20), Steps(1), [&](float u, float v) {
                const float turn = 3.14159265f * (u * 1.06f - 0.03f), r = ArchRadius - 0.004f;
                const float3 out{0, std::sin(turn), std::cos(turn)};
                const float x = bus.outline.halfWidth(0.95f) + 0.012f - v * 0.6f;
                return Spot{float3(side * x, WheelRadius - 0.02f, axle) + out * r, -out};
            });
        }
    }
    solid.look = {.colour = 0x121315, .roughness = 0.9f};
    const float half = 1.15f, low = 0.40f, nose = bus.outline.nose(0.4f) - 0.6f,
                tail = bus.outline.tail(0.4f) + 0.3f;
    solid.Quad({-half, low, tail}, {half, low, tail}, {half, low, nose}, {-half, low, nose});
}

void BodyMaker::DrawTail() {
    rearLamp.look = {.colour = palette::TailLight, .roughness = 0.12f, .glow = 0.45f};
    panels.LayBoth(rearLamp, Piece::Tail, 2.34f, 2.50f, 0.95f, 1.75f, 0.012f, 4, 4);
    reverseLamp.look = {.colour = 0xF0F0F0, .roughness = 0.12f, .glow = 0.1f};
    panels.LayBoth(reverseLamp, Piece::Tail, 2.34f, 2.50f, 0.80f, 0.93f, 0.012f, 4);
    for (int side : BothSides) {
        panels.Lay(signals[side > 0], Piece::Tail, side, 2.34f, 2.50f, 1.77f, 1.93f, 0.012f, 4);
    }
}

void BodyMaker::AddMirrors() {
    // They hang from the brow like ears.
    const float3 brow = panels.Skin().At(0.8f, 3.40f).place;
    for (int side : BothSides) {
        const auto at = [&](float x, float y, float z) { return float3(side * x, y, brow.z + z); };
        solid.look = {.colour = 0x0F1114, .roughness = 0.25f};
        solid.Pipe({at(1.02f, 3.44f, 0), at(1.22f, 3.44f, 0.34f), at(1.29f, 3.30f, 0.48f),
                       at(1.31f, 3.14f, 0.50f)},
            0.032f);
        const auto moved = solid.Move(
            Shifted(at(1.32f, 2.82f, 0.5f)) * Turned(-11.5f * side, {0, 1, 0}));
        solid.Box({0, 0, 0}, {0.23f, 0.56f, 0.11f}, 0.05f);
        solid.look = {.colour = 0xAAB4C0, .roughness = 0.03f, .metal = 1};
        solid.Quad({-0.085f, -0.23f, -0.058f}, {-0.085f, 0.23f, -0.058f}, {0.085f, 0.23f, -0.058f},
            {0.085f, -0.23f, -0.058f});
    }
}

void BodyMaker::AddDoor() {
    const float sill = 0.42f, top = bus.doorTop;
    doorPaint.look = {.roughness = 0.42f};
    panels.Lay(doorPaint, Piece::Corner, -1, 0, 1, sill, top, 0, 5, 8);
    doorSolid.look = {.colour = 0x121417, .roughness = 0.6f};
    doorSolid.Patch(Steps(3), Steps(4), [&](float u, float v) {
        Spot spot = panels.On(Piece::Corner, -1, u, std::lerp(sill, top, v), -0.035f);
        spot.normal = -spot.normal;
        return spot;
    });
    // The rubber round it.
    panels.Lay(doorSolid, Piece::Corner, -1, 0, 0.02f, sill, top, 0.003f, 1, 8);
    panels.Lay(doorSolid, Piece::Corner, -1, 0.98f, 1, sill, top, 0.003f, 1, 8);
    panels.Lay(doorSolid, Piece::Corner, -1, 0, 1, sill, sill + 0.015f, 0.003f, 4);
    panels.Lay(doorSolid, Piece::Corner, -1, 0, 1, top - 0.015f, top, 0.003f, 4);
    panels.SetPane(doorGlass, Piece::Corner, -1,
        {.from = 0.05f,
            .to = 0.95f,
            .low = 1.0f,
            .high = top - 0.04f,
            .rim = 0.07f,
            .opacity = 0.92f},
        0.008f);
}

}  // namespace

std::vector<MeshData> MakeBus(const BusShape& bus) {
    return BodyMaker(bus).Meshes();
}
