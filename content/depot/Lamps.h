#pragma once

#include "content/grounds/Lamps.h"

// Lamp posts stand by day as well; their light goes with `nightOnly`. More of them come as the
// garage grows: `levels` are its groups.
void PlaceLamps(Object& nightOnly, std::span<const Ref<Object>> levels);

// In some halls the lamps burn by day as well, or they would be caves beside the sunny yard. Three
// hang in a row at the front and shine to the back.
struct DayLamps {
    float3 hall{0};
    float heading = 0;  // from the front to the back
    float front = 0;    // from the middle of the hall
    float apart = 0;
};
void PlaceDayLamps(Object& dayOnly, const DayLamps& lamps);
