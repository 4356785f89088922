#include "driving/train/Levers.h"

namespace {

// Halves go to the even notch.
int NotchAt(float value, float step) {
    return int(std::nearbyint(value / step));
}

void Show(const Ref<Slider>& slider, float value) {
    if (slider) slider->SetQuiet(value);
}

void Write(const Ref<Text>& label, const std::string& words) {
    if (label) label->Set(words);
}

}  // namespace

// ---- Brake ----

void BrakeSlider::OnCreate() {
    slider = Get<Slider>();
    label = Owner().Below<Text>(Find::All);
}

void BrakeSlider::OnStart() {
    if (!slider) return;
    slider->least = 0;
    slider->most = 1;
    slider->wholeNumbers = false;
    changes = slider->OnChange.Listen([this](float value) { OnSliderChanged(value); });
    if (label) label->Owner().SetActive(!disableStepper);
    OnSliderChanged(slider->Value());
}

void BrakeSlider::OnSliderChanged(float value) {
    if (disableStepper) {
        IsEmergency = false;
        Value = Clamp01(value);
        return;
    }
    const int notch = std::max(NotchAt(value, step), 0);
    IsEmergency = notch > MAX_SERVICE_NOTCH;
    Value = IsEmergency ? 1 : step * float(notch);
    Show(slider, Value);
    UpdateLabel(notch);
}

void BrakeSlider::ResetBrake() {
    IsEmergency = false;
    Value = 0;
    Show(slider, 0);
    UpdateLabel(0);
}

void BrakeSlider::UpdateLabel(int notch) {
    if (disableStepper) return;
    Write(label, notch <= 0                   ? "R"
                 : notch <= MAX_SERVICE_NOTCH ? "B" + std::to_string(notch)
                                              : "EB");
}

// ---- Throttle ----

void ThrottleSlider::OnCreate() {
    slider = Get<Slider>();
    label = Owner().Below<Text>(Find::All);
}

void ThrottleSlider::OnStart() {
    if (!slider) return;
    slider->least = 0;
    slider->most = 1;
    slider->wholeNumbers = false;
    changes = slider->OnChange.Listen([this](float value) { OnSliderChanged(value); });
    if (label) label->Owner().SetActive(!disableStepper);
    SetLabel(0);
    Value = 0;
}

void ThrottleSlider::OnSliderChanged(float value) {
    if (systemLock) return;
    if (disableStepper) {
        Value = Clamp01(value);
    } else {
        lastPlayerNotch = std::clamp(NotchAt(value, step), 0, MAX_NOTCH);
        Value = step * float(lastPlayerNotch);
        Show(slider, Value);
        SetLabel(lastPlayerNotch);
    }
    if (Value > 0 && brakeSlider) brakeSlider->ResetBrake();
}

void ThrottleSlider::ForceNeutralKeepLabel() {
    const bool before = std::exchange(systemLock, true);
    Value = 0;
    Show(slider, 0);
    systemLock = before;
}

void ThrottleSlider::SetLocked(bool locked) {
    systemLock = locked;
    if (slider) slider->interactable = !locked;
}

void ThrottleSlider::SetLabel(int notch) {
    if (!disableStepper) Write(label, notch <= 0 ? "N" : "D" + std::to_string(notch));
}
