/*
 * Decides whether a spin is allowed, draws its prize before the wheel turns and pays it when the
 * wheel stands. Draw adds the prize to the stored Won, and PayOut moves Won into the wallet at the
 * start, after each turn and on disabling, so a turn cut short still pays. An advert's prize waits
 * in adPrize until the advert has gone.
 */
#include "driving/menu/wheel/SpinWheelManager.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "app/wallet/SealedNumber.h"
#include "driving/menu/wheel/SpinPrizes.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"

namespace {

constexpr const char *LastFree = "Game_Spin_LastFree", *AdDate = "Game_Spin_AdDate";
constexpr SealedNumber AdCount{"Game_Spin_AdCount", "Game_Spin_AdCount_Check", "SpinSalt"};
// Drawn, but not in the wallet yet: the wheel still turns, or the game ended before it stood.
constexpr SealedNumber Won{"Game_Spin_Won", "Game_Spin_Won_Check", "SpinSalt"};
// The same in every language: whoever changes his keeps his spins.
constexpr const char* Written = "yyyy-MM-dd HH:mm:ss";

std::string Today() {
    return DateText(Clock::Local(), "yyyyMMdd");
}

}  // namespace

void SpinWheelManager::OnStart() {
    PayOut();
    CheckSpinStatus();
}

void SpinWheelManager::OnFrame(float) {
    UpdatePendingAdSpin();
    UpdateTimerToMidnight();
    MoveDecorations(Clock::RealFrameTime());
}

void SpinWheelManager::CheckSpinStatus() {
    const Date now = Clock::Local();
    lastFree = ReadDate(Preferences::GetText(LastFree), Written);
    timeManipulationDetected = lastFree && now < *lastFree;
    // Calendar days count, not 24 hours: after a spin at 23:59 the next is free at midnight. While
    // the last spin lies in the future, none is free.
    canFreeSpin = !timeManipulationDetected &&
                  (!lastFree || now.DayNumber() > lastFree->DayNumber());
    adSpinsUsed = 0;
    // A count from another day is ignored. One that cannot be read counts as the day's maximum, so
    // damaging it gains nothing.
    if (Preferences::GetText(AdDate) == Today())
        adSpinsUsed = std::max(AdCount.Read().value_or(MaxAdSpinsPerDay), 0);
    RefreshUI();
}

void SpinWheelManager::SpinFree() {
    if (isSpinning || !canFreeSpin) return;
    lastFree = Clock::Local();
    // Stored before the wheel turns, so leaving halfway does not give the spin back.
    Preferences::SetText(LastFree, DateText(*lastFree, Written));
    canFreeSpin = false;
    SoundManager::playClick();
    StartSpin(Draw(), false);
}

void SpinWheelManager::SpinWithAd() {
    // An adPrize of 0 or more is a spin already won that has yet to turn; another advert would
    // overwrite it.
    if (isSpinning || adPrize >= 0 || adSpinsUsed >= MaxAdSpinsPerDay) return;
    SoundManager::playClick();
    if (!RewardedAdManager::Instance) return;
    GameAnalytics::SetAdPlacement("spin_wheel");
    RewardedAdManager::Instance->ShowAd([self = Ref(this)] {
        if (self) self->WinAdSpin();
    });
}

// The spin is used up and its prize is his from now on. The wheel turns once he can see it.
void SpinWheelManager::WinAdSpin() {
    Preferences::SetText(AdDate, Today());
    AdCount.Write(++adSpinsUsed);
    adPrize = Draw();
}

void SpinWheelManager::UpdatePendingAdSpin() {
    constexpr double Breath = 0.4;
    if (adPrize < 0) return;
    const double now = Clock::RealTime();
    // Each frame with an advert or a turning wheel pushes the start on, so the spin begins 0.4 s
    // after both are over. The exchange empties adPrize, so that it turns only once.
    if (AdvertNetwork::Showing() || isSpinning)
        adSpinReadyTime = now + Breath;
    else if (now >= adSpinReadyTime)
        StartSpin(std::exchange(adPrize, -1), true);
}

// In one write the spin is used up and its prize is his.
int SpinWheelManager::Draw() {
    // A named local that lives until the return, so it spans the writes inside PickPrizeIndex as
    // well as the one to Won.
    const Preferences::Together spinAndPrize;
    const int prize = SpinPrizes::PickPrizeIndex();
    // Adds to what is still owed: with 25,000 unpaid and 50,000 drawn, Won becomes 75,000.
    Won.Write(Won.Read().value_or(0) + SpinPrizes::coins[prize]);
    return prize;
}

void SpinWheelManager::StartSpin(int prize, bool withAd) {
    // The prize is known before the wheel turns, so the fanfare can be made in the meantime, and
    // only if there is none yet.
    if (prize == SpinPrizes::Jackpot && !fanfare) Start(MakeFanfare());
    Start(SpinRoutine(prize, withAd));
}

Routine SpinWheelManager::SpinRoutine(int prize, bool withAd) {
    isSpinning = true;
    RefreshUI();
    co_await TurnTo(prize);
    lastPrizeIndex = prize;
    PayOut();
    if (prize != SpinPrizes::Jackpot) SoundManager::playEarnMoney();
    GameAnalytics::SpinWheel(withAd, SpinPrizes::coins[prize], adSpinsUsed);
    ShowResult(prize);
    isSpinning = false;
    RefreshUI();
}

void SpinWheelManager::PayOut() {
    const Preferences::Together onlyOnce;
    const int won = Won.Read().value_or(0);
    // Without a wallet the prize stays in Won for a later call. Once paid it is deleted, so
    // calling again does nothing.
    if (won <= 0 || !CurrencyManager::Instance) return;
    Won.Delete();
    CurrencyManager::Instance->AddMoney(won);
}

// Whoever leaves while it turns has won all the same.
void SpinWheelManager::OnDisable() {
    PayOut();
}

// ---- What the buttons do ----

void SpinWheelManager::ShowSpinWheel() {
    Build();
    CheckSpinStatus();
    spin.motion.Open(*this, spin.panel, spin.content, 0.3f);
    SoundManager::playClick();
}

void SpinWheelManager::ClosePanel() {
    // A turning wheel cannot be closed, nor can a panel that was never built.
    if (isSpinning || !spin.panel) return;
    spin.motion.Close(*this, spin.panel, spin.content, 0.3f);
    SoundManager::playClick();
}

void SpinWheelManager::ClaimResult() {
    if (!result.panel) return;
    result.motion.Close(*this, result.panel, result.content, 0.3f);
    SoundManager::playClick();
}
