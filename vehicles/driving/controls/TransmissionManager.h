#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/physics/Vehicle.h"

#include <array>

// The gear lever and the handbrake on the screen, and what the accelerator does in each gear.
class TransmissionManager : public Component {
public:
    enum TransmissionMode { P, R, N, D };

    TransmissionMode transmissionMode = D;
    bool handBrake = false;

    std::array<Ref<Text>, 4> letters;  // P, R, N and D; the one that is chosen glows
    Ref<Image> HandBrakeImage;
    Ref<Object> warningBrake;  // shown while somebody drives against the handbrake

    void InitPlayer(Vehicle& driven);

    // The buttons.
    void TombolTransmissionP() { Press(P); }
    void TombolTransmissionR() { Press(R); }
    void TombolTransmissionN() { Press(N); }
    void TombolTransmissionD() { Press(D); }
    void TombolHandBrake();
    void Accelerate(float amount);  // 0 to 1

    void OnFrame(float) override;

private:
    void Press(TransmissionMode mode);
    void Choose(TransmissionMode mode);
    void UpdateHandBrake();
    void FollowKeys();

    Ref<Vehicle> vehicle;
};
