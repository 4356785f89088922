#pragma once

#include "bus_company/look/CorvaTheme.h"
#include "bus_company/sim/CorvaData.h"
#include "bus_company/sim/records/CorvaSave.h"
#include "engine/canvas/Kit.h"
#include "engine/canvas/WorldText.h"

#include <optional>

// The title menu: founds a company, or opens the saved one. It only reads the save; the company
// itself comes to life with its scene. Whatever changes, the menu is built anew.
class CorvaMenu : public Component, public CorvaTheme {
public:
    static constexpr const char* DefaultName = "PO Talvik TRANS";

    std::string garageScene = "Play";
    std::vector<Ref<WorldText>> officeSigns;  // show the company's name, also while it is typed
    Ref<Object> bus;                          // in the company's livery, with its name

    void OnCreate() override;

private:
    // ---- CorvaMenu.cpp ----
    void Build();
    void Title();
    void OfficeCard();
    void UnreadCard();
    void Links();
    void DressBus();
    void NumberBus();
    void Continue();
    void Go();
    Box& Card(float height);          // at the right edge
    Box& Question(std::string text);  // over everything
    Text& Txt(Box& parent, std::string text, TextStyle style);
    static ButtonStyle AtBottom(
        float2 pos, float2 size, int font, Colour color);  // from the middle
    Button& Btn(Box& parent, std::string label, ButtonStyle style, std::function<void()> action);
    // The one that leads on: golden, and it breathes.
    void MainBtn(Box& card, std::string label, float2 pos, float2 size, int font,
        std::function<void()> action);
    static Button& PlainBtn(
        Box& parent, std::string label, ButtonStyle style, std::function<void()> action);
    struct IconPlace {
        float x, y = 96, width = 240;
    };
    Button& IconBtn(
        std::string label, const char* icon, const IconPlace& place, std::function<void()> action);

    // ---- MenuFounding.cpp ----
    void ShowFounding(bool shown);  // in place of the office
    void FoundCard();
    void HomePicker(Box& card, const HomeBaseDef& home);
    const HomeBaseDef* HomeBase() const;
    void CycleHome(int direction);
    void MakeInput(Box& card, std::string name);
    void NewCompany();
    void Found(const std::string& name);
    void Change();  // to the company that waits
    void Refused(const std::string& why);
    static std::string CompanyName(std::string_view typed);  // what it will be called
    void ShowOnSigns(const std::string& name);

    // ---- MenuSettings.cpp ----
    Box& Page(const char* title, const std::function<void()>& close);  // over everything else
    void BuildSettings();
    void ShowPrivacy();
    // Each row stands below the last one and moves `y` on.
    void SettingLabel(Box& page, const char* label, float y);
    void SettingRow(
        Box& page, const char* label, float& y, std::string value, std::function<void()> change);
    void SwitchRow(Box& page, const char* label, float& y, const char* preference, bool on);
    void VolumeRow(Box& page, const char* label, float& y, const char* key);

    std::shared_ptr<const CorvaData> data = CorvaData::Load();
    std::optional<CorvaSave> save, waiting;  // the one that it opens, and the next of the others
    int homeIdx = 0;                         // among the catalogue's home bases
    bool newMode = false;  // the player founds a company in place of a running one
    bool settingsOpen = false;
    std::optional<std::string> typedName;  // for the new company, once the player has typed

    Ref<Box> root;
    Ref<InputField> nameField;
    Ref<Object> confirm;  // asks before the running company is closed
    std::vector<Subscription> changes;
};
