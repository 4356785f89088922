#pragma once

#include "engine/canvas/WorldText.h"

// Words on a vehicle's paint and glass.
class VehicleLettering : public Component {
public:
    struct Place {
        float3 middle{0}, outwards{0};
        float2 size{2, 0.3f};  // metres
    };
    Ref<MeshRenderer> shownWith;  // the near body; from afar nobody could read it

    void OnFrame(float) override;

protected:
    // As large as its place allows, but no higher than so many metres.
    WorldText& Add(Object& on, const char* name, const Place& place, float highest,
        std::string font = "Anton-Regular");

private:
    std::vector<Ref<Object>> all;
    bool shown = true;
};
