/*
 * Counts holders across all instances: the first saves the clock's scale, or 1 if it already
 * stood, the last restores it.
 */
#include "driving/delivery/StandStill.h"

#include "engine/base/Clock.h"

#include <utility>

void StandStill::Hold() {
    if (std::exchange(holds, true)) return;
    if (holders++ == 0) before = Clock::Scale() > 0 ? Clock::Scale() : 1;
    Clock::SetScale(0);
}

void StandStill::LetGo() {
    if (std::exchange(holds, false) && --holders == 0) Clock::SetScale(before);
}
