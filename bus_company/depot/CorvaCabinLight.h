#pragma once

#include "engine/drawing/MeshRenderer.h"

// The light in the cabin of a bus. It shines by night, but not while the bus stands parked.
class CorvaCabinLight : public Component {
public:
    void OnCreate() override;
    void Show(bool parked);  // in each frame

private:
    struct Surface {
        Ref<MeshRenderer> renderer;
        int slot;
        Ref<Material> lit;
    };
    std::vector<Surface> cabin;
    bool dark = false;
};
