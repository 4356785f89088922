#include "bus_company/depot/CorvaCabinLight.h"

#include "places/light/CarWashLighting.h"

namespace {

// What stands in the cabin shines by itself; so does what shows through the windows from afar.
constexpr std::string_view Lit = "Interior", Unlit = "Interior_CabinOff";

// One for all buses.
Ref<Material> InTheDark(const Ref<Material>& lit) {
    Ref<Material> dark = Material::Named(Unlit);
    if (dark) return dark;
    dark = lit->Copy(std::string(Unlit));
    dark->Set("_GlowShare", 0.04f);
    return dark;
}

}  // namespace

void CorvaCabinLight::OnCreate() {
    for (MeshRenderer* each : Owner().AllBelow<MeshRenderer>(Find::All)) {
        for (int slot = 0; slot < std::ssize(each->Materials()); slot++) {
            const Ref<Material> material = each->Materials()[slot];
            if (material && material->Name() == Lit) cabin.push_back({each, slot, material});
        }
    }
}

void CorvaCabinLight::Show(bool parked) {
    if (std::exchange(dark, parked && CarWashLighting::Night) == dark) return;
    for (const Surface& each : cabin) {
        if (each.renderer)
            each.renderer->SetMaterial(each.slot, dark ? InTheDark(each.lit) : each.lit);
    }
}
