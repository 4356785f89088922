#include "vehicles/driving/SeenThrough.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

#include <algorithm>

namespace {

// One still sees that somebody is there, and who backs up sees whom he would hit.
constexpr float Between = 0.2f, Below = 0.07f;
constexpr float PerSecond = 2.5f;

// Takes the colours of what is solid.
Ref<Material> Thin() {
    const Ref<Material> thin = Material::Shared("glass", "Seen through", 3000);
    thin->Set("_Shine", 0.0f);
    return thin;
}

// Whoever drives on the first so many metres of the way there, with what he pulls.
std::vector<Object*> OnWay(float3 eye, float3 vehicle, float length) {
    constexpr float Wide = 1.6f;
    const float3 way = vehicle - eye, level = Unit({way.x, 0, way.z});
    const float low = std::min(eye.y, vehicle.y) - 1, high = std::max(eye.y, vehicle.y);
    const float3 centre = eye + level * (length / 2);
    std::vector<Object*> found;
    for (const Collider* each : Physics::Overlaps(
             Physics::Cuboid{{centre.x, (low + high) / 2, centre.z}, {Wide, high - low, length},
                 LookAlong(level)},
             {.layers = MaskOf(Layers::Traffic), .triggers = false})) {
        Object* whole = &each->Whole();
        if (!std::ranges::count(found, whole)) found.push_back(whole);
    }
    return found;
}

}  // namespace

void SeenThrough::Look(float3 eye, float3 vehicle, float dt) {
    constexpr float Close = 3;  // the roof of who stands there would fill the picture
    const auto between = OnWay(eye, vehicle, std::hypot(vehicle.x - eye.x, vehicle.z - eye.z)),
               close = OnWay(eye, vehicle, Close);
    for (Object* each : between) {
        if (!std::ranges::count(others, each, [](const Other& other) { return other.object.Get(); }))
            others.push_back(Begin(*each));
    }
    std::erase_if(others, [&](Other& other) {
        const bool there = other.object && other.object->ActiveInScene();
        const auto isAmong = [&](const std::vector<Object*>& some) {
            return std::ranges::count(some, other.object.Get()) > 0;
        };
        const float wanted = isAmong(close) ? Below : isAmong(between) ? Between : 1;
        other.shown = there ? MoveTowards(other.shown, wanted, PerSecond * dt) : 1;
        if (other.shown < 1) return Show(other), false;
        return Return(other), true;
    });
}

void SeenThrough::End() {
    for (const Other& other : others)
        Return(other);
    others.clear();
}

SeenThrough::Other SeenThrough::Begin(Object& object) {
    Other other{object};
    for (MeshRenderer* each : object.AllBelow<MeshRenderer>(Find::All)) {
        const auto usual = each->Materials();
        other.parts.push_back({each, {usual.begin(), usual.end()}, each->CastsShadow()});
    }
    return other;
}

// Lamps and lettering have no thin material: they are left out.
void SeenThrough::Show(const Other& other) {
    const Ref<Material> thin = Thin();
    for (const Part& part : other.parts) {
        if (!part.renderer) continue;
        // Hardly there, it no longer darkens the road before the vehicle either.
        part.renderer->SetShadows(
            part.castsShadow && other.shown > 0.6f, part.renderer->ReceivesShadow());
        for (int slot = 0; slot < std::ssize(part.materials); ++slot) {
            const Ref<Material> usual = part.materials[slot];
            part.renderer->SetMaterial(
                slot, usual && usual->Shader() == "solid" ? thin : Ref<Material>());
            part.renderer->Override("_BaseColor", {1, 1, 1, other.shown}, slot);
        }
    }
}

void SeenThrough::Return(const Other& other) {
    for (const Part& part : other.parts) {
        if (!part.renderer) continue;
        for (int slot = 0; slot < std::ssize(part.materials); ++slot)
            part.renderer->ClearOverrides(slot);
        part.renderer->SetShadows(part.castsShadow, part.renderer->ReceivesShadow());
        part.renderer->SetMaterials(part.materials);
    }
}
