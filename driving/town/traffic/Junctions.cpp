/*
 * Works out from the shape of the lanes where one has to give way as it merges, and which lanes
 * cross each other. Both tables are built together at the first lookup in a scene and kept until
 * another scene is active, so lanes changed in between don't count. The lookups hand out pointers
 * and spans into these tables, which a rebuild makes invalid.
 */
#include "driving/town/traffic/Junctions.h"

#include <map>

namespace {

constexpr float Narrow = 2.7f;    // metres between two lanes that two cars can't use at a time
constexpr float LongestWay = 60;  // through a crossing

using Lanes = std::vector<TrafficPath*>;

float Away(float3 from, float3 to, float3 place) {
    const float3 way = to - from;
    return glm::distance(Blend(from, to, glm::dot(place - from, way) / glm::dot(way, way)), place);
}
float Away(const TrafficPath& lane, float3 place) {
    float least = INFINITY;
    for (size_t i = 1; i < lane.waypoints.size(); ++i)
        least = std::min(least, Away(lane.waypoints[i - 1], lane.waypoints[i], place));
    return least;
}

// Walks back from the start of the target along the lane, in fifths of each stretch, to the first
// place more than 2.7 m from both other lanes. After 10 m of stretches, a place at 3/5 of a 5 m
// stretch gives 13. If the lane never gets clear, its whole length counts.
float NarrowBefore(const TrafficPath& target, const TrafficPath& lane, const TrafficPath& main) {
    constexpr int Parts = 5;
    float3 last = target.waypoints.front();
    float metres = 0;
    for (auto at = lane.waypoints.rbegin(); at != lane.waypoints.rend(); ++at) {
        const float step = glm::distance(*at, last);
        for (int part = 1; part <= Parts; ++part) {
            const float share = float(part) / Parts;
            const float3 place = Blend(last, *at, share);
            if (std::min(Away(main, place), Away(target, place)) > Narrow)
                return metres + step * share;
        }
        metres += step;
        last = *at;
    }
    return metres;
}

// Whether they come so near to each other, in so different directions. Not those that begin at the
// same place: who drives there comes from the same lane.
bool LieAcross(const TrafficPath& one, const TrafficPath& other) {
    constexpr float Near = 3.2f;
    constexpr float Along = 0.92f;  // the cosine of some 23 degrees
    const auto &a = one.waypoints, &b = other.waypoints;
    if (glm::distance(a.front(), b.front()) < Narrow) return false;
    for (size_t i = 1; i < a.size(); ++i) {
        for (size_t k = 1; k < b.size(); ++k) {
            // The absolute value also skips lanes that run side by side in opposite directions.
            if (std::abs(glm::dot(Unit(a[i] - a[i - 1]), Unit(b[k] - b[k - 1]))) > Along) continue;
            for (const float share : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
                if (Away(b[k - 1], b[k], Blend(a[i - 1], a[i], share)) < Near) return true;
            }
        }
    }
    return false;
}

}  // namespace

struct Junctions::Tables {
    std::map<Ref<TrafficPath>, Yield> yields;
    std::map<Ref<TrafficPath>, std::vector<Ref<TrafficPath>>> across;

    explicit Tables(const Lanes& lanes) {
        FindYields(lanes);
        FindCrossings(lanes);
    }

    void FindYields(const Lanes& lanes) {
        std::map<Ref<TrafficPath>, Lanes> feeders;
        for (TrafficPath* lane : lanes) {
            for (const Ref<TrafficPath>& next : lane->nextPaths) {
                // A lane that names the same next one twice must count once, or it would look like
                // two lanes that merge.
                if (next && !std::ranges::count(feeders[next], lane)) feeders[next].push_back(lane);
            }
        }
        for (const auto& [target, leading] : feeders) {
            if (leading.size() < 2) continue;
            // The lane that ends nearest to the target's start has priority: of two that end 0.5 m
            // and 3 m from it, the second gives way.
            TrafficPath* const main = *std::ranges::min_element(
                leading, {}, [&](TrafficPath* lane) {
                    return glm::distance(lane->waypoints.back(), target->waypoints.front());
                });
            for (TrafficPath* lane : leading) {
                if (lane != main) yields[lane] = {target, NarrowBefore(*target, *lane, *main)};
            }
        }
    }

    void FindCrossings(const Lanes& lanes) {
        Lanes ways;
        std::ranges::copy_if(lanes, std::back_inserter(ways),
            [](TrafficPath* lane) { return lane->Length() < LongestWay; });
        for (TrafficPath* one : ways) {
            for (TrafficPath* other : ways) {
                // The cheap distance test spares most of the costly LieAcross. Each pair comes up
                // in both orders, since a lane has its own list.
                if (one != other &&
                    glm::distance(one->waypoints[0], other->waypoints[0]) < 2 * LongestWay &&
                    LieAcross(*one, *other))
                    across[one].push_back(other);
            }
        }
    }
};

const Junctions::Tables& Junctions::Now() {
    static std::unique_ptr<Tables> tables;
    static Ref<Scene> madeFor;  // another one each time that the town is loaded
    if (!madeFor || madeFor != &World::ActiveScene()) {
        madeFor = World::ActiveScene();
        Lanes lanes = FindAll<TrafficPath>();
        // The searches read the first and last waypoint of these lanes unchecked, so empty ones
        // have to go before the tables are made.
        std::erase_if(lanes, [](TrafficPath* lane) { return lane->waypoints.empty(); });
        tables = std::make_unique<Tables>(lanes);
    }
    return *tables;
}

// Null for a lane that merges with no other, and for the one that has priority.
const Junctions::Yield* Junctions::YieldOf(const Ref<TrafficPath>& lane) {
    const auto found = Now().yields.find(lane);
    return found == Now().yields.end() ? nullptr : &found->second;
}

// A lane that crosses none gets an empty span, so callers can loop over it without a check.
std::span<const Ref<TrafficPath>> Junctions::Across(const Ref<TrafficPath>& lane) {
    const auto found = Now().across.find(lane);
    if (found == Now().across.end()) return {};
    return found->second;
}
