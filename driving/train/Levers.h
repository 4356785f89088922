#pragma once

#include "engine/canvas/Fields.h"

// The two levers of a locomotive. They snap into notches, with the notch's name below them.

class NotchSlider : public Component {
public:
    float step = 0.2f;
    bool disableStepper = false;  // moves freely, without names

    float Value = 0;

    void Step(int notches) { OnSliderChanged(Value + step * float(notches)); }
    virtual void OnSliderChanged(float value) = 0;

    void OnCreate() override;
    void OnStart() override;

protected:
    int NotchAt(float value) const;
    void Show(float value);
    void Write(const std::string& notch);

    Ref<Slider> slider;

private:
    Ref<Text> label;
    Subscription changes;
};

class BrakeSlider : public NotchSlider {
public:
    static constexpr int MAX_SERVICE_NOTCH = 4;  // one more is the emergency brake
    bool IsEmergency = false;

    void ResetBrake();
    void OnSliderChanged(float value) override;
    void UpdateLabel(int notch);

    void OnStart() override;
};

class ThrottleSlider : public NotchSlider {
public:
    static constexpr int MAX_NOTCH = 5;
    Ref<BrakeSlider> brakeSlider;  // is released when there is power

    int lastPlayerNotch = 0;
    bool systemLock = false;

    void ForceNeutralKeepLabel();
    void SetLocked(bool locked);
    void OnSliderChanged(float value) override;
    void SetLabel(int notch);

    void OnStart() override;
};
