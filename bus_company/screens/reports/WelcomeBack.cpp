/*
 * Settles the time the game was closed. Each frame drops an absence that does not count, then
 * waits until no dialog, advert or loading screen is in the way. A pending absence is run through
 * the simulation, and its result is kept in memory and shown. The away bonus stays in the save
 * until it is collected or claimed, so while one is left and no new absence is pending, the offer
 * comes up again, in a shorter form if the game has been restarted since.
 */
#include "bus_company/screens/reports/WelcomeBack.h"

#include "app/loading/SceneLoading.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/Words.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/CorvaAds.h"
#include "bus_company/shell/Popups.h"
#include "engine/base/TX.h"

namespace {

// Feeds only the wording of the two dialogs; nothing here passes it to the simulation.
constexpr int HalfShift = 50;  // percent of what a player's own presence earns

std::string Duration(float seconds) {
    // 3725 seconds give 1 hour and 62 % 60 = 2 minutes. Less than a minute reads as "0 min".
    const int hours = int(seconds) / 3600, minutes = int(seconds) / 60 % 60;
    return hours > 0 ? TX::F("{0} h {1} min", hours, minutes) : TX::F("{0} min", minutes);
}

std::string Details(const CorvaSim& sim, const CorvaSim::AwayResult& result) {
    std::string text = TX::F("{0} days passed · {1} departures · {2} passengers", result.days,
        result.trips, NumberText(result.pax, "N0"));
    text += "\n" + TX::F("Ticket sales Rp {0}", CorvaSim::RpShort(result.revenue)) + Dot +
            TX::F("Half shift while closed ({0}%)", HalfShift);
    if (result.capped)
        text += "\n" + Ink(GoldInk, TX::F("Max {0} hours at this garage level. Upgrade the garage "
                                          "to extend.",
                                        sim.OfflineCapHoursNow()));
    return text;
}

}  // namespace

void WelcomeBack::OnFrame(float) {
    if (!sim->S.started) return;
    ui->Part<Popups>().CheckNotice45();
    const bool learns = !sim->S.tutorialDone && !sim->S.tutorialReplayed;
    // Runs before the wait below, so an absence that is too short, or falls into bankruptcy or the
    // first tutorial, is gone at once and does not surface later. A replayed tutorial does not
    // cost the player the absence.
    if (sim->PendingAwaySec < CorvaSim::OfflineMinSeconds || sim->S.bankrupt || learns)
        sim->PendingAwaySec = 0;
    if (ui->modal || CorvaAds::Busy() || SceneLoading::Showing()) return;
    if (sim->PendingAwaySec > 0)
        CountAbsence();
    else if (sim->AwayBonus() > 0 && !sim->S.bankrupt && !CorvaGarasi::IsOpen)
        OfferAgain();
}

void WelcomeBack::CountAbsence() {
    // Lives until the method returns, so it spans both the run and the bonus added after it.
    const CorvaSim::OneSave forBoth(*sim);
    // Read before the run and added back after it: with 3,000 unanswered and 5,000 left by the
    // run, offlineBonus becomes 8,000.
    const Rupiah unanswered = sim->AwayBonus();  // the game was closed over the offer
    const CorvaSim::AwayResult result = sim->RunAway(sim->PendingAwaySec);
    sim->S.offlineBonus += unanswered;
    if (sim->S.bankrupt) return;  // which has a dialog of its own
    if (result.trips <= 0 && result.cashDelta == 0 && result.days <= 0) return;
    Show(result);
    if (result.cashDelta > 0) ui->CashSound(0.6f);
}

// No advert was ready, it was closed early, or the player has taken the overtime first.
void WelcomeBack::OfferAgain() {
    // Filled by Show and never saved, so it is empty after a restart and the short dialog takes
    // over.
    if (told) return Show(*told);
    // Since then the game was closed, and only the offer is still known.
    Box& card = ui->Modal(720, 320);
    Line(card, TX::T("WELCOME BACK"), 20, {660, 24}, 14, Gold);
    Line(card, CorvaSim::SignFirst(TX::F("Result Rp {0}", CorvaSim::Rp(sim->AwayBonus()))), 54,
        {680, 44}, 30, Green);
    Line(card, TX::F("Half shift while closed ({0}%)", HalfShift), 106, {660, 24}, 15, Muted);
    AddOffers(card);
}

void WelcomeBack::Show(const CorvaSim::AwayResult& result) {
    told = result;
    Box& card = ui->Modal(720, 440);
    Line(card, TX::T("WELCOME BACK"), 20, {660, 24}, 14, Gold);
    Line(card, TX::F("Your PO kept working for {0} while you were away", Duration(result.usedSec)),
        54, {680, 34}, 19);
    Line(card, CorvaSim::SignFirst(TX::F("Result Rp {0}", CorvaSim::Rp(result.cashDelta))), 94,
        {680, 44}, 30, result.cashDelta < 0 ? Red : Green);
    Line(card, Details(*sim, result), 146, {660, 96}, 15, Muted);
    AddOffers(card);
}

void WelcomeBack::AddOffers(Box& card) {
    const Rupiah bonus = sim->AwayBonus();
    // This advert leaves offlineBonus alone here. Once it is over and no dialog is open, OnFrame
    // finds the bonus and brings the offer back.
    if (sim->CanOvertime())
        ui->AdBtn(card, TX::F("Overtime +{0} hours", CorvaSim::OvertimeHours),
            TX::T("Next time the game is closed") + Dot + TX::T("WATCH AD"),
            {.pos = {0, 132}, .size = {380, 56}}, true, [this] {
                ui->Click();
                ui->Part<AdOffers>().WatchOvertime();
            });
    if (bonus <= 0) {
        Choice(card, "COLLECT", {0, 52}, {260, 56}, Gold, [this] { Collect(); });
        return;
    }
    Choice(card, "COLLECT", {-170, 52}, {200, 56}, CardHi, [this] { Collect(); }).onEnter = true;
    ui->AdBtn(card, TX::F("Full shift x2 +Rp {0}", CorvaSim::RpShort(bonus)), TX::T("WATCH AD"),
        {.pos = {110, 52}, .size = {300, 64}}, true, [this] {
            // The claim is pending while the advert runs, which keeps OnFrame from reopening the
            // dialog. If the advert fails, the bonus is still there and is offered again.
            ui->Dismiss();
            ui->Watch("corva_offline_x2", [this](const std::string& claim) {
                // Read before claiming, so the message can name the amount even if the claim uses
                // it up.
                const Rupiah paid = sim->AwayBonus();
                if (sim->ClaimAwayBonus(claim))
                    ui->AdOk(TX::F("Full shift: +Rp {0}", CorvaSim::Rp(paid)));
            });
        });
}

// Whoever does not watch the advert gives its bonus up.
void WelcomeBack::Collect() {
    // Must be zero before the dialog goes, or OnFrame would show the offer again in a following
    // frame. Saving it keeps the offer from returning after a restart.
    sim->S.offlineBonus = 0;
    sim->Save();
    ui->Dismiss();
    if (ui->PanelOpen()) ui->Render();
}
