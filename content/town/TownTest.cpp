#include "content/town/Plan.h"
#include "content/town/Plots.h"

#include <gmock/gmock.h>

#include <deque>

using namespace testing;

namespace {

// Whoever changes the plan may not cut anything off.
TEST(Town, EveryPlaceCanBeReachedFromEveryOther) {
    const auto nodes = Streets().Nodes();
    const auto lanes = Streets().Lanes();
    const auto reached = [](const auto& graph) {
        std::vector<bool> seen(graph.size());
        std::deque<int> open{0};
        seen[0] = true;
        while (!open.empty()) {
            const int at = open.front();
            open.pop_front();
            for (const int next : graph[at].next) {
                if (!seen[next]) seen[next] = true, open.push_back(next);
            }
        }
        return std::ranges::count(seen, true);
    };
    EXPECT_EQ(reached(nodes), std::ssize(nodes));
    EXPECT_EQ(reached(lanes), std::ssize(lanes));
    EXPECT_EQ(CargoPlaces().size(), PlanOfTown().places.size());
}

}  // namespace
