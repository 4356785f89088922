/*
 * Builds blocks of houses along three parallel streets and puts them into a scene. Halves() is the
 * plan: StreetAssets() turns each entry into a block of that name, and BuildStreet() shows it by
 * the same name at its middle, so the two must agree. Inside a block AddHalf() turns both sides
 * towards the road, AddSide() divides them into plots and AddStretch() fills these, with moves
 * that nest. Seeds derive from the names of the halves and the places within them.
 */
#include "content/trials/street/Street.h"

#include "content/buildings/Yard.h"
#include "content/nature/Land.h"
#include "content/town/houses/Houses.h"
#include "content/town/houses/Signs.h"
#include "content/traffic/Cars.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "places/light/SunAndMoon.h"

namespace {

constexpr float RoadHalf = 4.5f, Footpath = 2.2f, KerbHeight = 0.15f;
constexpr float Edge = RoadHalf + Footpath;  // where the plots begin
constexpr float HalfLength = 100;
constexpr float Streets[] = {0, 112, 224};  // shops, trades and offices, and where people live

// What stands side by side, from left to right for who looks at it.
struct Stretch {
    std::string_view what;
    float width = 0;  // of what has no plot of its own
};

// Half of a street, with all that stands on both sides: one block.
struct Half {
    // Also the asset's name and the source of its seed, so another name gives other houses.
    const char* name;
    float3 middle;
    std::vector<Stretch> north, south;
};

// Static, because StreetAssets() keeps references to the entries until the blocks are made.
const std::vector<Half>& Halves() {
    static const std::vector<Half> halves{
        {"Shops, west", {-50, 0, Streets[0]},
            {{"shophouses", 32}, {"minimarket"}, {"shophouses", 23}, {"bakery"}},
            {{"shophouses", 41}, {"warung", 6}, {"electronics"}, {"shophouses", 32}}},
        {"Shops, east", {50, 0, Streets[0]}, {{"shophouses", 28}, {"market"}, {"shophouses", 23}},
            {{"shophouses", 18}, {"restaurant"}, {"shophouses", 32}, {"pharmacy"}}},
        {"Trades, west", {-50, 0, Streets[1]}, {{"school"}, {"hospital"}},
            {{"warehouse"}, {"textile works"}}},
        {"Trades, east", {50, 0, Streets[1]}, {{"mosque"}, {"post office"}, {"office"}},
            {{"rice depot"}, {"building supplier"}, {"workshop"}}},
        {"Homes, west", {-50, 0, Streets[2]},
            {{"homes", 24}, {"housing estate"}, {"kampung", KampungLanePlot.x}, {"warung", 6}},
            {{"terminal"}, {"village hall"}}},
        {"Homes, east", {50, 0, Streets[2]}, {{"village"}, {"rice", 60}},
            {{"filling station"}, {"furniture"}, {"grocery"}}},
    };
    return halves;
}

void AddStretch(Block& block, const Stretch& stretch, uint32_t seed) {
    const auto row = [&](float each, void (*add)(Block&, uint32_t)) {
        // Centres lie half a plot in from the end: 60 m of rice at 20 m each gives 10, 30 and 50,
        // which become shifts of 20, 0 and -20.
        for (float x = each / 2; x < stretch.width; x += each) {
            // The move holds as long as `at` lives, so it needs a name and ends with the round.
            const auto at = block.Move(Shifted({stretch.width / 2 - x, 0, 0}));
            add(block, seed * 31 + uint32_t(x));
        }
    };
    if (stretch.what == "shophouses")
        AddShophouses(block, stretch.width, seed);
    else if (stretch.what == "homes")
        row(HomePlot.x, AddHome);
    else if (stretch.what == "rice")
        row(20, [](Block& field, uint32_t which) { AddRiceField(field, {20, 30}, which); });
    else if (stretch.what == "kampung")
        AddKampungLane(block, seed);
    else if (stretch.what == "warung")
        AddWarung(block, seed);
    else
        PremisesOf(stretch.what).add(block, seed);
}

// A width in the plan goes first, so what is not among the premises, such as the kampung, must
// state one.
float WidthOf(const Stretch& stretch) {
    return stretch.width > 0 ? stretch.width : PremisesOf(stretch.what).plot.x;
}

void AddSide(Block& block, const std::vector<Stretch>& all, uint32_t seed) {
    // The row is centred on the block: widths of 20 and 40 put the middles at 20 and -10. A sum
    // over 100 m would reach into the neighbouring half.
    float whole = 0;
    for (const Stretch& stretch : all)
        whole += WidthOf(stretch);
    float left = whole / 2;  // who looks at the fronts sees x run from right to left
    for (const Stretch& stretch : all) {
        const float width = WidthOf(stretch);
        const auto at = block.Move(Shifted({left - width / 2, 0, 0}));
        AddStretch(block, stretch, ++seed);
        left -= width;
    }
}

// What stands on the footpaths, on both sides of a street.
void AddFurniture(Block& block, uint32_t seed) {
    constexpr float AtKerb = RoadHalf + 0.45f, Poles = 33.3f, Length = HalfLength / 2;
    SeededRandom random(seed);
    // `side` is 1 for north and -1 for south; `away` counts from the middle of the road. Each call
    // draws a number even where `add` ignores it, so a call put in between changes what the later
    // ones get.
    const auto put = [&](float x, float side, float away, auto add) {
        // Looks at the road.
        const auto at = block.Move(
            Shifted({x, KerbHeight, side * away}) * Turned(side > 0 ? 180 : 0, {0, 1, 0}));
        add(uint32_t(random.Int(0, 99)));
    };
    // Lamps stand 25 m apart on alternating sides. The last one, at 37, is also 25 m from the next
    // half's first, at 62.
    for (int i = 0; i < 4; ++i)
        put(-38 + float(i) * 25, i % 2 ? 1 : -1, AtKerb, [&](uint32_t) { AddStreetLamp(block); });
    // Three spans of 33.3 m fill a half: the last wire ends at 51.9, and the next half has its
    // first pole at 52.
    for (int i = 0; i < 3; ++i) {
        const auto at = block.Move(
            Shifted({-Length + 2 + float(i) * Poles, KerbHeight, AtKerb + 0.2f}) *
            Turned(90, {0, 1, 0}));
        AddPole(block);
        AddWires(block, {0, 0, 0}, {0, 0, Poles});
    }
    for (const float x : {-27.0f, 16.0f})
        put(x, -1, AtKerb + 0.4f, [&](uint32_t which) { AddTree(block, which); });
    put(30, -1, Edge - 0.2f, [&](uint32_t which) { AddBusShelter(block, which); });
    put(-16, -1, AtKerb + 0.3f, [&](uint32_t which) { AddSignpost(block, which); });
    put(-7, 1, Edge - 0.1f, [&](uint32_t which) { AddStall(block, which); });
    for (int i = 0; i < 9; ++i) {
        put(random.Float(-46, 46), random.Int(0, 1) ? 1 : -1, Edge - 0.75f, [&](uint32_t which) {
            const auto turned = block.Move(Turned(random.Float(-25, 25), {0, 1, 0}));
            AddMotorcycle(block, which);
        });
    }
    for (int i = 0; i < 3; ++i) {
        // Height 0 rather than the kerb's, as these stand on the road. The direction changes with
        // the side.
        const auto at = block.Move(Shifted({-31 + float(i) * 33, 0, i % 2 ? 3.4f : -3.4f}) *
                                   Turned(i % 2 ? 90.0f : -90.0f, {0, 1, 0}));
        AddParkedCar(block, uint32_t(random.Int(0, 99)));
    }
}

void AddHalf(Block& block, const Half& half) {
    const uint32_t seed = TextHash(half.name) % 1000;
    for (const bool north : {true, false}) {
        // Fronts look along +z, so the north side is turned round to face the road.
        const auto at = block.Move(
            Shifted({0, KerbHeight, north ? Edge : -Edge}) * Turned(north ? 180 : 0, {0, 1, 0}));
        // The sides' seeds start 40 apart, more than a side has stretches, so no two stretches of
        // a half share one.
        AddSide(block, north ? half.north : half.south, seed + north * 40);
    }
    AddFurniture(block, seed);
}

// At the end of the streets.
void AddEnds(Block& block) {
    for (const float street : Streets) {
        for (const float side : {-1.0f, 1.0f}) {
            const auto at = block.Move(
                Shifted({side * 112, 0, street + side * 14}) * Turned(-side * 70, {0, 1, 0}));
            // The 7 keeps the sum above zero before it becomes unsigned: the first is 0 - 1 + 7 =
            // 6.
            AddBillboard(block, uint32_t(street + side + 7));
        }
        for (int i = 0; i < 14; ++i) {
            // Even numbers go west and odd ones east, in rows 9 m apart with up to 8 m of scatter.
            // Number 5 is a tree at x = 130, 40 m beyond its street.
            const float x = i % 2 ? 122.0f : -122.0f;
            const auto at = block.Move(
                Shifted({x + float(i * 7 % 9), 0, street + 22 + float(i / 2) * 9}));
            if (i % 3 == 0)
                AddBananas(block, uint32_t(i));
            else
                i % 3 == 1 ? AddPalm(block, uint32_t(i)) : AddTree(block, uint32_t(i));
        }
    }
    AddHedge(block, {-118, 0, 12}, {-118, 0, 90}, 3);
}

MeshData MakeRoad() {
    Shape shape;
    const auto lay = [&](float2 low, float2 high, float height, uint32_t colour, float lawn) {
        // Cells of about 8 m let the colour change along a surface: a road of 200 by 9 m gets 25
        // by 1. A thin line still gets one across.
        const int2 cells = glm::max(int2((high - low) / 8.0f), 1);
        shape.Patch(Steps(cells.x), Steps(cells.y), [&](float u, float v) {
            const float2 at = glm::mix(low, high, float2(u, v));
            shape.look = {Varied(colour, 0.08f * (Noise(at / 13.0f) - 0.5f)), 0.85f, lawn};
            return Spot{{at.x, height, at.y}, {0, 1, 0}, at};
        });
    };
    for (const float z : Streets) {
        lay({-HalfLength, z - RoadHalf}, {HalfLength, z + RoadHalf}, 0, palette::Asphalt, 1);
        // 4 m of paint and 5 m of gap, raised by 12 mm so that it does not flicker with the
        // asphalt.
        for (float x = -HalfLength; x < HalfLength; x += 9)
            lay({x, z - 0.07f}, {x + 4, z + 0.07f}, 0.012f, palette::RoadWhite, 1);
        for (const float side : {-1.0f, 1.0f}) {
            // On the south side the edge has the lower z, hence the min and max below: `lay` wants
            // the low corner first.
            const float kerb = z + side * RoadHalf, edge = z + side * Edge,
                        line = kerb - side * 0.3f;
            lay({-HalfLength, std::min(kerb, edge)}, {HalfLength, std::max(kerb, edge)}, KerbHeight,
                palette::Paving, 0);
            lay({-HalfLength, line - 0.07f}, {HalfLength, line + 0.07f}, 0.012f, palette::RoadWhite,
                1);
        }
    }
    // Runs on beneath the streets, 5 cm down, so it needs no holes for them.
    lay({-500, -300}, {500, 500}, -0.05f, palette::Lawn, 1);
    return std::move(shape.mesh);
}

// A mesh apart from the road, because it is drawn with another material.
MeshData MakeKerbs() {
    Shape shape;
    for (const float z : Streets) {
        for (const float side : {-1.0f, 1.0f})
            AddKerb(
                shape, {-HalfLength, 0, z + side * RoadHalf}, {HalfLength, 0, z + side * RoadHalf});
    }
    return std::move(shape.mesh);
}

}  // namespace

std::vector<Asset> StreetAssets() {
    std::vector<Asset> assets = TrafficAssets();
    for (const Half& half : Halves())
        assets.push_back(BlockAsset(half.name, [&half](Block& block) { AddHalf(block, half); }));
    assets.push_back(BlockAsset("Ends", AddEnds));
    assets.push_back(MeshAsset("Street", MakeRoad));
    assets.push_back(MeshAsset("Kerbs", MakeKerbs));
    assets.push_back(MeshAsset("Hills", [] { return MakeLand({.from = 400}); }));
    assets.push_back(SignsAsset());
    assets.push_back(Material::Grain());
    assets.push_back(SkyAsset("day"));
    return assets;
}

void BuildStreet(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    // Has to come before the lines below, which reach for the moon and the sun.
    AddSunAndMoon(lighting, lighting.nightSky, 200);
    lighting.moon->colour = {0.55f, 0.68f, 1, 1};
    lighting.sun->area = lighting.moon->area = {{-105, 0, -55}, {105, 16, 290}};
    // ShowBlock() is given this object too, so it must exist before the blocks are shown.
    lighting.nightOnly = scene.Add("Night");

    const Ref<Material> ground = Material::Shared("ground", "Ground", 2500);
    for (const char* flat : {"Street", "Hills"})
        scene.Add(flat).Add<MeshRenderer>(Mesh::Named(flat), ground).SetShadows(false, true);
    scene.Add("Kerbs").Add<MeshRenderer>(Mesh::Named("Kerbs"), Material::Shared("solid", "Solid"));
    Object& town = scene.Add("Town");
    for (const Half& half : Halves())
        ShowBlock(town, *lighting.nightOnly, half.name, Shifted(half.middle));
    ShowBlock(town, *lighting.nightOnly, "Ends", mat4(1));
    LightSignsByNight(scene.Add("Signs"));

    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose({-74, 2.6f, 1.8f}, Euler(0, 90));
    eye.Add<Camera>().farthest = 5000;
    // Day at first; the benchmark calls this again for the night.
    lighting.Apply(false);
}
