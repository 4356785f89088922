/*
 * Checks that scale 0 stops the scaled time alone, and that a held date follows the steps.
 */
#include "engine/base/TestWorld.h"

using TheClock = TestWorld;

TEST_F(TheClock, KeepsScaledAndRealTimeApart) {
    Clock::Step(0.5);
    Clock::SetScale(0);
    Clock::Step(2);
    EXPECT_EQ(Clock::FrameTime(), 0);
    EXPECT_EQ(Clock::Time(), 0.5);
    EXPECT_EQ(Clock::RealFrameTime(), 2);
    EXPECT_EQ(Clock::RealTime(), 2.5);
    // Exact only because a held clock answers with the stepped time.
    EXPECT_EQ(Clock::SinceStart(), 2.5);
    EXPECT_EQ(Clock::FrameNumber(), 2);
}

TEST_F(TheClock, MovesTheDateOfATestByItsSteps) {
    Clock::Hold(Date(2027, 3, 31, 20), 7 * 60);
    Clock::Step(90);
    EXPECT_EQ(Clock::Utc(), Date(2027, 3, 31, 20, 1, 30));
    // Seven hours on from 20:01:30 cross midnight and the month's end.
    EXPECT_EQ(Clock::Local(), Date(2027, 4, 1, 3, 1, 30));
}
