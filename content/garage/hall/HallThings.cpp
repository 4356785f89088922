#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/buses/BusShape.h"
#include "content/garage/chassis/ChassisParts.h"
#include "content/garage/hall/Hall.h"
#include "content/nature/Trees.h"
#include "engine/base/Random.h"

namespace {

void AddCabinet(Shape& shape, uint32_t colour) {
    shape.look = {.colour = colour, .roughness = 0.35f};
    shape.Box({0, 0.58f, 0}, {1.1f, 0.96f, 0.55f}, 0.025f);
    for (int i = 0; i < 5; i++) {
        shape.look = {.colour = Varied(colour, 0.10f), .roughness = 0.35f};
        shape.Box({0, 0.23f + i * 0.178f, 0.285f}, {1.02f, 0.155f, 0.03f}, 0.01f);
        shape.look = looks::BareSteel;
        shape.Box({0, 0.28f + i * 0.178f, 0.31f}, {0.9f, 0.02f, 0.025f}, 0.006f);
    }
    shape.look = {.colour = 0x17191C, .roughness = 0.7f};
    shape.Box({0, 1.08f, 0}, {1.14f, 0.05f, 0.60f}, 0.015f);
    for (int side : {-1, 1})
        AddCan(shape, {side * 0.42f - 0.03f, 0.06f, 0.18f}, {side * 0.42f + 0.03f, 0.06f, 0.18f},
            0.06f, 12);
}

void AddToolWall(Shape& shape, float width) {
    SeededRandom random(4);
    shape.look = {.colour = 0x2F4A5E, .roughness = 0.6f};
    shape.Box({0, 2.05f, -0.62f}, {width, 1.5f, 0.05f}, 0.012f);
    shape.look = {.colour = palette::TubeLight, .roughness = 0.4f, .glow = 0.9f};
    shape.Box({0, 2.92f, -0.45f}, {width - 0.6f, 0.05f, 0.08f}, 0.012f);
    for (int i = 0; i < int(width / 0.17f); i++) {
        const float x = -width / 2 + 0.15f + i * 0.17f, length = random.Float(0.22f, 0.62f);
        shape.look = i % 4 == 1 ? Look{.colour = palette::Orange, .roughness = 0.5f}
                                : looks::BareSteel;
        shape.Box({x, 2.65f - length / 2, -0.57f}, {0.035f, length, 0.02f}, 0.006f);
        if (i % 3 != 2) AddCan(shape, {x, 2.65f, -0.585f}, {x, 2.65f, -0.555f}, 0.035f, 10);
    }
    shape.look = {.colour = palette::Wood, .roughness = 0.5f};
    shape.Box({0, 0.92f, -0.25f}, {width, 0.08f, 0.75f}, 0.015f);
    shape.look = looks::BlackPaint;
    for (float x = -width / 2 + 0.1f; x <= width / 2; x += (width - 0.2f) / 3)
        shape.Box({x, 0.44f, -0.25f}, {0.07f, 0.88f, 0.6f}, 0.012f);
    shape.look = {.colour = 0x2F5F86, .roughness = 0.4f};  // a vice
    shape.Box({width * 0.3f, 1.05f, 0.02f}, {0.16f, 0.2f, 0.3f}, 0.03f);
    // Paint, in the colours of the liveries.
    constexpr uint32_t Paints[] = {
        palette::Red, palette::Gold, palette::Navy, palette::Green, palette::Cream, palette::Teal};
    for (int i = 0; i < 6; i++) {
        shape.look = {.colour = Paints[i], .roughness = 0.35f};
        AddCan(shape, {-width * 0.42f + i * 0.23f, 0.96f, -0.35f},
            {-width * 0.42f + i * 0.23f, 1.16f, -0.35f}, 0.085f, 14);
    }
}

// One of four that lift a whole bus by its wheels.
void AddLift(Shape& shape) {
    const Look yellow{.colour = 0xE0A42E, .roughness = 0.4f};
    shape.look = yellow;
    shape.Box({0, 1.35f, -0.2f}, {0.42f, 2.4f, 0.30f}, 0.03f);
    shape.Box({0, 0.12f, 0.25f}, {1.0f, 0.14f, 0.16f}, 0.02f);
    for (int side : {-1, 1}) {
        shape.Box({side * 0.45f, 0.12f, 0.3f}, {0.12f, 0.14f, 1.3f}, 0.02f);
        shape.look = looks::BlackPaint;
        shape.Box({side * 0.26f, 0.62f, 0.45f}, {0.10f, 0.12f, 0.95f}, 0.02f);
        AddCan(shape, {side * 0.45f - 0.04f, 0.08f, 0.88f}, {side * 0.45f + 0.04f, 0.08f, 0.88f},
            0.08f, 12);
        shape.look = yellow;
    }
    shape.look = looks::BlackPaint;
    shape.Box({0, 0.75f, -0.02f}, {0.5f, 0.7f, 0.10f}, 0.02f);
    shape.look = {.colour = 0x2E3338, .roughness = 0.5f};
    shape.Box({0, 1.75f, 0.0f}, {0.28f, 0.36f, 0.12f}, 0.02f);
    shape.look = {.colour = palette::Red, .roughness = 0.3f, .glow = 0.4f};
    AddCan(shape, {0, 1.83f, 0.05f}, {0, 1.83f, 0.085f}, 0.04f, 12);
    for (int i = 0; i < 4; i++) {
        shape.look = {.colour = i % 2 ? 0x17191Cu : 0xE0A42Eu, .roughness = 0.5f};
        shape.Box({0, 2.30f + i * 0.07f, -0.2f}, {0.43f, 0.07f, 0.31f}, 0.005f);
    }
}

void AddWheelRack(Shape& shape, int columns) {
    constexpr float Apart = 1.12f;
    const float width = columns * Apart;
    shape.look = {.colour = 0x2F5F86, .roughness = 0.45f};
    for (int i = 0; i <= columns; i += 2) {
        for (float z : {-0.25f, 0.25f})
            shape.Box({i * Apart - width / 2, 1.35f, z}, {0.07f, 2.7f, 0.07f}, 0.012f);
    }
    for (int row = 0; row < 2; row++) {
        shape.look = {.colour = palette::Orange, .roughness = 0.45f};
        for (float z : {-0.25f, 0.25f})
            shape.Box({0, 0.16f + row * 1.25f, z}, {width, 0.09f, 0.06f}, 0.012f);
        for (int i = 0; i < columns; i++) {
            const float3 hub{(i + 0.5f) * Apart - width / 2, 0.70f + row * 1.25f, 0};
            shape.look = {.colour = palette::Rubber, .roughness = 0.88f};
            AddTurned(shape, hub - float3(0, 0, 0.15f), hub + float3(0, 0, 1),
                {{0.28f, 0}, {0.46f, 0}, {0.5f, 0.05f}, {0.5f, 0.25f}, {0.46f, 0.30f},
                    {0.30f, 0.30f}, {0.29f, 0.26f}},
                14);
            shape.look = looks::Aluminium;
            AddTurned(shape, hub - float3(0, 0, 0.1f), hub + float3(0, 0, 1),
                {{0.30f, 0.21f}, {0.25f, 0.08f}, {0.17f, 0.12f}, {0.16f, 0.20f}, {0.07f, 0.22f},
                    {0, 0.22f}},
                12);
        }
    }
}

// On a stand for everyone to see, under the hoist that took it out.
void AddShownEngine(Shape& shape, bool v8) {
    shape.look = {.colour = 0x24405F, .roughness = 0.4f};
    shape.Box({0, 0.14f, 0}, {1.9f, 0.28f, 1.1f}, 0.03f);
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 1};
    shape.Box({0, 0.29f, 0}, {1.92f, 0.03f, 1.12f}, 0.01f);
    shape.look = looks::BlackPaint;
    for (float x : {-0.4f, 0.4f})
        shape.Box({x, 0.48f, 0}, {0.08f, 0.40f, 0.5f}, 0.015f);
    const auto engine = shape.Move(Shifted({0, 0.95f, 0}) * Turned(90, {0, 1, 0}));
    if (v8)
        AddV8(shape, 0x9A9EA2, palette::Red);
    else
        AddSix(shape, 0x4E7F5C, palette::Gold);
}

void AddHoist(Shape& shape) {
    shape.look = {.colour = 0xE0A42E, .roughness = 0.4f};
    for (int side : {-1, 1}) {
        for (float z : {-0.7f, 0.7f})
            AddTube(shape, {side * 1.9f, 0.05f, z}, {side * 1.7f, 3.4f, 0}, {0.09f, 0.09f});
        shape.Box({side * 1.88f, 0.08f, 0}, {0.12f, 0.10f, 1.6f}, 0.02f);
    }
    shape.Box({0, 3.42f, 0}, {3.9f, 0.22f, 0.12f}, 0.02f);
    shape.look = {.colour = palette::Red, .roughness = 0.4f};
    shape.Box({0, 3.20f, 0}, {0.26f, 0.26f, 0.24f}, 0.05f);
    shape.look = looks::BareSteel;
    shape.Box({0, 2.5f, 0}, {0.025f, 1.2f, 0.025f}, 0.006f);
}

// What a coachbuilder makes of a chassis: ribs first, then the skin from the tail on.
void AddBodyInMaking(Shape& shape) {
    const BodySkin skin(BusShapeOf("exec")->outline);
    constexpr float Front = 5.2f, Back = -5.4f, Apart = 0.76f;
    constexpr float Heights[] = {0.36f, 0.95f, 1.8f, 1.95f, 2.7f, 3.4f};
    const Look primer{.colour = 0x9A4A34, .roughness = 0.6f};
    for (int side : {-1, 1}) {
        shape.look = primer;
        for (float z = Back; z <= Front; z += Apart) {
            std::vector<float3> rib;
            for (float height : Heights)
                rib.push_back(skin.Side(side, z, height).place);
            const float along = side * skin.AlongAt(z, 3.4f);
            for (float up : {1.15f, 1.4f, 1.7f, 1.95f})
                rib.push_back(skin.Roof(along, up).place);
            AddHose(shape, rib, 0.045f, 4, 1);
        }
        for (float height : {0.38f, 0.95f, 1.85f, 3.4f}) {
            std::vector<float3> rail;
            for (float z = Back; z <= Front + 0.1f; z += 1.06f)
                rail.push_back(skin.Side(side, z, height).place);
            AddHose(shape, rail, 0.045f, 4, 1);
        }
        // Bare sheets below the windows, and primer where the tail is closed already.
        shape.look = {.colour = 0xB9BDBE, .roughness = 0.42f, .metal = 0.85f};
        shape.Patch(Steps(8), Steps(2), [&](float u, float v) {
            return skin.Side(side, std::lerp(-3.2f, side > 0 ? 1.6f : 3.0f, u),
                std::lerp(0.97f, 1.83f, v), 0.05f);
        });
        shape.look = {.colour = 0xD9D2C4, .roughness = 0.7f};
        const float from = skin.AlongAt(-3.2f, 1.8f);
        shape.Patch(Steps(14), Steps(5), [&](float u, float v) {
            return skin.At(side * std::lerp(from, 3.0f, u), std::lerp(0.5f, 1.95f, v), 0.05f);
        });
        shape.Patch(Steps(14), Steps(6), [&](float u, float v) {
            return skin.Roof(
                side * std::lerp(from - 0.25f, 3.0f, u), std::lerp(0.97f, 2.0f, v), 0.05f);
        });
        shape.look = {.colour = 0xE0A42E, .roughness = 0.5f};  // it stands on trestles
        for (float z : {-3.6f, 0.0f, 3.6f})
            shape.Box({side * 0.8f, 0.17f, z}, {0.5f, 0.34f, 0.3f}, 0.03f);
    }
    shape.look = primer;
    for (float z = Back; z <= Front; z += 2 * Apart)
        shape.Box({0, 0.42f, z}, {2.3f, 0.08f, 0.08f}, 0.01f);
}

// With a lamp for those who weld and rub down.
void AddScaffold(Shape& shape) {
    constexpr float High = 1.5f, Long = 2.2f, Wide = 0.7f;
    shape.look = {.colour = 0x2F5F86, .roughness = 0.45f};
    for (float z : {-Long / 2, Long / 2}) {
        for (float x : {-Wide / 2, Wide / 2})
            AddTube(shape, {x, 0.08f, z}, {x, High + 1.0f, z}, {0.05f, 0.05f});
        AddTube(shape, {-Wide / 2, High + 1, z}, {Wide / 2, High + 1, z}, {0.045f, 0.045f});
    }
    AddTube(shape, {Wide / 2, 0.2f, -Long / 2}, {Wide / 2, High, Long / 2}, {0.04f, 0.04f});
    for (float y : {High + 0.5f, High + 1})
        AddTube(shape, {Wide / 2, y, -Long / 2}, {Wide / 2, y, Long / 2}, {0.045f, 0.045f});
    shape.look = {.colour = palette::Wood, .roughness = 0.6f};
    for (int i = 0; i < 3; i++)
        shape.Box({(i - 1) * 0.23f, High, 0}, {0.21f, 0.05f, Long + 0.1f}, 0.01f);
    shape.look = {.colour = 0xFFF0CF, .roughness = 0.4f, .glow = 1};
    shape.Box({-Wide / 2, High + 0.9f, Long / 2 - 0.2f}, {0.06f, 0.2f, 0.3f}, 0.02f);
}

void AddPot(Shape& shape, Plants& plants, float3 at, uint32_t seed) {
    shape.look = {.colour = 0xB4694A, .roughness = 0.8f};
    AddTurned(shape, at, at + float3(0, 1, 0),
        {{0.26f, 0}, {0.38f, 0.45f}, {0.42f, 0.5f}, {0.36f, 0.5f}, {0, 0.46f}}, 16);
    plants.AddShrub(at + float3(0, 0.9f, 0), {0.6f, 0.75f, 0.6f}, seed);
}

}  // namespace

MeshData MakeHallThings() {
    Shape shape;
    const auto put = [&](Wall wall, float x, float away, auto add) {
        const auto at = shape.Move(AtWall(wall, x, away));
        add();
    };
    // Behind the bus, under the company's name.
    put(Wall::Behind, -15, 0.95f, [&] { AddToolWall(shape, 5.6f); });
    put(Wall::Behind, -10.4f, 0.6f, [&] { AddCabinet(shape, palette::Red); });
    put(Wall::Behind, -9.1f, 0.6f, [&] { AddCabinet(shape, palette::Red); });
    put(Wall::Behind, -2.6f, 1.5f, [&] { AddShownEngine(shape, false); });
    put(Wall::Behind, 3.4f, 1.5f, [&] { AddShownEngine(shape, true); });
    put(Wall::Behind, 3.4f, 1.5f, [&] { AddHoist(shape); });
    put(Wall::Behind, 9.2f, 0.9f, [&] { AddWheelRack(shape, 4); });
    put(Wall::Behind, 15.0f, 1.0f, [&] { AddLift(shape); });
    put(Wall::Behind, 16.6f, 1.0f, [&] { AddLift(shape); });
    // On its left, a body that is not finished yet.
    {
        const auto at = shape.Move(Shifted({-19.55f, 0, 1.5f}));
        AddBodyInMaking(shape);
    }
    for (float z : {-5.9f, 9.1f}) {  // at its tail and before its nose
        const auto at = shape.Move(Shifted({-19.4f, 0, z}) * Turned(90, {0, 1, 0}));
        AddScaffold(shape);
    }
    put(Wall::Left, 9.6f, 0.8f, [&] { AddCabinet(shape, 0x2F5F86); });
    put(Wall::Left, 15.4f, 0.95f, [&] { AddToolWall(shape, 5); });
    // On its right, beside the gate.
    for (int i = 0; i < 3; i++)
        put(Wall::Right, 4.2f + i * 0.75f, 0.7f + i % 2 * 0.5f,
            [&] { AddBarrel(shape, i == 1 ? palette::Red : 0x2F5F86); });
    for (int i = 0; i < 3; i++)
        put(Wall::Right, 7.4f + i * 1.15f, 1.0f, [&] { AddTyres(shape, 4 + i % 2 * 2); });
    put(Wall::Right, 15, 0.95f, [&] { AddToolWall(shape, 5); });
    put(Wall::Right, -13.5f, 0.6f, [&] { AddCabinet(shape, palette::Green); });
    // Before it, where customers wait.
    for (float x : {-5.0f, -2.4f, 2.4f, 5.0f})
        put(Wall::Ahead, x, 1.0f, [&] { AddBench(shape, 2.2f); });
    put(Wall::Ahead, -14, 0.9f, [&] { AddWheelRack(shape, 6); });
    put(Wall::Ahead, 13.6f, 1.0f, [&] { AddLift(shape); });
    put(Wall::Ahead, 15.2f, 1.0f, [&] { AddLift(shape); });
    return std::move(shape.mesh);
}

MeshData MakeHallYard() {
    Plants plants;
    plants.detail = 0.4f;
    Shape& solid = plants.wood;
    solid.look = {.colour = 0x6B6964, .roughness = 0.85f};
    const float west = HallHalf - 0.05f;
    solid.Quad({west, -0.01f, -70}, {west, -0.01f, 60}, {110, -0.01f, 60}, {110, -0.01f, -70});
    solid.look = {.colour = palette::Lawn, .roughness = 0.95f};
    solid.Quad({58, 0, -70}, {58, 0, 60}, {110, 0, 60}, {110, 0, -70});
    AddBoundaryWall(solid, {57, 0, -70}, {57, 0, 60});
    for (int i = 0; i < 7; i++) {
        AddStripe(
            solid, {40, 0, -42 + i * 5.0f}, {53, 0, -42 + i * 5.0f}, 0.14f, palette::RoadWhite);
        plants.AddPalm({61.0f + i % 3 * 2.5f, 0, -52 + i * 8.5f}, 8.5f + i % 3, 30 + i);
    }
    for (int i = 0; i < 6; i++)
        plants.AddShadeTree({70.0f + i % 2 * 6, 0, -58 + i * 13.0f}, 10.5f, 50 + i);
    {
        const auto at = solid.Move(Shifted({84, 0, -34}) * Turned(-90, {0, 1, 0}));
        AddHouse(solid, {.width = 14, .depth = 9, .storeys = 2, .seed = 3});
    }
    for (float z : {-12.2f, 3.2f})
        AddPot(solid, plants, {HallHalf + 1.0f, 0, z}, 70);
    return WithParts("", {&plants.leaves, &plants.wood});
}
