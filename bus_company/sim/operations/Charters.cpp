/*
 * Runs charters from offer to return. RefreshCharters adds offers once a day, with FreeCharterSpot
 * choosing the place and CharterTo the group. AcceptCharter checks the bus with CharterBlock,
 * copies onto it all that the journey needs and removes the offer. FinishCharter therefore works
 * from the bus alone: it books price, fuel and crew, applies wear and parks the bus. Draws depend
 * on the day and a key, so a day brings the same luck when asked again.
 */
#include "bus_company/sim/BusReturns.h"
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int SpotsLookedAt = 6;
constexpr float NearestKm = 60;
constexpr float FarthestKm = 1400;
constexpr float KmPerDay = 450;
constexpr int LongestDays = 6;
constexpr int FewestPax = 22;
constexpr int MostPax = 58;

constexpr float VipMul = 1.5f;
constexpr float TourRoleMul = 1.1f;
constexpr float PriceStep = 100'000;

constexpr float TooWorn = 40;
constexpr double HomeEarlyMinutes = 120;  // before the last day is over
constexpr double MinRestMinutes = 60;
constexpr float ReputationGain = 0.03f;
constexpr float DriverFatigue = 25;

// There, around, and back.
float AllKm(const CharterOffer& offer, const CharterDef& rules) {
    // The way counts twice, the driving around on the spot once per day.
    return 2 * offer.km + rules.localKmPerDay * float(offer.days);
}

}  // namespace

const Records<CharterOffer>& CorvaSim::Charters() {
    RefreshCharters(false);
    return S.charterOffers;
}

void CorvaSim::RefreshCharters(bool force) {
    const CharterDef& rules = D->charter;
    const int today = S.Day();
    // Returns before the day is marked, so the offers can still come later on the same day.
    if (rules.spots.empty() || rules.kinds.empty() || !S.started) return;
    if (!force && S.charterDay == today) return;

    S.charterDay = today;
    // An offer is still good on the day it expires.
    S.charterOffers.RemoveIf([&](const CharterOffer& offer) { return offer.expiresDay < today; });
    // Each offer is added before the next place is sought, so two of one day cannot go to the same
    // place.
    for (int i = 0; i < rules.offersPerDay && int(S.charterOffers.size()) < rules.maxOffers; i++) {
        const int spot = FreeCharterSpot(i);
        // Without a free place this offer is left out, and the day brings fewer.
        if (spot >= 0) S.charterOffers.Add(CharterTo(spot, i + 71, FewestPax));
    }
}

// Where the day's offer of that number goes: a place within reach that nobody else has asked for,
// or -1 when luck finds none.
int CorvaSim::FreeCharterSpot(int number) const {
    const std::vector<CharterSpot>& spots = D->charter.spots;
    for (int look = 0; look < SpotsLookedAt; look++) {
        // Offers are seven keys apart and look six times, so they share no draw: the first uses 70
        // to 75, the second 77 to 82.
        const int spot = Pick(int(spots.size()), S.Day(), 70 + 7 * number + look, 1);
        if (CharterReaches(spots[spot].city, NearestKm, FarthestKm) &&
            std::ranges::count(S.charterOffers, spot, &CharterOffer::spot) == 0) {
            return spot;
        }
    }
    return -1;
}

bool CorvaSim::CharterReaches(const std::string& city, float nearestKm, float farthestKm) const {
    const std::string home = HomeCity();
    const float km = CityKm(home, city);
    // Both distances are still within reach, but the home city is not, whatever its distance.
    return city != home && km >= nearestKm && km <= farthestKm && SameLandmass(home, city);
}

// What a group asks for that wants to go there. Groups of the same day differ by their keys.
CharterOffer CorvaSim::CharterTo(int spot, int key, int fewestPax) {
    const CharterDef& rules = D->charter;
    const int today = S.Day();
    const std::string& city = rules.spots[spot].city;
    const float km = CityKm(HomeCity(), city);
    // Driving both ways at 450 km a day, one day there, and up to one more by luck. 900 km with
    // luck 0.3 make 4 + 1 + 0.3 = 5.3, so 5 days; very long journeys are cut to 6.
    const float days = 2 * km / KmPerDay + 1 + Noise(today, key + 1, 3);
    // Luck of 0.5 with at least 22 people gives 22 + 36 * 0.5 = 40.
    const float pax = float(fewestPax) + float(MostPax - fewestPax) * Noise(today, key + 2, 4);
    return {
        .id = S.charterNextId++,
        .kind = Pick(int(rules.kinds.size()), today, key, 2),
        .spot = spot,
        .days = std::clamp(HalfEven<int>(days), 1, LongestDays),
        .pax = HalfEven<int>(pax),
        .expiresDay = today + rules.offerValidDays,
        .city = city,
        .km = km,
    };
}

std::string CorvaSim::CharterTitle(const CharterOffer& offer) const {
    const CharterDef& rules = D->charter;
    if (rules.kinds.empty() || rules.spots.empty()) return "-";
    // An offer holds indices into the catalogue, which may have become shorter since, so they are
    // kept within it.
    return TX::F(ClampedAt(rules.kinds, offer.kind), ClampedAt(rules.spots, offer.spot).name);
}

// Ferries take buses between all islands but these two.
bool CorvaSim::SameLandmass(const std::string& cityA, const std::string& cityB) {
    const std::string_view a = Geography::IslandOf(cityA), b = Geography::IslandOf(cityB);
    auto apart = [](std::string_view island) {
        return island == "Kalimantan" || island == "Sulawesi";
    };
    // The first half lets a group travel within Kalimantan or within Sulawesi.
    return a == b || (!apart(a) && !apart(b));
}

// The first route in exactly this direction decides; without one the distance comes from the
// geography table.
float CorvaSim::CityKm(const std::string& from, const std::string& to) const {
    for (const RouteDef& route : D->routes) {
        if (route.from == from && route.to == to) return route.km;
    }
    return Geography::RoadKm(from, to);
}

Rupiah CorvaSim::CharterPrice(const CharterOffer& offer, const BusState& bus) const {
    const CharterDef& rules = D->charter;
    const float days = float(offer.days);
    // Just the way there and back can cost extra. If 300 km a day were included, 2 days to a place
    // 500 km away would leave 1000 - 600 = 400 km to pay.
    const float extraKm = std::max(0.0f, 2 * offer.km - rules.kmPerDayIncluded * days);
    float price = extraKm * float(rules.extraKmRate) +
                  days * float(ClampedAt(rules.dayRate, Spec(bus).cls));
    // Both factors raise the whole price, kilometres included, and multiply: a VIP group in a tour
    // bus pays 1.5 * 1.1 = 1.65 times as much.
    if (offer.vip) price *= VipMul;
    if (bus.role == BusRole::Tour) price *= TourRoleMul;
    // Rounded to steps of 100,000, with halves going to the even step: 4,250,000 becomes
    // 4,200,000.
    return Money(std::nearbyint(price / PriceStep) * PriceStep);
}

Rupiah CorvaSim::CharterCost(const CharterOffer& offer, const BusState& bus) const {
    // Unlike the price, the fuel also covers the kilometres driven around on the spot.
    return FuelCost(AllKm(offer, D->charter) / Spec(bus).kmPerL) +
           offer.days * D->charter.crewPerDay;
}

// Gives the first obstacle found, or an empty text when the bus can go. Exactly as many seats as
// people are enough, and so is a condition of exactly 40.
std::string CorvaSim::CharterBlock(const CharterOffer& offer, const BusState& bus) const {
    if (bus.status != BusStatus::Parked) return TX::T("Bus is not ready");
    const StaffState* driver = Staff(bus.driverUid);
    if (!driver) return TX::T("Assign a driver first");
    if (DriverBusy(*driver)) return TX::T("Driver is busy");
    if (Spec(bus).seats < offer.pax) return TX::F("Needs {0} seats", offer.pax);
    if (bus.condition < TooWorn) return TX::T("Bus condition too low");
    return {};
}

bool CorvaSim::AcceptCharter(int offerId, int busUid) {
    // The pointer leads into S.charterOffers and is good until Remove below, so everything needed
    // is copied to the bus before that.
    const CharterOffer* offer = S.charterOffers.Find(
        [&](const CharterOffer& each) { return each.id == offerId; });
    BusState* bus = Bus(busUid);
    if (!offer || !bus || !CharterBlock(*offer, *bus).empty()) return false;

    bus->status = BusStatus::Charter;
    bus->tripStart = S.minute;
    // A journey of 3 days ends two hours before three full days have passed.
    bus->tripEnd = S.minute + offer->days * CorvaSave::DayMinutes - HomeEarlyMinutes;
    bus->charterTitle = CharterTitle(*offer);
    bus->charterPrice = CharterPrice(*offer, *bus);  // whatever becomes of the bus on the way
    bus->charterDays = offer->days;
    bus->charterCity = offer->city;
    bus->charterKm = AllKm(*offer, D->charter);
    bus->charterVip = offer->vip;
    bus->tripRevenue = bus->tripCost = 0;
    bus->paxOut = offer->pax;
    bus->paxBack = 0;
    S.charterOffers.Remove(*offer);

    // The texts read from the bus, because the offer is gone by now.
    Log(TX::F("{0} chartered: {1} ({2} days)", BusName(*bus), bus->charterTitle, bus->charterDays));
    Toast(TX::F("{0} leaves for charter: {1}", BusName(*bus), bus->charterTitle));
    OnBusChanged(*bus);
    Save();
    OnChanged();
    return true;
}

void CorvaSim::FinishCharter(BusState& bus) {
    const CharterDef& rules = D->charter;
    const Rupiah fuel = FuelCost(bus.charterKm / Spec(bus).kmPerL);
    const Rupiah crew = bus.charterDays * rules.crewPerDay;

    // Bus and starting minute mark the journey, and the endings keep its three entries apart.
    const std::string key = "charter:" + std::to_string(bus.uid) + ":" +
                            std::to_string(HalfEven(bus.tripStart));
    Post("charter", bus.charterPrice, bus.charterPrice, "charter", key);
    Post("fuel", fuel, -fuel, "charter", key + ":fuel");
    Post("crew", crew, -crew, "charter", key + ":crew");

    // Set before CountTrip, which is handed nothing but the bus.
    bus.tripRevenue = bus.charterPrice;
    bus.tripCost = crew + fuel;
    const Rupiah profit = CountTrip(bus);

    const float wear = bus.charterKm * rules.wearPerKm * AgeWear(bus);
    bus.km += bus.charterKm;
    bus.condition = std::max(0.0f, bus.condition - wear);

    S.chartersDone++;
    S.charterRevenueEver += bus.charterPrice;
    // Adds 1 for a VIP group and 0 for any other.
    S.charterVipDone += bus.charterVip;
    AddReputation(ReputationGain);
    const std::string island(Geography::IslandOf(bus.charterCity));
    // An island enters the list once, however often it is visited; a bus without a city adds none.
    if (!bus.charterCity.empty() && std::ranges::count(S.charterIslands, island) == 0) {
        S.charterIslands.push_back(island);
    }
    // The driver may be gone by the time the bus is back. Fatigue stops at 100.
    if (StaffState* driver = Staff(bus.driverUid)) {
        driver->trips++;
        driver->fatigue = std::min(100.0f, driver->fatigue + DriverFatigue);
    }

    bus.status = BusStatus::Parked;
    // At least an hour of rest, or longer if the turnaround on its route takes longer.
    bus.readyAt = S.minute + std::max(MinRestMinutes, TurnaroundMinutes(bus.routeId));
    Log(SignFirst(TX::F(
        "{0} back from charter {1}, profit Rp {2}", BusName(bus), bus.charterTitle, Rp(profit))));
    BusReturns::Tell(
        TX::F("{0} back from charter. Profit Rp {1}", BusName(bus), RpShort(profit)), profit);
    // Cleared after the log has used it.
    bus.charterTitle.clear();
    OnBusArrived(bus);
    OnChanged();
}

void CorvaSim::SetRole(int busUid, BusRole role) {
    BusState* bus = Bus(busUid);
    // An unknown bus or an unchanged role ends here, without a log entry or a save.
    if (!bus || bus->role == role) return;
    bus->role = role;
    Log(role == BusRole::Tour ? TX::F("{0} is now a tour bus (charter only)", BusName(*bus))
                              : TX::F("{0} is back on route service", BusName(*bus)));
    Save();
    OnChanged();
}
