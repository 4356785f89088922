#pragma once

#include "engine/base/Math.h"

#include <array>
#include <span>
#include <string>
#include <string_view>

// The towns of the company's world. Routes, home bases and charters name them as they are written
// here; the ids of home bases ("sby") are something else.
namespace Geography {

struct City {
    std::string_view name;
    std::string_view island;
    std::string_view province;
    float2 lonLat;  // degrees east and north
    float2 place;   // on the map's picture, from its lower left corner to {1, 1}
};
std::span<const City> Cities();                // in the order in which the map writes their names
const City* CityNamed(std::string_view name);  // none: not on the map

std::string_view IslandOf(std::string_view city);  // of an unknown one: Java
int IslandRank(std::string_view island);           // from west to east; 6 for an unknown one

// From west to east, with the label for narrow places.
struct Province {
    std::string_view name;
    std::string_view shortName;
    std::string_view island;
};
std::span<const Province> ProvinceOrder();

// The towns on the way, for routes that do not name their own.
std::span<const std::string_view> Via(std::string_view routeId);

// By road, as far as that can be told from the map; 0 if one of them is not on it.
float RoadKm(std::string_view from, std::string_view to);

constexpr float MapLon0 = 94.5f, MapLon1 = 126, MapLat0 = -10.8f, MapLat1 = 6.3f;
constexpr float MapAspect = (MapLon1 - MapLon0) / (MapLat1 - MapLat0);

}  // namespace Geography
