#pragma once

#include "engine/drawing/MeshRenderer.h"

// The picture of all shadows that move is stretched over whatever receives them: over a whole town
// they would turn into stripes. So only what is near the eye does.
class NearShadows : public Component {
public:
    float reach = 100;  // metres

    void OnStart() override;
    void OnFrame(float) override;

private:
    struct Receiver {
        Ref<MeshRenderer> renderer;
        Bounds box;
    };
    std::vector<Receiver> receivers;  // of the scene, as it was built
    float3 appliedAt{1e9f};
};
