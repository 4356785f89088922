/*
 * Goes through a cycle of wiggling and rest in real time, and sets turn and scale from the base
 * values.
 */
#include "app/motion/UIWiggle.h"

#include "engine/base/Clock.h"

constexpr float HalfTurn = std::numbers::pi_v<float>;

void UIWiggle::OnEnable() {
    // fmod keeps the minus sign, so the box rests until the offset has passed.
    timer = -startOffset;
    // The base is taken once, at the first enabling.
    if (std::exchange(captured, true)) return;
    baseScale = Owner().LocalScale();
    baseTurn = EulerOf(Owner().LocalRotation()).z;
}

void UIWiggle::OnFrame(float) {
    timer += Clock::RealFrameTime();
    const float cycle = wiggleTime + restTime;
    if (cycle <= 0) return;

    const float time = std::fmod(timer, cycle);
    if (time < 0 || time > wiggleTime) return Show(0, 0);
    // Half a sine wave: it swells from nothing and dies down to nothing, without a jerk at either
    // end.
    const float strength = std::sin(HalfTurn * time / wiggleTime);
    Show(strength * angle * std::sin(2 * HalfTurn * frequency * time), strength * scaleBoost);
}

void UIWiggle::OnDisable() {
    Show(0, 0);
}

void UIWiggle::Show(float turn, float growth) {
    Box& box = *Get<Box>();
    box.SetTurn(baseTurn + turn);
    box.SetScale(baseScale * (1 + growth));
}
