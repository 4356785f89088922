#pragma once

#include "engine/drawing/Material.h"
#include "engine/drawing/card/TextureOnCard.h"

#include <filament/MaterialInstance.h>

#include <array>
#include <map>

// What lamps and rain do to all materials at once.
struct Surroundings {
    float glow = 0;
    float rain = 0, wet = 0, pools = 0;
    // As in ground.mat: west, south, east and north of roofs; places of lamps, with a 1 behind
    // each.
    std::array<filament::math::float4, 24> roofs{};
    std::array<filament::math::float4, 16> lamps{};
    bool Wet() const { return rain > 0 || wet > 0 || pools > 0; }
    bool operator==(const Surroundings&) const = default;
};

// The picture of the sun's shadows, and where a place of the world lies in it.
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
    // The card's copy of a material, made when first asked for; none if it cannot be drawn.
    static std::shared_ptr<MaterialOnCard> Of(
        Ref<Material> material, const Overrides& overrides = {});
    // One for a single user, which follows the copy in all that is not overridden.
    static std::shared_ptr<MaterialOnCard> VariantOf(
        Ref<Material> material, const Overrides& overrides = {});

    explicit MaterialOnCard(filament::Material& shader);
    ~MaterialOnCard();
    MaterialOnCard(const MaterialOnCard&) = delete;

    void Send(const Material::Property& property);
    // Other values for a variant, but some; it shows the same material.
    void SetOverrides(const Overrides& now, const Material& material);
    bool IsVariant() const { return original != nullptr; }
    void SetTexture(const char* parameter, std::shared_ptr<TextureOnCard> texture);

    // Answers whether it has become wet or dry: then the ground is another one.
    static bool SetSurroundings(const Surroundings& surroundings);
    static void SetShadows(const ShadowPicture& picture);
    static void SetLamps(const LampPicture& picture);
    static void SetMirror(filament::Texture* picture);  // of what wet ground mirrors; or none
    static void TextureChanged(const TextureOnCard& texture);

    filament::MaterialInstance* instance;

private:
    static filament::Material* ShaderOf(const Material& material);
    void SendAll(const Material& material);
    void SendSurroundings();
    void SendShadows();
    void SendLamps();
    void SendMirror();

    // By parameter; held while in use.
    std::map<std::string, std::shared_ptr<TextureOnCard>> textures;

    Overrides overrides;
    std::shared_ptr<MaterialOnCard> original;
    std::vector<MaterialOnCard*> variants;
};
