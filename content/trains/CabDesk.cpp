#include "content/trains/CabDesk.h"

void CabDesk::OnFrame(float dt) {
    constexpr float MostKmh = 120, Lever = 34, Dial = 130, Soft = 5;  // degrees; in a second
    if (!train) return;
    throttle->SetLocalRotation(Euler(Lever * (2 * train->throttle - 1), 0));
    brake->SetLocalRotation(Euler(Lever * (1 - 2 * train->brake), 0));
    const std::array<float, 4> values{train->currentSpeed * 3.6f / MostKmh, train->throttle,
        1 - 0.7f * train->brake, 0.3f + 0.5f * train->throttle};
    for (size_t i = 0; i < needles.size(); ++i) {
        shown[i] = Blend(shown[i], Clamp01(values[i]), Soft * dt);
        needles[i]->SetLocalRotation(Euler(0, Dial * (2 * shown[i] - 1)));
    }
}
