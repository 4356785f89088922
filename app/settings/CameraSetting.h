#pragma once

#include "engine/canvas/Fields.h"
#include "engine/drawing/Camera.h"

// How far the player can see.
class CameraSetting : public Component {
public:
    Ref<Camera> m_MainCamera;  // the scene's unless set
    std::function<void(float)> show;  // instead of that camera, where far mountains have to stay
    Ref<Text> farClipText;
    Ref<Slider> farClipSlider;
    float currentFarClip = 1000;  // metres

    void UI_SetFarClip(float slider);
    void UI_SaveSettings();

    void OnStart() override;

private:
    bool initiated = false;  // before that there is nothing to save
};
