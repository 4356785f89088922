/*
 * Plays adverts in a simulated world: a test names an outcome, adds the component under test to
 * the active scene, steps the frames until an advert has loaded, then shows it and presses its
 * close button. Results are read from the analytics notebook, the preferences, the sound pause and
 * the canvas. Loading takes some frames, so a test that needs a ready advert lets a few seconds
 * pass first.
 */
#include "app/adverts/AdAudio.h"
#include "app/adverts/AppOpen.h"
#include "app/adverts/CarWashAds.h"
#include "app/adverts/ConsentPrompt.h"
#include "app/adverts/RewardedAdManager.h"
#include "app/adverts/TestAds.h"
#include "app/analytics/Notebook.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Probe.h"
#include "engine/sound/Sounds.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class AdvertsTest : public CanvasTest {
protected:
    AdvertsTest() {
        GameAnalytics::SetService(&reported);
        Preferences::SetInt("adverts_unasked", 1);
        AdAudio::Boot();
    }

    static void Pass(float seconds) {
        // The bound is 0.01 rather than 0 because repeated subtraction of 0.05 leaves a rounding
        // rest, which could cost one frame more. Pass(0.1f) makes two steps.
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

    Notebook reported;
};

TEST_F(AdvertsTest, OnlyAWatchedAdvertPays) {
    struct Case {
        const char *what, *outcome;
        float watched;
        int payments;
        std::vector<std::string> events;
    };
    // A rewarded advert runs for 8 seconds, so 9 is enough to earn the reward and 3 is not. An
    // advert that fails to open is reported as requested only: no close happens, so no skip is
    // counted.
    const Case cases[] = {
        {"watched to its end", "", 9, 1,
            {"ad_reward_request placement=spin", "ad_reward_complete placement=spin"}},
        {"closed too soon", "", 3, 0,
            {"ad_reward_request placement=spin", "ad_reward_skip placement=spin"}},
        {"the network forgets the reward", "no reward", 9, 0,
            {"ad_reward_request placement=spin", "ad_reward_skip placement=spin"}},
        {"the reward comes after the close", "late reward", 9, 1,
            {"ad_reward_request placement=spin", "ad_reward_complete placement=spin"}},
        {"it does not open", "fails to open", 9, 0, {"ad_reward_request placement=spin"}},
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
        // This holds even for the advert that fails to open, since the failure is told in a later
        // frame.
        EXPECT_TRUE(manager.IsShowing());
        EXPECT_TRUE(Sounds::Paused());
        Watch(c.watched);
        EXPECT_FALSE(manager.IsShowing());
        // The skip is reported only once 1.5 seconds have gone by after the close without a
        // reward, so the events are compared after 3.
        Pass(3);
        EXPECT_FALSE(Sounds::Paused());
        EXPECT_EQ(payments, c.payments);
        EXPECT_EQ(reported.events, c.events);
    }
}

TEST_F(AdvertsTest, WhoReadsThatHeHasEarnedItMayCloseTheGame) {
    RewardedAdManager& manager = Add<RewardedAdManager>();
    Pass(2);
    manager.ShowAd([] { Preferences::SetInt("coins", Preferences::GetInt("coins") + 1); });
    // Steps frame by frame to stop at the first one that shows the text. The assertion also ends
    // the loop if the advert goes away without it.
    while (!Probe("Reward earned").Found()) {
        ASSERT_TRUE(manager.IsShowing());
        EXPECT_EQ(Preferences::GetInt("coins"), 0);
        World::Step(0.05f);
    }
    Preferences::Forget();  // the game is killed
    // The coin must already be stored while the advert is still up. Closing it afterwards must not
    // pay a second time.
    EXPECT_EQ(Preferences::GetInt("coins"), 1);
    Pass(5);
    Probe("CloseAdvert").Press();
    Pass(3);
    EXPECT_EQ(Preferences::GetInt("coins"), 1);
}

TEST_F(AdvertsTest, WhenNoneIsReadyThePlayerIsTold) {
    Expect("no fill");
    RewardedAdManager& manager = Add<RewardedAdManager>();
    manager.ModalAdsNotReady = World::ActiveScene().Add("NotReady");
    manager.ModalAdsNotReady->SetActive(false);
    Pass(2);
    int payments = 0;
    CarWashAds::Rewarded("promo", [&] { ++payments; });
    EXPECT_TRUE(manager.ModalAdsNotReady->Active());
    EXPECT_FALSE(manager.IsShowing());

    manager.ModalAdsNotReady->SetActive(false);
    Expect("fails to open");
    // One second more than the manager's retry delay of 15.
    Pass(16);  // it tries again by itself
    manager.ShowAd({});
    Pass(0.1f);
    EXPECT_TRUE(manager.ModalAdsNotReady->Active());

    Expect("");
    Pass(2);
    manager.ShowAd({});
    Watch(9);
    Pass(2);
    EXPECT_EQ(payments, 0);
    // ShowAd clears the placement once it has read it, so only the first event says promo and the
    // later calls, which name none, are reported as unknown.
    EXPECT_THAT(reported.events,
        ElementsAre("ad_reward_not_ready placement=promo", "ad_reward_request placement=unknown",
            "ad_reward_request placement=unknown", "ad_reward_complete placement=unknown"));
}

TEST_F(AdvertsTest, AdvertsComeBackWithTheNetwork) {
    Device::Now().network = Device::Network::None;
    RewardedAdManager& manager = Add<RewardedAdManager>();
    // Asks by showing, so a true answer leaves an advert on the screen.
    const auto ready = [&manager] {
        manager.ShowAd({});
        return manager.IsShowing();
    };
    Pass(20);
    EXPECT_FALSE(ready());
    Device::Now().network = Device::Network::Carrier;
    Pass(4);
    // Four of the five settling seconds have passed here. If the change did not restart the wait,
    // loading would begin one second later; as it is, it begins after about five, and the advert
    // is ready by 6.5.
    Device::Now().network = Device::Network::Local;  // waits anew
    Pass(5.5f);
    EXPECT_FALSE(AdvertNetwork::Showing());
    Pass(1);
    EXPECT_TRUE(ready());
}

TEST_F(AdvertsTest, EachSceneHasItsManager) {
    RewardedAdManager& first = Add<RewardedAdManager>();
    Add<RewardedAdManager>();
    EXPECT_EQ(RewardedAdManager::Instance, &first);
    // The second manager asks for its own destruction while it is created; the count is taken
    // after a step, when it is gone.
    World::Step();
    EXPECT_EQ(FindAll<RewardedAdManager>().size(), 1);
    first.Owner().Destroy();
    // The macro takes Instance by reference and compares it after Add has run, so it sees the new
    // manager whichever argument is evaluated first.
    EXPECT_EQ(RewardedAdManager::Instance, &Add<RewardedAdManager>());
}

TEST_F(AdvertsTest, AdvertsKeepTheirDistance) {
    Interstitial& interstitial = Add<Interstitial>();
    Pass(2);
    EXPECT_TRUE(CarWashAds::TryInterstitial());
    // A gap of 0 passes the test of time, so it is the advert already used up that refuses.
    EXPECT_FALSE(CarWashAds::TryInterstitial(0)) << "one is on the screen";
    Watch(5);
    // Together with the 5 seconds of watching this makes 60 since the advert came up: too few for
    // the usual gap of 180, just enough for a gap of 60.
    Pass(60 - 5);
    EXPECT_FALSE(CarWashAds::TryInterstitial());
    EXPECT_TRUE(CarWashAds::TryInterstitial(60));
    Watch(5);

    for (int car = 1; car <= 6; ++car)
        CarWashAds::OnCarWashed(&interstitial);
    EXPECT_FALSE(AdvertNetwork::Showing()) << "the last one was only just here";
    Pass(180);
    // The seventh car brings no interstitial and so shows nothing, but the count is kept, and the
    // eighth car gets the advert at once.
    CarWashAds::OnCarWashed(nullptr);
    CarWashAds::OnCarWashed(&interstitial);
    EXPECT_TRUE(AdvertNetwork::Showing());
    Watch(5);
    Pass(180);
    // The count began again at 0 with the last advert, so five cars are one short although the gap
    // is long enough.
    for (int car = 1; car <= 5; ++car)
        CarWashAds::OnCarWashed(&interstitial);
    EXPECT_FALSE(AdvertNetwork::Showing());
}

TEST_F(AdvertsTest, WhoWaitsForAnInterstitialAlwaysGoesOn) {
    Interstitial& interstitial = Add<Interstitial>();
    int closed = 0;
    const auto show = [&] { interstitial.ShowAd([&closed] { ++closed; }); };
    show();
    EXPECT_EQ(closed, 1) << "none was ready";
    Pass(2);
    show();
    Pass(2);
    EXPECT_EQ(closed, 1);
    // With the 2 seconds before, 5 have passed, and an interstitial can be closed after 4.
    Watch(3);
    EXPECT_EQ(closed, 2);

    Expect("fails to open");
    Pass(2);
    show();
    Pass(1);
    EXPECT_EQ(closed, 3);
    EXPECT_FALSE(Sounds::Paused());
}

TEST_F(AdvertsTest, AWindowThatComesBackShowsAFreshAdvert) {
    struct Case {
        float hoursAway;
        bool shown;
    };
    // An advert stays fresh for 240 minutes from its loading. 3.98 hours are 238.8 minutes, which
    // leaves room for the seconds passed before; after 4 hours it has expired.
    for (const Case& c : {Case{3.98f, true}, Case{4, false}}) {
        SCOPED_TRACE(c.hoursAway);
        AppOpen& appOpen = Add<AppOpen>();
        Pass(2);
        World::Pause();
        Clock::Hold(Clock::Utc().AddMinutes(60 * c.hoursAway));
        World::Resume();
        EXPECT_EQ(AdvertNetwork::Showing(), c.shown);
        Watch(5);
        appOpen.Owner().Destroy();
    }
}

TEST_F(AdvertsTest, SoundComesBackEvenIfTheAdvertSaysNothing) {
    AdAudio::Pause();
    AdAudio::Resume();
    EXPECT_TRUE(Sounds::Paused());
    World::Step();
    EXPECT_FALSE(Sounds::Paused());

    AdAudio::Pause();
    Pass(0.5f);
    // Focus gained within a second of the pause is taken for the advert's own opening and ignored.
    // The next one comes after 1.5 seconds and brings the sound back.
    World::Focus(true);
    EXPECT_TRUE(Sounds::Paused());
    Pass(1);
    World::Focus(true);
    EXPECT_FALSE(Sounds::Paused());

    Sounds::SetPaused(true);  // by the game
    AdAudio::Pause();
    AdAudio::Resume();
    World::Step();
    EXPECT_TRUE(Sounds::Paused());
}

TEST_F(AdvertsTest, TheGameBelowHearsNoKeys) {
    RewardedAdManager& manager = Add<RewardedAdManager>();
    Pass(2);
    manager.ShowAd({});
    // Lets the advert start and begin to listen for input before the key is pressed.
    World::Step();
    Input::PressKey(Key::Escape, true);
    World::Step();
    EXPECT_FALSE(Input::Held(Key::Escape));
}

TEST_F(AdvertsTest, ConsentIsAskedForUntilItIsGiven) {
    // Two showings are still due. The prompt goes on by itself after the first, and the count
    // falls to 1 and then to 0.
    Preferences::SetInt("consent_showings", 2);
    Add<ConsentPrompt>();
    Pass(2);
    EXPECT_EQ(Preferences::GetInt("consent_showings"), 1);
    Pass(10);
    EXPECT_EQ(Preferences::GetInt("consent_showings"), 0);
}

TEST_F(AdvertsTest, AMachineKeepsItsName) {
    const std::string id = TestAds::GetDeviceID();
    // An MD5 digest is written as 32 hexadecimal digits.
    EXPECT_EQ(id.size(), 32);
    EXPECT_EQ(TestAds::GetDeviceID(), id);
}

}  // namespace
