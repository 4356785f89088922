#include "vehicles/lamps/CarLights.h"

#include "engine/base/Text.h"
#include "places/light/CarWashLighting.h"

namespace {

constexpr float GlowStrength = 2.2f;

bool IsLamp(const MeshRenderer& renderer) {
    const std::string name = Lower(renderer.Owner().name);
    const auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
    return has("lamp") && !has("chrome") && !has("shadow") && !has("reverse");
}

}  // namespace

void CarLights::OnCreate() {
    if (lamps.empty()) {
        for (MeshRenderer* each : Owner().AllBelow<MeshRenderer>(Find::All)) {
            if (IsLamp(*each)) lamps.push_back(each);
        }
    }
    for (const Ref<MeshRenderer>& lamp : lamps) {
        auto& materials = original.emplace_back();
        if (lamp) materials.assign(lamp->Materials().begin(), lamp->Materials().end());
    }
}

void CarLights::OnEnable() {
    nightChanges = CarWashLighting::NightChanged.Listen([this](bool night) { Set(night); });
    Set(CarWashLighting::Night);
}

void CarLights::Set(bool night) {
    for (size_t i = 0; i < original.size(); ++i) {
        if (!lamps[i]) continue;
        std::vector<Ref<Material>> materials = original[i];
        if (night) std::ranges::transform(materials, materials.begin(), Glow);
        lamps[i]->SetMaterials(std::move(materials));
    }
    if (beam) beam->SetEnabled(night);
    if (shine) shine->SetActive(night);
}

Ref<Material> CarLights::Glow(Ref<Material> source) {
    static std::map<Ref<Material>, Ref<Material>> copies;
    if (!source) return nullptr;
    Ref<Material>& copy = copies[source];
    if (copy) return copy;

    copy = source->Copy(source->Name() + "_Night");
    const Ref<Texture> picture = source->GetTexture("_BaseMap");
    copy->Set("_EmissionMap", picture);
    const Colour base = picture ? Colour{1, 1, 1, 1} : source->GetColour("_BaseColor");
    copy->Set("_EmissionColor", Colour{base.r * GlowStrength, base.g * GlowStrength,
                                    base.b * GlowStrength, base.a * GlowStrength});
    return copy;
}
