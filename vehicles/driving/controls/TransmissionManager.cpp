#include "vehicles/driving/controls/TransmissionManager.h"

#include "app/sound/SoundManager.h"
#include "engine/device/Input.h"
#include "vehicles/driving/controls/GameInput.h"

namespace {

constexpr Colour HandBrakeOn{1, 0.27f, 0.22f}, HandBrakeOff{1, 1, 1};
constexpr Colour Chosen{0.95f, 0.71f, 0.19f}, Others{0.75f, 0.75f, 0.75f};

}  // namespace

void TransmissionManager::InitPlayer(Vehicle& driven) {
    vehicle = driven;
    handBrake = false;
    Choose(D);
}

void TransmissionManager::Press(TransmissionMode mode) {
    SoundManager::playControlClick();
    Choose(mode);
}

// The accelerator has to be pressed anew: nobody wants to shoot off in the other direction.
void TransmissionManager::Choose(TransmissionMode mode) {
    transmissionMode = mode;
    GameInput::accelAmount = 0;
    if (vehicle) vehicle->neutral = mode == P || mode == N;
    for (size_t i = 0; i < letters.size(); ++i) {
        if (letters[i]) letters[i]->SetColor(i == size_t(mode) ? Chosen : Others);
    }
    if (warningBrake) warningBrake->SetActive(false);
    UpdateHandBrake();
}

void TransmissionManager::TombolHandBrake() {
    SoundManager::playControlClick();
    handBrake = !handBrake;
    UpdateHandBrake();
}

void TransmissionManager::UpdateHandBrake() {
    GameInput::handbrakeAmount = transmissionMode == P || handBrake;
    if (HandBrakeImage) HandBrakeImage->SetColor(handBrake ? HandBrakeOn : HandBrakeOff);
    if (warningBrake && !handBrake) warningBrake->SetActive(false);
}

void TransmissionManager::Accelerate(float amount) {
    GameInput::accelAmount = transmissionMode == R ? -amount : amount;
}

// Keys drive both ways by themselves, and the lever goes along with them.
void TransmissionManager::FollowKeys() {
    const float keys = Input::Axis("Vertical") * float(vehicle->Gear());
    const bool back = vehicle->Gear() < 0;
    if (keys > 0 && transmissionMode == (back ? D : R)) Choose(back ? R : D);
}

// Whether by key or by pedal.
void TransmissionManager::OnFrame(float) {
    if (vehicle) FollowKeys();
    const bool inGear = transmissionMode == R || transmissionMode == D;
    if (warningBrake && handBrake && inGear && vehicle && vehicle->throttle != 0)
        warningBrake->SetActive(true);
}
