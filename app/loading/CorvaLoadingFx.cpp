/*
 * Moves the sheen and the glowing head along the loading bar, by real time.
 */
#include "app/loading/CorvaLoadingFx.h"

#include "engine/base/Clock.h"

void CorvaLoadingFx::OnLate(float) {
    if (!fill) return;
    const double now = Clock::RealTime();
    const float filled = std::max(fill->Width(), 0.0f), whole = Get<Box>()->Width();

    constexpr double Sweep = 1.6;  // seconds
    const float share = std::fmod(now, Sweep) / Sweep;
    // Runs from 60 before the bar to 60 past the fill: with 200 filled, from -60 to 260.
    sheen->SetPos({(filled + 120) * share - 60, 0});

    head->SetPos({std::clamp(whole * fill->AnchorMax().x, 0.0f, whole) - 2, 0});
    head->Owner().SetActive(filled > 6);
    headImg->SetColor(headImg->Color().WithAlpha(0.55f + 0.3f * std::sin(6 * now)));
}
