/*
 * Lights two groups of lamps by turns, beginning with the left one whenever it is enabled.
 */
#include "driving/town/level_crossings/WarningLamps.h"

void WarningLamps::Show(bool leftOnes, bool rightOnes) {
    for (const Ref<Object>& lamp : left) {
        if (lamp) lamp->SetActive(leftOnes);
    }
    for (const Ref<Object>& lamp : right) {
        if (lamp) lamp->SetActive(rightOnes);
    }
}

void WarningLamps::OnEnable() {
    time = 0;
    showsLeft = true;
    Show(true, false);
}

void WarningLamps::OnFrame(float dt) {
    time += dt;
    if (time < seconds) return;
    // Keeps what is left over, so that the rhythm doesn't drift with the frame rate.
    time = std::fmod(time, seconds);
    showsLeft = !showsLeft;
    Show(showsLeft, !showsLeft);
}

void WarningLamps::OnDisable() {
    Show(false, false);
}
