#include "content/driving_menu/Overlook.h"

#include "content/buildings/Yard.h"
#include "content/nature/Trees.h"
#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Places.h"
#include "content/town/houses/Signs.h"
#include "engine/drawing/MeshRenderer.h"

namespace {

constexpr const char *Yard = "Haulier's yard", *Hills = "Haulier's hills",
                     *Volcano = "Haulier's volcano";
constexpr float HalfWidth = 34, Back = -24, Front = 26;
constexpr float Country = 105;  // from there on it is hills
const float2 ToVolcano{-640, -4100};

// ---- Terraces ----
constexpr int Terraces = 11;
constexpr float TerraceWidth = 96;

// Where a terrace begins, and how high it lies.
float EdgeOf(int terrace, float x) {
    const float bay = 5 * std::sin(x / 17 + 0.5f * float(terrace)) + 3 * std::sin(x / 7.3f + 2);
    return Back - 1.5f - 7.2f * float(terrace) - bay * std::min(float(terrace) / 3, 1.0f);
}
float HeightOf(int terrace) {
    return 0.1f + 0.32f * float(terrace) + 0.03f * float(terrace * terrace);
}

void AddField(Block& block, int terrace, float from, float to, SeededRandom& random) {
    constexpr int Columns = 6;
    const float high = HeightOf(terrace), below = terrace ? HeightOf(terrace - 1) : 0;
    const bool flooded = random.Int(0, 2) == 0;
    const uint32_t green = OneOf(random, {0x7C9A42, 0x8CA349, 0x9AA052, 0xB7A85A, 0xA9B04E});
    const auto x = [&](float u) { return Blend(from, to, u); };
    block.ground.look = {0x77753F, 0.95f, 1};
    block.ground.Sheet(Columns, 1, [&](float u, float v) {
        return float3(
            x(u), Blend(below - 0.2f, high + 0.12f, v), EdgeOf(terrace, x(u)) - 0.25f * v);
    });
    block.ground.look = flooded ? Look{0x6E7A6C, 0.05f, 1} : Look{Varied(green, -0.2f), 0.95f, 1};
    block.ground.Sheet(Columns, 1, [&](float u, float v) {
        const float near = EdgeOf(terrace, x(u)) - 0.3f, far = EdgeOf(terrace + 1, x(u)) + 0.1f;
        return float3(x(u), high, Blend(near, far, v));
    });
    // Rows of rice, young ones where the water still shows.
    const float tall = flooded ? 0.25f : random.Float(0.5f, 0.75f), apart = flooded ? 1.5f : 0.85f;
    for (float row = 0.2f; row < 6.5f; row += apart) {
        uint32_t low = 0;
        for (int i = 0; i <= Columns; ++i) {
            const float place = x(float(i) / Columns), z = EdgeOf(terrace, place) - row;
            block.leaves.look = {Varied(green, -0.22f), 0.8f};
            const uint32_t root = block.leaves.Vertex({{place, high, z}, {0, 0.9f, 0.3f}});
            block.leaves.look = {Varied(green, random.Float(0, 0.18f)), 0.8f};
            block.leaves.Vertex(
                {{place, high + tall * random.Float(0.8f, 1.15f), z - 0.1f}, {0, 0.9f, 0.3f}});
            if (i) block.leaves.Face(low, root, root + 1, low + 1);
            low = root;
        }
    }
}

void AddTerraces(Block& block) {
    SeededRandom random(7);
    for (int terrace = 0; terrace < Terraces; ++terrace) {
        for (float x = -TerraceWidth; x < TerraceWidth;) {
            const float to = x + random.Float(11, 21);
            AddField(block, terrace, x, to, random);
            x = to;
        }
    }
    struct Palm {
        float x;
        int terrace;
    };
    uint32_t seed = 3;
    for (const Palm& palm : {Palm{-31, 2}, {-27, 2}, {-12, 6}, {9, 5}, {12, 5}, {25, 3}, {-46, 4},
             {38, 6}, {-24, 8}, {30, 8}, {0, 9}, {-5, 9}}) {
        const auto at = block.Move(
            Shifted({palm.x, HeightOf(palm.terrace) - 0.1f, EdgeOf(palm.terrace, palm.x) - 0.4f}));
        AddPalm(block, seed++);
    }
}

// ---- The yard ----
void AddTurntable(Block& block) {
    block.ground.look = {0xB5AC9B, 0.8f};
    block.ground.Patch(Steps(48), Steps(3), [](float u, float v) {
        const float turn = 2 * Pi * u, away = TurntableRadius * v;
        const float3 place{away * std::sin(turn), 0.04f, away * std::cos(turn)};
        return Spot{place, {0, 1, 0}, {place.x, place.z}};
    });
    block.walls.look = {0x4A4F55, 0.35f, 0.8f};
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
            {.width = 2 * Half + 1.6f, .depth = Deep + 2, .rise = 1.5f, .ridge = 2 * Half + 1.6f},
            random);
    }
    for (const float x : {-Half + 0.4f, 0.0f, Half - 0.4f}) {
        for (const float z : {-0.4f, -Deep + 0.4f}) {
            walls.look = {palette::Teal, 0.6f};
            AddPost(walls, {x, 0.5f, z}, High - 0.5f, 0.2f);
        }
        const auto lamp = walls.Move(Shifted({x * 0.7f, High - 0.3f, -2}));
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

// Between the kerb and the first field, lower than a truck's bed.
void AddFlowerBed(Block& block) {
    Plants plants;
    SeededRandom random(21);
    uint32_t seed = 40;
    for (float x = -HalfWidth; x < HalfWidth; x += random.Float(1.1f, 2.4f)) {
        const float3 place{x, 0, Back - 0.7f},
            reach{random.Float(0.7f, 1.1f), random.Float(0.4f, 0.75f), 0.55f};
        plants.AddShrub(place, reach, ++seed);
        if (random.Int(0, 2))
            plants.AddFlowers(place, reach, seed, OneOf(random, {0xD8487A, 0xE9708F, 0xF3EEE2}));
    }
    block.leaves.mesh.Append(plants.leaves.mesh);
    block.walls.mesh.Append(plants.wood.mesh);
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
        {-16.5f, 16, 0, AddTree},
        {-31, 6, 0, AddTree},
        {-27, -13, 0, AddTree},
        {27, 21, 0, AddTree},
        {-33, 22, 0, AddTree},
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
        return SmoothStep(Country, 900, away) * (30 + 190 * hills) * (1 - 0.88f * open);
    };
    Shape shape;
    shape.Patch(Steps(200), Steps(40), [&](float u, float v) {
        const float turn = 2 * Pi * u, away = Country * std::pow(Farthest / Country, v);
        const float2 place = away * float2(std::sin(turn), std::cos(turn));
        const float step = away * 0.01f, here = height(place);
        const float3 normal(
            here - height(place + float2(step, 0)), step, here - height(place + float2(0, step)));
        shape.look = {Mixed(0x93A556, 0x44633C, SmoothStep(8, 90, here)), 0.95f, 1};
        return Spot{{place.x, here, place.y}, Unit(normal), place};
    });
    return std::move(shape.mesh);
}

}  // namespace

std::vector<Asset> OverlookAssets() {
    return {BlockAsset(Yard, BuildYard), SignsAsset(), MeshAsset(Hills, MakeCountry),
        MeshAsset(Volcano, MakeVolcano)};
}

void PlaceOverlook(Scene& scene) {
    Object& root = scene.Add("Overlook");
    LightSigns(0.5f);
    ShowBlock(root, root, Yard, mat4(1));
    const auto show = [&root](const char* mesh, float2 place) {
        auto& part = root.Add(mesh).Add<MeshRenderer>(
            Mesh::Named(mesh), Material::Shared("ground", "Ground"));
        part.SetShadows(false, true);
        part.Owner().SetLocalPosition({place.x, -0.1f, place.y});
    };
    show(Hills, {0, 0});
    show(Volcano, ToVolcano);
}
