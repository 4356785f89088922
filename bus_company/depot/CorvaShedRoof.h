#pragma once

#include "engine/drawing/MeshRenderer.h"

// The roof over the main rows: whoever looks down on it looks through it.
class CorvaShedRoof : public Component {
public:
    Ref<Material> roof, roofFade;  // each with its see-through twin
    Ref<Material> sky, skyFade;
    float zS = -3.6f, zN = 35.4f, zR = 15.9f;  // eaves and ridge
    float eave = 6.5f, ridge = 11;             // their heights

    float RoofY(float3 place) const;

    void OnCreate() override;
    void OnFrame(float dt) override;

private:
    void Swap(const Ref<Material>& from, const Ref<Material>& to);

    std::vector<Ref<MeshRenderer>> rs;
    Bounds box;
    bool faded = false;
    float t = 0;  // seconds to the next look
};
