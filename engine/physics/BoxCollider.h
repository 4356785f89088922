#pragma once

#include "engine/physics/Collider.h"

// The box that an object fills, in its own space.
class BoxCollider : public Collider {
public:
    float3 centre{0};
    float3 size{1};

    std::unique_ptr<btCollisionShape> MakeShape() const override;
    float3 Centre() const override { return centre; }
    Bounds Local() const override { return {centre - size / 2.0f, centre + size / 2.0f}; }
};
