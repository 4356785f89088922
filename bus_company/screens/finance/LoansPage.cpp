/*
 * Fills the loans tab in two halves. Bank, on the left, offers new loans and lists the active
 * ones; Rescue, on the right, shows the health of the company, the ways to save it and what must
 * be paid next. The page stores nothing: figures are read from the simulation while drawing, and
 * buttons call the simulation, mostly after a question. Handlers outlive the functions that create
 * them, so they keep amounts and loan ids by value.
 */
#include "bus_company/look/FirstThatFits.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/finance/Pages.h"
#include "bus_company/shell/AdOffers.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using UI = Overlay;

// One term for the label, the installment, the question and the loan itself, so that what is
// offered is what is taken.
constexpr int Months = 36;

Text& Line(Box& box, std::string text, float fromTop, int font, Colour color) {
    return UI::Wide(box, std::move(text), {14, 14, fromTop, 20},
        {.font = font, .color = color, .align = Align::Left, .bestFitFrom = 8});
}

// ---- The bank ----

void Offer(UI& ui, Box& bank, int place, Rupiah amount) {
    constexpr int Count = CorvaSim::LoanOptions.size();
    CorvaSim& sim = *ui.sim;
    // The outer cards keep 14 units from the panel's edge, while inner sides give 5 each, so
    // neighbours stand 10 apart.
    const float left = place == 0 ? 14 : 5, right = place == Count - 1 ? -14 : -5;
    Box& card = UI::Card(bank,
        {{float(place) / Count, 1}, {float(place + 1) / Count, 1}, {left, -184}, {right, -96}},
        UI::CardHi);
    const auto centred = [](int font, Colour color, int least) {
        return TextStyle{
            .font = font, .color = color, .align = Align::Centre, .bestFitFrom = least};
    };
    // Two wordings, the longer first: amount with term, or the amount alone on a narrow card. The
    // 8 taken off the width are the text's margins of 4 on both sides.
    FirstThatFits(UI::Wide(card, "", {4, 4, 4, 24}, centred(16, UI::White, 10)), card.Width() - 8,
        {ShortRp(amount) + Dot + TX::F("{0} months", Months), ShortRp(amount)});
    const Rupiah monthly = CorvaSim::Installment(amount, Months, sim.D->loanAnnualRate);
    UI::Wide(card, TX::F("Installment ~Rp {0}/month", CorvaSim::RpShort(monthly)), {4, 4, 28, 20},
        centred(12, UI::Muted, 8));
    // The name holds the bare digits of the amount, such as "Take_500000000", by which the tests
    // find the button. Whether it can be pressed is settled while drawing, so the page is rendered
    // again after a loan is taken.
    UI::Btn(card, "TAKE",
        {.name = "Take_" + Digits(amount),
            .anchor = {0.5f, 0},
            .pos = {0, 22},
            .size = {150, 34},
            .font = 15,
            .color = UI::Gold,
            .translate = true},
        [&ui, amount] {
            ui.Confirm(TX::F("Take a loan of Rp {0} for {1} months?", CorvaSim::Rp(amount), Months),
                [&ui, amount] {
                    ui.sim->TakeLoan(amount, Months);
                    ui.Render();
                });
        })
        .interactable = !sim.MaxLoanReached(amount);
}

void Repay(UI& ui, int uid) {
    const auto repay = ui.Do([&ui, uid] { ui.sim->RepayEarly(uid); });
    // Looked up again on the press, because the loan may have gone since the row was drawn. If it
    // has, or if the cash is too low, RepayEarly is called without a question and the simulation
    // has the last word.
    const auto loan = std::ranges::find(ui.sim->S.loans, uid, &LoanState::uid);
    // Who can't pay hears that at once.
    if (loan == ui.sim->S.loans.end() || ui.sim->S.cash < loan->remaining) return repay();
    ui.Confirm(TX::F("Repay the remaining Rp {0} now?", CorvaSim::Rp(loan->remaining)), repay);
}

void LoanRow(UI& ui, ScrollView& list, const LoanState& loan) {
    Box& row = UI::Row(list, 42);
    std::string text = TX::F("Rp {0} left · {1} months · Rp {2}/month",
        CorvaSim::RpShort(loan.remaining), loan.monthsLeft, CorvaSim::RpShort(loan.monthly));
    if (loan.overdue > 0) text += "  " + Ink(BadInk, TX::T("OVERDUE"));
    UI::Wide(row, text, {12, 124, 2, 38}, {.font = 14, .align = Align::Left, .bestFitFrom = 9});
    // Copies the id instead of holding the loan by reference, which could dangle once the list of
    // loans changes.
    UI::RowBtn(row, "Repay", 62, {110, 32}, UI::CardHi, [&ui, uid = loan.uid] { Repay(ui, uid); });
}

void Bank(UI& ui, Box& area) {
    const CorvaSim& sim = *ui.sim;
    const auto& loans = sim.S.loans;
    Box& bank = finance::Panel(area, {{0, 0}, {0.5f, 1}, {0, 0}, {-6, 0}}, TX::T("Bank loan"));
    // The rate is a fraction: 0.12 is shown as 12 percent.
    UI::Wide(bank,
        TX::F("Interest {0}% per year. A loan is a liability, not income: the principal adds cash, "
              "interest is an expense.",
            NumberText(sim.D->loanAnnualRate * 100, "0.0")),
        {14, 14, 30, 38}, {.font = 12, .color = UI::Muted, .bestFitFrom = 8});
    // Concerns the number of loans alone. A credit limit that is used up doesn't turn the line
    // red, though it may still disable offers.
    const bool full = std::ssize(loans) >= CorvaSim::MaxBankLoans;
    Line(bank,
        TX::F("Credit limit Rp {0} · debt Rp {1} · loans {2}/{3}",
            CorvaSim::RpShort(sim.CreditLimit()), CorvaSim::RpShort(sim.Debt()), loans.size(),
            CorvaSim::MaxBankLoans),
        70, 13, full ? UI::Red : UI::Gold);
    for (int i = 0; i < int(CorvaSim::LoanOptions.size()); ++i)
        Offer(ui, bank, i, CorvaSim::LoanOptions[i]);

    Line(bank, TX::T("Active loans"), 192, 14, UI::Gold);
    if (loans.empty()) {
        Line(bank, TX::T("No active loans"), 218, 14, UI::Muted);
        return;
    }
    // The list takes what is left below the heading, from 216 down to 8 above the panel's bottom,
    // and scrolls.
    ScrollView& list = UI::Scroll(UI::Area(bank, "Loans", {{0, 0}, {1, 1}, {12, 8}, {-12, -216}}));
    for (const LoanState& loan : loans)
        LoanRow(ui, list, loan);
}

// ---- What can still save the company ----

void HealthLadder(const CorvaSim& sim, Box& box, bool narrow) {
    // Place and number of a row come straight from the stage's value, so the stages must be
    // consecutive numbers from 0 on. Stage 2 gets the number 3 and lies between 80 and 102 below
    // the top; a step of 24 leaves 2 between rows.
    for (int stage = CorvaSim::Healthy; stage <= CorvaSim::Bankrupt; ++stage) {
        const bool here = stage == sim.S.health;
        // Relies on the order of the stages: those between Healthy and CashCrisis are gold,
        // CashCrisis and all after it red. The colour is seen only on the present stage.
        const Colour sign = stage == CorvaSim::Healthy     ? UI::Green
                            : stage < CorvaSim::CashCrisis ? UI::Gold
                                                           : UI::Red;
        const float top = -32 - 24 * float(stage);
        Box& row = UI::Card(box, {{0, 1}, {1, 1}, {14, top - 22}, {narrow ? -300.0f : -14.0f, top}},
            here ? sign : UI::CardHi);
        UI::Wide(row, Digits(stage + 1) + ". " + TX::T(CorvaSim::HealthName(stage)),
            {10, 10, 0, 22},
            {.font = 12,
                .color = here ? UI::Navy.WithAlpha(1) : UI::Muted,
                .align = Align::Left,
                .bestFitFrom = 8});
    }
}

// Cells of a grid with three columns, 42 high at a step of 50. Column 2 in row 1 lies between 304
// and 346 below the top and ends 14 before the right edge.
Span RescueCell(int column, int row) {
    const float left = column == 0 ? 14 : 4, right = column == 2 ? -14 : -4;
    const float top = -254 - 50 * float(row);
    return {{float(column) / 3, 1}, {float(column + 1) / 3, 1}, {left, top - 42}, {right, top}};
}

// Acts at once, without a question, and tells the number of paused schedules, or that there were
// none.
void PauseLossSchedules(UI& ui) {
    const int paused = ui.sim->PauseLossSchedules();
    ui.Toast(paused == 0 ? TX::T("No loss-making schedules")
                         : TX::F("Paused {0} loss-making schedules", paused));
}

std::string DownsizeQuestion(const CorvaSim& sim) {
    // The number of buses that would be sold is added only if there are some. RescueOptions builds
    // this text while drawing, so the question holds the number of that moment.
    std::string text = TX::T("Downsize the garage and get 50% of the upgrade cost back?");
    if (const int sold = sim.SoldByDowngrade(); sold > 0)
        text += "\n" + Ink(BadInk, TX::F("Buses that lose their place and are sold: {0}", sold));
    return text;
}

void RescueOptions(UI& ui, Box& box) {
    const auto button = [&](int column, int row, std::string label,
                            std::function<void()> action) -> Button& {
        Box& cell = UI::Area(box, "Cell", RescueCell(column, row));
        Button& added = UI::Btn(cell, std::move(label),
            {.anchor = {0.5f, 0.5f}, .font = 13, .color = UI::CardHi}, std::move(action));
        // The button fills its cell and the label fills the button less 2 units, so the sizes come
        // from RescueCell alone.
        added.Component::Get<Box>()->Fill();
        added.Owner().Below<Text>()->Component::Get<Box>()->Fill(2);
        return added;
    };
    // Makes a press handler that asks first and, on yes, acts and renders again. The action is
    // copied into the inner handler and not moved, since the button can be pressed again after a
    // no.
    const auto ask = [&ui](std::string question, UI::Answer answer, std::function<void()> yes) {
        return [&ui, question = std::move(question), answer, yes = std::move(yes)] {
            ui.Confirm(
                question,
                [&ui, yes] {
                    yes();
                    ui.Render();
                },
                answer);
        };
    };
    // Can be taken a single time: once the save notes it as used, the button is disabled.
    button(0, 0, TX::T("Emergency loan (high interest)"),
        ask(TX::T("Take the one-time emergency loan?"), UI::Answer::Helps,
            [&ui] { ui.sim->EmergencyLoan(); }))
        .interactable = !ui.sim->S.emergencyLoanUsed;
    button(1, 0, TX::T("Pause loss-making schedules"), ui.Do([&ui] { PauseLossSchedules(ui); }));
    button(2, 0, TX::T("Cut idle staff"),
        ask(TX::T("Let go of staff without a bus (1 month severance)?"), UI::Answer::Destroys,
            [&ui] { ui.sim->CutStaff(); }));
    button(0, 1, TX::T("Downsize garage"),
        ask(DownsizeQuestion(*ui.sim), UI::Answer::Destroys, [&ui] { ui.sim->Downgrade(); }));
    // Sells nothing by itself. It leads to the fleet screen, so it needs no question.
    button(1, 1, TX::T("Sell a bus"), [&ui] {
        ui.Click();
        ui.Open("Fleet");
    });
}

std::string Obligations(const CorvaSim& sim) {
    std::string text = TX::F("Next obligations: Rp {0} salaries & office tonight",
        CorvaSim::RpShort(sim.DailyFixedCost()));
    // Without a loan that falls due there is no pointer, and the second line is left out.
    if (const LoanState* next = sim.NextLoanDue())
        text += "\n" + TX::F("Installment Rp {0} on day {1}", CorvaSim::RpShort(next->monthly),
                           next->nextDueDay);
    return text;
}

void Rescue(UI& ui, Box& area) {
    const CorvaSim& sim = *ui.sim;
    // Decides both whether the ladder leaves 300 units free at its right and whether the investor
    // button is put there, so the two don't overlap.
    const bool investor = sim.CanInvestor();
    Box& box = finance::Panel(area, {{0.5f, 0}, {1, 1}, {6, 0}, {0, 0}}, TX::T("Company health"));
    HealthLadder(sim, box, investor);
    Line(box,
        TX::F("Loss streak {0} days · negative cash {1} days · fixed cost Rp {2}/day",
            sim.S.lossStreak, sim.S.negativeCashDays, CorvaSim::RpShort(sim.DailyFixedCost())),
        206, 12, UI::Muted);
    Line(box, TX::T("Rescue options"), 228, 14, UI::Gold);
    RescueOptions(ui, box);
    // Below the options if there is room, or else beside the last.
    constexpr float Below = 354, Needed = 44;
    // The five options leave the sixth cell empty. The text starts there and may reach 42 further
    // down, to 388 below the top.
    Span obligations = RescueCell(2, 1);
    obligations.leftBottom.y -= 42;
    // A box 420 high exceeds 354 + 44 = 398, so the text gets the full width below the cells,
    // which end at 346. At 390 it stays in the free cell.
    if (box.Height() > Below + Needed)
        obligations = {{0, 1}, {1, 1}, {14, -Below - Needed}, {-14, -Below}};
    UI::T(box, Obligations(sim), obligations, {.font = 11, .color = UI::Muted, .bestFitFrom = 7});
    if (investor)
        ui.AdBtn(box, TX::F("Investor +Rp {0}", CorvaSim::RpShort(sim.InvestorValue())),
            TX::T("WATCH AD") + Dot + TX::T("no interest"),
            {.anchor = {1, 1}, .pos = {-150, -90}, .size = {270, 56}}, true,
            [&ui] { ui.Part<AdOffers>().WatchInvestor(); });
}

}  // namespace

void LoansPage(Overlay& ui, Box& area) {
    Bank(ui, area);
    Rescue(ui, area);
}
