#pragma once

#include <vector>

class Scene;
struct Asset;

// The preference "car_show" chooses what stands there: 0 the stages of a wash, 1 all models, 2
// twenty dirty cars, 3 the same under plain varnish, 4 without any, 5 the types of dirt. With
// "car_show_night" it is night.
//
// The left mouse button washes where it points, with the tool of the keys 1 to 6. The right one
// turns the view, the wheel goes nearer. M sends the machine's brushes along the last car, G lets
// it gleam.
void BuildCarShow(Scene& scene);
std::vector<Asset> CarShowAssets();
