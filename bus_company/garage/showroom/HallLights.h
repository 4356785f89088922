#pragma once

#include "engine/drawing/Light.h"

// The lamps of the hall. They go down while somebody chooses lights for his bus, and up again.
class HallLights : public Component {
public:
    static inline bool Full = true;  // photographs are taken then

    void Dim(bool on);

    void OnFrame(float dt) override;
    void OnDestroy() override { Full = true; }

private:
    void Show() const;

    struct Lamp {
        Ref<Light> light;
        float full;
    };
    std::vector<Lamp> lamps;
    float sky = 0;  // when they are full
    float share = 1, wanted = 1;
};
