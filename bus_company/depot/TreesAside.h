#pragma once

#include "engine/drawing/MeshRenderer.h"

#include <vector>

// Nobody can walk into a crown, so a tree that hides a bus from the camera steps aside.
class TreesAside {
public:
    TreesAside() = default;
    ~TreesAside() { Return(); }
    TreesAside(const TreesAside&) = delete;
    TreesAside& operator=(const TreesAside&) = delete;

    void ClearView(float3 from, float3 to);  // in each frame
    void Return();

private:
    std::vector<Ref<MeshRenderer>> trees;
};
