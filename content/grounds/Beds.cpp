#include "content/grounds/Beds.h"

#include "engine/drawing/Quality.h"

#include <utility>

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

void AddPotted(Plants& plants, float3 at, uint32_t seed) {
    {
        const auto there = plants.wood.Move(Shifted(at));
        plants.wood.look = {0xA8603F, 0.8f};
        plants.wood.Lathe(
            {{0.26f, 0}, {0.42f, 0.5f}, {0.47f, 0.52f}, {0.47f, 0.6f}, {0.3f, 0.6f}}, 14);
    }
    // One stands beside it, so it has more leaves than a hedge.
    const float before = std::exchange(plants.detail, std::min(1.0f, 2.5f * plants.detail));
    plants.AddShrub(at + float3(0, 0.6f, 0), {0.55f, 0.7f, 0.55f}, seed);
    plants.detail = before;
}

Plants Garden() {
    Plants plants;
    plants.detail = Quality::Now().plain ? 0.1f : 0.3f;
    return plants;
}
