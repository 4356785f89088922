#include "engine/drawing/Volume.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Weather.h"
#include "engine/objects/World.h"

#include <limits>

namespace {

constexpr Colour White{1, 1, 1, 1}, Grey{0.5f, 0.5f, 0.5f, 1};
constexpr float FarAway = 1000;

struct Number {
    std::optional<float> Grading::*value;
    float neutral = 0;
};
constexpr Number Numbers[] = {
    {&Grading::exposure},
    {&Grading::contrast},
    {&Grading::saturation},
    {&Grading::temperature},
    {&Grading::tint},
    {&Grading::vignette},
    {&Grading::grain},
    {&Grading::fringes},
    {&Grading::bloom},
    {&Grading::blurFrom, FarAway},
    {&Grading::blurTo, FarAway},
};

struct Tone {
    std::optional<Colour> Grading::*value;
    Colour neutral;
};
constexpr Tone Tones[] = {
    {&Grading::filter, White},
    {&Grading::shadows, Grey},
    {&Grading::highlights, Grey},
};

Colour Mix(const Colour& a, const Colour& b, float share) {
    return {Blend(a.r, b.r, share), Blend(a.g, b.g, share), Blend(a.b, b.b, share),
        Blend(a.a, b.a, share)};
}

void Lay(const Grading& over, float weight, Grading& result) {
    for (const auto& [value, neutral] : Numbers) {
        if (over.*value)
            result.*value = Blend((result.*value).value_or(neutral), *(over.*value), weight);
    }
    for (const auto& [value, neutral] : Tones) {
        if (over.*value)
            result.*value = Mix((result.*value).value_or(neutral), *(over.*value), weight);
    }
}

}  // namespace

Grading Volume::Over(const Camera& camera) {
    std::vector<const Volume*> volumes;
    for (const Volume* each : All()) {
        if (each->weight > 0 && camera.layers >> each->Owner().Layer() & 1) volumes.push_back(each);
    }
    std::ranges::stable_sort(volumes, {}, &Volume::priority);

    Scene& scene = World::ActiveScene();
    const SkySettings sky = scene.Settings<Weather>().Over(scene.Settings<SkySettings>());
    Grading result{.bloom = sky.bloom / Grading::MostBloom};
    for (const Volume* each : volumes)
        Lay(each->grading, each->weight, result);
    return result;
}
