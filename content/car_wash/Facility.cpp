#include "content/car_wash/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr uint32_t Water = 0x1F8FE0, Sponge = 0xFFC53D, Foam = 0xF2F8FA, Coral = 0xE8604C,
                   Steel = 0xC9CCD0;

// A rope that hangs through, with something at each step.
void Hang(float3 from, float3 to, float slack, int count,
    const std::function<void(float3 at, float3 next, int i)>& thing) {
    const auto place = [&](int i) {
        const float share = float(i) / float(count);
        return glm::mix(from, to, share) - float3(0, slack * 4 * share * (1 - share), 0);
    };
    for (int i = 0; i < count; ++i)
        thing(place(i), place(i + 1), i);
}

// Seen from both sides.
void AddPennant(Shape& shape, float3 left, float3 right, float drop) {
    const float3 tip = (left + right) / 2.0f - float3(0, drop, 0);
    const float3 out = glm::normalize(glm::cross(right - left, tip - left));
    for (const float3 normal : {out, -out}) {
        const uint32_t first = shape.Vertex({left, normal});
        shape.Vertex({right, normal});
        shape.Vertex({tip, normal});
        shape.Triangle(first, first + 1, first + 2);
    }
}

void AddFeatherFlag(Shape& shape, float3 at, uint32_t colour) {
    constexpr float Height = 3.9f;
    const auto moved = shape.Move(Shifted(at) * Turned(-28, {0, 1, 0}));
    shape.look = {palette::Steel, 0.6f};
    shape.Lathe({{0.26f, 0}, {0.24f, 0.1f}, {0, 0.1f}}, 12);
    shape.look = {Steel, 0.3f, 0.8f};
    shape.Pipe({{0, 0.1f, 0}, {0, 3.1f, 0}, {0.14f, 3.7f, 0}, {0.5f, Height, 0}}, 0.022f, 6);
    for (const float side : {-1.0f, 1.0f}) {
        const auto cloth = [side](float u, float v) {
            const float bulge = 0.06f * std::sin(v * 7) * u;
            const float top = std::pow(v, 6.0f);
            const float x = 0.03f + u * (0.78f - 0.28f * top) + 0.12f * top;
            return float3(
                side > 0 ? x : 0.81f - (0.84f - x), 0.9f + v * 2.75f + u * 0.2f * v, bulge);
        };
        shape.look = {colour, 0.8f};
        shape.Sheet(4, 10, [&](float u, float v) { return cloth(side > 0 ? u : 1 - u, v); });
    }
    // A drop on the cloth.
    shape.look = {Foam, 0.6f};
    const auto flat = shape.Move(glm::scale(mat4(1), float3(1, 1, 0.4f)));
    shape.Limb({0.42f, 2.05f, 0}, {0.42f, 2.52f, 0}, 0.19f, 0.01f, 14, 3);
}

}  // namespace

// Where the owner looks up what could be better: a click on it opens the upgrades.
MeshData MakeUpgradeStation() {
    Shape shape;
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0, 0.05f, 0}, {0.95f, 0.1f, 0.7f}, 0.03f);
    shape.look = {Foam, 0.35f};
    shape.Box({0, 0.62f, 0.06f}, {0.34f, 1.1f, 0.2f}, 0.06f);
    const auto head = shape.Move(Shifted({0, 1.45f, 0}) * Turned(-14, {1, 0, 0}));
    shape.look = {Water, 0.3f};
    shape.Box({0, 0, 0.02f}, {1.05f, 0.78f, 0.14f}, 0.05f);
    shape.look = {0x0B2C4A, 0.2f, 0, 0.3f};
    shape.Box({0, 0, -0.06f}, {0.93f, 0.66f, 0.03f}, 0.01f);
    shape.look = {Sponge, 0.4f, 0, 1};
    for (int i = 0; i < 3; ++i) {
        const float height = 0.14f + 0.13f * float(i), x = -0.27f + 0.19f * float(i);
        shape.Box({x, -0.24f + height / 2, -0.08f}, {0.12f, height, 0.02f}, 0.01f);
    }
    shape.Limb({0.31f, -0.2f, -0.08f}, {0.31f, 0.2f, -0.08f}, 0.025f, 0.025f, 6, 1);
    for (int side : {-1, 1})
        shape.Limb({0.31f, 0.22f, -0.08f}, {0.31f + 0.09f * float(side), 0.1f, -0.08f}, 0.025f,
            0.025f, 6, 1);
    return std::move(shape.mesh);
}

// Pennants over the ways into the bays.
MeshData MakePennants() {
    constexpr uint32_t Colours[] = {Water, Foam, Sponge, Coral};
    constexpr float3 Ropes[][2] = {{{-0.4f, 5, -8}, {-10, 5.7f, -27.8f}},
        {{12, 5, -8}, {10, 5.7f, -27.8f}}, {{-0.4f, 5, -8}, {10, 5.7f, -27.8f}}};
    Shape shape;
    for (const auto& [from, to] : Ropes) {
        Hang(from, to, 0.8f, 26, [&](float3 at, float3 next, int i) {
            shape.look = {Foam, 0.8f};
            shape.Limb(at, next, 0.012f, 0.012f, 4, 0);
            shape.look = {Colours[i % 4], 0.85f};
            AddPennant(shape, glm::mix(at, next, 0.08f), glm::mix(at, next, 0.92f), 0.62f);
        });
    }
    return std::move(shape.mesh);
}

MeshData MakeFeatherFlags() {
    Shape shape;
    AddFeatherFlag(shape, {0, 0.1f, -20.6f}, Water);
    AddFeatherFlag(shape, {12, 0.1f, -20.6f}, Coral);
    AddFeatherFlag(shape, {-12.2f, 0, -20.4f}, 0xF0A92E);
    AddFeatherFlag(shape, {22.3f, 0, -20}, Water);
    return std::move(shape.mesh);
}

// Bulbs over the tables, which make the evening long.
MeshData MakeStringLights() {
    constexpr float3 Posts[] = {{-25.4f, 3.9f, -19.6f}, {-12.6f, 3.9f, -19.6f},
        {-25.4f, 3.9f, -9.4f}, {-12.6f, 3.9f, -9.4f}};
    constexpr int Ropes[][2] = {{0, 1}, {2, 3}, {0, 3}, {1, 2}};
    Shape shape;
    for (const float3& top : Posts) {
        shape.look = {0x8A5A34, 0.7f};
        shape.Limb({top.x, 0, top.z}, top + float3(0, 0.1f, 0), 0.06f, 0.045f, 8, 1);
    }
    for (const auto& [from, to] : Ropes) {
        Hang(Posts[from], Posts[to], 0.6f, 16, [&](float3 at, float3 next, int i) {
            shape.look = {palette::Dark, 0.8f};
            shape.Limb(at, next, 0.012f, 0.012f, 4, 0);
            if (i == 0) return;
            shape.look = {palette::TubeLight, 0.4f, 0, 1};
            shape.Ball(at - float3(0, 0.11f, 0), {0.075f, 0.1f, 0.075f}, 8);
        });
    }
    return std::move(shape.mesh);
}

// As if the foam had got away. One sees through them, and their thin skin shimmers.
MeshData MakeGiantBubbles() {
    struct Bubble {
        float x, z, radius;
    };
    constexpr Bubble Bubbles[] = {{-0.4f, -17.4f, 0.55f}, {0.5f, -16.6f, 0.38f}, {-0.3f, -16, 0.3f},
        {11.7f, -17.3f, 0.5f}, {12.5f, -16.5f, 0.4f}, {11.8f, -15.9f, 0.28f}, {23.6f, -24.5f, 0.85f},
        {25, -24, 0.55f}, {24.2f, -23, 0.4f}, {-13, -31.4f, 0.8f}, {-14.5f, -31.8f, 0.5f}};
    constexpr float3 Shimmer[] = {{0.45f, 0.8f, 1}, {1, 0.62f, 0.86f}, {1, 0.92f, 0.6f}};
    Shape shape;
    for (const auto& [x, z, radius] : Bubbles) {
        const size_t first = shape.mesh.colours.size();
        shape.look = {.roughness = 0.05f, .alpha = 0.3f};
        shape.Ball({x, radius, z}, float3(radius), 22);
        for (size_t i = first; i < shape.mesh.colours.size(); ++i) {
            const float3 out = shape.mesh.normals[i];
            const float film = 1.5f + 1.49f * std::sin(4 * out.y + 1.5f * std::sin(2 * out.x + x) + out.z);
            const int band = int(film);
            const float3 colour = glm::mix(Shimmer[band], Shimmer[(band + 1) % 3], film - float(band));
            const glm::uvec3 bytes(colour * 255.0f);
            shape.mesh.colours[i] = ColourBytes(bytes.r << 16 | bytes.g << 8 | bytes.b);
        }
    }
    return std::move(shape.mesh);
}

// Sits on the sign, and is known in the whole town.
MeshData MakeGiantDuck() {
    Shape shape;
    const auto place = shape.Move(
        Shifted({9.6f, SignPlace.y + 0.95f, SignPlace.z + 0.35f}) * Turned(158, {0, 1, 0}));
    constexpr uint32_t Yellow = 0xFFD02E, Beak = 0xF0802A;
    shape.look = {Yellow, 0.28f};
    shape.Loft(
        {{0, 0.3f, 0.45f}, {0.14f, 0.66f, 0.92f}, {0.5f, 0.84f, 1.12f},
            {0.82f, 0.68f, 0.92f, 0.05f}, {1.06f, 0.36f, 0.45f, 0.28f}, {1.2f, 0.2f, 0.2f, 0.36f}},
        22, 3);
    shape.Limb({0, 0.68f, -0.82f}, {0, 1.08f, -1.22f}, 0.34f, 0.1f, 12, 3);
    shape.Ball({0, 1.58f, 0.46f}, {0.56f, 0.54f, 0.56f}, 22);
    for (int side : {-1, 1})
        shape.Ball({0.76f * float(side), 0.6f, -0.12f}, {0.16f, 0.3f, 0.56f}, 14);
    shape.look = {Beak, 0.35f};
    shape.Ball({0, 1.5f, 1.02f}, {0.27f, 0.075f, 0.25f}, 14);
    shape.Ball({0, 1.42f, 0.98f}, {0.22f, 0.06f, 0.2f}, 14);
    for (int side : {-1, 1}) {
        shape.look = {palette::Dark, 0.1f};
        shape.Ball({0.25f * float(side), 1.72f, 0.9f}, {0.085f, 0.11f, 0.06f}, 12);
        shape.look = {0xFFFFFF, 0.3f, 0, 0.6f};
        shape.Ball({0.23f * float(side), 1.77f, 0.95f}, {0.03f, 0.035f, 0.02f}, 8);
    }
    return std::move(shape.mesh);
}
