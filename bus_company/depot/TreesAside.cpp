#include "bus_company/depot/TreesAside.h"

#include "engine/objects/World.h"

#include <algorithm>

namespace {

// Whether a way leads through the middle of a box, where a tree has most of its leaves.
bool LeadsThrough(const Bounds& box, float3 from, float3 to) {
    constexpr float Dense = 0.8f;
    float enters = 0, leaves = 1;
    for (int axis = 0; axis < 3; ++axis) {
        const float way = to[axis] - from[axis], half = Dense * box.Size()[axis] / 2,
                    middle = box.Centre()[axis] - from[axis];
        if (std::abs(way) < 1e-5f) {
            if (std::abs(middle) > half) return false;
            continue;
        }
        const float one = (middle - half) / way, other = (middle + half) / way;
        enters = std::max(enters, std::min(one, other));
        leaves = std::min(leaves, std::max(one, other));
    }
    return enters < leaves;
}

}  // namespace

void TreesAside::ClearView(float3 from, float3 to) {
    if (trees.empty()) {
        for (MeshRenderer* each : FindAll<MeshRenderer>()) {
            const auto materials = each->Materials();
            if (!materials.empty() && materials[0] && materials[0]->Shader() == "leaf" &&
                each->Visible())
                trees.push_back(each);
        }
    }
    // A crown may also stand below that way, and hide the wheels and the ground before them.
    float3 before = Blend(to, from, 0.25f);
    before.y = 0;
    for (const Ref<MeshRenderer>& each : trees) {
        if (!each) continue;
        const Bounds box = each->WorldBox();
        each->SetVisible(!LeadsThrough(box, from, to) && !LeadsThrough(box, from, before));
    }
}

void TreesAside::Return() {
    for (const Ref<MeshRenderer>& each : trees) {
        if (each) each->SetVisible(true);
    }
    trees.clear();
}
