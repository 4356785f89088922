/*
 * Animates the wheel, the lights around it and the card with the prize, all on real time, so that
 * a paused game does not stop them. TurnTo brings an already drawn prize under the pointer and
 * returns when the wheel has stood for a moment; ShowResult then opens the card and starts the
 * counting. Neither draws nor pays anything.
 */
#include "app/sound/SoundManager.h"
#include "driving/menu/wheel/JackpotSound.h"
#include "driving/menu/wheel/MoneyRain.h"
#include "driving/menu/wheel/SpinPrizes.h"
#include "driving/menu/wheel/SpinWheelManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/sequences/Background.h"

// How the wheel turns, and what happens when it stands.

namespace {

// Into 0 to 360, also for negative angles: -90 becomes 270, where fmod would leave it at -90.
float Wrapped(float degrees) {
    return degrees - 360 * std::floor(degrees / 360);
}

}  // namespace

void SpinWheelManager::MoveDecorations(float dt) {
    const double now = Clock::RealTime();
    const auto turn = [now](const Ref<Box>& box, double perSecond) {
        // The angle follows from the clock, not from a sum of steps. It is cut to one turn while
        // still a double, since a float would lose the small steps as the time grows.
        if (box) box->SetTurn(float(std::fmod(perSecond * now, 360)));
    };
    turn(homeWheelIcon, -40);
    if (freeBadge) freeBadge->SetScale(1 + 0.08f * float(std::sin(6 * now)));
    if (!spin.panel || !spin.panel->Active()) return;
    turn(burst, 12);
    turn(resultGlow, 30);
    lightTime += dt;
    if (lightTime < (isSpinning ? 0.09f : 0.35f)) return;
    lightTime = 0;
    lightPhase = !lightPhase;
    lights->SetTurn(lightPhase ? SegmentAngle / 2 : 0);
}

// Keeps the angle with its full turns, because TurnTo counts segments by it; only the box gets the
// wrapped one.
void SpinWheelManager::Turn(float degrees) {
    angle = degrees;
    if (wheel) wheel->SetTurn(Wrapped(degrees));
}

// Runs out slowly, goes a little too far and falls back.
Routine SpinWheelManager::TurnTo(int prize) {
    constexpr float SpinDuration = 7.5f, SettleOvershoot = 4, SettleTime = 0.5f, StandsFor = 0.35f;
    constexpr float Jitter = 0.35f * SegmentAngle, ExtraTurns = 7, LeastBetweenTicks = 0.06f;
    const auto segment = [this] {
        return int(std::floor((angle + SegmentAngle / 2) / SegmentAngle));
    };

    const float from = Wrapped(angle);
    // At most 15.75 degrees off the middle. With the overshoot of 4 that makes 19.75, still short
    // of the segment's edge at 22.5, so the pointer never strays into the next prize.
    const float wanted = float(prize) * SegmentAngle + Random::Float(-Jitter, Jitter);
    // From 300 to a wanted 90: 300 + 2520 + Wrapped(-210) = 2970, which is eight turns and 90.
    const float end = from + ExtraTurns * 360 + Wrapped(wanted - from);
    Turn(from);
    for (float share = 0; share < 1;) {
        const int before = segment();
        share += Clock::RealFrameTime() / SpinDuration;
        const float left = 1 - std::min(share, 1.0f);
        // Fast at first, then ever slower: after half the time 87.5% of the way is done.
        Turn(std::lerp(from, end + SettleOvershoot, 1 - left * left * left));
        // One click at most per frame and per 0.06 seconds, however many segments went by.
        if (segment() != before && Clock::RealTime() - lastTick > LeastBetweenTicks) {
            SoundManager::playControlClick();
            lastTick = Clock::RealTime();
        }
        co_await NextFrame();
    }
    for (float share = 0; share < 1;) {
        share += Clock::RealFrameTime() / SettleTime;
        Turn(end + (1 - SmoothStep(share)) * SettleOvershoot);
        co_await NextFrame();
    }
    Turn(end);
    co_await RealSeconds(StandsFor);
}

void SpinWheelManager::ShowResult(int prize) {
    constexpr int BigWin = 500'000;
    const int amount = SpinPrizes::coins[prize];
    const bool jackpot = prize == SpinPrizes::Jackpot;
    resultTitleText->Set(jackpot ? TX::T("JACKPOT!") : TX::T("YOU WIN!"));
    result.motion.Open(*this, result.panel, result.content, 0.3f);
    Start(CountUp(amount));
    if (jackpot) PlayFanfare();
    if (amount >= BigWin) MoneyRain::Over(*Get<Box>(), jackpot ? 90 : 40, jackpot);
}

Routine SpinWheelManager::CountUp(int amount) {
    constexpr float Seconds = 0.9f;
    for (float share = 0; share < 1;) {
        share += Clock::RealFrameTime() / Seconds;
        const double left = 1 - std::min(share, 1.0f);
        // The count goes on by itself, so it asks each frame whether the text is still there.
        if (resultAmountText)
            resultAmountText->Set(
                NumberText(HalfEven<int>((1 - left * left * left) * amount), "N0"));
        co_await NextFrame();
    }
}

// While the wheel still turns.
Routine SpinWheelManager::MakeFanfare() {
    SoundData sound = co_await Background<SoundData>(std::function(MakeJackpotSound));
    fanfare = Sound::Make("Jackpot_Win", std::move(sound));
}

void SpinWheelManager::PlayFanfare() {
    constexpr float Volume = 0.9f;
    auto& source = Owner().GetOrAdd<SoundSource>();
    source.ignoresPause = true;
    // Without a finished sound the jackpot stays silent rather than wait.
    if (fanfare) source.PlayOnce(fanfare, Volume);
}
