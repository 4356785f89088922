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
std::map<std::string, File> readAhead;                        // until the card takes them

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
// them. For the same reason a number added makes it brighter.
void Blend(std::vector<uint16_t>& picture, const std::vector<uint16_t>& other, int share, int whole,
    int brighter) {
    std::ranges::transform(picture, other, picture.begin(), [=](int a, int b) {
        return static_cast<uint16_t>(a + (std::max(b + brighter, 0) - a) * share / whole);
    });
}

// A surface turned towards the moon gets three times as much as one that stands upright to it.
void Add(const Light& moon, float skyIntensity, std::array<CardColour, 9>& softLight) {
    const float share = moon.intensity / (std::numbers::pi_v<float> * skyIntensity);
    const CardColour light = CardColour{moon.colour.r, moon.colour.g, moon.colour.b} * share;
    const CardColour towards = ToCard(-moon.Owner().Forward());
    softLight[0] += light * 0.25f;
    softLight[1] += light * (0.5f * towards.y);
    softLight[2] += light * (0.5f * towards.z);
    softLight[3] += light * (0.5f * towards.x);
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
    Card::Engine().destroy(between);
    utils::EntityManager::get().destroy(backdrop);
}

const SkyOnCard::Dome& SkyOnCard::Load(const std::string& name) {
    return domes.try_emplace(name, name).first->second;
}

void SkyOnCard::Send(const SkySettings& settings, const Light* moon) {
    if (Quality::Now().plain != std::exchange(plain, Quality::Now().plain)) ShowBackdrop(false);
    const Dome& own = Load(settings.picture);
    std::vector<Cover> covers;
    const auto cover = [&](const std::string& name, float share, float light) -> const Dome& {
        const Dome& wanted = share > 0 ? Load(name) : own;
        const bool there = wanted.picture;  // or its file could not be read
        covers.push_back({there ? &wanted : &own, there ? share : 0, light});
        return *covers.back().dome;
    };
    const Dome& next = cover(settings.next, settings.nextShare, settings.nextLight);
    const Dome& clouds = cover("rain", settings.overcast, settings.cloudLight);

    const CardColour tint{settings.tint.r, settings.tint.g, settings.tint.b};
    if (own.picture) {
        own.Show("baseMap", "brightest");
        next.Show("nextMap", "brightestNext", settings.nextLight);
        clouds.Show("cloudMap", "brightestCloud");
        filament::MaterialInstance* material = Card::SceneShader("sky")->getDefaultInstance();
        material->setParameter("baseColor", filament::math::float4(tint, 1));
        material->setParameter("nextShare", covers.front().share);
        material->setParameter("overcast", covers.back().share);
        material->setParameter("cloudLight", settings.cloudLight);
    }
    ShowBackdrop(own.picture);

    std::array<CardColour, 9> tinted = own.softLight;
    for (size_t i = 0; i < tinted.size(); ++i) {
        tinted[i] = mix(tinted[i], next.softLight[i] * settings.nextLight, covers.front().share);
        tinted[i] = mix(tinted[i], clouds.softLight[i], covers.back().share * settings.cloudLight);
        tinted[i] *= tint * settings.diffuse;
    }
    if (moon) Add(*moon, settings.intensity, tinted);
    filament::IndirectLight::Builder builder;
    builder.irradiance(3, tinted.data()).intensity(settings.intensity);
    // Of thin clouds at night little is mirrored.
    covers.back().share *= settings.cloudLight;
    covers.back().light = 1;
    filament::Texture* reflections = surroundings ? surroundings : Reflections(own, covers);
    if (reflections) builder.reflections(reflections);
    filament::IndirectLight* old = std::exchange(light, builder.build(Card::Engine()));
    Card::Scene().setIndirectLight(light);
    if (old) Card::Engine().destroy(old);
}

void SkyOnCard::Mirror(filament::Texture* newSurroundings) {
    surroundings = newSurroundings;
}

// They change in steps that nobody sees.
Texture* SkyOnCard::Reflections(const Dome& own, std::span<const Cover> covers) {
    constexpr int Steps = 24, Doubled = 1 << 10;  // so far apart are a half float and twice as much
    decltype(sentBetween) wanted{{&own, 0}};
    for (const Cover& each : covers)
        wanted.emplace_back(each.dome, int(std::lround(each.share * Steps)));
    const bool covered = std::ranges::any_of(wanted, [](const auto& each) { return each.second; });
    if (!own.picture || !covered) return own.reflections;
    if (!between) between = MakeReflections();
    if (std::exchange(sentBetween, wanted) == wanted) return between;

    auto blended = std::make_shared<std::vector<uint16_t>>(*own.mirrored);
    for (size_t i = 0; i < covers.size(); ++i) {
        if (const auto [dome, share] = wanted[i + 1]; share > 0)
            Blend(
                *blended, *dome->mirrored, share, Steps, int(std::log2(covers[i].light) * Doubled));
    }
    SendReflections(between, blended);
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

SkyOnCard::Dome::Dome(const std::string& name) {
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

SkyOnCard::Dome::~Dome() {
    if (!picture) return;
    Card::Engine().destroy(picture);
    Card::Engine().destroy(reflections);
}

void SkyOnCard::Dome::Show(const char* map, const char* brightness, float light) const {
    filament::MaterialInstance* material = Card::SceneShader("sky")->getDefaultInstance();
    material->setParameter(brightness, brightest * light);
    material->setParameter(
        map, picture, filament::TextureSampler(filament::TextureSampler::MagFilter::LINEAR));
}
