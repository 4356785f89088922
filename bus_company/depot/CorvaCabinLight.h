#pragma once

#include "engine/drawing/MeshRenderer.h"

// The light in the cabin of a bus. It shines by night, but not while the bus stands parked.
class CorvaCabinLight : public Component {
public:
    void OnCreate() override;
    void Show(bool parked);  // in each frame

private:
    enum class Look { ByDay, Lit, Dark };
    struct Surface {
        Ref<MeshRenderer> renderer;
        int slot;
        Ref<Material> byDay;
    };
    std::vector<Surface> cabin;
    Look look = Look::ByDay;
};
