/*
 * Runs rewarded adverts one at a time and decides when a full-screen advert may follow a day
 * report. Rewarded opens a claim and shows the advert; Pump then watches it until it ends in a
 * reward or a failure. Pending holds the id of the open claim and is empty when there is none, and
 * current belongs to it, so the two are set and cleared together. The times and the report count
 * kept beside them space out the adverts after reports.
 */
#include "bus_company/shell/CorvaAds.h"

#include "app/adverts/CarWashAds.h"
#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"
#include "engine/objects/World.h"

#include <atomic>
#include <set>

namespace {

// Real times, in seconds.
constexpr double RewardGrace = 2;  // after the advert has closed
constexpr double GiveUpAfter = 120;
// So far in the past that gaps of up to 999 seconds count as over from the start.
constexpr double Never = -999;

// TX
constexpr const char *NotThere = "Ad not available. Please try again later.",
                     *NotReady = "Ad not ready. Please try again later.",
                     *ClosedEarly = "Ad closed before it finished. No reward.";

struct Claim {
    CorvaAds::Reward onReward;
    CorvaAds::Failure onFail;
    double since = 0;
    double closedAt = -1;  // -1 while the advert is on the screen
    // Shared with the advert's callback, which may come late or from another thread. Each claim
    // has its own flag, so a late signal from an old advert cannot pay a new claim.
    std::shared_ptr<std::atomic<bool>> rewarded;
};
Claim current;
std::set<std::string> granted;
double lastRewarded = Never, lastInterstitial = Never;
int reports = 0;  // closed since the last interstitial

const Subscription clears = World::OnClear().Listen([] {
    CorvaAds::Pending.clear();
    current = {};
    granted.clear();
    lastRewarded = lastInterstitial = Never;
    reports = 0;
});

bool Showing() {
    const RewardedAdManager* manager = RewardedAdManager::Instance.Get();
    return manager && manager->IsShowing();
}

bool FailedToOpen() {
    const RewardedAdManager* manager = RewardedAdManager::Instance.Get();
    return manager && manager->FailedToOpen();
}

}  // namespace

std::string CorvaAds::NewClaim(const std::string& placement) {
    char id[40];
    std::snprintf(id, sizeof(id), ":%llx%x", static_cast<unsigned long long>(Clock::UtcTicks()),
        unsigned(Random::Int(0, 0xFFFE)));
    return placement + id;
}

void CorvaAds::Rewarded(const std::string& placement, Reward onReward, Failure onFail) {
    // A second request while one is open is dropped, and neither of its callbacks is called.
    if (!Pending.empty()) return;
    CorvaAdPump::Ensure();
    RewardedAdManager* manager = RewardedAdManager::Instance.Get();
    Pending = NewClaim(placement);
    current = {std::move(onReward), std::move(onFail), Clock::RealTime()};
    if (!manager) return Fail(NotThere);
    current.rewarded = std::make_shared<std::atomic<bool>>(false);
    GameAnalytics::SetAdPlacement(placement);
    // Must be read before ShowAd. Afterwards, an older advert still on the screen would look like
    // the new one having opened.
    const bool covered = manager->IsShowing();  // by the advert whose reward asks for the next one
    manager->ShowAd([signal = current.rewarded] { *signal = true; });
    if (covered || !manager->IsShowing()) Fail(NotReady);
}

bool CorvaAds::Busy() {
    return !Pending.empty() || AdvertNetwork::Showing();
}

void CorvaAds::Pump() {
    if (Pending.empty()) return;
    const double now = Clock::RealTime();
    // Tested before any failure, so a reward that has arrived counts even if the time limit passed
    // in the same frame.
    if (*current.rewarded) {
        // Forgotten first, since the reward may begin the next claim.
        const std::string claim = std::exchange(Pending, {});
        const Claim finished = std::exchange(current, {});
        // An id pays once at most.
        if (!granted.insert(claim).second) return;
        lastRewarded = now;
        const Preferences::Together reward;  // on the disk when it ends
        return finished.onReward(claim);
    }
    // Comes before the time limit, which therefore does not cut off an advert still on the screen.
    if (Showing()) {
        current.closedAt = -1;
    } else if (FailedToOpen()) {
        Fail(NotReady);
    } else if (now - current.since > GiveUpAfter) {
        Fail(NotThere);
    } else if (current.closedAt < 0) {
        // The signal can arrive shortly after the advert closes, so this only starts the grace
        // period. Closed at 50, the claim fails once the clock is past 52.
        current.closedAt = now;
    } else if (now - current.closedAt > RewardGrace) {
        Fail(ClosedEarly);
    }
}

void CorvaAds::Fail(const char* why) {
    Pending.clear();
    // Emptied before the callback runs, so the callback can already start another claim.
    const Claim failed = std::exchange(current, {});
    if (failed.onFail) failed.onFail(TX::T(why));
}

void CorvaAds::AfterDayReport(const CorvaSim& sim) {
    const EconomyDef& economy = sim.E();
    // Counted even when no advert follows, and set back only after one was shown. A report held
    // back by a crisis or a time gap thus still counts towards the next.
    ++reports;
    const double now = Clock::RealTime();
    if (!Pending.empty() || !sim.S.tutorialDone || sim.S.health >= CorvaSim::CashCrisis ||
        reports < economy.interstitialEveryReports ||
        now - lastInterstitial < economy.interstitialMinGapSec ||
        now - lastRewarded < economy.interstitialAfterRewardedSec)
        return;
    if (!CarWashAds::TryInterstitial()) return;  // the next report tries again
    reports = 0;
    lastInterstitial = now;
}

void CorvaAdPump::Ensure() {
    static Ref<CorvaAdPump> pump;
    // If the pump's object is gone, the reference tests false and a new one is made.
    if (pump) return;
    Object& object = World::ActiveScene().Add("CorvaAdPump");
    object.Keep();
    pump = object.Add<CorvaAdPump>();
}
