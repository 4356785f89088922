#pragma once

#include "engine/base/Math.h"

#include <string_view>
#include <vector>

// Traffic keeps left. A pass is a narrow country road that climbs.
enum class StreetKind { Avenue, Street, Lane, Country, Pass };

struct StreetProfile {
    int lanes;  // each way
    float laneWidth;
    float footpath;  // on each side; a country road has none, but gravel
    float gravel = 0;

    float Half() const { return float(lanes) * laneWidth + 0.25f; }  // from the middle to the kerb
    float Edge() const { return Half() + footpath + gravel; }
};
const StreetProfile& ProfileOf(StreetKind kind);

// A town as one would sketch it on paper, in metres: x to the east, z to the north.
struct TownPlan {
    // A smooth line through a few points. Where two of them cross or one ends at another there is a
    // junction; nobody has to name it.
    struct Street {
        std::string_view name;
        StreetKind kind;
        std::vector<float2> way;
        std::vector<float> heights = {};  // at each of these points; none where the land is level
    };
    // Somewhere cargo is brought to or fetched from. It looks at the street that is nearest.
    struct Place {
        std::string_view kind;
        float2 at;
    };
    struct River {
        float width;
        std::vector<float2> way;
    };
    struct Area {
        float2 from, to;
    };

    std::vector<Street> streets;
    std::vector<float2> signals;  // at the junction that is nearest
    std::vector<Place> places;
    River river;
    std::vector<float2> railway;
    Area square;               // the green in the middle of the town
    std::vector<Area> fields;  // under rice, as far as nothing else is there
};

// A line through the points that never turns sharply, with a point every `step` metres or a little
// less.
std::vector<float2> SmoothWay(const std::vector<float2>& points, float step);
