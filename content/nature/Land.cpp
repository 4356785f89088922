#include "content/nature/Land.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/base/Colour.h"

namespace {

constexpr float Farthest = 4800;
constexpr uint32_t Field = 0x86A255, Forest = 0x35573A;
constexpr float2 Volcano{1900, -2900};

uint32_t Mixed(uint32_t a, uint32_t b, float share) {
    const Colour from = Hex(a), to = Hex(b);
    const auto part = [&](float from, float to) { return uint32_t(Blend(from, to, share) * 255); };
    return part(from.r, to.r) << 16 | part(from.g, to.g) << 8 | part(from.b, to.b);
}

// Hills upon hills, each half as high as the last. -1 to 1.
float Hills(float2 place) {
    float sum = 0, height = 0.5f;
    for (int octave = 0; octave < 4; ++octave) {
        sum += height * (2 * Noise(place) - 1);
        place *= 2.0f;
        height *= 0.5f;
    }
    return sum;
}

float HeightAt(float2 place) {
    const float away = glm::length(place), fromVolcano = glm::distance(place, Volcano);
    const float hills = std::max(
        SmoothStep(130, 900, away) * (60 + 150 * Hills(place / 620.0f)), 0.0f);
    const float cone = 900 * std::exp(-fromVolcano / 620) * (1 + 0.05f * Hills(place / 260.0f));
    // Its top was blown off long ago.
    const float mountain = std::min(std::max(cone - 6, 0.0f) * SmoothStep(400, 1600, away), 690.0f);
    return hills * (1 - 0.5f * SmoothStep(2600, 1500, fromVolcano)) + mountain;
}

}  // namespace

MeshData MakeLand(float from) {
    Shape land("Land");
    land.Patch(Steps(360), Steps(80), [&](float u, float v) {
        const float turn = 2 * Pi * u, away = from * std::pow(Farthest / from, v);
        const auto ground = [&](float2 place) { return float3(place.x, HeightAt(place), place.y); };
        const float2 place = float2(std::sin(turn), std::cos(turn)) * away;

        const float step = away * 0.01f;
        const float3 here = ground(place), east = ground(place + float2(step, 0)),
                     north = ground(place + float2(0, step));
        const float wild = Hills(place / 90.0f);
        const float forest = Clamp01(SmoothStep(4, 90, here.y) + wild * 0.6f);
        land.look = {
            Varied(Mixed(Field, Forest, forest), wild * 0.5f), 0.95f, 1};  // no joints, no pools
        return Spot{here, Unit(glm::cross(north - here, east - here)), place};
    });
    return std::move(land.mesh);
}
