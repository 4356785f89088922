#include "content/driving_menu/Overlook.h"

#include "content/buildings/Yard.h"
#include "content/nature/Trees.h"
#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Places.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr const char *Yard = "Haulier's yard", *Hills = "Haulier's hills",
                     *Volcano = "Haulier's volcano";
constexpr float HalfWidth = 34, Back = -24, Front = 26;
constexpr float Country = 105;  // from there on it is hills
const float2 ToVolcano{-640, -4100};

// Each lies on one side, so that only what is in sight is drawn.
struct Woods {
    const char* name;
    float from, to;  // directions in degrees; the terraces lie at 180
};
constexpr Woods AllWoods[] = {
    {"Haulier's woods left", -108, -45},
    {"Haulier's woods behind", -45, 45},
    {"Haulier's woods right", 45, 112},
};

// ---- Terraces ----
// First wide ones full of water, hardly higher than the yard: what lies above the eye shows only
// its bank. Behind them they climb, except where the volcano stands.
constexpr int Flooded = 4, Terraces = 13;
constexpr float TerraceWidth = 110;
constexpr float Rise = 0.42f;  // of each sheet of water, or the eye would hardly see any

// 1 where the hill stands open.
float OpenAt(float x) {
    const float off = (x + 14) / 24;
    return std::exp(-off * off);
}
// Where a terrace begins, and how high it lies.
float EdgeOf(int terrace, float x) {
    const float wet = float(std::min(terrace, Flooded)), dry = float(terrace) - wet;
    const float bay = 5 * std::sin(x / 17 + 0.35f * float(terrace)) + 3 * std::sin(x / 7.3f + 2);
    const float deep = 4.6f + 11 * OpenAt(x) + 7 * SmoothStep(70, TerraceWidth, std::abs(x));
    return Back - 1.5f - 11.5f * wet - deep * dry - 0.7f * bay * std::min(float(terrace) / 3, 1.0f);
}
float HeightOf(int terrace) {
    const int wet = std::min(terrace, Flooded), dry = terrace - wet;
    return 0.06f + (Rise + 0.07f) * float(wet) + 1.3f * float(dry);
}

// Rice ripens from one side of the hill to the other.
uint32_t RiceAt(int terrace, float x) {
    const float ripe = Noise({x / 34 + 0.4f * float(terrace), float(terrace) / 4});
    return Mixed(0x4F8C36, 0xA9B848, SmoothStep(0.25f, 0.85f, ripe));
}

// Part of a terrace, from one bank at its side to the next.
struct Field {
    int terrace;
    float from, to;

    static constexpr int Columns = 6;
    float X(float u) const { return Blend(from, to, u); }
};

// In front of a field, dark at its foot, with a lip that keeps the water in.
void AddBank(Shape& ground, const Field& field, float below, float lip) {
    const auto edge = [&](float u) { return EdgeOf(field.terrace, field.X(u)); };
    ground.Patch(Steps(Field::Columns), {0, 0.75f, 1}, [&](float u, float v) {
        ground.look = {Mixed(0x2F4D27, 0x7FA546, v), 0.95f, 1};
        return Spot{{field.X(u), Blend(below - 0.2f, lip, v), edge(u) - 0.35f * v},
            Unit({0, 0.5f, 0.8f}), {field.X(u), 3 * v}};
    });
    ground.look = {0x7A9A42, 0.95f, 1};
    ground.Sheet(Field::Columns, 1, [&](float u, float v) {
        return float3(field.X(u), lip - 0.1f * v, edge(u) - 0.35f - 0.45f * v);
    });
}

// Young rice in rows, each plant a few blades.
void AddSeedlings(Shape& leaves, const Field& field) {
    constexpr float Apart = 1.2f, Tall = 0.26f;
    for (float x = field.from + 0.8f; x < field.to - 0.6f; x += Apart) {
        const float near = EdgeOf(field.terrace, x) - 1.2f,
                    far = EdgeOf(field.terrace + 1, x) + 0.7f;
        for (float z = near; z > far; z -= 1.7f * Apart) {
            const float high = HeightOf(field.terrace) + Rise * (near - z) / (near - far);
            const float chance = Noise({7 * x, 7 * z});
            const float3 root{x + 0.2f * (chance - 0.5f), high, z};
            leaves.look = {Varied(0x79AE3E, 0.25f * chance - 0.1f), 0.8f};
            for (const float lean : {-0.11f, 0.09f}) {
                const uint32_t first = leaves.Vertex({root - float3(0.06f, 0, 0), {0, 0.9f, 0.3f}});
                leaves.Vertex({root + float3(0.06f, 0, 0), {0, 0.9f, 0.3f}});
                leaves.Vertex({root + float3(lean, Tall, 0), {0, 0.9f, 0.3f}});
                leaves.Triangle(first, first + 1, first + 2);
            }
        }
    }
}

void AddWater(Block& block, const Field& field, SeededRandom& random) {
    const float high = HeightOf(field.terrace);
    const auto place = [&](float u, float v) {
        const float x = field.X(u), near = EdgeOf(field.terrace, x) - 0.5f,
                    far = EdgeOf(field.terrace + 1, x) + 0.1f;
        return float3(x, high + Rise * v, Blend(near, far, v));
    };
    // Ripples make water mirror what is higher up than a still one would: sky, not the trees.
    block.ground.look = {0x4C7390, 0.06f, 1};
    block.ground.Patch(Steps(Field::Columns), Steps(3), [&](float u, float v) {
        const float3 at = place(u, v);
        return Spot{at, Unit({0, 1, 0.3f}), {at.x, at.z}};
    });
    // A low bank parts it from the next field.
    block.ground.look = {0x7A9A42, 0.95f, 1};
    block.ground.Sheet(2, 3, [&](float u, float v) {
        const float3 at = place(1, v);
        return at + float3(0.7f * (u - 0.5f), u == 0.5f ? 0.16f : -0.02f, 0);
    });
    const bool planted = field.terrace < 3 && random.Int(0, 2) == 0;
    if (block.near && planted) AddSeedlings(block.leaves, field);
}

// Of grown rice one only sees the first rows from below.
void AddRice(Block& block, const Field& field, SeededRandom& random) {
    const float high = HeightOf(field.terrace), tall = random.Float(0.5f, 0.75f);
    const uint32_t green = RiceAt(field.terrace, field.X(0.5f));
    block.ground.look = {Varied(green, -0.25f), 0.95f, 1};
    block.ground.Sheet(Field::Columns, 1, [&](float u, float v) {
        const float x = field.X(u), near = EdgeOf(field.terrace, x) - 0.5f;
        return float3(x, high, Blend(near, EdgeOf(field.terrace + 1, x) + 0.1f, v));
    });
    for (float row = 0.25f; row < 2.5f; row += 0.8f) {
        uint32_t low = 0;
        for (int i = 0; i <= Field::Columns; ++i) {
            const float x = field.X(float(i) / Field::Columns), z = EdgeOf(field.terrace, x) - row;
            const uint32_t here = RiceAt(field.terrace, x);
            block.leaves.look = {Varied(here, -0.25f), 0.8f};
            const uint32_t root = block.leaves.Vertex({{x, high, z}, {0, 0.9f, 0.3f}});
            block.leaves.look = {Varied(here, random.Float(0.02f, 0.14f)), 0.8f};
            block.leaves.Vertex(
                {{x, high + tall * random.Float(0.9f, 1.1f), z - 0.1f}, {0, 0.9f, 0.3f}});
            if (i) block.leaves.Face(low, root, root + 1, low + 1);
            low = root;
        }
    }
}

void AddField(Block& block, const Field& field, SeededRandom& random) {
    const int below = field.terrace - 1;
    const float foot = below < 0 ? 0 : HeightOf(below) + (below < Flooded ? Rise : 0);
    const bool flooded = field.terrace < Flooded;
    AddBank(block.ground, field, foot, HeightOf(field.terrace) + (flooded ? 0.07f : 0.14f));
    if (flooded)
        AddWater(block, field, random);
    else
        AddRice(block, field, random);
}

// Woods cover what is too steep for rice.
void AddRidge(Block& block) {
    block.ground.Patch(Steps(90), Steps(5), [&](float u, float v) {
        const float x = Blend(-TerraceWidth, TerraceWidth, u), away = 34 * v;
        const float bumps = Noise({x / 5.5f, 7 * v}) + 0.6f * Noise({x / 19, 3});
        const float rise = (1 - 0.85f * OpenAt(x)) * std::sin(Pi * 0.5f * v) * (5 + 5 * bumps);
        const float3 place{x, HeightOf(Terraces - 1) + rise - 0.1f, EdgeOf(Terraces, x) - away};
        block.ground.look = {Mixed(0x35552F, 0x5F8440, 0.25f + 0.6f * bumps * v), 0.95f, 1};
        return Spot{place, Unit({0.4f * (Noise({x / 4, v}) - 0.5f), 0.8f, 0.6f}), {x, away}};
    });
}

void AddTerraces(Block& block) {
    SeededRandom random(7);
    for (int terrace = 0; terrace < Terraces; ++terrace) {
        for (float x = -TerraceWidth; x < TerraceWidth;) {
            const float to = std::min(x + random.Float(12, 23), TerraceWidth);
            AddField(block, {terrace, x, to}, random);
            x = to;
        }
    }
    AddRidge(block);
    struct Palm {
        float x;
        int terrace;
    };
    uint32_t seed = 3;
    for (const Palm& palm : {Palm{-33, 2}, {-29, 2}, {-44, 3}, {13, 3}, {17, 3}, {30, 2}, {-46, 6},
             {38, 6}, {43, 6}, {-60, 8}, {24, 9}, {-2, 4}}) {
        const auto at = block.Move(
            Shifted({palm.x, HeightOf(palm.terrace) - 0.1f, EdgeOf(palm.terrace, palm.x) - 0.4f}));
        AddPalm(block, seed++);
    }
}

// ---- The yard ----
constexpr uint32_t Concrete = 0xB0A898;

// What tyres with three ribs leave from edge to edge of the turntable, bent that much.
void AddTyreMarks(Block& block, float heading, float bend, float height) {
    constexpr float Wide = 0.26f, Apart = 0.92f, End = TurntableRadius - 2.2f;
    const mat4 turn = Turned(heading, {0, 1, 0});
    for (const float side : {-Apart, Apart}) {
        block.ground.Patch({0, 0.06f, 0.28f, 0.33f, 0.38f, 0.62f, 0.67f, 0.72f, 0.94f, 1},
            Steps(40), [&](float u, float v) {
                const float z = Blend(-End, End, v), off = std::abs(2 * u - 1);
                const float rib = off == 1 ? 0 : std::abs(off - 0.34f) < 0.02f ? 0.25f : 1;
                const float faint = SmoothStep(0.3f, 0.75f, Noise({0.45f * z + heading, side}));
                const float worn = rib * faint * SmoothStep(0, 0.3f, v) * SmoothStep(1, 0.7f, v);
                block.ground.look = {Varied(Concrete, -0.26f * worn), 0.8f};
                const float x = side + Wide * (u - 0.5f) + bend * z * z;
                const float3 place(turn * float4(x, height, z, 1));
                return Spot{place, {0, 1, 0}, {place.x, place.z}};
            });
    }
}

void AddTurntable(Block& block) {
    block.ground.look = {Concrete, 0.8f};
    block.ground.Patch(Steps(48), {0, 0.3f, 0.6f, 0.8f, 0.9f, 0.96f, 1}, [](float u, float v) {
        const float turn = 2 * Pi * u, away = TurntableRadius * v;
        const float3 place{away * std::sin(turn), 0.04f, away * std::cos(turn)};
        return Spot{place, {0, 1, 0}, {place.x, place.z}};
    });
    AddTyreMarks(block, 30, 0.02f, 0.045f);
    AddTyreMarks(block, -40, 0.04f, 0.05f);
    block.walls.look = {0x4F5254, 0.5f, 0.4f};
    block.walls.Lathe({{TurntableRadius + 0.3f, 0.03f}, {TurntableRadius + 0.28f, 0.07f},
                          {TurntableRadius, 0.07f}, {TurntableRadius - 0.02f, 0.03f}},
        64);
    for (int degrees = 0; degrees < 360; degrees += 15) {
        const auto mark = block.Move(Turned(float(degrees) + 7.5f, {0, 1, 0}));
        const float inner = TurntableRadius - (degrees % 45 ? 0.7f : 1.3f);
        AddLine(block, {0, inner}, {0, TurntableRadius - 0.25f}, palette::RoadYellow);
    }
}

// An open roof over what waits to be carried. Its lamps burn already.
void AddLoadingShed(Block& block) {
    constexpr float Half = 7, Deep = 7, High = 4.1f;
    SeededRandom random(9);
    Shape& walls = block.walls;
    walls.look = {0xA9A293, 0.9f};
    AddSlab(walls, {-Half, 0, -Deep}, {Half, 0.5f, 0}, 0.04f);
    {
        const auto up = block.Move(Shifted({0, High, -Deep / 2}));
        AddPitchedRoof(block,
            {.width = 2 * Half + 1.6f,
                .depth = Deep + 2,
                .rise = 1.5f,
                .ridge = 2 * Half + 1.6f,
                .gable = palette::Wood},
            random);
    }
    constexpr float Beam = High + 0.2f;  // as high as the roof is over the posts
    walls.look = {palette::Teal, 0.6f};
    for (const float z : {-0.4f, -Deep + 0.4f}) {
        for (const float x : {-Half + 0.4f, 0.0f, Half - 0.4f})
            AddPost(walls, {x, 0.5f, z}, Beam - 0.5f, 0.2f);
        AddSlab(walls, {-Half - 0.1f, Beam, z - 0.09f}, {Half + 0.1f, Beam + 0.22f, z + 0.09f});
    }
    for (const float x : {-Half / 2, Half / 2}) {
        const auto lamp = walls.Move(Shifted({x, Beam, -0.4f}));
        AddTube(walls, 1.6f);
    }
    const auto floor = walls.Move(Shifted({0, 0.5f, 0}));
    const auto put = [&](float x, float z, float heading, const auto& add) {
        const auto at = walls.Move(Shifted({x, 0, z}) * Turned(heading, {0, 1, 0}));
        add();
    };
    put(-5, -3.2f, 8, [&] { AddSacks(walls, 9, 0xE3D3AE); });
    put(-2.3f, -4.2f, -5, [&] { AddSacks(walls, 12, 0xD9C79B); });
    put(0.8f, -3.4f, 12, [&] { AddCrates(walls, 9, random); });
    put(3.2f, -4.4f, 0, [&] { AddCrates(walls, 12, random); });
    for (int i = 0; i < 5; ++i)
        put(4.6f + 0.7f * float(i % 3), -1.3f - 0.75f * float(i / 3), 0,
            [&] { AddDrum(walls, i % 2 ? 0x2F62A8 : palette::Red); });
}

// Between the kerb and the first field, low and with gaps, so that the water shows.
void AddFlowerBed(Block& block) {
    Plants plants;
    SeededRandom random(21);
    uint32_t seed = 40;
    for (float x = -HalfWidth; x < HalfWidth; x += random.Float(1.6f, 5.5f)) {
        const float3 place{x, 0, Back - 0.7f},
            reach{random.Float(0.6f, 1.1f), random.Float(0.25f, 0.5f), 0.5f};
        if (random.Int(0, 2))
            plants.AddFlowers(place, reach, ++seed, OneOf(random, {0xD8487A, 0xE9708F, 0xF3EEE2}));
        else
            plants.AddShrub(place, reach, ++seed);
    }
    block.leaves.mesh.Append(plants.leaves.mesh);
    block.walls.mesh.Append(plants.wood.mesh);
}

// Each leaf stands apart, so that sun and shade lie mixed on the turntable.
void AddOldTree(Block& block, uint32_t seed) {
    if (!block.near || Quality::Now().plain) return AddTree(block, seed);
    Plants plants;
    plants.AddShadeTree(float3(0), 10, seed);
    plants.AddPalm({2.2f, 0, -2}, 9.5f, seed);
    block.walls.mesh.Append(plants.wood.mesh, block.walls.at);
    block.leaves.mesh.Append(plants.leaves.mesh, block.leaves.at);
}

void BuildYard(Block& block) {
    block.ground.look = {palette::Lawn, 0.95f, 1};
    block.ground.Patch(Steps(20), Steps(20), [](float u, float v) {
        const float3 place{Blend(-Country, Country, u), 0, Blend(-Country, Country, v)};
        return Spot{place, {0, 1, 0}, {place.x, place.z}};
    });
    AddPavement(block, {-HalfWidth, Back}, {HalfWidth, Front}, palette::Asphalt, 0.02f);
    AddTurntable(block);
    AddTerraces(block);
    AddKerb(block.walls, {-HalfWidth, 0, Back}, {HalfWidth, 0, Back});
    if (block.near) AddFlowerBed(block);
    AddPavement(block, {-Country, Front + 2}, {Country, Front + 9}, 0x5F5D5A, 0.015f);
    AddKerb(block.walls, {-HalfWidth, 0, Front + 10}, {HalfWidth, 0, Front + 10});
    struct Thing {
        float x, z, heading;
        void (*add)(Block& block, uint32_t seed);
    };
    const Thing things[] = {
        {14.5f, -13.5f, -14, [](Block& of, uint32_t) { AddLoadingShed(of); }},
        {-12.5f, -17, 22, AddWarung},
        {-8.3f, -16.2f, 62, AddMotorcycle},
        {-7.1f, -16.5f, 70, AddMotorcycle},
        {33, 4, -80, AddWarehouse},
        // Those on the sunny side stand there for their shade.
        {-22, 20, 0, AddOldTree},
        {-31, 6, 0, AddOldTree},
        {-27, -13, 0, AddTree},
        {27, 21, 0, AddTree},
        {-32, 24.5f, 0, AddPalm},
        // The village across the road.
        {-27, 37, 180, AddHome},
        {-14, 37, 180, AddHome},
        {-1, 37, 180, AddHome},
        {12, 37, 180, AddHome},
        {25, 37, 180, AddHome},
        {-20, 58, 0, AddTree},
        {6, 59, 0, AddPalm},
        {9, 57, 0, AddPalm},
        // Flat fields towards the evening sun.
        {-36, 4, 90,
            [](Block& of, uint32_t seed) {
                AddRiceField(of, {34, 30}, seed);
            }},
        {-36, -31, 90,
            [](Block& of, uint32_t seed) {
                AddRiceField(of, {34, 26}, seed);
            }},
        {-67, 4, 90,
            [](Block& of, uint32_t seed) {
                AddRiceField(of, {34, 24}, seed);
            }},
    };
    uint32_t seed = 11;
    for (const Thing& thing : things) {
        const auto at = block.Move(
            Shifted({thing.x, 0, thing.z}) * Turned(thing.heading, {0, 1, 0}));
        thing.add(block, seed++);
    }
}

// The edge of the woods round the sides that have no terraces, between two directions in degrees.
// Undergrowth stands where one would see trunks.
MeshData MakeWoods(float from, float to) {
    Plants plants;
    plants.detail = 0.03f;
    SeededRandom random(uint32_t(from + 360));
    const auto place = [](float turn, float away) {
        return away * float3(std::sin(glm::radians(turn)), 0, std::cos(glm::radians(turn)));
    };
    for (float turn = from; turn < to; turn += random.Float(2.4f, 4.4f)) {
        const uint32_t green = OneOf(random, {palette::Leaves, 0x4F7F36, 0x6E9A45, 0x47743A});
        const auto seed = uint32_t(random.Int(0, 1000));
        const float3 down{0, random.Float(2.5f, 4.5f), 0};
        plants.AddShadeTree(
            place(turn, Country + random.Float(-4, 9)) - down, random.Float(11, 16), seed, green);
        plants.AddShrub(place(turn + 1, Country - 7),
            {random.Float(3.5f, 5), random.Float(1.8f, 3.4f), 3}, seed);
    }
    return std::move(plants.leaves.mesh);
}

// A steep one, which stands alone over the haze. Gullies run down its flanks.
MeshData MakeVolcano() {
    constexpr float High = 560, Crater = 75, Slope = 520, Wide = 2400;
    Shape shape;
    shape.look = {0x3F5154, 0.95f, 1};
    shape.Sheet(72, 24, [](float u, float v) {
        const float turn = -2 * Pi * u, away = Crater + (Wide - Crater) * v * v;
        const float2 out{std::sin(turn), std::cos(turn)};
        const float gully = 1 - 0.18f * Noise(out * 6.0f + 9.0f) * SmoothStep(0, 0.3f, v);
        const float rim = v == 0 ? 0.97f + 0.05f * Noise(out * 3.0f) : 1;
        const float high = High * std::exp((Crater - away) / Slope) * gully * rim;
        return float3(out.x * away, high - 9, out.y * away);
    });
    return std::move(shape.mesh);
}

// Hills all around, but for the gap in which the volcano stands.
MeshData MakeCountry() {
    constexpr float Farthest = 4800;
    const auto height = [](float2 place) {
        const float away = glm::length(place);
        const float open = SmoothStep(
            0.78f, 0.97f, glm::dot(place / away, glm::normalize(ToVolcano)));
        const float hills = 0.7f * Noise(place / 480.0f) + 0.3f * Noise(place / 170.0f);
        return SmoothStep(Country, 900, away) * (24 + 150 * hills) * (1 - 0.88f * open);
    };
    Shape shape;
    shape.Patch(Steps(200), Steps(40), [&](float u, float v) {
        const float turn = 2 * Pi * u, away = Country * std::pow(Farthest / Country, v);
        const float2 place = away * float2(std::sin(turn), std::cos(turn));
        const float step = away * 0.01f, here = height(place);
        // Steeper than they are: towards a low sun, gentle slopes would only shine.
        const float3 normal(here - height(place + float2(step, 0)), 0.4f * step,
            here - height(place + float2(0, step)));
        // Woods and clearings.
        const float woods = SmoothStep(0.35f, 0.65f, Noise(place / (30 + 0.12f * away)));
        const uint32_t open = Mixed(0x7F9C45, 0x4C7038, SmoothStep(8, 120, here));
        shape.look = {Mixed(open, 0x24431F, 0.35f * woods), 0.95f, 1};
        return Spot{{place.x, here, place.y}, Unit(normal), place};
    });
    return std::move(shape.mesh);
}

}  // namespace

std::vector<Asset> OverlookAssets() {
    std::vector<Asset> assets{BlockAsset(Yard, BuildYard), SignsAsset(),
        MeshAsset(Hills, MakeCountry), MeshAsset(Volcano, MakeVolcano)};
    for (const Woods& woods : AllWoods)
        assets.push_back(
            MeshAsset(woods.name, [&woods] { return MakeWoods(woods.from, woods.to); }));
    return assets;
}

void PlaceOverlook(Scene& scene) {
    Object& root = scene.Add("Overlook");
    root.SetLocalPosition({0, -0.045f, 0});  // wheels and feet stand on the turntable, not in it
    LightSigns(0.5f);
    // From afar the old trees are common ones, whose shade would not reach the trucks.
    ShowBlock(root, root, Yard, mat4(1)).Get<DetailLevels>()->finestCasts = true;
    const auto show = [&root](const char* mesh, float2 place, Ref<Material> material) {
        auto& part = root.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), material);
        part.SetShadows(false, true);
        part.Owner().SetLocalPosition({place.x, -0.1f, place.y});
    };
    const Ref<Material> ground = Material::Shared("ground", "Ground"),
                        leaves = Material::Shared("leaf", "Leaves");
    show(Hills, {0, 0}, leaves);
    show(Volcano, ToVolcano, ground);
    for (const Woods& woods : AllWoods)
        show(woods.name, {0, 0}, leaves);
}
