#include "engine/drawing/card/ProbeOnCard.h"

#include "engine/drawing/SkyFile.h"

#include <filament/Camera.h>
#include <filament/RenderTarget.h>
#include <filament/Renderer.h>
#include <filament/Texture.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

namespace {

using filament::Texture;
using Direction = filament::math::float3;

constexpr uint32_t Side = SkyFile::ReflectionSide;
constexpr uint8_t AllLevels = 0xFF;
constexpr uint16_t Samples = 64;  // for each pixel of a soft mirror

Texture* MakeCube(uint8_t levels) {
    return Texture::Builder()
        .width(Side)
        .height(Side)
        .levels(levels)
        .sampler(Texture::Sampler::SAMPLER_CUBEMAP)
        .format(Texture::InternalFormat::RGBA16F)
        .usage(Texture::Usage::COLOR_ATTACHMENT | Texture::Usage::SAMPLEABLE)
        .build(Card::Engine());
}

}  // namespace

ProbeOnCard::ProbeOnCard()
    : surroundings(MakeCube(AllLevels)), depths(Texture::Builder()
                                                    .width(Side)
                                                    .height(Side)
                                                    .format(Texture::InternalFormat::DEPTH24)
                                                    .usage(Texture::Usage::DEPTH_ATTACHMENT)
                                                    .build(Card::Engine())),
      reflections(MakeCube(SkyFile::ReflectionLevels)), view(Card::Engine().createView()),
      eye(utils::EntityManager::get().create()), context(Card::Engine()),
      blur(context, {.sampleCount = Samples, .levelCount = SkyFile::ReflectionLevels}) {
    for (int i = 0; i < Sides; ++i) {
        targets[i] = filament::RenderTarget::Builder()
                         .texture(filament::RenderTarget::COLOR, surroundings)
                         .face(filament::RenderTarget::COLOR, Texture::CubemapFace(i))
                         .texture(filament::RenderTarget::DEPTH, depths)
                         .build(Card::Engine());
    }
    camera = Card::Engine().createCamera(eye);
    view->setCamera(camera);
    view->setScene(&Card::Scene());
    view->setViewport({0, 0, Side, Side});
    view->setPostProcessingEnabled(false);
    view->setShadowingEnabled(false);
}

ProbeOnCard::~ProbeOnCard() {
    filament::Engine& engine = Card::Engine();
    engine.destroy(view);
    engine.destroyCameraComponent(eye);
    utils::EntityManager::get().destroy(eye);
    for (filament::RenderTarget* target : targets)
        engine.destroy(target);
    for (Texture* texture : {surroundings, depths, reflections})
        engine.destroy(texture);
}

void ProbeOnCard::Send(const ReflectionProbe& probe, float skyIntensity, uint8_t eyes) {
    if (probeId == probe.Id() && wish == probe.Wanted()) return;
    probeId = probe.Id();
    wish = probe.Wanted();
    drawn = 0;
    finished = false;
    place = probe.Owner().Position();
    view->setVisibleLayers(0xFF, eyes);
    camera->setProjection(90, 1, probe.nearest, probe.farthest);
    // With 1 for as much light as comes from the sky, as in a packaged one.
    constexpr float Aperture = 16;
    camera->setExposure(Aperture, 1.2f * Aperture * Aperture / std::max(skyIntensity, 1.0f), 100);
}

void ProbeOnCard::Aim(int towards) {
    constexpr Direction Ahead[Sides]{
        {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}};
    constexpr Direction Up[Sides]{
        {0, -1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}, {0, -1, 0}, {0, -1, 0}};
    const Direction from = ToCard(place);
    camera->lookAt(from, from + Ahead[towards], Up[towards]);
    view->setRenderTarget(targets[towards]);
}

void ProbeOnCard::Draw(filament::Renderer& renderer) {
    if (drawn == Sides) return;
    Aim(drawn++);
    renderer.render(view);
}

bool ProbeOnCard::Finish() {
    if (finished || drawn < Sides) return false;
    finished = true;
    blur(surroundings, reflections);
    return true;
}
