#include "engine/drawing/card/SkyOnCard.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/SkyFile.h"

#include <filament/IndirectLight.h>
#include <filament/Material.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/Texture.h>
#include <filament/TextureSampler.h>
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
using Halves = std::shared_ptr<const std::vector<uint16_t>>;  // of its reflections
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

Texture* MakeReflections() {
    return Texture::Builder()
        .width(SkyFile::ReflectionSide)
        .height(SkyFile::ReflectionSide)
        .levels(SkyFile::ReflectionLevels)
        .sampler(Texture::Sampler::SAMPLER_CUBEMAP)
        .format(Texture::InternalFormat::RGBA16F)
        .build(Card::Engine());
}

void SendReflections(Texture* to, const Halves& halves) {
    const auto* pixels = reinterpret_cast<const char*>(halves->data());
    for (int level = 0; level < SkyFile::ReflectionLevels; ++level) {
        const size_t size = SkyFile::ReflectionBytes(level);
        to->setImage(Card::Engine(), level,
            Lend<Texture::PixelBufferDescriptor>(
                halves, pixels, size, Texture::Format::RGBA, Texture::Type::HALF),
            Texture::FaceOffsets(size / 6));
        pixels += size;
    }
}

// From one picture to another their bits may be blended like whole numbers: a half float grows with
// them.
Halves Blended(const Halves& from, const Halves& to, int share, int whole) {
    auto blended = std::make_shared<std::vector<uint16_t>>(from->size());
    std::ranges::transform(*from, *to, blended->begin(),
        [=](int a, int b) { return static_cast<uint16_t>(a + (b - a) * share / whole); });
    return blended;
}

}  // namespace

Asset SkyAsset(std::string picture) {
    return {"Skies/" + picture,
        [picture] { return [picture, file = Read(picture)] { readAhead[picture] = file; }; }};
}

SkyOnCard::SkyOnCard() : backdrop(utils::EntityManager::get().create()) {}

SkyOnCard::~SkyOnCard() {
    ShowBackdrop(false);
    Card::Scene().setIndirectLight(nullptr);
    if (light) Card::Engine().destroy(light);
    own.Unload();
    clouds.Unload();
    Card::Engine().destroy(between);
    utils::EntityManager::get().destroy(backdrop);
}

void SkyOnCard::Send(const SkySettings& settings) {
    if (Quality::Now().plain != std::exchange(plain, Quality::Now().plain)) ShowBackdrop(false);
    if (settings.picture != own.name) {
        ShowBackdrop(false);
        Card::Scene().setIndirectLight(nullptr);
        own.Load(settings.picture);
        shareBetween = 0;
    }
    if (settings.overcast > 0 && clouds.name.empty()) clouds.Load("rain");
    const bool overcast = settings.overcast > 0 && clouds.picture;
    const float share = overcast ? settings.overcast : 0;
    const CardColour tint{settings.tint.r, settings.tint.g, settings.tint.b};
    if (own.picture) {
        own.Show("baseMap", "brightest");
        (overcast ? clouds : own).Show("cloudMap", "brightestCloud");
        filament::MaterialInstance* material = Card::SceneShader("sky")->getDefaultInstance();
        material->setParameter("baseColor", filament::math::float4(tint, 1));
        material->setParameter("overcast", share);
        material->setParameter("cloudLight", settings.cloudLight);
        ShowBackdrop(true);
    }

    const float cloudShare = share * settings.cloudLight;
    std::array<CardColour, 9> tinted = own.softLight;
    for (size_t i = 0; i < tinted.size(); ++i) {
        if (overcast) tinted[i] = mix(tinted[i], clouds.softLight[i], cloudShare);
        tinted[i] *= tint * settings.diffuse;
    }
    filament::IndirectLight::Builder builder;
    builder.irradiance(3, tinted.data()).intensity(settings.intensity);
    filament::Texture* reflections = surroundings ? surroundings : Reflections(cloudShare);
    if (reflections) builder.reflections(reflections);
    filament::IndirectLight* old = std::exchange(light, builder.build(Card::Engine()));
    Card::Scene().setIndirectLight(light);
    if (old) Card::Engine().destroy(old);
}

void SkyOnCard::Mirror(filament::Texture* newSurroundings) {
    surroundings = newSurroundings;
}

// Clouds close in steps that nobody sees.
Texture* SkyOnCard::Reflections(float cloudShare) {
    constexpr int Steps = 24;
    const int share = int(std::lround(cloudShare * Steps));
    if (share == 0 || !own.picture || !clouds.picture) return own.reflections;
    if (share == Steps) return clouds.reflections;
    if (!between) between = MakeReflections();
    if (std::exchange(shareBetween, share) != share)
        SendReflections(between, Blended(own.mirrored, clouds.mirrored, share, Steps));
    return between;
}

void SkyOnCard::ShowBackdrop(bool on) {
    if (on == std::exchange(shown, on)) return;
    if (!on) {
        Card::Scene().remove(backdrop);
        Card::Engine().getRenderableManager().destroy(backdrop);
        return;
    }
    filament::RenderableManager::Builder(1)
        .geometry(
            0, filament::RenderableManager::PrimitiveType::TRIANGLES, wide.corners, wide.order)
        .material(0, Card::SceneShader("sky")->getDefaultInstance())
        .priority(7)  // last, where nothing has covered it
        .culling(false)
        .layerMask(0xFF, 0xFF)
        .castShadows(false)
        .receiveShadows(false)
        .build(Card::Engine(), backdrop);
    Card::Scene().addEntity(backdrop);
}

void SkyOnCard::Dome::Load(const std::string& newName) {
    Unload();
    *this = {.name = newName};
    if (name.empty()) return;

    const auto ahead = readAhead.extract(name);
    const File file = ahead ? ahead.mapped() : Read(name);
    if (!file || !Card::SceneShader("sky")) {
        Log::Error("[Sky] There is no sky \"" + name + "\"");
        return;
    }
    SkyFile sky;
    std::memcpy(&sky, file->data(), sizeof sky);
    std::memcpy(softLight.data(), sky.softLight, sizeof sky.softLight);
    brightest = sky.brightest;
    picture = MakePicture(file, file->data() + sizeof sky);
    const char* halves = file->data() + sizeof sky + SkyFile::PictureBytes;
    auto kept = std::make_shared<std::vector<uint16_t>>(
        (file->data() + file->size() - halves) / sizeof(uint16_t));
    std::memcpy(kept->data(), halves, kept->size() * sizeof(uint16_t));
    mirrored = kept;
    reflections = MakeReflections();
    SendReflections(reflections, mirrored);
}

void SkyOnCard::Dome::Unload() {
    if (!picture) return;
    Card::Engine().destroy(std::exchange(picture, nullptr));
    Card::Engine().destroy(std::exchange(reflections, nullptr));
}

void SkyOnCard::Dome::Show(const char* map, const char* brightness) const {
    filament::MaterialInstance* material = Card::SceneShader("sky")->getDefaultInstance();
    material->setParameter(brightness, brightest);
    material->setParameter(
        map, picture, filament::TextureSampler(filament::TextureSampler::MagFilter::LINEAR));
}
