#pragma once

#include "car_wash/business/ACWToast.h"
#include "car_wash/screens/WashKit.h"

// Shows the last word to the player for a few seconds.
class ToastLine : public Component {
public:
    static ToastLine& Add(Box& screen, float2 pos);

    void OnEnable() override;
    void OnFrame(float) override;
    void OnDisable() override;

private:
    void Show(const std::string& message, ACWToast::Tone tone);
    void Settle() const;

    float2 place{0};
    Text* words = nullptr;
    Ref<Box> line;
    Ref<Group> group;
    float shown = -1;  // seconds; below 0 there is nothing to say
};
