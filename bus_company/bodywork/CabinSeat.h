#pragma once

#include "engine/objects/Object.h"

// Somebody on a seat in a bus, for as long as they ride along.
struct CabinSeat {
    static void Take(Object& figure, Object& bus, float3 hips);
    // They see no lamp but those of the cabin, which are no lights: so they shine a little.
    static void Light(bool night);
    // The cabin is dark for who drives himself, and so are his hands.
    static void Shine(Object& figure, bool shines);
};
