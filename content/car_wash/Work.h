#pragma once

#include "content/car_wash/Place.h"

// What one hears at work, one after the other.
std::vector<Asset> WashMusicAssets();

// Customers, and all that the owner does for them himself.
void AddWashWork(Scene& scene, Object& business, const PlacedWash& wash);
// Or his office, from which he oversees it.
void AddWashOffice(Scene& scene, Object& business, const PlacedWash& wash);
