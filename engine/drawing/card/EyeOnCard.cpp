#include "engine/drawing/card/EyeOnCard.h"

#include <filament/Camera.h>
#include <filament/ColorGrading.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

namespace {

using View = filament::View;

constexpr float
    FogHeightFalloff = 0.012f;  // mountains rise out of the haze, and the sky keeps its blue

}  // namespace

EyeOnCard::EyeOnCard(size_t index)
    : bit(Bit(index)), entity(utils::EntityManager::get().create()),
      camera(Card::Engine().createCamera(entity)), view(Card::Engine().createView()),
      grading(filament::ColorGrading::Builder()
                  .toneMapping(filament::ColorGrading::ToneMapping::ACES_LEGACY)
                  .contrast(1.07f)
                  .saturation(1.04f)
                  .build(Card::Engine())) {
    view->setCamera(camera);
    view->setScene(&Card::Scene());
    view->setColorGrading(grading);
    // Lamps farther away than this light nothing. By itself the card looks no farther than 100 m.
    view->setDynamicLightingOptions(5, 300);
    // Without it, the same scene gives the same picture to the pixel.
    view->setDithering(View::Dithering::NONE);
}

EyeOnCard::~EyeOnCard() {
    Card::Engine().destroy(view);
    Card::Engine().destroy(grading);
    Card::Engine().destroyCameraComponent(entity);
    utils::EntityManager::get().destroy(entity);
}

void EyeOnCard::SendPose(const Camera& from, int2 size) {
    // The card's cameras look along -z, which is the game's z.
    camera->setModelMatrix(ToCard(from.Owner().World()));
    camera->setProjection(from.fieldOfView, double(size.x) / size.y, from.nearest, from.farthest);
    view->setViewport({0, 0, uint32_t(size.x), uint32_t(size.y)});
    view->setVisibleLayers(0xFF, bit);
}

void EyeOnCard::Rehearse(bool newcomersOnly) {
    view->setViewport({0, 0, 32, 18});
    if (newcomersOnly) view->setVisibleLayers(0xFF, Newcomer);
}

void EyeOnCard::SendLook(const SkySettings& sky, const Quality& quality) {
    camera->setExposure(sky.aperture, sky.shutter, sky.sensitivity);

    View::FogOptions fog;
    fog.enabled = !quality.plain && sky.fog &&
                  sky.fogDensity > 0;  // plain materials bring it along
    fog.color = {sky.fogColour.r, sky.fogColour.g, sky.fogColour.b};
    fog.density = sky.fogDensity;
    fog.maximumOpacity = sky.fogMost;
    fog.distance = sky.fogStart;
    fog.heightFalloff = FogHeightFalloff;
    view->setFogOptions(fog);

    View::BloomOptions bloom;
    bloom.enabled = quality.bloom && sky.bloom > 0;
    bloom.strength = sky.bloom;
    view->setBloomOptions(bloom);

    View::AmbientOcclusionOptions shade;
    shade.enabled = quality.softShade;
    shade.radius = 0.5f;
    shade.intensity = 1.1f;
    shade.power = 1.2f;
    shade.quality = View::QualityLevel::MEDIUM;
    view->setAmbientOcclusionOptions(shade);

    view->setSampleCount(static_cast<uint8_t>(quality.antiAliasing));
    view->setAntiAliasing(
        quality.smoothEdges ? View::AntiAliasing::FXAA : View::AntiAliasing::NONE);
    view->setShadowingEnabled(quality.shadows);
    view->setPostProcessingEnabled(!quality.plain);

    View::DynamicResolutionOptions scale;
    scale.enabled = quality.renderScale < 1;
    scale.homogeneousScaling = true;
    scale.minScale = scale.maxScale = filament::math::float2(quality.renderScale);
    view->setDynamicResolutionOptions(scale);
}

void EyeOnCard::SetOverOthers(bool over) {
    view->setBlendMode(over ? View::BlendMode::TRANSLUCENT : View::BlendMode::OPAQUE);
}
