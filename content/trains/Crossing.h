#pragma once

#include "engine/scenes/Scenes.h"

class Object;

// A level crossing stands where road and track meet, on the height of the rails, and looks along
// them. Its name has to begin with "Perlintasan".
struct Crossing {
    float roadHalf = 3.6f;
    float arms = 5.2f;  // from the middle of the track
    // Its own train comes by now and then, on a straight of so many metres to both sides. Without
    // one, it closes for whatever is tagged "Player" and comes along z from so far away.
    float straight = 0;
    float noticed = 230;
};
Object& PlaceCrossing(Object& place, const Crossing& crossing);
std::vector<Asset> CrossingAssets();
std::vector<Asset> PassingTrainAssets();  // of its own train, where there is no other
