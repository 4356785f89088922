#pragma once

#include "engine/canvas/Fields.h"

// How the driving mode draws. Until the player chooses, the device's memory decides.
class GraphicsSettingsMenu : public Component {
public:
    int lowRam = 4000, midRam = 8000;  // MB; the lower levels serve up to these
    int defaultQualityLevel = 1, defaultFPSTarget = 30;
    Ref<Text> qualityLevelText, fpsTargetText;
    Ref<Toggle> mirrorToggle, fogToggle;
    bool showDebug = true;  // what is in force, in a corner of the screen

    bool isMirror = false, isFog = false;
    int qualityLevel = 0, fpsTarget = 0;
    bool isChosen = false;  // the level, by the player
    std::string debugMode;  // "AUTO" or "USER"

    static void Begin();  // before the first scene, whose things are made for the level in force

    void UI_SetQualityLevel(int step);
    void UI_SetFPSTarget(int step);
    void UI_ToggleMirror();
    void UI_ToggleFog();
    void UI_SaveSettings();
    void UI_ResetAutoDetect();  // the memory decides again
    void Load();
    bool StepDown();  // only a level that nobody has chosen; in all scenes of this run

    void OnCreate() override;
    void OnDebugDraw() override;

private:
    int ShownLevel() const;
    void Apply();
};
