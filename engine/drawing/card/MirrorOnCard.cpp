#include "engine/drawing/card/MirrorOnCard.h"

#include "engine/drawing/card/EyeOnCard.h"
#include "engine/drawing/card/MaterialOnCard.h"

#include <filament/Camera.h>
#include <filament/RenderTarget.h>
#include <filament/Renderer.h>
#include <filament/Texture.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

namespace {

using CardTexture = filament::Texture;
using Turn = filament::math::mat4f;

constexpr uint8_t BlurredSteps = 6;
constexpr double Farthest = 250;  // nothing beyond stands out in wet ground

CardTexture* MakePicture(uint32_t width, uint32_t height, uint8_t levels,
    CardTexture::InternalFormat format, CardTexture::Usage usage) {
    return CardTexture::Builder()
        .width(width)
        .height(height)
        .levels(levels)
        .format(format)
        .usage(usage | CardTexture::Usage::SAMPLEABLE)
        .build(Card::Engine());
}

}  // namespace

MirrorOnCard::MirrorOnCard(int2 size) : size(size), entity(utils::EntityManager::get().create()) {
    const uint32_t width = std::max(size.x / 2, 64), height = std::max(size.y / 2, 64);
    colours = MakePicture(width, height, BlurredSteps, CardTexture::InternalFormat::R11F_G11F_B10F,
        CardTexture::Usage::COLOR_ATTACHMENT);
    distances = MakePicture(width, height, 1, CardTexture::InternalFormat::DEPTH24,
        CardTexture::Usage::DEPTH_ATTACHMENT);
    target = filament::RenderTarget::Builder()
                 .texture(filament::RenderTarget::COLOR, colours)
                 .texture(filament::RenderTarget::DEPTH, distances)
                 .build(Card::Engine());
    camera = Card::Engine().createCamera(entity);
    view = Card::Engine().createView();
    view->setScene(&Card::Scene());
    view->setCamera(camera);
    view->setViewport({0, 0, width, height});
    view->setRenderTarget(target);
    view->setPostProcessingEnabled(false);
    view->setShadowingEnabled(false);
    view->setDynamicLightingOptions(5, 300);
    view->setVisibleLayers(0xFF, EyeOnCard::Mirrored);
    MaterialOnCard::SetMirror(colours);
}

MirrorOnCard::~MirrorOnCard() {
    MaterialOnCard::SetMirror(nullptr);
    Card::Engine().destroy(view);
    Card::Engine().destroyCameraComponent(entity);
    utils::EntityManager::get().destroy(entity);
    Card::Engine().destroy(target);
    Card::Engine().destroy(colours);
    Card::Engine().destroy(distances);
}

// A mirrored eye would have its right and left exchanged. This one has its up and down exchanged
// instead, and the ground reads its picture so.
void MirrorOnCard::Send(const filament::View& eye) {
    const filament::Camera& from = eye.getCamera();
    const Turn over(filament::math::float4{1, -1, 1, 1});
    camera->setModelMatrix(over * from.getModelMatrix() * over);
    const double height = 1 / from.getProjectionMatrix()[1][1];
    camera->setProjection(
        2 * glm::degrees(std::atan(height)), double(size.x) / size.y, from.getNear(), Farthest);
    camera->setExposure(from.getAperture(), from.getShutterSpeed(), from.getSensitivity());
    view->setFogOptions(eye.getFogOptions());
}

void MirrorOnCard::Draw(filament::Renderer& renderer) {
    renderer.render(view);
    colours->generateMipmaps(Card::Engine());
}
