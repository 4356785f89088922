#include "content/nature/Trees.h"

#include "engine/base/Random.h"

namespace {

constexpr uint32_t PalmBark = 0x8B7660, Coconut = 0x8A9A3A;

// One rounded part of a crown. Each leaf takes the normal of its cloud, not its own, so that the
// crown shades as one soft body. Leaves grow lighter from `darkBelow` up to `lightAbove`.
struct Cloud {
    float3 centre, reach;
    int leaves;
    float leafSize;
    uint32_t colour;
    float3 heart;  // of the whole crown
    float darkBelow, lightAbove;
    float ruffled = 0;  // how far its leaves stand out, 0 to 1
    float gaps = 0;     // for "leaf", where each stands for many small ones
};

float3 AnyDirection(SeededRandom& random) {
    return {random.Float(-1, 1), random.Float(-1, 1), random.Float(-1, 1)};
}

// Leaves bring their own shade; baking it would take longer than all the rest.
void ShadeFrom(Shape& leaves, uint32_t first, float shade) {
    for (size_t i = first; i < leaves.mesh.colours.size(); ++i) {
        leaves.mesh.colours[i] = (leaves.mesh.colours[i] & 0xFFFFFF) | uint32_t(shade * 255) << 24;
    }
}

// How the crown looks at some place of a cloud. `lighter` tells one leaf from the next.
struct Foliage {
    float3 normal;
    Look look;
    float shade;
};
Foliage FoliageAt(const Cloud& cloud, float3 place, float3 out, float lighter) {
    const float3 ofCloud = Unit(out / cloud.reach), ofCrown = Unit(place - cloud.heart);
    const float light = SmoothStep(cloud.darkBelow, cloud.lightAbove, place.y);
    return {
        .normal = Unit(ofCloud * 0.6f + ofCrown * 0.6f + float3(0, 0.25f, 0)),
        .look = {Varied(cloud.colour, Blend(-0.22f, 0.18f, light) + lighter), 0.75f, cloud.gaps},
        .shade = Blend(0.62f, 1.0f, light) * Blend(0.8f, 1.0f, SmoothStep(-0.5f, 0.6f, ofCloud.y)),
    };
}

// A card, folded along its middle. `ruffled` tells how far it stands out, 0 to 1.
void AddCard(Shape& leaves, SeededRandom& random, const Spot& spot, float size, float ruffled) {
    const float3 normal = spot.normal;
    const float3 level = Unit(glm::cross(normal, AnyDirection(random)));
    const float3 along = Unit(level + normal * ruffled) * size;
    const float3 across = glm::cross(normal, level) * (size * 0.42f);
    const float3 fold = normal * (size * 0.4f * random.Float(-0.5f, 0.5f));
    const uint32_t first = leaves.Vertex({spot.place - along, normal});
    leaves.Vertex({spot.place + across + fold, normal});
    leaves.Vertex({spot.place + along, normal});
    leaves.Vertex({spot.place - across + fold, normal});
    leaves.Face(first, first + 1, first + 2, first + 3);
}

void AddLeaf(Shape& leaves, SeededRandom& random, const Cloud& cloud) {
    const float up = random.Float(-0.75f, 1), turn = random.Float(0, 2 * Pi),
                flat = std::sqrt(1 - up * up);
    const float3 out{flat * std::cos(turn), up, flat * std::sin(turn)};
    const float3 place = cloud.centre + out * cloud.reach * random.Float(0.82f, 1.06f);
    const Foliage foliage = FoliageAt(cloud, place, out, random.Float(-0.1f, 0.1f));
    leaves.look = foliage.look;
    const auto first = uint32_t(leaves.mesh.colours.size());
    AddCard(leaves, random, {place, foliage.normal}, cloud.leafSize * random.Float(0.75f, 1.25f),
        cloud.ruffled);
    ShadeFrom(leaves, first, foliage.shade);
}

// Where leaves are few the sky would show between them. What fills the gaps takes the same light as
// the leaves before it, and has bumps and dark hollows, or it would look like a ball.
void AddFilling(Shape& leaves, const Cloud& cloud, int segments) {
    leaves.Patch(Steps(segments), Steps(segments * 2 / 3), [&](float u, float v) {
        const float turn = 2 * Pi * u, rise = Pi * (v - 0.5f);
        const float3 out{
            std::cos(rise) * std::sin(turn), std::sin(rise), std::cos(rise) * std::cos(turn)};
        const float bump = Noise(
            float2(out.x, out.z) * 2.3f + float2(cloud.centre.x, cloud.centre.z));
        const float3 place = cloud.centre + out * cloud.reach * Blend(0.58f, 1.0f, bump);
        const Foliage foliage = FoliageAt(
            cloud, place, out, Blend(-0.4f, 0.2f, bump) - 0.3f * cloud.ruffled);
        leaves.look = foliage.look;
        return Spot{place, foliage.normal};
    });
}

void AddCloud(Plants& plants, SeededRandom& random, Cloud cloud) {
    if (plants.detail < 1) AddFilling(plants.leaves, cloud, plants.detail < 0.2f ? 5 : 7);
    const float leaves = cloud.leaves * plants.detail;
    cloud.leafSize /= std::sqrt(plants.detail);
    cloud.gaps *= 2;
    cloud.ruffled *= std::sqrt(plants.detail);  // or the large ones would stand like blades
    for (int i = 0; i < leaves; ++i)
        AddLeaf(plants.leaves, random, cloud);
}

// Small blossoms in bunches, wherever the sun reaches the cloud; between them it stays green.
void AddBlossoms(Plants& plants, SeededRandom& random, const Cloud& cloud, uint32_t colour) {
    constexpr uint32_t Petals = 5;
    // From afar fewer and larger ones colour the bush as much.
    const bool afar = plants.detail < 0.2f;
    const float share = std::sqrt(plants.detail), size = (afar ? 0.065f : 0.05f) / std::sqrt(share);
    const int bunches = std::max(3, int(44 * cloud.reach.x * share)), inBunch = afar ? 3 : 5;
    Shape& leaves = plants.leaves;
    for (int i = 0; i < bunches * inBunch; ++i) {
        // Turned by the golden angle, the bunches spread evenly.
        const float bunch = float(i / inBunch), up = Blend(0.95f, -0.15f, (bunch + 0.5f) / bunches),
                    turn = bunch * 2.4f, flat = std::sqrt(1 - up * up);
        const float3 out = Unit(
            float3(flat * std::cos(turn), up, flat * std::sin(turn)) + AnyDirection(random) * 0.2f);
        const float3 place = cloud.centre + out * cloud.reach * random.Float(1.0f, 1.1f);
        const Foliage foliage = FoliageAt(cloud, place, out, 0);
        const float3 faces = Unit(foliage.normal + AnyDirection(random) * 0.5f);
        const float3 across = Unit(glm::cross(faces, AnyDirection(random))) * size;
        const float3 along = glm::cross(faces, across);

        const float lighter = random.Float(-0.16f, 0.1f);
        const auto first = uint32_t(leaves.mesh.colours.size());
        leaves.look = {Varied(colour, lighter - 0.3f), 0.75f};
        leaves.Vertex({place - faces * (size * 0.3f), foliage.normal});
        leaves.look = {Varied(colour, lighter), 0.75f};
        for (uint32_t petal = 0; petal < Petals; ++petal) {
            const float turn = 2 * Pi * float(petal) / Petals;
            leaves.Vertex(
                {place + across * std::cos(turn) + along * std::sin(turn), foliage.normal});
        }
        const uint32_t middle = afar ? first + 1 : first;  // flat ones take two triangles less
        for (uint32_t petal = 0; petal < Petals; ++petal)
            leaves.Triangle(middle, first + 1 + petal, first + 1 + (petal + 1) % Petals);
        ShadeFrom(leaves, first, std::max(foliage.shade, 0.75f));
    }
}

// It stands on roots that spread into the ground, and its bark has ridges.
void AddTrunk(Shape& wood, float3 at, float3 fork, float height) {
    constexpr int Columns = 10;
    constexpr float Rows[] = {-0.02f, 0.05f, 0.16f, 0.5f, 1.04f};
    const Look bark = wood.look;
    wood.Patch(Steps(Columns), {std::begin(Rows), std::end(Rows)}, [&](float u, float v) {
        const bool ridge = int(std::lround(u * Columns)) % 2 == 0;
        const float low = std::exp(-9 * std::max(v, 0.0f)), turn = -2 * Pi * u;
        const float radius = height * (Blend(0.038f, 0.03f, v) + (ridge ? 0.034f : 0.008f) * low);
        const float3 out{std::cos(turn), 0, std::sin(turn)};
        wood.look.colour = Varied(bark.colour, ridge ? 0.1f : -0.14f);
        return Spot{Blend(at, fork, v) + out * radius, Unit(out + float3(0, 0.8f * low, 0))};
    });
    wood.look = bark;
}

// A drooping palm leaf: two rows of narrow blades along a rib that bends under its weight.
struct Frond {
    float3 root, out;
    float length, lift;

    float3 At(float share) const {
        const float rise = std::sin(lift) * share - 0.62f * share * share;
        return root + out * (length * share * std::cos(lift * 0.7f)) + float3(0, length * rise, 0);
    }
};

void AddFrond(Plants& plants, SeededRandom& random, const Frond& frond, float lighter) {
    Shape& leaves = plants.leaves;
    const int blades = std::max(3, int(15 * std::sqrt(plants.detail)));
    const float3 side = glm::cross(frond.out, float3(0, 1, 0));
    for (int i = 1; i <= blades; ++i) {
        const float share = float(i) / blades;
        const float3 from = frond.At(share - 0.45f / blades), to = frond.At(share + 0.5f / blades);
        const float reach = 0.78f * std::sin(Pi * std::pow(share, 0.7f) * 0.93f + 0.12f);
        for (float hand : {-1.0f, 1.0f}) {
            const float3 tip = (from + to) / 2.0f +
                               (side * hand + frond.out * 0.34f + float3(0, -0.4f, 0)) * reach;
            const float3 normal = Unit(frond.out * 0.25f + side * (hand * 0.35f) + float3(0, 1, 0));
            leaves.look = {
                Varied(palette::PalmLeaves, random.Float(-0.16f, 0.12f) + lighter), 0.6f};
            const uint32_t first = leaves.Vertex({from, normal});
            leaves.Vertex({tip, normal});
            leaves.Vertex({to, normal});
            leaves.Triangle(first, first + 1, first + 2);
            ShadeFrom(leaves, first, Blend(0.55f, 1.0f, share));
        }
    }
}

}  // namespace

void Plants::AddShadeTree(float3 at, float height, uint32_t seed, uint32_t colour) {
    constexpr int Clouds = 7;
    SeededRandom random(seed), leafRandom(seed);  // so that the crown keeps its shape in any detail
    wood.look = {palette::Bark, 0.9f};
    const float3 fork = at +
                        float3(random.Float(-0.2f, 0.2f), height * 0.4f, random.Float(-0.2f, 0.2f));
    const bool afar = detail <= 0.1f;
    if (afar)
        wood.Limb(at, fork, height * 0.04f, height * 0.03f, 5, 1);
    else
        AddTrunk(wood, at, fork, height);

    for (int i = 0; i < Clouds; ++i) {
        // One above, the others round it.
        const bool above = i == Clouds - 1;
        const float turn = 2 * Pi * i / (Clouds - 1) + random.Float(-0.3f, 0.3f);
        const float away = above ? 0 : random.Float(0.22f, 0.30f);
        const float up = above ? 0.82f : random.Float(0.58f, 0.70f);
        const float3 centre = at +
                              float3(away * std::cos(turn), up, away * std::sin(turn)) * height;
        const float3 end = fork + (centre - fork) * 0.8f;
        if (!afar)
            wood.Limb(fork, end, height * 0.018f, height * 0.008f, 6, 1);
        else if (i % 2 == 0 && !above)  // three thick ones, or the crown would float
            wood.Limb(fork, end, height * 0.026f, height * 0.016f, 3, 1);

        const float radius = height * random.Float(0.17f, 0.22f);
        AddCloud(*this, leafRandom,
            {
                .centre = centre,
                .reach = float3(1.15f, 0.72f, 1.15f) * radius,
                .leaves = 330,
                .leafSize = height * 0.026f,
                .colour = colour,
                .heart = at + float3(0, height * 0.6f, 0),
                .darkBelow = at.y + height * 0.48f,
                .lightAbove = at.y + height * 0.92f,
                .gaps = detail < 0.5f ? 0.5f : 0,
            });
    }
}

void Plants::AddPalm(float3 at, float height, uint32_t seed) {
    constexpr int Fronds = 17;
    const int rings = std::max(5, int(28 * detail)), sides = detail < 1 ? 5 : 9;
    SeededRandom random(seed), leafRandom(seed);
    const float lean = random.Float(-0.12f, 0.12f) * height, turn = random.Float(0, 2 * Pi);
    const auto trunk = [&](float share) {
        return at + float3(std::cos(turn) * lean * share * share, height * share,
                        std::sin(turn) * lean * share * share);
    };

    wood.look = {PalmBark, 0.9f};
    wood.Sheet(sides, rings, [&](float u, float v) {
        const bool scar = int(v * rings) % 2;                  // where an old frond has fallen off
        const float foot = 0.13f * std::exp(-3 * v * height);  // swollen by its roots
        const float radius = (Blend(0.17f, 0.10f, SmoothStep(v * 4)) + foot) * (scar ? 1.09f : 1);
        return trunk(v) + float3(std::cos(-2 * Pi * u), 0, std::sin(-2 * Pi * u)) * radius;
    });

    const float3 top = trunk(1);
    for (int i = 0; i < Fronds; ++i) {
        // The upper ones are young and stand, the lower ones hang.
        const float around = 2 * Pi * 2.4f * i / Fronds + random.Float(-0.15f, 0.15f);
        const Frond frond{top, {std::cos(around), 0, std::sin(around)}, height * 0.3f + 0.9f,
            Blend(1.05f, -0.35f, float(i) / (Fronds - 1))};
        AddFrond(*this, leafRandom, frond, i > 12 ? -0.1f : 0.06f);
    }
    wood.look = {Coconut, 0.6f};
    const int corners = std::clamp(int(12 * std::sqrt(detail)), 4, 8);
    for (int i = 0; i < 5; ++i) {
        const float around = 1.3f * i;
        wood.Ball(top + float3(0.2f * std::cos(around), -0.18f, 0.2f * std::sin(around)),
            {0.12f, 0.14f, 0.12f}, corners);
    }
}

namespace {

Cloud ShrubCloud(float3 at, float3 reach) {
    return {
        .centre = at + float3(0, reach.y * 0.7f, 0),
        .reach = reach,
        .leaves = int(470 * reach.x * reach.x),
        .leafSize = 0.085f,
        .colour = 0x56803A,
        .heart = at,
        .darkBelow = at.y,
        .lightAbove = at.y + reach.y * 1.6f,
        .ruffled = 0.8f,
    };
}

}  // namespace

void Plants::AddShrub(float3 at, float3 reach, uint32_t seed) {
    SeededRandom random(seed);
    AddCloud(*this, random, ShrubCloud(at, reach));
}

void Plants::AddFlowers(float3 at, float3 reach, uint32_t seed, uint32_t colour) {
    SeededRandom random(seed);
    const Cloud shrub = ShrubCloud(at, reach);
    AddCloud(*this, random, shrub);
    AddBlossoms(*this, random, shrub, colour);
}

void Plants::AddClippedHedge(float3 from, float3 to, uint32_t seed) {
    // From one foot over the top to the other, in steps of about one length, or the leaves would
    // crowd at the edges.
    constexpr float2 Outline[] = {{-0.36f, 0}, {-0.42f, 0.33f}, {-0.37f, 0.64f}, {-0.17f, 0.74f},
        {0.17f, 0.74f}, {0.37f, 0.64f}, {0.42f, 0.33f}, {0.36f, 0}};
    constexpr int Sides = int(std::size(Outline)) - 1;
    constexpr float LeafSize = 0.058f, Top = 0.74f;
    const float length = glm::distance(from, to);
    const float3 along = (to - from) / length, aside = glm::cross(float3(0, 1, 0), along);
    const bool coarse = detail < 0.2f;
    SeededRandom random(seed);

    const auto spotAt = [&](Shape& shape, float round, float metre) {
        const int side = std::min(int(round * Sides), Sides - 1);
        const float2 flat = Blend(Outline[side], Outline[side + 1], round * Sides - float(side));
        // Rounded at both ends, and never quite even.
        const float end = std::min(metre, length - metre), bump = Noise({metre * 1.7f, round * 5});
        const float full = std::sqrt(Clamp01(end / 0.16f)) * Blend(0.88f, 1.1f, bump);
        const float3 out = aside * flat.x * 1.6f + float3(0, flat.y - 0.3f, 0) +
                           along * (end < 0.16f ? (metre < length / 2 ? -0.5f : 0.5f) : 0);
        // Between the leaves one looks into the dark, unless they are too few to hide it.
        const float depth = !coarse && &shape == &wood ? 0.22f : 0;
        shape.look = {
            Varied(0x55803A, Blend(-0.45f, -0.12f, flat.y / Top) + (bump - 0.5f) * 0.6f - depth),
            0.75f};
        return Spot{
            from + along * metre + (aside * flat.x + float3(0, flat.y, 0)) * full, Unit(out)};
    };

    std::vector<float> rows{0, 0.05f / length, 0.16f / length};
    const int parts = std::max(1, int(length / (coarse ? 1.2f : 0.45f)));
    for (int i = 1; i < parts; ++i)
        rows.push_back(float(i) / parts);
    rows.insert(rows.end(), {1 - 0.16f / length, 1 - 0.05f / length, 1});
    wood.Patch(Steps(Sides), rows, [&](float u, float v) { return spotAt(wood, u, v * length); });
    for (int i = 0; i < int(length * detail * (coarse ? 200 : 420)); ++i) {
        Spot spot = spotAt(leaves, random.Float(0.04f, 0.96f), random.Float(0, length));
        spot.place += spot.normal * 0.03f;
        spot.normal = Unit(spot.normal + AnyDirection(random) * 0.45f);
        leaves.look.colour = Varied(leaves.look.colour, random.Float(0, 0.4f));
        AddCard(leaves, random, spot, LeafSize * (coarse ? 1 : 1.15f) / std::sqrt(detail), 0.5f);
    }
}

void AddTallGrass(Shape& leaves, uint32_t seed) {
    constexpr uint32_t Grasses[] = {0x6B8A44, 0x5F7F3E, 0x7C9350, 0x74884A};
    constexpr uint32_t Blossoms[] = {palette::Cream, palette::Gold, 0xD8487A, 0xC9A0D0};
    constexpr int Blades = 8, OneInFlowers = 4;
    SeededRandom random(seed);
    const float high = random.Float(0.25f, 0.6f);
    const auto add = [&](float3 place, uint32_t colour, float lighter) {
        leaves.look = {Varied(colour, lighter), 0.8f};
        return leaves.Vertex({place, {0, 1, 0}});  // it takes the light of the ground
    };
    const uint32_t grass = Grasses[random.Int(0, int(std::size(Grasses)) - 1)];
    for (int i = 0; i < Blades; ++i) {
        const float turn = random.Float(0, 2 * Pi), rise = high * random.Float(0.6f, 1.1f);
        const float3 out{std::sin(turn), 0, std::cos(turn)}, side{out.z * 0.05f, 0, -out.x * 0.05f},
            root = out * random.Float(0, 0.25f),
            tip = root + out * (rise * 0.5f) + float3(0, rise, 0);
        const uint32_t first = add(root - side, grass, -0.22f);
        add(tip, grass, random.Float(-0.08f, 0.1f));
        add(root + side, grass, -0.22f);
        leaves.Triangle(first, first + 1, first + 2);
        if (seed % OneInFlowers || i % 2) continue;
        const uint32_t blossom = Blossoms[seed / OneInFlowers % std::size(Blossoms)];
        constexpr float Wide = 0.05f;
        const uint32_t petal = add(tip + float3(-Wide, 0, 0), blossom, 0);
        add(tip + float3(0, Wide, Wide), blossom, 0.08f);
        add(tip + float3(Wide, 0, 0), blossom, 0);
        add(tip + float3(0, -Wide, -Wide), blossom, -0.08f);
        leaves.Face(petal, petal + 1, petal + 2, petal + 3);
    }
}
