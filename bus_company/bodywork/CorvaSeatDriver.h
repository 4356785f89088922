#pragma once

#include "engine/objects/Object.h"

// Whoever sits at the front of a bus.
struct CorvaSeatDriver {
    // From the middle of the steering wheel to the driver's hips, in metres.
    static constexpr float Back = 0.55f, Down = 0.30f;

    // A driver for that bus, both hands on the wheel, switched off at first. None for a bus without
    // a wheel.
    static Object* Attach(Object& bus);
    // The driver's seat, in the space of the bus.
    static float3 Seat(const Object& bus, const Object& steer);
};
