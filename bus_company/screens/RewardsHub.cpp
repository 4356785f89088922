#include "bus_company/screens/RewardsHub.h"

#include "bus_company/screens/charters/CharterDesk.h"
#include "engine/base/TX.h"

std::vector<RewardsHub::Offer> RewardsHub::Offers() {
    AdOffers& deals = ui->Part<AdOffers>();
    const std::string advert = TX::T("WATCH AD"), tomorrow = TX::T("Come back tomorrow");
    std::vector<Offer> offers;

    offers.push_back({TX::T("Sponsor"), TX::T("A local brand pays to put an ad on your buses."),
        deals.SponsorTitle(), sim->CanSponsor() ? advert : tomorrow, sim->CanSponsor(),
        [&deals] { deals.WatchAdBonus(); }});

    Offer promo{TX::T("Ticket promo"), TX::T("Set a route for a bus first"),
        TX::F("Promo +{0}%", CorvaSim::PromoPercent), TX::T("No route yet")};
    const RouteDef* running = sim->D->Route(sim->PromoRouteNow());
    const RouteDef* busiest = sim->D->Route(sim->BusiestRoute());
    if (running) {
        promo.text = TX::F("Active on {0} until tomorrow", running->to);
        promo.caption = TX::T("Active");
    } else if (busiest) {
        promo.text = TX::F("Passengers +{0}% on your busiest route ({1}) for 1 day",
            CorvaSim::PromoPercent, busiest->to);
        promo.ready = sim->CanPromo();
        promo.caption = promo.ready ? advert : tomorrow;
        promo.watch = [&deals, id = busiest->id] { deals.WatchPromo(id); };
    }
    offers.push_back(std::move(promo));

    offers.push_back({TX::T("Overtime"),
        TX::F("Your PO works up to {0} hours longer the next time the game is closed.",
            CorvaSim::OvertimeHours),
        TX::F("Overtime +{0} hours", CorvaSim::OvertimeHours),
        sim->CanOvertime() ? advert : TX::T("Active"), sim->CanOvertime(),
        [&deals] { deals.WatchOvertime(); }});

    const BusState* broken = sim->BrokenBus();
    Offer repair{TX::T("Broken-down bus"), TX::T("All buses are running fine"), TX::T("Fix now"),
        TX::T("No broken bus")};
    if (broken) {
        repair.text = TX::F("{0} is waiting for repair", sim->BusName(*broken));
        repair.ready = sim->CanFixNow();
        repair.caption = repair.ready ? advert : tomorrow;
        repair.watch = [&deals, uid = broken->uid] { deals.WatchFixNow(uid); };
    }
    offers.push_back(std::move(repair));

    const bool buses = !sim->S.buses.empty(), vip = sim->CanCharterVip();
    offers.push_back({TX::T("VIP charter group"),
        TX::F("Find a tour group that pays x{0}", NumberText(1.5, "0.0")), TX::T("Find VIP group"),
        !buses ? TX::T("No buses yet.")
        : vip  ? advert
               : tomorrow,
        buses && vip, [this] { ui->Part<CharterDesk>().WatchForVip(); }});

    if (sim->CanInvestor())
        offers.push_back({TX::T("Investor"), TX::T("No interest, no installments."),
            TX::F("Take Rp {0}", CorvaSim::RpShort(sim->InvestorValue())), advert, true,
            [&deals] { deals.WatchInvestor(); }});
    return offers;
}

int RewardsHub::Ready() {
    const std::vector<Offer> offers = Offers();
    return int(std::ranges::count(offers, true, &Offer::ready));
}

void RewardsHub::Show() {
    // Between two rows there is room for the label that hangs over the button.
    constexpr float FirstRow = 84, RowStep = 82, RowHeight = 64;
    const std::vector<Offer> offers = Offers();
    Box& card = ui->Modal(820, FirstRow + RowStep * float(offers.size()) + 8);
    Line(card, TX::T("REWARDS"), 16, {600, 24}, 14, Gold);
    Line(card, TX::T("Watch a short ad to boost your bus company. Every offer is optional."), 42,
        {700, 24}, 14, Muted);
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-30, -28}, .size = {40, 40}, .font = 18, .color = CardHi},
        [this] { ui->Dismiss(); });

    float top = FirstRow;
    for (const Offer& offer : offers) {
        Box& row = Card(card, {{0, 1}, {1, 1}, {20, -top - RowHeight}, {-20, -top}});
        const float2 room{row.Width() - 320, 26};
        T(row, offer.title, {.pos = {16, -7}, .size = room, .font = 17, .bestFitFrom = 11});
        T(row, offer.text,
            {.pos = {16, -33}, .size = room, .font = 13, .color = Muted, .bestFitFrom = 9});
        if (offer.ready)
            ui->AdBtn(row, offer.button, offer.caption,
                {.anchor = {1, 0.5f}, .pos = {-144, 0}, .size = {270, 54}}, true,
                [this, watch = offer.watch] {
                    ui->CloseModal();
                    watch();
                });
        else
            T(row, offer.caption,
                {.anchor = {1, 0.5f},
                    .pivot = float2(0.5f),
                    .pos = {-144, 0},
                    .size = {270, 40},
                    .font = 14,
                    .color = Muted,
                    .align = Align::Centre});
        top += RowStep;
    }
}
