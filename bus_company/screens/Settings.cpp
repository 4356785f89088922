#include "bus_company/screens/Settings.h"

#include "app/graphics/CorvaGraphics.h"
#include "app/loading/SceneLoading.h"
#include "app/localisation/Localization.h"
#include "app/sound/CorvaAudio.h"
#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/Guide.h"
#include "bus_company/screens/TopBar.h"
#include "bus_company/screens/reports/DayReport.h"
#include "bus_company/shell/PowerSaver.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/device/FullScreen.h"
#include "places/weather/CorvaRain.h"

#include <algorithm>

namespace {

using UI = Overlay;

constexpr float Columns[] = {136, 404, 672, 940};
constexpr float NeedsHeight = 434;

void Heading(UI& ui, Box& body, const char* text, float y) {
    ui.T(body, TX::T(text), {.pos = {4, y}, .size = {300, 22}, .font = 14, .color = UI::Gold});
}

// Each setting is a button in a grid; a press changes it and draws the screen anew.
void Cell(UI& ui, Box& body, int column, float y, std::string label, Colour color,
    std::function<void()> change) {
    ui.Btn(body, std::move(label),
        {.pos = {Columns[column], y}, .size = {256, 44}, .font = 16, .color = color},
        ui.Do(std::move(change)));
}

void Switch(
    UI& ui, Box& body, int column, float y, const char* label, const char* preference, bool on) {
    Cell(ui, body, column, y, TX::T(label), on ? UI::Gold : UI::CardHi, [&ui, preference, on] {
        Preferences::SetInt(preference, on ? 0 : 1);
        Preferences::Save();
        ui.Part<PowerSaver>().ApplyPower();
    });
}

void VolCtl(UI& ui, Box& body, const char* label, const char* key, int column, float y) {
    Box& box = body.Add({.name = std::string("Vol_") + key,
        .pivot = float2(0.5f),
        .pos = {Columns[column], y},
        .size = {256, 44},
        .color = UI::CardC,
        .corner = UI::Corner});
    ui.Card(box, {.to = {CorvaAudio::Get(key), 1}}, UI::Gold.WithAlpha(0.3f));
    ui.T(box, TX::T(label) + "  " + CorvaAudio::Pct(key),
        {.anchor = {0.5f, 0.5f},
            .size = {150, 40},
            .font = 15,
            .align = Align::Centre,
            .bestFitFrom = 9});
    for (int side : {-1, 1})
        ui.Btn(box, side < 0 ? "-" : "+",
            {.anchor = {side < 0 ? 0.0f : 1.0f, 0.5f},
                .pos = {-24.0f * float(side), 0},
                .size = {44, 40},
                .font = 20,
                .color = UI::CardHi},
            ui.Do([key, side] { CorvaAudio::Step(key, side); }));
}

void SaveGame(UI& ui) {
    ui.sim->Save([self = Ref(&ui)](bool written) {
        if (self) self->Toast(written ? TX::T("Game saved") : TX::T("The game could not be saved"));
    });
}

std::string GraphicsText() {
    const std::string tier = TX::T(CorvaGraphics::Names[int(CorvaGraphics::Current)]);
    return CorvaGraphics::Choice() < 0 ? TX::F("Graphics: Auto ({0})", tier)
                                       : TX::F("Graphics: {0}", tier);
}

// In a low window the grid shrinks, down to what can still be read.
void FitMenuHeight(Box& body) {
    const float height = body.Height();
    if (height < 10 || height >= NeedsHeight) return;
    const float scale = std::max(0.72f, height / NeedsHeight);
    for (Object* child : body.Owner().Children()) {
        Box& box = *child->Get<Box>();
        box.SetPos(box.Pos() * scale);
        box.SetScale(scale);
    }
}

}  // namespace

void SettingsScreen::Fill(Box& body) {
    ui->Part<Guide>().UpdateTutorial(0);  // makes room beside the title
    constexpr float TitleRow = 30;
    const bool rains = CorvaRain::ForceRain;
    Cell(*ui, body, 1, TitleRow, TX::T("QUIT"), CardHi, Device::Quit);  // which saves
    if (FullScreen::Toggle)
        Cell(*ui, body, 2, TitleRow, TX::T("Full screen (F11)"), FullScreen::On() ? Gold : CardHi,
            FullScreen::Toggle);
    Cell(*ui, body, 3, TitleRow, TX::T(rains ? "Constant rain: ON" : "Constant rain: OFF"),
        rains ? Gold : CardHi, [rains] { CorvaRain::SetForce(!rains); });

    Heading(*ui, body, "Language", -4);
    for (int i = 0; i < Localization::Count; ++i)
        Cell(*ui, body, i % 4, -50 - 52 * float(i / 4), Localization::Name(i),
            i == Localization::Current() ? Gold : CardC, [i] { Localization::Set(i); });

    Heading(*ui, body, "Text size", -132);
    for (int i = 0; i < int(CorvaFont::Names.size()); ++i)
        Cell(*ui, body, i, -176, TX::T(CorvaFont::Names[i]), i == CorvaFont::Index() ? Gold : CardC,
            [i] { CorvaFont::Set(i); });

    Heading(*ui, body, "Game", -208);
    Cell(*ui, body, 0, -252, TX::T("Save game"), CardHi, [this] { SaveGame(*ui); });
    Cell(*ui, body, 1, -252, TX::T("Replay tutorial"), CardHi, [this] {
        sim->S.tutorialReplayed |= sim->S.tutorialDone;
        sim->S.tutorialDone = false;
        sim->S.tutorialStep = 0;
        ui->Close();
        ui->Part<Guide>().ShowIntro();
    });
    Cell(*ui, body, 2, -252, TX::T("Director office (main menu)"), CardHi, [this] {
        sim->Save();
        SceneLoading::LoadMenu();
    });

    const bool reports = DayReport::On();
    Cell(*ui, body, 3, -252, TX::T(reports ? "Daily report: ON" : "Daily report: OFF"),
        reports ? Gold : CardHi, [reports] { DayReport::SetOn(!reports); });

    Heading(*ui, body, "Idle", -284);
    Switch(*ui, body, 0, -328,
        PowerSaver::KeepScreenOn() ? "Keep screen on: ON" : "Keep screen on: OFF", "corva_screenon",
        PowerSaver::KeepScreenOn());
    Switch(*ui, body, 1, -328,
        PowerSaver::BatterySaver() ? "Battery saver: ON" : "Battery saver: OFF", "corva_saver",
        PowerSaver::BatterySaver());
    Cell(*ui, body, 2, -328, GraphicsText(), CardHi, [] { CorvaGraphics::Next(); });
    Cell(*ui, body, 3, -328, TX::T("Change PO name"), CardHi, [this] { RenameModal(); });

    Heading(*ui, body, "Audio", -362);
    VolCtl(*ui, body, "Volume", CorvaAudio::KMaster, 0, -406);
    VolCtl(*ui, body, "Music", CorvaAudio::KMusic, 1, -406);
    VolCtl(*ui, body, "Ambience", CorvaAudio::KAmb, 2, -406);
    const bool people = CorvaPassengerLife::Shown();
    Cell(*ui, body, 3, -406, TX::T(people ? "3D passengers: ON" : "3D passengers: OFF"),
        people ? Gold : CardHi, [people] { CorvaPassengerLife::Show(!people); });

    const bool roomBelow = body.Height() >= NeedsHeight;
    T(body,
        TX::F("Version {0} · autosave every 15 seconds", Platform::Version) + Dot +
            TX::T("All economy numbers are game assumptions for balancing."),
        {.pos = {340, roomBelow ? -430.0f : -352.0f},
            .size = {720, roomBelow ? 24.0f : 30.0f},
            .font = 12,
            .color = Muted,
            .align = Align::Right,
            .bestFitFrom = 8});
    FitMenuHeight(body);
}

void SettingsScreen::RenameModal() {
    constexpr int LongestName = 27;
    Box& card = ui->Modal(760, 360);
    Line(card, TX::T("Change PO name"), 20, {700, 36}, 28, Gold);
    InputField& field = AddInput(card,
        {.name = "Name",
            .anchor = {0.5f, 1},
            .pos = {0, -76},
            .size = {640, 60},
            .color = CardHi,
            .corner = Corner},
        TX::T("Example: PO KARSOVA"));
    field.mostCharacters = LongestName;
    field.text->SetSize(26);
    field.placeholder->SetSize(22);
    field.placeholder->SetColor(Muted);

    Text& preview = Line(card, "", 150, {700, 60}, 19, Muted);
    const auto show = [&preview](const std::string& typed) {
        const std::string name = CorvaSim::NormalizeCompanyName(typed);
        preview.Set(name.empty()
                        ? TX::T("Type the name of your PO")
                        : TX::F("Company: {0}", name) + "\n" +
                              TX::F("Written on the bus body: {0}", CorvaSim::TradeName(name)));
    };
    field.Keep(field.OnChange.Listen(show));
    field.Set(sim->S.companyName);

    Choice(card, "CANCEL", {-150, 50}, {240, 56}, CardHi, [this] { ui->Dismiss(); });
    Choice(card, "SAVE", {150, 50}, {240, 56}, Gold, [this, &field] {
        ui->Click();
        const std::string name = CorvaSim::NormalizeCompanyName(field.Value());
        if (CharCount(CorvaSim::TradeName(name)) < 2) return ui->Toast(TX::T("Name is too short"));
        if (name != sim->S.companyName && sim->RenameCompany(name)) {
            ui->Toast(TX::F("PO name changed to {0}", name));
            ui->Part<TopBar>().Refresh();
        }
        ui->CloseModal();
        if (ui->PanelOpen()) ui->Render();
    });
    field.BeginEdit();
}
