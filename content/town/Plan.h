#pragma once

#include "driving/town/streets/StreetNet.h"

#include <atomic>

// There are two places to drive through: the town, and the road over the mountains. One of them is
// there at a time. Each is sketched in a file of its own, and everything else follows from that.
enum class Region { Town, Mountains };
struct Regions {
    static inline std::atomic<Region> Now = Region::Town;  // set before anything of it is made

    // Meshes of both may be kept at the same time.
    static std::string NameOf(const std::string& thing) {
        return Now == Region::Town ? thing : "Mountain " + thing;
    }

    // For what follows from the plan: it is made once for each of them, when first asked for.
    template <class Make> static const auto& Once(const Make& make) {
        if (Now == Region::Mountains) {
            static const auto mountains = make();
            return mountains;
        }
        static const auto town = make();
        return town;
    }
};

const TownPlan& PlanOfTown();  // of whichever region it is
const TownPlan& PlanOfMountains();
const StreetNet& Streets();

// Where four streets cross and the plan has no signals, there are lamps that only know red and
// green.
bool HasSimpleLamps(const StreetNet::Junction& junction);

// Where a street crosses the railway.
struct LevelCrossing {
    float3 place;
    float halfWidth;  // of the street with its footpaths
};
const std::vector<LevelCrossing>& LevelCrossings();
