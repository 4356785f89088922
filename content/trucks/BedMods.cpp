/*
 * Makes the meshes of what can be fitted around a truck's bed: a tarpaulin, side skirts, mud flaps
 * and running lights. Each takes its measures from Carrier(), so the same code serves trucks with
 * and without a trailer. The front lies at higher z, and sides are built by mirroring x. Variants
 * count from 1 and pick a table row or a branch.
 */
#include "content/shapes/Palette.h"
#include "content/trucks/TruckMods.h"
#include "content/trucks/TruckParts.h"

// What is fitted where the cargo is: to a truck's own bed, or to its trailer's.

using namespace looks;

// Canvas over hoops. It stays open at the back, and high enough for what lies below.
MeshData Tarpaulin(const TruckShape& truck, int variant) {
    // `variant` must be 1 to 3, or it would read outside this table.
    constexpr uint32_t Canvas[] = {0x2F5F86, 0xD8852A, 0x4F6B3A};
    Shape shape;
    const Bed& bed = truck.Carrier().bed;
    const float foot = bed.floor + bed.walls - 0.12f,
                rise = bed.kind == BedKind::Pickup ? 0.72f : 1.05f;
    // About one gap for each 0.9 m, and at least four: 5 m give 5, and 3 m give 4.
    const int hoops = std::max(4, int(bed.Length() / 0.9f));
    const auto arch = [&](float u) {  // from the left wall over to the right one
        const float turn = Pi * u, c = std::cos(turn), s = std::sin(turn);
        // Stretches the circle into a rounded box. A quarter of the way round, sine and cosine are
        // 0.71, and this factor of about 1.17 takes both to 0.82, which leaves more room near the
        // walls.
        const float round = std::pow(std::pow(std::abs(c), 3.6f) + std::pow(s, 3.6f), -1 / 3.6f);
        return float2(
            -c * round * (bed.halfWidth + 0.025f), foot + rise * std::min(s * round, 1.0f));
    };
    // One sheet faces outwards, the other inwards and lies 8 mm further in.
    for (const float inside : {0.0f, 1.0f}) {
        shape.look = {
            .colour = Varied(Canvas[variant - 1], inside > 0 ? -0.35f : 0), .roughness = 0.95f};
        // Two steps for each gap put a row of points on each hoop and one midway, where the sag is
        // deepest.
        shape.Patch(Steps(22), Steps(hoops * 2), [&](float u, float v) {
            const float2 at = arch(u), next = arch(std::min(u + 0.01f, 1.0f)),
                         last = arch(std::max(u - 0.01f, 0.0f));
            const float sag = 0.018f * (1 - std::abs(std::cos(v * hoops * Pi)));
            const float3 out = Unit(float3(last.y - next.y, next.x - last.x, 0)) *
                               (inside > 0 ? -1.0f : 1.0f);
            // `out` is reversed for the inner sheet, so the sign of the sag is too: both sheets
            // sink inwards together.
            return Spot{float3(at, std::lerp(bed.front - 0.02f, bed.back + 0.02f, v)) -
                            out * (inside > 0 ? -sag : sag) + out * (inside > 0 ? 0.008f : 0.0f),
                out};
        });
    }
    const uint32_t rope = 0xE8DFC8;
    shape.look = {.colour = rope, .roughness = 0.9f};
    for (int hoop = 0; hoop <= hoops; ++hoop) {
        const float z = std::lerp(bed.front - 0.04f, bed.back + 0.04f, float(hoop) / hoops);
        for (const int side : BothSidesOf)
            shape.Pipe({{side * (bed.halfWidth + 0.035f), foot + 0.3f, z},
                           {side * (bed.halfWidth + 0.035f), foot - 0.22f, z}},
                0.006f, 4);
    }
    return std::move(shape.mesh);
}

namespace {

// Along the side, between the wheels: from z to z, and from height to height.
struct Room {
    // The lower value comes first in both pairs.
    float2 z, heights;
    float x;
};
Room BetweenWheels(const TruckShape& truck) {
    const auto& [bed, axles] = truck.Carrier();
    // Relies on the foremost rear axle being the first in the list.
    const float behind = axles.rear.front() + axles.radius + 0.14f;
    // Without a trailer it ends at the cab's tail or behind the front wheel, whichever lies
    // further back.
    const float ahead = truck.trailer ? 2.1f  // where its legs stand
                                      : std::min(truck.cab.tail(truck.cab.sill) - 0.06f,
                                            axles.front - axles.radius - 0.14f);
    const float top = bed.floor - (truck.face == Face::Van ? 0.15f : 0.22f);
    // A wheel of radius 0.5 puts the lower edge at 0.4; one of 0.3 would give 0.24 and gets the
    // least height, 0.28.
    return {{behind, ahead}, {std::max(0.28f, axles.radius * 0.8f), top}, bed.halfWidth + 0.005f};
}

}  // namespace

// They keep cyclists from under the wheels: pipes, painted boards, or black ones with lamps.
MeshData SideSkirts(const TruckShape& truck, int variant) {
    const auto [z, heights, x] = BetweenWheels(truck);
    const float middle = (z.x + z.y) / 2, length = z.y - z.x, high = heights.y - heights.x;
    Shape shape;
    for (const int side : BothSidesOf) {
        if (variant == 1) {
            shape.look = Chrome;
            for (const float share : {0.1f, 0.5f, 0.9f}) {
                const float height = std::lerp(heights.x, heights.y, share);
                shape.Pipe({{side * x, height, z.x}, {side * x, height, z.y}}, 0.018f, 8);
            }
            shape.look = Frame;
            for (const float at : {z.x + 0.06f, middle, z.y - 0.06f})
                shape.Box({side * (x - 0.03f), (heights.x + heights.y) / 2 + 0.05f, at},
                    {0.03f, high + 0.1f, 0.05f}, 0.008f);
            continue;
        }
        shape.look = variant == 2 ? Look{.colour = palette::Cream, .roughness = 0.35f}
                                  : Look{.colour = 0x1B1D21, .roughness = 0.3f};
        shape.Box({side * x, (heights.x + heights.y) / 2, middle}, {0.025f, high, length}, 0.01f);
        shape.look = variant == 2 ? Look{.colour = palette::Red, .roughness = 0.35f} : Chrome;
        // As thick as the board but 4 mm further out, so that it shows.
        shape.Box({side * (x + 0.004f), heights.x + high * 0.28f, middle},
            {0.025f, high * 0.2f, length - 0.04f}, 0.005f);
        shape.look = variant == 2 ? Look{.colour = palette::Gold, .roughness = 0.35f}
                                  : Look{.colour = 0xFF9A1F, .roughness = 0.15f, .glow = 0.6f};
        // 2.5 m of board get 6 lamps, 0.42 m apart with half of that at the ends. The painted
        // board has a single long strip instead.
        const int lamps = variant == 2 ? 1 : std::max(3, int(length / 0.4f));
        for (int lamp = 0; lamp < lamps; ++lamp) {
            const float each = length / float(lamps);
            shape.Box(
                {side * (x + 0.006f), heights.x + high * 0.62f, z.x + each * (float(lamp) + 0.5f)},
                {0.028f, variant == 2 ? 0.02f : 0.035f, variant == 2 ? length - 0.04f : 0.1f},
                0.006f);
        }
    }
    return std::move(shape.mesh);
}

// Two large ones under the lamps of the tail, with a word on each for whoever waits behind.
FlapPlace FlapOf(const TruckShape& truck) {
    constexpr float Low = 0.14f;
    const Bed& bed = truck.Carrier().bed;
    // A bed with a half width of 1 m gets the full 0.66 m, one of 0.8 m gets 0.54 m. Either way 4
    // cm stay free at the outer edge.
    const float top = TailBar(truck) - 0.09f, wide = std::min(0.66f, bed.halfWidth - 0.26f);
    // The place is that on the side of positive x; MudFlaps() mirrors it for the other.
    return {
        {bed.halfWidth - wide / 2 - 0.04f, (top + Low) / 2, bed.back + 0.03f}, {wide, top - Low}};
}

// Row for row these go with the colours in MudFlaps(), so both tables need the same order.
FlapWords WordsOnFlap(int variant) {
    constexpr FlapWords All[] = {
        {"JAGA", "JARAK", 0xF3EEE2}, {"SABAR", "SELAMAT", 0x1B1D21}, {"INGAT", "RUMAH", 0xF2D27A}};
    return All[variant - 1];
}

MeshData MudFlaps(const TruckShape& truck, int variant) {
    struct Colours {
        uint32_t ground, edge;
    };
    constexpr Colours All[] = {
        {0x17181A, palette::Red}, {0xE8B62C, 0x1B1D21}, {0x9E1F25, 0xE8DFC8}};
    const auto [ground, edge] = All[variant - 1];
    const auto [place, size] = FlapOf(truck);
    Shape shape;
    for (const int side : BothSidesOf) {
        const float3 middle = place * float3(side, 1, 1);
        shape.look = {.colour = edge, .roughness = 0.75f};
        shape.Box(middle, {size, 0.014f}, 0.005f);
        shape.look = {.colour = ground, .roughness = 0.85f};
        // Smaller by 2.5 cm all round and 4 mm further back, so the first box shows as a border
        // around it.
        shape.Box(middle - float3(0, 0, 0.004f), {size - 0.05f, 0.014f}, 0.004f);
        shape.look = Steel;
        shape.Box(
            middle + float3(0, size.y / 2 + 0.02f, 0), {size.x + 0.03f, 0.04f, 0.03f}, 0.008f);
    }
    return std::move(shape.mesh);
}

// Small lamps in a row along the bed, under the boards. Their light runs along it.
MeshData RunningLights(const TruckShape& truck, int) {
    const Bed& bed = truck.Carrier().bed;
    constexpr float High = 0.05f;
    const float height = bed.floor - 0.045f;
    // Two shapes, because the uvs are rewritten below for the lamps alone.
    Shape shape, housing;
    housing.look = Black;
    for (const int side : BothSidesOf) {
        const float x = side * (bed.halfWidth + 0.065f);
        // Its outer face ends 5 mm short of the lamps, which would otherwise vanish inside it.
        housing.Box({x - side * 0.02f, height, bed.Middle()},
            {0.03f, High + 0.025f, bed.Length() - 0.06f}, 0.008f);
        shape.Sheet(1, 1, [&](float u, float v) {
            // Runs the other way on the side of negative x, so that the sheet faces outwards on
            // both.
            const float along = side > 0 ? u : 1 - u;
            return float3(x, height + (v - 0.5f) * High,
                std::lerp(bed.back + 0.06f, bed.front - 0.06f, along));
        });
    }
    // One picture for each metre, from back to front on both sides.
    for (size_t i = 0; i < shape.mesh.positions.size(); ++i)
        shape.mesh.uvs[i] = {-shape.mesh.positions[i].z, 0.5f};
    return WithParts("", {&shape, &housing});
}
