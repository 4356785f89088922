#include "bus_company/depot/CorvaCabinLight.h"

#include "bus_company/bodywork/CorvaCabinSet.h"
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

// One flat box for each strip, hanging below its line.
Ref<Mesh> StripsOf(const CorvaCabinSet& set) {
    constexpr float Width = 0.07f, Height = 0.03f;
    MeshData all{.name = "CabinLED " + set.model};
    if (const Ref<Mesh> known = Mesh::Named(all.name)) return known;
    for (const auto& [from, to] : set.strips) {
        mat4 at = glm::translate(mat4(1), (from + to) / 2.0f - float3(0, Height / 2, 0));
        at *= glm::mat4_cast(LookAlong(to - from));
        all.Append(UnitBox()->Data(), glm::scale(at, {Width, Height, glm::distance(from, to)}));
    }
    return Mesh::Make(std::move(all));
}

}  // namespace

void CorvaCabinLight::AddStrips() {
    constexpr float SameWheel = 0.5f, CeilingOverWheel = 1;
    const Object* steer = Owner().Below("Steer");
    if (!steer) return;
    Object& body = *steer->Parent();
    for (const Surface& each : cabin) {
        const Bounds box = each.renderer->WorldBox();
        if (body.ToLocal(box.Centre()).y > steer->LocalPosition().y + CeilingOverWheel) return;
    }
    const CorvaCabinSet* set = CorvaCabinSet::Of(*steer, SameWheel);
    if (!set || set->strips.empty()) return;
    const Ref<Material> light = Material::Shared("solid", "BusCabinLED");
    light->Set("_EmissionColor", Colour{2.4f, 2.3f, 2.1f, 1});
    strips = body.Add("CabinLED").Add<MeshRenderer>(StripsOf(*set), light);
    strips->SetShadows(false, false);
    strips->SetVisible(false);
}

void CorvaCabinLight::OnCreate() {
    for (MeshRenderer* each : Owner().AllBelow<MeshRenderer>(Find::All)) {
        for (int slot = 0; slot < std::ssize(each->Materials()); slot++) {
            const Ref<Material> material = each->Materials()[slot];
            if (material && material->Name() == Inside) cabin.push_back({each, slot, material});
        }
    }
    AddStrips();
}

void CorvaCabinLight::Show(bool parked) {
    const Look now = !CarWashLighting::Night ? Look::ByDay : parked ? Look::Dark : Look::Lit;
    if (std::exchange(look, now) == now) return;
    if (strips) strips->SetVisible(now == Look::Lit);
    for (const auto& [renderer, slot, byDay] : cabin) {
        if (!renderer) continue;
        renderer->SetMaterial(slot, now == Look::ByDay ? byDay
                                    : now == Look::Lit ? Shining(byDay, "_CabinOn", 2.2f)
                                                       : Shining(byDay, "_CabinOff", 0.04f));
    }
}
