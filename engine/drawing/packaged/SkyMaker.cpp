// Makes a packaged sky while the game is built:  sky_maker day build/play/resources/Skies/day.sky

#include "engine/drawing/SkyFile.h"
#include "engine/drawing/packaged/SkyLook.h"

#include <filament/Engine.h>
#include <ibl/Cubemap.h>
#include <ibl/CubemapIBL.h>
#include <ibl/CubemapSH.h>
#include <ibl/CubemapUtils.h>
#include <math/half.h>
#include <math/vec4.h>

#include <cmath>
#include <cstdio>
#include <cstring>
#include <deque>
#include <fstream>
#include <random>

namespace {

using filament::ibl::Cubemap;
using filament::ibl::CubemapIBL;
using filament::ibl::CubemapSH;
using filament::ibl::CubemapUtils;
using filament::ibl::Image;

constexpr int SamplesPerPixel = 512;

template <class Do> void ForEachPixel(Cubemap& cube, Do act) {
    const size_t side = cube.getDimensions();
    for (int i = 0; i < 6; ++i) {
        const auto face = static_cast<Cubemap::Face>(i);
        for (size_t y = 0; y < side; ++y) {
            for (size_t x = 0; x < side; ++x) {
                void* pixel = cube.getImageForFace(face).getPixelRef(x, y);
                act(*static_cast<Cubemap::Texel*>(pixel), cube.getDirectionFor(face, x, y));
            }
        }
    }
}

// What a mirror sees of the sky, and smaller copies of it for rough mirrors.
class Surroundings {
public:
    Surroundings(utils::JobSystem& jobs, const SkyLook& look) : jobs(jobs) {
        Add(2 * SkyFile::ReflectionSide);
        ForEachPixel(levels[0], [&](Cubemap::Texel& pixel, filament::math::float3 direction) {
            // The card's z points the other way than the game's.
            const float3 colour = MirroredColour(look, {direction.x, direction.y, -direction.z});
            pixel = {colour.x, colour.y, colour.z};
        });
        levels[0].makeSeamless();
        while (levels.back().getDimensions() > 1) {
            Add(levels.back().getDimensions() / 2);
            const size_t last = levels.size() - 1;
            CubemapUtils::downsampleCubemapLevelBoxFilter(jobs, levels[last], levels[last - 1]);
            levels[last].makeSeamless();
        }
    }

    void SetSoftLight(SkyFile& sky) const {
        auto harmonics = CubemapSH::computeSH(jobs, levels[0], 3, true);
        CubemapSH::preprocessSHForShader(harmonics);
        std::memcpy(sky.softLight, harmonics.get(), sizeof sky.softLight);
    }

    std::vector<filament::math::half4> Reflections(int level) const {
        // The card picks the level by its own rule; this is the roughness that belongs to each.
        const float share = float(level) / (SkyFile::ReflectionLevels - 1);
        const float roughness = 1 - std::sqrt(1 - share);

        Image image;
        Cubemap mirror = CubemapUtils::create(image, SkyFile::ReflectionSide >> level);
        CubemapIBL::roughnessFilter(
            jobs, mirror, levels, roughness * roughness, SamplesPerPixel, {1, 1, 1}, true);

        std::vector<filament::math::half4> pixels;
        ForEachPixel(
            mirror, [&](const Cubemap::Texel& pixel, auto) { pixels.emplace_back(pixel, 1); });
        return pixels;
    }

private:
    void Add(size_t side) { levels.push_back(CubemapUtils::create(images.emplace_back(), side)); }

    utils::JobSystem& jobs;
    std::deque<Image> images;  // the pixels of the levels
    std::vector<Cubemap> levels;
};

std::vector<float3> HalfSphere(const SkyLook& look) {
    constexpr int Side = SkyFile::PictureSide;
    std::vector<float3> picture;
    picture.reserve(size_t(Side) * Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            // The middle is the zenith, and the edge the horizon.
            const float2 place = float2(x + 0.5f, y + 0.5f) / (Side / 2.0f) - 1.0f;
            const float east = (place.x + place.y) / 2, south = (place.x - place.y) / 2;
            const float up = 1 - std::abs(east) - std::abs(south);
            picture.push_back(SkyColour(look, Unit({east, up, -south})));
        }
    }
    return picture;
}

std::vector<uint32_t> Packed(const std::vector<float3>& picture, float brightest) {
    // A little noise hides the steps between the colours that can be stored.
    std::minstd_rand random;
    std::uniform_real_distribution<float> noise;
    std::vector<uint32_t> pixels;
    pixels.reserve(picture.size());
    for (const float3& colour : picture) {
        uint32_t pixel = 0;
        for (int i = 0; i < 3; ++i) {
            const float root = std::sqrt(std::max(colour[i], 0.0f) / brightest) * 1023;
            pixel |= std::min(uint32_t(root + noise(random)), 1023u) << (10 * i);
        }
        pixels.push_back(pixel);
    }
    return pixels;
}

template <class T> void Write(std::ofstream& file, const std::vector<T>& list) {
    file.write(
        reinterpret_cast<const char*>(list.data()), std::streamsize(list.size() * sizeof(T)));
}

}  // namespace

int main(int count, char** arguments) {
    const SkyLook* look = count == 3 ? FindSky(arguments[1]) : nullptr;
    if (!look) {
        std::fprintf(stderr, "sky_maker morning|day|evening|night|rain|hall FILE\n");
        return 1;
    }
    // Only for its worker threads.
    filament::Engine* engine = filament::Engine::create(filament::Engine::Backend::NOOP);
    const Surroundings surroundings(engine->getJobSystem(), *look);

    const std::vector<float3> picture = HalfSphere(*look);
    SkyFile sky{};
    for (const float3& colour : picture) {
        sky.brightest = std::max({sky.brightest, colour.r, colour.g, colour.b});
    }
    surroundings.SetSoftLight(sky);

    std::ofstream file(arguments[2], std::ios::binary);
    file.write(reinterpret_cast<const char*>(&sky), sizeof sky);
    Write(file, Packed(picture, sky.brightest));
    for (int level = 0; level < SkyFile::ReflectionLevels; ++level) {
        Write(file, surroundings.Reflections(level));
    }
    file.close();
    filament::Engine::destroy(&engine);
    return file ? 0 : 1;
}
