#include "app/adverts/AdAudio.h"
#include "app/adverts/AppOpen.h"
#include "app/adverts/CarWashAds.h"
#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Probe.h"
#include "engine/sound/Sounds.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Writes down what is reported: "ad_reward_skip spin_wheel".
class EventList : public AnalyticsService {
public:
    std::vector<std::string> events;

    std::string Report(
        const std::string& event, const std::vector<EventParameter>& parameters) override {
        events.push_back(event + " " + std::get<std::string>(parameters.front().value));
        return {};
    }
    std::string SetUserProperty(const std::string&, const std::string&) override { return {}; }
};

class AdvertsTest : public CanvasTest {
protected:
    AdvertsTest() {
        GameAnalytics::SetService(&reported);
        AdAudio::Boot();
    }

    static void Pass(float seconds) {
        for (; seconds > 0.01f; seconds -= 0.05f)
            World::Step(0.05f);
    }
    static void Expect(const char* outcome) { Preferences::SetText("advert_outcome", outcome); }
    template <class T> static T& Add() { return World::ActiveScene().Add("Adverts").Add<T>(); }

    // Until the player closes it, if he can.
    static void Watch(float seconds) {
        Pass(seconds);
        Probe("CloseAdvert").Press();
    }

    EventList reported;
};

TEST_F(AdvertsTest, OnlyAWatchedAdvertPays) {
    struct Case {
        const char *what, *outcome;
        float watched;
        int payments;
        std::vector<std::string> events;
    };
    const Case cases[] = {
        {"watched to its end", "", 9, 1, {"ad_reward_request spin", "ad_reward_complete spin"}},
        {"closed too soon", "", 3, 0, {"ad_reward_request spin", "ad_reward_skip spin"}},
        {"the network forgets the reward", "no reward", 9, 0,
            {"ad_reward_request spin", "ad_reward_skip spin"}},
        {"the reward comes after the close", "late reward", 9, 1,
            {"ad_reward_request spin", "ad_reward_complete spin"}},
        {"it does not open", "fails to open", 9, 0, {"ad_reward_request spin"}},
    };
    RewardedAdManager& manager = Add<RewardedAdManager>();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        reported.events.clear();
        Expect(c.outcome);
        Pass(2);

        int payments = 0;
        GameAnalytics::SetAdPlacement("spin");
        manager.ShowAd([&] { ++payments; });
        EXPECT_TRUE(manager.IsShowing());
        EXPECT_TRUE(Sounds::Paused());
        Watch(c.watched);
        EXPECT_FALSE(manager.IsShowing());
        Pass(3);
        EXPECT_FALSE(Sounds::Paused());
        EXPECT_EQ(payments, c.payments);
        EXPECT_EQ(reported.events, c.events);
    }
}

}  // namespace
