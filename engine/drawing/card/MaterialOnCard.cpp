#include "engine/drawing/card/MaterialOnCard.h"

#include <filament/Material.h>

#include <set>

namespace {

using Kind = Material::Property::Kind;

Weather weather;
std::set<MaterialOnCard*> all;

// "_BaseMap" is baseMap in the material's source.
std::string ParameterFor(std::string_view property) {
    std::string name(property.substr(1));
    name[0] = static_cast<char>(name[0] - 'A' + 'a');
    return name;
}

}  // namespace

std::shared_ptr<MaterialOnCard> MaterialOnCard::Of(Ref<Material> material) {
    if (!material) return nullptr;
    if (!material->onCard) material->onCard = Of(material, {});
    return material->onCard;
}

std::shared_ptr<MaterialOnCard> MaterialOnCard::Of(
    Ref<Material> material, const Overrides& overrides) {
    filament::Material* shader = material ? Card::Shader(material->Shader()) : nullptr;
    if (!shader) return nullptr;

    auto made = std::make_shared<MaterialOnCard>(*shader);
    for (Material::Property property : material->Properties()) {
        const auto own = overrides.find(property.name);
        if (own != overrides.end()) property.value = own->second;
        made->Send(property);
    }
    return made;
}

MaterialOnCard::MaterialOnCard(filament::Material& shader) : instance(shader.createInstance()) {
    all.insert(this);
    SendWeather();
}

MaterialOnCard::~MaterialOnCard() {
    all.erase(this);
    Card::Engine().destroy(instance);
}

void MaterialOnCard::Send(const Material::Property& property) {
    const std::string parameter = ParameterFor(property.name);
    switch (property.kind) {
    case Kind::Number: instance->setParameter(parameter.c_str(), property.value.x); break;
    case Kind::Colour: instance->setParameter(parameter.c_str(), ToCard(property.value)); break;
    case Kind::Texture: SetTexture(parameter.c_str(), TextureOnCard::Of(property.texture)); break;
    }
}

void MaterialOnCard::SetTexture(const char* parameter, std::shared_ptr<TextureOnCard> texture) {
    instance->setParameter(parameter, texture->texture, texture->sampler);
    textures[parameter] = std::move(texture);
}

void MaterialOnCard::SendWeather() {
    const filament::Material* shader = instance->getMaterial();
    if (shader->hasParameter("glow")) instance->setParameter("glow", weather.glow);
    if (shader->hasParameter("wet")) instance->setParameter("wet", weather.wet);
}

void MaterialOnCard::SetWeather(const Weather& newWeather) {
    if (weather == newWeather) return;
    weather = newWeather;
    for (MaterialOnCard* each : all)
        each->SendWeather();
}

void MaterialOnCard::TextureChanged(const TextureOnCard& texture) {
    for (MaterialOnCard* each : all) {
        for (auto& [parameter, used] : each->textures) {
            if (used.get() != &texture) continue;
            each->instance->setParameter(parameter.c_str(), texture.texture, texture.sampler);
        }
    }
}
