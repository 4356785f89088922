#include "engine/drawing/card/SkyOnCard.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/SkyFile.h"

#include <filament/IndexBuffer.h>
#include <filament/IndirectLight.h>
#include <filament/Material.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/TextureSampler.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

#include <cstring>
#include <map>
#include <utility>

namespace {

using filament::Texture;
using CardColour = filament::math::float3;

constexpr size_t FileSize = [] {
    size_t size = sizeof(SkyFile) + SkyFile::PictureBytes;
    for (int level = 0; level < SkyFile::ReflectionLevels; ++level) {
        size += SkyFile::ReflectionBytes(level);
    }
    return size;
}();

// A packaged sky as it was read. The card takes what it needs from there, without a copy.
using File = std::shared_ptr<const std::string>;
std::map<std::string, File> readAhead;  // until the card takes them

File Read(const std::string& name) {
    std::optional<std::string> text = Resources::Text("Skies/" + name);
    if (!text || text->size() != FileSize) return nullptr;
    return std::make_shared<const std::string>(std::move(*text));
}

Texture* MakePicture(const File& file, const char* pixels) {
    Texture* picture = Texture::Builder()
                           .width(SkyFile::PictureSide)
                           .height(SkyFile::PictureSide)
                           .format(Texture::InternalFormat::RGB10_A2)
                           .build(Card::Engine());
    picture->setImage(Card::Engine(), 0,
        Lend<Texture::PixelBufferDescriptor>(file, pixels, SkyFile::PictureBytes,
            Texture::Format::RGBA, Texture::Type::UINT_2_10_10_10_REV));
    return picture;
}

Texture* MakeReflections(const File& file, const char* pixels) {
    Texture* reflections = Texture::Builder()
                               .width(SkyFile::ReflectionSide)
                               .height(SkyFile::ReflectionSide)
                               .levels(SkyFile::ReflectionLevels)
                               .sampler(Texture::Sampler::SAMPLER_CUBEMAP)
                               .format(Texture::InternalFormat::RGBA16F)
                               .build(Card::Engine());
    for (int level = 0; level < SkyFile::ReflectionLevels; ++level) {
        const size_t size = SkyFile::ReflectionBytes(level);
        reflections->setImage(Card::Engine(), level,
            Lend<Texture::PixelBufferDescriptor>(
                file, pixels, size, Texture::Format::RGBA, Texture::Type::HALF),
            Texture::FaceOffsets(size / 6));
        pixels += size;
    }
    return reflections;
}

}  // namespace

Asset SkyAsset(std::string picture) {
    return {"Skies/" + picture,
        [picture] { return [picture, file = Read(picture)] { readAhead[picture] = file; }; }};
}

SkyOnCard::SkyOnCard() : backdrop(utils::EntityManager::get().create()) {
    // One triangle that is larger than the screen, as far away as can be.
    using Buffer = filament::VertexBuffer::BufferDescriptor;
    corners = filament::VertexBuffer::Builder()
                  .vertexCount(3)
                  .bufferCount(1)
                  .attribute(filament::VertexAttribute::POSITION, 0,
                      filament::VertexBuffer::AttributeType::FLOAT3)
                  .build(Card::Engine());
    corners->setBufferAt(Card::Engine(), 0,
        HandOver<Buffer>(std::vector<CardColour>{{-1, -1, 1}, {3, -1, 1}, {-1, 3, 1}}));
    order = filament::IndexBuffer::Builder()
                .indexCount(3)
                .bufferType(filament::IndexBuffer::IndexType::USHORT)
                .build(Card::Engine());
    order->setBuffer(Card::Engine(), HandOver<Buffer>(std::vector<uint16_t>{0, 1, 2}));
}

SkyOnCard::~SkyOnCard() {
    Unload();
    if (light) Card::Engine().destroy(light);
    utils::EntityManager::get().destroy(backdrop);
    Card::Engine().destroy(corners);
    Card::Engine().destroy(order);
}

void SkyOnCard::Send(const SkySettings& settings) {
    if (settings.picture != loaded || Quality::Now().plain != plain) {
        plain = Quality::Now().plain;
        Unload();
        Load(settings.picture);
    }
    const CardColour tint{settings.tint.r, settings.tint.g, settings.tint.b};
    if (picture) {
        Card::SceneShader("sky")->getDefaultInstance()->setParameter(
            "baseColor", filament::math::float4(tint, 1));
    }

    std::array<CardColour, 9> tinted = softLight;
    for (CardColour& each : tinted)
        each *= tint * settings.diffuse;

    filament::IndirectLight::Builder builder;
    builder.irradiance(3, tinted.data()).intensity(settings.intensity);
    if (reflections) builder.reflections(reflections);
    filament::IndirectLight* old = std::exchange(light, builder.build(Card::Engine()));
    Card::Scene().setIndirectLight(light);
    if (old) Card::Engine().destroy(old);
}

void SkyOnCard::Load(const std::string& name) {
    loaded = name;
    softLight = {CardColour(1)};  // without a sky, light comes evenly from everywhere
    if (name.empty()) return;

    const auto ahead = readAhead.extract(name);
    const File file = ahead ? ahead.mapped() : Read(name);
    filament::Material* shader = Card::SceneShader("sky");
    if (!file || !shader) {
        Log::Error("[Sky] There is no sky \"" + name + "\"");
        return;
    }
    SkyFile sky;
    std::memcpy(&sky, file->data(), sizeof sky);
    std::memcpy(softLight.data(), sky.softLight, sizeof sky.softLight);
    picture = MakePicture(file, file->data() + sizeof sky);
    reflections = MakeReflections(file, file->data() + sizeof sky + SkyFile::PictureBytes);

    filament::MaterialInstance* material = shader->getDefaultInstance();
    material->setParameter("brightest", sky.brightest);
    material->setParameter(
        "baseMap", picture, filament::TextureSampler(filament::TextureSampler::MagFilter::LINEAR));
    filament::RenderableManager::Builder(1)
        .geometry(0, filament::RenderableManager::PrimitiveType::TRIANGLES, corners, order)
        .material(0, material)
        .priority(7)  // last, where nothing has covered it
        .culling(false)
        .layerMask(0xFF, 0xFF)
        .castShadows(false)
        .receiveShadows(false)
        .build(Card::Engine(), backdrop);
    Card::Scene().addEntity(backdrop);
}

void SkyOnCard::Unload() {
    if (!picture) return;
    Card::Scene().remove(backdrop);
    Card::Engine().getRenderableManager().destroy(backdrop);
    Card::Scene().setIndirectLight(nullptr);
    Card::Engine().destroy(std::exchange(picture, nullptr));
    Card::Engine().destroy(std::exchange(reflections, nullptr));
}
