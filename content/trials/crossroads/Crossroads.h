/*
 * Declares what a scene table needs to offer the crossroads.
 */
#pragma once

#include <vector>

class Scene;
struct Asset;

void BuildCrossroads(Scene& scene);
std::vector<Asset> CrossroadsAssets();
