// Makes what lies on a car that is washed, while the game is built:
// splash_maker build/play/resources/Textures/Splashes.png
//
// Red is mud, green foam, blue drops and alpha what has run down. Each is a height: the less there
// is of a thing, the higher a place has to lie to show it.

#include "engine/base/Math.h"
#include "engine/pictures/Picture.h"

#include <stb/stb_perlin.h>

#include <cstdio>
#include <fstream>
#include <numeric>
#include <random>

namespace {

constexpr int Side = 512;
using Heights = std::vector<float>;

std::minstd_rand random_;
float Chance(float from, float to) {
    return std::uniform_real_distribution<float>(from, to)(random_);
}

// Hills and dips that meet at the edges; a power of two along each side, with finer ones upon them.
Heights Clouds(int across, int up, int octaves, float offset) {
    Heights heights(Side * Side);
    for (int y = 0; y < Side; ++y)
        for (int x = 0; x < Side; ++x) {
            float sum = 0, share = 0.5f;
            for (int octave = 0; octave < octaves; ++octave, share *= 0.55f) {
                const int wide = across << octave, high = up << octave;
                sum += share * stb_perlin_noise3(float(x) * wide / Side, float(y) * high / Side,
                                   offset + octave * 3.1f, wide, high, 0);
            }
            heights[y * Side + x] = sum;
        }
    return heights;
}

// So that a half of all places lies above 0.5, a tenth above 0.9 and so on.
void Spread(Heights& heights) {
    std::vector<int> order(heights.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::sort(order, {}, [&](int place) { return heights[place]; });
    for (size_t rank = 0; rank < order.size(); ++rank)
        heights[order[rank]] = float(rank) / float(order.size() - 1);
}

// Calls for each place of a round patch with how far it is from the middle, up to 1.
template <class Call> void Round(float2 middle, float2 radius, Call call) {
    for (int y = int(middle.y - radius.y); y <= int(middle.y + radius.y) + 1; ++y)
        for (int x = int(middle.x - radius.x); x <= int(middle.x + radius.x) + 1; ++x) {
            const float far = glm::length((float2(x, y) - middle) / radius);
            if (far < 1) call((y & (Side - 1)) * Side + (x & (Side - 1)), far);
        }
}
float2 Anywhere() {
    return {Chance(0, Side), Chance(0, Side)};
}

// Crusts, and splashes of all sizes around them.
Heights Mud() {
    Heights heights = Clouds(4, 4, 6, 0);
    Spread(heights);
    for (float& height : heights)
        height *= 0.72f;
    for (int i = 0; i < 2600; ++i) {
        const float size = 1.3f + 9 * std::pow(Chance(0, 1), 5.0f), top = Chance(0.35f, 1);
        Round(Anywhere(), float2(size, size * Chance(1, 1.5f)), [&](int place, float far) {
            heights[place] = std::max(heights[place], top * (1 - 0.5f * far * far));
        });
    }
    Spread(heights);
    return heights;
}

// Every place takes on the middle of those around it.
void Soften(Heights& heights, int reach) {
    for (int step : {1, Side}) {
        const Heights before = heights;
        for (int place = 0; place < int(heights.size()); ++place) {
            float sum = 0;
            for (int i = -reach; i <= reach; ++i) {
                const int along = (place / step + i) & (Side - 1);
                sum += before[step == 1 ? place / Side * Side + along
                                        : along * Side + place % Side];
            }
            heights[place] = sum / float(2 * reach + 1);
        }
    }
}

// Round puffs of many sizes that well up between each other.
Heights Puffs(int count, float least, float most, int soft) {
    Heights heights(Side * Side, 0.0f);
    for (int i = 0; i < count; ++i) {
        const float large = std::pow(Chance(0, 1), 2.0f), size = std::lerp(least, most, large),
                    top = Chance(0.5f, 0.65f) + 0.35f * large;
        Round(Anywhere(), float2(size, size * Chance(1, 1.25f)), [&](int place, float far) {
            heights[place] = std::max(heights[place], top * std::sqrt(1 - far * far));
        });
    }
    Soften(heights, soft);
    Soften(heights, soft);
    return heights;
}

// Heaps of foam, with smaller ones on them.
Heights Foam() {
    const Heights heaps = Puffs(140, 30, 90, 5), puffs = Puffs(700, 9, 54, 3);
    Heights heights(Side * Side);
    for (size_t i = 0; i < heights.size(); ++i)
        heights[i] = 0.45f * heaps[i] + 0.55f * puffs[i];
    const auto [least, most] = std::ranges::minmax(heights);
    for (float& height : heights)
        height = Clamp01(1 - 1.5f * (most - height) / (most - least));  // few gaps are deep
    return heights;
}

// They never touch, for two drops that touch are one.
Heights Drops() {
    Heights heights(Side * Side, 0.0f);
    for (int i = 0; i < 12000; ++i) {
        const float size = 2.4f + 5.5f * std::pow(Chance(0, 1), 3.0f) * (1 - i / 12000.0f);
        const float2 middle = Anywhere(), radius(size, size * Chance(1, 1.35f));
        bool free = true;
        Round(middle, radius + 1.5f, [&](int place, float) { free &= heights[place] == 0; });
        if (!free) continue;
        Round(middle, radius, [&](int place, float far) {
            heights[place] = std::sqrt(1 - far * far) * (0.45f + 0.55f * size / 7.9f);
        });
    }
    return heights;
}

// Narrow ways down.
Heights Runs() {
    Heights heights = Clouds(32, 2, 3, 40);
    Spread(heights);
    return heights;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "splash_maker FILE\n");
        return 1;
    }
    const Heights layers[] = {Mud(), Foam(), Drops(), Runs()};
    PictureData picture = PictureData::Filled(Side, Side);
    for (size_t i = 0; i < picture.pixels.size(); ++i) {
        for (int layer = 0; layer < 4; ++layer)
            picture.pixels[i] |= uint32_t(Clamp01(layers[layer][i]) * 255) << 8 * layer;
    }
    const std::vector<uint8_t> png = WritePng(picture);
    std::ofstream file(arguments[1], std::ios::binary);
    file.write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
    return file.flush() ? 0 : 1;
}
