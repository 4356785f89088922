#pragma once

#include "bus_company/shell/Overlay.h"

// What lies under the buses: the islands, the roads and the towns. All of it hangs on the map by
// its anchors, so it moves and grows with the map and keeps its own size.
namespace map_picture {

constexpr Colour Sea{0.047f, 0.118f, 0.227f};
constexpr int FarAway = 1;  // up to this zoom step the islands are small

// Where something is written already, in canvas units from the map's lower left corner.
class Writing {
public:
    bool Take(const Rect& place);  // false if there is no room left

private:
    std::vector<Rect> taken;
};

std::vector<Asset> Assets();  // to be read while the scene loads
void AddIslands(Box& map);
std::set<std::string> AddRoads(const CorvaSim& sim, Box& map, int zoom);  // the towns on them
Writing AddTowns(const CorvaSim& sim, Box& map, int zoom, const std::set<std::string>& onRoads);

// A round mark with a dark rim inside, so that neighbours stay apart.
Box& AddDot(Box& map, const std::string& name, float2 at, float half, Colour color);

}  // namespace map_picture
