#pragma once

#include "engine/drawing/MeshRenderer.h"

// The traffic between an eye and the vehicle that it follows: one sees through it for as long as it
// is there.
class SeenThrough {
public:
    SeenThrough() = default;
    ~SeenThrough() { End(); }
    SeenThrough(const SeenThrough&) = delete;
    SeenThrough& operator=(const SeenThrough&) = delete;

    void Look(float3 eye, float3 vehicle, float dt);  // in each frame
    void End();

private:
    struct Part {
        Ref<MeshRenderer> renderer;
        std::vector<Ref<Material>> materials;  // its usual ones,
        bool castsShadow;                      // and whether it usually does
    };
    struct Other {
        Ref<Object> object;
        float shown = 1;
        std::vector<Part> parts;
    };
    static Other Begin(Object& object);
    static void Show(const Other& other);
    static void Return(const Other& other);

    std::vector<Other> others;
};
