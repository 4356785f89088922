#include "content/grounds/Beds.h"

#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

#include <cmath>

void AddHedge(Plants& plants, float3 from, float3 to, uint32_t seed) {
    const int shrubs = std::max(1, int(glm::distance(from, to) / 1.3f));
    for (int i = 0; i <= shrubs; ++i) {
        const float3 place = Blend(from, to, float(i) / shrubs), reach{0.8f, 0.5f, 0.8f};
        if (i % 4 == 1)
            plants.AddFlowers(place, reach, seed++, i % 8 == 1 ? palette::Flowers : 0xF0B93Au);
        else
            plants.AddShrub(place, reach, seed++);
    }
}

void AddRing(Plants& plants, float3 middle, float radius, uint32_t seed) {
    const int count = int(radius * 5);
    for (int i = 0; i < count; ++i) {
        const float turn = 2 * Pi * i / count;
        const float3 at = middle + float3(std::cos(turn), 0, std::sin(turn)) * radius;
        if (i % 3 == 0)
            plants.AddFlowers(at, {0.62f, 0.42f, 0.62f}, seed++, 0xF0B93Au);
        else
            plants.AddShrub(at, {0.62f, 0.4f, 0.62f}, seed++);
    }
}

namespace {

// Blades with pale edges, folded along their middle. The outer ones lean out and bend by their
// weight.
void AddBlades(Plants& plants, float3 root, uint32_t seed) {
    SeededRandom random(seed);
    const bool plain = plants.detail < 0.2f;
    const int blades = plain ? 10 : 30;
    const float bent = random.Float(0.6f, 1.5f);
    const std::vector<float> along = Steps(plain ? 2 : 5);
    for (int i = 0; i < blades; ++i) {
        const float outer = std::sqrt((float(i) + 0.5f) / float(blades));
        const float turn = float(i) * 2.4f + random.Float(-0.3f, 0.3f);  // the golden angle
        const float3 out{std::cos(turn), 0, std::sin(turn)}, aside{-out.z, 0, out.x};
        const float length = Blend(1.15f, 0.75f, outer) * random.Float(0.85f, 1.1f);
        const float wide = (plain ? 0.075f : 0.05f) * random.Float(0.85f, 1.15f);
        const float lean = 0.5f * outer, bend = 0.1f + bent * outer,
                    light = random.Float(-0.1f, 0.1f);
        plants.leaves.Patch({-1, 0, 1}, along, [&](float across, float v) {
            const float angle = lean + bend * v;
            const float away = length * (std::cos(lean) - std::cos(angle)) / bend,
                        high = length * (std::sin(angle) - std::sin(lean)) / bend;
            const float half = wide * std::sqrt(std::max(0.0f, 1 - v * v)) * Blend(0.6f, 1.0f, v);
            const float3 up = float3(0, std::sin(angle), 0) - out * std::cos(angle);
            plants.leaves.look = {
                Varied(across == 0 ? 0x3F7438u : 0x9DAE55u, light + Blend(-0.5f, 0.05f, v)), 0.6f};
            return Spot{root + out * (0.12f * outer + away) + float3(0, high, 0) +
                            aside * (across * half) + up * (std::abs(across) * half * 0.5f),
                Unit(up + aside * (across * -0.4f) + float3(0, 0.6f, 0) + out * 0.4f)};
        });
    }
}

}  // namespace

void AddPotted(Plants& plants, float3 at, uint32_t seed) {
    constexpr float Soil = 0.55f;
    const auto there = plants.wood.Move(Shifted(at));
    plants.wood.look = {0xA8603F, 0.8f};
    plants.wood.Lathe(
        {{0.26f, 0}, {0.42f, 0.5f}, {0.47f, 0.52f}, {0.47f, 0.6f}, {0.42f, 0.6f}, {0.4f, Soil}},
        14);
    plants.wood.look = {0x4A3829, 0.95f};
    plants.wood.Lathe({{0.41f, Soil}, {0.001f, Soil + 0.02f}}, 14);
    AddBlades(plants, at + float3(0, Soil, 0), seed);
}

Plants Garden() {
    Plants plants;
    plants.detail = Quality::Now().plain ? 0.1f : 0.3f;
    return plants;
}
