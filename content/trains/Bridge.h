#pragma once

#include "content/trains/Track.h"

// Bridges for one track, between abutments. They carry the rails on timber instead of ballast.
struct Bridge {
    float middle, length;  // along the rails
    bool truss = false;    // one high span that a train drives through, else girders on a pillar
};
void AddBridge(Track& track, const Way& way, const Bridge& bridge);
