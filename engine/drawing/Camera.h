#pragma once

#include "engine/drawing/Listed.h"
#include "engine/drawing/MeshData.h"

// The eye. Looks along its object's forward axis.
class Camera : public Listed<Camera> {
public:
    float fieldOfView = 40;  // vertical, in degrees
    float nearest = 0.3f, farthest = 1500;
    int order = 0;  // later ones draw over earlier ones
    uint32_t layers = ~0u;

    static Camera* Main();  // the first active one tagged "MainCamera"; may be none

    struct Ray {
        float3 from, along;
    };
    Ray Through(float2 screenPoint) const;     // pixels from the lower left
    float3 ToScreen(float3 worldPoint) const;  // z is the distance ahead
    bool Sees(const Bounds& box) const;
};
