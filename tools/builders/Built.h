#pragma once

#include "engine/drawing/MeshRenderer.h"

// What the builders leave in a scene: folders, and in them things that are seen and driven on.

Object& FolderOf(Object& parent, const std::string& name);  // made where it is missing
void ClearFolder(Object& folder);  // at once, with the meshes that were made for it

// The mesh needs places, UVs and triangles only.
MeshRenderer& GiveMesh(Object& object, MeshData mesh, const Ref<Material>& material);

// Joins rows of so many corners, each with the next one. Between two of the columns may be a gap.
constexpr int NoGap = -1;
void JoinRows(MeshData& mesh, int columns, int gap = NoGap, bool turned = false);

// An upright picture along a line, to hide where the world ends. It is seen from the left of the
// line, or `turned` from its right.
struct Wall {
    float foot, height;
    float2 uvScale;  // repeats up its height, metres for one along it
    bool turned = false;
};
MeshData MakeWall(const std::vector<float3>& line, const Wall& wall);

// A picture repeats after so many metres; almost none would be a mistake.
inline float Repeat(float metres) {
    return std::max(metres, 1e-4f);
}
