#pragma once

#include "engine/objects/Scene.h"

class GameManager;
class GPSRoute;

// The streets and yards of the town as its navigation knows them, and where one begins and arrives.
void AddNavigation(Scene& scene, GameManager& game);

// The ribbon that shows the way.
GPSRoute& AddRibbon(Scene& scene);
