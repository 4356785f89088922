/*
 * Checks on level ground that sketched streets become the expected net, and that its lanes lead on
 * from one to another. The first test compares only counts of pieces and arms, the second the
 * places of the lanes' nodes.
 */
#include "driving/town/streets/StreetNet.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

float Level(float2) {
    return 0;
}

TEST(StreetNet, JoinsStreetsWhereTheyMeet) {
    using enum StreetKind;
    struct Case {
        const char* what;
        std::vector<TownPlan::Street> streets;
        size_t pieces;
        std::vector<size_t> arms;  // of each junction, the largest first
    };
    // Each piece has an arm at both of its ends, so the arms of a case add up to twice its pieces:
    // 4 + 1 + 1 + 1 + 1 makes 8 for 4 pieces. A new case has to keep to that.
    const Case cases[] = {
        {"two that cross",
            {{"A", Avenue, {{-200, 0}, {200, 0}}}, {"B", Street, {{0, -200}, {0, 200}}}}, 4,
            {4, 1, 1, 1, 1}},
        {"one that ends at another, drawn 9 m too short",
            {{"A", Street, {{-200, 0}, {200, 0}}}, {"B", Lane, {{0, 200}, {0, 9}}}}, 3,
            {3, 1, 1, 1}},
        {"one that was drawn a little too far",
            {{"A", Street, {{-200, 0}, {200, 0}}}, {"B", Lane, {{0, 200}, {0, -9}}}}, 3,
            {3, 1, 1, 1}},
        {"a corner of two streets",
            {{"A", Street, {{-200, 0}, {0, 0}}}, {"B", Street, {{5, 5}, {0, 200}}}}, 2, {2, 1, 1}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const StreetNet net({.streets = c.streets}, Level);
        std::vector<size_t> arms;
        for (const auto& junction : net.Junctions())
            arms.push_back(junction.arms.size());
        // The order of the junctions depends on how they were found, so it must not matter here.
        std::ranges::sort(arms, std::greater());
        EXPECT_EQ(net.Pieces().size(), c.pieces);
        EXPECT_EQ(arms, c.arms);
    }
}

// From every lane one can drive on for ever, on the left side, without a leap.
TEST(StreetNet, LanesGoOn) {
    const StreetNet net({.streets = {{"A", StreetKind::Avenue, {{-200, 0}, {200, 0}}},
                             {"B", StreetKind::Street, {{0, -200}, {30, 0}, {0, 200}}}}},
        Level);
    const auto lanes = net.Lanes();
    for (const auto& lane : lanes) {
        SCOPED_TRACE(lane.name);
        ASSERT_FALSE(lane.next.empty());
        // `next` holds indices into the same list of lanes.
        for (const int next : lane.next)
            EXPECT_LT(glm::distance(lane.nodes.back(), lanes[next].nodes.front()), 0.1f);
    }
    // The lane that leads east to the crossing at x = 30; the one that comes back starts near
    // there.
    const auto east = std::ranges::find_if(lanes,
        [](const auto& lane) { return lane.nodes.front().x < -100 && lane.nodes.back().x > -50; });
    // Ends the test here, as the iterator is read next.
    ASSERT_NE(east, lanes.end());
    EXPECT_GT(east->nodes.front().z, 1);  // driving east, the left side lies in the north
}

}  // namespace
