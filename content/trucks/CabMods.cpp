#include "content/shapes/Palette.h"
#include "content/trucks/TruckMods.h"
#include "content/trucks/TruckParts.h"

// What is fitted to the cab.

using namespace looks;

namespace {

constexpr Look Painted{.colour = palette::Red, .roughness = 0.35f},
    Golden{.colour = 0xE3B04A, .roughness = 0.2f, .metal = 1};

}  // namespace

// Pipes before the grille: plain, chromed with lamps, or a whole cage.
MeshData BumperGuard(const TruckShape& truck, int variant) {
    Shape shape;
    const float size = truck.face == Face::Van ? 0.72f : truck.Tall() ? 1.2f : 1;
    const float z = truck.Front() + 0.10f, low = truck.cab.sill + 0.04f, half = 0.62f * size;
    const float high = low + 0.52f * size, thick = 0.026f * size;
    shape.look = variant == 1 ? Black : variant == 2 ? Chrome : Painted;
    shape.Pipe({{-half, low, z - 0.1f}, {-half, low + 0.06f, z}, {-half * 0.92f, high, z + 0.01f},
                   {half * 0.92f, high, z + 0.01f}, {half, low + 0.06f, z}, {half, low, z - 0.1f}},
        thick, 8);
    for (int bar = 1; bar <= 1 + variant; ++bar) {
        const float height = std::lerp(low + 0.04f, high, bar / (variant + 2.0f));
        shape.Pipe({{-half, height, z}, {half, height, z}}, thick * 0.8f, 8);
    }
    if (variant == 3)
        for (const int side : BothSidesOf) {
            const float out = truck.cab.halfWidth(low + 0.2f) + 0.02f;
            shape.Pipe({{side * half, low + 0.1f, z}, {side * out, low + 0.1f, z - 0.12f},
                           {side * out, high, z - 0.12f}, {side * half * 0.92f, high, z}},
                thick, 8);
        }
    if (variant == 1) return std::move(shape.mesh);
    for (const float x : {-0.5f, 0.5f}) {
        const auto forward = shape.Move(Shifted({x * half, high + 0.07f * size, z - 0.02f}) *
                                        Turned(90, {1, 0, 0}) * glm::scale(mat4(1), float3(size)));
        shape.look = Chrome;
        shape.Lathe(
            {{0.03f, 0}, {0.07f, 0.025f}, {0.08f, 0.07f}, {0.08f, 0.07f}, {0.072f, 0.08f}}, 16);
        shape.look = {.colour = 0xFFC21F, .roughness = 0.1f, .glow = 0.5f};
        shape.Lathe({{0.072f, 0.075f}, {0.05f, 0.09f}, {0, 0.096f}}, 16);
    }
    return std::move(shape.mesh);
}

MeshData RoofLamps(const TruckShape& truck, int variant) {
    Shape shape;
    const float half = truck.cab.halfWidth(truck.cab.eave) - 0.16f;
    shape.look = Black;
    const float3 bar = truck.OnRoof(0, 0.18f) + float3(0, 0.05f, 0);
    shape.Pipe({bar - float3(half, 0.04f, 0), bar - float3(half * 0.94f, 0, 0),
                   bar + float3(half * 0.94f, 0, 0), bar + float3(half, -0.04f, 0)},
        0.016f, 6);
    for (int lamp = 0; lamp < 5; ++lamp) {
        const float x = half * 0.88f * (lamp / 2.0f - 1);
        const auto forward = shape.Move(
            Shifted(bar + float3(x, 0.075f, 0)) * Turned(90, {1, 0, 0}));
        shape.look = Chrome;
        shape.Lathe(
            {{0.02f, -0.04f}, {0.06f, 0}, {0.068f, 0.03f}, {0.068f, 0.03f}, {0.06f, 0.04f}}, 14);
        shape.look = {.colour = RoofLampColours[variant - 1], .roughness = 0.12f, .glow = 0.8f};
        shape.Lathe({{0.06f, 0.036f}, {0.04f, 0.05f}, {0, 0.055f}}, 14);
    }
    return std::move(shape.mesh);
}

// Trumpets that play a tune.
MeshData AirHorns(const TruckShape& truck, int variant) {
    Shape shape;
    shape.look = variant == 1 ? Chrome : variant == 2 ? Painted : Golden;
    const int horns = variant == 1 ? 3 : variant == 2 ? 5 : 6;
    for (int horn = 0; horn < horns; ++horn) {
        const float length = 0.46f - 0.05f * horn;
        const float3 foot = truck.OnRoof(0.13f * (horn - (horns - 1) / 2.0f), 0.85f) +
                            float3(0, 0.07f, 0);
        const auto forward = shape.Move(Shifted(foot) * Turned(90, {1, 0, 0}));
        shape.Lathe(
            {{0, 0}, {0.022f, 0.005f}, {0.018f, 0.05f}, {0.022f, length * 0.7f},
                {0.036f, length * 0.9f}, {0.058f, length}, {0.05f, length}, {0, length * 0.8f}},
            12);
    }
    shape.look = Black;
    shape.Box(truck.OnRoof(0, 0.8f) + float3(0, 0.02f, 0), {0.14f * horns, 0.05f, 0.08f}, 0.012f);
    return std::move(shape.mesh);
}

// Beacons that turn, a bar in all colours, or white flashes under the bumper; and the last two as the
// police have them. Their light comes from the pictures of their lamps, which lie across the truck.
MeshData Strobes(const TruckShape& truck, int variant) {
    Shape lamps, housing;
    housing.look = Black;
    const float half = truck.cab.halfWidth(truck.cab.eave) - 0.2f;
    if (variant == 1) {
        for (const float x : {-0.8f, 0.8f}) {
            const float3 foot = truck.OnRoof(x * half, 0.45f);
            const auto there = lamps.Move(Shifted(foot));
            lamps.Lathe({{0.075f, 0.03f}, {0.072f, 0.13f}, {0.05f, 0.16f}, {0, 0.165f}}, 16);
            housing.Box(foot + float3(0, 0.01f, 0), {0.19f, 0.06f, 0.19f}, 0.02f);
        }
        // Each shows all of its picture, all round.
        for (size_t i = 0; i < lamps.mesh.positions.size(); ++i) {
            const float3 out = lamps.mesh.normals[i];
            lamps.mesh.uvs[i] = {0.5f + std::atan2(out.x, out.z) / (2 * Pi), 0.5f};
        }
        return WithParts("", {&lamps, &housing});
    }
    const bool onRoof = variant % 2 == 0;
    const int count = onRoof ? 8 : 4;
    const float height = truck.cab.sill + 0.05f;
    for (int lamp = 0; lamp < count; ++lamp) {
        const float share = (float(lamp) + 0.5f) / float(count), x = (2 * share - 1) * half;
        const float3 at = onRoof ? truck.OnRoof(0, 0.45f) + float3(x, 0.09f, 0)
                                 : float3(x, height, truck.cab.nose(height) + 0.045f);
        const size_t first = lamps.mesh.positions.size();
        lamps.Box(at,
            onRoof ? float3(1.8f * half / float(count), 0.07f, 0.16f)
                   : float3(0.15f, 0.05f, 0.02f),
            0.012f);
        for (size_t i = first; i < lamps.mesh.uvs.size(); ++i)
            lamps.mesh.uvs[i] = {share, 0.5f};
        if (!onRoof) housing.Box(at - float3(0, 0, 0.012f), {0.18f, 0.075f, 0.024f}, 0.01f);
    }
    if (onRoof)
        housing.Box(
            truck.OnRoof(0, 0.45f) + float3(0, 0.03f, 0), {2 * half + 0.08f, 0.06f, 0.2f}, 0.02f);
    return WithParts("", {&lamps, &housing});
}
