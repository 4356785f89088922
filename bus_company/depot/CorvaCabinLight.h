#pragma once

#include "engine/drawing/MeshRenderer.h"

// The light in the cabin of a bus. It shines by night, but not while the bus stands parked. A body
// without a ceiling gets strips of light where its CorvaCabinSet has them.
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
    void AddStrips();

    std::vector<Surface> cabin;
    Ref<MeshRenderer> strips;
    Look look = Look::ByDay;
};
