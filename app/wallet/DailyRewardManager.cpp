/*
 * Works out from the stored last claim and streak whether a reward is due, shows it on the panel
 * and pays it into the wallet. CheckRewardStatus sets the whole state and redraws; it runs at the
 * start, when another mode has claimed, when the countdown ends and around a payment. Both ways to
 * claim end in Claim, which checks once more before it pays. OnCreate has to gather the parts of
 * the slots first, since drawing reaches for them by index.
 */
#include "app/wallet/DailyRewardManager.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/cloud/MobileNotificationManager.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "app/wallet/SealedNumber.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/sequences/Waits.h"

namespace {

// Counts from 0 the day that is to be claimed next. An edited one reads as none and so starts
// again from the first day.
constexpr SealedNumber Streak{
    DailyRewardManager::STREAK_KEY, "Game_Daily_Streak_Check", "DailyRewardSalt"};
constexpr const char* ClaimFormat = "yyyy-MM-dd HH:mm:ss";
// TX
constexpr const char *Title = "DAILY REWARD", *Today = "TODAY",
                     *WrongClock = "INVALID TIME SETTINGS";

constexpr int Days = DailyRewardManager::coinRewards.size();

std::optional<Date> LastClaim() {
    return ReadDate(Preferences::GetText(DailyRewardManager::LAST_CLAIM_KEY), ClaimFormat);
}

// The flag is static and outlives a change of scene. Clearing the world lets the panel open by
// itself again.
const Subscription clears = World::OnClear().Listen(
    [] { DailyRewardManager::hasShownThisSession = false; });

}  // namespace

void DailyRewardManager::OnCreate() {
    MobileNotificationManager::dailyReward = true;
    for (const Ref<Object>& slot : daySlots) {
        dayTexts.push_back(slot->Below("DayText")->Get<Text>());
        rewardTexts.push_back(slot->Below("RewardText")->Get<Text>());
        checkMarks.push_back(slot->Below("CheckMark"));
        todayGlows.push_back(slot->Below("TodayGlow")->Get<Image>());
        // Just one slot has rays, so the others must not overwrite the reference with nothing.
        if (const Object* rays = slot->Below("Rays")) day7Rays = rays->Get<Box>();
    }
}

void DailyRewardManager::OnStart() {
    rewardPanel->SetActive(false);
    CheckRewardStatus();
    others = Preferences::OnOthersChanged.Listen([this] {
        // Any preference may have changed. The work is done when the stored claim differs from the
        // one known here.
        if (LastClaim() != lastClaim) CheckRewardStatus();
    });
    if (!Preferences::Has(FIRST_TIME_KEY)) {  // the player has enough to look at already
        Preferences::SetInt(FIRST_TIME_KEY, 1);
        Preferences::Save();
    } else if (canClaimToday && !hasShownThisSession) {
        ShowDailyReward();
        hasShownThisSession = true;
    }
}

void DailyRewardManager::CheckRewardStatus() {
    // The clamp keeps the streak a valid index into coinRewards.
    currentStreak = std::clamp(Streak.Read().value_or(0), 0, Days - 1);
    lastClaim = LastClaim();

    const Date now = Clock::Local();
    timeManipulationDetected = lastClaim && now < *lastClaim;
    // Counts calendar days, not spans of 24 hours: a claim at 23:59 and the next at 00:01 are one
    // day apart. Without any claim it is 1, which allows the first and does not count as a missed
    // day.
    const int daysSince = lastClaim ? now.DayNumber() - lastClaim->DayNumber() : 1;
    canClaimToday = !timeManipulationDetected && daysSince > 0;
    // After a claim on the 9th, the 11th gives 2: the 10th was missed and the streak falls to 0.
    if (canClaimToday && daysSince > 1) {
        currentStreak = 0;
        Streak.Write(currentStreak);
        Preferences::Save();
    }
    UpdateVisuals();
}

void DailyRewardManager::ClaimNormal() {
    if (isProcessingClaim || !canClaimToday) return;
    isProcessingClaim = true;
    // The day counts from 1 and the index from 0: a streak of 2 claims day 3 for 200,000.
    Claim(currentStreak + 1, coinRewards[currentStreak], false);
    // Holds off a second press for a second of real time. OnDisable frees the flag as well.
    AfterReal(1, [this] { isProcessingClaim = false; });
}

void DailyRewardManager::ClaimDouble() {
    const Ref<RewardedAdManager> adverts = RewardedAdManager::Instance;
    if (isProcessingClaim || !canClaimToday || !adverts || !CurrencyManager::Instance) return;
    isProcessingClaim = true;
    GameAnalytics::SetAdPlacement("daily_reward_double");
    adverts->ShowAd(
        [claims = Ref(*this), day = currentStreak + 1, amount = 2 * coinRewards[currentStreak]] {
            if (claims) claims->Claim(day, amount, true);
        });
    Start(FreeClaimAfterAdvert());
}

// Nobody tells of an advert that ends without reward, and one that pays may do so a little after
// its end.
Routine DailyRewardManager::FreeClaimAfterAdvert() {
    const auto showing = [] {
        return RewardedAdManager::Instance && RewardedAdManager::Instance->IsShowing();
    };
    // An advert that did not open frees the buttons without a wait.
    if (showing()) {
        co_await Until([showing] { return !showing(); });
        co_await RealSeconds(2);
    }
    isProcessingClaim = false;
}

void DailyRewardManager::Claim(int day, int amount, bool doubled) {
    // A crash can neither lose the reward nor pay it twice.
    const Preferences::Together together;
    // The reward of an advert may come so late that today's has been claimed without it, and another
    // mode may have paid it out.
    CheckRewardStatus();
    // Judges by the state that has just been read again. A claim made in the meantime, here or in
    // another mode, ends it without payment.
    if (!canClaimToday || !CurrencyManager::Instance) return;

    GameAnalytics::DailyRewardClaim(day, amount, doubled);
    // Day 3 stores 3, the index of the fourth day; day 7 stores 0 and a new week begins.
    Streak.Write(day % Days);
    Preferences::SetText(LAST_CLAIM_KEY, DateText(Clock::Local(), ClaimFormat));
    CurrencyManager::Instance->AddMoney(amount);
    // Reads back what was written, so that the panel turns to the countdown and a further claim is
    // refused.
    CheckRewardStatus();
    SoundManager::playEarnMoney();
}

void DailyRewardManager::ShowDailyReward() {
    motion.Open(*this, rewardPanel, panelContent, animDuration);
    SoundManager::playClick();
}

void DailyRewardManager::ClosePanel() {
    motion.Close(*this, rewardPanel, panelContent, animDuration);
    SoundManager::playClick();
}

void DailyRewardManager::UpdateVisuals() {
    mainTitleText->Set(Title);
    progressText->Set(" DAY " + Digits(currentStreak + 1) + " / " + Digits(Days));
    buttonSet->SetActive(canClaimToday);
    timerSet->SetActive(!canClaimToday);
    for (const Ref<UIWiggle>& each : attentionWiggles)
        each->SetEnabled(canClaimToday);
    // Otherwise CountDown writes the timer, and OnFrame does not call it while the clock is wrong.
    if (timeManipulationDetected) timerText->Set(WrongClock);

    for (int i = 0; i < Days; ++i) {
        const bool today = canClaimToday && i == currentStreak;
        dayTexts[i]->Set(today ? Today : "DAY " + Digits(i + 1));
        rewardTexts[i]->Set(NumberText(coinRewards[i], "N0"));
        // Ticks the days before the next one. After the seventh the streak is 0 and no tick is
        // left.
        checkMarks[i]->SetActive(i < currentStreak);
        todayGlows[i]->Owner().SetActive(today);

        Outline& outline = *daySlots[i]->Get<Outline>();
        outline.color = today ? activeOutlineColor : lockedOutlineColor;
        outline.distance = today ? float2(3, -3) : float2(1, -1);
    }
}

void DailyRewardManager::OnFrame(float) {
    if (rewardPanel->Active()) Shine();
    // Runs with the panel closed too, so that the new day is noticed at midnight.
    if (lastClaim && !canClaimToday && !timeManipulationDetected) CountDown();
}

void DailyRewardManager::Shine() {
    const double time = Clock::RealTime();
    // The opacity swings between 0.2 and 0.9. It follows real time and so goes on while the game
    // is paused.
    for (const Ref<Image>& glow : todayGlows)
        glow->SetColor(glow->Color().WithAlpha(0.55f + 0.35f * float(std::sin(4 * time))));
    // A full turn takes 24 seconds. The remainder is taken in double, before a large time would
    // lose its fractions as a float.
    day7Rays->SetTurn(float(std::fmod(-15 * time, 360)));
}

// Until the midnight after the last claim. The next midnight from now would never come.
void DailyRewardManager::CountDown() {
    const Date nextClaim = Date(lastClaim->Year(), lastClaim->Month(), lastClaim->Day()).AddDays(1);
    const int64_t ticks = nextClaim.Ticks() - Clock::Local().Ticks();
    // The check allows the next claim, and with that the countdown stops.
    if (ticks <= 0) return CheckRewardStatus();
    const int64_t left = ticks / Date::TicksPerSecond;
    // 7384 seconds read 02:03:04.
    timerText->Set(*Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60));
}

void DailyRewardManager::Debug_ResetTime() {
    // Without a last claim one day counts as passed, so the streak is kept and its next reward can
    // be claimed at once.
    Preferences::Delete(LAST_CLAIM_KEY);
    Preferences::Save();
    CheckRewardStatus();
}

void DailyRewardManager::Debug_ResetAll() {
    Streak.Delete();
    Preferences::Delete(FIRST_TIME_KEY);
    // Comes last, because it also saves the deletions above and brings the panel up to date.
    Debug_ResetTime();
}
