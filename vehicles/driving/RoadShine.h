#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/MeshRenderer.h"

// What head lamps show of the road ahead, laid over the ground in each frame as a sheet of light. A
// spot light shows little of it from behind the vehicle, and none where the picture is plain.
class RoadShine : public Component {
public:
    static constexpr int Order = 96;  // after the vehicle has moved

    Ref<Light> light;  // in whose place it shines
    float height = 1;  // of the lamp, where the ground below it is not solid

    void OnCreate() override;
    void OnLate(float) override;

private:
    void Lay();

    Ref<MeshRenderer> sheet;
    MeshData shape;
};
