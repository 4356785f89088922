#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"

class DriveCamera;

// The mirrors of a vehicle, for whoever sits at its wheel: its parts "Spion_L" and "Spion_R" show
// what is behind, if the preference "mirror" says so.
class RearMirrors : public Component {
public:
    Ref<DriveCamera> eye;

    void OnCreate() override;
    void OnLate(float) override;

private:
    struct Mirror {
        Ref<MeshRenderer> glass;
        Ref<Camera> camera;
    };
    std::vector<Mirror> mirrors;
};
