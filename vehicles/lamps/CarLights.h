#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/MeshRenderer.h"

// The lamps of a car or bus: they glow while it is night.
class CarLights : public Component {
public:
    std::vector<Ref<MeshRenderer>> lamps;  // if nobody sets them, they are found by their names
    Ref<Light> beam;                       // may be missing
    Ref<Object> shine;                     // on the ground before it; may be missing

    void Set(bool night);

    // The same surface, lit from within. All cars share these copies.
    static Ref<Material> Glow(Ref<Material> source);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { nightChanges.reset(); }

private:
    std::vector<std::vector<Ref<Material>>> original;  // by day, for each lamp
    Subscription nightChanges;
};
