/*
 * Lights one lamp of a pattern after another in an endless routine, with lamp numbers from 1
 * turned into places from 0.
 */
#include "vehicles/lamps/MatrixLightController.h"

#include "engine/sequences/Waits.h"

Routine MatrixLightController::Run() {
    while (true) {
        // A copy, since the loop sleeps between lamps and patterns may be changed meanwhile.
        const std::vector<int> pattern = patterns[size_t(currentPatternIndex)];
        for (const int lamp : pattern) {
            TurnOnEmission(lamp - 1);
            co_await Seconds(lightOnDuration);
            TurnOffEmission(lamp - 1);
        }
        currentPatternIndex = (currentPatternIndex + 1) % int(patterns.size());
    }
}

void MatrixLightController::Light(int index, float glow) {
    if (index < 0 || index >= std::ssize(lights) || !lights[size_t(index)]) return;
    lights[size_t(index)]->Override("_EmissionColor", float4(glow));
}
