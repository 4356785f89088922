#include "bus_company/depot/yard/DepotYard.h"
#include "content/buildings/Roofs.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"

namespace {

constexpr float West = -24.5f, East = 18.5f, South = -15.2f, North = -10.0f;
constexpr float Middle = (West + East) / 2, Length = East - West;
constexpr float Top = 0.22f;
constexpr float GateZ = -11.3f, BenchZ = -13.4f, PostZ = -12.4f;
constexpr int Bays = 10;
constexpr float BayWidth = 4.4f;
constexpr float FirstPostX = West + 2.5f, PostsApart = 4.4f;  // of the canopy

// Where passengers walk to the door of the bus in that bay.
float GateX(int bay) {
    return -24.1f + bay * BayWidth;
}

// The way over from the terminal.
void AddZebra(Shape& shape, const DepotYard::Zebra& zebra) {
    constexpr float Apart = 1;
    for (float x = zebra.x + Apart / 2; x < zebra.x + zebra.width; x += Apart) {
        AddStripe(shape, {x, 0, zebra.z}, {x, 0, zebra.z + zebra.depth}, 0.5f, palette::RoadWhite);
    }
}

}  // namespace

MeshData MakePlatform() {
    Shape shape;
    for (const DepotYard::Zebra& zebra : DepotYard::Zebras)
        AddZebra(shape, zebra);
    shape.look = {palette::Platform, 0.85f};
    shape.Box(
        {Middle, Top / 2 - 0.05f, (South + North) / 2}, {Length, Top + 0.1f, North - South}, 0.03f);
    AddKerb(shape, {West, Top - 0.13f, North}, {East, Top - 0.13f, North});
    {
        const auto up = shape.Move(Shifted({0, Top, 0}));
        AddStripe(shape, {West + 0.2f, 0, North - 0.55f}, {East - 0.2f, 0, North - 0.55f}, 0.34f,
            palette::RoadYellow);
    }
    // A railing, with a gate for each bay.
    for (int bay = 0; bay < Bays; ++bay) {
        const float from = GateX(bay) + 0.7f, to = std::min(GateX(bay) + 3.7f, East - 0.1f);
        shape.look = {palette::Chrome, 0.35f, 1};
        for (float height : {0.5f, 0.95f})
            shape.Limb(
                {from, Top + height, GateZ}, {to, Top + height, GateZ}, 0.025f, 0.025f, 6, 1);
        for (float x : {from, to})
            shape.Limb({x, Top, GateZ}, {x, Top + 0.97f, GateZ}, 0.03f, 0.03f, 6, 1);
    }
    return std::move(shape.mesh);
}

std::vector<float3> ShelterBenches() {
    std::vector<float3> benches;
    for (int i = 0; i < 3; ++i)
        benches.push_back({West + 6 + i * 15.5f, Top, BenchZ});
    return benches;
}

std::vector<float3> CanopyBenches() {
    std::vector<float3> benches;
    for (int i = 0; i + 1 < Bays; ++i)
        benches.push_back({FirstPostX + (i + 0.5f) * PostsApart, Top, BenchZ});
    return benches;
}

MeshData MakeShelters() {
    constexpr float Height = 2.7f, Width = 6.4f;
    Shape shape;
    uint32_t roof = 5;
    for (float3 bench : ShelterBenches()) {
        const auto at = shape.Move(Shifted(bench));
        AddBench(shape, 2.4f);
        shape.look = {0x4F6B5A, 0.7f};
        for (float x : {-2.8f, 2.8f}) {
            for (float z : {-0.9f, 1.1f})
                shape.Limb({x, 0, z}, {x, Height, z}, 0.05f, 0.05f, 6, 1);
        }
        const auto up = shape.Move(Shifted({0, Height, 0.1f}));
        AddSheetRoof(shape, {Width, 3.2f, 0.5f, 0x8C9A94, roof++}, 0.35f);
        shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
        for (float x : {-1.5f, 1.5f})
            shape.Box({x, -0.12f, 0}, {1.5f, 0.05f, 0.1f}, 0.015f);
    }
    return std::move(shape.mesh);
}

MeshData MakeCanopy() {
    constexpr float Low = 4.3f;  // one looks under it from a bus's height
    Shape shape;
    for (float3 bench : CanopyBenches()) {
        const auto at = shape.Move(Shifted(bench));
        AddBench(shape);
    }
    const auto up = shape.Move(Shifted({0, Top, 0}));
    for (int i = 0; i < Bays; ++i) {
        const float x = FirstPostX + i * PostsApart;
        shape.look = {palette::Navy, 0.4f};
        shape.Limb({x, 0, PostZ}, {x, Low, PostZ}, 0.085f, 0.07f, 10, 1);
        shape.Box({x, 0.09f, PostZ}, {0.34f, 0.18f, 0.34f}, 0.03f);
        shape.Pipe({{x, Low - 0.75f, PostZ}, {x, Low + 0.12f, PostZ + 1.5f}}, 0.04f, 6);
        shape.Pipe({{x, Low - 0.75f, PostZ}, {x, Low + 0.05f, PostZ - 1.5f}}, 0.04f, 6);
    }
    // Two blades that rise to the edges.
    struct Blade {
        float edge, height;
    };
    const float left = West - 0.4f, right = East + 0.4f;
    for (const Blade& blade :
        {Blade{North + 0.7f, Low + 0.48f}, Blade{South - 0.4f, Low + 0.32f}}) {
        const bool north = blade.edge > PostZ;
        const float3 a{left, Low, PostZ}, b{right, Low, PostZ}, c{right, blade.height, blade.edge},
            d{left, blade.height, blade.edge}, thick{0, 0.1f, 0};
        shape.look = {0xE9E4D8, 0.5f};
        north ? shape.Quad(a, b, c, d) : shape.Quad(d, c, b, a);
        shape.look = {0xCDD2D6, 0.45f, 0.2f};
        north ? shape.Quad(d + thick, c + thick, b + thick, a + thick)
              : shape.Quad(a + thick, b + thick, c + thick, d + thick);
        shape.look = {palette::Navy, 0.4f};
        shape.Box({Middle, blade.height + 0.05f, blade.edge}, {Length + 0.9f, 0.24f, 0.08f}, 0.03f);
        for (float x : {left, right})
            shape.Limb(
                {x, Low + 0.05f, PostZ}, {x, blade.height + 0.05f, blade.edge}, 0.09f, 0.09f, 6, 1);
        shape.look = {palette::Gold, 0.3f, 1};
        shape.Box(
            {Middle, blade.height - 0.07f, blade.edge}, {Length + 0.92f, 0.035f, 0.09f}, 0.01f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (float x = West + 1.3f; x < East; x += 4.4f) {
        shape.Box({x, Low + 0.18f, North - 0.75f}, {1.9f, 0.05f, 0.1f}, 0.015f);
        shape.Box({x + 2.2f, Low + 0.12f, PostZ - 1.7f}, {1.9f, 0.05f, 0.1f}, 0.015f);
    }
    return std::move(shape.mesh);
}
