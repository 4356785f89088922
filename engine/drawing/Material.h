#pragma once

#include "engine/base/Colour.h"
#include "engine/drawing/Texture.h"

#include <map>

// Values in place of those of a material, by property.
using Overrides = std::map<std::string, float4, std::less<>>;

struct MaterialOptions {
    std::string name;
    int drawOrder = 2000;  // among see-through things, later ones cover earlier ones
};

// A surface. Shared ones change every user at once; a renderer's own copy is made when first asked
// for; a renderer's overrides touch neither.
//
//   Ref<Material> paint = Material::Make("paint", {.name = "Livery 03"});
//   paint->Set("_BaseMap", livery);
class Material : public Target {
public:
    using Options = MaterialOptions;

    // `shader` is one of the compiled materials in materials/: "solid", "cloth", "paint", "ground",
    // "polished", "leaf", "glass", "sign", "blob", "unlit", "additive", "letters", "particle". None
    // if there is no such one.
    static Ref<Material> Make(std::string_view shader, Options options = {});
    static Asset Grain();  // the picture that comes with "ground", for a scene's table
    static Ref<Material> Named(std::string_view name);
    // One for all who ask by that name, made for the first of them.
    static Ref<Material> Shared(
        std::string_view shader, std::string_view name, int drawOrder = Options().drawOrder);
    Ref<Material> Copy() const { return Copy(Name()); }  // same name, textures and numbers
    Ref<Material> Copy(std::string newName) const;
    void Destroy();

    const std::string& Name() const { return options.name; }
    std::string_view Shader() const { return shader; }
    int DrawOrder() const { return options.drawOrder; }

    // Each property only where the material has it. "_BaseMap" and "_MainTex" are one texture,
    // "_BaseColor" and "_Color" one colour.
    static std::string_view TrueName(std::string_view property);
    bool Has(std::string_view property) const { return Find(property); }
    void Set(std::string_view property, float value);
    void Set(std::string_view property, Colour value);
    void Set(std::string_view property, Ref<Texture> value);
    float Number(std::string_view property) const;
    Colour GetColour(std::string_view property) const;
    Ref<Texture> GetTexture(std::string_view property) const;

    // The part of its pictures that the surface shows, as shares of them. They repeat beyond 1.
    void SetArea(float2 corner, float2 size = float2(1));
    bool SeeThrough() const;

    struct Property {
        enum class Kind { Number, Colour, Texture };
        std::string_view name;
        Kind kind;
        float4 value{1};
        Ref<Texture> texture = nullptr;
    };
    std::span<const Property> Properties() const { return properties; }

private:
    friend class Studio;
    friend class Texture;
    friend class MeshRenderer;
    friend struct MaterialOnCard;
    Material(std::string_view shader, Options options, std::vector<Property> properties);
    static void CardCloses();
    static void ReleaseUnused();
    void LeaveCard() { onCard.reset(); }  // until it is shown again
    const Property* Find(std::string_view property) const;
    template <class Write> void Change(std::string_view property, Property::Kind kind, Write write);

    std::string_view shader;
    Options options;
    std::vector<Property> properties;
    std::shared_ptr<struct MaterialOnCard> onCard;
};
