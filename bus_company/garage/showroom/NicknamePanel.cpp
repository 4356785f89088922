/*
 * Lets the player try a nickname, its font and its colour on a bus and offers the result for sale.
 * Three fields hold the choice: Enter loads them from the bus, the controls that Fill builds
 * change them, and Dressed lays them over a copy of the bus for the garage to show. The bus itself
 * changes only when the install function made by Wanted runs.
 */
#include "bus_company/garage/showroom/NicknamePanel.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/bodywork/Nicknames.h"
#include "bus_company/garage/showroom/FontChoice.h"
#include "bus_company/look/Words.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"
#include "engine/canvas/Fields.h"

namespace {

// The first one lets the livery decide.
constexpr const char* Colours12[] = {"", "#FFC733", "#FFFFFF", "#FF3B3B", "#FF8A1F", "#FFE14D",
    "#7CFF4D", "#33E6FF", "#4DA3FF", "#FF5CCB", "#C77DFF", "#C8C8C8"};
constexpr int MostLetters = 22;
constexpr Rupiah UsualPrice = 250'000;

}  // namespace

void NicknamePanel::Enter() {
    words = NicknameOf(Bus());
    font = Bus().nickFont;
    colour = Bus().nickColor;
    garage->Preview(Bus());
}

bool NicknamePanel::Changed() const {
    return words != NicknameOf(Bus()) || font != Bus().nickFont || colour != Bus().nickColor;
}

BusState NicknamePanel::Dressed() const {
    BusState dressed = Bus();
    dressed.nick = words;
    dressed.nickFont = font;
    dressed.nickColor = colour;
    return dressed;
}

void NicknamePanel::TryOn() {
    garage->Preview(Dressed());
    Redraw();
}

void NicknamePanel::Fill(Box& panel) {
    Wide(panel, TX::T("Written at the top of the windshield. Buy with cash or watch an ad."),
        {16, 16, 2, 40}, {.font = 12, .color = Muted, .bestFitFrom = 8});
    InputField& field = AddInput(panel,
        {.name = "NickInput",
            .pos = {14, -48},
            .size = {300, 48},
            .color = CardC,
            .corner = Corner},
        TX::T("Type a nickname"));
    field.mostCharacters = MostLetters;
    field.SetQuiet(words);
    field.text->SetSize(18);
    typing = field.OnChange.Listen([this, &field](const std::string& typed) {
        const std::string capitals = Upper(typed, Culture::Fixed);
        // The field keeps spaces at its ends, words do not: for "raja " it shows "RAJA " and words
        // become "RAJA", so a second word can still follow.
        field.SetQuiet(capitals);
        // An emptied field asks for nothing: the bus keeps the name that it has.
        words = Trim(capitals);
        if (words.empty()) words = NicknameOf(Bus());
        garage->Preview(Dressed());
        Offer();  // the panel stays: redrawn, it would lose the letters that are still to come
    });
    // When typing ends, the field shows what is really chosen: the trimmed name, or the bus's
    // present one if it was emptied.
    typed = field.OnEndEdit.Listen([this, &field](const std::string&) { field.SetQuiet(words); });
    Btn(panel, "RANDOM",
        {.anchor = {1, 1},
            .pos = {-64, -72},
            .size = {96, 48},
            .font = 14,
            .color = CardHi,
            .translate = true},
        [this] {
            Tap();
            Random();
        });
    AddFontChoice(Area(panel, "NickFont", {{0, 1}, {1, 1}, {14, -146}, {-14, -104}}), font,
        TX::T("Font") + ": ", colour.empty() ? Gold : *ReadColour(colour),
        [this](const std::string& chosen) {
            font = chosen;
            TryOn();
        });
    Colours(panel);
}

void NicknamePanel::Random() {
    const std::string before = words;
    // Draws again while the name is the one from before, but at most eight times; after eight
    // repeats the old name stays.
    for (int tries = 0; tries < 8 && words == before; ++tries)
        words = Nicknames[size_t(::Random::Int(0, int(Nicknames.size()) - 1))];
    TryOn();
}

void NicknamePanel::Colours(Box& panel) {
    constexpr int InARow = 7;
    constexpr float Step = 58;
    Wide(panel, TX::T("Color"), {16, 16, 154, 22}, {.font = 14});
    for (int i = 0; i < int(std::size(Colours12)); ++i) {
        const std::string each = Colours12[i];
        // The first button covers places 0 and 1, so number 1 goes to place 2. Number 6 comes to
        // place 7, which is 7 % 7 = 0 across and 7 / 7 = 1 down: the start of the second row, at y
        // = -182 - 52 = -234.
        const int place = i == 0 ? 0 : i + 1;  // the first one has room for its word
        Box& frame = panel.Add({.name = "Colour_" + Digits(i),
            .pos = {14 + Step * float(place % InARow), -182 - 52 * float(place / InARow)},
            .size = {i == 0 ? 2 * Step - 4 : Step - 4, 46},
            .color = each == colour ? Gold : CardC,
            .corner = Corner});
        Button& button = Btn(frame, i == 0 ? TX::T("Auto") : "",
            {.font = 12, .color = each.empty() ? CardHi : *ReadColour(each)}, [this, each] {
                Tap();
                colour = each;
                TryOn();
            });
        button.Component::Get<Box>()->Fill(4);
    }
}

std::optional<Purchase> NicknamePanel::Wanted() const {
    if (!Changed()) return {};
    // Copies of the choice go along, so what is paid for is what was offered, even if the panel
    // changes meanwhile. The bus goes by its uid and is looked up again on payment; if it is gone,
    // false comes back and nothing is written.
    const auto install = [uid = Bus().uid, words = words, font = font, colour = colour](
                             Purchase::Paid how) {
        CorvaSim& sim = *CorvaSim::I;
        BusState* bus = sim.Bus(uid);
        if (!bus) return false;
        bus->nick = words;
        bus->nickFont = font;
        bus->nickColor = colour;
        sim.Save();
        sim.OnToast(TX::T("Nickname saved"));
        GameAnalytics::ItemUnlock("corva", "nickname", Method(how), 0);
        return true;
    };
    return Purchase{TX::T(Title()), "corva_nickname", PriceOf("Nickname", UsualPrice), install};
}
