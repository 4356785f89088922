#pragma once

#include "car_wash/dirt/DirtGrid.h"

#include <array>
#include <optional>

// The ground around a car, where whoever washes it walks. Seen from above, in the car's own space:
// x to its right, y towards its nose.
struct AroundCar {
    float2 centre{0}, half{1, 2};

    explicit AroundCar(const DirtGrid& car);

    // Eight places once round the car, so many metres away from it.
    std::array<float2, 8> Stations(float ring) const;
    // Where to stand for a patch of the car: beside it, or at one of its ends.
    float2 StandSpot(float2 cell, float ring) const;

    // Where somebody who stands there puts his hand for that cell. Beyond a corner it would find
    // nothing.
    float2 OffCorner(float2 cell, float2 stand) const;

    bool SegmentHitsBox(float2 from, float2 to) const;
    // The corner to go to first, if the car is in the way.
    std::optional<float2> Detour(float2 from, float2 to) const;
    // The same place, or the next one that is so far from the car.
    float2 Clear(float2 place, float room = 0.25f) const;
};
