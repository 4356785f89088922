/*
 * Copies the night flag to its children when enabled, then compares it every 2 seconds and touches
 * them only if it has changed.
 */
#include "driving/town/traffic/SmartTrafficLamp.h"

#include "places/light/CarWashLighting.h"

namespace {
constexpr float LooksEvery = 2;  // seconds: there are many of them
}

void SmartTrafficLamp::OnEnable() {
    Sync();
}

void SmartTrafficLamp::Sync() {
    lastState = CarWashLighting::Night;
    for (Object* lamp : Owner().Children())
        lamp->SetActive(lastState);
}

void SmartTrafficLamp::OnFrame(float dt) {
    timer += dt;
    if (timer < LooksEvery) return;
    timer = 0;
    if (lastState != CarWashLighting::Night) Sync();
}
