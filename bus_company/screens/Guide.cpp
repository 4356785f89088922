#include "bus_company/screens/Guide.h"

#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/screens/NavBar.h"
#include "bus_company/shell/DepotView.h"
#include "bus_company/sim/ClampedAt.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr int LastStep = int(Overlay::TutText.size()) - 1;
constexpr float LastStepSeconds = 14;
constexpr Colour Ground{0.05f, 0.09f, 0.18f};

// TX
constexpr const char* PageTitles[] = {"Your journey begins", "How a PO makes money", "Your goal"};
constexpr int LastPage = int(std::size(PageTitles)) - 1;

std::string PageText(int page, const CorvaSim& sim) {
    const std::vector<int>& places = sim.D->garageCapacity;
    constexpr int GrandTerminal = 3;  // its garage level; later ones have other names
    const int first = ClampedAt(places, 0), terminal = ClampedAt(places, GrandTerminal);
    switch (page) {
    case 0:
        return TX::F(
            "{0}, 2027. You have Rp {1} of savings and a pool with room for {2} buses. Many people "
            "travel from {0} to the big cities every day. Time to build your own bus company!",
            sim.HomeCity(), CorvaSim::RpShort(sim.D->startCash), first);
    case 1:
        return TX::T(
            "Buy a bus, hire a driver, choose a route and a ticket price, then send it out. Every "
            "trip earns ticket money but costs diesel, toll, crew and wear. Salaries, office and "
            "loan installments are paid every day.");
    default:
        return TX::F(
            "Grow from a {0}-bus pool to a {1}-bus Grand Terminal with a strong reputation. Keep "
            "your buses in good condition, price smartly against competitors, and never let your "
            "cash run dry.",
            first, terminal);
    }
}

}  // namespace

void Guide::OnCreate() {
    OverlayPart::OnCreate();
    tutBox = &ui->safe->Add({.name = "Tutorial",
        .anchor = {0, 0},
        .pos = {20, 108},
        .size = {470, 150},
        .color = Ground.WithAlpha(0.96f),
        .corner = Corner});
    tutBox->Add({.name = "Gold",
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .size = {-16, 4},
        .color = Gold,
        .corner = 2});
    KeepTranslated(
        T(*tutBox, "GUIDE",
            {.name = "Heading", .pos = {16, -10}, .size = {200, 20}, .font = 13, .color = Gold}),
        [] { return TX::T("GUIDE"); });
    tTut = &T(*tutBox, "", {{0, 0}, {1, 1}, {16, 44}, {-16, -32}}, {.font = 16, .bestFitFrom = 11});
    const Button& skip = Btn(*tutBox, "Skip tutorial",
        {.name = "Skip",
            .anchor = {1, 0},
            .pos = {-87, 25},
            .size = {150, 30},
            .font = 12,
            .color = CardC,
            .translate = true},
        [this] { SkipTutorial(); });
    KeepTranslated(*skip.Owner().Below<Text>(Find::All), [] { return TX::T("Skip tutorial"); });
    tutBox->Owner().SetActive(false);
}

void Guide::ShowIntro() {
    introPage = 0;
    tutDoneTimer = 0;
    IntroPage();
}

void Guide::IntroPage() {
    Box& card = ui->Modal(760, 360);
    T(card, Digits(introPage + 1) + " / " + Digits(LastPage + 1),
        {.anchor = {1, 1},
            .pos = {-24, -18},
            .size = {80, 22},
            .font = 13,
            .color = Muted,
            .align = Align::TopRight});
    Line(card, Upper(TX::T(PageTitles[introPage]), Culture::Game), 44, {700, 40}, 26, Gold);
    Line(card, PageText(introPage, *sim), 110, {680, 160}, 18);

    const auto begin = [this] {
        ui->CloseModal();
        if (sim->S.tutorialStep == 0) sim->S.tutorialStep = FirstStep();
    };
    Choice(card, introPage < LastPage ? "NEXT" : "START MY PO", {110, 44}, {240, 52}, Gold,
        [this, begin] {
            ui->Click();
            if (++introPage <= LastPage) return IntroPage();
            begin();
            ui->Part<DepotView>().FlyIn();
        });
    Choice(card, "SKIP", {-150, 44}, {160, 52}, CardHi, [this, begin] {
        ui->Click();
        begin();
    });
}

// Who replays the tutorial need not buy his first bus again.
int Guide::FirstStep() const {
    const CorvaSave& save = sim->S;
    const auto isDriver = [](const StaffState& person) { return person.role == StaffRole::Driver; };
    const auto hasDriver = [this](const BusState& bus) { return sim->Staff(bus.driverUid); };
    if (save.buses.empty()) return 1;
    if (std::ranges::none_of(save.staff, isDriver)) return 2;
    return std::ranges::none_of(save.buses, hasDriver) ? 3 : 4;
}

bool Guide::Guiding() const {
    const int step = sim->S.tutorialStep;
    return !sim->S.tutorialDone && step >= 1 && step <= LastStep && !sim->S.bankrupt;
}

void Guide::UpdateTutorial(float seconds) {
    const int step = sim->S.tutorialStep;
    const bool guiding = Guiding() && !ui->modal && !CorvaGarasi::IsOpen;
    const bool away = CorvaSites::I && !CorvaSites::I->Current().empty();
    const bool shown = guiding && ui->screen != "Menu" && !away;  // where buttons have its place
    tutBox->Owner().SetActive(shown);
    ui->Part<NavBar>().Pulse(guiding ? TutTab[step] : "");
    if (!shown) return;

    PlaceGuide();
    tTut->Set(Words(step));

    if (step == LastStep && (tutDoneTimer += seconds) > LastStepSeconds) Finish();
}

std::string Guide::Words(int step) const {
    const auto any = [this](BusStatus status) {
        return std::ranges::find(sim->S.buses, status, &BusState::status) != sim->S.buses.end();
    };
    // The map shows a bus only once its passengers sit.
    if (TutTab[step] == std::string_view("Map") && any(BusStatus::Boarding) &&
        !any(BusStatus::OnTrip)) {
        return TX::T("Passengers are boarding. Then the bus leaves through the EXIT gate.");
    }
    return TX::T(TutText[step]);
}

// Over the depot it stands in a corner. An open screen needs its whole body, so there the guide is
// a line beside the title.
void Guide::PlaceGuide() {
    const bool line = ui->PanelOpen();
    if (line == (tutBox->AnchorMax().x > 0)) return;  // as it was
    tutBox->SetAnchors({0, line}, {line, line});
    tutBox->SetOffsets(
        line ? float2(300, -142) : float2(20, 108), line ? float2(-116, -86) : float2(490, 258));
    tutBox->Owner().Below("Gold")->SetActive(!line);
    tutBox->Owner().Below("Heading")->SetActive(!line);

    tTut->Component::Get<Box>()->SetOffsets(
        line ? float2(14, 2) : float2(16, 44), line ? float2(-168, -2) : float2(-16, -32));
    TextFormat format = tTut->Format();
    format.align = line ? Align::Left : Align::TopLeft;
    tTut->SetFormat(format);
    tutBox->Owner().Below("Skip")->Get<Box>()->SetPos({-87, line ? 28 : 25});
}

void Guide::SkipTutorial() {
    ui->Click();
    Finish();
}

void Guide::Finish() {
    sim->S.tutorialDone = true;
    sim->Save();
    if (ui->PanelOpen()) ui->Render();  // a screen may have made room for it
}
