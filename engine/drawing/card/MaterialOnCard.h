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
    // The card's copy of a material, made when first asked for; none if it cannot be drawn.
    static std::shared_ptr<MaterialOnCard> Of(Ref<Material> material);
    // A copy in which some values differ.
    static std::shared_ptr<MaterialOnCard> Of(Ref<Material> material, const Overrides& overrides);

    explicit MaterialOnCard(filament::Material& shader);
    ~MaterialOnCard();
    MaterialOnCard(const MaterialOnCard&) = delete;

    void Send(const Material::Property& property);
    void SetTexture(const char* parameter, std::shared_ptr<TextureOnCard> texture);

    static void SetWeather(const Weather& weather);
    static void TextureChanged(const TextureOnCard& texture);

    filament::MaterialInstance* instance;

private:
    void SendWeather();

    std::map<std::string, std::shared_ptr<TextureOnCard>>
        textures;  // by parameter; held while in use
};
