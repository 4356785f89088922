#include "engine/animation/OwnEyes.h"

namespace {

bool IsLimb(Bone bone) {
    const auto between = [bone](Bone first, Bone last) { return bone >= first && bone <= last; };
    return between(Bone::LeftArm, Bone::LeftToes) || between(Bone::RightArm, Bone::RightToes);
}

// The bone that pulls most at a vertex.
int Strongest(const MeshData& mesh, size_t vertex) {
    int strongest = 0;
    for (int byte = 8; byte < 32; byte += 8) {
        if ((mesh.weights[vertex] >> byte & 0xFF) > (mesh.weights[vertex] >> strongest & 0xFF))
            strongest = byte;
    }
    return int(mesh.bones[vertex] >> strongest & 0xFF);
}

// The same shape without head and trunk; none if nothing is left.
Ref<Mesh> LimbsOf(const Mesh& whole, const Skeleton& skeleton) {
    if (!whole.Data().Bends()) return nullptr;
    MeshData limbs = whole.Data();
    std::vector<bool> keeps(limbs.positions.size());
    for (size_t i = 0; i < keeps.size(); ++i)
        keeps[i] = IsLimb(skeleton.Joints()[size_t(Strongest(limbs, i))].bone);
    std::vector<uint32_t> indices, parts;
    size_t part = 0;
    for (size_t i = 0; i < limbs.indices.size(); i += 3) {
        for (; part < limbs.parts.size() && limbs.parts[part] == i; ++part)
            parts.push_back(uint32_t(indices.size()));
        const uint32_t* corners = &limbs.indices[i];
        if (keeps[corners[0]] && keeps[corners[1]] && keeps[corners[2]])
            indices.insert(indices.end(), corners, corners + 3);
    }
    if (indices.empty()) return nullptr;
    parts.resize(limbs.parts.size(), uint32_t(indices.size()));
    limbs.name.clear();
    limbs.indices = std::move(indices);
    limbs.parts = std::move(parts);
    return Mesh::Make(std::move(limbs));
}

}  // namespace

void OwnEyes::Open() {
    if (!bodies.empty()) return;
    for (Animator* figure : Owner().AllBelow<Animator>()) {
        if (!figure->moves) continue;
        for (MeshRenderer* each : figure->Owner().AllBelow<MeshRenderer>()) {
            const Ref<Mesh> whole = each->GetMesh();
            bodies.push_back(
                {each, whole, each->Visible(), each->CastsShadow(), each->ReceivesShadow()});
            each->SetShadows(false, each->ReceivesShadow());  // so near they would show its grain
            const Ref<Mesh> limbs = whole ? LimbsOf(*whole, *figure->moves->skeleton) : nullptr;
            if (limbs)
                each->SetMesh(limbs);
            else
                each->SetVisible(false);
        }
    }
}

void OwnEyes::Close() {
    for (const auto& [shown, whole, visible, casts, shaded] : bodies) {
        if (!shown) continue;
        if (const Ref<Mesh> limbs = shown->GetMesh(); limbs != whole) {
            shown->SetMesh(whole);
            limbs->Destroy();
        }
        shown->SetVisible(visible);
        shown->SetShadows(casts, shaded);
    }
    bodies.clear();
}
