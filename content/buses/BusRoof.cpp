#include "content/buses/BusParts.h"
#include "content/shapes/Palette.h"

namespace {

void AddRack(const BusPanels& panels, Shape& shape) {
    const BodyOutline& outline = panels.Bus().outline;
    const float front = 1.5f, back = outline.tail(3) + 0.9f, floor = outline.top + 0.05f,
                rail = floor + 0.2f;
    shape.look = {.colour = 0xB9BDC2, .roughness = 0.35f, .metal = 1};
    for (int side : BothSides) {
        shape.Pipe({{side * 0.85f, rail, front}, {side * 0.85f, rail, back}}, 0.018f, 6);
        shape.Pipe({{side * 0.55f, floor, front}, {side * 0.55f, floor, back}}, 0.014f, 5);
    }
    for (float z = front; z > back - 0.1f; z -= (front - back) / 6) {
        shape.Pipe({{-0.85f, rail, z}, {-0.85f, floor - 0.1f, z}, {0.85f, floor - 0.1f, z},
                       {0.85f, rail, z}},
            0.014f, 5);
    }
    // The ladder up to it.
    const auto on = [&](float along, float height) {
        return panels.Skin().At(along, height, 0.07f).place;
    };
    const float top = outline.eave;
    for (float along : {2.46f, 2.62f}) {
        const float3 over = on(along, top) + float3(0, 0.42f, 0.25f);
        shape.Pipe({on(along, 1.0f), on(along, 2.2f), on(along, top), over}, 0.016f, 6);
    }
    for (float height = 1.15f; height < top; height += 0.3f) {
        shape.Pipe({on(2.46f, height), on(2.62f, height)}, 0.013f, 5);
    }
}

}  // namespace

void AddRoofBoxes(const BusPanels& panels, Shape& paint, int lines) {
    constexpr float Sunk = 0.1f;  // for the roof falls away to the sides
    const float base = panels.Bus().outline.top - Sunk;
    const size_t first = paint.mesh.positions.size();
    for (const RoofBox& box : panels.Bus().roofBoxes) {
        paint.Sheet(lines, lines, [&](float u, float v) {
            const float across = u * 2 - 1, along = v * 2 - 1;
            const float full = (1 - std::pow(across, 6.0f)) * (1 - std::pow(along, 8.0f));
            return float3(across * box.halfWidth,
                base + (box.height + Sunk) * std::sqrt(std::max(full, 0.0f)),
                std::lerp(box.front, box.back, v));
        });
    }
    // They wear the colour of the roof below.
    const float2 uv = panels.Skin().Roof(1.5f, 1.9f).uv;
    std::fill(paint.mesh.uvs.begin() + first, paint.mesh.uvs.end(), uv);
}

void AddRoofTops(const BusPanels& panels, Shape& shape, int segments) {
    const BusShape& bus = panels.Bus();
    for (const RoofBox& box : bus.roofBoxes) {
        shape.look = {.colour = 0x2A2D31, .roughness = 0.6f};
        const float height = bus.outline.top + box.height - 0.012f;
        for (float share : {0.3f, 0.7f}) {
            const auto moved = shape.Move(
                Shifted({0, height, std::lerp(box.front, box.back, share)}));
            shape.Lathe({{0.30f, 0}, {0.30f, 0.022f}, {0.27f, 0.03f}, {0, 0.03f}}, segments);
        }
    }
    shape.look = {.colour = 0xE4E1D8, .roughness = 0.5f};
    for (float z : bus.roofHatches)
        shape.Box({0, bus.outline.top + 0.02f, z}, {0.72f, 0.08f, 0.72f}, 0.03f);
}

void DrawRoof(const BusPanels& panels, BusParts& parts) {
    AddRoofBoxes(panels, parts.paint, 12);
    AddRoofTops(panels, parts.solid, 20);
    if (panels.Bus().roofRack) AddRack(panels, parts.solid);
}
