/*
 * Builds the statue on its plinth for the landmark asked for, and the fishing boats that lie by
 * the shore. Each statue is drawn around its own origin with its foot near height 0, so
 * MakeLandmark only has to set the plinth, lift the shape onto it and call the function from its
 * table. AddPlinth carries the forecourts' monuments as well, and AddFishingBoat is both a statue
 * and the boat that MakeBoats repeats. Several curved parts come from small formulas that turn a
 * share of the length or height into a point.
 */
#include "content/depot/sites/SitePieces.h"

// The radius is that of the top; the foot reaches 0.5 further, so the boat's 3.2 takes up 3.7. The
// look is navy afterwards, so whatever is drawn next has to set its own.
void AddPlinth(Shape& shape, float radius) {
    shape.look = {0xB9B1A2, 0.85f};
    shape.Lathe(
        {{radius + 0.5f, 0}, {radius + 0.5f, 0.25f}, {radius + 0.5f, 0.25f}, {radius + 0.1f, 0.3f},
            {radius, PlinthHeight}, {radius, PlinthHeight}, {0, PlinthHeight}},
        24);
    shape.look = {palette::Navy, 0.5f};
    shape.Lathe({{radius + 0.06f, 0.62f}, {radius + 0.07f, 0.85f}}, 24);
}

namespace {

// The tree of life that opens and ends each shadow play: a golden leaf with a red back.
void AddTreeOfLife(Shape& shape) {
    constexpr float Height = 5.6f, HalfWidth = 1.75f, Thick = 0.12f;
    // The sine peaks where up to the power of 0.62 is 0.5, at about 0.33, so the leaf is widest a
    // third of the way up. The last term gives the foot a width of 0.12 where the sine is still 0.
    const auto width = [](float up) {  // widest low down, ending in a slender tip
        return HalfWidth * std::pow(std::sin(Pi * std::pow(up, 0.62f)), 0.8f) + 0.12f * (1 - up);
    };
    // Draws one face of the leaf. For the front u runs the other way, so that the two sheets face
    // opposite ways although they have the same outline. A smaller share shrinks the leaf towards
    // its foot.
    const auto leaf = [&](float side, float share, float out) {
        shape.Sheet(8, 28, [=](float u, float v) {
            const float across = (side > 0 ? 1 - u : u) * 2 - 1;
            return float3(across * width(v) * share, 0.25f + v * Height * share, side * out);
        });
    };
    shape.look = {palette::Red, 0.5f};
    leaf(1, 1, Thick);
    leaf(-1, 1, Thick);
    shape.look = {palette::Gold, 0.3f, 1};
    leaf(1, 0.9f, Thick + 0.03f);
    leaf(-1, 0.9f, Thick + 0.03f);
    // Its trunk, branches and the house below.
    shape.look = {0x6B3A1E, 0.5f};
    for (const int side : {-1, 1}) {
        const float z = side * (Thick + 0.06f);
        shape.Limb({0, 0.4f, z}, {0, 4.6f, z}, 0.11f, 0.03f, 6, 1);
        for (int i = 0; i < 7; ++i) {
            const float up = 1.7f + i * 0.42f, reach = 1.25f - i * 0.15f;
            for (const int way : {-1, 1}) {
                shape.Limb({0, up, z}, {way * reach, up + 0.5f, z}, 0.05f, 0.02f, 5, 1);
                shape.Ball({way * reach, up + 0.55f, z}, {0.13f, 0.13f, 0.05f}, 6);
            }
        }
        shape.Box({0, 0.75f, z}, {1.5f, 0.5f, 0.08f}, 0.02f);
        shape.Box({0, 1.15f, z}, {1.9f, 0.16f, 0.1f}, 0.02f);
    }
}

// A fishing boat in the colours of the north coast, on two trestles.
void AddFishingBoat(Shape& shape) {
    constexpr float Half = 4.2f, Beam = 1.15f, Deep = 1.25f;
    constexpr uint32_t Stripes[] = {0x2F6FA8, palette::Cream, palette::Red, palette::Gold};
    // Gives only the half where z is 0 or more; the callers mirror it. `end` is 0 amidships and 1
    // at bow and stern, where it closes the width to 0 and lifts the rim: the top edge climbs from
    // 1.85 to 2.95. The keel, with up at 0, stays at 0.6 all along and so rests level on the
    // trestles.
    const auto hull = [&](float along, float up) {  // both -1 to 1 and 0 to 1
        const float end = std::pow(std::abs(along), 2.4f);
        const float width = Beam * (1 - end) * std::pow(up, 0.45f);
        return float3(along * (Half + 0.5f * up), 0.6f + Deep * up + 1.1f * end * up, width);
    };
    for (int band = 0; band < 4; ++band) {
        shape.look = {Stripes[band], 0.45f};
        // Each stripe starts where the last one ended: 0 to 0.55, then on to 0.7, 0.85 and 1.
        const float low = band == 0 ? 0 : 0.4f + 0.15f * band, high = 0.55f + 0.15f * band;
        for (const int side : {-1, 1}) {
            shape.Sheet(20, 3, [&](float u, float v) {
                const float along = (side > 0 ? 1 - u : u) * 2 - 1;
                float3 at = hull(along, Blend(low, high, v));
                at.z *= side;
                return at;
            });
        }
    }
    shape.look = {palette::Wood, 0.7f};
    // The deck spans the hull at 0.86 of its depth, with v going from one side to the other, and
    // stops at 0.85 of the way to either end.
    shape.Sheet(12, 2, [&](float u, float v) {
        float3 at = hull(u * 1.7f - 0.85f, 0.86f);
        return float3(at.x, at.y, at.z * (v * 2 - 1));
    });
    shape.look = {palette::Cream, 0.6f};
    shape.Box({-1.2f, 2.5f, 0}, {1.7f, 1.3f, 1.2f}, 0.06f);
    shape.look = {0x2F6FA8, 0.5f};
    shape.Box({-1.2f, 3.2f, 0}, {2.1f, 0.1f, 1.5f}, 0.04f);
    shape.look = {palette::Wood, 0.7f};
    shape.Limb({1.1f, 1.7f, 0}, {1.1f, 5.6f, 0}, 0.07f, 0.04f, 6, 1);
    shape.Limb({1.1f, 5.4f, 0}, {4.5f, 3.1f, 0}, 0.015f, 0.015f, 4, 1);
    shape.Limb({1.1f, 5.4f, 0}, {-4.4f, 3.1f, 0}, 0.015f, 0.015f, 4, 1);
    constexpr uint32_t Flags[] = {palette::Red, palette::Cream, palette::Gold, 0x3E8E63};
    for (int i = 1; i < 9; ++i) {
        const float share = i / 9.0f;
        shape.look = {Flags[i % 4], 0.8f};
        shape.Box({Blend(1.1f, -4.4f, share), Blend(5.4f, 3.1f, share) - 0.17f, 0},
            {0.26f, 0.3f, 0.02f}, 0.004f);
    }
    shape.look = {palette::Bark, 0.8f};
    for (const float x : {-2.2f, 2.0f})
        shape.Box({x, 0.35f, 0}, {0.3f, 0.7f, 1.6f}, 0.03f);
}

// The prawn of Cirebon, curled as if it had just been served.
void AddPrawn(Shape& shape) {
    constexpr int Rings = 9;
    constexpr uint32_t Shell = 0xD8622E;
    const auto spine = [](float share) {  // from the head over the back to the tail
        const float turn = Blend(-0.35f, 3.5f, share) + 0.3f;
        return float3(std::cos(turn) * 1.9f, 2.5f + std::sin(turn) * 1.9f, 0);
    };
    for (int i = 0; i < Rings; ++i) {
        // Each ring runs a quarter of a ring into the next and tapers to 0.82 of its thickness, so
        // the next one starts thicker and its edge shows like a plate of the shell.
        const float share = float(i) / Rings, next = (i + 1.25f) / Rings;
        const float thick = Blend(0.78f, 0.3f, share);
        shape.look = {Varied(Shell, i % 2 ? 0.12f : -0.06f), 0.35f};
        shape.Limb(spine(share), spine(next), thick, thick * 0.82f, 14, 4);
        if (i < 2) continue;
        for (const int side : {-1, 1}) {  // its legs point inwards
            const float3 hip = Blend(spine(share), float3(0, 2.5f, 0), 0.3f);
            const float3 foot = Blend(spine(share), float3(0, 2.5f, 0), 0.72f);
            shape.Limb(hip + float3(0, 0, side * 0.25f), foot + float3(0, 0, side * 0.45f), 0.07f,
                0.03f, 6, 1);
        }
    }
    const float3 tail = spine(1.08f);
    for (const float turn : {-35.0f, 0.0f, 35.0f}) {
        const auto fan = shape.Move(Shifted(tail) * Turned(turn, {0, 0, 1}));
        shape.look = {Varied(Shell, -0.1f), 0.35f};
        shape.Ball({0.25f, -0.55f, 0}, {0.24f, 0.65f, 0.1f}, 10);
    }
    const float3 head = spine(0);
    shape.Limb(head, head + float3(0.5f, 1.0f, 0), 0.55f, 0.08f, 10, 2);
    shape.look = {palette::Dark, 0.2f};
    for (const int side : {-1, 1})
        shape.Ball(head + float3(0.42f, 0.25f, side * 0.5f), float3(0.16f), 10);
    shape.look = {Varied(Shell, -0.2f), 0.4f};
    for (const int side : {-1, 1}) {
        shape.Pipe(
            {head + float3(0.4f, 0.6f, side * 0.25f), head + float3(1.4f, 2.1f, side * 0.6f),
                head + float3(0.6f, 3.3f, side * 1.0f), head + float3(-1.2f, 3.9f, side * 1.3f)},
            0.04f, 6);
    }
}

// Probolinggo's mangoes, still on their twig.
void AddMangoes(Shape& shape) {
    struct Fruit {
        float3 at;
        float size, lean;
        uint32_t colour;
    };
    constexpr Fruit Fruits[] = {{{-0.75f, 1.75f, 0}, 1.55f, 14, 0xE3A52E},
        {{1.05f, 1.35f, 0.35f}, 1.2f, -20, 0xC9B23A}, {{0.2f, 1.05f, -1.05f}, 1, 8, 0x9DAE3C}};
    for (const Fruit& fruit : Fruits) {
        // Scaled first, then leaned, then set down. The height has to suit the size: 1.75 - 1.1 *
        // 1.55 is about 0.05, so the largest fruit, before it leans, just clears the plinth.
        const auto at = shape.Move(Shifted(fruit.at) * Turned(fruit.lean, {0, 0, 1}) *
                                   glm::scale(mat4(1), float3(fruit.size)));
        shape.look = {fruit.colour, 0.35f};
        shape.Loft({{-1.1f, 0.02f, 0.02f}, {-1.0f, 0.42f, 0.38f}, {-0.6f, 0.78f, 0.7f},
                       {0, 0.92f, 0.82f}, {0.55f, 0.8f, 0.74f, 0.04f}, {0.95f, 0.45f, 0.42f, 0.06f},
                       {1.08f, 0.05f, 0.05f, 0.06f}},
            20, 3);
        shape.look = {0xC7512C, 0.35f};  // the cheek that the sun has touched
        shape.Ball({-0.34f, 0.42f, 0}, {0.61f, 0.56f, 0.7f}, 14);
        shape.look = {palette::Bark, 0.8f};
        shape.Limb({0, 1.0f, 0.06f}, {0.12f, 1.5f, 0.06f}, 0.07f, 0.05f, 6, 1);
    }
    shape.look = {0x3F6B35, 0.6f};
    for (int i = 0; i < 5; ++i) {
        const auto leaf = shape.Move(
            Shifted({-0.6f, 3.7f, 0}) * Turned(i * 72.0f, {0, 1, 0}) * Turned(62, {1, 0, 0}));
        shape.Ball({0, 1.0f, 0}, {0.3f, 1.1f, 0.05f}, 10);
    }
}

// An elephant of Lampung, with a cloth on its back.
void AddElephant(Shape& shape) {
    constexpr uint32_t Hide = 0x7D7A78;
    shape.look = {Hide, 0.8f};
    shape.Ball({0, 2.45f, -0.2f}, {1.15f, 1.2f, 1.85f}, 20);
    shape.Ball({0, 3.05f, 1.95f}, {0.72f, 0.85f, 0.75f}, 16);
    // The sign of x gives the side, so one pass draws two legs, a tusk and an ear.
    for (const float x : {-0.62f, 0.62f}) {
        for (const float z : {-1.2f, 0.95f})
            shape.Limb({x, 2.1f, z}, {x, 0.2f, z}, 0.46f, 0.36f, 12, 3);
        shape.Limb({x * 0.55f, 2.75f, 2.5f}, {x * 0.75f, 2.3f, 3.25f}, 0.1f, 0.03f, 6, 1);
        const auto ear = shape.Move(
            Shifted({x * 1.3f, 3.05f, 1.65f}) * Turned(x > 0 ? 28 : -28, {0, 1, 0}));
        shape.Ball({0, 0, 0}, {0.62f, 0.8f, 0.08f}, 12);
    }
    // Its trunk greets the guests.
    shape.look = {Varied(Hide, 0.03f), 0.8f};
    const float3 trunk[] = {{0, 3.0f, 2.5f}, {0, 2.3f, 3.1f}, {0, 2.0f, 3.75f}, {0, 2.5f, 4.3f},
        {0, 3.3f, 4.35f}, {0, 3.75f, 4.05f}};
    // Each piece starts at the radius where the one before ended, from 0.36 down to 0.11 at the
    // tip.
    for (int i = 0; i < 5; ++i)
        shape.Limb(trunk[i], trunk[i + 1], 0.36f - i * 0.05f, 0.31f - i * 0.05f, 12, 3);
    shape.Limb({0, 2.7f, -2.0f}, {0, 1.6f, -2.3f}, 0.07f, 0.04f, 6, 1);
    shape.look = {palette::Dark, 0.2f};
    for (const int side : {-1, 1})
        shape.Ball({side * 0.62f, 3.3f, 2.35f}, float3(0.07f), 8);
    shape.look = {palette::Red, 0.7f};
    // Only a little larger than the body and set 0.07 higher, the cloth shows on the back while
    // the belly hides it from below.
    shape.Ball({0, 2.52f, -0.2f}, {1.19f, 1.2f, 0.85f}, 20);
    shape.look = {palette::Gold, 0.35f, 1};
    shape.Ball({0, 2.54f, -0.2f}, {1.16f, 1.21f, 0.3f}, 20);
    shape.Ball({0, 3.7f, 2.05f}, {0.4f, 0.25f, 0.45f}, 12);
}

}  // namespace

// What each town is proud of, larger than life. Every driver knows by it where he is.
MeshData MakeLandmark(Landmark landmark) {
    struct Statue {
        float plinth, size;
        void (*add)(Shape&);
    };
    constexpr Statue Statues[] = {{1.9f, 1, AddTreeOfLife}, {3.2f, 1, AddFishingBoat},
        {2.2f, 1, AddPrawn}, {2.5f, 1.05f, AddMangoes}, {2.9f, 1.1f, AddElephant}};
    const Statue& statue = Statues[int(landmark)];
    Shape shape;
    AddPlinth(shape, statue.plinth);
    const auto up = shape.Move(
        Shifted({0, PlinthHeight, 0}) * glm::scale(mat4(1), float3(statue.size)));
    statue.add(shape);
    return std::move(shape.mesh);
}

MeshData MakeBoats() {
    // On the beach the keel comes to 0.6 - 0.75 = -0.15, sunk into the sand at 0.08, which also
    // buries the trestles, whose tops are at -0.05. The two boats beyond the shore line sit lower,
    // with the keel at -0.5 and the water at 0.06.
    constexpr float4 Boats[] = {{68, -0.75f, -24, 70}, {71, -0.75f, -10, 100}, {69, -0.75f, 16, 60},
        {96, -1.1f, -2, 20}, {128, -1.1f, 30, 150}};  // x, y, z and heading
    Shape shape;
    for (const float4& boat : Boats) {
        const auto at = shape.Move(Shifted(float3(boat)) * Turned(boat.w, {0, 1, 0}));
        AddFishingBoat(shape);
    }
    return std::move(shape.mesh);
}
