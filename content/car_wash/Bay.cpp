#include "content/car_wash/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float Eaves = 4.15f, Rise = BayCrown - Eaves;
constexpr float HalfLength = BayLength / 2, ScreenHeight = 2.15f;
constexpr uint32_t White = 0xEFF1EE, Clear = 0x27434E, Screen = 0x1F5B6B, Neon = 0x3FB4FF;

// Of the arch, from the left eaves over the crown to the right ones.
float3 OnArch(float share, float z, float lift = 0) {
    const float turn = Pi * (1 - share);
    return {std::cos(turn) * (BayPosts + lift), Eaves + std::sin(turn) * (Rise + lift), z};
}

void AddArch(Shape& shape, float z, float radius, float lift = 0) {
    const int parts = Quality::Now().plain ? 10 : 16;
    std::vector<float3> points;
    for (int i = 0; i <= parts; ++i)
        points.push_back(OnArch(float(i) / float(parts), z, lift));
    shape.Pipe(points, radius, 6);
}

}  // namespace

MeshData MakeBayFrame() {
    Shape solid;
    for (float z : BayRibs) {
        solid.look = {White, 0.35f};
        AddArch(solid, z, 0.1f);
        for (int side : {-1, 1}) {
            solid.look = {White, 0.35f};
            solid.Box({side * BayPosts, Eaves / 2, z}, {0.24f, Eaves, 0.24f}, 0.05f);
            solid.look = {palette::Navy, 0.5f};
            solid.Box({side * BayPosts, 0.45f, z}, {0.34f, 0.9f, 0.34f}, 0.05f);
            solid.look = {palette::Gold, 0.35f, 0.4f};
            solid.Box({side * BayPosts, 0.93f, z}, {0.36f, 0.06f, 0.36f}, 0.02f);
        }
    }
    for (int side : {-1, 1}) {
        solid.look = {White, 0.35f};
        solid.Box({side * BayPosts, Eaves, 0}, {0.2f, 0.26f, BayLength}, 0.05f);
        // Two tubes of light hang below the eaves.
        solid.look = {.colour = 0xE6FAFF, .roughness = 0.4f, .glow = 1};
        solid.Box(
            {side * (BayPosts - 0.16f), Eaves - 0.1f, 0}, {0.07f, 0.07f, BayLength - 1}, 0.02f);

        solid.look = {palette::Chrome, 0.3f, 1};
        for (int field = -1; field <= 1; ++field) {
            solid.Box({side * BayPosts, ScreenHeight + 0.06f, float(field) * BayLength / 3},
                {0.07f, 0.06f, BayLength / 3 - 0.4f}, 0.02f);
        }
    }
    // By night both ends are drawn in light.
    solid.look = {.colour = Neon, .roughness = 0.4f, .glow = 1};
    for (int end : {-1, 1})
        AddArch(solid, float(end) * (HalfLength + 0.13f), 0.045f, 0.02f);
    return std::move(solid.mesh);
}

// Clear sheets between the arches: from above one still sees the car. What splashes stays in the
// bay.
MeshData MakeBayGlass() {
    Shape glass;
    glass.look = {.colour = Clear, .roughness = 0.12f, .alpha = 0.14f};
    for (const bool outside : {true, false}) {
        glass.Sheet(1, 12, [=](float u, float v) {
            const float z = std::lerp(-HalfLength, HalfLength, outside ? u : 1 - u);
            return OnArch(v, z, outside ? 0.07f : 0.05f);
        });
    }
    glass.look = {.colour = Screen, .roughness = 0.1f, .alpha = 0.3f};
    for (int side : {-1, 1}) {
        for (int field = -1; field <= 1; ++field) {
            glass.Box({side * BayPosts, ScreenHeight / 2 + 0.25f, float(field) * BayLength / 3},
                {0.03f, ScreenHeight - 0.5f, BayLength / 3 - 0.5f}, 0.005f);
        }
    }
    return std::move(glass.mesh);
}
