/*
 * Checks what GameAnalytics passes to its service, with a Notebook that writes each report down as
 * a line of text. Comparing whole lines covers names, values and the order of parameters and
 * events at once. Several tests need the shared state to be fresh when they begin: no service, an
 * empty queue and the placement "unknown".
 */
#include "app/analytics/Notebook.h"
#include "engine/base/Log.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class GameAnalyticsTest : public TestScene {
protected:
    // GameAnalytics keeps only a pointer to it, so it has to live as long as the test does.
    Notebook service;
};

TEST_F(GameAnalyticsTest, EachEventHasItsParametersInOrder) {
    GameAnalytics::SetService(&service);
    // ItemUnlock, PlayStart and RouteStart take their vehicle from here, hence the 7 in their
    // lines. VehicleSelect and VehicleBuy report their own argument, 3.
    Preferences::SetInt("VehicleID", 7);
    Preferences::SetText("Route_StartCity", "Solo");
    Preferences::SetText("Route_FinishCity", "Malang");

    using A = GameAnalytics;
    struct Case {
        // A plain function pointer, so the lambdas below cannot capture anything and work on
        // static state alone.
        void (*report)();
        std::vector<std::string> events;
    };
    // In the second line of VehicleSelect, ":=" is Notebook's mark for a user property. The income
    // of RouteStart, 5,000,000,000, does not fit in 32 bits and so shows that amounts keep their
    // full width.
    const Case cases[] = {
        {[] { A::AdAppOpenShow(true); }, {"ad_app_open_show ready=1"}},
        {[] { A::AdInterstitialShow("loading", false); },
            {"ad_interstitial_show placement=loading ready=0"}},
        {[] { A::AdRewardRequest("crane"); }, {"ad_reward_request placement=crane"}},
        {[] { A::AdRewardNotReady("crane"); }, {"ad_reward_not_ready placement=crane"}},
        {[] { A::AdRewardComplete("crane"); }, {"ad_reward_complete placement=crane"}},
        {[] { A::AdRewardSkip("crane"); }, {"ad_reward_skip placement=crane"}},
        {[] { A::FeaturedGameView("may"); }, {"featured_game_view campaign=may"}},
        {[] { A::FeaturedGameClick("may"); }, {"featured_game_click campaign=may"}},
        {[] { A::ScreenOpen("garage"); }, {"screen_open screen=garage"}},
        {[] { A::VehicleSelect(3); }, {"vehicle_select vehicle_id=3", "vehicle_id:=3"}},
        {[] { A::VehicleBuy(3, 900); },
            {"vehicle_buy vehicle_id=3 price=900",
                "spend_virtual_currency item_name=vehicle_3 virtual_currency_name=coin value=900"}},
        {[] { A::ItemUnlock("asset", "tent", "coin", 40); },
            {"item_unlock category=asset item=tent vehicle_id=7 method=coin price=40",
                "spend_virtual_currency item_name=asset_tent virtual_currency_name=coin value=40"}},
        {[] { A::ItemUnlock("asset", "tent", "ad", 40); },
            {"item_unlock category=asset item=tent vehicle_id=7 method=ad price=0"}},
        {[] { A::NotEnoughCoin("bill", 300); },
            {"not_enough_coin category=bill price=300 balance=0"}},
        {[] {
             // DisplayBalance is static and outlives this case, so the former function is put
             // back; otherwise later reports would see 250.
             const auto noWallet = std::exchange(A::DisplayBalance, [] { return 250; });
             A::NotEnoughCoin("bill", 300);
             A::DisplayBalance = noWallet;
         },
            {"not_enough_coin category=bill price=300 balance=250"}},
        {[] { A::DailyRewardClaim(2, 50, false); },
            {"daily_reward_claim day=2 amount=50 type=normal",
                "earn_virtual_currency virtual_currency_name=coin value=50 source=daily_reward"}},
        {[] { A::SpinWheel(true, 60, 1); },
            {"spin_wheel type=ad prize=60 ad_spins_used=1",
                "earn_virtual_currency virtual_currency_name=coin value=60 source=spin_ad"}},
        {[] { A::PlayStart("night"); }, {"play_start mode=night vehicle_id=7"}},
        {[] { A::RouteStart("Solo", "Malang", 4, 5'000'000'000); },
            {"route_start from_city=Solo to_city=Malang city_count=4 potential_income=5000000000 "
             "vehicle_id=7"}},
        {[] { A::RouteRewardClaim(true, 80); },
            {"route_reward_claim type=double amount=80",
                "earn_virtual_currency virtual_currency_name=coin value=80 source=route_double"}},
    };
    for (const Case& c : cases) {
        // Each case is compared with the whole list, so events left from the one before would make
        // it fail.
        service.events.clear();
        c.report();
        EXPECT_EQ(service.events, c.events);
    }
}

TEST_F(GameAnalyticsTest, ARouteCountsItsTimeAndItsCranes) {
    GameAnalytics::SetService(&service);
    // No route has begun, so the start time is still negative and the duration is 0.
    GameAnalytics::RouteQuit();
    GameAnalytics::RouteBegin();
    // The clock's scale is zero, yet 95 seconds are expected below, because routes are timed with
    // Clock::RealTime.
    Clock::SetScale(0);
    World::Step(95.7f);
    GameAnalytics::CraneUse(true);
    GameAnalytics::CraneUse(false);
    GameAnalytics::RouteFinish("Solo", "Tegal", 70);
    GameAnalytics::RouteQuit();
    // Begins afresh: the next finish reports 0 seconds and 0 cranes, not the 95 and 2 of the route
    // before.
    GameAnalytics::RouteBegin();
    GameAnalytics::RouteFinish("Tegal", "Solo", 70);
    EXPECT_THAT(service.events,
        ElementsAre("route_quit from_city= to_city= duration_sec=0 finished=0",
            "crane_use method=test from_city= to_city=", "crane_use method=ad from_city= to_city=",
            "route_finish from_city=Solo to_city=Tegal reward=70 duration_sec=95 crane_count=2",
            "route_quit from_city= to_city= duration_sec=95 finished=1",
            "route_finish from_city=Tegal to_city=Solo reward=70 duration_sec=0 crane_count=0"));
}

TEST_F(GameAnalyticsTest, EventsWaitForTheService) {
    // Leaves one free place in a queue of 100. VehicleBuy fills it with its first event, and the
    // spending event is dropped.
    for (int i = 0; i < 99; ++i)
        GameAnalytics::Log("event " + std::to_string(i));
    GameAnalytics::VehicleBuy(1, 5);  // two events, and room for one
    // Without a service this must leave the queue as it is; the 100 events are still expected
    // later.
    GameAnalytics::Flush();

    GameAnalytics::SetService(&service);
    // Goes past the queue, so it arrives alone while 100 events wait.
    GameAnalytics::Send("app_open");
    EXPECT_THAT(service.events, ElementsAre("app_open"));
    // Log flushes before it sends, which makes 1 + 100 + 1 = 102 events, with those that waited at
    // 1 to 100.
    GameAnalytics::Log("later");
    ASSERT_EQ(service.events.size(), 102);
    EXPECT_EQ(service.events[1], "event 0");
    EXPECT_EQ(service.events[100], "vehicle_buy vehicle_id=1 price=5");
    EXPECT_EQ(service.events[101], "later");
}

TEST_F(GameAnalyticsTest, AFailingReportIsLost) {
    std::vector<std::string> warnings;
    const Subscription log = Log::OnMessage.Listen(
        [&](const LogMessage& message) { warnings.push_back(message.text); });
    GameAnalytics::SetService(&service);
    service.error = "no network";
    GameAnalytics::ScreenOpen("home");
    service.error.clear();
    GameAnalytics::ScreenOpen("garage");
    EXPECT_THAT(warnings, ElementsAre("[Analytics] gagal kirim screen_open: no network"));
    // Notebook writes an event down even when it answers with an error. Two entries therefore mean
    // that the failed one was not sent again.
    EXPECT_EQ(service.events.size(), 2);
}

TEST_F(GameAnalyticsTest, LongTextsAreCut) {
    // These are 101 characters but 103 bytes in UTF-8. The cut counts characters, so one whole "é"
    // remains.
    const EventParameter parameter = GameAnalytics::P("detail", std::string(99, 'x') + "éé");
    EXPECT_EQ(std::get<std::string>(parameter.value), std::string(99, 'x') + "é");
}

TEST_F(GameAnalyticsTest, AnAdvertHasAPlacement) {
    EXPECT_EQ(GameAnalytics::CurrentAdPlacement(), "unknown");
    GameAnalytics::SetAdPlacement("crane");
    EXPECT_EQ(GameAnalytics::CurrentAdPlacement(), "crane");
    GameAnalytics::SetAdPlacement("");
    EXPECT_EQ(GameAnalytics::CurrentAdPlacement(), "unknown");
}

}  // namespace
