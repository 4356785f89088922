#pragma once

#include "engine/base/Bounds.h"

#include <cstdint>
#include <string>
#include <vector>

// The shape of a thing as plain lists, made by code on any thread. Clockwise triangles face the
// viewer.
struct MeshData {
    std::string name;
    std::vector<float3> positions;
    std::vector<float3> normals;
    std::vector<float2> uvs;
    std::vector<uint32_t> colours;   // red in the lowest byte; the highest holds the baked shade
    std::vector<uint32_t> surfaces;  // roughness, metal, glow, alpha, from the lowest byte up
    std::vector<uint32_t> indices;

    // Only of a shape that bends: up to four bones for each vertex, and their shares of 255, both
    // from the lowest byte up.
    std::vector<uint32_t> bones, weights;

    std::vector<uint32_t>
        parts;  // where each further part of the indices begins; one material a part

    bool Bends() const { return !bones.empty(); }
    size_t Triangles() const { return indices.size() / 3; }
    void Append(const MeshData& other, const mat4& at = mat4(1));
};

Bounds BoundsOf(const MeshData& mesh);
