#pragma once

#include "engine/canvas/Kit.h"
#include "engine/physics/Vehicle.h"

// Speed, gear and revolutions, below the road.
class Dashboard : public Component {
public:
    static Dashboard& Add(Box& parent, Vehicle& vehicle);

    void OnFrame(float dt) override;

private:
    void Build();

    Ref<Vehicle> vehicle;
    Ref<Text> speed, gear, rpm;
    Ref<LineMesh> revolutions;
    float shownRpm = 0, drawnRpm = -1;
};
