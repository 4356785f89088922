#include "content/grounds/Floors.h"

#include "content/shapes/Palette.h"
#include "engine/drawing/Quality.h"

void AddGround(Shape& shape, const Area& area, float height, float step, const LookAt& lookAt) {
    if (Quality::Now().plain) step *= 2;
    shape.Patch(Steps(int(std::ceil(area.Width() / step))),
        Steps(int(std::ceil(area.Depth() / step))), [&](float u, float v) {
            const float2 place{area.west + u * area.Width(), area.south + v * area.Depth()};
            shape.look = lookAt(place);
            return Spot{{place.x, height, place.y}, {0, 1, 0}, place};
        });
}

float Patches(float2 place, float metres) {
    return SmoothStep(
        0.38f, 0.66f, 0.7f * Noise(place / metres) + 0.3f * Noise(place / (metres * 0.3f)));
}

Look WasteLand(float2 place) {
    constexpr uint32_t DryGrass = 0x868E52;
    return {Varied(DryGrass, 0.12f * (Patches(place, 11) - 0.5f)), 0.95f, 1};
}
Look Lawn(float2 place) {
    return {Varied(palette::Lawn, 0.12f * (Patches(place, 7) - 0.5f)), 0.95f, 1};
}
Look PlainAsphalt(float2) {
    return {palette::Asphalt, 0.82f};
}
Look PavingStones(float2 place) {
    return {Varied(palette::Paving, 0.1f * (Patches(place, 4) - 0.5f)), 0.85f};
}
