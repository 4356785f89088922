#pragma once

#include "engine/base/Math.h"

#include <string>
#include <vector>

// Two streets that cross between signals and meet again behind their bends, like an eight. One half
// lies on a hill, the other one has a side street. Who drives here keeps left.
namespace street_plan {

constexpr float HalfWidth = 3.6f, LaneMiddle = 1.75f;
// From the middle of the crossing: where lanes end, and where cars wait. A lorry that turns needs
// the room between.
constexpr float LanesEnd = 14, StopsAt = 19;
constexpr float Reach = 330;  // of the land

float HeightAt(float2 place);

// Points every five metres; the middles of all streets.
using Way = std::vector<float3>;
const std::vector<Way>& Streets();
float3 RightOf(const Way& way, size_t at);
Way Beside(const Way& way, float right);

struct Lane {
    std::string name;
    Way points;
    std::vector<int> next;
};
const std::vector<Lane>& Lanes();

// The four ways out of the crossing, clockwise from the east.
constexpr float3 Arms[] = {{1, 0, 0}, {0, 0, -1}, {-1, 0, 0}, {0, 0, 1}};

}  // namespace street_plan
