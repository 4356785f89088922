/*
 * Adds hidden additive quads that look like a round glow. The picture is computed once and found
 * by name afterwards, as are the materials that wear it.
 */
#include "vehicles/lamps/SoftLight.h"

namespace {

Ref<Material> SoftLight(const char* name, int order) {
    // The first call for a name settles its draw order; a later one with another order still gets
    // this material.
    if (const Ref<Material> known = Material::Named(name)) return known;
    constexpr int Side = 64;
    constexpr const char* Picture = "SeinGlowTex";
    Ref<Texture> picture = Texture::Named(Picture);
    if (!picture) {
        PictureData round = PictureData::Filled(Side, Side);
        for (int y = 0; y < Side; ++y) {
            for (int x = 0; x < Side; ++x) {
                // 31.5 is the middle of pixels 0 to 63, so the outermost ones lie at -1 and 1.
                const float2 at = (float2(x, y) - 31.5f) / 31.5f;
                const float near = Clamp01(1 - glm::length(at));
                // Falls off faster than a straight line: half way out near is 0.5 and grey 49, not
                // 127.
                const auto grey = uint32_t(255 * near * near * (0.45f * near + 0.55f));
                round.At(x, y) = grey | grey << 8 | grey << 16 | 0xFFu << 24;
            }
        }
        picture = Texture::Make(std::move(round), {.name = Picture, .mipmaps = true});
    }
    const Ref<Material> material = Material::Make("additive", {.name = name, .drawOrder = order});
    material->Set("_BaseMap", picture);
    return material;
}

}  // namespace

MeshRenderer& AddSoftLight(Object& parent, const char* name, int drawOrder) {
    auto& light = parent.Add(name).Add<MeshRenderer>(UnitQuad(), SoftLight(name, drawOrder));
    light.SetShadows(false, false);
    light.SetVisible(false);
    return light;
}
