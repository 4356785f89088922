#pragma once

#include "engine/objects/Object.h"

#include <string>
#include <string_view>
#include <vector>

// A whole place, written down in a text. Each line at the margin begins something new, those that
// are indented are its settings:
//
//   RoadTool Pass                  a road, named "Pass"
//       roadWidth 7                any setting of the tool by its name
//       roadMaterial Asphalt       a material that the scene has made
//       node 0 0 0                 where it leads
//       node 400 12 90
//   TrafficMultiPathTool Pass      lanes along that road
//       laneFlow TwoWay
//   TrafficTool                    how busy they are
//       trafficCount 4
//   TerrainTool Valley -500 0 0    ground from there on; it snaps to a grid, so neighbours fit
//   POITool Market 40 0 -20        a plot, its outline around there
//       point -15 0 -10
//       gate 2 3                   no fence between these points, counted from 0
//   Home 60 0 -25 90               whatever the scene itself can put there, and where it looks
//
// What comes after "#" is for the reader.
struct PlacedThing {
    std::string kind;
    float3 place;
    float heading;
};

struct PlaceText {
    std::vector<PlacedThing> things;
    std::string error;  // with the number of its line; what stands before it is built

    static PlaceText Build(std::string_view text, Object& root);
};
