/*
 * Draws the charter tab, with the requests on the left and the chosen one's bus, terms and button
 * on the right, and passes the player's decisions to the sim. Two remembered ids, request and
 * busUid, hold the whole choice. Chosen and ChosenBus compare them with the sim when the tab is
 * drawn and replace an id that no longer holds. Button actions keep ids instead of pointers, since
 * the offers may change between drawing and pressing. One ranking of the buses serves the
 * automatic choice, the arrows and the picker alike.
 */
#include "bus_company/screens/charters/CharterDesk.h"

#include "app/localisation/Retold.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace {

using UI = Overlay;

// Only fills the two texts about the advert. The price that Terms shows comes from CharterPrice,
// so changing this number alone changes the promise and not the money.
constexpr float VipPays = 1.5f;

std::string NameWithRole(const CorvaSim& sim, const BusState& bus) {
    const std::string tag = bus.role == BusRole::Tour ? Ink(GoldInk, TX::T("TOUR")) + "  " : "";
    return tag + sim.BusName(bus);
}

std::string SeatsAndCondition(const CorvaSim& sim, const BusState& bus) {
    // In the default rounding mode nearbyint takes halves to the even neighbour, so 82.5 shows as
    // 82% and 83.5 as 84%.
    return TX::F(
        "{0} seats · condition {1}%", sim.Spec(bus).seats, int(std::nearbyint(bus.condition)));
}

// Price and cost both depend on the bus, so one offer can bring a profit with one bus and a loss
// with another. A loss comes back as a negative amount.
Rupiah Profit(const CorvaSim& sim, const CharterOffer& offer, const BusState& bus) {
    return sim.CharterPrice(offer, bus) - sim.CharterCost(offer, bus);
}

}  // namespace

// Falls back to the first offer when the remembered one is gone, and to null when there are none.
// The id is written back each time: with offers 4 and 7 and a request of 5, the request becomes 4.
// The pointer leads into the sim's list, so it must not be kept once that list changes.
const CharterOffer* CharterDesk::Chosen() {
    const auto& offers = sim->Charters();
    const auto found = std::ranges::find(offers, request, &CharterOffer::id);
    const CharterOffer* chosen = found != offers.end() ? &*found
                                 : offers.empty()      ? nullptr
                                                       : &*offers.begin();
    request = chosen ? chosen->id : -1;
    return chosen;
}

// Those that can go at once come first, and buses kept for tours before the others.
std::vector<const BusState*> CharterDesk::Ranked(const CharterOffer& offer) const {
    std::vector<const BusState*> buses;
    for (const BusState& bus : sim->S.buses)
        buses.push_back(&bus);
    // Tuples compare from left to right and the smallest comes first, hence the minus signs:
    // profits of 900 and 400 become -900 and -400, and the 900 leads. Without a hindrance a bus
    // gets 0, parked but hindered 1, hindered and not parked 2. Buses equal in everything keep
    // their order in the fleet.
    std::ranges::stable_sort(buses, {}, [&](const BusState* bus) {
        const int hindered = sim->CharterBlock(offer, *bus).empty() ? 0
                             : bus->status == BusStatus::Parked     ? 1
                                                                    : 2;
        return std::tuple(hindered, -int(bus->role), -Profit(*sim, offer, *bus));
    });
    return buses;
}

// The remembered bus stays as long as it is parked, even if something keeps it from this charter,
// so that the player can read its terms and the reason. Otherwise the first parked one in Ranked
// takes its place. Its uid is stored because Cycle and PickRow start from busUid; with no parked
// bus that is -1 and the result null.
const BusState* CharterDesk::ChosenBus(const CharterOffer& offer) {
    const BusState* bus = sim->Bus(busUid);
    if (bus && bus->status == BusStatus::Parked) return bus;
    const auto ranked = Ranked(offer);
    const auto parked = std::ranges::find(ranked, BusStatus::Parked, &BusState::status);
    bus = parked == ranked.end() ? nullptr : *parked;
    busUid = bus ? bus->uid : -1;
    return bus;
}

void CharterDesk::Fill(Box& body) {
    // The halves meet at 55% of the width with 6 units kept free on each side, and both leave 50
    // at the top for the tabs.
    constexpr float Left = 0.55f, TabsHeight = 50;
    // Asked once for both halves, as it may replace the request: the list then marks the same
    // offer that the panel describes.
    const CharterOffer* chosen = Chosen();
    Requests(Area(body, "Requests", {{0, 0}, {Left, 1}, {0, 0}, {-6, -TabsHeight}}), chosen);
    Box& panel = Card(body, {{Left, 0}, {1, 1}, {6, 0}, {0, -TabsHeight}});
    if (chosen)
        Bus(panel, *chosen);
    else
        T(panel, TX::T("Select a charter request"),
            {.anchor = {0.5f, 0.5f},
                .size = {440, 40},
                .font = 15,
                .color = Muted,
                .align = Align::Centre});
    // Drawn without an offer too, since buses can still be out when the last request is gone.
    Away(panel);
}

// ---- Requests ----

void CharterDesk::Requests(Box& panel, const CharterOffer* chosen) {
    Wide(panel, TX::T("Charter requests (tolls, parking & ferry paid by the customer)"),
        {4, 4, 0, 22}, {.font = 13, .color = Gold, .align = Align::Left, .bestFitFrom = 9});
    ScrollView& list = Scroll(panel, 26);
    if (!chosen)
        PickerEmpty(list, TX::T("No charter requests today. New requests arrive every day."));
    // The row also appears under the notice of an empty list, so a player without requests can
    // still look for a group. Without a single bus there would be nothing to send.
    if (sim->CanCharterVip() && !sim->S.buses.empty()) {
        Box& row = AddRow(list, 86, {.name = "Vip"});
        ui->AdBtn(row, TX::F("Find VIP group (pay x{0})", NumberText(VipPays, "0.0")),
            TX::T("WATCH AD"), {.anchor = {0.5f, 0}, .pos = {0, 31}, .size = {360, 58}}, true,
            [this] { WatchForVip(); });
    }
    // The chosen row is known by its address and not by its id, so the pointer must lead into the
    // same list that this loop walks.
    for (const CharterOffer& offer : sim->Charters())
        RequestRow(list, offer, &offer == chosen);
}

void CharterDesk::RequestRow(ScrollView& list, const CharterOffer& offer, bool chosen) {
    Box& row = Row(list, 74);
    if (chosen) {
        row.Get<Image>()->SetColor(CardHi);
        Stripe(row, Gold);
    }
    const std::string tag = offer.vip ? Ink(GoldInk, "VIP") + "  " : "";
    Wide(row, tag + sim->CharterTitle(offer), {16, 12, 8, 24}, {.font = 15, .bestFitFrom = 10});
    // The day is shown one higher than it is stored: an expiresDay of 4 reads as day 5.
    Wide(row,
        TX::F("{0} · {1} km · {2} days · {3} people", offer.city, int(std::nearbyint(offer.km)),
            offer.days, offer.pax) +
            "\n" + TX::F("Valid until day {0}", offer.expiresDay + 1),
        {16, 12, 32, 40}, {.font = 12, .color = Muted, .bestFitFrom = 8});
    row.Owner().name = "Request_" + Digits(offer.id);
    // Only the id changes here. Chosen turns it into an offer at the next drawing.
    row.Owner().Add<Button>().OnClick(ui->Do([this, id = offer.id] { request = id; }));
}

// The claim from the advert goes to the sim, and the offer that comes back becomes the chosen one.
// If none comes back, nothing changes. Clearing busUid lets ChosenBus rank the fleet for this
// group instead of keeping the bus of the request before. The player is then taken to the charter
// tab, wherever he started the advert.
void CharterDesk::WatchForVip() {
    ui->Click();
    ui->Watch("corva_charter_vip", [this](const std::string& claim) {
        const CharterOffer* found = sim->ClaimCharterVip(claim);
        if (!found) return;
        request = found->id;
        busUid = -1;
        ui->CloseModal();
        ui->Open("Fleet");
        ui->sub = "charter";
        ui->AdOk(TX::F("VIP group found! Pay x{0}", NumberText(VipPays, "0.0")));
    });
}

// ---- The bus for the chosen one ----

void CharterDesk::Bus(Box& panel, const CharterOffer& offer) {
    // Asked before anything is drawn because it may replace busUid, from which the arrows and the
    // picker go on.
    const BusState* bus = ChosenBus(offer);
    Wide(panel, TX::T("Bus for this charter"), {14, 14, 8, 20}, {.font = 13, .color = Gold});
    Btn(panel, bus ? NameWithRole(*sim, *bus) : TX::T("No bus in the garage"),
        {.name = "ChooseBus",
            .anchor = {0.5f, 1},
            .pos = {0, -52},
            .size = {300, 40},
            .font = 15,
            .color = CardHi},
        [this, id = offer.id] {
            ui->Click();
            PickBus(id);
        });
    // The two arrows mirror each other: -1 gives the left edge and +36, 1 the right edge and -36.
    for (const int direction : {-1, 1})
        Btn(panel, direction < 0 ? "<" : ">",
            {.anchor = {direction < 0 ? 0.0f : 1.0f, 1},
                .pos = {-36 * float(direction), -52},
                .size = {46, 40},
                .font = 18,
                .color = CardHi},
            ui->Do([this, id = offer.id, direction] { Cycle(id, direction); }));
    if (bus) Terms(panel, offer, *bus);
}

// Shows what this bus would earn and what keeps it from going. An empty text from CharterBlock
// means that nothing does, and the same text decides on the colour and the lock of the button, so
// a locked one has its reason above it.
void CharterDesk::Terms(Box& panel, const CharterOffer& offer, const BusState& bus) {
    const auto money = [](Rupiah amount) { return CorvaSim::Rp(amount); };
    Wide(panel,
        SeatsAndCondition(*sim, bus) + "\n" +
            TX::F("Charter price Rp {0}", money(sim->CharterPrice(offer, bus))) + "\n" +
            TX::F("Diesel & crew Rp {0}", money(sim->CharterCost(offer, bus))) + "\n" +
            CorvaSim::SignFirst(TX::F("Estimated profit Rp {0}", money(Profit(*sim, offer, bus)))),
        {18, 18, 78, 92}, {.font = 14, .bestFitFrom = 9});
    const std::string hindrance = sim->CharterBlock(offer, bus);
    Wide(panel, hindrance, {14, 14, 174, 22},
        {.font = 13, .color = Red, .align = Align::Centre, .bestFitFrom = 9});
    Button& take = Btn(panel, TX::F("TAKE CHARTER ({0} DAYS)", offer.days),
        {.name = "TakeCharter",
            .anchor = {0.5f, 1},
            .pos = {0, -226},
            .size = {330, 48},
            .font = 16,
            .color = hindrance.empty() ? Gold : CardHi,
            .textColor = Muted},
        ui->Do([this, id = offer.id, uid = bus.uid] {
            // The id dates from the drawing, and the offer may have run out since.
            if (std::ranges::count(sim->Charters(), id, &CharterOffer::id) == 0)
                return ui->Toast(TX::T("This offer has expired"));
            // If the sim refuses, both choices stay as they are.
            if (!sim->AcceptCharter(id, uid)) return;
            // With both ids cleared, the next drawing takes the first request that is left and
            // ranks the buses for it.
            request = busUid = -1;
            ui->CashSound();
        }));
    // A double click must send one bus, not two.
    take.once = true;
    take.interactable = hindrance.empty();
}

// Steps to the neighbour of the shown bus in the order of Ranked, and round at both ends. Parked
// buses with a hindrance stay among them, so the arrows reach them too.
void CharterDesk::Cycle(int offerId, int direction) {
    const auto& offers = sim->Charters();
    const auto offer = std::ranges::find(offers, offerId, &CharterOffer::id);
    if (offer == offers.end()) return;
    auto buses = Ranked(*offer);
    std::erase_if(buses, [](const BusState* bus) { return bus->status != BusStatus::Parked; });
    if (buses.empty()) return;
    const auto now = std::ranges::find(buses, busUid, &BusState::uid);
    // A bus that is not in the list counts as place 0.
    const int count = int(buses.size()), at = now == buses.end() ? 0 : int(now - buses.begin());
    // In C++ the remainder of a negative number is negative, so count is added first: from place 0
    // of 3, "<" gives (0 - 1 + 3) % 3 = 2, the last bus. A single bus leads back to itself.
    busUid = buses[(at + direction + count) % count]->uid;
}

void CharterDesk::Away(Box& panel) const {
    std::string lines;
    for (const BusState& bus : sim->S.buses) {
        if (bus.status != BusStatus::Charter) continue;
        // The break goes before each entry but the first, so no empty line trails, and an empty
        // text below still means that no bus is out.
        lines += (lines.empty() ? "" : "\n") + sim->BusName(bus) + ": " + Retold(bus.charterTitle) +
                 " · " + TX::F("back in {0}h", WholeHours(bus.tripEnd - sim->S.minute));
    }
    // Measured from the panel's floor: low(90, 20) reaches from 90 to 110, and low(6, 82) from 6
    // to 88, just below it.
    const auto low = [](float up, float height) {
        return Span{{0, 0}, {1, 0}, {18, up}, {-14, up + height}};
    };
    T(panel, TX::T("On charter now"), low(90, 20), {.font = 13, .color = Gold});
    T(panel, lines.empty() ? TX::T("No bus on charter") : lines, low(6, 82),
        {.font = 12, .color = Muted, .bestFitFrom = 8});
}

// ---- All buses to choose from ----

void CharterDesk::PickBus(int offerId) {
    // Button actions lead here after the offers may have changed. For an offer that is gone no
    // dialog opens.
    const auto& offers = sim->Charters();
    const auto offer = std::ranges::find(offers, offerId, &CharterOffer::id);
    if (offer == offers.end()) return;
    Box& card = ui->Modal(1100, 640);
    Wide(card, TX::T("Choose a bus for this charter"), {24, 90, 18, 36},
        {.font = 26, .color = Gold, .bestFitFrom = 14});
    Wide(card,
        TX::F("{0} · {1} people · {2} days", sim->CharterTitle(*offer), offer->pax, offer->days) +
            Dot + TX::T("Tour buses stay at the pool for charters only and earn +10% per charter"),
        {24, 24, 62, 24}, {.font = 13, .color = Muted, .align = Align::Left, .bestFitFrom = 9});
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-44, -40}, .size = {56, 52}, .font = 24, .color = CardHi},
        [this] { ui->Dismiss(); });

    ScrollView& list = Scroll(Area(card, "Buses", {{0, 0}, {1, 1}, {20, 20}, {-20, -92}}));
    if (sim->S.buses.empty()) PickerEmpty(list, TX::T("No bus in the garage"));
    // Ranked leaves nobody out, so buses on the road are listed as well, and PickRow locks their
    // choice.
    for (const BusState* bus : Ranked(*offer))
        PickRow(list, *offer, *bus);
}

void CharterDesk::PickRow(ScrollView& list, const CharterOffer& offer, const BusState& bus) {
    const bool parked = bus.status == BusStatus::Parked, tour = bus.role == BusRole::Tour;
    const std::string hindrance = sim->CharterBlock(offer, bus);
    Box& row = Row(list, 86);
    if (bus.uid == busUid) row.Get<Image>()->SetColor(CardHi);
    Bar(row, sim->Spec(bus).cls);

    const std::string pool = sim->PoolOf(bus);
    const std::string where = pool.empty() ? "" : Aside(TX::F("Pool {0}", sim->PoolCity(pool)), 12);
    Wide(row, NameWithRole(*sim, bus) + where, {26, 530, 8, 28}, {.font = 18, .bestFitFrom = 11});
    Wide(row,
        SeatsAndCondition(*sim, bus) + Dot +
            (hindrance.empty() ? Ink(GoodInk, TX::T("Ready")) : Ink("#E85A5A", hindrance)),
        {26, 530, 40, 36}, {.font = 13, .color = Muted, .bestFitFrom = 9});

    // Reckoned for buses that cannot go as well, so that the player can compare. Zero still counts
    // as gold, not red.
    const Rupiah profit = Profit(*sim, offer, bus);
    T(row, CorvaSim::SignFirst(TX::F("Profit Rp {0}", CorvaSim::RpShort(profit))),
        {.anchor = {1, 0.5f},
            .pivot = float2(1, 0.5f),
            .pos = {-325, 0},
            .size = {190, 30},
            .font = 16,
            .color = profit < 0 ? Red : Gold,
            .align = Align::Right,
            .bestFitFrom = 10});
    // The label names the present role, and a press changes it to the other. As Ranked sorts by
    // role, the row may belong elsewhere afterwards, so the picker is built again for the same
    // offer.
    RowBtn(row, tour ? "Tour bus" : "Route bus", 240, {150, 48}, tour ? Gold : CardHi,
        [this, id = offer.id, uid = bus.uid, tour] {
            ui->Click();
            sim->SetRole(uid, tour ? BusRole::Route : BusRole::Tour);
            ui->Render();
            PickBus(id);
        });
    // One that lacks only its driver can be chosen, but not sent.
    RowBtn(row, "SELECT", 82, {130, 48}, hindrance.empty() ? Gold : CardHi, [this, uid = bus.uid] {
        // ChosenBus keeps this uid at the next drawing, because only a parked bus can be selected
        // here.
        busUid = uid;
        ui->Dismiss();
        ui->Render();
    }).interactable = parked;
}
