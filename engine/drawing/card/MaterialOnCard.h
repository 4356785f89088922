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

// The picture of the sun's shadows on the lowest tier, and where a place of the world lies in it.
struct ShadowPicture {
    filament::Texture* distances = nullptr;
    filament::math::mat4f fromWorld;
};

// What the lamps throw on the ground, seen from above, for the lowest tier.
struct LampPicture {
    filament::Texture* light = nullptr;
    filament::math::float4 area{0};  // its corner in the world, and one part in its size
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
    static void SetShadows(const ShadowPicture& picture);
    static void SetLamps(const LampPicture& picture);
    static void TextureChanged(const TextureOnCard& texture);

    filament::MaterialInstance* instance;

private:
    void SendAll(const Material& material);
    void SendWeather();
    void SendShadows();
    void SendLamps();

    // By parameter; held while in use.
    std::map<std::string, std::shared_ptr<TextureOnCard>> textures;

    Overrides overrides;
    std::shared_ptr<MaterialOnCard> original;
    std::vector<MaterialOnCard*> variants;
};
