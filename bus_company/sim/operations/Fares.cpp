/*
 * Sets the limits for ticket prices and forecasts what a bus would carry, gain or cost on a route
 * before it runs there. The forecasts put the asked fare on a copy of the bus, turn that into a
 * market share, and turn the share and the waiting time into passengers. They use demand without
 * its daily noise, so the same question in the same state gets the same answer. Unknown routes
 * give neutral results instead of errors.
 */
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Round.h"

#include <algorithm>

namespace {

constexpr float MinTicketMul = 0.6f;
constexpr float MaxTicketMul = 1.5f;

// Half a step goes to the even multiple: with steps of 5,000, 187,500 is 37.5 steps and becomes
// 190,000. The result is at least one step, so no limit is ever zero.
Rupiah ToFareStep(float fare) {
    constexpr Rupiah Step = CorvaData::FareStep;
    return std::max(Step, HalfEven(fare / float(Step)) * Step);
}

// The bus as it would be at that fare. It is a copy, so the real one never runs at a fare that the
// player is only trying out.
BusState WithFare(BusState bus, Rupiah fare) {
    bus.ticketPrice = fare;
    return bus;
}

}  // namespace

Rupiah CorvaSim::MinTicket(const BusState& bus, const std::string& routeId) const {
    const RouteDef* route = D->Route(routeId);
    return route ? ToFareStep(float(D->BaseTicket(*route, Spec(bus).cls)) * MinTicketMul)
                 : CorvaData::FareStep;
}

Rupiah CorvaSim::MaxTicket(const BusState& bus, const std::string& routeId) const {
    const RouteDef* route = D->Route(routeId);
    return route ? ToFareStep(float(D->BaseTicket(*route, Spec(bus).cls)) * MaxTicketMul)
                 : std::numeric_limits<Rupiah>::max();
}

// A price inside the limits is returned as it is, without rounding to a step. Both limits round
// the same base fare, so the lower one cannot pass the upper one, which std::clamp requires.
Rupiah CorvaSim::ClampTicket(const BusState& bus, const std::string& routeId, Rupiah price) const {
    if (routeId.empty()) return price;
    return std::clamp(price, MinTicket(bus, routeId), MaxTicket(bus, routeId));
}

// How many hours of waiting passengers a departure finds.
float CorvaSim::SameRouteGapHours(const BusState& bus, const std::string& routeId, int hour) const {
    // The window is the longest gap that counts. A bus leaving in the same hour counts as half an
    // hour, because a gap of zero would leave this one nobody.
    float gap = E().demandWindowHours;
    for (const int since : HoursAfterOthers(bus, routeId, hour))
        gap = std::min(gap, since == 0 ? 0.5f : float(since));
    return gap;
}

int CorvaSim::ForecastPassengers(
    const BusState& bus, const std::string& routeId, Rupiah price) const {
    const RouteDef* route = D->Route(routeId);
    if (!route) return 0;

    const BusModelDef& spec = Spec(bus);
    const float share = MarketShare(WithFare(bus, price), *route, spec);
    // The gap is in hours, the demand function takes minutes.
    const float waited = 60 * SameRouteGapHours(bus, routeId, bus.departHour);
    const float wanted = WantedNoNoise(*route, spec, share, bus.departHour, waited);
    return std::clamp(HalfEven<int>(wanted * ForecastDaysMul(bus)), 0, spec.seats);
}

CorvaSim::Share CorvaSim::ShareForecast(
    const BusState& bus, const std::string& routeId, Rupiah price) const {
    const RouteDef* route = D->Route(routeId);
    if (!route) return {};

    const BusModelDef& spec = Spec(bus);
    const BusState asked = WithFare(bus, price);
    Share result;
    result.units = OwnUnitsNear(bus, routeId, bus.departHour);
    result.now = ShareWithUnits(asked, *route, spec, result.units);
    result.plus = ShareWithUnits(asked, *route, spec, result.units + 1);

    // The first bus of the hour finds a full stop, each further one only those who came since.
    const auto carried = [&](int units, float share) {
        const float first = WantedNoNoise(
            *route, spec, share, bus.departHour, 60 * E().demandWindowHours);
        const float next = WantedNoNoise(*route, spec, share, bus.departHour, 30);
        return first + next * float(units - 1);
    };
    const float more = carried(result.units + 1, result.plus) - carried(result.units, result.now);
    result.extraPax = std::max(0, HalfEven<int>(more * ForecastDaysMul(bus)));
    return result;
}

// A ForecastMask of zero or more replaces the bus's own days; a negative one leaves them in force.
float CorvaSim::ForecastDaysMul(const BusState& bus) const {
    return MaskDemandMul(ForecastMask >= 0 ? ForecastMask : bus.dayMask);
}

// Nobody knows yet who will drive, or how worn the bus will be.
Rupiah CorvaSim::ForecastTripCost(const BusState& bus, const std::string& routeId) const {
    const RouteDef* route = D->Route(routeId);
    if (!route) return 0;

    const BusModelDef& spec = Spec(bus);
    // A trip is there and back, so everything, the driver's allowance included, is paid twice.
    return 2 * (FuelCost(route->km / spec.kmPerL) + D->staff.driverTripAllowance + route->toll +
                   Cut(route->km * D->staff.driverPerKm) + HelperPay(spec));
}

// The route named by keepId stays on offer even when invented routes are hidden.
bool CorvaSim::RouteOffered(const RouteDef& route, const std::string& keepId) const {
    return !route.notReal || !S.realisticRoutes || route.id == keepId;
}
