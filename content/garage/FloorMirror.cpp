#include "content/garage/FloorMirror.h"

#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Quality.h"

#include <algorithm>

namespace {

// One does not look through the windows of a reflection. So its glass is solid, and what lies
// behind it is left out, as is all that would shine through the floor.
bool Mirrors(const MeshRenderer& renderer) {
    return std::ranges::none_of(renderer.Materials(), [](const Ref<Material>& material) {
        constexpr std::string_view Shining[] = {"additive", "blob", "letters", "unlit"};
        return material &&
               (material->Name() == "Interior" || std::ranges::count(Shining, material->Shader()));
    });
}

std::vector<Ref<Material>> ImagesOf(std::span<const Ref<Material>> materials) {
    std::vector<Ref<Material>> images(materials.begin(), materials.end());
    for (Ref<Material>& each : images) {
        if (each && each->Shader() == "glass") each = Material::Shared("solid", "Mirrored glass");
    }
    return images;
}

std::vector<Ref<MeshRenderer>> RenderersOf(const Object& object) {
    if (const auto* levels = object.Below<DetailLevels>()) return levels->levels.front().renderers;
    std::vector<Ref<MeshRenderer>> found;
    for (MeshRenderer* each : object.AllBelow<MeshRenderer>(Find::All))
        found.push_back(each);
    return found;
}

}  // namespace

void FloorMirror::Clear() {
    pairs.clear();
    if (below) below->Destroy();
    below = nullptr;
    shown = nullptr;
}

void FloorMirror::Build() {
    Clear();
    shown = mirrored;
    if (!shown) return;
    below = Owner().Add("Mirrored");
    below->SetLocalScale({1, -1, 1});
    for (const Ref<MeshRenderer>& original : RenderersOf(*shown)) {
        if (!original || !Mirrors(*original)) continue;
        auto& image = below->Add(original->Owner().name)
                          .Add<MeshRenderer>(original->GetMesh(), std::vector<Ref<Material>>{});
        image.SetShadows(false, false);  // it lies in the shadow of what it mirrors
        pairs.push_back({original, &image});
    }
}

void FloorMirror::OnDisable() {
    Clear();
    if (surroundings) surroundings->SetActive(false);
}

void FloorMirror::OnLate(float) {
    // The machine was too slow for it while one looked: no light comes through the floor any more.
    if (Quality::Now().plain) return SetEnabled(false);
    if (!(shown == mirrored)) Build();
    for (const Pair& pair : pairs) {
        if (!pair.original) continue;
        // A livery, a part or a door may change while one looks.
        if (std::vector<Ref<Material>> now = ImagesOf(pair.original->Materials());
            !std::ranges::equal(now, pair.image->Materials()))
            pair.image->SetMaterials(std::move(now));
        const Object& from = pair.original->Owner();
        Object& to = pair.image->Owner();
        to.SetActive(from.ActiveInScene());
        const float3 place = Owner().ToLocal(from.Position());
        const quat turn = glm::inverse(Owner().Rotation()) * from.Rotation();
        if (place != to.LocalPosition()) to.SetLocalPosition(place);
        if (turn != to.LocalRotation()) to.SetLocalRotation(turn);
    }
}
