/*
 * Makes accessories for a bus around an origin of their own, and works out from the outline of a
 * given bus where that origin goes. Mesh and place belong together: the offsets in a place
 * function count on the measures in its mesh function, so a change to one usually needs the other.
 * Variants count from 1, and where they pick from a table of colours, a number outside it would
 * read past the end.
 */
#include "content/buses/BodyParts.h"

#include "content/buses/BusWheels.h"
#include "content/shapes/Palette.h"

namespace {

constexpr Look Chrome{.colour = 0xD8DBE0, .roughness = 0.2f, .metal = 1},
    Black{.colour = 0x1A1C1F, .roughness = 0.35f};

}  // namespace

// ---- Round lamps on a bar before the grille ----

MeshData FogLamps(int variant) {
    constexpr uint32_t Light[] = {0xFFF4D8, 0xFFC21F};
    Shape shape;
    shape.look = Black;
    shape.Pipe(
        {{-0.62f, 0, -0.05f}, {-0.54f, 0, 0.06f}, {0.54f, 0, 0.06f}, {0.62f, 0, -0.05f}}, 0.018f);
    for (float x : {-0.42f, -0.18f, 0.18f, 0.42f}) {
        // A lathe turns around y; this turn points that axis along z, so the lamp looks forward.
        const auto forward = shape.Move(Shifted({x, 0.10f, 0.02f}) * Turned(90, {1, 0, 0}));
        shape.look = Chrome;
        shape.Lathe(
            {{0.03f, 0}, {0.075f, 0.03f}, {0.088f, 0.08f}, {0.088f, 0.08f}, {0.08f, 0.09f}}, 16);
        shape.look = {.colour = Light[variant - 1], .roughness = 0.1f, .glow = 0.5f};
        shape.Lathe({{0.08f, 0.085f}, {0.06f, 0.10f}, {0, 0.107f}}, 16);
    }
    return std::move(shape.mesh);
}
float3 FogLampsPlace(const BusShape& bus) {
    // The bar goes 0.10 below the middle of the mask, because the lamps sit 0.10 above the bar.
    const float height = (bus.mask.low(0) + bus.mask.high(0)) / 2 - 0.10f;
    return {0, height, bus.outline.nose(height) + 0.05f};
}

// ---- Small lamps in a row across the front of the roof ----

MeshData RoofLamps(int variant) {
    constexpr uint32_t Light[] = {0xFF9A1F, 0x3C8CFF, 0x38D860};
    Shape shape;
    for (float x : {-0.78f, -0.39f, 0.0f, 0.39f, 0.78f}) {
        const float lower = 0.06f * x * x;  // the roof bends down at its sides
        shape.look = Black;
        shape.Box({x, 0.02f - lower, 0}, {0.17f, 0.05f, 0.12f}, 0.015f);
        shape.look = {.colour = Light[variant - 1], .roughness = 0.15f, .glow = 0.8f};
        shape.Box({x, 0.055f - lower, 0.012f}, {0.13f, 0.05f, 0.10f}, 0.022f);
    }
    return std::move(shape.mesh);
}
float3 RoofLampsPlace(const BusShape& bus) {
    return {0, bus.outline.top - 0.02f, bus.outline.nose(bus.outline.eave) - 1.05f};
}

// ---- Up to the roof at the tail ----

MeshData Ladder(int variant) {
    constexpr float Height = 1.75f, Wide = 0.17f, Steps = 6;
    Shape shape;
    shape.look = variant == 1 ? Chrome : Black;
    for (float x : {-Wide, Wide})
        shape.Pipe(
            {{x, 0, 0.10f}, {x, 0.05f, 0}, {x, Height, 0.08f}, {x, Height + 0.16f, 0.22f}}, 0.018f);
    for (float step = 0; step < Steps; step++) {
        // Six rungs from 0.16 to 1.71, 0.31 apart, each moved forward with the slope of the rails.
        // Steps is a float, as is the counter, so nothing here is cut to whole numbers.
        const float height = 0.16f + step * (Height - 0.2f) / (Steps - 1),
                    z = 0.08f * height / Height;
        shape.Pipe({{-Wide, height, z}, {Wide, height, z}}, 0.014f);
    }
    return std::move(shape.mesh);
}
float3 LadderPlace(const BusShape& bus) {
    // The rails are straight for 1.75, so they pass the eave by 0.10 before they bend forward over
    // the roof.
    const float height = bus.outline.eave - 1.65f;
    constexpr float BesideTheName = -0.86f;
    return {BesideTheName, height, bus.outline.tail(height) - 0.08f};
}

// ---- Flaps behind the rear wheels ----

MeshData MudFlaps(int variant) {
    constexpr uint32_t Stripes[] = {palette::Red, 0xF1EADB, palette::Gold};
    Shape shape;
    for (int side : {-1, 1}) {
        const float x = side * (WheelsApart / 2 - 0.10f);
        shape.look = {.colour = 0x17181A, .roughness = 0.8f};
        shape.Box({x, 0.40f, 0}, {0.52f, 0.50f, 0.012f}, 0.005f);
        shape.look = {.colour = Stripes[variant - 1], .roughness = 0.6f};
        for (float height : {0.21f, 0.29f})
            shape.Box({x, height, -0.004f}, {0.50f, 0.035f, 0.012f}, 0.004f);
    }
    return std::move(shape.mesh);
}
float3 MudFlapsPlace(const BusShape& bus) {
    // Needs at least one rear axle. The height stays 0, as the mesh already measures from the
    // ground.
    return {0, 0, bus.rearAxles.back() - ArchRadius - 0.06f};
}
