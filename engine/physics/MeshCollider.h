#pragma once

#include "engine/physics/Collider.h"

class btTriangleIndexVertexArray;

// Ground, walls and whatever else never moves by itself: triangles, three indices each.
class MeshCollider : public Collider {
public:
    MeshCollider(std::vector<float3> positions, std::vector<uint32_t> indices);
    ~MeshCollider() override;

    std::unique_ptr<btCollisionShape> MakeShape() const override;
    Bounds Local() const override { return bounds; }

private:
    const std::vector<float3> positions;
    const std::vector<uint32_t> indices;
    Bounds bounds;
    std::unique_ptr<btTriangleIndexVertexArray> triangles;
};
