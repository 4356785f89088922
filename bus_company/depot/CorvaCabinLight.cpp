#include "bus_company/depot/CorvaCabinLight.h"

#include "places/light/CarWashLighting.h"

namespace {

// What stands in the cabin, and what of it shows through the windows from afar.
constexpr std::string_view Inside = "Interior";

// The same surface, shining more or less by itself. All buses share these copies.
Ref<Material> Shining(const Ref<Material>& source, const char* mark, float share) {
    const std::string name = source->Name() + mark;
    Ref<Material> copy = Material::Named(name);
    if (copy) return copy;
    copy = source->Copy(name);
    copy->Set("_GlowShare", share);
    return copy;
}

}  // namespace

void CorvaCabinLight::OnCreate() {
    for (MeshRenderer* each : Owner().AllBelow<MeshRenderer>(Find::All)) {
        for (int slot = 0; slot < std::ssize(each->Materials()); slot++) {
            const Ref<Material> material = each->Materials()[slot];
            if (material && material->Name() == Inside) cabin.push_back({each, slot, material});
        }
    }
}

void CorvaCabinLight::Show(bool parked) {
    const Look now = !CarWashLighting::Night ? Look::ByDay : parked ? Look::Dark : Look::Lit;
    if (std::exchange(look, now) == now) return;
    for (const auto& [renderer, slot, byDay] : cabin) {
        if (!renderer) continue;
        renderer->SetMaterial(slot, now == Look::ByDay ? byDay
                                    : now == Look::Lit ? Shining(byDay, "_CabinOn", 2.2f)
                                                       : Shining(byDay, "_CabinOff", 0.04f));
    }
}
