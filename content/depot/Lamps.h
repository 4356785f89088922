#pragma once

#include "engine/objects/Object.h"

// Lamp posts stand by day as well; their light goes with `nightOnly`. More of them come as the
// garage grows: `levels` are its groups.
void PlaceLamps(Object& nightOnly, std::span<const Ref<Object>> levels);

// A single one, wherever `parent` stands.
void PlaceLamp(Object& parent, Object& lights, float3 place, float heading);
