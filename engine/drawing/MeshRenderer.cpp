#include "engine/drawing/MeshRenderer.h"

#include "engine/drawing/Quality.h"
#include "engine/drawing/card/KeptShadows.h"
#include "engine/drawing/card/RendererOnCard.h"
#include "engine/objects/World.h"

#include <algorithm>
#include <utility>

namespace {

std::vector<Ref<MeshRenderer>> changedOnes;

// The card has room for some ten thousand parts of things, and what is destroyed leaves only when
// the card gets to it. So a whole scene that changes at once is sent in portions.
constexpr size_t Portion = 500;

}  // namespace

MeshRenderer::~MeshRenderer() {
    for (Ref<Material> material : own) {
        if (material) material->Destroy();
    }
}

void MeshRenderer::OnEnable() {
    Changed();
}

void MeshRenderer::OnDisable() {
    onCard.reset();
    shadow.reset();
}

template <class T> void MeshRenderer::Change(T& field, T value) {
    if (field == value) return;
    field = std::move(value);
    Changed();
}

void MeshRenderer::Changed() {
    if (changed || !Card::Opened()) return;
    changed = true;
    changedOnes.push_back(this);
}

bool MeshRenderer::SendChanged(size_t mostWork) {
    const size_t before = Card::given;
    size_t next = 0;
    while (next < changedOnes.size() && Card::given - before < mostWork) {
        if (MeshRenderer* each = changedOnes[next++].Get()) each->Send();
        if (next % Portion == 0) Card::Engine().flushAndWait();
    }
    changedOnes.erase(changedOnes.begin(), changedOnes.begin() + next);
    return Card::given > before;
}

void MeshRenderer::Send() {
    changed = false;
    onCard.reset();
    SendShadow();
    if (!Working() || !visible || !inUse || !mesh || mesh->Data().Triangles() == 0) return;

    const size_t before = Card::given;
    onCard = std::make_shared<RendererOnCard>(*this);
    if (Card::given > before) onCard->Introduce();
}

void MeshRenderer::SendShadow() {
    const bool casts = castsShadow && Working() && visible && mesh &&
                       mesh->Data().Triangles() > 0 &&
                       (Quality::Now().plain || !mesh->Data().Bends()) &&
                       (caster == Caster::WhileInUse ? inUse : caster == Caster::Always);
    if (!casts)
        shadow.reset();
    else if (!shadow || shadow->mesh != mesh)
        shadow = std::make_shared<ShadowCaster>(*this);
}

void MeshRenderer::SendAllAgain() {
    for (MeshRenderer* each : FindAll<MeshRenderer>())
        each->Changed();
}

void MeshRenderer::SendGroundAgain() {
    for (MeshRenderer* each : FindAll<MeshRenderer>()) {
        for (Ref<Material> material : each->materials) {
            if (!material || material->Shader() != "ground") continue;
            material->LeaveCard();
            each->Changed();
        }
    }
}

void MeshRenderer::MeshChanged(const Mesh& mesh) {
    for (MeshRenderer* each : FindAll<MeshRenderer>()) {
        if (each->mesh != &mesh) continue;
        each->shadow.reset();
        each->Changed();
    }
}

void MeshRenderer::CardCloses() {
    for (MeshRenderer* each : FindAll<MeshRenderer>(Find::All)) {
        each->onCard.reset();
        each->shadow.reset();
    }
}

void MeshRenderer::SetMesh(Ref<Mesh> value) {
    Change(mesh, value);
}

void MeshRenderer::SetMaterials(std::vector<Ref<Material>> value) {
    Change(materials, std::move(value));
}

void MeshRenderer::SetMaterial(int slot, Ref<Material> value) {
    if (slot >= std::ssize(materials)) materials.resize(slot + 1);
    Change(materials[slot], value);
}

void MeshRenderer::SetVisible(bool on) {
    Change(visible, on);
}

void MeshRenderer::SetInUse(bool on) {
    Change(inUse, on);
}

void MeshRenderer::SetShadows(bool casts, bool receives) {
    Change(castsShadow, casts);
    Change(receivesShadow, receives);
}

Ref<Material> MeshRenderer::OwnMaterial(int slot) {
    if (slot >= std::ssize(materials) || !materials[slot]) return nullptr;
    if (std::ranges::find(own, materials[slot]) == own.end()) {
        own.push_back(materials[slot]->Copy());
        SetMaterial(slot, own.back());
    }
    return materials[slot];
}

void MeshRenderer::FollowBones(std::shared_ptr<const BoneMoves> moves) {
    bones = std::move(moves);
    Changed();
}

void MeshRenderer::BonesMoved() {
    if (onCard) onCard->SendBones(*bones);
}

Bounds MeshRenderer::WorldBox() const {
    const Bounds box = mesh ? mesh->Box() : Bounds{};
    return box.MovedBy(Owner().World());
}

void MeshRenderer::Override(std::string_view property, float4 value, int slot) {
    overrides[slot].insert_or_assign(std::string(Material::TrueName(property)), value);
    // Mostly one that is there gets another value, often in each frame.
    if (changed || !onCard || !onCard->SendOverrides(*this)) Changed();
}

std::optional<float4> MeshRenderer::Overridden(std::string_view property, int slot) const {
    for (int each : {slot, AllSlots}) {
        const auto written = overrides.find(each);
        if (written == overrides.end()) continue;
        const auto found = written->second.find(Material::TrueName(property));
        if (found != written->second.end()) return found->second;
    }
    return std::nullopt;
}

void MeshRenderer::ClearOverrides() {
    if (overrides.empty()) return;
    overrides.clear();
    Changed();
}

void MeshRenderer::ClearOverrides(int slot) {
    if (overrides.erase(slot)) Changed();
}

Overrides MeshRenderer::OverridesFor(int slot) const {
    Overrides all;
    for (int each : {slot, AllSlots}) {
        const auto written = overrides.find(each);
        if (written != overrides.end()) all.insert(written->second.begin(), written->second.end());
    }
    const Ref<Material> material = materials[slot];
    std::erase_if(all, [&](const auto& each) { return !material || !material->Has(each.first); });
    return all;
}
