#pragma once

#include "driving/train/Levers.h"
#include "driving/train/TrainController.h"

// What the driver of a train sees before him: levers, speed, and where he is going.
class TrainCanvas : public Component {
public:
    static constexpr float
        World_Scale = 10;  // the way to the next station is told ten times as long

    Ref<ThrottleSlider> throttleSlider;
    Ref<BrakeSlider> brakeSlider;
    Ref<Text> speedText, originStationText, destinationStationText, nextStationText,
        nextStationDistanceText;
    Ref<Toggle> reverseToggle;
    Ref<Image> reverseImage;
    Sprite reverseSpriteD, reverseSpriteR;
    float brakeThreshold = 0.05f;
    Ref<Object> brakeWarningPanel, arrivalModal;

    void CloseBrakeWarning();

    void OnStart() override;
    void OnFrame(float) override;

private:
    void PullLevers();
    void ShowSpeed();
    void ShowRoute();

    Ref<TrainController> train;
    bool arrivalModalShown = false;
};

// Builds it into a screen that fills the window.
TrainCanvas& AddTrainCanvas(Box& screen);
