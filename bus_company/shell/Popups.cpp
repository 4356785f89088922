/*
 * Shows market events with their subsidy offers, the notice of the bankruptcy rule and the final
 * report. Since one dialog is open at a time, offers that find another one wait in the save, and
 * OnFrame brings them up one by one when nothing else is showing. An offer also stays in that
 * queue while its card is open, so it is not lost if the card goes without an answer.
 */
#include "bus_company/shell/Popups.h"

#include "app/loading/SceneLoading.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/CorvaAds.h"
#include "bus_company/sim/company/MarketEvents.h"
#include "engine/base/TX.h"
#include "engine/scenes/Scenes.h"

void Popups::ShowEvent(const EventState& event) {
    const bool offer = sim->CanEventSubsidy(event) && sim->S.tutorialDone;
    auto& offered = sim->S.subsidyOffers;
    // Behind another dialog the event is only a toast, and its offer joins the end of the queue.
    if (ui->modal) {
        if (offer) offered.push_back(event);
        return ui->Toast(TX::T(event.title));
    }
    Box& card = ui->Modal(600, 270);
    Line(card, TX::T("MARKET EVENT"), 22, {560, 24}, 14, Gold);
    Line(card, TX::T(event.title), 66, {560, 40}, 26);
    Line(card, WhatItBrings(*sim, event), 122, {540, 64}, 17, Muted);
    if (!offer) {
        Choice(card, "OK", {0, 44}, {220, 50}, Gold, [this] { ui->Dismiss(); });
        constexpr float GoesAfter = 8;  // seconds: the company runs on meanwhile
        // Remembers its own card: after 8 seconds the player may have closed it and opened another
        // dialog, which must stay.
        AfterReal(GoesAfter, [this, shown = ui->modal] {
            if (shown && ui->modal == shown) ui->CloseModal();
        });
        return;
    }
    // Goes to the front because OK takes the first one off. Offers that arrive while the card is
    // open are added at the back, so this one stays first. OnFrame has removed it before it calls
    // here, so it is not queued twice.
    offered.push_front(event);
    const Rupiah value = sim->EventSubsidyValue();
    Choice(card, "OK", {-160, 46}, {170, 50}, CardHi, [this] {
        if (!ui->modal) return;  // pressed twice in one frame
        sim->S.subsidyOffers.pop_front();
        sim->Save();
        ui->Dismiss();
    }).onEnter = true;
    ui->AdBtn(card, TX::F("Subsidy +Rp {0}", CorvaSim::RpShort(value)), TX::T("WATCH AD"),
        {.pos = {100, 46}, .size = {290, 62}}, true, [this, event, value] {
            // The offer is not taken off the queue here. If the advert brings no reward, OnFrame
            // can show it again.
            ui->Dismiss();
            ui->Watch("corva_event_subsidy", [this, event, value](const std::string& claim) {
                // The player is told of the money only if the company accepts the claim.
                if (sim->ClaimEventSubsidy(event, claim))
                    ui->AdOk(TX::F("Government subsidy Rp {0}", CorvaSim::Rp(value)));
            });
        });
}

bool Popups::NothingElseOpen() const {
    return !ui->modal && !CorvaAds::Busy() && !SceneLoading::Showing();
}

// The event began behind a dialog, a target that was reached has pushed the offer aside, its advert
// did not come, or the game was closed over it. What happened since then is counted first.
void Popups::OnFrame(float) {
    CorvaSave& save = sim->S;
    if (sim->PendingAwaySec > 0 || !save.tutorialDone || save.bankrupt || !NothingElseOpen())
        return;
    // Cashback goes before subsidies. Zero is a valid offer; a negative number means there is
    // none.
    if (save.cashbackOffer >= 0) return ui->Part<AdOffers>().ShowCashbackOffer(save.cashbackOffer);
    if (save.subsidyOffers.empty()) return;
    // Moved out before the pop, which would destroy it. An offer that is no longer possible ends
    // here, and a valid one is put back by ShowEvent.
    const EventState event = std::move(save.subsidyOffers.front());
    save.subsidyOffers.pop_front();
    if (sim->CanEventSubsidy(event)) ShowEvent(event);
}

void Popups::CheckNotice45() {
    // The flag stays set while something else is open, so a later check can still show the notice.
    if (sim->S.notice45 && sim->S.tutorialDone && NothingElseOpen()) ShowNotice45();
}

void Popups::ShowNotice45() {
    constexpr int Days = 45;
    // Cleared and saved before the card is built, so the notice does not come again if the game is
    // closed over it.
    sim->S.notice45 = false;
    sim->Save();
    Box& card = ui->Modal(720, 360);
    Line(card, TX::T("NEW RULE"), 20, {660, 24}, 14, Gold);
    Line(card, TX::F("{0} days in a row with negative cash = bankrupt", Days), 66, {660, 60}, 22);
    Line(card,
        TX::T("Your day counter has been reset. Fix your finances soon: sell idle buses, cut "
              "ticket prices or open Finance for rescue options."),
        136, {640, 110}, 16, Muted);
    Choice(card, "UNDERSTOOD", {0, 50}, {280, 56}, Gold, [this] { ui->Dismiss(); });
}

void Popups::ShowBankrupt() {
    // An open dialog and the panel go first, to leave the report alone on the screen.
    ui->CloseModal();
    ui->Close();
    const CorvaSave& save = sim->S;
    Box& card = ui->Modal(820, 540);
    Line(card, TX::F("{0} IS CLOSED", save.companyName), 40, {760, 44}, 28, Red);
    Line(card,
        TX::T("The bank has declared the company bankrupt. The gates are locked and the buses are "
              "seized."),
        92, {720, 48}, 16, Muted);
    // Days count from 0, so a company closed on its first day has 1 day in operation. Rp only
    // formats a number, which is why it also serves for passengers.
    Line(card,
        TX::F("Days in operation: {0}", save.Day() + 1) + "\n" +
            TX::F("Passengers carried: {0}", CorvaSim::Rp(save.totalPaxEver)) + "\n" +
            TX::F("Total ticket revenue: Rp {0}", CorvaSim::Rp(save.totalRevenueEver)) + "\n" +
            TX::F("Buses at closing: {0}", save.buses.size()) + "\n" +
            TX::F("Remaining debt: Rp {0}", CorvaSim::Rp(sim->Debt())) + "\n" +
            TX::F("Final reputation: {0}", NumberText(save.reputation, "0.0")),
        150, {700, 175}, 18);
    Line(card,
        TX::T("Lesson: keep a cash buffer of at least one week of fixed costs, service buses "
              "before they break, and borrow only for buses that earn more than the installment."),
        374, {720, 56}, 14, Gold);

    Button& again = Choice(card, "START A NEW PO", {140, 50}, {260, 54}, Gold, [this] {
        ui->Click();
        // Copied first, because deleting the save and starting a new game replace the state it is
        // in. The scene is loaded last, to start with the new company.
        const std::string name = sim->S.companyName;
        CorvaSim::DeleteSave();
        sim->NewGame(name, false, 0, "");
        Scenes::Load(World::ActiveScene().name);
    });
    again.onEnter = false;  // the final report would be gone
    // The save is not deleted on this way out, so the title menu can still offer the final report.
    Choice(card, "MAIN MENU", {-140, 50}, {240, 54}, CardHi, [this] {
        ui->Click();
        SceneLoading::LoadMenu();
    });
}
