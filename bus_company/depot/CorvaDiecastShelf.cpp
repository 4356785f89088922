#include "bus_company/depot/CorvaDiecastShelf.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"

#include <algorithm>

namespace {

// A bus has bodies for several distances. The one for the middle of the yard has as much to see as
// a miniature at arm's length, and its wheels and cabin with it.
bool OnMiniature(std::string_view part) {
    constexpr std::string_view Kept[] = {
        "Body_Middle", "Pintu_Depan", "HeadLamp", "RearLamp", "TurnSignalLeft", "TurnSignalRight"};
    return std::ranges::count(Kept, part) > 0;
}

// It neither drives, shines nor sounds.
void MakeToy(Object& bus) {
    for (MeshRenderer* part : bus.AllBelow<MeshRenderer>(Find::All)) {
        if (!OnMiniature(part->Owner().name)) {
            part->Owner().Destroy();
            continue;
        }
        part->SetShadows(false, true);
        for (int slot = 0; slot < std::ssize(part->Materials()); ++slot) {
            const Ref<Material> material = part->Materials()[slot];
            if (material && material->Shader() == "glass")
                part->SetMaterial(slot, Material::Shared("solid", "Diecast_DarkGlass"));
        }
    }
    for (Component* each : bus.AllBelow<Component>(Find::All)) {
        if (!dynamic_cast<MeshRenderer*>(each)) each->Owner().Remove(*each);
    }
}

Bounds BoxOf(const Object& bus) {
    std::optional<Bounds> all;
    for (const MeshRenderer* part : bus.AllBelow<MeshRenderer>()) {
        const Bounds box = part->GetMesh()->Box().MovedBy(
            glm::inverse(bus.World()) * part->Owner().World());
        if (!all) all = box;
        all->Include(box);
    }
    return all.value_or(Bounds());
}

std::string NameOf(const CorvaDiecastShelf::Slot& slot) {
    return "Diecast_" + slot.model;
}

}  // namespace

void CorvaDiecastShelf::Paint(Object& bus, const CorvaSave& company, const Slot& slot) {
    CorvaLivery::Apply(bus, company, {.model = slot.model, .livery = slot.livery});
}

void CorvaDiecastShelf::Dress(const CorvaSave& company) const {
    for (const Slot& slot : slots) {
        if (Object* bus = slot.at ? slot.at->Child(NameOf(slot)) : nullptr)
            Paint(*bus, company, slot);
    }
}

// One in each frame, so that nobody notices.
void CorvaDiecastShelf::OnFrame(float) {
    if (filled == slots.size()) return SetEnabled(false);
    const Slot& next = slots[filled];
    if (next.at && !next.at->ActiveInScene()) return;
    if (!save) save = CorvaSim::Peek().value_or(CorvaSave());
    Fill(next);
    if (++filled == slots.size()) save.reset();
}

void CorvaDiecastShelf::Fill(const Slot& slot) const {
    Object* bus = slot.at ? Place("Corva/Buses/" + slot.model, {.parent = slot.at.Get()}) : nullptr;
    if (!bus) return;
    bus->name = NameOf(slot);
    MakeToy(*bus);
    Paint(*bus, *save, slot);

    const Bounds box = BoxOf(*bus);
    const float3 foot(box.Centre().x, box.low.y, box.Centre().z);
    const float scale = slot.length / std::max(box.Size().x, box.Size().z);
    bus->SetLocalScale(float3(scale));
    bus->SetLocalPosition(-foot * scale);
}
