#include "content/trucks/TruckMods.h"

#include "content/trucks/TruckParts.h"

namespace {

using namespace looks;

constexpr Look Painted{.colour = palette::Red, .roughness = 0.35f};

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
    constexpr uint32_t Light[] = {0xFF9A1F, 0xF4F8FF, 0x3C8CFF};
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
        shape.look = {.colour = Light[variant - 1], .roughness = 0.12f, .glow = 0.8f};
        shape.Lathe({{0.06f, 0.036f}, {0.04f, 0.05f}, {0, 0.055f}}, 14);
    }
    return std::move(shape.mesh);
}

// Trumpets that play a tune.
MeshData AirHorns(const TruckShape& truck, int variant) {
    Shape shape;
    shape.look = variant == 1 ? Chrome : Painted;
    const int horns = variant == 1 ? 3 : 5;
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

// Canvas over hoops. It stays open at the back, and high enough for what lies below.
MeshData Tarpaulin(const TruckShape& truck, int variant) {
    constexpr uint32_t Canvas[] = {0x2F5F86, 0xD8852A, 0x4F6B3A};
    Shape shape;
    const Bed& bed = truck.bed;
    const float foot = bed.floor + bed.walls - 0.12f,
                rise = bed.kind == BedKind::Pickup ? 0.72f : 1.05f;
    const int hoops = std::max(4, int(bed.Length() / 0.9f));
    const auto arch = [&](float u) {  // from the left wall over to the right one
        const float turn = Pi * u, c = std::cos(turn), s = std::sin(turn);
        const float round = std::pow(std::pow(std::abs(c), 3.6f) + std::pow(s, 3.6f), -1 / 3.6f);
        return float2(
            -c * round * (bed.halfWidth + 0.025f), foot + rise * std::min(s * round, 1.0f));
    };
    for (const float inside : {0.0f, 1.0f}) {
        shape.look = {
            .colour = Varied(Canvas[variant - 1], inside > 0 ? -0.35f : 0), .roughness = 0.95f};
        shape.Patch(Steps(22), Steps(hoops * 2), [&](float u, float v) {
            const float2 at = arch(u), next = arch(std::min(u + 0.01f, 1.0f)),
                         last = arch(std::max(u - 0.01f, 0.0f));
            const float sag = 0.018f * (1 - std::abs(std::cos(v * hoops * Pi)));
            const float3 out = Unit(float3(last.y - next.y, next.x - last.x, 0)) *
                               (inside > 0 ? -1.0f : 1.0f);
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

bool HasOpenBed(const TruckShape& truck) {
    return !truck.trailer && truck.bed.kind != BedKind::Box;
}

}  // namespace

const std::vector<TruckMod>& TruckMods() {
    static const std::vector<TruckMod> mods{{"BumperGuard", 3, BumperGuard},
        {"RoofLamps", 3, RoofLamps}, {"AirHorns", 2, AirHorns},
        {"Tarpaulin", 3, Tarpaulin, HasOpenBed}};
    return mods;
}

std::string ModName(const TruckMod& mod, int variant) {
    return mod.key + "_" + std::to_string(variant);
}
