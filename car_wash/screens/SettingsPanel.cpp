#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "app/settings/PrivacyText.h"
#include "app/sound/CorvaAudio.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/screens/CarWashPerfOverlay.h"
#include "car_wash/screens/Panels.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/TX.h"
#include "engine/device/FullScreen.h"
#include "engine/sound/Sounds.h"

using namespace wash;

namespace {

constexpr float Width = 478, Middle = 260, First = -56, Apart = 60;

// What one sees is chosen for all modes, and from then on this one holds to it.
void AddQualities(WashPanel& panel, CarWashSaveManager& save, CarWashGameManager* game) {
    constexpr float Gap = 6, AutoWidth = 166, High = 48;
    constexpr int Tiers = int(CorvaGraphics::Names.size());
    constexpr float TierWidth = (Width - AutoWidth) / Tiers - Gap;
    T(*panel.body, "Graphics",
        {.pos = {Middle - Width / 2 + 4, 4}, .size = {Width, 24}, .font = 18, .color = Quiet});
    auto add = [&, left = Middle - Width / 2](
                   const char* name, float width, int choice) mutable -> Button& {
        Button& button = Btn(*panel.body, name,
            {.pos = {left + width / 2, First}, .size = {width, High}, .font = 19},
            [&save, game, choice] {
                WashSounds::Click();
                CorvaGraphics::Set(choice);
                save.Data->quality = choice < 0 ? CarWashSaveData().quality : choice;
                if (game) game->SetQuality(save.Data->quality);
                save.Save();
            });
        left += width + Gap;
        panel.Tints(button, [choice] { return CorvaGraphics::Choice() == choice ? Accent : Idle; });
        return button;
    };
    panel.Says(LabelOf(add("Auto", AutoWidth, -1)),
        [] { return CorvaGraphics::Choice() < 0 ? CorvaGraphics::ChoiceName() : TX::T("Auto"); });
    for (int tier = 0; tier < Tiers; ++tier)
        add(CorvaGraphics::Names[size_t(tier)], TierWidth, tier);
}

// How loud everything is, and the music, is the same in all modes.
void AddVolume(WashPanel& panel, const ButtonStyle& place, const char* label, const char* key,
    const CarWashSaveManager& save) {
    Box& plate = Plate(*panel.body,
        {.name = key, .pivot = float2(0.5f), .pos = place.pos, .size = place.size, .color = Card});
    T(plate, label,
        {.anchor = {0, 0.5f}, .pos = {18, 0}, .size = {190, 30}, .font = 20, .align = Align::Left});
    const auto step = [&](const char* sign, float x, int by) {
        Btn(plate, sign,
            {.anchor = {1, 0.5f}, .pos = {x, 0}, .size = {52, 40}, .font = 24, .color = CardHi},
            [&panel, &save, key, by] {
                CorvaAudio::Step(key, by);
                if (!save.Data->sound) Sounds::SetVolume(0);
                WashSounds::Click();
                panel.Refresh();
            });
    };
    step("-", -212, -1);
    step("+", -34, 1);
    panel.Says(T(plate, "",
                   {.anchor = {1, 0.5f},
                       .pos = {-68, 0},
                       .size = {110, 30},
                       .font = 20,
                       .align = Align::Centre}),
        [key] { return CorvaAudio::Pct(key); });
}

// As high as the settings, which it covers.
WashPanel& AddPrivacyPanel(Box& screen, float height) {
    WashPanel& panel = AddPanel(screen, "PRIVACY POLICY", "ic_bill", {720, height});
    AddPrivacyText(*panel.body, {.pos = {30, -4},
                                    .size = {660, height - 110},
                                    .font = 24,
                                    .color = Foam,
                                    .bestFitFrom = 16});
    return panel;
}

}  // namespace

WashPanel& AddSettingsPanel(Box& screen, const Object& business, std::function<void()> rename) {
    auto& save = *business.Get<CarWashSaveManager>();
    auto* game = business.Get<CarWashGameManager>();  // the office has none
    const int rows = FullScreen::Toggle ? 8 : 7;
    const float height = 122 + Apart * float(rows);
    WashPanel& panel = AddPanel(screen, "SETTINGS", "ic_gear", {520, height});
    auto row = [next = 0](const char* name, float width = Width) mutable -> ButtonStyle {
        return {.name = name,
            .pos = {Middle + (width - Width) / 2, First - Apart * float(++next)},
            .size = {width, 52},
            .font = 20,
            .color = CardHi};
    };
    AddQualities(panel, save, game);
    Button& sound = Btn(*panel.body, "", row("Btn_Sound"), [&save] {
        save.Data->sound = !save.Data->sound;
        Sounds::SetVolume(save.Data->sound ? CorvaAudio::Master() : 0);
        save.Save();
        WashSounds::Click();
    });
    panel.Says(LabelOf(sound),
        [&save] { return save.Data->sound ? TX::T("SOUND: ON") : TX::T("SOUND: OFF"); });
    panel.Tints(sound, [&save] { return save.Data->sound ? Accent : Idle; });
    AddVolume(panel, row(""), "Volume", CorvaAudio::KMaster, save);
    AddVolume(panel, row(""), "Music", CorvaAudio::KMusic, save);
    Button& language = Btn(*panel.body, "", row("Btn_Language"), [] {
        WashSounds::Click();
        Localization::Set((Localization::Current() + 1) % Localization::Count);
    });
    panel.Says(LabelOf(language),
        [] { return TX::T("Language") + ": " + Localization::Name(Localization::Current()); });
    if (FullScreen::Toggle) {
        Button& full = Btn(*panel.body, "Full screen (F11)", row("Btn_FullScreen"), [] {
            WashSounds::Click();
            FullScreen::Toggle();
        });
        panel.Tints(full, [] { return FullScreen::On() ? Accent : Idle; });
    }
    WashPanel& privacy = AddPrivacyPanel(screen, height);
    Btn(*panel.body, "Privacy Policy", row("Btn_Privacy"), [&privacy] {
        WashSounds::Click();
        privacy.OpenOver();
    });
    auto* measures = FindOne<CarWashPerfOverlay>();
    const ButtonStyle last = row("Btn_BUSINESS NAME", measures ? 316 : Width);
    Btn(*panel.body, "BUSINESS NAME", last, [&panel, rename = std::move(rename)] {
        WashSounds::Click();
        panel.Close();
        rename();
    });
    if (!measures) return panel;
    Button& fps = Btn(*panel.body, "",
        {.name = "Btn_FPS", .pos = {422, last.pos.y}, .size = {154, 52}, .font = 20}, [measures] {
            WashSounds::Click();
            measures->Toggle();
        });
    LabelOf(fps).Set("FPS");
    panel.Tints(fps, [measures] { return measures->show ? Accent : Idle; });
    return panel;
}
