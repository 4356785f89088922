/*
 * Offers the player money or help for watching an advert and pays out afterwards. A press checks
 * with the simulation whether the offer still stands and starts the advert through the overlay;
 * when it has been watched, the callback passes the claim id to the simulation, which decides
 * again, and success is announced with AdOk. Offers come from panels, from two floating buttons
 * over the depot and from popups for an investor, a dealer cashback and a subsidised service.
 * Callbacks carry ids rather than pointers, since the fleet can change while the advert runs.
 */
#include "bus_company/shell/AdOffers.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/Words.h"
#include "bus_company/shell/CorvaAds.h"
#include "engine/base/TX.h"

#include <cmath>

// The company may have changed since a button was drawn, so each offer is looked at again, and
// whoever comes too late gets nothing.

std::string AdOffers::SponsorTitle() const {
    return TX::F("Sponsor +Rp {0}", CorvaSim::RpShort(sim->SponsorValue()));
}

std::string AdOffers::SponsorCaption() const {
    return sim->CanSponsor() ? TX::T("WATCH AD") + Dot + TX::T("1x per game day")
                             : TX::T("Next sponsor tomorrow");
}

void AdOffers::WatchAdBonus() {
    ui->Click();
    if (!sim->CanSponsor()) return;
    ui->Watch("corva_sponsor", [this](const std::string& claim) {
        // Taken before the claim, because paying may change what the next sponsor would be worth.
        const Rupiah value = sim->SponsorValue();
        if (!sim->ClaimSponsor(claim)) return;
        ui->AdOk(TX::F("Sponsor paid Rp {0}", CorvaSim::Rp(value)));
        GameAnalytics::ItemUnlock("corva", "sponsor", "ad", 0);
    });
}

void AdOffers::WatchInvestor() {
    ui->Click();
    if (!sim->CanInvestor()) return;
    ui->Watch("corva_investor", [this](const std::string& claim) {
        const Rupiah value = sim->InvestorValue();
        if (sim->ClaimInvestor(claim))
            ui->AdOk(TX::F("Investor injected Rp {0}", CorvaSim::Rp(value)));
    });
}

void AdOffers::WatchOvertime() {
    // No click sound here: the button in the welcome dialog plays it before calling.
    if (!sim->CanOvertime()) return;
    ui->CloseModal();
    ui->Watch("corva_overtime", [this](const std::string& claim) {
        if (sim->ClaimOvertime(claim))
            ui->AdOk(TX::F("Overtime on: up to {0} hours next time", sim->OfflineCapHoursNow()));
    });
}

void AdOffers::WatchFixNow(int busUid) {
    ui->Click();
    // Tested before the dialog is closed, so a press that comes too late leaves it open. The
    // callback finds the bus by uid again, and its message relies on a successful claim meaning
    // that the bus still exists.
    if (!sim->Bus(busUid) || !sim->CanFixNow()) return;
    ui->CloseModal();
    ui->Watch("corva_fix_now", [this, busUid](const std::string& claim) {
        if (sim->ClaimFixNow(busUid, claim))
            ui->AdOk(TX::F("{0} is back on the road", sim->BusName(*sim->Bus(busUid))));
    });
}

void AdOffers::WatchPromo(const std::string& routeId) {
    ui->Click();
    // Without a destination there is nothing to promote, and no advert is spent on it.
    if (routeId.empty() || !sim->CanPromo()) return;
    ui->CloseModal();
    ui->Watch("corva_promo", [this, routeId](const std::string& claim) {
        if (sim->ClaimPromo(routeId, claim))
            ui->AdOk(TX::F("Ticket promo to {0}: passengers +{1}% for 1 day",
                sim->D->Route(routeId)->to, CorvaSim::PromoPercent));
    });
}

void AdOffers::WatchShortfall(Rupiah price, std::function<void()> after) {
    ui->Click();
    // Fixed at the press, since this is the amount the player agreed to watch for. Nothing missing
    // means no advert.
    const Rupiah value = sim->ShortfallFor(price);
    if (value <= 0) return;
    ui->Watch("corva_shortfall",
        [this, price, value, after = std::move(after)](const std::string& claim) {
            // The message shows the rise in cash: from 1,000 to 1,250 it says 250, whichever of
            // the two ways below has paid.
            const Rupiah before = sim->S.cash;
            if (!sim->ClaimShortfall(price, claim)) {
                // Nothing is missing any more, but the player has watched for it.
                const CorvaSim::OneSave forBoth(*sim);
                const std::string text = TX::F("Partner top-up Rp {0}", CorvaSim::Rp(value));
                // Cash that came in during the advert can make the claim fail. The promised value
                // is then paid as plain advert income, but only while the top-up is still allowed,
                // and the day is noted by hand in the next step to use it up.
                if (!sim->CanShortfall() || !sim->AdIncome(value, text, claim)) return;
                sim->S.adShortDay = sim->S.Day();
            }
            ui->AdOk(TX::F("Partner top-up Rp {0}", CorvaSim::Rp(sim->S.cash - before)));
            // Last, because the purchase spends the cash and would spoil the difference shown
            // above. It is not reached when neither way paid.
            after();
        });
}

// ---- Buttons over the depot ----

void AdOffers::RefreshFloats() {
    // The floating buttons stay hidden during the tutorial, in bankruptcy, behind dialogs, panels
    // and the showroom, and while an advert is pending or showing.
    const bool free = sim->S.tutorialDone && !sim->S.bankrupt && !ui->modal && !ui->PanelOpen() &&
                      !CorvaGarasi::IsOpen && !CorvaAds::Busy();
    // Builds a button the first time it is needed, then only shows, hides and relabels it. The
    // watch action is bound once at creation, so it must look up changing things itself when
    // pressed.
    const auto show = [this](Ref<Box>& button, const char* name, float down, bool shown,
                          std::string title, std::string caption, std::function<void()> watch) {
        if (shown && !button) {
            button = ui->AdBtn(*ui->safe, "", "",
                {.anchor = {1, 1}, .pos = {-136, -down}, .size = {250, 62}}, true,
                std::move(watch));
            button->Owner().name = name;
        }
        if (!button) return;
        button->Owner().SetActive(shown);
        if (!shown) return;
        // "Title" and "Caption" are the names AdBtn gives its texts; renaming them there breaks
        // this lookup.
        button->Owner().Below("Title")->Get<Text>()->Set(std::move(title));
        button->Owner().Below("Caption")->Get<Text>()->Set(std::move(caption));
    };
    show(sponsorFloat, "SponsorFloat", 150, free && sim->CanSponsor(), SponsorTitle(),
        SponsorCaption(), [this] { WatchAdBonus(); });
    show(fixFloat, "FixFloat", 234, free && sim->BrokenBus() && sim->CanFixNow(),
        TX::T("Bus broke down! Fix now"), TX::T("WATCH AD"), [this] {
            // The broken bus is looked up at the press, as it may be a different one from when the
            // button was made.
            if (const BusState* bus = sim->BrokenBus()) WatchFixNow(bus->uid);
        });
}

// ---- Popups ----

void AdOffers::CheckInvestorOffer() {
    // Leaves lastHealthSeen untouched, so a crisis that begins behind a dialog is still noticed
    // once the dialog has gone.
    if (ui->modal) return;  // it waits
    // Only the step into the crisis counts. If CashCrisis were 2, going from 1 to 3 would bring
    // the offer and from 2 to 3 would not. The step is used up even if no investor is available at
    // that moment.
    const int before = std::exchange(lastHealthSeen, sim->S.health);
    if (before < CorvaSim::CashCrisis && sim->S.health >= CorvaSim::CashCrisis && sim->CanInvestor())
        ShowInvestorOffer();
}

void AdOffers::ShowInvestorOffer() {
    Box& card = ui->Modal(620, 300);
    Line(card, TX::T("CASH CRISIS"), 22, {560, 24}, 14, Red);
    Line(card, TX::F("An investor offers Rp {0}", CorvaSim::Rp(sim->InvestorValue())), 56,
        {560, 40}, 24);
    Line(card,
        TX::T("No interest, no installments. Watch a short ad to accept the funds and keep your "
              "buses running."),
        108, {560, 70}, 16, Muted);
    ui->AdBtn(card, TX::F("Take Rp {0}", CorvaSim::RpShort(sim->InvestorValue())),
        TX::T("WATCH AD"), {.anchor = {0.5f, 0}, .pos = {110, 52}, .size = {300, 64}}, true,
        [this] {
            ui->CloseModal();
            WatchInvestor();
        });
    Choice(card, "LATER", {-170, 52}, {170, 52}, CardHi, [this] { ui->Dismiss(); });
}

void AdOffers::ShowCashbackOffer(int busUid) {
    const BusState* bus = sim->Bus(busUid);
    const bool open = bus && !bus->cashbackDone;
    const Rupiah value = open ? sim->CashbackValue(bus->purchasePrice) : 0;
    // Remembers which bus has an open offer. It falls back to -1 when the bus is missing, has been
    // dealt with or would bring nothing.
    sim->S.cashbackOffer = value > 0 ? busUid : -1;
    if (value <= 0) return;

    // Rounded, because a rate such as 0.29 times 100 can land just below 29, and plain truncation
    // would show 28.
    const int percent = int(std::nearbyint(sim->E().adCashbackRate * 100));
    Box& card = ui->Modal(600, 290);
    Line(card, TX::T("DEALER BONUS"), 22, {540, 24}, 14, Gold);
    Line(card, TX::F("{0} joined your fleet!", sim->BusName(*bus)), 56, {540, 40}, 22);
    Line(card,
        TX::F("Get {0}% cashback (Rp {1}) from the dealer by watching a short ad.", percent,
            CorvaSim::Rp(value)),
        106, {540, 60}, 16, Muted);
    ui->AdBtn(card, TX::F("Cashback +Rp {0}", CorvaSim::RpShort(value)), TX::T("WATCH AD"),
        {.anchor = {0.5f, 0}, .pos = {105, 50}, .size = {300, 64}}, true, [this, busUid, value] {
            ui->Click();
            // The dialog stays until the advert has paid.
            ui->Watch("corva_cashback", [this, busUid, value](const std::string& claim) {
                // Closed before the claim is tried, so the dialog goes even if the claim is
                // refused. A failed advert never gets here and leaves the offer open for another
                // try.
                ui->CloseModal();
                if (sim->ClaimCashback(busUid, claim))
                    ui->AdOk(TX::F("Dealer cashback Rp {0}", CorvaSim::Rp(value)));
            });
        });
    Choice(card, "NO THANKS", {-170, 50}, {170, 52}, CardHi, [this, busUid] {
        ui->Dismiss();
        // Refusing is final for this bus and is saved. The bus is looked up again because the
        // pointer from above may be stale by now.
        if (BusState* refused = sim->Bus(busUid)) refused->cashbackDone = true;
        sim->Save();
    });
}

void AdOffers::ServiceChoice(int busUid) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    // Holds the uid by value, because the button in the dialog runs it long after this method has
    // returned.
    const auto payFull = [this, busUid] {
        sim->Service(busUid);
        ui->Render();
    };
    // With no subsidy to offer there is nothing to choose, so the service is paid in full without
    // a dialog. The same goes for the tutorial.
    if (!sim->CanServiceSubsidy() || !sim->S.tutorialDone) return payFull();

    // With a cost of 200,000 and 60,000 saved, the advert button reads 140,000 and the other one
    // 200,000.
    const Rupiah cost = sim->ServiceCost(*bus), saved = sim->ServiceSubsidy(*bus);
    const int percent = int(std::nearbyint(sim->E().adServiceSubsidyRate * 100));
    Box& card = ui->Modal(640, 300);
    Line(card, TX::T("WORKSHOP"), 22, {580, 24}, 14, Gold);
    Line(card, TX::F("Service {0}", sim->BusName(*bus)), 56, {580, 40}, 22);
    Line(card,
        TX::F("Cost Rp {0}. Watch a short ad for a {1}% subsidy: save Rp {2}, you pay Rp {3}. One "
              "subsidy per game day.",
            CorvaSim::Rp(cost), percent, CorvaSim::Rp(saved), CorvaSim::Rp(cost - saved)),
        106, {580, 70}, 16, Muted);
    ui->AdBtn(card, TX::F("Pay Rp {0}", CorvaSim::RpShort(cost - saved)),
        TX::T("WATCH AD") + Dot + TX::F("save Rp {0}", CorvaSim::RpShort(saved)),
        {.anchor = {0.5f, 0}, .pos = {130, 52}, .size = {320, 64}}, true, [this, busUid, saved] {
            ui->Dismiss();
            ui->Watch(
                "corva_service_subsidy",
                [this, busUid, saved](const std::string& claim) {
                    const BusState* bus = sim->Bus(busUid);
                    // The bus may have left or been sold during the advert, so it must still be
                    // parked. Passing the claim is what sets this service apart from the
                    // full-price one. If it fails, an open panel is redrawn to show the present
                    // state.
                    if (bus && bus->status == BusStatus::Parked && sim->Service(busUid, claim))
                        ui->AdOk(TX::F("Service subsidy Rp {0}", CorvaSim::Rp(saved)));
                    else if (ui->PanelOpen())
                        ui->Render();
                },
                TX::T("You can still pay the full price."));
        });
    Btn(card, TX::F("Pay full Rp {0}", CorvaSim::RpShort(cost)),
        {.anchor = {0.5f, 0}, .pos = {-170, 52}, .size = {200, 52}, .font = 15, .color = CardHi},
        [this, payFull] {
            // The dialog goes first, then payFull pays and redraws the panel beneath.
            ui->Dismiss();
            payFull();
        })
        .once = true;
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-30, -28}, .size = {40, 40}, .font = 18, .color = CardHi},
        [this] { ui->Dismiss(); });
}
