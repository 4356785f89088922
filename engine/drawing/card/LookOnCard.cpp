#include "engine/drawing/card/LookOnCard.h"

#include <filament/Camera.h>
#include <filament/Material.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderTarget.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/TextureSampler.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

#include <cmath>

namespace {

using filament::Texture;
using filament::TextureSampler;
using Vector = filament::math::float4;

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

Vector ToCard(const Colour& colour) {
    return {colour.r, colour.g, colour.b, colour.a};
}

}  // namespace

LookOnCard::LookOnCard(int2 size, bool plain)
    : size(size), plain(plain),
      picture(MakePicture(size, plain ? AllLevels : 1, Texture::InternalFormat::RGBA8,
          Texture::Usage::COLOR_ATTACHMENT)),
      depths(
          MakePicture(size, 1, Texture::InternalFormat::DEPTH24, Texture::Usage::DEPTH_ATTACHMENT)),
      target(filament::RenderTarget::Builder()
                 .texture(filament::RenderTarget::COLOR, picture)
                 .texture(filament::RenderTarget::DEPTH, depths)
                 .build(Card::Engine())),
      scene(Card::Engine().createScene()), view(Card::Engine().createView()),
      material(Card::Shader("look")->createInstance()),
      entity(utils::EntityManager::get().create()), triangle(utils::EntityManager::get().create()) {
    camera = Card::Engine().createCamera(entity);
    view->setScene(scene);
    view->setCamera(camera);
    view->setViewport({0, 0, uint32_t(size.x), uint32_t(size.y)});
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
        plain ? TextureSampler(TextureSampler::MinFilter::LINEAR_MIPMAP_LINEAR,
                    TextureSampler::MagFilter::LINEAR)
              : TextureSampler(TextureSampler::MagFilter::LINEAR));
    material->setParameter("depths", depths, TextureSampler(TextureSampler::MagFilter::NEAREST));
}

LookOnCard::~LookOnCard() {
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
    material->setParameter("bloom", plain ? 0.3f * grading.bloom.value_or(0) : 0);

    Vector blur(0);
    if (plain && grading.blurFrom) {
        const auto projection = eye.getProjectionMatrix();
        const float way = grading.blurTo.value_or(*grading.blurFrom + 25) - *grading.blurFrom;
        blur = {*grading.blurFrom, 1 / std::max(way, 0.1f), float(projection[2][2]),
            float(projection[3][2])};
    }
    material->setParameter("blur", blur);
}

void LookOnCard::PictureDrawn() {
    if (plain) picture->generateMipmaps(Card::Engine());
}
