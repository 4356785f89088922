/*
 * Casts three rays ahead and sounds the horn at the first hit nearer than 8 metres, then rests for
 * 2 to 5 seconds.
 */
#include "driving/town/traffic/HornSensor.h"

#include "engine/base/Random.h"
#include "engine/physics/Physics.h"

void hornSensor::OnFrame(float dt) {
    constexpr float Close = 8;  // metres
    waitingTime = std::max(waitingTime - dt, 0.0f);
    if (!raycastPoint || waitingTime > 0) return;
    for (const float side : {-1.0f, 0.0f, 1.0f}) {
        // The outer rays spread: at a length of 8 they start 1 m aside and end about 2 m aside.
        const float3 along = raycastPoint->Rotation() * Unit(float3(side, 0, lentgh));
        const auto hit = Physics::Ray(raycastPoint->ToWorld({side, 0, 0}), along, lentgh,
            {.layers = layerMask, .without = &Owner()});
        if (!hit || hit->distance >= Close) continue;
        waitingTime = Random::Float(2, 5);
        if (horn) horn->Play();
        return;
    }
}
