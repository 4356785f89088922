/*
 * Tests how a rewarded claim ends and when an unasked advert follows a day report. Ask writes both
 * the paid claim and the reason of a refusal into one list, heard, so a single comparison shows
 * what was told, how often and in which order. Time moves only when a test calls Pass, and Watch
 * closes the running advert after the given seconds.
 */
#include "bus_company/shell/CorvaAds.h"

#include "app/adverts/AdvertNetwork.h"
#include "app/adverts/Interstitial.h"
#include "app/adverts/RewardedAdManager.h"
#include "bus_company/screens/TestOverlay.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::StartsWith;

namespace {

class Claims : public TestOverlay {
protected:
    Claims() { SkipGuide(); }

    template <class T> static void Add() {
        World::ActiveScene().Add("Adverts").Add<T>();
        Pass(2);  // until one is ready
    }
    void Ask(const char* placement = "corva_sponsor") {
        CorvaAds::Rewarded(
            placement, [this](const std::string& claim) { heard.push_back(claim); },
            [this](const std::string& why) { heard.push_back(why); });
    }
    static void Watch(float seconds) {
        Pass(seconds);
        Probe("CloseAdvert").Press();
    }

    std::vector<std::string> heard;
};

TEST_F(Claims, ArePaidOnceOrSayWhyNot) {
    struct Case {
        const char *what, *outcome;
        float watched;
        const char* heard;
    };
    Add<RewardedAdManager>();
    for (const Case& c : {
             Case{"watched", "", 9, "corva_sponsor:"},
             Case{"the reward comes after the close", "late reward", 9, "corva_sponsor:"},
             Case{"closed too soon", "", 2, "Ad closed before it finished. No reward."},
             Case{"it does not open", "fails to open", 9, "Ad not ready. Please try again later."},
             Case{"watched again", "", 9, "corva_sponsor:"},
         }) {
        SCOPED_TRACE(c.what);
        heard.clear();
        Preferences::SetText("advert_outcome", c.outcome);
        Pass(2);
        Ask();
        Ask("corva_promo");  // nothing happens while the first one runs
        Watch(c.watched);
        // Leaves time for a reward that comes after the close. ElementsAre then wants exactly one
        // entry, so a claim paid twice, or both paid and refused, fails here.
        Pass(4);
        EXPECT_THAT(heard, ElementsAre(StartsWith(c.heard)));
        EXPECT_EQ(CorvaAds::Pending, "");
    }
}

TEST_F(Claims, FailAtOnceWithoutAnAdvert) {
    // No manager has been added yet, hence "not available"; with a manager but no advert to fill
    // it the answer is "not ready". Neither waits for a frame.
    Ask();
    EXPECT_THAT(heard, ElementsAre("Ad not available. Please try again later."));
    Preferences::SetText("advert_outcome", "no fill");
    Add<RewardedAdManager>();
    Ask();
    EXPECT_EQ(heard.back(), "Ad not ready. Please try again later.");
}

TEST_F(Claims, MayLeadToTheNextOne) {
    Add<RewardedAdManager>();
    // The first claim writes nothing to heard itself, so the one entry must come from the Ask
    // inside its reward.
    CorvaAds::Rewarded("corva_promo", [this](const std::string&) { Ask(); }, {});
    Watch(9);
    Pass(1);
    EXPECT_THAT(heard, ElementsAre("Ad not ready. Please try again later."))
        << "the second claim was heard, and the next advert is only being loaded";
}

TEST_F(Claims, SometimesAnAdvertFollowsTheReportOfTheDay) {
    Preferences::SetInt("adverts_unasked", 1);
    Add<Interstitial>();
    const auto reports = [](int count) {
        for (int i = 0; i < count; ++i)
            CorvaAds::AfterDayReport(Company());
        return AdvertNetwork::Showing();
    };
    EXPECT_FALSE(reports(3));
    Company().S.health = 3;
    EXPECT_FALSE(reports(1)) << "not in a crisis";
    Company().S.health = 2;
    EXPECT_TRUE(reports(1));
    Watch(6);
    EXPECT_FALSE(reports(4)) << "the last one was only just here";
    // Four reports right after an advert bring nothing; 240 seconds later a single one is enough.
    Pass(240);
    EXPECT_TRUE(reports(1));
}

}  // namespace
