/*
 * Settles quality level, frame rate and fog from the preferences or the device's memory, and puts
 * them in force through Apply. qualityLevel is the level wanted and stored, bearable is a cap that
 * StepDown lowers, and ShownLevel joins the two. Begin sets a level before there is a menu;
 * OnCreate then loads the stored values or detects new ones.
 */
#include "app/settings/GraphicsSettingsMenu.h"

#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "engine/base/Text.h"
#include "engine/canvas/DebugBoxes.h"
#include "engine/device/Device.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Sky.h"
#include "engine/objects/World.h"

namespace {

constexpr int LeastFps = 30, MostFps = 60;

struct Tier {
    const char* name;
    Colour color;
};
constexpr Tier Tiers[] = {{"LOW", {1, 0, 0}}, {"MID", {1, 0.5f, 0}}, {"HIGH", {0, 1, 0}}};
constexpr int High = 2;

// Not a member, so the cap outlasts the menu that lowered it. It is not stored either.
int bearable = High;  // pictures have taken too long above it
const Subscription clears = World::OnClear().Listen([] { bearable = High; });

int LevelByMemory(const GraphicsSettingsMenu& menu) {
    const Device& device = Device::Now();
    // Without a graphics card the processor draws, however much memory there is.
    if (!device.graphicsCard || device.memoryMb <= menu.lowRam) return 0;
    return device.memoryMb <= menu.midRam ? 1 : High;
}

int KeptLevel(const GraphicsSettingsMenu& menu) {
    // The level is an index into Tiers and the level names, so a stored number out of range must
    // not get through.
    return std::clamp(Preferences::GetInt("Qualitylevel", menu.defaultQualityLevel), 0, High);
}

}  // namespace

void GraphicsSettingsMenu::Begin() {
    // Made only for its default limits; values set on a scene's menu do not count here.
    const GraphicsSettingsMenu menu;
    Quality::SetLevel(Preferences::Has("Qualitylevel") ? KeptLevel(menu) : LevelByMemory(menu));
}

void GraphicsSettingsMenu::OnCreate() {
    // Read first, because UI_ResetAutoDetect saves the mirror too and would overwrite the stored
    // choice with false.
    isMirror = Preferences::GetInt("mirror") == 1;
    if (Preferences::Has("Qualitylevel")) {
        Load();
    } else {
        UI_ResetAutoDetect();
    }
}

void GraphicsSettingsMenu::Load() {
    debugMode = "USER";
    qualityLevel = KeptLevel(*this);
    // Without a stored flag, a level other than the memory's counts as the player's. With 6000 MB,
    // a stored 2 is taken as chosen, while a stored 1 is not and may be stepped down.
    isChosen = Preferences::GetInt("QualityChosen", qualityLevel != LevelByMemory(*this)) == 1;
    fpsTarget = std::clamp(Preferences::GetInt("FPSTarget", defaultFPSTarget), LeastFps, MostFps);
    isFog = Preferences::GetInt("fog", 1) == 1;
    Apply();
}

void GraphicsSettingsMenu::UI_ResetAutoDetect() {
    debugMode = "AUTO";
    isChosen = false;
    bearable = High;
    qualityLevel = LevelByMemory(*this);
    fpsTarget = defaultFPSTarget;
    isFog = qualityLevel == High;
    Apply();
    UI_SaveSettings();
}

bool GraphicsSettingsMenu::StepDown() {
    if (isChosen || ShownLevel() == 0) return false;
    // qualityLevel keeps its value: wanted 2 and capped at 1 shows 1, and saving still stores 2.
    // False means that the level was chosen or is the lowest already.
    bearable = ShownLevel() - 1;
    Apply();
    return true;
}

int GraphicsSettingsMenu::ShownLevel() const {
    return isChosen ? qualityLevel : std::min(qualityLevel, bearable);
}

void GraphicsSettingsMenu::Apply() {
    Quality::SetLevel(ShownLevel());
    Device::Now().frameRate = fpsTarget;
    GetScene().Settings<SkySettings>().fog = isFog;

    qualityLevelText->Set(Quality::LevelNames[ShownLevel()]);
    fpsTargetText->Set(Digits(fpsTarget));
    mirrorToggle->SetQuiet(isMirror);
    fogToggle->SetQuiet(isFog);
}

void GraphicsSettingsMenu::UI_SetQualityLevel(int step) {
    debugMode = "USER";
    // Counts from the level on show, not the one wanted. If 2 is capped at 1, a step of -1 leads
    // to 0; from 2 it would lead to 1 and change nothing.
    qualityLevel = std::clamp(ShownLevel() + step, 0, High);
    isChosen = true;
    Apply();
}

void GraphicsSettingsMenu::UI_SetFPSTarget(int step) {
    debugMode = "USER";
    fpsTarget = std::clamp(fpsTarget + step, LeastFps, MostFps);
    Apply();
}

void GraphicsSettingsMenu::UI_ToggleMirror() {
    isMirror = !isMirror;
    Preferences::SetInt("mirror", isMirror);
}

void GraphicsSettingsMenu::UI_ToggleFog() {
    isFog = !isFog;
    Preferences::SetInt("fog", isFog);
    Apply();
}

void GraphicsSettingsMenu::UI_SaveSettings() {
    Preferences::SetInt("Qualitylevel", qualityLevel);
    Preferences::SetInt("QualityChosen", isChosen);
    Preferences::SetInt("FPSTarget", fpsTarget);
    Preferences::SetInt("mirror", isMirror);
    Preferences::SetInt("fog", isFog);
    Preferences::Save();
}

void GraphicsSettingsMenu::OnDebugDraw() {
    if (!showDebug) return;
    const float2 screen = Device::Now().screen;
    // On a screen of 1920 by 1080 the box reaches to about 413 and 204, with letters of size 22.
    const Rect place{10, 10, 10 + 0.21f * screen.x, 10 + 0.18f * screen.y};
    DebugBoxes::Box(place, Tiers[ShownLevel()].color.WithAlpha(0.5f));
    DebugBoxes::Text(place,
        *Format("MODE : {0}\nRAM : {1} MB\nTIER : {2}\nQUALITY : {3}\nFPS : {4}", debugMode,
            Device::Now().memoryMb, Tiers[ShownLevel()].name, Quality::LevelNames[Quality::Level()],
            Device::Now().frameRate),
        HalfEven<int>(0.02f * screen.y));
}
