#include "places/light/PassingHours.h"

#include "engine/objects/TestScene.h"

#include <gtest/gtest.h>

namespace {

class PassingHoursTest : public TestScene {
protected:
    PassingHoursTest() {
        light.sun = World::ActiveScene().Add("Sun").Add<Light>();
        hours.lighting = light;
    }
    // As bright as the eye sees the low sun's sky.
    static float LowSky(const SkySettings& sky) {
        return sky.intensity * sky.nextShare * sky.nextLight * sky.shutter * sky.sensitivity /
               (sky.aperture * sky.aperture);
    }

    CarWashLighting& light = World::ActiveScene().Add("Light").Add<CarWashLighting>();
    PassingHours& hours = light.Owner().Add<PassingHours>();
};

}  // namespace

TEST_F(PassingHoursTest, TheSkyStaysAsBrightWhenTheLampsGoOn) {
    for (double change : {5.5, 18.25}) {
        SCOPED_TRACE(change);
        hours.Show(change);
        EXPECT_NEAR(LowSky(light.nightSky) / LowSky(light.daySky), 1, 0.1f);
    }
}

TEST_F(PassingHoursTest, WhoTurnsNightIntoDaySeesNoonAndTheOtherWayRoundNoDusk) {
    hours.Show(22);
    EXPECT_LT(light.sun->Owner().Forward().y, -0.7f);
    EXPECT_EQ(light.daySky.nextShare, 0);
    hours.Show(10);
    EXPECT_EQ(light.nightSky.nextShare, 0);
}
