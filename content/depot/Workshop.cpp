#include "bus_company/depot/yard/DepotYard.h"
#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/Pieces.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

namespace {

using Garage = DepotYard;

// Its bays open to the south, which is -z here, too. The origin is the middle of the floor.
constexpr float Length = 44.6f, Depth = 15.4f, Clear = 5.6f, Rise = 2.2f;
constexpr float Middle = (Garage::BayX.front() + Garage::BayX.back()) / 2;
constexpr float Back = Depth / 2, Front = -Depth / 2;
const mat4 Site = Shifted({Middle, 0, Garage::BayBackZ + 0.6f - Depth / 2});
constexpr float BayWidth = 4.4f;
constexpr uint32_t Concrete = 0xA9A498;

// A cabinet with drawers, a bench with a vice, and the tools above it.
void AddTools(Shape& shape, uint32_t seed) {
    const bool plain = Quality::Now().plain;
    SeededRandom random(seed);
    shape.look = {palette::Red, 0.4f};
    shape.Box({-1.2f, 0.55f, 0}, {0.8f, 0.95f, 0.5f}, 0.03f);
    shape.look = {0x4A6478, 0.5f};
    for (float x : {-0.15f, 1.55f})
        shape.Box({x, 0.43f, 0}, {0.09f, 0.86f, 0.5f}, 0.01f);
    shape.look = {palette::Wood, 0.65f};
    shape.Box({0.7f, 0.9f, 0}, {1.9f, 0.09f, 0.62f}, 0.02f);
    shape.look = {0x2F5F96, 0.45f};
    shape.Box({1.35f, 1.02f, -0.2f}, {0.16f, 0.16f, 0.3f}, 0.03f);
    shape.look = {0xD9CDB4, 0.7f};
    shape.Box({0.7f, 1.75f, 0.22f}, {2.1f, 1.15f, 0.05f}, 0.01f);
    for (int i = 0; i < 8; ++i) {
        const float x = -0.1f + i * 0.23f, length = random.Float(0.3f, 0.65f), top = 2.2f;
        shape.look = {i % 3 ? 0x59636Bu : 0xB3262Du, 0.4f};
        shape.Box({x, top - length / 2, 0.17f}, {0.06f, length, 0.04f}, 0.01f);
        if (!plain) shape.Box({x, top, 0.17f}, {i % 2 ? 0.14f : 0.09f, 0.08f, 0.05f}, 0.02f);
    }
    if (plain) return;
    shape.look = {palette::Chrome, 0.3f, 1};
    for (float y : {0.28f, 0.48f, 0.66f, 0.82f, 0.96f})
        shape.Box({-1.2f, y, -0.26f}, {0.6f, 0.025f, 0.03f}, 0.005f);
    shape.look = {palette::Wood, 0.65f};
    shape.Box({0.7f, 0.3f, 0.05f}, {1.7f, 0.05f, 0.5f}, 0.01f);
    constexpr uint32_t Cans[] = {palette::Orange, palette::Green, palette::Cream, 0x2F5F96};
    for (int i = 0; i < 5; ++i) {
        shape.look = {Cans[(i + seed) % 4], 0.45f};
        const bool below = i > 1;
        const float x = below ? 0.1f + i * 0.26f : 0.15f + i * 0.24f, y = below ? 0.33f : 0.95f;
        const auto can = shape.Move(Shifted({x, y, 0.1f}));
        shape.Lathe(
            {{0, 0}, {0.09f, 0}, {0.09f, 0}, {0.09f, 0.24f}, {0.09f, 0.24f}, {0, 0.26f}}, 8);
    }
}

// One of four that lift a bus by its wheels.
void AddLift(Shape& shape, float x, float z, int side) {
    const auto at = shape.Move(Shifted({x, 0, z}) * glm::scale(mat4(1), {side, 1, 1}));
    shape.look = {palette::RoadYellow, 0.45f};
    shape.Box({0, 1.25f, 0}, {0.2f, 2.4f, 0.34f}, 0.04f);
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0, 0.09f, 0}, {0.34f, 0.16f, 0.9f}, 0.03f);
    shape.Box({-0.14f, 1.3f, 0}, {0.08f, 2.1f, 0.14f}, 0.01f);
    for (int fork : {-1, 1})
        shape.Box({-0.28f, 0.16f, fork * 0.26f}, {0.4f, 0.07f, 0.08f}, 0.02f);
    shape.look = {palette::Red, 0.45f};
    shape.Box({0.02f, 1.7f, -0.2f}, {0.16f, 0.3f, 0.1f}, 0.02f);
}

void AddBay(Shape& shape, float x, uint32_t seed) {
    AddStripe(shape, {x - BayWidth / 2, 0.02f, Front}, {x - BayWidth / 2, 0.02f, Back - 0.3f},
        0.12f, palette::RoadYellow);
    const bool plain = Quality::Now().plain;
    // The pit, from which one works on a bus's belly: steps lead down between lit walls.
    constexpr float Width = 0.95f, Length = 8, Middle = Front + 7.2f;
    shape.look = {0x2A2B2C, 0.9f};
    shape.Box({x, 0.005f, Middle}, {Width, 0.03f, Length}, 0.005f);
    for (int side : {-1, 1}) {
        shape.look = {0x8FA0A4, 0.6f};
        shape.Box({x + side * 0.36f, 0.012f, Middle}, {0.2f, 0.03f, Length - 0.1f}, 0.005f);
        shape.look = {palette::TubeLight, 0.4f, 0, 0.7f};
        for (float z = plain ? 5 : -2.6f; z < 3; z += 2.6f)
            shape.Box({x + side * 0.36f, 0.018f, Middle + z}, {0.07f, 0.03f, 1.1f}, 0.005f);
        shape.look = {palette::RoadYellow, 0.6f};
        shape.Box(
            {x + side * (Width / 2 + 0.05f), 0.03f, Middle}, {0.1f, 0.07f, Length + 0.2f}, 0.02f);
        shape.Box(
            {x, 0.03f, Middle + side * (Length / 2 + 0.05f)}, {Width + 0.2f, 0.07f, 0.1f}, 0.02f);
    }
    for (int step = 0; step < (plain ? 0 : 4); ++step) {
        shape.look = {Varied(0x8F8C84, -0.16f * step), 0.85f};
        shape.Box(
            {x, 0.014f, Middle + Length / 2 - 0.2f - step * 0.3f}, {0.52f, 0.03f, 0.24f}, 0.005f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (float z : {Front + 4, Front + 10})
        shape.Box({x, Clear - 0.25f, z}, {0.16f, 0.06f, 2.4f}, 0.015f);
    if (seed % 3 == 1) {
        for (int side : {-1, 1}) {
            for (float z : {Front + 3.2f, Front + 9.2f})
                AddLift(shape, x + side * 1.98f, z, side);
        }
    }
    {
        const auto atBack = shape.Move(Shifted({x, 0, Back - 0.42f}));
        AddTools(shape, seed);
    }
    if (plain) return;
    const auto beside = shape.Move(Shifted({x - BayWidth / 2 + 0.15f, 0, Back - 0.75f}));
    seed % 2 ? AddTyres(shape, 3 + int(seed) % 3)
             : AddBarrel(shape, seed % 4 ? 0x3C5F7Au : 0x9C4A32u);
}

void AddPost(Shape& shape, float x) {
    shape.look = {0x3F5A74, 0.45f};
    shape.Box({x, Clear / 2, Front + 0.3f}, {0.26f, Clear, 0.26f}, 0.03f);
    for (int side : {-1, 1})
        shape.Limb({x, Clear - 1.2f, Front + 0.3f}, {x + side * 1.1f, Clear - 0.1f, Front + 0.3f},
            0.06f, 0.06f, 6, 1);
    shape.look = {palette::RoadYellow, 0.6f};
    shape.Box({x, 0.6f, Front + 0.3f}, {0.36f, 1.2f, 0.36f}, 0.03f);
}

// Its ends are seen by all who drive in at the back: windows, the company's blue, tyres and
// barrels.
void AddEnd(Shape& shape, int side) {
    const auto wall = shape.Move(OnWall(side * 90, Length / 2 + 0.13f));
    shape.look = {palette::Navy, 0.6f};
    shape.Box({0, Clear - 0.9f, 0.01f}, {Depth, 0.7f, 0.05f}, 0.01f);
    shape.look = {palette::Gold, 0.5f};
    shape.Box({0, Clear - 1.35f, 0.01f}, {Depth, 0.12f, 0.05f}, 0.01f);
    shape.look = {palette::PlasterBase, 0.85f};
    shape.Box({0, 0.4f, 0.01f}, {Depth + 0.1f, 0.8f, 0.08f}, 0.02f);
    for (int i = 0; i < 4; ++i) {
        const auto window = shape.Move(Shifted({(i - 1.5f) * 3.5f, 2.6f, 0}));
        AddWindow(shape, {2, 1.2f}, uint32_t(i + side + 70));
    }
    {
        const auto up = shape.Move(Shifted({0, Clear, -0.02f}));
        AddGable(shape, Depth, Rise * 0.95f, palette::Plaster);
    }
    for (int i = 0; i < 5; ++i) {
        const auto thing = shape.Move(Shifted({side * (2 + i * 1.05f), 0, 0.75f}));
        i % 2 ? AddTyres(shape, 2 + i) : AddBarrel(shape, i ? 0x3C5F7Au : 0x9C4A32u);
    }
}

}  // namespace

MeshData MakeWorkshop() {
    Shape shape;
    shape.at = Site;
    shape.look = {Concrete, 0.7f};
    shape.Box({0, -0.04f, 0}, {Length, 0.1f, Depth});
    shape.look = {palette::Plaster, 0.88f};
    shape.Box({0, Clear / 2, Back}, {Length, Clear, 0.25f}, 0.03f);
    for (int side : {-1, 1}) {
        shape.look = {palette::Plaster, 0.88f};
        shape.Box({side * Length / 2, Clear / 2, 0}, {0.25f, Clear, Depth}, 0.03f);
        AddEnd(shape, side);
    }
    shape.look = {palette::PlasterBase, 0.85f};
    shape.Box({0, 0.4f, Back - 0.1f}, {Length, 0.8f, 0.16f});
    shape.look = {palette::Teal, 0.7f};
    shape.Box({0, 3.2f, Back - 0.14f}, {Length, 0.9f, 0.05f}, 0.01f);
    shape.look = {palette::Gold, 0.5f};
    shape.Box({0, 2.68f, Back - 0.15f}, {Length, 0.1f, 0.06f}, 0.01f);

    for (int bay = 0; bay < std::ssize(Garage::BayX); ++bay) {
        const float x = Garage::BayX[bay] - Middle;
        AddBay(shape, x, bay);
        if (bay % 2 == 0) AddPost(shape, x - BayWidth / 2);
    }
    shape.look = {palette::Navy, 0.4f};
    shape.Box({0, Clear + 0.1f, Front + 0.1f}, {Length + 0.6f, 0.9f, 0.3f}, 0.04f);
    shape.look = {palette::Gold, 0.3f, 1};
    shape.Box({0, Clear - 0.38f, Front + 0.08f}, {Length + 0.62f, 0.07f, 0.34f}, 0.01f);
    const auto up = shape.Move(Shifted({0, Clear + 0.1f, 0}));
    AddSheetRoof(shape, {Length + 1, Depth + 1, Rise, 0x7FA0A8, 11});
    return std::move(shape.mesh);
}

MeshData MakeBuildingSite() {
    SeededRandom random(5);
    Shape shape;
    shape.at = Site;
    for (int i = 0; i < 6; ++i) {
        const float x = (i - 2.5f) * 2 * BayWidth;
        for (float z : {-6.5f, 6.5f}) {
            shape.look = {Concrete, 0.9f};
            shape.Box({x, 0.1f, z}, {0.9f, 0.4f, 0.9f}, 0.03f);
            if (i > 2) continue;  // only the first steel stands already
            shape.look = {0x8E4B35, 0.6f, 0.2f};
            shape.Box({x, 2.6f, z}, {0.24f, 5, 0.24f});
        }
    }
    {
        const auto at = shape.Move(Shifted({8.5f, 0, -3.5f}));
        AddHeap(shape, 2.4f, palette::Sand);
    }
    {
        const auto at = shape.Move(Shifted({14.5f, 0, -2}));
        AddHeap(shape, 1.8f, 0x8F8C86);  // gravel
    }
    for (int i = 0; i < 12; ++i) {  // bricks on pallets
        shape.look = {Varied(palette::PlasterBase, random.Float(-0.1f, 0.1f)), 0.9f};
        shape.Box({2.0f + i % 3 * 1.5f, 0.45f + i / 6 * 0.82f, 3.5f + i / 3 % 2 * 1.4f},
            {1.2f, 0.75f, 1.0f});
    }
    return std::move(shape.mesh);
}
