#include "engine/drawing/card/MaterialOnCard.h"

#include "engine/drawing/Quality.h"

#include <filament/Material.h>

#include <set>

namespace {

using Kind = Material::Property::Kind;

Surroundings surroundings;
ShadowPicture shadows;
LampPicture lamps;
filament::Texture* mirror = nullptr;
std::set<MaterialOnCard*> all;

// "_BaseMap" is baseMap in the material's source.
std::string ParameterFor(std::string_view property) {
    std::string name(property.substr(1));
    name[0] = static_cast<char>(name[0] - 'A' + 'a');
    return name;
}

// To blend two sizes of a picture costs a processor as much as the rest of the pixel.
filament::TextureSampler SamplerFor(const TextureOnCard& texture) {
    using Min = filament::TextureSampler::MinFilter;
    filament::TextureSampler sampler = texture.sampler;
    if (Quality::Now().plain && sampler.getMinFilter() == Min::LINEAR_MIPMAP_LINEAR)
        sampler.setMinFilter(Min::LINEAR_MIPMAP_NEAREST);
    return sampler;
}

}  // namespace

// What rain does to the ground is left out while it is dry.
filament::Material* MaterialOnCard::ShaderOf(const Material& material) {
    const bool rained = Quality::Now().lean && material.Shader() == "ground" && surroundings.Wet();
    return Card::SceneShader(rained ? "wet_ground" : material.Shader());
}

std::shared_ptr<MaterialOnCard> MaterialOnCard::Of(
    Ref<Material> material, const Overrides& overrides) {
    if (!overrides.empty()) return VariantOf(material, overrides);
    filament::Material* shader = material ? ShaderOf(*material) : nullptr;
    if (!shader) return nullptr;
    if (!material->onCard) {
        material->onCard = std::make_shared<MaterialOnCard>(*shader);
        material->onCard->SendAll(*material);
    }
    return material->onCard;
}

std::shared_ptr<MaterialOnCard> MaterialOnCard::VariantOf(
    Ref<Material> material, const Overrides& overrides) {
    const auto original = Of(material);
    if (!original) return nullptr;
    auto variant = std::make_shared<MaterialOnCard>(*ShaderOf(*material));
    variant->overrides = overrides;
    variant->original = original;
    original->variants.push_back(variant.get());
    variant->SendAll(*material);
    return variant;
}

MaterialOnCard::MaterialOnCard(filament::Material& shader) : instance(shader.createInstance()) {
    all.insert(this);
    SendSurroundings();
    SendShadows();
    SendLamps();
    SendMirror();
}

MaterialOnCard::~MaterialOnCard() {
    if (original) std::erase(original->variants, this);
    all.erase(this);
    Card::Engine().destroy(instance);
}

void MaterialOnCard::SendAll(const Material& material) {
    for (const Material::Property& property : material.Properties())
        Send(property);
}

void MaterialOnCard::Send(const Material::Property& property) {
    const auto own = overrides.find(property.name);
    const float4 value = own == overrides.end() ? property.value : own->second;
    const std::string parameter = ParameterFor(property.name);
    switch (property.kind) {
    case Kind::Number: instance->setParameter(parameter.c_str(), value.x); break;
    case Kind::Colour: instance->setParameter(parameter.c_str(), ToCard(value)); break;
    case Kind::Texture:
        SetTexture(parameter.c_str(), TextureOnCard::OnThing(property.texture));
        break;
    }
    for (MaterialOnCard* variant : variants)
        variant->Send(property);
}

void MaterialOnCard::SetOverrides(const Overrides& now, const Material& material) {
    if (overrides == now) return;
    overrides = now;
    SendAll(material);
}

void MaterialOnCard::SetTexture(const char* parameter, std::shared_ptr<TextureOnCard> texture) {
    instance->setParameter(parameter, texture->texture, SamplerFor(*texture));
    textures[parameter] = std::move(texture);
}

void MaterialOnCard::SendSurroundings() {
    // Those of the lowest tier do without some.
    const auto send = [this](const char* name, auto... value) {
        if (instance->getMaterial()->hasParameter(name)) instance->setParameter(name, value...);
    };
    const Surroundings& now = surroundings;
    send("glow", now.glow);
    send("rain", now.rain);
    send("wet", now.wet);
    send("pools", now.pools);
    send("roofs", now.roofs.data(), now.roofs.size());
    send("lamps", now.lamps.data(), now.lamps.size());
}

bool MaterialOnCard::SetSurroundings(const Surroundings& now) {
    if (surroundings == now) return false;
    const bool wasWet = surroundings.Wet();
    surroundings = now;
    for (MaterialOnCard* each : all)
        each->SendSurroundings();
    return wasWet != now.Wet();
}

void MaterialOnCard::SendShadows() {
    if (!shadows.distances || !instance->getMaterial()->hasParameter("shadows")) return;
    filament::TextureSampler sampler(filament::TextureSampler::MagFilter::LINEAR);
    sampler.setCompareMode(filament::TextureSampler::CompareMode::COMPARE_TO_TEXTURE,
        filament::TextureSampler::CompareFunc::GE);
    instance->setParameter("shadows", shadows.distances, sampler);
    instance->setParameter("shadowFromWorld", shadows.fromWorld);
}

void MaterialOnCard::SendLamps() {
    if (!lamps.light || !instance->getMaterial()->hasParameter("lampLight")) return;
    instance->setParameter("lampLight", lamps.light,
        filament::TextureSampler(filament::TextureSampler::MagFilter::LINEAR));
    instance->setParameter("lampArea", lamps.area);
}

void MaterialOnCard::SendMirror() {
    if (!instance->getMaterial()->hasParameter("mirrors")) return;  // a polished floor has its own
    using Sampler = filament::TextureSampler;
    instance->setParameter("mirror", mirror ? mirror : TextureOnCard::Of(nullptr)->texture,
        Sampler(Sampler::MinFilter::LINEAR_MIPMAP_LINEAR, Sampler::MagFilter::LINEAR));
    instance->setParameter("mirrors", mirror ? 1.0f : 0.0f);
}

void MaterialOnCard::SetMirror(filament::Texture* picture) {
    mirror = picture;
    for (MaterialOnCard* each : all)
        each->SendMirror();
}

void MaterialOnCard::SetLamps(const LampPicture& picture) {
    lamps = picture;
    for (MaterialOnCard* each : all)
        each->SendLamps();
}

void MaterialOnCard::SetShadows(const ShadowPicture& picture) {
    shadows = picture;
    for (MaterialOnCard* each : all)
        each->SendShadows();
}

void MaterialOnCard::TextureChanged(const TextureOnCard& texture) {
    for (MaterialOnCard* each : all) {
        for (auto& [parameter, used] : each->textures) {
            if (used.get() != &texture) continue;
            each->instance->setParameter(parameter.c_str(), texture.texture, SamplerFor(texture));
        }
    }
}
