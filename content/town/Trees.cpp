#include "content/town/Trees.h"

#include "content/nature/Trees.h"
#include "content/town/Plan.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

#include <array>

namespace {

// The kinds that AddTree grows. Few gardens have the red one.
constexpr uint32_t Greens[] = {0x6E9A45, 0x4F7F36, 0x7FA04A, 0xB2583A, palette::Leaves};
constexpr uint32_t Kinds = std::size(Greens), Red = 3;

void AddTrunk(Shape& shape, float height, float radius) {
    shape.look = {Varied(palette::Bark, -0.1f), 0.9f};
    shape.Lathe({{radius, 0}, {radius * 0.8f, height}}, 3);
}

// A crown is made of several clouds, each an uneven ball of few triangles.
struct Cloud {
    float3 centre, reach;
};
struct Foliage {
    uint32_t green;
    float3 heart;     // of the whole crown: it shades as one soft body
    float low, high;  // leaves grow lighter from there to there
    bool close;       // not hundreds of metres away
};

void AddCloud(Shape& leaves, SeededRandom& random, const Cloud& cloud, const Foliage& foliage) {
    const bool plain = Quality::Now().plain, round = foliage.close;
    const uint32_t sides = round && !plain ? 6 : 5;
    constexpr float Dense = 0.5f, Loose = 1;  // for "leaf"
    const auto normalAt = [&](float3 out, float3 place) {
        return Unit(
            Unit(out / cloud.reach) + Unit(place - foliage.heart) * 0.8f + float3(0, 0.25f, 0));
    };
    const auto add = [&](float3 place, float3 normal, float lighter, float gaps) {
        const float light = SmoothStep(foliage.low, foliage.high, place.y);
        // The red one has its blossoms above.
        const uint32_t colour = foliage.green != Greens[Red] ? foliage.green
                                                             : Mixed(palette::Leaves, Greens[Red],
                                                                   SmoothStep(0.35f, 0.75f, light));
        leaves.look = {
            Varied(colour, Blend(-0.34f, 0.06f, light) + lighter), 0.8f, foliage.close ? gaps : 0};
        return leaves.Vertex({place, normal});
    };
    const auto addSkin = [&](float3 out) {
        const float3 place = cloud.centre + out * cloud.reach;
        return add(place, normalAt(out, place), random.Float(-0.14f, 0.06f),
            out.y < -0.5f ? Loose : Dense);
    };
    const float turned = random.Float(0, 2 * Pi);
    const auto ring = [&](float wide, float up, float shift) {
        uint32_t first = 0;
        for (uint32_t i = 0; i < sides; ++i) {
            const float turn = turned + 2 * Pi * (float(i) + shift) / float(sides),
                        bump = random.Float(0.84f, 1.16f);
            const uint32_t at = addSkin(
                {wide * bump * std::sin(turn), up * bump, wide * bump * std::cos(turn)});
            if (i == 0) first = at;
        }
        return first;
    };
    const uint32_t low = round ? ring(1, 0, 0) : ring(1, -0.5f, 0),
                   high = round ? ring(0.7f, 0.68f, 0.5f) : ring(0.8f, 0.5f, 0.5f),
                   top = addSkin({random.Float(-0.15f, 0.15f), 0.9f, random.Float(-0.15f, 0.15f)}),
                   under = round ? ring(0.7f, -0.7f, 0.5f) : low;
    for (uint32_t i = 0; i < sides; ++i) {
        const uint32_t next = (i + 1) % sides;
        leaves.Triangle(low + i, high + i, low + next);
        leaves.Triangle(high + i, high + next, low + next);
        leaves.Triangle(high + i, top, high + next);
        if (!round) continue;
        leaves.Triangle(under + i, low + i, low + next);
        leaves.Triangle(under + i, low + next, under + next);
    }
    for (uint32_t i = 1; foliage.close && i + 1 < sides; ++i)  // one looks up at it
        leaves.Triangle(under, under + i, under + i + 1);
    // Near by whole twigs lie on it, so that no edge against the sky is straight.
    const int twigs = !foliage.close ? 0 : plain ? 5 : 10;
    for (int i = 0; i < twigs; ++i) {
        const float up = random.Float(-0.6f, 1), turn = random.Float(0, 2 * Pi),
                    flat = std::sqrt(1 - up * up);
        const float3 out{flat * std::sin(turn), up, flat * std::cos(turn)};
        const float3 place = cloud.centre + out * cloud.reach * random.Float(0.94f, 1.09f),
                     normal = normalAt(out, place);
        const float3 any{random.Float(-1, 1), random.Float(-1, 1), random.Float(-1, 1)};
        const float3 along = Unit(glm::cross(normal, any + out * 0.1f)) *
                             (cloud.reach.x * random.Float(0.26f, 0.42f)),
                     across = glm::cross(normal, along) * 0.5f,
                     fold = normal * (cloud.reach.x * random.Float(-0.12f, 0.12f));
        const float lighter = random.Float(-0.12f, 0.2f);
        const uint32_t first = add(place - along, normal, lighter, Loose);
        add(place + across + fold, normal, lighter, Loose);
        add(place + along, normal, lighter, Loose);
        add(place - across + fold, normal, lighter, Loose);
        leaves.Face(first, first + 1, first + 2, first + 3);
    }
}

}  // namespace

void AddGardenTree(Block& block, uint32_t seed) {
    if (seed % Kinds == Red && seed / Kinds % 5) ++seed;
    const bool leafy = block.behind && Regions::Now == Region::Town && !Quality::Now().plain;
    if (block.near || leafy) return AddTree(block, seed);
    const uint32_t kind = seed % Kinds;
    const float height = 7 + float(kind);
    AddTrunk(block.walls, height * 0.5f, 0.28f);
    const auto turned = block.leaves.Move(Turned(float(seed % 360), {0, 1, 0}));
    const Foliage foliage{
        Greens[kind], {0, height * 0.5f, 0}, height * 0.38f, height * 0.9f, block.behind};
    SeededRandom random(seed);
    // One above, the others round it.
    const bool full = block.behind;
    const int around = !full ? 1 : Quality::Now().plain ? 2 : 3;
    for (int i = 0; i < around; ++i) {
        const float turn = 2 * Pi * float(i) / float(around) + random.Float(-0.3f, 0.3f),
                    away = random.Float(0.16f, 0.22f), wide = random.Float(0.24f, 0.3f);
        AddCloud(block.leaves, random,
            {float3(away * std::sin(turn), random.Float(0.54f, 0.64f), away * std::cos(turn)) *
                    height,
                float3(wide, wide * 0.8f, wide) * height},
            foliage);
    }
    const float wide = full ? 0.25f : 0.33f;
    AddCloud(block.leaves, random,
        {float3(0, full ? 0.74f : 0.7f, 0) * height,
            float3(wide, full ? 0.2f : 0.25f, wide) * height},
        foliage);
}

void AddGardenPalm(Block& block, uint32_t seed) {
    if (block.near) return AddPalm(block, seed);
    const float height = 7.4f + float(seed % 5) * 0.9f, reach = 2.6f;
    AddTrunk(block.walls, height, 0.16f);
    Shape& leaves = block.leaves;
    leaves.look = {palette::PalmLeaves, 0.8f};
    const int fronds = block.behind ? 11 : 6;
    for (int i = 0; i < fronds; ++i) {
        const float turn = float(seed % 7) + 2 * Pi * float(i) / float(fronds),
                    rise = block.behind && i % 2 ? 1.1f : 0.5f;
        const float3 out{std::sin(turn), 0, std::cos(turn)}, side{out.z * 0.5f, 0, -out.x * 0.5f};
        const float3 root{0, height, 0}, middle = root + out * (reach * 0.5f) + float3(0, rise, 0),
                                         tip = root + out * reach + float3(0, rise - 1.3f, 0);
        if (!block.behind) {
            leaves.Quad(root, middle - side, tip, middle + side);
            continue;
        }
        // Folded along its rib.
        const float3 hangs{0, -0.35f, 0};
        leaves.look = {Varied(palette::PalmLeaves, i % 2 ? 0.04f : -0.16f), 0.7f};
        leaves.Quad(root, middle - side + hangs, tip, middle);
        leaves.Quad(root, middle, tip, middle + side + hangs);
    }
}

void AddGardenBananas(Block& block, uint32_t seed) {
    if (block.near) AddBananas(block, seed);
}

void AddForestTree(Block& block, uint32_t seed) {
    if (seed % Kinds == Red) ++seed;
    if (block.near || block.behind) return AddGardenTree(block, seed);
    // From afar its neighbours hide the trunk, and a wood is one crown beside the other.
    SeededRandom random(seed);
    const float height = 7 + float(seed % Kinds), turn = random.Float(0, 2 * Pi);
    const Foliage foliage{
        Greens[seed % Kinds], {0, height * 0.2f, 0}, height * 0.15f, height * 0.95f, false};
    const bool plain = Quality::Now().plain;
    const int clouds = plain ? 1 : 2;
    for (int i = 0; i < clouds; ++i) {
        const float round = turn + 2 * Pi * float(i) / float(clouds),
                    away = plain ? 0 : height * random.Float(0.16f, 0.26f),
                    wide = height *
                           (plain ? random.Float(0.42f, 0.54f) : random.Float(0.34f, 0.44f)),
                    up = height * (plain ? 0.46f : random.Float(0.3f, 0.5f));
        AddCloud(block.leaves, random,
            {{std::sin(round) * away, up, std::cos(round) * away},
                {wide, height * random.Float(0.36f, 0.48f), wide}},
            foliage);
    }
}

void AddUndergrowth(Block& block, uint32_t seed) {
    constexpr uint32_t Bushes[] = {0x5B8238, 0x4F7F36, 0x6E9A45};
    SeededRandom random(seed);
    const float high = random.Float(1, 2);
    const bool close = block.near || block.behind;
    const Foliage foliage{Bushes[seed % std::size(Bushes)], {0, -1, 0}, -0.3f, high, close};
    for (int i = 0; i < (close ? 3 : 1); ++i) {
        // Deep enough that it stands on a slope, too.
        const float size = high * (1 - 0.2f * float(i)), wide = size * random.Float(0.9f, 1.3f);
        AddCloud(block.leaves, random,
            {{(i == 1 ? 0.9f : i * -0.4f) * high, size * 0.25f, random.Float(-0.7f, 0.7f) * high},
                {wide, size, wide}},
            foliage);
    }
}

void AddTuft(Block& block, uint32_t seed) {
    AddTallGrass(block.leaves, seed);
}
