#pragma once

#include "engine/drawing/MeshRenderer.h"

// Shows what stands on a polished floor a second time, upside down below it; the material
// "polished" lets it shine through. Belongs on an object at the floor's height.
class FloorMirror : public Component {
public:
    Ref<Object> mirrored;      // may change at any time, or go
    Ref<Object> surroundings;  // what the floor shows besides: upside down already

    void OnLate(float) override;
    void OnDisable() override;

private:
    struct Pair {
        Ref<MeshRenderer> original, image;
    };
    void Build();
    void Clear();

    Ref<Object> shown;
    Ref<Object> below;
    std::vector<Pair> pairs;
};
