/*
 * Builds the settings page of the title menu and the privacy page that opens over it. Page makes
 * the shade and the card, and the row helpers fill it downwards, each lowering the same `y` for
 * the next. The rows keep no state: a press changes the setting where it is stored and calls
 * Build, and the new value is read as the row is drawn again.
 */
#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "app/settings/PrivacyText.h"
#include "app/sound/CorvaAudio.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/shell/CorvaMenu.h"
#include "bus_company/shell/PowerSaver.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/device/FullScreen.h"

// The settings as the title menu shows them. They are the same as in the company.

namespace {

// Rows go down from the page's top: -110, -163 and so on. With full screen there are nine, the
// last at -110 - 8 * 53 = -534. A tenth would be at -587 and run into the buttons at the bottom of
// the page, which is 636 high.
constexpr float FirstRow = -110, RowStep = 53, Middle = 470;

}  // namespace

// The title serves untranslated as the object's name and as the key of its translation. `close` is
// given both to the shade and to the X, so it must do for either.
Box& CorvaMenu::Page(const char* title, const std::function<void()>& close) {
    Box& shade = root->Add({.name = title, .color = Colour{0, 0, 0, 0.72f}});
    shade.Fill();
    shade.Owner().Add<Button>().OnClick(close);

    Box& page = shade.Add({.name = "Page",
        .anchor = {0.5f, 0.5f},
        .size = {660, 636},
        .color = Navy.WithAlpha(0.98f),
        .corner = 14});
    // A press beside its buttons does not close it.
    page.Owner().Add<Button>().tints = ButtonTints::None();
    page.Add({.name = "Gold", .pos = {14, 0}, .size = {632, 5}, .color = Gold, .corner = 2});
    Txt(page, Upper(TX::T(title), Culture::Game),
        {.pos = {30, -22}, .size = {500, 32}, .font = 22, .color = Gold});
    Btn(page, "X",
        {.anchor = {1, 1}, .pos = {-40, -38}, .size = {52, 52}, .font = 20, .color = CardC}, close);
    return page;
}

void CorvaMenu::BuildSettings() {
    const auto close = [this] {
        // Cleared before Build, which would otherwise show the settings again.
        settingsOpen = false;
        Build();
    };
    Box& page = Page("Settings", close);

    float y = FirstRow;
    const int language = Localization::Current();
    // After the last language comes the first: with three of them, (2 + 1) % 3 = 0.
    SettingRow(page, "Language", y, Localization::Name(language),
        [language] { Localization::Set((language + 1) % Localization::Count); });
    SettingRow(page, "Text size", y, CorvaFont::Name(), [] { CorvaFont::Next(); });
    SettingRow(page, "Graphics", y, CorvaGraphics::ChoiceName(), [] { CorvaGraphics::Next(); });
    // Where there is no such function the row is left out. `y` is then not lowered, and the rows
    // below close the gap.
    if (FullScreen::Toggle)
        SettingRow(page, "Full screen (F11)", y, FullScreen::On() ? TX::T("ON") : TX::T("OFF"),
            FullScreen::Toggle);
    SwitchRow(page, "Keep screen on", y, "corva_screenon", PowerSaver::KeepScreenOn());
    SwitchRow(page, "Battery saver", y, "corva_saver", PowerSaver::BatterySaver());
    VolumeRow(page, "Volume", y, CorvaAudio::KMaster);
    VolumeRow(page, "Music", y, CorvaAudio::KMusic);
    VolumeRow(page, "Ambience", y, CorvaAudio::KAmb);

    Btn(page, "Privacy Policy", AtBottom({-150, 46}, {280, 52}, 16, CardC), [this] {
        // Looked up at the press. With no address set, the text is shown inside the game.
        const std::string address = Resources::Setting("PrivacyPage");
        address.empty() ? ShowPrivacy() : Device::OpenWebPage(address);
    });
    Btn(page, "CLOSE", AtBottom({150, 46}, {280, 52}, 17, Gold), close);
}

void CorvaMenu::ShowPrivacy() {
    const auto back = [this] { Build(); };  // to the settings, which are still open
    // Added over the settings without a Build; the one in `back` takes it away again.
    Box& page = Page("Privacy Policy", back);
    CorvaFont::Apply(AddPrivacyText(
        page, {.pos = {30, -84}, .size = {600, 456}, .font = 22, .bestFitFrom = 14}));
    Btn(page, "CLOSE", AtBottom({0, 46}, {280, 52}, 17, Gold), back);
}

void CorvaMenu::SettingLabel(Box& page, const char* label, float y) {
    Txt(page, TX::T(label),
        {.pivot = float2(0, 0.5f),
            .pos = {30, y},
            .size = {280, 44},
            .font = 17,
            .align = Align::Left});
}

// `value` is the text at the time of drawing. The order in the button matters: Build has to run
// after `change`, or the row would show the old value. `y` is the middle of this row and is
// lowered for the next one on return.
void CorvaMenu::SettingRow(
    Box& page, const char* label, float& y, std::string value, std::function<void()> change) {
    SettingLabel(page, label, y);
    Btn(page, std::move(value), {.pos = {Middle, y}, .size = {300, 46}, .font = 16, .color = CardC},
        [this, change = std::move(change)] {
            change();
            Build();
        });
    y -= RowStep;
}

void CorvaMenu::SwitchRow(Box& page, const char* label, float& y, const char* preference, bool on) {
    // The button writes the opposite of what it showed. Holding `on` by value is enough, since the
    // Build after each press makes a new button with the new state.
    SettingRow(page, label, y, on ? TX::T("ON") : TX::T("OFF"), [preference, on] {
        Preferences::SetInt(preference, on ? 0 : 1);
        Preferences::Save();
    });
}

void CorvaMenu::VolumeRow(Box& page, const char* label, float& y, const char* key) {
    SettingLabel(page, label, y);
    // The buttons stand at 470 - 120 = 350 and 470 + 120 = 590, and the level between them reaches
    // from 390 to 550. `side` is also the direction of the step.
    for (int side : {-1, 1})
        Btn(page, side < 0 ? "-" : "+",
            {.pos = {Middle + 120 * float(side), y}, .size = {60, 46}, .font = 22, .color = CardC},
            [this, key, side] {
                CorvaAudio::Step(key, side);
                Build();
            });
    Box& level = page.Add({.name = std::string("Level_") + key,
        .pivot = float2(0.5f),
        .pos = {Middle, y},
        .size = {160, 46},
        .color = White.WithAlpha(0.06f),
        .corner = 10});
    // The right edge is anchored at the volume as a share of the level, and a size of zero adds
    // nothing to that. A volume of 0.7 fills 112 of the 160 units; the bar stays inside as long as
    // the value is from 0 to 1.
    level.Add({.name = "Fill",
        .anchor = {0, 0},
        .anchorTo = float2(CorvaAudio::Get(key), 1),
        .size = {0, 0},
        .color = Gold.WithAlpha(0.35f),
        .corner = 10});
    Txt(level, CorvaAudio::Pct(key),
        {.anchor = {0.5f, 0.5f},
            .size = {150, 40},
            .font = 17,
            .color = Gold,
            .align = Align::Centre});
    y -= RowStep;
}
