#include "content/bodies/Scooter.h"
#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Signs.h"
#include "content/traffic/TownCar.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float PoleHeight = 9, ArmHeight = 8.4f;
constexpr uint32_t Paints[] = {
    palette::Cream, palette::Red, palette::Steel, palette::Teal, 0xB9BDC0, palette::Navy, 0x2E6FA8};

}  // namespace

void AddPole(Block& block) {
    Shape& walls = block.walls;
    walls.look = {0xA9A59A, 0.9f};
    walls.Lathe({{0.17f, 0}, {0.1f, PoleHeight}, {0, PoleHeight}}, 6);
    block.AddSolid({0, 4, 0}, {0.35f, 8, 0.35f});
    if (!block.near) return;
    walls.look = {palette::Steel, 0.7f};
    AddSlab(walls, {-0.9f, ArmHeight - 0.06f, -0.05f}, {0.9f, ArmHeight + 0.06f, 0.05f});
    walls.look = {palette::Cream, 0.4f};
    for (const float x : {-0.8f, -0.35f, 0.35f, 0.8f})
        AddPost(walls, {x, ArmHeight + 0.06f, 0}, 0.16f, 0.07f);
}

void AddWires(Block& block, float3 from, float3 to) {
    if (!block.near) return;
    constexpr int Pieces = 6;
    constexpr float Thick = 0.017f, Sag = 0.55f;
    const float3 along = to - from, side = Unit(glm::cross(float3(0, 1, 0), along));
    Shape& wires = block.ground;  // their shadows would be a row of dots
    wires.look = {palette::Rubber, 0.8f, 1};
    struct Wire {
        float aside, height, sag;
    };
    for (const Wire& wire : {Wire{-0.8f, ArmHeight + 0.2f, 1}, {-0.35f, ArmHeight + 0.2f, 1.1f},
             {0.8f, ArmHeight + 0.2f, 1.05f}, {0.1f, 6.4f, 1.5f}}) {
        const auto at = [&](int piece) {
            const float share = float(piece) / Pieces;
            return from + along * share + side * wire.aside +
                   float3(0, wire.height - 4 * Sag * wire.sag * share * (1 - share), 0);
        };
        for (int i = 0; i < Pieces; ++i) {
            const float3 a = at(i), b = at(i + 1), up{0, Thick, 0};
            wires.Quad(a - up, b - up, b + up, a + up);
            wires.Quad(b - up, a - up, a + up, b + up);
        }
    }
}

void AddStreetLamp(Block& block) {
    constexpr float High = 7, Reach = 1.9f;
    Shape& walls = block.walls;
    walls.look = {0x7E8C88, 0.5f};
    walls.Lathe({{0.13f, 0}, {0.12f, 0.7f}, {0.07f, 0.8f}, {0.05f, High}, {0, High}}, 6);
    block.AddSolid({0, 3, 0}, {0.25f, 6, 0.25f});
    const float3 top{0, High - 0.1f, 0}, end{0, High + 0.25f, Reach};
    for (const float x : {-0.035f, 0.035f}) {
        const float3 aside{x, 0, 0}, under{0, -0.07f, 0};
        x > 0 ? walls.Quad(top + aside, top + aside + under, end + aside + under, end + aside)
              : walls.Quad(top + aside + under, top + aside, end + aside, end + aside + under);
    }
    AddSlab(walls, {-0.13f, High + 0.18f, Reach - 0.3f}, {0.13f, High + 0.3f, Reach + 0.4f}, 0.03f);
    walls.look = {palette::TubeLight, 0.4f, 0, 1};
    AddSlab(walls, {-0.1f, High + 0.14f, Reach - 0.22f}, {0.1f, High + 0.18f, Reach + 0.34f});
    AddShine(block, {0, Reach + 0.6f}, {10, 7.5f}, 0.9f, 0xFFBE74, High);
}

void AddBusShelter(Block& block, uint32_t seed) {
    Shape& walls = block.walls;
    walls.look = {palette::Teal, 0.5f};
    AddSlab(walls, {-2.3f, 2.45f, -1.7f}, {2.3f, 2.6f, 0.1f}, 0.04f);
    walls.look = {0xC9D4D4, 0.3f};
    AddSlab(walls, {-2.1f, 0.5f, -1.55f}, {2.1f, 2.2f, -1.5f});
    block.AddSolid({0, 1.2f, -1.5f}, {4.4f, 2.4f, 0.3f});
    {
        const auto poster = block.Move(Shifted({0.7f, 1.4f, -1.47f}));
        AddSign(block, SignKind::Poster, seed, 2.4f);
    }
    if (!block.near) return;
    walls.look = {palette::Steel, 0.5f};
    for (const float x : {-2.1f, 2.1f})
        AddPost(walls, {x, 0, -1.5f}, 2.45f, 0.1f);
    walls.look = {palette::Wood, 0.7f};
    AddSlab(walls, {-1.9f, 0.42f, -1.35f}, {1.9f, 0.48f, -0.95f});
    for (const float x : {-1.5f, 1.5f})
        AddSlab(walls, {x - 0.05f, 0, -1.3f}, {x + 0.05f, 0.42f, -1});
    const auto lamp = walls.Move(Shifted({0, 2.44f, -0.8f}));
    AddTube(walls, 1.6f);
    AddShine(block, {0, 0}, {4, 3}, 0.4f, 0xE6F0FF);
}

void AddSignpost(Block& block, uint32_t seed) {
    Shape& walls = block.walls;
    walls.look = {0x8E969A, 0.5f};
    AddPost(walls, {0, 0, 0}, 3.6f, 0.11f);
    block.AddSolid({0, 1.5f, 0}, {0.2f, 3, 0.2f});
    for (int i = 0; i < 2; ++i) {
        const auto board = block.Move(Shifted({0, 3.25f - float(i) * 0.62f, 0.09f}));
        AddSign(block, SignKind::Guide, seed + uint32_t(i), 2.2f);
        if (!block.near) continue;
        walls.look = {0x8E969A, 0.6f};
        AddSlab(walls, {-1.1f, -0.275f, -0.04f}, {1.1f, 0.275f, -0.01f});
    }
}

void AddBillboardFrame(Block& block) {
    constexpr float Low = BillboardMiddle - BillboardSize.y / 2;
    constexpr float2 Reach = BillboardSize / 2.0f + 0.12f;
    Shape& walls = block.walls;
    walls.look = {palette::Steel, 0.6f};
    for (const float x : {-2.4f, 2.4f}) {
        AddPost(walls, {x, 0, 0}, Low, 0.35f);
        block.AddSolid({x, 2, 0}, {0.4f, 4, 0.4f});
    }
    AddSlab(walls, {-Reach.x, BillboardMiddle - Reach.y, -0.16f},
        {Reach.x, BillboardMiddle + Reach.y, 0.16f});
}

mat4 BillboardFace(int side) {
    return Shifted({0, BillboardMiddle, 0}) * Turned(float(side) * 180, {0, 1, 0}) *
           Shifted({0, 0, 0.18f});
}

void AddBillboard(Block& block, uint32_t seed) {
    AddBillboardFrame(block);
    for (const int side : {0, 1}) {
        const auto board = block.Move(BillboardFace(side));
        AddSign(block, SignKind::Poster, seed + uint32_t(side) * 3, BillboardSize.x);
    }
}

void AddMotorcycle(Block& block, uint32_t seed) {
    block.AddSolid({0, 0.5f, 0}, {0.5f, 1, 1.8f});
    if (!block.near) return;
    AddParkedScooter(block.walls, Paints[seed % std::size(Paints)], !Quality::Now().plain);
}

void AddParkedCar(Block& block, uint32_t seed) {
    const size_t kinds = PassengerCars().size();
    const TownCar& car = PassengerCars()[seed % kinds];
    const TownCar::Paint paint = car.paints[seed / kinds % car.paints.size()];
    Shape& walls = block.walls;
    block.AddSolid({0, 0.8f, 0}, {1.7f, 1.6f, 4.2f});
    if (block.near) {
        walls.mesh.Append(TownCarBody(car, paint, Detail::Far), walls.at);
        return;
    }
    walls.look = {paint.colour, 0.25f};
    AddSlab(walls, {-0.85f, 0.3f, -2}, {0.85f, car.sideLow, 2});
    walls.look = {0x10161C, 0.08f};
    AddMound(walls, {-0.8f, car.sideLow, -1.7f}, {0.8f, car.outline.top, 0.9f}, 0.2f);
}
