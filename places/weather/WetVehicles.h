#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "places/weather/Roofs.h"

// Rain makes the paint of vehicles glossy and a little darker. They are soaked within seconds, dry
// within a minute, and stay dry under a roof.
class WetVehicles {
public:
    // `water` says how wet they get in the open.
    void Step(std::span<Object* const> vehicles, const Roofs& roofs, float water, float3 eye);

private:
    struct Paint {
        Ref<MeshRenderer> renderer;
        int slot;
        Ref<Material> dry;
    };
    using Look = std::vector<int>;  // ids of all that it wears
    struct Vehicle {
        Ref<Object> object;
        float wet = 0, shown = 0;
        float waited = 0;          // seconds since it was last looked at
        std::vector<Paint> paint;  // while it is wet
        Look look;                 // when its paint was found
    };

    static Look LookOf(const Object& vehicle);
    static std::vector<Paint> PaintOf(const Object& vehicle);
    static void Show(Vehicle& vehicle);
    std::vector<Vehicle> all;
};
