#pragma once

#include "driving/town/traffic/TrafficPath.h"

// The points that a car is going to pass, one after the other, also beyond the end of its lane. It
// is on its way to `point`; where its lane has no such one, to the first of the next lane.
class WayAhead {
public:
    WayAhead(float3 from, const TrafficPath& lane, int point, const TrafficPath* next);

    float3 Point() const { return lane->waypoints[at]; }
    float BendSpeed() const { return lane->BendSpeedAt(at); }
    const TrafficPath& Lane() const { return *lane; }
    float Away() const { return away; }  // metres along the way
    bool Next();                         // false where nobody knows how it goes on

private:
    void GoOn();

    const TrafficPath *lane, *next;
    int at;
    float away;
};
