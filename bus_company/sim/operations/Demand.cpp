/*
 * Estimates how many passengers wait for a bus at a given hour. WantedPassengers takes the bus's
 * share of the market, lets WantedNoNoise turn it into a part of the route's daily demand, and
 * adds weekday, return leg and luck. The share sets the bus's own appeal against that of the
 * rivals, both measured with Attract and PriceFactor so that they compare. Nothing here changes
 * the game; the results depend on the save, the catalogue and the tuning values from E().
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Math.h"
#include "engine/base/Round.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float ShortestWaitHours = 0.5f;  // a few people come to the stop at the last moment

constexpr float HolidayMul = 1.25f;
constexpr float RainMul = 0.95f;

// Rivals are not known bus by bus, so all of them drive the same middling one.
constexpr int RivalClass = 2;
constexpr float RivalCondition = 75;
constexpr float RivalWeight = 0.6f;

float ByClass(const std::vector<float>& table, int cls) {
    // An empty table means no effect, a factor of 1. It has to be caught first, as there is no
    // entry to clamp to.
    return table.empty() ? 1 : ClampedAt(table, cls);
}

}  // namespace

// Who waits for this very bus: its market share of those who have come to the stops since the last
// one, with the luck of the day.
float CorvaSim::WantedPassengers(const BusState& bus, const RouteDef& route,
    const BusModelDef& spec, int leg, int hour, double windowMinutes) const {
    // Centred on 1: with demandNoise 0.2, a Noise of 0, 0.5 or 1 gives 0.9, 1 or 1.1. It takes the
    // bus, the day and the leg but not the hour or the price, so changing those does not draw new
    // luck.
    const float luck = 1 - E().demandNoise / 2 + E().demandNoise * Noise(bus.uid, S.Day(), leg);
    const float share = MarketShare(bus, route, spec);
    // The floor matters if demandNoise is above 2, when luck can fall below zero.
    return std::max(0.0f, WantedNoNoise(route, spec, share, hour, windowMinutes) *
                              (leg == 1 ? E().returnLegMul : 1) * WeekdayMul(S.Day()) * luck);
}

float CorvaSim::WantedNoNoise(const RouteDef& route, const BusModelDef& spec, float share, int hour,
    double windowMinutes) const {
    // The wait is capped by the tuning and then raised to the half hour. With a cap of 3 hours,
    // 600 minutes count as 3 and 10 minutes as 0.5.
    const float waited = std::max(
        ShortestWaitHours, std::min(float(windowMinutes / 60), E().demandWindowHours));
    // The last part is the fraction of the day's passengers who came during the wait. With equal
    // hours a wait of 3 is 3/24, so a demand of 400 gives 50 before the other factors.
    return share * E().globalDemandMul * float(route.dailyDemand) * ClassDemand(spec.cls, route) *
           SeasonMul(route.id) * (waited * HourMul(hour) / HourWeightSum());
}

float CorvaSim::MarketShare(
    const BusState& bus, const RouteDef& route, const BusModelDef& spec) const {
    // The unit count is passed separately, so ShareWithUnits can also answer for a number of buses
    // other than the present one.
    return ShareWithUnits(bus, route, spec, OwnUnitsNear(bus, route.id, bus.departHour));
}

float CorvaSim::ShareWithUnits(
    const BusState& bus, const RouteDef& route, const BusModelDef& spec, int units) const {
    const float price = PriceFactor(route, spec.cls, bus.ticketPrice);
    // The factors multiply, so a weak one drags down the whole appeal. A bus alone gets 1 from the
    // units, whatever the exponent.
    const float own = (1 + ModBonusBus(bus)) * (1 + AdminBonus()) *
                      Attract(S.reputation, spec.comfort, price, bus.condition) *
                      (bus.conductorUid >= 0 ? 1 + E().conductorShareBonus : 1) *
                      std::pow(float(std::max(units, 1)), E().ownUnitsShareExp);
    // Gains shrink as the share grows: against others at 3, an appeal of 1 gives 0.25 and 2 gives
    // 0.4, not 0.5.
    return own / (OthersOn(route) + own);
}

int CorvaSim::OwnUnitsNear(const BusState& bus, const std::string& routeId, int hour) const {
    const std::vector<int> hours = HoursAfterOthers(bus, routeId, hour);
    // The 1 is the bus itself. Distance goes round the clock, so a bus 23 hours before is 1 hour
    // away. One exactly demandWindowHours away no longer counts.
    return 1 + int(std::ranges::count_if(hours, [this](int since) {
        return float(std::min(since, 24 - since)) < E().demandWindowHours;
    }));
}

// How long before that hour each other bus of the route leaves, 0 to 23 hours.
std::vector<int> CorvaSim::HoursAfterOthers(
    const BusState& bus, const std::string& routeId, int hour) const {
    std::vector<int> hours;
    for (const BusState& other : S.buses) {
        // The bus itself is skipped by uid, so a changed copy of it can be asked about too. Buses
        // that do not run daily have no fixed hour to compare.
        if (other.uid == bus.uid || !other.autoDaily || other.routeId != routeId) continue;
        // Adding 24 keeps it from going negative over midnight: for hour 1 and a departure at 23
        // it gives 2. Both hours must lie within 0 to 23.
        hours.push_back((hour - other.departHour + 24) % 24);
    }
    return hours;
}

float CorvaSim::Attract(float reputation, float comfort, float priceFactor, float condition) {
    // The floors keep a poor company from losing everybody: reputation counts as at least 0.3, no
    // comfort still gives 0.6, and condition runs from 0.75 at 0 to 1 at 100.
    return std::pow(std::max(reputation, 0.3f), 1.25f) * (0.6f * comfort + 0.6f) * priceFactor *
           (condition / 400 + 0.75f);
}

float CorvaSim::OthersOn(const RouteDef& route) const {
    const Rupiah usual = D->BaseTicket(route, RivalClass);
    float weight = 0;
    for (const CompetitorState& rival : S.competitors) {
        if (!rival.Serves(route.id)) continue;
        // The rival's price is measured against the usual one of the same class, so priceMul alone
        // decides whether it seems dear.
        const float price = PriceFactor(route, RivalClass, Cut(rival.priceMul * float(usual)));
        weight += RivalWeight * CompetitorRouteStrength(rival) *
                  Attract(rival.reputation, rival.quality, price, RivalCondition);
    }
    // Two small companies weigh exactly otherPOBase and eight weigh twice that, as the root
    // dampens their number.
    return weight + E().otherPOBase * std::sqrt(float(MarketPOs(route)) / 2);
}

// A fleet that serves many routes is thin on each.
float CorvaSim::CompetitorRouteStrength(const CompetitorState& rival) const {
    // At least 1, so a rival without routes does not divide by zero.
    const float routes = float(std::max<size_t>(rival.routes.size(), 1));
    return std::sqrt(E().competitorRefRoutes * float(rival.fleet) / routes);
}

// The small companies that nobody knows by name.
int CorvaSim::MarketPOs(const RouteDef& route) const {
    const float count = float(route.dailyDemand) / std::max(E().marketPOPerDemand, 1.0f);
    // A half goes to the even number: 4.5 companies become 4 and 5.5 become 6. The upper bound is
    // held at 1 or more because std::clamp needs it not to be below the lower.
    return std::clamp(HalfEven<int>(count), 1, std::max(E().marketPOMax, 1));
}

int CorvaSim::CompetitorsOnRoute(const std::string& routeId) const {
    return int(std::ranges::count_if(
        S.competitors, [&](const CompetitorState& rival) { return rival.Serves(routeId); }));
}

int CorvaSim::RivalsOn(const RouteDef& route) const {
    return CompetitorsOnRoute(route.id) + MarketPOs(route);
}

float CorvaSim::AdminBonus() const {
    return 0.04f * float(StaffCount(StaffRole::Admin, 3)) + 0.03f * float(S.garageLevel);
}

float CorvaSim::PriceFactor(const RouteDef& route, int cls, Rupiah price) const {
    // At least 1, as it is the divisor below.
    const float usual = float(std::max<Rupiah>(D->BaseTicket(route, cls), 1));
    const float dearer = float(price) / usual - 1;
    // The usual price gives 1. At 20% dearer and an elasticity of 1.5 it is exp(-0.3), about 0.74.
    // The limits keep a free ticket from drawing endless crowds and leave 12% at any price.
    return std::clamp(std::exp(-Elasticity(route, cls) * dearer), 0.12f, 1.7f);
}

float CorvaSim::Elasticity(const RouteDef& route, int cls) const {
    // A route's own value goes first, and 0 or less means that it has none.
    const float usual = route.elasticity > 0 ? route.elasticity : E().priceElasticity;
    return usual * ByClass(E().classElasticityMul, cls);
}

float CorvaSim::ClassDemand(int cls, const RouteDef& route) const {
    return SegmentShare(cls) * RouteClassMul(cls, route.km);
}

float CorvaSim::SegmentShare(int cls) const {
    return ByClass(E().classDemandShare, cls);
}

// On a long way people pay for a bed, on a short one they do not.
float CorvaSim::RouteClassMul(int cls, float km) const {
    if (E().classShortRouteMul.empty() || E().classLongRouteMul.empty()) return 1;
    const float span = E().longRouteKm - E().shortRouteKm;
    // Between the two lengths the factor shifts evenly: with 100 and 500 km, a route of 300 is
    // half way. If both lengths are equal the short table is used, which avoids dividing by zero.
    return Blend(ByClass(E().classShortRouteMul, cls), ByClass(E().classLongRouteMul, cls),
        span == 0 ? 0 : (km - E().shortRouteKm) / span);
}

float CorvaSim::SeasonMul(const std::string& routeId) const {
    const int month = Now().Month();
    // The effects multiply, so a rainy holiday month gives 1.25 * 0.95 = 1.1875 before events and
    // promotion.
    float mul = month == 6 || month == 7 || month == 12 ? HolidayMul : 1;
    if (IsRainy(Now())) mul *= RainMul;
    for (const EventState* event : ActiveEvents()) {
        // An event without a route touches all routes.
        if (event->routeId.empty() || event->routeId == routeId) mul *= event->demandMul;
    }
    return PromoActive(routeId) ? mul * PromoMul : mul;
}

float CorvaSim::HourMul(int hour) const {
    // A table that does not have exactly 24 entries is ignored and all hours are equal. The double
    // remainder also takes hours outside the day: -1 becomes 23 and 25 becomes 1.
    return E().hourDemandMul.size() == 24 ? E().hourDemandMul[(hour % 24 + 24) % 24] : 1;
}

// Divides the hourly weights in WantedNoNoise, so their scale does not matter, just their
// proportion. Without a table it is 24.
float CorvaSim::HourWeightSum() const {
    float sum = 0;
    for (int hour = 0; hour < 24; hour++)
        sum += HourMul(hour);
    return sum;
}

float CorvaSim::WeekdayMul(int day) {
    return WeekdayDemand[DowOf(day)];
}

float CorvaSim::MaskDemandMul(int mask) {
    float sum = 0;
    int days = 0;
    for (int weekday = 0; weekday < 7; weekday++) {
        if (!MaskHas(DaysOf(mask), weekday)) continue;
        sum += WeekdayDemand[weekday];
        days++;
    }
    // The average over the days driven, not over the week. At least one day must be set, or this
    // is 0 / 0.
    return sum / float(days);
}
