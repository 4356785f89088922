#pragma once

#include "engine/drawing/Listed.h"
#include "engine/drawing/MeshData.h"
#include "engine/drawing/Texture.h"

struct CameraSettings {
    float fieldOfView = 40;  // vertical, in degrees
    float nearest = 0.3f, farthest = 1500;
    float2 shift{0};  // of the middle of the picture, towards its right and upper edge at 1
    int order = 0;  // later ones draw over earlier ones
    uint32_t layers = ~0u;

    // Each only as far as the chosen quality has it.
    bool effects = true;  // bloom, soft shade and what volumes do
    bool shadows = true;
    bool smoothEdges = true;

    Ref<Texture> target;  // is drawn into this, not onto the screen
};

// The eye. Looks along its object's forward axis.
class Camera : public Listed<Camera>, public CameraSettings {
public:
    CameraSettings& Settings() { return *this; }  // all at once, to copy them

    static Camera* Main();  // the first active one tagged "MainCamera"; may be none

    struct Ray {
        float3 from, along;
    };
    Ray Through(float2 screenPoint) const;     // pixels from the lower left
    float3 ToScreen(float3 worldPoint) const;  // z is the distance ahead
    bool Sees(const Bounds& box) const;
};
