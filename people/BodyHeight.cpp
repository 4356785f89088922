#include "people/BodyHeight.h"

#include "engine/drawing/MeshRenderer.h"

float MeasureHeight(const Object* model) {
    if (!model) return 0;
    float lowest = INFINITY, highest = -INFINITY;
    for (const MeshRenderer* part : model->AllBelow<MeshRenderer>(Find::All)) {
        const Ref<Mesh> mesh = part->GetMesh();
        if (!mesh || !mesh->Data().Bends()) continue;
        // Its box has room for all that it may do.
        for (const float3& place : mesh->Data().positions) {
            lowest = std::min(lowest, place.y);
            highest = std::max(highest, place.y);
        }
    }
    return std::max(highest - lowest, 0.0f);
}
