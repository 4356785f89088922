/*
 * Sweeps wiper arms in strokes whose pace follows the rain. Wanted says whether to go on, and
 * OnFrame carries phase through a stroke and places both arms by it.
 */
#include "vehicles/parts/CorvaWiper.h"

#include "engine/drawing/Camera.h"
#include "places/weather/CorvaRain.h"

bool CorvaWiper::Wanted() const {
    constexpr float Seen = 150;  // metres
    if (!driven || CorvaRain::Intensity <= 0.05f) return false;
    const Camera* camera = Camera::Main();
    // With no camera to measure from, the vehicle counts as near.
    return !camera || glm::distance(camera->Owner().Position(), Owner().Position()) < Seen;
}

void CorvaWiper::OnFrame(float dt) {
    constexpr float Slow = 1.6f, Fast = 1.05f;  // seconds for a stroke
    constexpr float Rests = 0.12f;              // share of it
    const bool wanted = Wanted();
    if (!wanted && !moving) return;
    moving = true;
    phase += dt / std::lerp(Slow, Fast, Clamp01(CorvaRain::Intensity));
    if (phase >= 1) {
        // What is over goes into the next stroke to keep the pace; the last stroke ends exactly at
        // rest.
        phase = wanted ? phase - 1 : 0;
        moving = wanted;
    }
    // Out and back in 0.88 of the stroke: phase 0.44 is the full sweep, and from 0.88 on the arm
    // lies still.
    const float swung = Clamp01(phase / (1 - Rests)),
                out = (1 - std::cos(2 * std::numbers::pi_v<float> * swung)) / 2;
    for (const Arm& arm : arms) {
        if (!arm.object) continue;
        const quat turn = glm::angleAxis(glm::radians(arm.sweep * out), arm.axis);
        arm.object->SetLocalPosition(arm.hub - turn * arm.hub);
        arm.object->SetLocalRotation(turn);
    }
}
