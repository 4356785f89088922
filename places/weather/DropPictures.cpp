#include "places/weather/DropPictures.h"

namespace {

// White, with an alpha from 0 to 1 for each place between -1 and 1.
template <class Alpha> Ref<Texture> Painted(const char* name, int2 size, Alpha alpha) {
    if (const Ref<Texture> known = Texture::Named(name)) return known;
    PictureData picture = PictureData::Filled(size.x, size.y);
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            const float2 place = (float2(x, y) + 0.5f) / float2(size) * 2.0f - 1.0f;
            picture.At(x, y) = 0x00FFFFFF | uint32_t(Clamp01(alpha(place)) * 255) << 24;
        }
    }
    return Texture::Make(std::move(picture), {.name = name, .mipmaps = true});
}

Ref<Material> Drop(const char* name, Ref<Texture> picture, Colour colour) {
    if (const Ref<Material> known = Material::Named(name)) return known;
    const Ref<Material> material = Material::Make("particle", {.name = name});
    material->Set("_BaseMap", picture);
    material->Set("_BaseColor", colour);
    return material;
}

// Torn at its edge, so that many of them make one cloud.
Ref<Texture> Puff() {
    return Painted("Puff", {64, 64}, [](float2 place) {
        const float torn = 0.6f + 0.8f * Noise(place * 2.5f + 7.0f) * Noise(place * 5.0f);
        return SmoothStep(1, 0, glm::length(place)) * torn;
    });
}

}  // namespace

// Thin at both ends, brightest in its lower half.
Ref<Material> RainStreak() {
    const auto picture = Painted("RainStreak", {8, 64}, [](float2 place) {
        return (1 - place.x * place.x) * SmoothStep(1, 0.2f, place.y) *
               SmoothStep(-1, -0.7f, place.y);
    });
    return Drop("Corva/FX/RainStreak", picture, {0.9f, 0.95f, 1, 0.42f});
}

// A ring of water with a bright middle.
Ref<Material> RainSplash() {
    const auto picture = Painted("RainSplash", {32, 32}, [](float2 place) {
        const float far = glm::length(place);
        return SmoothStep(0.22f, 0, std::abs(far - 0.75f)) + 0.6f * SmoothStep(0.3f, 0, far);
    });
    return Drop("Corva/FX/RainSplash", picture, {0.9f, 0.95f, 1, 0.8f});
}

Ref<Material> SprayDrop() {
    const auto picture = Painted("SprayDrop", {16, 16},
        [](float2 place) { return SmoothStep(1, 0.2f, glm::length(place)); });
    return Drop("Corva/FX/SprayDrop", picture, {0.88f, 0.93f, 1, 0.7f});
}

Ref<Material> SprayMist() {
    return Drop("Corva/FX/SprayMist", Puff(), {0.85f, 0.89f, 0.94f, 0.16f});
}

Ref<Material> Smoke() {
    return Drop("Corva/FX/EcoSmoke", Puff(), {1, 1, 1, 1});
}

// A cloud is dozens of these, one behind the other, so each hides little of what is behind it.
// Smoke scatters light, which makes it brighter than the soot that it is made of.
Ref<Material> Soot() {
    const auto picture = Painted("Wisp", {64, 64}, [](float2 place) {
        const float torn = 0.35f + 1.3f * Noise(place * 2.2f + 3.0f) * Noise(place * 4.5f + 9.0f);
        const float left = Clamp01(1 - glm::dot(place, place));
        return left * left * torn;
    });
    return Drop("Corva/FX/Soot", picture, {2.7f, 2.7f, 2.7f, 0.75f});
}
