#include "engine/drawing/MeshData.h"

#include <limits>

void MeshData::Append(const MeshData& other, const mat4& at) {
    const auto firstVertex = static_cast<uint32_t>(positions.size());
    const bool mirrored = glm::determinant(glm::mat3(at)) < 0;
    const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(at)));

    for (float3 place : other.positions)
        positions.push_back(float3(at * float4(place, 1)));
    for (float3 normal : other.normals)
        normals.push_back(Unit(turn * normal));
    uvs.insert(uvs.end(), other.uvs.begin(), other.uvs.end());
    colours.insert(colours.end(), other.colours.begin(), other.colours.end());
    surfaces.insert(surfaces.end(), other.surfaces.begin(), other.surfaces.end());

    bones.insert(bones.end(), other.bones.begin(), other.bones.end());
    weights.insert(weights.end(), other.weights.begin(), other.weights.end());

    for (size_t i = 0; i + 2 < other.indices.size(); i += 3) {
        const uint32_t a = firstVertex + other.indices[i], b = firstVertex + other.indices[i + 1],
                       c = firstVertex + other.indices[i + 2];
        if (mirrored)
            indices.insert(indices.end(), {a, c, b});
        else
            indices.insert(indices.end(), {a, b, c});
    }
}

Bounds BoundsOf(const MeshData& mesh) {
    if (mesh.positions.empty()) return {};
    Bounds box{mesh.positions[0], mesh.positions[0]};
    for (float3 place : mesh.positions)
        box.Include(place);
    if (mesh.Bends()) {
        // An arm may be stretched out to any side.
        constexpr float Reach = 0.6f;
        box.low -= Reach;
        box.high += Reach;
    }
    return box;
}
