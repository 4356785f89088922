/*
 * Checks the clock and the sun against hours worked out by hand. Each case writes the menu's
 * choice first, because the manager reads it in its constructor, then builds a small scene, steps
 * the world and compares. The scene is removed at the end of each case, so that the next one finds
 * only its own manager.
 */
#include "driving/town/hours/DayNightManager.h"

#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

class DayNight : public TestScene {};

// What the menu has chosen, and what the player sees a minute later.
TEST_F(DayNight, FollowsTheMenu) {
    struct Case {
        const char* what;
        float hour;
        bool holds;
        float minuteLater;
        bool lampsLit;
    };
    // In a minute at 0.08 hours a second, 8 becomes 12.8. From 14 it takes 50 seconds to 18, and
    // the other 10 run at 0.24, up to 20.4. From 20 the night is over after 37.5 seconds, and the
    // remaining 22.5 lead from 5 to 6.8.
    const Case cases[] = {
        {"a day takes five minutes", 8, false, 12.8f, false},
        {"nights pass three times as fast", 14, false, 20.4f, true},
        {"midnight begins a new day", 20, false, 6.8f, false},
        {"the hour holds by day", 17.4f, true, 17.4f, false},
        {"and by night", 5.4f, true, 5.4f, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Preferences::SetFloat("StartTimeSetting", c.hour);
        // True is stored as 1, the value that holds the hour.
        Preferences::SetInt("TimeCycleSetting", c.holds);
        Scene& scene = World::AddScene("Play", "Play", [](Scene& scene) {
            auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
            lighting.sun = scene.Add("Sun").Add<Light>();
            scene.Add("Hours").Add<DayNightManager>().lighting = lighting;
        });
        for (int frame = 0; frame < 60 * 30; ++frame)
            World::Step(1 / 30.0f);
        EXPECT_NEAR(FindOne<DayNightManager>()->timeSlider, c.minuteLater, 0.1f);
        EXPECT_EQ(CarWashLighting::Night, c.lampsLit);
        World::RemoveScene(scene);
    }
}

TEST_F(DayNight, TurnsAndDimsTheSun) {
    constexpr float Brightest = 100'000;
    struct Case {
        const char* what;
        float hour, down, share;  // of its light: how steeply it falls, and how much there is
    };
    // The fall is the sine of the sun's angle: 15 degrees at 7 give 0.259, and 172.5 degrees at
    // 17.5 give 0.131.
    const Case cases[] = {
        {"an hour after sunrise", 7, 0.259f, 1},
        {"at noon from right above", 12, 1, 1},
        {"while lamps go on", 17.5f, 0.131f, 0.5f},
        {"when it is gone", 18, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Preferences::SetFloat("StartTimeSetting", c.hour);
        Preferences::SetInt("TimeCycleSetting", 1);
        Ref<Light> sun;
        Scene& scene = World::AddScene("Play", "Play", [&](Scene& scene) {
            auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
            lighting.sun = sun = scene.Add("Sun").Add<Light>();
            // Has to be set before the manager starts, which takes it for the full brightness.
            sun->intensity = Brightest;
            scene.Add("Hours").Add<DayNightManager>().lighting = lighting;
        });
        World::Step();
        World::Step();
        EXPECT_NEAR(-sun->Owner().Forward().y, c.down, 0.01f);
        EXPECT_NEAR(sun->intensity, c.share * Brightest, 10);
        World::RemoveScene(scene);
    }
}

}  // namespace
