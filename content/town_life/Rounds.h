#pragma once

#include "content/town/Walk.h"
#include "content/town_life/Obstacles.h"

#include <map>
#include <memory>
#include <optional>

// Ways round the blocks of houses, on the footpaths. Who walks there crosses no street and never
// has to turn back.
class Rounds {
public:
    explicit Rounds(const Obstacles& obstacles) : obstacles(obstacles) {}

    enum class Lane { AtKerb, AtHouses, Cycles };
    struct Way {
        std::vector<float3> points;  // ends where it begins
        int nearBegin = 0;           // so many of its first stretches lie beside the place
    };
    // The one that leads past a place beside a street, and begins so many metres before it. None
    // where a block is too large, or something stands in the way.
    std::optional<Way> Past(int piece, float side, float along, float before, Lane lane);

private:
    using Side = std::pair<int, bool>;  // of a street: its piece, and whether one walks along it
    // With the houses at the right hand; empty if one gets stuck.
    const std::vector<float3>& Find(Side side, Lane lane);
    std::vector<float3> Make(std::vector<Side>& passed, Lane lane) const;
    bool Clear(float2 from, float2 to) const;

    const Obstacles& obstacles;
    std::map<std::pair<Side, Lane>, std::shared_ptr<const std::vector<float3>>> found;
};
