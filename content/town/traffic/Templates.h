#pragma once

#include <vector>

struct Asset;

// The town's traffic: what drives by itself on its lanes, as "Traffic/Car/Angkot 1" and so on.
void AddTrafficTemplates();
std::vector<Asset> TrafficTemplateAssets();
