/*
 * Swings the scale between 0.965 and 1.035 of its base by default, in real time.
 */
#include "app/motion/UIPulse.h"

#include "engine/base/Clock.h"

void UIPulse::OnFrame(float) {
    const auto swing = static_cast<float>(std::sin(Clock::RealTime() * speed));
    if (Box* box = Get<Box>()) box->SetScale(baseScale * (1 + amount * swing));
}
