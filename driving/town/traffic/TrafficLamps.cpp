/*
 * Each frame the driver's signal and brake are turned into visible lamps: a signal below 0 means
 * left, above 0 right.
 */
#include "driving/town/traffic/TrafficLamps.h"

#include "driving/town/traffic/CarAIController.h"

namespace {

constexpr float BlinkSeconds = 0.7f;  // half of them lit
constexpr float LeastBrake = 0.06f;

void Show(const std::vector<Ref<MeshRenderer>>& lamps, bool on) {
    for (const Ref<MeshRenderer>& lamp : lamps) {
        if (lamp && lamp->Visible() != on) lamp->SetVisible(on);
    }
}

}  // namespace

void TrafficLamps::OnEnable() {
    for (const auto& lamps : {brake, left, right})
        Show(lamps, false);
}

void TrafficLamps::OnFrame(float dt) {
    const auto* driver = Get<CarAIController>();
    const int signal = driver->Signal();
    // Without a signal it goes back to 0, so the next one begins with its lit half, 0.35 of 0.7
    // seconds.
    blink = signal ? std::fmod(blink + dt, BlinkSeconds) : 0;
    const bool lit = blink < BlinkSeconds / 2;
    Show(brake, driver->Car().Brake() > LeastBrake);
    Show(left, signal < 0 && lit);
    Show(right, signal > 0 && lit);
}
