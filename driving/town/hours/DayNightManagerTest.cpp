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

}  // namespace
