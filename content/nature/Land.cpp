#include "content/nature/Land.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float Farthest = 4800;
constexpr uint32_t Field = 0x86A255, Forest = 0x35573A;

float HeightAt(const Land& land, float2 place) {
    const float2 fromValley(std::max(std::abs(place.x) - land.length, 0.0f), place.y);
    const float away = glm::length(fromValley);
    float fromVolcano = Farthest;
    for (float2 volcano : land.volcanoes)
        fromVolcano = std::min(fromVolcano, glm::distance(place, volcano));
    const float hills = std::max(
        SmoothStep(130, 900, away) * (60 + 150 * Hills(place / 620.0f)), 0.0f);
    const float cone = 900 * std::exp(-fromVolcano / 620) * (1 + 0.05f * Hills(place / 260.0f));
    // Its top was blown off long ago.
    const float mountain = std::min(std::max(cone - 6, 0.0f) * SmoothStep(400, 1600, away), 690.0f);
    return hills * (1 - 0.5f * SmoothStep(2600, 1500, fromVolcano)) + mountain;
}

}  // namespace

float Hills(float2 place) {
    float sum = 0, height = 0.5f;
    for (int octave = 0; octave < 4; ++octave) {
        sum += height * (2 * Noise(place) - 1);
        place *= 2.0f;
        height *= 0.5f;
    }
    return sum;
}

MeshData MakeLand(const Land& land) {
    Shape shape("Land");
    const int fineness = Quality::Now().plain ? 2 : 1;
    const int columns = int(360 * (land.ends - land.begins)) / fineness;
    shape.Patch(Steps(columns), Steps(80 / fineness), [&](float u, float v) {
        const float turn = 2 * Pi * Blend(land.begins, land.ends, u),
                    away = land.from * std::pow(Farthest / land.from, v);
        const auto ground = [&](float2 place) {
            return float3(place.x, HeightAt(land, place), place.y);
        };
        const float2 place = float2(std::sin(turn), std::cos(turn)) *
                             float2(away + land.length, away);

        const float step = away * 0.01f;
        const float3 here = ground(place), east = ground(place + float2(step, 0)),
                     north = ground(place + float2(0, step));
        const float wild = Hills(place / 90.0f);
        const float forest = Clamp01(SmoothStep(4, 90, here.y) + wild * 0.6f);
        shape.look = {
            Varied(Mixed(Field, Forest, forest), wild * 0.5f), 0.95f, 1};  // no joints, no pools
        return Spot{here, Unit(glm::cross(north - here, east - here)), place};
    });
    return std::move(shape.mesh);
}
