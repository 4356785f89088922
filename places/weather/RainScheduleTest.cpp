/*
 * Runs the schedule in small steps and measures how long it stays wet or dry, against the bounds
 * of its random draws.
 */
#include "places/weather/RainSchedule.h"

#include "engine/base/Random.h"

#include <gmock/gmock.h>

namespace {

// Seconds until it starts or stops to rain.
float Pass(RainSchedule& schedule, const Date& date) {
    const bool raining = schedule.Raining();
    float seconds = 0;
    // Ends at the first change, so calls in a row measure dry and wet times by turns.
    for (; schedule.Raining() == raining; seconds += 0.5f)
        schedule.Step(0.5f, date);
    return seconds;
}

TEST(RainSchedule, RainsOftenerInTheRainySeasonAndInTheAfternoon) {
    struct Case {
        const char* what;
        Date date;
        float shortest, longest;  // dry spell
    };
    // 180 to 520 seconds divided by the wetness: 0.45 * 1.5 = 0.675 for the first gives 266.7 to
    // 770.4. At 20 hours the afternoon is over, which leaves 0.45 for the last.
    const Case cases[] = {
        {"a dry month's afternoon", {2027, 7, 1, 15}, 266.7f, 770.4f},
        {"a wet month's morning", {2027, 1, 1, 10}, 112.5f, 325},
        {"between the seasons", {2027, 4, 1, 10}, 180, 520},
        {"a dry month's night", {2027, 9, 30, 20}, 400, 1155.6f},
    };
    Random::Seed(1);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        RainSchedule schedule;
        EXPECT_THAT(Pass(schedule, c.date), testing::AllOf(testing::Ge(40), testing::Le(121)));
        for (int i = 0; i < 10; ++i) {
            EXPECT_THAT(Pass(schedule, c.date), testing::AllOf(testing::Ge(70), testing::Le(201)));
            EXPECT_THAT(Pass(schedule, c.date),
                testing::AllOf(testing::Ge(c.shortest), testing::Le(c.longest + 1)));
        }
    }
}

TEST(RainSchedule, ForcedRainPoursUntilItIsSwitchedOff) {
    const Date july(2027, 7, 1, 15);
    RainSchedule schedule;
    schedule.Force();
    for (int second = 0; second < 3000; ++second) {
        schedule.Step(1, july);
        ASSERT_EQ(schedule.Strength(), 1);
    }
    schedule.EndForce();
    EXPECT_EQ(schedule.Strength(), 0);
    // Dry time after forced rain is not divided by the wetness, so July does not lengthen it.
    EXPECT_THAT(Pass(schedule, july), testing::AllOf(testing::Ge(180), testing::Le(521)));
}

}  // namespace
