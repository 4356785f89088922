#pragma once

class Object;
class Scene;

// Now and then it rains on the town, and always on the road over the mountains. The traffic and the
// player's truck get wet.
void AddTownRain(Scene& scene, Object& truck);
