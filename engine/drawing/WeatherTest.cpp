#include "engine/drawing/Weather.h"

#include <gtest/gtest.h>

namespace {

TEST(Weather, IsLaidOverTheHourAndLeavesNothingBehind) {
    for (const SkySettings& hour : {SkySettings::Day(), SkySettings::Night()}) {
        SCOPED_TRACE(hour.picture);
        const Weather pouring{.rain = 1, .wet = 1}, drizzle{.rain = 0.3f, .wet = 0.3f}, dry;
        EXPECT_GT(pouring.Over(hour).fogDensity, drizzle.Over(hour).fogDensity);
        EXPECT_GT(drizzle.Over(hour).fogDensity, hour.fogDensity);
        EXPECT_LT(pouring.SunShare(hour), drizzle.SunShare(hour));
        EXPECT_EQ(dry.Over(hour), hour);
        EXPECT_EQ(dry.SunShare(hour), 1);
    }
}

TEST(Weather, LeavesTheFogOffForThoseWhoWantNone) {
    SkySettings clear = SkySettings::Day();
    clear.fog = false;
    EXPECT_FALSE(Weather{.rain = 1}.Over(clear).fog);
}

}  // namespace
