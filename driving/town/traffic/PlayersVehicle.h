#pragma once

#include "engine/objects/Object.h"

// The solid parts of what the player drives: it and its trailer.
class PlayersVehicle {
public:
    static const std::vector<Ref<Object>>& Parts(Object& vehicle);
};
