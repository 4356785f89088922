#include "tools/world_map/Relief.h"

#include "bus_company/sim/tables/Geography.h"

#include <initializer_list>
#include <numeric>

namespace {

struct Peak {
    float longitude, latitude, metres;
};

// Volcanoes stand alone, steep at the top and flat at the foot.
constexpr Peak Volcanoes[] = {
    // Sumatra
    {95.66f, 5.45f, 1810},
    {96.33f, 4.91f, 2801},
    {96.82f, 4.81f, 2885},
    {98.39f, 3.17f, 2460},
    {98.5f, 3.24f, 2212},
    {99.54f, 0.69f, 2145},
    {99.98f, 0.08f, 2919},
    {100.47f, -0.38f, 2891},
    {100.33f, -0.39f, 2877},
    {100.68f, -0.98f, 2597},
    {101.26f, -1.7f, 3805},
    {101.86f, -2.5f, 2980},
    {102.62f, -3.52f, 1952},
    {103.13f, -4.03f, 3173},
    {103.89f, -4.92f, 1881},
    {104.67f, -5.42f, 2102},
    {105.63f, -5.78f, 1281},
    {105.42f, -6.1f, 813},
    // Java
    {106.04f, -6.27f, 1778},
    {106.73f, -6.72f, 2211},
    {106.98f, -6.78f, 3019},
    {107.6f, -6.77f, 2084},
    {107.4f, -7.16f, 2434},
    {107.65f, -7.13f, 2343},
    {107.73f, -7.32f, 2665},
    {107.86f, -7.32f, 2821},
    {108.06f, -7.25f, 2168},
    {108.4f, -6.89f, 3078},
    {109.21f, -7.24f, 3432},
    {109.91f, -7.2f, 2565},
    {109.99f, -7.3f, 3150},
    {110.07f, -7.38f, 3371},
    {110.33f, -7.18f, 2050},
    {110.44f, -7.45f, 3145},
    {110.45f, -7.54f, 2930},
    {110.88f, -6.62f, 1602},
    {111.19f, -7.63f, 3265},
    {111.76f, -7.81f, 2563},
    {112.31f, -7.93f, 1731},
    {112.45f, -7.92f, 2868},
    {112.58f, -7.74f, 3339},
    {112.92f, -8.11f, 3676},
    {112.95f, -7.94f, 2770},
    {113.34f, -7.98f, 1651},
    {113.57f, -7.97f, 3088},
    {114.04f, -8.12f, 3332},
    {114.24f, -8.06f, 2769},
    {114.37f, -7.85f, 1247},
    // Bali and Nusa Tenggara
    {115.09f, -8.33f, 2276},
    {115.37f, -8.24f, 1717},
    {115.51f, -8.34f, 3142},
    {116.47f, -8.42f, 3726},
    {118, -8.25f, 2850},
    {119.07f, -8.2f, 1949},
    {120.52f, -8.62f, 2370},
    {120.95f, -8.87f, 2245},
    {121.18f, -8.82f, 2124},
    {121.82f, -8.77f, 1639},
    {122.45f, -8.68f, 1703},
    {122.78f, -8.53f, 1703},
    {123.5f, -8.27f, 1423},
    // Sulawesi
    {119.93f, -5.35f, 2874},
    {124.42f, 0.75f, 1795},
    {124.73f, 1.11f, 1784},
    {124.79f, 1.36f, 1580},
    {125.03f, 1.47f, 1995},
};

// Ranges run from point to point; rivers cut them up.
const struct {
    float metres, halfWidth;  // in degrees
    std::initializer_list<float2> crest;
} Ranges[] = {
    // Sumatra: the Barisan, and what stands beside it
    {2300, 0.26f, {{95.7f, 5.2f}, {96.4f, 4.6f}, {97.1f, 4}, {97.6f, 3.6f}, {98.2f, 3}}},
    {1500, 0.3f, {{98.2f, 3}, {98.6f, 2.35f}, {99, 1.8f}, {99.3f, 1.2f}, {99.8f, 0.6f}}},
    {1700, 0.24f, {{99.8f, 0.6f}, {100.2f, 0}, {100.6f, -0.7f}, {101.1f, -1.5f}, {101.5f, -2.2f}}},
    {1800, 0.24f,
        {{101.5f, -2.2f}, {102.2f, -3}, {102.9f, -3.9f}, {103.6f, -4.6f}, {104.4f, -5.3f}}},
    // Java, where the south is limestone
    {1500, 0.24f, {{106.4f, -6.8f}, {107.1f, -7.1f}, {107.9f, -7.3f}}},
    {700, 0.16f, {{107.2f, -7.3f}, {108.2f, -7.6f}}},
    {1000, 0.14f, {{108.4f, -7}, {109.3f, -7.15f}, {109.9f, -7.2f}}},
    {500, 0.12f, {{109.5f, -7.5f}, {110, -7.75f}}},
    {600, 0.14f,
        {{110.4f, -7.95f}, {111.2f, -8.1f}, {112, -8.2f}, {112.8f, -8.3f}, {113.8f, -8.4f}}},
    {330, 0.1f, {{110.9f, -7}, {111.8f, -7.05f}, {112.4f, -6.95f}}},
    {330, 0.08f, {{112.9f, -7.05f}, {113.7f, -6.98f}}},
    // Nusa Tenggara
    {1200, 0.12f, {{116.8f, -8.75f}, {117.4f, -8.65f}, {118.3f, -8.6f}, {118.8f, -8.55f}}},
    {1400, 0.13f, {{119.9f, -8.6f}, {120.6f, -8.65f}, {121.4f, -8.75f}, {122.2f, -8.65f}}},
    {900, 0.16f, {{119.3f, -9.65f}, {120, -9.9f}, {120.6f, -10.1f}}},
    {1900, 0.22f,
        {{123.8f, -9.9f}, {124.3f, -9.55f}, {125, -9.1f}, {125.6f, -8.85f}, {126.4f, -8.7f}}},
    {1100, 0.1f, {{124.3f, -8.3f}, {125, -8.25f}}},
    {900, 0.14f, {{125.8f, -7.85f}, {126.6f, -7.75f}}},
    // Kalimantan and its north
    {2100, 0.42f,
        {{116.5f, 6}, {116, 5.1f}, {115.6f, 4}, {115.3f, 2.8f}, {114.7f, 1.8f}, {114, 1}}},
    {1600, 0.34f, {{114, 1}, {113.5f, 0.3f}, {112.9f, -0.5f}, {112.1f, -0.8f}, {111.2f, -1.2f}}},
    {1200, 0.25f, {{114, 1}, {112.8f, 1.3f}, {111.6f, 1.05f}, {110.4f, 0.95f}, {109.9f, 1.1f}}},
    {1100, 0.2f, {{116.1f, -1.7f}, {115.8f, -2.4f}, {115.4f, -3}, {115, -3.8f}}},
    {1100, 0.3f, {{115.4f, 2.4f}, {116.3f, 1.6f}, {117.2f, 1.2f}, {118.4f, 1.05f}}},
    {4100, 0.12f, {{116.5f, 6.06f}, {116.6f, 6.1f}}},
    // Sulawesi: four arms and their middle
    {2200, 0.22f,
        {{119.9f, -3.7f}, {120, -3.2f}, {119.6f, -2.7f}, {119.5f, -2.1f}, {119.9f, -1.4f}}},
    {2100, 0.26f, {{119.9f, -1.4f}, {120.4f, -1.6f}, {120.8f, -2.3f}, {121.4f, -2.6f}}},
    {1000, 0.13f, {{119.75f, -5.2f}, {119.8f, -4.5f}, {119.75f, -3.9f}}},
    {1900, 0.13f, {{119.95f, -0.9f}, {119.95f, 0}, {120.2f, 0.7f}, {120.8f, 1}, {121.5f, 0.9f}}},
    {1500, 0.13f,
        {{121.5f, 0.9f}, {122.5f, 0.75f}, {123.4f, 0.65f}, {124.1f, 0.65f}, {124.7f, 1.1f}}},
    {2000, 0.2f, {{121.3f, -1.3f}, {122, -1.15f}, {122.6f, -0.95f}, {123.2f, -0.85f}}},
    {1800, 0.24f, {{121.2f, -2.9f}, {121.3f, -3.6f}, {121.9f, -3.7f}, {122.3f, -4.2f}}},
    {700, 0.12f, {{122.9f, -4.6f}, {122.9f, -5.3f}}},
    // The neighbours
    {1700, 0.26f, {{101, 6.3f}, {101.3f, 5}, {101.7f, 3.8f}, {102.1f, 2.8f}}},
    {1500, 0.22f, {{102.5f, 5}, {102.4f, 4.2f}}},
    {1600, 0.25f, {{124.6f, 6.2f}, {125.3f, 6.4f}}},
};

float ToCrest(float2 place, std::initializer_list<float2> crest) {
    float nearest = 1e9f;
    for (const float2* to = crest.begin() + 1; to < crest.end(); to++) {
        const float2 from = to[-1], way = *to - from;
        const float share = std::clamp(
            glm::dot(place - from, way) / glm::dot(way, way), 0.0f, 1.0f);
        nearest = std::min(nearest, glm::distance(place, from + way * share));
    }
    return nearest;
}

float DegreesPerSquare(const Field& field) {
    return (Geography::MapLon1 - Geography::MapLon0) / float(field.width);
}

int2 SquareAt(const Field& field, float2 lonLat) {
    return int2(
        (lonLat - float2(Geography::MapLon0, Geography::MapLat0)) / DegreesPerSquare(field));
}

// By how much the ground rises in all.
Field Rise(const Coast& coast) {
    Field heights({coast.inland.width, coast.inland.height});
    ForAll(heights, [&](int x, int y) {
        const float inland = coast.inland.At(x, y);
        if (inland <= 0) return;
        const float2 square{x, y};
        // Nothing in nature follows a line.
        const float2 place = LonLat(heights, x, y) +
                             0.12f * float2(Hills(square, 50, 3), Hills(square + 999.0f, 50, 3));
        float range = 0;
        for (const auto& each : Ranges) {
            const float away = ToCrest(place, each.crest) / each.halfWidth;
            if (away < 2.5f) range = std::max(range, each.metres * std::exp(-away * away));
        }
        const float metres = 55 + 50 * Hills(square, 60, 4) +
                             range * (0.85f + 0.5f * Hills(square, 16, 3));
        heights.At(x, y) = metres * glm::smoothstep(0.0f, 22.0f, inland) + 2;
    });
    return heights;
}

// Rain runs down the steepest way and digs the deeper the more of it comes together, while the
// ground still rises.
void Rain(Field& heights, const Coast& coast, const Field& rise, int ages, float strength) {
    std::vector<int> land;
    for (size_t i = 0; i < heights.values.size(); i++) {
        if (coast.inland.values[i] > 0) land.push_back(int(i));
    }
    // By square: the one it drains to, the first and the next of those that drain to it, and their
    // water.
    const size_t count = heights.values.size();
    std::vector<int> below(count), first(count), next(count), downstream;
    std::vector<float> water(count);
    for (int age = 0; age < ages; age++) {
        ForAll(heights, [&](int x, int y) {
            const int at = y * heights.width + x;
            below[at] = at;
            first[at] = -1;
            water[at] = 1;
            if (coast.inland.values[at] <= 0) return;
            float steepest = 0;
            for (int dy = -1; dy <= 1; dy++) {
                for (int dx = -1; dx <= 1; dx++) {
                    if ((!dx && !dy) || !heights.Has(x + dx, y + dy)) continue;
                    const int to = at + dy * heights.width + dx;
                    const float fall = (heights.values[at] - heights.values[to]) *
                                       (dx && dy ? 0.7071f : 1);
                    if (fall <= steepest) continue;
                    steepest = fall;
                    below[at] = to;
                }
            }
        });

        // Mouths and pits come first, then what drains to them, and so on up to the crests.
        downstream.clear();
        for (const int i : land) {
            const int to = below[i];
            if (to == i || coast.inland.values[to] <= 0) {
                downstream.push_back(i);
            } else {
                next[i] = first[to];
                first[to] = i;
            }
        }
        for (size_t i = 0; i < downstream.size(); i++) {
            for (int from = first[downstream[i]]; from >= 0; from = next[from])
                downstream.push_back(from);
        }
        for (auto i = downstream.rbegin(); i != downstream.rend(); ++i) {
            if (below[*i] != *i) water[below[*i]] += water[*i];
        }
        for (const int i : downstream) {
            float& height = heights.values[i];
            height += rise.values[i] / float(ages);
            if (below[i] == i) continue;
            const float dug = strength * std::sqrt(water[i]);
            height = (height + dug * heights.values[below[i]]) / (1 + dug);
        }
    }
}

void AddVolcanoes(Field& heights, const Coast& coast) {
    constexpr float Foot = 0.3f, Slope = 0.07f;  // in degrees

    for (const Peak& peak : Volcanoes) {
        const float2 top{peak.longitude, peak.latitude};
        const int2 middle = SquareAt(heights, top);
        const int reach = int(Foot / DegreesPerSquare(heights)) + 1;
        const float size = Slope * (0.55f + peak.metres / 6000);
        for (int y = std::max(middle.y - reach, 0);
             y <= std::min(middle.y + reach, heights.height - 1); y++) {
            for (int x = std::max(middle.x - reach, 0);
                 x <= std::min(middle.x + reach, heights.width - 1); x++) {
                const float away = glm::distance(LonLat(heights, x, y), top),
                            inland = coast.inland.At(x, y);
                if (away > Foot || inland <= 0) continue;
                const float share = (std::exp(-away / size) - std::exp(-Foot / size)) *
                                    glm::smoothstep(0.0f, 6.0f, inland);
                float& height = heights.At(x, y);
                height = glm::mix(
                    height, peak.metres * (1 + 0.14f * Hills({x, y}, 3.5f, 2)), share);
            }
        }
    }
}

}  // namespace

Field MakeRelief(const Coast& coast) {
    const Field rise = Rise(coast), none({rise.width, rise.height});
    // At first all land slopes to the sea, so that few rivers end in a pit; but not straight to it.
    Field heights = none;
    ForAll(heights, [&](int x, int y) {
        const float inland = coast.inland.At(x, y);
        if (inland > 0)
            heights.At(x, y) = inland * (3 + 2.2f * Hills({x, y}, 40, 5)) + 0.12f * rise.At(x, y);
    });
    Rain(heights, coast, rise, 12, 0.14f);
    AddVolcanoes(heights, coast);
    Rain(heights, coast, none, 5, 0.12f);
    return heights;
}
