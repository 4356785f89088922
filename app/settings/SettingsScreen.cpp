/*
 * Builds a card with five tabs on the left and a panel for each on the right, and ties their
 * widgets to the components behind the settings. BuildSettings puts a SettingManager on the
 * screen's own object and hands it the tabs, steering buttons and panels to switch between. The
 * graphics, camera and audio components go on that same object, not on the panels. Their widgets
 * call them at each change, and a hook on the panel saves when it is hidden. The shared volumes
 * and the exhaust switch do without the hook: they are stored with each change.
 */
#include "app/settings/SettingsScreen.h"

#include "app/localisation/LanguageSetting.h"
#include "app/panels/Card.h"
#include "app/settings/AudioSettingsMenu.h"
#include "app/settings/CameraSetting.h"
#include "app/settings/GraphicsSettingsMenu.h"
#include "app/settings/PanelHelpers.h"
#include "app/settings/PrivacyText.h"
#include "app/settings/SettingManager.h"
#include "app/sound/CorvaAudio.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/FullScreen.h"

namespace {

constexpr float2 CardSize{1000, 580};
// The 96 are three margins of 32: left of the tabs, between tabs and panel, and right of the
// panel. That leaves 1000 - 232 - 96 = 672 for a panel.
constexpr float TabWidth = 232, PanelWidth = CardSize.x - TabWidth - 96;
constexpr Colour Dim = Hex(0x152850);
constexpr float RowHeight = 62, Gap = 10;
// Three side by side with two gaps fill the panel: (672 - 20) / 3 is about 217 each.
constexpr float2 SteeringSize{(PanelWidth - 2 * Gap) / 3, 210};

// The x is the middle of the tab, so its left edge lies 32 from the card's. Tabs are 64 high and
// 74 apart, which leaves 10 between them.
ButtonStyle TabStyle(int index) {
    return {.pos = {32 + TabWidth / 2, -142 - 74 * float(index)},
        .size = {TabWidth, 64},
        .font = 22,
        .textColor = Cream,
        .corner = 12};
}

// The panel starts at 64 + 232 = 296 and ends 32 before the card's right edge. It is 580 - 142 =
// 438 high, from 110 below the top to 32 above the bottom.
Box& AddPanel(Box& card, std::string name) {
    return card.Add({.name = std::move(name),
        .pos = {64 + TabWidth, -110},
        .size = {PanelWidth, CardSize.y - 142}});
}

// As soon as the panel is hidden, with its tab or with the popup.
void SaveWhenHidden(Box& panel, std::function<void()> save) {
    // The function stays with the panel and runs at each hiding, so whatever it captures by
    // reference has to live as long as the panel.
    panel.Owner().Add<OnObjectDisabled>().OnDisabledEvent = std::move(save);
}

Box& AddSetting(Box& panel, int row, std::string label) {
    Box& setting = panel.Add({.name = label,
        .pos = {0, -float(row) * (RowHeight + Gap)},
        .size = {PanelWidth, RowHeight},
        .color = Field,
        .corner = 12});
    // The label is moved only now, because the box above needed its own copy as a name.
    AddText(setting, std::move(label),
        {.pos = {24, 0},
            .size = {290, RowHeight},
            .font = 22,
            .color = Cream,
            .align = Align::Left,
            .bestFitFrom = 14});
    return setting;
}

Text& AddValue(Box& setting, float2 pos, float width) {
    return AddText(setting, "",
        {.name = "Value",
            .anchor = {1, 0.5f},
            .pos = pos,
            .size = {width, 40},
            .font = 22,
            .color = Gold,
            .align = Align::Centre,
            .bestFitFrom = 14});
}

// The value stands between a minus and a plus.
Text& AddStepper(Box& setting, int step, const std::function<void(int)>& change) {
    const auto add = [&](const char* sign, float x, int by) {
        // Each button keeps its own copy of the function and its signed step, since the locals
        // here are gone by the time it is pressed.
        AddButton(setting, sign,
            {.anchor = {1, 0.5f},
                .pos = {x, 0},
                .size = {52, 42},
                .font = 30,
                .color = Navy,
                .textColor = Gold,
                .corner = 10},
            [change, by] { change(by); });
    };
    add("−", -272, -step);
    add("+", -42, step);
    return AddValue(setting, {-72, 0}, 170);
}

// Starts switched off. A caller with a stored state has to set it afterwards, as the exhaust
// switch does.
Toggle& AddSwitch(Box& setting, std::function<void(bool)> change) {
    return AddToggle(setting,
        {.name = "Toggle",
            .anchor = {1, 0.5f},
            .pos = {-16, 0},
            .size = {42, 42},
            .color = Navy,
            .corner = 10},
        false, std::move(change));
}

// Starts at 0 with the slider's default limits; the view distance sets its own ones after this
// call.
Slider& AddRange(Box& setting, std::function<void(float)> change) {
    return AddSlider(setting,
        {.name = "Slider", .anchor = {1, 0.5f}, .pos = {-96, 0}, .size = {250, 40}, .color = Gold},
        0, std::move(change));
}

Box& AddGraphics(Box& card, Object& menus) {
    auto& graphics = menus.Add<GraphicsSettingsMenu>();
    auto& camera = menus.Add<CameraSetting>();
    Box& panel = AddPanel(card, "Graphics");
    // One function saves both components, because the view distance shares this panel with the
    // graphics settings.
    SaveWhenHidden(panel, [&graphics, &camera] {
        graphics.UI_SaveSettings();
        camera.UI_SaveSettings();
    });
    graphics.showDebug = false;
    // The stepper passes a step, not a level: -1 or 1 here, -10 or 10 for the frame rate below.
    graphics.qualityLevelText = AddStepper(AddSetting(panel, 0, "Quality"), 1,
        [&graphics](int step) { graphics.UI_SetQualityLevel(step); });
    graphics.fpsTargetText = AddStepper(AddSetting(panel, 1, "Frame rate"), 10,
        [&graphics](int step) { graphics.UI_SetFPSTarget(step); });
    graphics.mirrorToggle = AddSwitch(
        AddSetting(panel, 2, "Side mirrors"), [&graphics](bool) { graphics.UI_ToggleMirror(); });
    graphics.fogToggle = AddSwitch(
        AddSetting(panel, 3, "Fog"), [&graphics](bool) { graphics.UI_ToggleFog(); });

    Box& distance = AddSetting(panel, 4, "View distance");
    camera.farClipText = AddValue(distance, {-16, 0}, 76);
    camera.farClipSlider = AddRange(distance, [&camera](float to) { camera.UI_SetFarClip(to); });
    // The slider's value is the distance itself, so its limits are the nearest and the farthest
    // that can be chosen.
    camera.farClipSlider->least = 200;
    camera.farClipSlider->most = 2000;

    const auto add = [&](const char* words, float x, std::function<void()> action) {
        AddButton(panel, words,
            {.anchor = {0.5f, 0},
                .pos = {x, 36},
                .size = {(PanelWidth - Gap) / 2, 54},
                .font = 20,
                .color = Dim,
                .textColor = Gold,
                .corner = 12},
            std::move(action));
    };
    // Two buttons of (672 - 10) / 2 = 331 stand 170.5 to either side of the middle, which leaves
    // the usual gap of 10. Where there is no full screen to toggle, the only button stays in the
    // middle.
    const float aside = FullScreen::Toggle ? (PanelWidth + Gap) / 4 : 0;
    // TX
    add("CHOOSE FOR ME", -aside, [&graphics] { graphics.UI_ResetAutoDetect(); });
    if (FullScreen::Toggle) add("Full screen (F11)", aside, FullScreen::Toggle);
    return panel;
}

// It shows on the one that is chosen.
Button& AddMark(Button& button) {
    Box& mark = button.Get<Box>()->Add(
        {.name = "Indicator", .anchor = {0, 0.5f}, .size = {5, 36}, .color = Gold, .corner = 2.5f});
    // Out of the button's layout, the mark keeps its place at the left edge and doesn't push the
    // icon and label aside.
    mark.Owner().Add<LayoutElement>().leftOut = true;
    return button;
}

Button& AsTab(Button& button) {
    // Needs a button with a Layout, such as AddIconButton makes. Icon and label move from there to
    // the left, centred in height.
    button.Get<Layout>()->align = float2(0, 0.5f);
    return AddMark(button);
}

Box& AddControls(Box& card, SettingManager& settings) {
    Box& panel = AddPanel(card, "Controls");
    const auto style = [](int index) -> ButtonStyle {
        return {.pivot = {0, 1},
            .pos = {float(index) * (SteeringSize.x + Gap), 0},
            .size = SteeringSize,
            .font = 22,
            .textColor = Cream,
            .corner = 12};
    };
    // The picture is 84 high with its middle 84 below the top, so it ends at 126. The label is
    // kept between 140 below the top and 12 above the bottom.
    const auto draw = [](Button& button, const char* picture) -> Button& {
        AddIcon(*button.Get<Box>(), picture, {SteeringSize.x / 2, -84}, 84);
        button.Owner().Below<Text>(Find::All)->Get<Box>()->SetOffsets({10, 12}, {-10, -140});
        return AddMark(button);
    };
    // The buttons get no action here; they are handed to the manager, which has the methods for
    // choosing a control.
    settings.btnSteer = draw(AddButton(panel, "Steering wheel", style(0), {}), "Wheel");
    settings.btnArrow = draw(AddButton(panel, "Arrows", style(1), {}), "Arrows");
    // Elsewhere btnTilt stays empty, so code that uses it has to check it first.
    if (Device::Now().phone)  // nobody tilts a computer
        settings.btnTilt = draw(AddButton(panel, "Tilt", style(2), {}), "Tilt");
    constexpr const char* Backfire = "Backfire";
    // Row 3 starts at 3 * 72 = 216, just below the steering buttons, which are 210 high.
    AddSwitch(AddSetting(panel, 3, "Exhaust bangs when shifting up"), [](bool on) {
        // Stored as 1 or 0 at once, as no component holds this setting until the panel is hidden.
        // Reading it back, any number but 1 counts as off.
        Preferences::SetInt(Backfire, on);
        Preferences::Save();
    }).SetQuiet(Preferences::GetInt(Backfire) == 1);
    return panel;
}

// One of those that all modes share.
void AddVolume(Box& panel, int row, const char* label, const char* key) {
    Box& setting = AddSetting(panel, row, label);
    // Finds the text by name at each call, since it doesn't exist yet: AddStepper makes it below.
    // The text is read back from the stored volume, so a step beyond the end still shows the right
    // figure.
    const auto show = [&setting, key] {
        setting.Owner().Child("Value")->Get<Text>()->Set(CorvaAudio::Pct(key));
    };
    AddStepper(setting, 1, [show, key](int step) {
        CorvaAudio::Step(key, step);
        show();
    });
    // Fills in the first figure, which has to wait until the stepper has made its text.
    show();
}

Box& AddSound(Box& card, Object& menus) {
    auto& sound = menus.Add<AudioSettingsMenu>();
    Box& panel = AddPanel(card, "Sound");
    // Concerns the volume of this mode and the mute. The two shared volumes are already saved by
    // CorvaAudio::Step.
    SaveWhenHidden(panel, [&sound] { sound.UI_SaveSettings(); });
    AddVolume(panel, 0, "Volume", CorvaAudio::KMaster);
    AddVolume(panel, 1, "Music", CorvaAudio::KMusic);
    Box& volume = AddSetting(panel, 2, "Volume of this mode");
    sound.mainVolumeText = AddValue(volume, {-16, 0}, 76);
    sound.mainVolumeSlider = AddRange(volume, [&sound](float to) { sound.UI_SetMainVolume(to); });
    sound.muteToggle = AddSwitch(
        AddSetting(panel, 3, "Mute"), [&sound](bool) { sound.UI_ToggleMute(); });
    return panel;
}

Box& AddLanguages(Box& card) {
    Box& panel = AddPanel(card, "Language");
    Layout& grid = panel.Owner().Add<Layout>();
    grid.kind = Layout::Kind::Grid;
    // Two cells of 331 and the gap fill the width of 672, so the languages stand in two columns.
    grid.cell = {(PanelWidth - Gap) / 2, 74};
    grid.spacing = float2(Gap);

    auto& languages = panel.Owner().Add<LanguageSetting>();
    languages.container = panel;
    languages.activeColor = Field;
    languages.inactiveColor = Dim;
    // Makes a button without words or action for the component to use, with the same mark as the
    // tabs.
    languages.buttonTemplate = [](Box& container) -> Button& {
        return AddMark(
            AddButton(container, "", {.font = 24, .textColor = Cream, .corner = 12}, {}));
    };
    return panel;
}

Box& AddPrivacy(Box& card) {
    Box& panel = AddPanel(card, "Privacy");
    // Leaves 8 free at the left and right and 4 above and below: 672 - 16 = 656 by 438 - 8 = 430.
    AddPrivacyText(panel, {.pos = {8, -4},
                              .size = panel.Size() - float2(16, 8),
                              .font = 21,
                              .color = Cream,
                              .bestFitFrom = 15});
    return panel;
}

}  // namespace

SettingManager& BuildSettings(Box& screen) {
    Object& menus = screen.Owner();
    auto& settings = menus.Add<SettingManager>();
    // The manager is added before the card, because the card's close button calls it.
    Box& card = AddCard(screen, "Settings", CardSize, [&settings] { settings.CloseSettings(); });
    settings.popupPanel = card;
    // The card's parent is the background behind it, and it must carry a Group for the fading.
    settings.backgroundFade = card.Parent()->Get<Group>();
    settings.activeColor = Field;
    settings.inactiveColor = Dim;
    AddText(card, "SETTINGS", {.pos = {36, -34}, .size = {700, 50}, .font = 38, .color = Gold});

    settings.btnTabGraphics = AsTab(AddIconButton(card, "GRAPHICS", "Picture", TabStyle(0), {}));
    settings.btnTabControls = AsTab(AddIconButton(card, "CONTROLS", "Wheel", TabStyle(1), {}));
    settings.btnTabSound = AsTab(AddIconButton(card, "SOUND", "Sound", TabStyle(2), {}));
    settings.btnTabLanguage = AsTab(AddIconButton(card, "LANGUAGE", "Globe", TabStyle(3), {}));
    settings.btnTabPrivacy = AsTab(AddIconButton(card, "PRIVACY", "Shield", TabStyle(4), {}));

    // The manager gets the objects and not the boxes, as it shows and hides whole panels.
    settings.panelGraphics = AddGraphics(card, menus).Owner();
    settings.panelControls = AddControls(card, settings).Owner();
    settings.panelSound = AddSound(card, menus).Owner();
    settings.panelLanguage = AddLanguages(card).Owner();
    settings.panelPrivacy = AddPrivacy(card).Owner();
    return settings;
}
