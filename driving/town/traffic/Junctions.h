#pragma once

#include "driving/town/traffic/TrafficPath.h"

#include <span>

// What drivers have to know of how lanes meet. It is worked out once, when the first one asks.
class Junctions {
public:
    // Of all lanes that lead into another, that which ends nearest to its start has right of way.
    // On the others drivers give way, and wait so far before that lane that they stand beside none.
    struct Yield {
        Ref<TrafficPath> target;
        float narrow;  // metres
    };
    static const Yield* YieldOf(const Ref<TrafficPath>& lane);

    // The ways through a crossing that lie across this one.
    static std::span<const Ref<TrafficPath>> Across(const Ref<TrafficPath>& lane);

private:
    struct Tables;
    static const Tables& Now();
};
