#include "bus_company/screens/TopBar.h"

#include "bus_company/look/FirstThatFits.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/NavBar.h"
#include "bus_company/screens/RewardsHub.h"
#include "bus_company/screens/Settings.h"
#include "engine/base/Platform.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr std::array Speeds{0, 1, 2, 4};
constexpr float ChipWidth = 114;
constexpr std::array SpeedLabels{"II", "1x", "2x", "4x"};

Colour HealthColour(int health) {
    if (health == 0) return CorvaTheme::Green;
    return health <= 2 ? CorvaTheme::Gold : CorvaTheme::Red;
}

}  // namespace

void TopBar::OnCreate() {
    OverlayPart::OnCreate();
    bar = &ui->safe->Add({.name = "TopBar",
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .size = {0, 68},
        .color = Navy});
    bar->Add({.name = "Gold",
        .anchor = {0, 0},
        .anchorTo = float2(1, 0),
        .pivot = float2(0.5f, 0),
        .size = {0, 3},
        .color = Gold});
    BarBleed(*bar, false);
    BuildCompanyName();
    BuildClock();
    BuildCash();
}

void TopBar::BuildCompanyName() {
    constexpr float2 Middle{0, 0.5f};
    Box& logo = bar->Add({.name = "Logo",
        .anchor = Middle,
        .pos = {14, 0},
        .size = {48, 48},
        .color = Gold,
        .corner = Corner});
    T(logo, "PO",
        {.anchor = {0.5f, 0.5f},
            .size = {48, 48},
            .font = 22,
            .color = Navy.WithAlpha(1),
            .align = Align::Centre});

    const auto line = [&](const char* name, float y, float height, int font,
                          Colour color) -> Text& {
        return T(*bar, "",
            {.name = name,
                .anchor = Middle,
                .pos = {86, y},
                .size = {335, height},
                .font = font,
                .color = color,
                .align = Align::Left,
                .bestFitFrom = 16});
    };
    tCompany = &line("Company", 12, 32, 22, White);
    tCompany->takesTouches = true;
    Button& rename = tCompany->Owner().Add<Button>();
    rename.tints = ButtonTints::None();
    rename.OnClick([this] {
        ui->Click();
        ui->Part<SettingsScreen>().RenameModal();
    });
    tRep = &line("Standing", -14, 24, 15, Gold);
    tVersion = &line("Version", 11, 24, 11, Muted);
    KeepTranslated(*tVersion, [] { return TX::F("Version {0}", Platform::Version); });
}

// What there is room for.
void TopBar::ShowStanding() {
    const CorvaSave& save = sim->S;
    tCompany->Set(save.companyName);
    const Box& name = *tCompany->Component::Get<Box>();
    constexpr float Gap = 12;
    const float behind = tCompany->WidthUnwrapped() + Gap;
    const bool fits = behind + tVersion->WidthUnwrapped() <= name.Width();
    tVersion->Owner().SetActive(fits);
    if (fits) tVersion->Component::Get<Box>()->SetPos({name.Pos().x + behind, 11});

    const std::string standing = TX::F("Reputation {0}/5", NumberText(save.reputation, "0.0")) +
                                 Dot + TX::F("Garage L{0}", save.garageLevel + 1);
    const std::string title = sim->PoTier() < 1 ? "" : Dot + Ink(GoodInk, sim->TierTitle());
    FirstThatFits(*tRep, name.Width(), {standing + title, standing});
}

void TopBar::BuildClock() {
    constexpr float2 Centre{0.5f, 0.5f};
    tDate = &T(*bar, "",
        {.name = "Date",
            .anchor = Centre,
            .pos = {-130, 0},
            .size = {172, 60},
            .font = 18,
            .align = Align::Centre});
    TextFormat format = tDate->Format();
    format.lineSpacing = 0.9f;
    tDate->SetFormat(format);

    for (size_t i = 0; i < Speeds.size(); ++i)
        speedBtns.push_back(&Btn(*bar, SpeedLabels[i],
            {.anchor = Centre,
                .pos = {10 + 50 * float(i), 0},
                .size = {46, 40},
                .font = 16,
                .color = CardC},
            [this, speed = Speeds[i]] { sim->SetSpeed(speed); }));
}

void TopBar::BuildCash() {
    constexpr float2 Right{1, 0.5f};
    giftBtn = &Btn(*bar, "REWARDS",
        {.anchor = Right,
            .pos = {-378, 0},
            .size = {84, 44},
            .font = 14,
            .color = Gold,
            .translate = true},
        [this] {
            ui->Click();
            ui->Part<RewardsHub>().Show();
        });
    KeepTranslated(*giftBtn->Owner().Below<Text>(Find::All), [] { return TX::T("REWARDS"); });
    Box& badge = giftBtn->Component::Get<Box>()->Add({.name = "Badge",
        .anchor = {1, 1},
        .pivot = float2(0.5f),
        .pos = {-4, 0},
        .size = {20, 20},
        .color = Red,
        .corner = 10});
    badge.Get<Image>()->takesTouches = false;
    giftBadge = &T(
        badge, "", {.anchor = {0.5f, 0.5f}, .size = {20, 20}, .font = 12, .align = Align::Centre});
    giftBtn->Owner().SetActive(false);

    Box& cash = bar->Add({.name = "Cash",
        .anchor = Right,
        .pos = {-14, 0},
        .size = {316, 52},
        .color = CardC,
        .corner = Corner});
    KeepTranslated(
        T(cash, "CASH", {.pos = {12, -4}, .size = {160, 18}, .font = 12, .color = Muted}),
        [] { return TX::T("CASH"); });
    tCash = &T(cash, "",
        {.name = "Money",
            .anchor = {0, 0},
            .pos = {12, 4},
            .size = {178, 30},
            .font = 22,
            .color = Gold,
            .align = Align::Left,
            .bestFitFrom = 16});
    Box& chip = cash.Add({.name = "Health",
        .anchor = Right,
        .pos = {-8, 0},
        .size = {ChipWidth, 28},
        .color = Green,
        .corner = 8});
    healthChip = chip.Get<Image>();
    tHealth = &T(chip, "", {{0, 0}, {1, 1}, {3, 1}, {-3, -1}},
        {.font = 12, .color = Navy.WithAlpha(1), .align = Align::Centre, .bestFitFrom = 8});
}

void TopBar::Refresh() {
    const CorvaSave& save = sim->S;
    ShowStanding();

    const Date now = sim->Now();
    tDate->Set(TX::T(DayFull[CorvaSim::DowOf(save.Day())]) + "  " + DateText(now, "HH:mm") + "\n" +
               Sized(16, TX::F("Day {0}", save.Day() + 1) + " · " + DateText(now, "dd MMM yyyy")));

    tCash->Set(FullRp(save.cash));
    tCash->SetColor(save.cash < 0 ? Red : Gold);
    const int health = sim->HealthNow();
    tHealth->Set(Upper(TX::T(CorvaSim::HealthName(health)), Culture::Game));
    healthChip->SetColor(HealthColour(health));
    const bool oneLine = tHealth->WidthUnwrapped() <= ChipWidth - 6;
    healthChip->Component::Get<Box>()->SetSize({ChipWidth, oneLine ? 28 : 44});

    for (size_t i = 0; i < Speeds.size(); ++i)
        NavBar::Mark(*speedBtns[i], Speeds[i] == save.speed);
    ShowRewards();
}

void TopBar::ShowRewards() {
    const bool shown = sim->S.tutorialDone && !sim->S.bankrupt;
    giftBtn->Owner().SetActive(shown);
    if (!shown) return;
    const int count = ui->Part<RewardsHub>().Ready();
    giftBadge->Owner().Parent()->SetActive(count > 0);
    giftBadge->Set(Digits(count));
}
