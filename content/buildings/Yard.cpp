/*
 * Builds yard and street props from lathed, boxed and piped pieces, straight into the caller's
 * Shape. What shape.look holds applies to the pieces added after it, so each look is set first;
 * AddPicture sets none and takes what the caller left there. A move lasts as long as the object
 * that shape.Move returns, which is why those are kept in named variables. Kerb and stripe use
 * such a move to lay their line along a local z that starts at `from`.
 */
#include "content/buildings/Yard.h"

#include "engine/base/Random.h"

namespace {

// Just above y 0, so that paint doesn't flicker against a ground at that height.
constexpr float PaintHeight = 0.012f;

}  // namespace

void AddLampPost(Shape& shape) {
    shape.look = {palette::Steel, 0.45f};
    shape.Lathe({{0.16f, 0}, {0.15f, 0.45f}, {0.075f, 0.55f}, {0.06f, 6.2f}, {0.001f, 6.2f}}, 8);
    shape.Pipe({{0, 6.1f, 0}, {0, 6.45f, 0.5f}, {0, 6.5f, 1.5f}}, 0.04f, 6);
    shape.Box({0, 6.5f, LampReach}, {0.26f, 0.10f, 0.75f}, 0.035f);
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    // The tube reaches from 6.425 to 6.455 and its housing starts at 6.45, so they overlap a
    // little and the light hangs out below.
    shape.Box({0, LampHeight + 0.04f, LampReach}, {0.20f, 0.03f, 0.62f}, 0.01f);
}

void AddBench(Shape& shape, float length) {
    for (int i = 0; i < 4; ++i) {
        shape.look = {Varied(palette::Wood, i % 2 ? -0.06f : 0), 0.6f};
        shape.Box({0, 0.44f, -0.18f + i * 0.12f}, {length, 0.045f, 0.10f}, 0.012f);
    }
    for (int i = 0; i < 3; ++i) {
        shape.look = {Varied(palette::Wood, i % 2 ? -0.06f : 0), 0.6f};
        shape.Box({0, 0.64f + i * 0.13f, -0.32f - i * 0.02f}, {length, 0.10f, 0.04f}, 0.012f);
    }
    shape.look = {palette::Steel, 0.45f};
    for (int side : {-1, 1})
        shape.Box({side * length * 0.4f, 0.22f, 0}, {0.06f, 0.44f, 0.46f}, 0.015f);
}

void AddFlag(Shape& shape, float height) {
    constexpr float Length = 1.8f, Half = 0.6f;
    shape.look = {palette::PlasterTrim, 0.4f};
    shape.Lathe({{0.22f, 0}, {0.2f, 0.3f}, {0.05f, 0.34f}, {0.035f, height}, {0.001f, height}}, 8);
    shape.look = {palette::Gold, 0.3f, 1};
    shape.Ball({0, height + 0.05f, 0}, float3(0.07f), 8);
    for (int i = 0; i < 2; ++i) {
        shape.look = {i ? palette::Cream : palette::Red, 0.8f};
        // It hangs in folds in the light wind; each side has a sheet of its own.
        for (int side : {-1, 1}) {
            shape.Sheet(8, 2, [&](float u, float v) {
                // The second sheet runs through x backwards, which turns its face the other way,
                // while both share the same folds.
                const float x = 0.05f + (side > 0 ? u : 1 - u) * Length;
                // The factor x / Length keeps the cloth still at the pole and lets it swing wider
                // towards the free end.
                const float fold = 0.13f * std::sin(x * 4.5f) * x / Length;
                return float3(x, height - 0.1f - i * Half - (1 - v) * Half - 0.12f * x, fold);
            });
        }
    }
}

void AddBarrel(Shape& shape, uint32_t colour) {
    shape.look = {colour, 0.55f};
    shape.Lathe(
        {{0.29f, 0}, {0.29f, 0.28f}, {0.305f, 0.30f}, {0.29f, 0.32f}, {0.29f, 0.58f},
            {0.305f, 0.60f}, {0.29f, 0.62f}, {0.29f, 0.88f}, {0.29f, 0.88f}, {0.001f, 0.86f}},
        12);
}

void AddTyres(Shape& shape, int count) {
    // The count is the seed, so a pile of four looks the same each time it is built.
    SeededRandom random(count);
    for (int i = 0; i < count; ++i) {
        const auto moved = shape.Move(
            Shifted({random.Float(-0.05f, 0.05f), i * 0.27f, random.Float(-0.05f, 0.05f)}));
        shape.look = {Varied(palette::Rubber, random.Float(0, 0.3f)), 0.9f};
        shape.Lathe({{0.30f, 0.04f}, {0.40f, 0}, {0.49f, 0.05f}, {0.50f, 0.14f}, {0.49f, 0.22f},
                        {0.40f, 0.27f}, {0.30f, 0.23f}, {0.30f, 0.04f}},
            14);
    }
}

void AddHeap(Shape& shape, float radius, uint32_t colour) {
    struct Load {
        float x, z, size;
    };
    shape.look = {colour, 0.95f};
    for (const Load& load : {Load{0, 0, 1}, {0.42f, 0.2f, 0.8f}, {-0.3f, 0.4f, 0.75f}}) {
        // A unit heap, scaled for each load: with radius 2 the second one reaches 1.6 from its
        // middle at x 0.84, z 0.4. Sunk by 2 cm, its rim doesn't float.
        const auto at = shape.Move(Shifted({load.x * radius, -0.02f, load.z * radius}) *
                                   glm::scale(mat4(1), float3(load.size * radius)));
        shape.Lathe({{1, 0}, {0.82f, 0.07f}, {0.3f, 0.44f}, {0.12f, 0.54f}, {0, 0.56f}}, 14);
    }
}

void AddKerb(Shape& shape, float3 from, float3 to) {
    const auto moved = shape.Move(Along(from, to));
    const float length = glm::distance(from, to);
    // Rounded to whole metres, then stretched to fill the line: 3.4 m gives 3 stones of 1.13 m. At
    // least one, because the length is divided by their number.
    const int stones = std::max(1, int(length + 0.5f));
    for (int i = 0; i < stones; ++i) {
        shape.look = {i % 2 ? 0x2E3134 : palette::RoadWhite, 0.75f};
        shape.Box({0, 0.05f, (i + 0.5f) * length / stones},
            {0.18f, 0.24f, length / stones - 0.015f}, 0.025f);
    }
}

void AddStripe(Shape& shape, float3 from, float3 to, float width, uint32_t colour) {
    const auto moved = shape.Move(Along(from, to));
    const float half = width / 2, length = glm::distance(from, to);
    shape.look = {colour, 0.8f};
    shape.Quad({-half, PaintHeight, 0}, {-half, PaintHeight, length}, {half, PaintHeight, length},
        {half, PaintHeight, 0});
}

void AddArrow(Shape& shape) {
    // The shaft ends at 0.5 and the head starts at 0.45, so no gap shows. The head takes its
    // colour from the look that AddStripe leaves behind.
    AddStripe(shape, {0, 0, -1.4f}, {0, 0, 0.5f}, 0.16f, palette::RoadWhite);
    const float3 up{0, 1, 0};
    const uint32_t tip = shape.Vertex({{0, PaintHeight, 1.6f}, up});
    shape.Vertex({{0.42f, PaintHeight, 0.45f}, up});
    shape.Vertex({{-0.42f, PaintHeight, 0.45f}, up});
    shape.Triangle(tip, tip + 1, tip + 2);
}

void AddPicture(Shape& shape, float2 size) {
    // Who looks at it sees x run from right to left.
    const auto corner = [&](float u, float v) {
        const float2 place = size / 2.0f * float2(1 - 2 * u, 2 * v - 1);
        return shape.Vertex({{place, 0}, {0, 0, 1}, {u, v}});
    };
    const uint32_t first = corner(0, 0);
    corner(0, 1);
    corner(1, 1);
    corner(1, 0);
    shape.Face(first, first + 1, first + 2, first + 3);
}
