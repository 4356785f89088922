/*
 * A timer leads through green, yellow and all red, and Enter sets lamps and blockers at each
 * change. A turn is a run of neighbouring lights that drive together; currentIndex is its first
 * one. The next turn is chosen only when all red ends, from the wanted flags as they are then.
 */
#include "driving/town/traffic/TrafficLights.h"

#include "engine/base/Log.h"

void TrafficLightController::OnStart() {
    if (lights.empty())
        Log::Warning("[TrafficLightController] No lights configured!");
    else
        Enter(LightPhase::Green);
}

void TrafficLightController::OnFrame(float dt) {
    if (lights.empty()) return;
    timer += dt;
    if (phase == LightPhase::Green && timer >= greenDuration) {
        Enter(LightPhase::Yellow);
    } else if (phase == LightPhase::Yellow && timer >= yellowDuration) {
        Enter(LightPhase::AllRed);
    } else if (phase == LightPhase::AllRed && timer >= allRedDelay) {
        currentIndex = NextTurn();
        Enter(LightPhase::Green);
    }
}

size_t TrafficLightController::EndOf(size_t turn) const {
    // With withLast set for the second of three lights, the turn at 0 ends at 2 and the one at 2
    // ends at 3, which wraps round to 0.
    size_t end = turn + 1;
    while (end < lights.size() && lights[end].withLast)
        ++end;
    return end;
}

size_t TrafficLightController::NextTurn() const {
    const auto after = [this](size_t turn) { return EndOf(turn) % lights.size(); };
    const size_t usual = after(currentIndex);
    // Goes round once and comes to the present turn last, so that drives again if it alone is
    // wanted.
    for (size_t turn = usual;;) {
        for (size_t i = turn; i < EndOf(turn); ++i) {
            if (lights[i].wanted) return turn;
        }
        turn = after(turn);
        if (turn == usual) return usual;  // nobody waits
    }
}

void TrafficLightController::Enter(LightPhase next) {
    phase = next;
    timer = 0;
    const auto show = [](const Ref<Object>& lamp, bool on) {
        if (lamp) lamp->SetActive(on);
    };
    for (size_t i = 0; i < lights.size(); ++i) {
        const TrafficLightGroup& light = lights[i];
        const bool served = i >= currentIndex && i < EndOf(currentIndex) &&
                            phase != LightPhase::AllRed;
        show(light.red, !served);
        show(light.yellow, served && phase == LightPhase::Yellow);
        show(light.green, served && phase == LightPhase::Green);
        // Already closed at yellow: only green lets cars through.
        if (light.trafficBlocker)
            light.trafficBlocker->SetEnabled(!served || phase != LightPhase::Green);
    }
}
