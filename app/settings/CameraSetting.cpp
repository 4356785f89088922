/*
 * Hands the slider's distance to the function show, or to the camera if there is none, and stores
 * it on UI_SaveSettings. Set show before OnStart, which already applies the stored distance.
 */
#include "app/settings/CameraSetting.h"

#include "engine/base/Number.h"
#include "engine/base/Preferences.h"

void CameraSetting::OnStart() {
    if (!m_MainCamera) m_MainCamera = Camera::Main();
    const float stored = Preferences::GetFloat("farClip", currentFarClip);
    farClipSlider->SetQuiet(stored);
    UI_SetFarClip(stored);
    initiated = true;
}

void CameraSetting::UI_SetFarClip(float slider) {
    currentFarClip = slider;
    if (show)
        show(slider);
    else if (m_MainCamera)
        m_MainCamera->farthest = slider;
    farClipText->Set(NumberText(slider, "0"));
}

void CameraSetting::UI_SaveSettings() {
    if (!initiated) return;
    Preferences::SetFloat("farClip", currentFarClip);
    Preferences::Save();
}
