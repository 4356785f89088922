#include "engine/drawing/card/FinishOnCard.h"

#include <filament/Camera.h>
#include <filament/Material.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderTarget.h>
#include <filament/RenderableManager.h>
#include <filament/Renderer.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/TextureSampler.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

namespace {

using filament::Texture;
using filament::TextureSampler;

constexpr uint8_t AllLevels = 0xFF;

Texture* MakePicture(int2 size, uint8_t levels, Texture::InternalFormat format, Texture::Usage as) {
    return Texture::Builder()
        .width(uint32_t(size.x))
        .height(uint32_t(size.y))
        .levels(levels)
        .format(format)
        .usage(as | Texture::Usage::SAMPLEABLE)
        .build(Card::Engine());
}

}  // namespace

FinishOnCard::FinishOnCard(std::string_view shader, int2 size, bool levels)
    : size(size), levels(levels), material(Card::Shader(shader)->createInstance()),
      picture(MakePicture(size, levels ? AllLevels : 1, Texture::InternalFormat::RGBA8,
          Texture::Usage::COLOR_ATTACHMENT)),
      depths(
          MakePicture(size, 1, Texture::InternalFormat::DEPTH24, Texture::Usage::DEPTH_ATTACHMENT)),
      target(filament::RenderTarget::Builder()
                 .texture(filament::RenderTarget::COLOR, picture)
                 .texture(filament::RenderTarget::DEPTH, depths)
                 .build(Card::Engine())),
      scene(Card::Engine().createScene()), view(Card::Engine().createView()),
      entity(utils::EntityManager::get().create()), triangle(utils::EntityManager::get().create()) {
    camera = Card::Engine().createCamera(entity);
    view->setScene(scene);
    view->setCamera(camera);
    view->setPostProcessingEnabled(false);
    view->setShadowingEnabled(false);

    filament::RenderableManager::Builder(1)
        .geometry(
            0, filament::RenderableManager::PrimitiveType::TRIANGLES, wide.corners, wide.order)
        .material(0, material)
        .culling(false)
        .castShadows(false)
        .receiveShadows(false)
        .build(Card::Engine(), triangle);
    scene->addEntity(triangle);

    material->setParameter("picture", picture,
        levels ? TextureSampler(TextureSampler::MinFilter::LINEAR_MIPMAP_LINEAR,
                     TextureSampler::MagFilter::LINEAR)
               : TextureSampler(TextureSampler::MagFilter::LINEAR));
}

FinishOnCard::~FinishOnCard() {
    filament::Engine& engine = Card::Engine();
    engine.destroy(view);
    engine.destroy(triangle);
    engine.destroy(scene);
    engine.destroy(material);
    engine.destroyCameraComponent(entity);
    engine.destroy(target);
    engine.destroy(picture);
    engine.destroy(depths);
    utils::EntityManager::get().destroy(triangle);
    utils::EntityManager::get().destroy(entity);
}

filament::RenderTarget* FinishOnCard::DrawInto(filament::RenderTarget* place) {
    view->setRenderTarget(place);
    return target;
}

void FinishOnCard::Draw(filament::Renderer& renderer, const filament::View& like) {
    if (levels) picture->generateMipmaps(Card::Engine());
    view->setViewport(like.getViewport());
    view->setBlendMode(like.getBlendMode());
    renderer.render(view);
}
