#pragma once

#include "engine/base/Text.h"
#include "engine/objects/Object.h"

// They do nothing. Tools and whoever designs a scene know its objects by them.

// A point of a traffic lane.
class TrafficNode : public Component {};

// Somewhere to film from.
class CinematicNode : public Component {
public:
    int NodeIndex() const {  // 3 for "Cam 3"; -1 without a number
        const std::vector<std::string> parts = Split(Owner().name, ' ');
        return parts.size() < 2 ? -1 : ReadNumber<int>(parts[1]).value_or(-1);
    }
};
