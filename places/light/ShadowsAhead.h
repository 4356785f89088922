#pragma once

#include "engine/drawing/Light.h"

// The shadows of sun and moon are sharp only where they need not reach far: around whoever looks,
// and mostly ahead of him.
class ShadowsAhead : public Component {
public:
    static constexpr int Order = 200;  // after the camera

    std::vector<Ref<Light>> lights;
    float ahead = 55, length = 90, width = 50;  // metres: how far their middle is, and to its edges

    void OnLate(float) override;

private:
    float3 shadowsAt{1e6f};
};
