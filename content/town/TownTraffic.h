#pragma once

class Scene;

// Cars on all lanes of the town, and signals at its large crossings.
void AddTownTraffic(Scene& scene);
