#pragma once

#include "places/light/CarWashLighting.h"

// Day and night of the test track, which lies in the same country as the depot.
class CorvaTrackLighting : public CarWashLighting {
public:
    // Its sky and air. Sun and moon stay the track's own.
    void CopyFrom(const CarWashLighting& depot);
};
