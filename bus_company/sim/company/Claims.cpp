/*
 * Decides when the player may claim a reward for an advert, what it is worth, and pays it. An
 * offer typically has a check that changes nothing, a value worked out from the company's size or
 * a price, and a claim that repeats the check, spends the advert's id and then counts the use in
 * S. Money goes through AdIncome, which posts, logs and saves it; repairs, promos and VIP charters
 * bring no cash and save by themselves. The order matters in the claims: the id is spent after the
 * checks of the offer, so that a refused offer leaves the advert usable.
 */
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/DailyUses.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace {

constexpr int FixNowPerDay = 3;
constexpr int PromoPerDay = 2;

// Bounds the list of paid events in the save; the oldest key goes first.
constexpr size_t SubsidiesKept = 60;

constexpr Rupiah PayoutStep = 100'000;
constexpr Rupiah TopUpStep = 1'000'000;
// The share decides up to a price of 2,000,000,000, where a fifth is 400,000,000. Above that the
// cap does.
constexpr Rupiah ShortfallCap = 400'000'000;
constexpr float ShortfallMaxShare = 0.2f;

constexpr int VipSpotsTried = 30;
constexpr float VipNearestKm = 80, VipFarthestKm = 1000;
constexpr float NearestKm = 60;
constexpr int VipFewestPax = 30;

Rupiah PartOf(Rupiah amount, float share) {
    return CorvaSim::Money(share * float(amount));
}

// The least wins over the most if they conflict. Rounding down to the step comes last, so limits
// that are no multiple of it are rounded too: a value of 6,032,000 between 2,000,000 and
// 25,000,000 pays 6,000,000.
Rupiah Payout(Rupiah least, Rupiah value, Rupiah most) {
    return std::max(least, std::min(value, most)) / PayoutStep * PayoutStep;
}

// So that it helps a small company as well as a large one.
Rupiah Help(const CorvaSim& sim, float fixedMul, float revenueShare, int days) {
    // A company without a closed day has an average of 0, so its fixed costs decide. The result
    // has no limits yet; the callers pass it through Payout.
    return std::max(
        PartOf(sim.DailyFixedCost(), fixedMul), PartOf(sim.AvgDailyTicket(days), revenueShare));
}

// The start day is part of the key, as in "rain@6", so the same kind of event on another day is a
// new offer.
std::string KeyOf(const EventState& event) {
    return event.id + "@" + std::to_string(event.startDay);
}

}  // namespace

// This spends the id as well as checking it, so call it after the other conditions. An empty claim
// stands for no id: it passes and uses up nothing.
bool CorvaSim::UseClaim(const std::string& claim) {
    return claim.empty() || UseKey("reward:" + claim);
}

bool CorvaSim::AdIncome(Rupiah value, const std::string& logText, const std::string& claim) {
    // The value is checked first, so an offer worth nothing does not cost the player his advert.
    if (value <= 0 || !UseClaim(claim)) return false;
    Post("ad_income", value, value, "reward:" + (claim.empty() ? "ad" : claim));
    Log(logText);
    Save();
    return true;
}

// Walks back from the newest book, leaves out today, which is still growing, and stops after that
// many closed books. It divides by the number found, so a company with three closed days of
// 90,000,000 gets 90,000,000 even when asked for seven. Relies on the books being in order of
// their days.
Rupiah CorvaSim::AvgDailyTicket(int days) const {
    auto isClosed = [this](const DayBook& book) { return book.day < S.Day(); };
    Rupiah sum = 0;
    int closed = 0;
    for (const DayBook& book :
        S.books | std::views::reverse | std::views::filter(isClosed) | std::views::take(days)) {
        sum += book.ticket + book.charter;
        closed++;
    }
    return closed > 0 ? sum / closed : 0;
}

bool CorvaSim::CanSponsor() const {
    return HasUsesLeft(S.adSponsorDay, S.adSponsorCount, S.Day(), E().adSponsorPerDay);
}

Rupiah CorvaSim::SponsorValue() const {
    const Rupiah help = Help(*this, E().adSponsorFixedMul, E().adSponsorRevShare, 3);
    return Payout(E().adSponsorMin, help, E().adSponsorMax);
}

// In this and the next claims AdIncome asks for the save. It waits until the use is counted, or a
// crash in between would give the offer back.
bool CorvaSim::ClaimSponsor(const std::string& claim) {
    const OneSave forAll(*this);
    const Rupiah value = SponsorValue();
    if (!CanSponsor() || !AdIncome(value, TX::F("Sponsor income Rp {0}", Rp(value)), claim)) {
        return false;
    }
    CountUse(S.adSponsorDay, S.adSponsorCount, S.Day());
    return true;
}

// The lowest and highest of these health states count as well. The uses are a total for the
// company, not for a day.
bool CorvaSim::CanInvestor() const {
    return S.health >= CashCrisis && S.health <= Restructuring &&
           S.Day() - S.adInvestorDay >= E().adInvestorCooldownDays &&
           S.adInvestorUses < E().adInvestorMaxUses;
}

Rupiah CorvaSim::InvestorValue() const {
    const Rupiah help = Help(*this, E().adInvestorFixedMul, E().adInvestorRevShare, 7);
    return Payout(E().adInvestorMin, help, E().adInvestorMax);
}

bool CorvaSim::ClaimInvestor(const std::string& claim) {
    const OneSave forAll(*this);
    const Rupiah value = InvestorValue();
    if (!CanInvestor() || !AdIncome(value, TX::F("Investor injected Rp {0}", Rp(value)), claim)) {
        return false;
    }
    S.adInvestorDay = S.Day();
    S.adInvestorUses++;
    return true;
}

// The least is 0, so a share below 100,000 rounds to nothing. AdIncome then refuses it, and
// neither the claim nor the bus's one cashback is used up.
Rupiah CorvaSim::CashbackValue(Rupiah price) const {
    return Payout(0, PartOf(price, E().adCashbackRate), E().adCashbackCap);
}

bool CorvaSim::ClaimCashback(int busUid, const std::string& claim) {
    BusState* bus = Bus(busUid);
    if (!bus || bus->cashbackDone) return false;

    const OneSave forAll(*this);
    const Rupiah value = CashbackValue(bus->purchasePrice);
    if (!AdIncome(value, TX::F("Dealer cashback Rp {0}", Rp(value)), claim)) return false;
    bus->cashbackDone = true;
    return true;
}

// The last day of the event still counts.
bool CorvaSim::CanEventSubsidy(const EventState& event) const {
    return IsBadEvent(event) && event.endDay >= S.Day() &&
           std::ranges::count(S.adEvents, KeyOf(event)) == 0;
}

Rupiah CorvaSim::EventSubsidyValue() const {
    const Rupiah help = Help(*this, E().adEventSubsidyFixedMul, E().adEventRevShare, 3);
    // Help serves as its own upper limit: there is a least, but no cap.
    return Payout(E().adEventSubsidyMin, help, help);
}

bool CorvaSim::ClaimEventSubsidy(const EventState& event, const std::string& claim) {
    const OneSave forAll(*this);
    const Rupiah value = EventSubsidyValue();
    if (!CanEventSubsidy(event) ||
        !AdIncome(value, TX::F("Government subsidy Rp {0}", Rp(value)), claim)) {
        return false;
    }
    S.adEvents.push_back(KeyOf(event));
    // Dropping an old key does not reopen an event that has ended, because CanEventSubsidy looks
    // at its end day too.
    if (S.adEvents.size() > SubsidiesKept) S.adEvents.erase(S.adEvents.begin());
    return true;
}

bool CorvaSim::CanServiceSubsidy() const {
    return HasUsesLeft(S.adSubsidyDay, S.adSubsidyCount, S.Day(), E().adServiceSubsidyPerDay);
}

// Unlike the payouts this is not rounded to a step and has no least.
Rupiah CorvaSim::ServiceSubsidy(const BusState& bus) const {
    return std::min(E().adServiceSubsidyCap, PartOf(ServiceCost(bus), E().adServiceSubsidyRate));
}

bool CorvaSim::CanServiceNow() const {
    return HasUsesLeft(S.adNowDay, S.adNowCount, S.Day(), E().adServiceNowPerDay);
}

bool CorvaSim::FinishServiceNow(int busUid) {
    BusState* bus = Bus(busUid);
    if (!bus || bus->status != BusStatus::Workshop || !CanServiceNow()) return false;
    CountUse(S.adNowDay, S.adNowCount, S.Day());
    FinishService(*bus);
    Save();
    return true;
}

bool CorvaSim::CanFixNow() const {
    return HasUsesLeft(S.adFixDay, S.adFixCount, S.Day(), FixNowPerDay);
}

const BusState* CorvaSim::BrokenBus() const {
    return S.buses.Find([](const BusState& bus) { return bus.status == BusStatus::Broken; });
}

bool CorvaSim::ClaimFixNow(int busUid, const std::string& claim) {
    BusState* bus = Bus(busUid);
    // UseClaim stands last, so a bus that is not broken or a used-up day leaves the id unspent.
    if (!bus || bus->status != BusStatus::Broken || !CanFixNow() || !UseClaim(claim)) return false;

    CountUse(S.adFixDay, S.adFixCount, S.Day());
    // The repair is due now, not at its planned time.
    bus->readyAt = S.minute;
    FinishRepair(*bus);
    Log(TX::F("{0} repaired on the spot (ad)", BusName(*bus)));
    Save();
    OnChanged();
    return true;
}

bool CorvaSim::CanPromo() const {
    return HasUsesLeft(S.adPromoDay, S.adPromoCount, S.Day(), PromoPerDay);
}

bool CorvaSim::PromoActive(const std::string& routeId) const {
    // The promo is over in the very minute of promoUntil. promoRoute keeps its value after that,
    // so it must not be read without this check.
    return S.minute < S.promoUntil && S.promoRoute == routeId;
}

std::string CorvaSim::PromoRouteNow() const {
    return PromoActive(S.promoRoute) ? S.promoRoute : "";
}

std::string CorvaSim::BusiestRoute() const {
    std::map<std::string, int> buses;
    std::string busiest;
    for (const BusState& bus : S.buses) {
        // A route must have strictly more buses to take the lead, so in a tie the one that got
        // there first stays. No route yet counts as 0, which lets the first bus win.
        if (!bus.routeId.empty() && ++buses[bus.routeId] > buses[busiest]) busiest = bus.routeId;
    }
    return busiest;
}

bool CorvaSim::ClaimPromo(const std::string& routeId, const std::string& claim) {
    const RouteDef* route = D->Route(routeId);
    if (!route || !CanPromo() || !UseClaim(claim)) return false;

    CountUse(S.adPromoDay, S.adPromoCount, S.Day());
    S.promoRoute = routeId;
    // A full day from this minute, not until midnight. There is room for one promo, so a new one
    // replaces a running one.
    S.promoUntil = S.minute + CorvaSave::DayMinutes;
    Log(TX::F("Ticket promo on {0}: passengers +{1}% for 1 day", route->from + " - " + route->to,
        PromoPercent));
    Save();
    OnChanged();
    return true;
}

bool CorvaSim::CanShortfall() const {
    // One whole day must lie in between: after a claim on day 0, day 1 is refused and day 2 is
    // fine.
    return S.Day() - S.adShortDay > 1;
}

// The last bit of a price, when the company has nearly saved it up.
Rupiah CorvaSim::ShortfallFor(Rupiah price) const {
    const Rupiah missing = price - S.cash;
    const Rupiah most = std::min(ShortfallCap, PartOf(price, ShortfallMaxShare));
    if (!CanShortfall() || missing <= 0 || missing > most) return 0;
    // Rounds up, so that the cash then covers the price: 50,000,001 missing gives 51,000,000. The
    // limit was checked before, so the result may exceed it by less than one step.
    return (missing + TopUpStep - 1) / TopUpStep * TopUpStep;
}

bool CorvaSim::ClaimShortfall(Rupiah price, const std::string& claim) {
    const OneSave forAll(*this);
    const Rupiah value = ShortfallFor(price);
    // Needs no check of its own: ShortfallFor gives 0 when there is no offer, and AdIncome refuses
    // 0.
    if (!AdIncome(value, TX::F("Partner top-up Rp {0}", Rp(value)), claim)) return false;
    S.adShortDay = S.Day();
    return true;
}

bool CorvaSim::CanCharterVip() const {
    return S.adVipDay != S.Day() && !D->charter.spots.empty() && !D->charter.kinds.empty();
}

const CharterOffer* CorvaSim::ClaimCharterVip(const std::string& claim) {
    if (!CanCharterVip() || !UseClaim(claim)) return nullptr;
    const int spot = VipSpot();
    if (spot < 0) return nullptr;

    // Goes to the front of the offers. The returned pointer leads into that list, so it is no copy
    // to keep.
    CharterOffer& offer = S.charterOffers.AddFirst(CharterTo(spot, 901, VipFewestPax));
    offer.vip = true;
    S.adVipDay = S.Day();
    Log(TX::F("VIP charter request: {0}", CharterTitle(offer)));
    Save();
    OnChanged();
    return &offer;
}

// A place that is neither around the corner nor very far, or else the first one within reach.
int CorvaSim::VipSpot() const {
    const std::vector<CharterSpot>& spots = D->charter.spots;
    for (int look = 0; look < VipSpotsTried; look++) {
        // The number of the look is part of the draw, so that another look can find another spot.
        const int spot = Pick(int(spots.size()), S.Day(), 900 + look, 7);
        if (CharterReaches(spots[spot].city, VipNearestKm, VipFarthestKm)) return spot;
    }
    // The fallback accepts nearer places, from 60 km, and has no upper limit. -1 says that even
    // this found none.
    const auto near = std::ranges::find_if(spots, [this](const CharterSpot& spot) {
        return CharterReaches(spot.city, NearestKm, std::numeric_limits<float>::max());
    });
    return near == spots.end() ? -1 : int(near - spots.begin());
}
