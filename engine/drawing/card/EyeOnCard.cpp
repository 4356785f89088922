#include "engine/drawing/card/EyeOnCard.h"

#include <filament/Camera.h>
#include <filament/ColorGrading.h>
#include <filament/RenderTarget.h>
#include <filament/Renderer.h>
#include <filament/Texture.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

#include <cmath>
#include <utility>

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
    edges.reset();
    look.reset();
    Card::Engine().destroy(view);
    Card::Engine().destroy(target);
    Card::Engine().destroy(distances);
    Card::Engine().destroy(grading);
    Card::Engine().destroyCameraComponent(entity);
    utils::EntityManager::get().destroy(entity);
}

void EyeOnCard::SendPose(const Camera& from, int2 size) {
    // The card's cameras look along -z, which is the game's z.
    camera->setModelMatrix(ToCard(from.Owner().World()));
    camera->setProjection(from.fieldOfView, double(size.x) / size.y, from.nearest, from.farthest);
    camera->setShift({from.shift.x / 2, from.shift.y / 2});  // counts whole pictures
    view->setViewport({0, 0, uint32_t(size.x), uint32_t(size.y)});
    view->setVisibleLayers(0xFF, bit);
}

void EyeOnCard::Rehearse(bool newcomersOnly) {
    view->setViewport({0, 0, 32, 18});
    if (newcomersOnly) view->setVisibleLayers(0xFF, Newcomer);
}

void EyeOnCard::SendTarget(Ref<Texture> texture) {
    picture = texture ? TextureOnCard::Of(texture) : nullptr;
    filament::Texture* const now = picture ? picture->texture : nullptr;
    if (now == drawnInto) return;
    drawnInto = now;
    Card::Engine().destroy(std::exchange(target, nullptr));
    Card::Engine().destroy(std::exchange(distances, nullptr));
    if (!now) return;
    // On the lowest tier nothing else knows what lies behind what.
    distances = filament::Texture::Builder()
                    .width(uint32_t(now->getWidth()))
                    .height(uint32_t(now->getHeight()))
                    .format(filament::Texture::InternalFormat::DEPTH24)
                    .usage(filament::Texture::Usage::DEPTH_ATTACHMENT)
                    .build(Card::Engine());
    target = filament::RenderTarget::Builder()
                 .texture(filament::RenderTarget::COLOR, now)
                 .texture(filament::RenderTarget::DEPTH, distances)
                 .build(Card::Engine());
}

void EyeOnCard::SendLook(
    const Camera& from, int2 size, const SkySettings& sky, const Quality& quality) {
    Quality own = quality;
    own.shadows &= from.shadows;
    own.smoothEdges &= from.smoothEdges;
    own.softShade &= from.effects;
    own.bloom &= from.effects;
    if (!from.smoothEdges) own.antiAliasing = 1;

    const Grading wanted = from.effects ? Volume::Over(from) : Grading{};
    if (sent != Sent{sky, own, wanted}) SendQuality(sky, own, wanted);
    sent = {sky, own, wanted};

    // Exposure and bloom need no second look at the picture, but for bloom on the lowest tier.
    Grading light{.exposure = wanted.exposure, .bloom = wanted.bloom};
    const bool skysBloom = wanted.bloom == sky.bloom / Grading::MostBloom;
    const bool graded = wanted != light || (own.plain && wanted.bloom && !skysBloom);
    if (!graded || (look && (look->size != size || look->levels != own.plain))) look.reset();
    if (graded && !look) look = std::make_unique<LookOnCard>(size, own.plain);
    if (!own.smoothEdges || (edges && edges->size != size)) edges.reset();
    if (own.smoothEdges && !edges) edges = std::make_unique<FinishOnCard>("edges", size);
    SendTarget(from.target);

    // Each draws into what the next one works on.
    filament::RenderTarget* into = target;
    if (look) {
        look->Send(wanted, *camera);
        into = look->DrawInto(into);
    }
    if (edges) into = edges->DrawInto(into);
    view->setRenderTarget(into);
}

void EyeOnCard::SendQuality(const SkySettings& sky, const Quality& quality, const Grading& wanted) {
    camera->setExposure(
        sky.aperture, sky.shutter, sky.sensitivity * std::exp2(wanted.exposure.value_or(0)));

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
    bloom.strength = std::min(wanted.bloom.value_or(0) * Grading::MostBloom, 1.0f);
    bloom.enabled = quality.bloom && bloom.strength > 0;
    if (quality.lean) bloom.resolution /= 2;
    view->setBloomOptions(bloom);

    View::DepthOfFieldOptions blur;
    blur.enabled = !quality.plain && wanted.blurFrom;
    blur.cocScale = 40;
    view->setDepthOfFieldOptions(blur);
    if (blur.enabled) camera->setFocusDistance(std::max(*wanted.blurFrom, 0.5f));

    View::AmbientOcclusionOptions shade;
    shade.enabled = quality.softShade;
    shade.radius = 0.5f;
    shade.intensity = 1.1f;
    shade.power = 1.2f;
    shade.bias = 0.01f;  // with less, flat walls shade themselves in a woven pattern
    shade.quality = View::QualityLevel::MEDIUM;
    view->setAmbientOcclusionOptions(shade);

    view->setSampleCount(static_cast<uint8_t>(quality.antiAliasing));
    view->setAntiAliasing(View::AntiAliasing::NONE);  // the library's own eats letters and wires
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

void EyeOnCard::Draw(filament::Renderer& renderer) const {
    renderer.render(view);
    if (edges) edges->Draw(renderer, *view);
    if (look) look->Draw(renderer, *view);
}
