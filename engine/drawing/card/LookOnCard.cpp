#include "engine/drawing/card/LookOnCard.h"

#include <filament/Camera.h>
#include <filament/MaterialInstance.h>
#include <filament/TextureSampler.h>

#include <cmath>

namespace {

using Vector = filament::math::float4;

Vector ToCard(const Colour& colour) {
    return {colour.r, colour.g, colour.b, colour.a};
}

}  // namespace

LookOnCard::LookOnCard(int2 size, bool plain) : FinishOnCard("look", size, plain) {
    using filament::TextureSampler;
    material->setParameter("depths", depths, TextureSampler(TextureSampler::MagFilter::NEAREST));
}

void LookOnCard::Send(const Grading& grading, const filament::Camera& eye) {
    const auto share = [](std::optional<float> hundredths) {
        return std::clamp(hundredths.value_or(0) / 100, -1.0f, 1.0f);
    };
    const float warm = share(grading.temperature), purple = share(grading.tint);
    const Colour filter = grading.filter.value_or(Colour{1, 1, 1, 1});
    material->setParameter("light",
        Vector{filter.r * (1 + 0.25f * warm + 0.08f * purple), filter.g * (1 - 0.12f * purple),
            filter.b * (1 - 0.3f * warm + 0.08f * purple), grading.vignette.value_or(0)});
    material->setParameter(
        "tone", Vector{1 + 0.7f * share(grading.contrast), 1 + share(grading.saturation),
                    grading.grain.value_or(0), grading.fringes.value_or(0)});
    constexpr Colour Grey{0.5f, 0.5f, 0.5f, 1};
    material->setParameter("shadows", ToCard(grading.shadows.value_or(Grey)));
    material->setParameter("highlights", ToCard(grading.highlights.value_or(Grey)));
    material->setParameter("bloom", levels ? 0.3f * grading.bloom.value_or(0) : 0);

    Vector blur(0);
    if (levels && grading.blurFrom) {
        const auto projection = eye.getProjectionMatrix();
        const float way = grading.blurTo.value_or(*grading.blurFrom + 25) - *grading.blurFrom;
        blur = {*grading.blurFrom, 1 / std::max(way, 0.1f), float(projection[2][2]),
            float(projection[3][2])};
    }
    material->setParameter("blur", blur);
}
