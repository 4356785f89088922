#pragma once

#include <string>
#include <vector>

// What is sold for every vehicle alike. The preferences hold places in these lists, so whatever is
// new comes at their end.
struct VehicleCatalogue {
    static inline std::vector<std::string> liveries;  // textures
    static inline std::vector<std::string> rims;      // meshes
};
