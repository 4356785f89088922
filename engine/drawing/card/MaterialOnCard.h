#pragma once

#include "engine/drawing/Material.h"
#include "engine/drawing/card/TextureOnCard.h"

#include <filament/MaterialInstance.h>

#include <map>

using Overrides = std::map<std::string, float4, std::less<>>;

// What lamps and rain do to all materials at once.
struct Weather {
    float glow = 0;
    float wet = 0;
    bool operator==(const Weather&) const = default;
};

struct MaterialOnCard {
    // The card's copy of a material, made when first asked for; none if it cannot be drawn. With
    // overrides it is a variant of that copy, which follows all its other values.
    static std::shared_ptr<MaterialOnCard> Of(
        Ref<Material> material, const Overrides& overrides = {});

    explicit MaterialOnCard(filament::Material& shader);
    ~MaterialOnCard();
    MaterialOnCard(const MaterialOnCard&) = delete;

    void Send(const Material::Property& property);
    void SetTexture(const char* parameter, std::shared_ptr<TextureOnCard> texture);

    static void SetWeather(const Weather& weather);
    static void TextureChanged(const TextureOnCard& texture);

    filament::MaterialInstance* instance;

private:
    void SendAll(const Material& material);
    void SendWeather();

    // By parameter; held while in use.
    std::map<std::string, std::shared_ptr<TextureOnCard>> textures;

    Overrides overrides;
    std::shared_ptr<MaterialOnCard> original;
    std::vector<MaterialOnCard*> variants;
};
