// Makes the grain of asphalt, paving and lawn, and the leaves of a crown, while the game is built:
// grain_maker build/play/resources/Textures/Grain.png

#include "engine/base/Math.h"
#include "engine/pictures/Picture.h"

#include <stb/stb_perlin.h>

#include <cstdio>
#include <fstream>
#include <random>

namespace {

constexpr int Side = 512;

// Hills and dips that meet at the edges, `count` of them along each side, with finer ones upon
// them.
float Clouds(int x, int y, int count) {
    float sum = 0.5f, height = 0.5f;
    for (int octave = 0; octave < 5; ++octave) {
        const float2 place = float2(x, y) * (float(count) / Side);
        sum += height * stb_perlin_noise3(place.x, octave * 3.1f, place.y, count, 0, count);
        count *= 2;
        height *= 0.55f;
    }
    return Clamp01(sum);
}

// Small leaves that lie over each other, lighter ones on top. Between them are gaps: 0.
std::vector<float> Leaves() {
    constexpr int Count = 1100;
    std::vector<float> light(Side * Side, 0);
    std::minstd_rand random;
    std::uniform_real_distribution<float> share;
    for (int leaf = 0; leaf < Count; ++leaf) {
        const float2 middle = float2(share(random), share(random)) * float(Side);
        const float turn = 2 * 3.1416f * share(random), half = Blend(13.0f, 21.0f, share(random)),
                    tone = Blend(0.45f, 0.8f, float(leaf) / Count) + 0.2f * share(random);
        const float2 along{std::cos(turn), std::sin(turn)}, across{-along.y, along.x};
        for (int y = -22; y <= 22; ++y) {
            for (int x = -22; x <= 22; ++x) {
                const float2 off(x, y);
                const float from = glm::dot(off, along) / half,
                            aside = std::abs(glm::dot(off, across)) / half;
                if (aside > 0.46f * (1 - from * from)) continue;
                const int2 at = (int2(middle) + int2(x, y) + Side) % Side;
                const bool rib = aside < 0.05f, lit = glm::dot(off, across) > 0;
                light[at.y * Side + at.x] = tone * (rib ? 0.8f : lit ? 1 : 0.9f);
            }
        }
    }
    return light;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "grain_maker FILE\n");
        return 1;
    }
    std::minstd_rand random;
    std::uniform_real_distribution<float> sand;
    const std::vector<float> leaves = Leaves();
    PictureData picture = PictureData::Filled(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            // Red is what one sees at one's feet, green what lies across a yard, blue are leaves.
            const float fine = Clouds(x, y, 16) * 0.65f + sand(random) * 0.35f;
            const float large = Clouds(x, y, 4);
            picture.At(x, y) = 0xFF000000 | uint32_t(leaves[y * Side + x] * 255) << 16 |
                               uint32_t(large * 255) << 8 | uint32_t(fine * 255);
        }
    }
    const std::vector<uint8_t> png = WritePng(picture);
    std::ofstream file(arguments[1], std::ios::binary);
    file.write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
    return file.flush() ? 0 : 1;
}
