#include "content/buildings/Stalls.h"

#include "engine/base/Random.h"

void AddContainer(Shape& shape, float3 at, uint32_t colour) {
    constexpr float Length = 12.2f, Width = 2.44f, Height = 2.6f;
    shape.look = {colour, 0.6f};
    shape.Box(at + float3(0, Height / 2, 0), {Width, Height, Length}, 0.04f);
    shape.look = {Varied(colour, -0.2f), 0.7f};
    for (int side : {-1, 1}) {
        for (float z = -Length / 2 + 0.6f; z < Length / 2; z += 0.9f)
            shape.Box(
                at + float3(side * Width / 2, Height / 2, z), {0.06f, Height - 0.3f, 0.4f}, 0.01f);
    }
}

void AddStall(Shape& shape, uint32_t awning) {
    shape.look = {palette::Wood, 0.8f};
    for (float x : {-1.9f, 1.9f}) {
        for (float z : {-1.4f, 1.4f})
            shape.Box({x, 1.25f, z}, {0.1f, 2.5f, 0.1f}, 0.01f);
    }
    shape.Box({0, 0.5f, 1.1f}, {3.6f, 1, 0.5f}, 0.03f);
    for (int i = 0; i < 13; ++i) {  // mats of split bamboo, with a name painted over them
        shape.look = {Varied(0xCDB98A, i % 2 ? 0.07f : -0.07f), 0.9f};
        shape.Box({(i - 6) * 0.29f, 1.2f, -1.4f}, {0.28f, 2.4f, 0.06f}, 0.01f);
    }
    shape.look = {awning, 0.8f};
    shape.Box({0, 1.75f, -1.44f}, {2.9f, 0.62f, 0.04f}, 0.01f);
    shape.look = {palette::Cream, 0.8f};
    for (int i = 0; i < 7; ++i)
        shape.Box({(i - 3) * 0.36f, 1.75f, -1.47f}, {0.2f, 0.26f, 0.02f}, 0.005f);
    SeededRandom random(awning);
    constexpr uint32_t Goods[] = {0xD8487A, 0xE0A83A, 0x3E8E63, 0xC9502F, 0x2F6FA8};
    for (int i = 0; i < 9; ++i) {
        shape.look = {Goods[random.Int(0, 4)], 0.5f};
        shape.Box(
            {-1.6f + i * 0.4f, 1.13f, 1.1f}, {0.26f, random.Float(0.16f, 0.34f), 0.3f}, 0.03f);
    }
    const auto up = shape.Move(Shifted({0, 2.5f, 0}) * Turned(8, {1, 0, 0}));
    for (int i = 0; i < 6; ++i) {
        shape.look = {i % 2 ? palette::Cream : awning, 0.8f};
        shape.Box({-2 + i * 0.8f, 0.05f, 0.3f}, {0.8f, 0.05f, 4}, 0.01f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    shape.Box({0, -0.1f, 0.2f}, {1.2f, 0.05f, 0.08f}, 0.01f);
}
