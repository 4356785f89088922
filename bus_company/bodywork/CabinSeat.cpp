#include "bus_company/bodywork/CabinSeat.h"

#include "engine/drawing/MeshRenderer.h"
#include "people/OnSeat.h"

namespace {

Ref<Material> Skin() {
    return Material::Shared("solid", "People in cabins");
}

}  // namespace

void CabinSeat::Take(Object& figure, Object& bus, float3 hips) {
    Shine(figure, true);
    for (MeshRenderer* body : figure.AllBelow<MeshRenderer>(Find::All))
        body->SetShadows(false, false);
    if (Object* shadow = figure.Below("BlobShadow")) shadow->SetActive(false);
    figure.GetOrAdd<OnSeat>().Take(bus, hips);
}

void CabinSeat::Light(bool night) {
    const float strength = night ? 1.1f : 0.2f;
    Skin()->Set("_EmissionColor", Colour{strength, 0.92f * strength, 0.8f * strength, 1});
}

void CabinSeat::Shine(Object& figure, bool shines) {
    for (MeshRenderer* body : figure.AllBelow<MeshRenderer>(Find::All))
        body->SetMaterial(0, shines ? Skin() : Material::Shared("solid", "Solid"));
}
