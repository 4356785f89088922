#include "engine/drawing/Material.h"

#include "engine/base/Log.h"
#include "engine/drawing/Kept.h"
#include "engine/drawing/card/MaterialOnCard.h"

#include <algorithm>

namespace {

using Property = Material::Property;
using Kind = Property::Kind;

const Property Picture{"_BaseMap", Kind::Texture};
const Property Tint{"_BaseColor", Kind::Colour};
const Property Emission{"_EmissionColor", Kind::Colour, float4(0)};  // may be above 1
const Property EmissionPicture{"_EmissionMap", Kind::Texture};
const Property Area{"_Area", Kind::Colour, float4(0, 0, 1, 1)};  // corner and size

const Property GlowShare{"_GlowShare", Kind::Number, float4(1)};  // of what its vertices glow

Property Smooth(float least) {
    return {"_Smoothness", Kind::Number, float4(least)};
}

// What covers a car that can be washed, in a box around it.
const std::vector<Property> Washable{
    Tint,
    {"_StateTex", Kind::Texture},
    {"_DirtTex", Kind::Texture},
    {"_DirtColor", Kind::Colour},
    {"_BoundsMin", Kind::Colour},
    {"_BoundsSize", Kind::Colour},
    {"_Axles", Kind::Colour},
    {"_ShineTime", Kind::Number, float4(0)},
    {"_Flow", Kind::Number, float4(0)},
};

// What each compiled material can be given. "_BaseMap" here is baseMap in its source.
const std::map<std::string_view, std::vector<Property>> Shaders = {
    {"solid", {Tint, Emission, Smooth(0), GlowShare}},
    {"cloth", {Picture, Tint}},
    {"paint", {Picture, Tint, Smooth(0.58f)}},
    {"glass", {Tint, {"_Shine", Kind::Number, float4(1)}}},
    {"washable_paint", Washable},
    {"washable_glass", Washable},
    {"foil", {Picture}},
    {"ground", {Picture}},
    {"polished", {Picture, {"_Mirror", Kind::Number, float4(1)}}},
    {"leaf", {Picture, Tint, {"_ClearWay", Kind::Colour, float4(0)}}},
    {"sign", {Picture, {"_Lamp", Kind::Number, float4(0)}}},
    {"blob", {{"_Strength", Kind::Number, float4(0.62f)}}},
    {"textured", {Picture, Tint, Area, EmissionPicture, Emission, Smooth(1)}},
    {"unlit", {Picture, Tint, Area}},
    {"additive", {Picture, Tint}},
    {"letters", {Picture, Tint, Emission}},
    {"particle", {Picture, Tint}},
};

constexpr char GroundPicture[] = "Textures/Grain";
const TextureOptions Tiles{.wrapX = Wrap::Repeat, .wrapY = Wrap::Repeat, .mipmaps = true};

Kept<Material>& Materials() {
    static Kept<Material>& kept = *new Kept<Material>;
    return kept;
}

}  // namespace

Material::Material(std::string_view shader, Options options, std::vector<Property> properties)
    : shader(shader), options(std::move(options)), properties(std::move(properties)) {}

Ref<Material> Material::Make(std::string_view shader, Options options) {
    const auto known = Shaders.find(shader);
    if (known == Shaders.end()) {
        Log::Error("[Material] There is no material \"" + std::string(shader) + "\"");
        return nullptr;
    }
    const Ref<Material> material = Materials().Keep(
        std::unique_ptr<Material>(new Material(known->first, std::move(options), known->second)));
    if (shader == "ground" || shader == "polished" || shader == "leaf")
        material->Set("_BaseMap", Texture::Packaged(GroundPicture, Tiles));
    return material;
}

Asset Material::Grain() {
    return TextureAsset(GroundPicture, Tiles);
}

Ref<Material> Material::Named(std::string_view name) {
    return Materials().Named(name);
}

Ref<Material> Material::Shared(std::string_view shader, std::string_view name, int drawOrder) {
    const Ref<Material> known = Named(name);
    return known ? known : Make(shader, {.name = std::string(name), .drawOrder = drawOrder});
}

Ref<Material> Material::Copy(std::string newName) const {
    return Materials().Keep(std::unique_ptr<Material>(
        new Material(shader, {std::move(newName), options.drawOrder}, properties)));
}

void Material::Destroy() {
    Materials().Destroy(*this);
}

void Material::CardCloses() {
    for (const auto& material : Materials())
        material->onCard.reset();
}

void Material::ReleaseUnused() {
    for (const auto& material : Materials()) {
        if (material->onCard.use_count() == 1) material->onCard.reset();
    }
}

std::string_view Material::TrueName(std::string_view property) {
    if (property == "_MainTex") return "_BaseMap";
    if (property == "_Color") return "_BaseColor";
    return property;
}

const Property* Material::Find(std::string_view property) const {
    property = TrueName(property);
    for (const Property& each : properties) {
        if (each.name == property) return &each;
    }
    return nullptr;
}

template <class Write> void Material::Change(std::string_view property, Kind kind, Write write) {
    auto* found = const_cast<Property*>(Find(property));
    if (!found || found->kind != kind) return;
    write(*found);
    if (onCard) onCard->Send(*found);
}

void Material::Set(std::string_view property, float value) {
    Change(property, Kind::Number, [&](Property& found) { found.value = float4(value); });
}

void Material::Set(std::string_view property, Colour value) {
    Change(property, Kind::Colour, [&](Property& found) {
        found.value = {value.r, value.g, value.b, value.a};
    });
}

void Material::Set(std::string_view property, Ref<Texture> value) {
    Change(property, Kind::Texture, [&](Property& found) { found.texture = value; });
}

float Material::Number(std::string_view property) const {
    const Property* found = Find(property);
    return found ? found->value.x : 0;
}

Colour Material::GetColour(std::string_view property) const {
    const Property* found = Find(property);
    if (!found) return {};
    const float4& value = found->value;
    return {value.r, value.g, value.b, value.a};
}

Ref<Texture> Material::GetTexture(std::string_view property) const {
    const Property* found = Find(property);
    return found ? found->texture : nullptr;
}

void Material::SetArea(float2 corner, float2 size) {
    Change("_Area", Kind::Colour, [&](Property& found) { found.value = {corner, size}; });
}

bool Material::SeeThrough() const {
    constexpr std::string_view Solid[] = {"solid", "cloth", "paint", "ground", "leaf", "sign", "textured",
        "polished", "washable_paint", "washable_glass"};
    return std::ranges::find(Solid, shader) == std::end(Solid);
}
