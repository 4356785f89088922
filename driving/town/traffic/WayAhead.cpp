#include "driving/town/traffic/WayAhead.h"

WayAhead::WayAhead(float3 from, const TrafficPath& lane, int point, const TrafficPath* next)
    : lane(&lane), next(next), at(point), away(0) {
    if (point == std::ssize(lane.waypoints)) GoOn();
    away = glm::distance(from, Point());
}

void WayAhead::GoOn() {
    lane = next;
    next = lane->nextPaths.size() == 1 ? lane->nextPaths[0].Get() : nullptr;
    at = 0;
}

bool WayAhead::Next() {
    const float3 before = Point();
    if (++at == std::ssize(lane->waypoints)) {
        if (!next || next->waypoints.empty()) {
            --at;
            return false;
        }
        GoOn();
    }
    away += glm::distance(before, Point());
    return true;
}
