#pragma once

#include "engine/objects/Object.h"

// Lamp posts stand by day as well; their light goes with `nightOnly`. More of them come as the
// garage grows: `levels` are its groups.
void PlaceLamps(Object& nightOnly, std::span<const Ref<Object>> levels);

// A single one, wherever `parent` stands.
void PlaceLamp(Object& parent, Object& lights, float3 place, float heading);
// In the ticket hall the lamps burn by day as well, or it would be a cave beside the sunny yard.
void PlaceDayLamps(Object& dayOnly);

// Warm light without a post: from under a ceiling, or up at something.
void PlaceGlow(Object& parent, Object& lights, float3 place, float3 towards = {0, -1, 0.1f});
