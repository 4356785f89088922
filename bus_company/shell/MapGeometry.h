#pragma once

#include "engine/base/Math.h"

#include <map>
#include <string>
#include <vector>

// Towns and roads on the map. A place runs from {0, 0} to {1, 1} over the map's picture, with y to
// the north. CorvaUI has it as a base.
struct MapGeometry {
    using Line = std::vector<float2>;

    static float2 PlaceOf(const std::string& city);  // Surabaya's if it is not on the map
    static float MapDist(float2 a, float2 b);        // in heights of the map
    static float Length(const Line& line);

    // From "Corva/RoadShapes", by the names of both towns. Without it, roads run straight.
    static const std::map<std::string, Line>& RoadShapes();
    static void Forget();  // and read them again, as CorvaData::Forget
    static std::string EdgeKey(const std::string& a, const std::string& b);  // the same both ways

    static Line EdgePath(const std::string& from, const std::string& to);
    static Line ChainPath(const std::string& from, const std::string& to);  // over towns between

    static std::vector<std::string> ViaOf(const std::string& routeId);  // fewer than two: none

    struct Spot {
        float2 pos{0};
        std::string near;  // the nearest town of the route
    };
    static Spot RoutePos(const std::string& routeId, float share);  // of the route's length
};
