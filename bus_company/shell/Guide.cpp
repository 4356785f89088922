#include "bus_company/shell/CorvaUI.h"
#include "bus_company/shell/DepotView.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <cmath>

namespace {

constexpr int LastStep = int(CorvaUI::TutText.size()) - 1;
constexpr float LastStepSeconds = 14;

// TX
constexpr const char* PageTitles[] = {"Your journey begins", "How a PO makes money", "Your goal"};
constexpr int LastPage = int(std::size(PageTitles)) - 1;

std::string PageText(int page, const CorvaSim& sim) {
    const std::vector<int>& places = sim.D->garageCapacity;
    const int first = places.empty() ? 0 : places.front(),
              last = places.empty() ? 0 : places.back();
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
            first, last);
    }
}

}  // namespace

void CorvaUI::ShowIntro() {
    introPage = 0;
    IntroPage();
}

void CorvaUI::IntroPage() {
    Box& card = Modal(760, 360);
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
        CloseModal();
        if (sim->S.tutorialStep == 0) sim->S.tutorialStep = 1;
    };
    Choice(card, introPage < LastPage ? "NEXT" : "START MY PO", {110, 44}, {240, 52}, Gold,
        [this, begin] {
            Click();
            if (++introPage <= LastPage) return IntroPage();
            begin();
            Get<DepotView>()->FlyIn();
        });
    Choice(card, "SKIP", {-150, 44}, {160, 52}, CardHi, [this, begin] {
        Click();
        begin();
    });
}

void CorvaUI::UpdateTutorial() {
    const int step = sim->S.tutorialStep;
    const bool shown = !sim->S.tutorialDone && step >= 1 && step <= LastStep && !modal &&
                       !sim->S.bankrupt;
    tutBox->Owner().SetActive(shown);
    for (size_t i = 0; i < navBtns.size(); ++i) {
        const bool pulses = shown && Tabs[i] == std::string_view(TutTab[step]) && screen != Tabs[i];
        const float pulse = pulses ? 0.06f * float(std::sin(6 * Clock::RealTime())) : 0;
        navBtns[i]->Component::Get<Box>()->SetScale(1 + pulse);
    }
    if (!shown) return;

    PlaceGuide();
    tTut->Set(TX::T(TutText[step]));

    if (step == LastStep && (tutDoneTimer += TickSeconds) > LastStepSeconds) {
        sim->S.tutorialDone = true;
        sim->Save();
    }
}

// Over the depot it stands in a corner. An open screen needs its whole body, so there the guide is
// a line beside the title.
void CorvaUI::PlaceGuide() {
    const bool line = PanelOpen();
    if (line == (tutBox->AnchorMax().x > 0)) return;  // as it was
    tutBox->SetAnchors({0, line}, {line, line});
    tutBox->SetOffsets(
        line ? float2(300, -138) : float2(20, 92), line ? float2(-116, -92) : float2(490, 242));
    tutBox->Owner().Below("Gold")->SetActive(!line);
    tutBox->Owner().Below("Heading")->SetActive(!line);

    tTut->Component::Get<Box>()->SetOffsets(
        line ? float2(14, 2) : float2(16, 44), line ? float2(-168, -2) : float2(-16, -32));
    TextFormat format = tTut->Format();
    format.align = line ? Align::Left : Align::TopLeft;
    tTut->SetFormat(format);
    tutBox->Owner().Below("Skip")->Get<Box>()->SetPos({-87, line ? 23 : 25});
}

void CorvaUI::SkipTutorial() {
    Click();
    sim->S.tutorialDone = true;
    sim->Save();
}
