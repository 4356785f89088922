#pragma once

#include "engine/objects/Object.h"

// Where somebody on foot gets out of a bus and in again.
class AroundBus {
public:
    explicit AroundBus(const Object& bus);

    bool AtDoor(float3 feet) const;  // on either side
    float3 FreeSpot() const;         // the door's, or the nearest where nothing stands in the way

private:
    float3 At(float x, float z) const { return bus.ToWorld({x, 0, z}); }
    float3 Door(float side) const;  // -1 is the left one
    bool IsFree(float3& place) const;

    const Object& bus;
    float3 centre{0};
    float halfWidth = 1.3f, halfLength = 6;
};
