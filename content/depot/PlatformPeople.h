#pragma once

class Scene;

// So many people on the platform, to see and to measure them. Passengers of the company take their
// place.
void PlacePlatformPeople(Scene& scene, int count);
