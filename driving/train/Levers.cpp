#include "driving/train/Levers.h"

void NotchSlider::OnCreate() {
    slider = Get<Slider>();
    label = Owner().Below<Text>(Find::All);
}

void NotchSlider::OnStart() {
    if (!slider) return;
    slider->least = 0;
    slider->most = 1;
    slider->wholeNumbers = false;
    changes = slider->OnChange.Listen([this](float value) { OnSliderChanged(value); });
    if (label) label->Owner().SetActive(!disableStepper);
}

// Halves go to the even notch.
int NotchSlider::NotchAt(float value) const {
    return int(std::nearbyint(value / step));
}

void NotchSlider::Show(float value) {
    if (slider) slider->SetQuiet(value);
}

void NotchSlider::Write(const std::string& notch) {
    if (label && !disableStepper) label->Set(notch);
}

// ---- Brake ----

void BrakeSlider::OnStart() {
    NotchSlider::OnStart();
    if (slider) OnSliderChanged(slider->Value());
}

void BrakeSlider::OnSliderChanged(float value) {
    if (disableStepper) {
        IsEmergency = false;
        Value = Clamp01(value);
        return;
    }
    const int notch = std::max(NotchAt(value), 0);
    IsEmergency = notch > MAX_SERVICE_NOTCH;
    Value = IsEmergency ? 1 : step * float(notch);
    Show(Value);
    UpdateLabel(notch);
}

void BrakeSlider::ResetBrake() {
    IsEmergency = false;
    Value = 0;
    Show(0);
    UpdateLabel(0);
}

void BrakeSlider::UpdateLabel(int notch) {
    Write(notch <= 0 ? "R" : notch <= MAX_SERVICE_NOTCH ? "B" + std::to_string(notch) : "EB");
}

// ---- Throttle ----

void ThrottleSlider::OnStart() {
    NotchSlider::OnStart();
    if (!slider) return;
    SetLabel(0);
    Value = 0;
}

void ThrottleSlider::OnSliderChanged(float value) {
    if (systemLock) return;
    if (disableStepper) {
        Value = Clamp01(value);
    } else {
        lastPlayerNotch = std::clamp(NotchAt(value), 0, MAX_NOTCH);
        Value = step * float(lastPlayerNotch);
        Show(Value);
        SetLabel(lastPlayerNotch);
    }
    if (Value > 0 && brakeSlider) brakeSlider->ResetBrake();
}

void ThrottleSlider::ForceNeutralKeepLabel() {
    const bool before = std::exchange(systemLock, true);
    Value = 0;
    Show(0);
    systemLock = before;
}

void ThrottleSlider::SetLocked(bool locked) {
    systemLock = locked;
    if (slider) slider->interactable = !locked;
}

void ThrottleSlider::SetLabel(int notch) {
    Write(notch <= 0 ? "N" : "D" + std::to_string(notch));
}
