#pragma once

#include "engine/objects/Object.h"

// How busy the lanes of a place are: so many copies of each car are there to drive on them.
class TrafficTool : public Component {
public:
    int trafficCount = 0;
};
