#include "app/cloud/CloudServices.h"
#include "app/cloud/MobileNotificationManager.h"
#include "app/cloud/PushMessages.h"
#include "app/cloud/Reminders.h"
#include "app/start/Services.h"
#include "engine/base/Files.h"
#include "engine/base/Platform.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Probe.h"
#include "engine/web/Web.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class CloudTest : public CanvasTest {
protected:
    CloudTest() { MobileNotificationManager::dailyReward = true; }
    // Both values are static and outlive a test, so they are put back for the next one.
    ~CloudTest() override {
        Platform::Version = "1.0.0";
        MobileNotificationManager::dailyReward = false;
    }

    // Stops at 0.01 rather than 0, since taking 0.1f away again and again leaves a rounding
    // remainder that could cost one step too many. Pass(2) makes 20 steps.
    static void Pass(float seconds) {
        for (; seconds > 0.01f; seconds -= 0.1f)
            World::Step(0.1f);
    }

    // The names of the events in the file, without their times.
    static std::vector<std::string> Events() {
        std::string text;
        Files::Read(Files::InData("events.log"), text);
        std::vector<std::string> events;
        // The time takes 19 characters and the space after it one, hence 20. Trim drops the last
        // line break, so that the last entry is an event.
        for (const std::string& line : Split(Trim(text), '\n'))
            events.push_back(SkipChars(line, 20));
        return events;
    }
};

// Events logged before the log is open must not be lost: they come after the version and app_open,
// in the order in which they were logged.
TEST_F(CloudTest, WhatHasWaitedFollowsTheStart) {
    GameAnalytics::Log("early", {GameAnalytics::P("day", 1)});
    BuildServices();
    World::Step();
    GameAnalytics::Log("a_little_later");
    EXPECT_FALSE(CloudServices::IsReady());
    Pass(2);
    PushMessages::OnReceived();
    EXPECT_THAT(Events(), ElementsAre("version 1.0.0", "app_open", "early day=1", "a_little_later",
                              "velno_received"));
    EXPECT_THAT(PushMessages::topics, ElementsAre("all", "game_game"));

    BuildServices();  // a later scene brings them as well
    Pass(1);
    EXPECT_TRUE(CloudServices::IsReady());
    EXPECT_EQ(FindAll<CloudServices>().size(), 1);
}

// Subscribing fails here, yet the services must become ready all the same.
TEST_F(CloudTest, WithoutNetworkEventsAreCountedAllTheSame) {
    Device::Now().network = Device::Network::None;
    BuildServices();
    Pass(2);
    EXPECT_TRUE(CloudServices::IsReady());
    EXPECT_TRUE(PushMessages::topics.empty());
}

TEST_F(CloudTest, ANewVersionIsAnnounced) {
    struct Case {
        const char *ours, *remote;
        bool newer;
    };
    // Parts compare as numbers, so 1.10 is above 1.9, and a missing part counts as lower than a 0.
    // What is no version of at least two parts, such as "2" or "soon", announces nothing.
    const Case cases[] = {
        {"1.9", "1.10", true},
        {"1.9", "1.9.0", true},
        {"1.9.0", "1.9", false},
        {"1.9", "1.9", false},
        {"2.0", "1.10.7", false},
        {"1.9", "soon", false},
        {"1.9", "2", false},
        {"1.9", "", false},
    };
    Resources::Replace(
        "Settings", R"({"RemoteConfig": "https://values", "StorePage": "https://store/"})");
    std::string opened;
    // Declared after the string that its listener writes to, so that it is gone before the string
    // is.
    const Subscription pages = Device::OnWebPage.Listen(
        [&](const std::string& page) { opened = page; });
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.ours) + " and " + c.remote);
        World::Clear();
        Platform::Version = c.ours;
        // Otherwise the answer of the case before would still be fresh, and this one would not
        // ask.
        Preferences::Delete("remote_config_read");
        Web::SetStandIn([&](const std::string&) {
            return WebAnswer{
                .ok = true, .text = std::string(R"({"game_version": ")") + c.remote + "\"}"};
        });
        BuildServices();
        Pass(2);
        EXPECT_EQ(Events().back().starts_with("update_available"), c.newer);
        opened.clear();
        EXPECT_EQ(Probe("Btn_UPDATE").Press(), c.newer);
        EXPECT_EQ(opened, c.newer ? "https://store/id.kelvane.game" : "");
    }
}

TEST_F(CloudTest, RemoteValuesAreReadOnceAnHour) {
    Resources::Replace("Settings", R"({"RemoteConfig": "https://values"})");
    struct Case {
        const char* what;
        float minutesLater;
        WebAnswer answer;
        bool asked;
        int64_t price;
    };
    // The minutes add up from case to case. The second lies 30 minutes after the first reading and
    // keeps its 5; the third lies 61 after it and asks again. A failed reading leaves the default
    // of -1 and does not count as one, so the last case asks after a single minute.
    const Case cases[] = {
        {"for the first time", 0, {.ok = true, .text = R"({"price": "5"})"}, true, 5},
        {"soon after it", 30, {.ok = true, .text = R"({"price": "6"})"}, false, 5},
        {"an hour later", 31, {.ok = true, .text = R"({"price": "7"})"}, true, 7},
        {"without network", 61, {.error = "no network"}, true, -1},
        {"a broken answer", 1, {.ok = true, .text = "<html>"}, true, -1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Clock::Hold(Clock::Utc().AddMinutes(c.minutesLater));
        World::Clear();
        bool asked = false;
        Web::SetStandIn([&](const std::string&) { return asked = true, c.answer; });
        BuildServices();
        Pass(2);
        EXPECT_EQ(asked, c.asked);
        EXPECT_EQ(CloudServices::Instance->GetRemoteConfigLong("price", -1), c.price);
        EXPECT_TRUE(CloudServices::IsReady());
    }
}

TEST_F(CloudTest, RemindersLieInTheComingWeek) {
    struct Case {
        Date now;
        int firstReward, firstPlay;  // days from now
    };
    // The times are chosen so that chance cannot matter. At 10:50 the earliest is 11:50, past the
    // last possible reward time of 11:30; at 18:35 it is 19:35, past 19:30 for playing.
    const Case cases[] = {
        {{2027, 1, 1, 8}, 0, 0},
        {{2027, 1, 1, 10, 50}, 1, 0},
        {{2027, 1, 1, 18, 35}, 1, 1},
        {{2027, 1, 1, 23, 30}, 1, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(DateText(c.now, "HH:mm"));
        Clock::Hold(c.now);
        BuildServices();
        Pass(1.5f);
        // The start has already set 14, so this also shows that the old ones are cancelled first.
        World::Pause();  // sets them anew
        const std::vector<Reminder>& reminders = Reminders::Scheduled();
        ASSERT_EQ(reminders.size(), 14);
        for (int i = 0; i < 14; ++i) {
            const Reminder& each = reminders[i];
            const bool play = i >= 7;
            const int day = i % 7;
            EXPECT_EQ(each.id, (play ? 2000 : 1000) + day);
            EXPECT_EQ(each.time.DayNumber() - c.now.DayNumber(),
                day + (play ? c.firstPlay : c.firstReward));
            // Counted from 10:00 or 18:00: half an hour plus up to twelve steps of five minutes.
            const int minutes = each.time.Hour() * 60 + each.time.Minute() - (play ? 18 : 10) * 60;
            EXPECT_TRUE(minutes >= 30 && minutes <= 90 && minutes % 5 == 0) << minutes;
        }
        World::Clear();
    }
}

TEST_F(CloudTest, AMinimisedGameReminds) {
    std::vector<std::string> shown;
    const Subscription desktop = Device::OnNotify.Listen(
        [&](const std::string& title, const std::string&) { shown.push_back(title); });
    BuildServices();
    Pass(1.5f);
    World::Pause();
    // The second rest must show nothing more, as the first has taken out all that was due.
    const auto rest = [](Date until) {
        Clock::Hold(until);
        Device::OnRest();
        Device::OnRest();
    };
    rest({2027, 1, 1, 18, 29});
    EXPECT_THAT(shown, ElementsAre());
    rest({2027, 1, 1, 19, 30});
    EXPECT_THAT(shown, ElementsAre("Time to Play!"));
    // Several of both kinds were missed by now. The latest is the reward of the 4th, due by 11:30
    // at the latest, and it alone is shown.
    rest({2027, 1, 4, 12});  // after a long sleep
    EXPECT_THAT(shown, ElementsAre("Time to Play!", "Your Daily Reward is Ready! 🎁"));
}

}  // namespace
