#include "tools/autopilot/Pace.h"

#include <gmock/gmock.h>

namespace {

// At 50 km/h, in a vehicle that can do 140.
TEST(Pace, SuitsWhatLiesAhead) {
    constexpr float Speed = 50, Top = 140, FreeRoad = 50;
    struct Case {
        const char* what;
        Obstacles ahead;
        std::vector<Route::Bend> bends;
        float target;
        Controls pedals;  // once the feet are there
    };
    const Case cases[] = {
        {"a right angle far ahead", {}, {{60, 90}}, 49.9f, {.throttle = 0.18f}},
        {"a right angle", {}, {{24, 90}}, 12.4f, {.brake = 0.562f}},
        {"a crosswalk", {.crosswalk = 14}, {}, 23, {.brake = 0.35f}},
        {"a red light counts more", {.redLight = 10, .crosswalk = 14}, {}, 12.3f, {.brake = 0.85f}},
        {"somebody slower", {.vehicle = 14, .vehicleSpeed = 30}, {}, 18, {.brake = 0.34f}},
        {"a wall", {.building = 2}, {}, 0, {.brake = 0.85f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Pace pace;
        const float limit = c.bends.empty() ? FreeRoad : Pace::CornerSpeed(Top, Speed, c.bends);
        const float target = pace.Target(limit, Speed, c.ahead, false);
        EXPECT_NEAR(target, c.target, 0.1f);
        Controls pedals;
        pace.Press(pedals, Speed, target, c.ahead, false, 10);
        EXPECT_NEAR(pedals.throttle, c.pedals.throttle, 0.001f);
        EXPECT_NEAR(pedals.brake, c.pedals.brake, 0.001f);
    }
}

// After it has braked behind somebody, it does not step on the throttle at once.
TEST(Pace, StaysOffTheThrottleUntilTheWayIsFree) {
    Pace pace;
    Controls pedals;
    const auto drive = [&](Obstacles ahead, float speed, float seconds) {
        const float target = pace.Target(50, speed, ahead, false);
        pace.Press(pedals, speed, target, ahead, false, seconds);
    };
    drive({.vehicle = 12, .vehicleSpeed = 20}, 30, 1);
    EXPECT_GT(pedals.brake, 0);
    drive({.vehicle = 16, .vehicleSpeed = 30}, 28, 1);
    EXPECT_EQ(pedals.throttle, 0);
    drive({.vehicle = 30, .vehicleSpeed = 40}, 28, 1);
    drive({.vehicle = 30, .vehicleSpeed = 40}, 28, 1);
    EXPECT_GT(pedals.throttle, 0);
}

}  // namespace
