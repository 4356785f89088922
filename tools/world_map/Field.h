#pragma once

#include "engine/base/Math.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

// A value for each small square of the map. Row 0 lies in the south.
struct Field {
    int width = 0, height = 0;
    std::vector<float> values;

    Field(int2 size, float value = 0)
        : width(size.x), height(size.y), values(size_t(size.x) * size.y, value) {}

    float& At(int x, int y) { return values[size_t(y) * width + x]; }
    float At(int x, int y) const { return values[size_t(y) * width + x]; }
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    // Beyond the border goes on what lies at it.
    float Near(int x, int y) const {
        return At(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1));
    }
};

// Does `work` for 0, 1, 2 and so on, on all cores.
void Share(int count, const std::function<void(int)>& work);

// Calls `visit(x, y)` for every square, with several rows at once.
void ForAll(const Field& field, const std::function<void(int x, int y)>& visit);

// Where the distance to something is known, it spreads from there to all squares that hold Unknown.
constexpr float Unknown = 1e4f;
Field Spread(Field distance);

// A smooth random landscape between -1 and 1; bumps are `size` squares wide, with finer ones on
// them.
float Hills(float2 place, float size, int octaves);
