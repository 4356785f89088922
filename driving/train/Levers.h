#pragma once

#include "engine/canvas/Fields.h"

// The two levers of a locomotive. They snap into notches, with the notch's name below them.

class BrakeSlider : public Component {
public:
    static constexpr int MAX_SERVICE_NOTCH = 4;  // one more is the emergency brake
    float step = 0.2f;
    bool disableStepper = false;  // moves freely, without names

    float Value = 0;
    bool IsEmergency = false;

    void ResetBrake();
    void Step(int notches) { OnSliderChanged(Value + step * float(notches)); }
    void OnSliderChanged(float value);
    void UpdateLabel(int notch);

    void OnCreate() override;
    void OnStart() override;

private:
    Ref<Slider> slider;
    Ref<Text> label;
    Subscription changes;
};

class ThrottleSlider : public Component {
public:
    static constexpr int MAX_NOTCH = 5;
    float step = 0.2f;
    bool disableStepper = false;
    Ref<BrakeSlider> brakeSlider;  // is released when there is power

    float Value = 0;
    int lastPlayerNotch = 0;
    bool systemLock = false;

    void ForceNeutralKeepLabel();
    void Step(int notches) { OnSliderChanged(Value + step * float(notches)); }
    void SetLocked(bool locked);
    void OnSliderChanged(float value);
    void SetLabel(int notch);

    void OnCreate() override;
    void OnStart() override;

private:
    Ref<Slider> slider;
    Ref<Text> label;
    Subscription changes;
};
