#pragma once

#include <vector>

class Scene;
struct Asset;

void BuildCrossroads(Scene& scene);
void BuildParade(Scene& scene);
std::vector<Asset> CrossroadsAssets();
