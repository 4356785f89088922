/*
 * Draws the title menu's card for founding a company and carries out what is chosen there. Build
 * makes the widgets anew after a choice, so the typed name and the index of the home base are kept
 * in the menu and read back. NewCompany founds at once if no running company is in the way, and
 * otherwise asks and puts that one aside first. Found leaves the name and the home in the
 * preferences before it calls Go, while Change takes up the waiting company and reads the menu's
 * view of both again.
 */
#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/shell/CorvaMenu.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"

namespace {

// Limits what is typed. The prefix from CompanyName comes on top, so a full field can give 25
// characters.
constexpr int LongestName = 22;

}  // namespace

// Trims and raises the case before it looks for the prefix, so "po talvik" and " talvik " both
// give "PO TALVIK". A name of blanks becomes the default one.
std::string CorvaMenu::CompanyName(std::string_view typed) {
    std::string name = Upper(Trim(typed));
    if (name.empty()) name = Upper(DefaultName);
    // The space belongs to the test: "POLAR" is a name without the prefix and becomes "PO POLAR".
    return name.starts_with("PO ") ? name : "PO " + name;
}

// Both fields are set before Build, which draws from them. Editing begins after it, because the
// input field is made anew there. A name typed earlier is dropped.
void CorvaMenu::ShowFounding(bool shown) {
    newMode = shown;
    typedName.reset();
    Build();
    if (shown) nameField->BeginEdit();
}

void CorvaMenu::FoundCard() {
    Box& card = Card(600);
    Txt(card, TX::T("FOUND A NEW PO"),
        {.pos = {26, -20}, .size = {430, 22}, .font = 15, .color = Gold});
    if (save) {
        constexpr Colour Closed{1, 0.45f, 0.45f};
        Txt(card,
            save->bankrupt
                ? TX::F("{0} is closed (bankrupt). Start again with a new PO.", save->companyName)
                : TX::F("Your current PO {0} will wait for you in this menu.",
                      CorvaSim::TradeName(save->companyName)),
            {.pos = {26, -46},
                .size = {430, 44},
                .font = 15,
                .color = save->bankrupt ? Closed : White});
    }

    // Null if the data has no home bases. The text then names Surabaya, the picker is left out,
    // and Found stores "sby".
    const HomeBaseDef* home = HomeBase();
    const int places = data->garageCapacity.empty() ? 0 : data->garageCapacity.front();
    Txt(card,
        TX::F("Start your own bus company in {0} with Rp {1} and a pool for {2} buses.",
            home ? home->city : "Surabaya", CorvaSim::RpShort(data->startCash), places),
        {.pos = {26, save ? -96.0f : -50.0f},
            .size = {430, 100},
            .font = 17,
            .color = Muted,
            .align = Align::Left});
    if (home) HomePicker(card, *home);

    Txt(card, TX::T("New company name"),
        {.pos = {26, -318}, .size = {430, 20}, .font = 13, .color = Muted});
    // Beside an existing company the field starts empty and shows its example. If it stays empty,
    // CompanyName puts in the default name.
    MakeInput(card, save ? "" : DefaultName);

    // Without a company, and with the card not opened on request, there is nothing to go back to,
    // so founding is the only button.
    if (!save && !newMode) {
        MainBtn(card, "FOUND A NEW PO", {0, 50}, {420, 56}, 18, [this] { NewCompany(); });
        return;
    }
    if (save && save->bankrupt) {
        Btn(card, "VIEW FINAL REPORT", AtBottom({-108, 50}, {204, 56}, 16, CardC),
            [this] { Continue(); });
    } else {
        Btn(card, "CANCEL", AtBottom({-108, 50}, {204, 56}, 16, CardC),
            [this] { ShowFounding(false); });
    }
    MainBtn(card, "FOUND", {108, 50}, {204, 56}, 18, [this] { NewCompany(); });
}

void CorvaMenu::HomePicker(Box& card, const HomeBaseDef& home) {
    Txt(card, TX::T("Home base city"),
        {.pos = {26, -226}, .size = {430, 20}, .font = 13, .color = Muted});
    Box& row = card.Add({.name = "Home",
        .pos = {26, -248},
        .size = {428, 54},
        .color = White.WithAlpha(0.08f),
        .corner = 12});
    const ButtonStyle arrow{
        .anchor = {0, 0.5f}, .pos = {28, 0}, .size = {46, 46}, .font = 20, .color = CardC};
    Btn(row, "<", arrow, [this] { CycleHome(-1); });

    Box& plate = row.Add({.name = "Plate",
        .anchor = {0, 0.5f},
        .pos = {62, 0},
        .size = {62, 34},
        .color = Colour{1, 0.82f, 0.1f},
        .corner = 5});
    Txt(plate, home.plates.empty() ? "" : home.plates.front(),
        {.size = {62, 34}, .font = 18, .color = {0, 0, 0}, .align = Align::Centre});

    // A home base with no route count of its own shows the number of all routes.
    const int routes = home.RouteCount() > 0 ? home.RouteCount() : int(data->routes.size());
    Txt(row,
        Upper(home.city) + "\n<size=12>" + home.region + " · " + TX::F("{0} routes", routes) +
            " · " + Digits(homeIdx + 1) + "/" + Digits(data->homeBases->size()) + "</size>",
        {.name = "City", .pos = {136, -2}, .size = {232, 50}, .font = 19, .align = Align::Left});

    // The right arrow mirrors the left one: it hangs on the other edge, with 28 turned into -28.
    ButtonStyle next = arrow;
    next.anchor.x = 1;
    next.pos.x = -arrow.pos.x;
    Btn(row, ">", next, [this] { CycleHome(1); });
}

const HomeBaseDef* CorvaMenu::HomeBase() const {
    const std::vector<HomeBaseDef>& homes = *data->homeBases;
    return homes.empty() ? nullptr : &homes[homeIdx];
}

// Called from the picker's arrows, which are drawn only when there is a home base, so `count` is
// not zero here.
void CorvaMenu::CycleHome(int direction) {
    const int count = int(data->homeBases->size());
    // A remainder in C++ keeps the sign, so `count` is added first: from 0 one step back among 5
    // gives (0 - 1 + 5) % 5 = 4. This keeps the index valid for HomeBase.
    homeIdx = (homeIdx + direction + count) % count;
    Build();
}

void CorvaMenu::MakeInput(Box& card, std::string name) {
    InputField& field = AddInput(card,
        {.name = "Name",
            .pos = {26, -340},
            .size = {428, 50},
            .color = White.WithAlpha(0.95f),
            .corner = 12},
        TX::T("e.g. PO Talvik TRANS"));
    field.mostCharacters = LongestName;
    field.text->SetColor(Navy);
    field.placeholder->SetColor({0.4f, 0.45f, 0.55f});
    field.text->SetSize(20);
    for (const Ref<Text>& text : {field.text, field.placeholder})
        CorvaFont::Apply(*text);
    // Whatever was typed wins over the given name, even if the field was cleared. So a Build by
    // the arrows does not bring the default back.
    field.SetQuiet(typedName.value_or(std::move(name)));
    field.Keep(field.OnChange.Listen([this](const std::string& typed) {
        // Kept as typed; the prefix is added for the signs and at the founding. An emptied field
        // leaves the last name on the signs.
        typedName = typed;
        if (!typed.empty()) ShowOnSigns(CompanyName(typed));
    }));
    nameField = field;
}

void CorvaMenu::NewCompany() {
    // A question is already open and has to be answered first.
    if (confirm) return;
    const std::string name = CompanyName(nameField->Value());
    // A bankrupt company is not put aside; only a running one needs the question.
    if (!save || save->bankrupt) return Found(name);

    Box& box = Question(TX::F(
        "Close {0} and found {1}? {0} will wait for you in this menu.", save->companyName, name));
    // Not golden: Enter has just ended the name, and a second one would answer.
    Btn(box, "YES", AtBottom({120, 40}, {200, 50}, 17, CardC), [this, name] {
        // An empty text means success. After a failure nothing is founded, and the current company
        // stays.
        if (const std::string failed = CorvaSim::LetWait(); !failed.empty()) return Refused(failed);
        Found(name);
    });
    Btn(box, "CANCEL", AtBottom({-120, 40}, {200, 50}, 17, CardC), [this] { confirm->Destroy(); });
}

void CorvaMenu::Found(const std::string& name) {
    const HomeBaseDef* home = HomeBase();
    Preferences::SetText("corva_name", name);
    Preferences::SetText("corva_home", home ? home->id : "sby");
    Preferences::SetInt("corva_new", 1);
    // The choices have to be stored before Go, as they are not passed to it.
    Preferences::Save();
    Go();
}

void CorvaMenu::Change() {
    // A failure returns before the menu's own fields are touched, so they still match the disk.
    if (const std::string failed = CorvaSim::TakeUpWaiting(); !failed.empty())
        return Refused(failed);
    // Both are read again after the change, and before the bus and the card are drawn from them.
    save = CorvaSim::Peek();
    waiting = CorvaSim::NextWaiting();
    DressBus();
    ShowFounding(false);
}

// The disk says why, in its own words.
void CorvaMenu::Refused(const std::string& why) {
    // The question whose YES has failed may still be open and makes way for this one.
    if (confirm) confirm->Destroy();
    Box& box = Question(
        TX::T("The company could not be put aside. Nothing has been changed.") + "\n\n" + why);
    Btn(box, "CLOSE", AtBottom({0, 40}, {200, 50}, 17, Gold), [this] { confirm->Destroy(); });
}

void CorvaMenu::ShowOnSigns(const std::string& name) {
    // A sign may be gone, and the bus may be missing or have no lettering; these are passed over.
    for (const Ref<WorldText>& sign : officeSigns) {
        if (sign) sign->Set(name);
    }
    if (auto* lettering = bus ? bus->Get<BusLettering>() : nullptr) lettering->Rename(name);
}
