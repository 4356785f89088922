#pragma once

#include "places/light/CarWashLighting.h"

// Day and night of the test track, which lies in the same country as the depot.
class CorvaTrackLighting : public CarWashLighting {
public:
    // Its sky and air, and where its sun stands.
    void CopyFrom(const CarWashLighting& depot);
};
