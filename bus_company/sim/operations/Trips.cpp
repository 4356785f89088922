#include "bus_company/sim/BusReturns.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr int UsualSkill = 2;  // of whoever drives when the driver has left the company
constexpr int SeatsForHelper = 21;

constexpr float WornBelow = 50;
constexpr float WornFuelMul = 1.12f;
// A driver of skill 3 gets as far as the maker says, and wears the bus down as usual.
constexpr float UnskilledKmMul = 0.92f, KmMulPerSkill = 0.03f;
constexpr float UnskilledWear = 1.15f, WearCutPerSkill = 0.05f;
constexpr float NoRestWear = 0.12f;  // for a bus that never has a day off
constexpr float DriverFatiguePerHour = 4.5f;

constexpr float ReputationStep = 0.04f;  // how far one leg moves it to what passengers saw
constexpr float CrowdedFrom = 0.95f;
constexpr float CrowdedReputation = 0.01f;

// What passengers like, in stars.
constexpr float AnyRide = 2, ForComfort = 1.6f, ForCondition = 0.8f, ForSkill = 0.12f;
constexpr float ForGarageLevel = 0.12f, ForClerk = 0.05f;
constexpr int ClerksNoticed = 3;
constexpr float FewestStars = 0.5f, MostStars = 5;

void Tire(StaffState* person, float fatigue) {
    if (person) person->fatigue = std::min(100.0f, person->fatigue + fatigue);
}

// A day book and a route's statistics count a leg alike.
template <class Record>
void CountLeg(Record& record, int passengers, const BusModelDef& spec, int leg) {
    record.pax += passengers;
    record.seats += spec.seats;
    if (leg == 0) record.trips++;
}

}  // namespace

void CorvaSim::StartLeg(BusState& bus) {
    bus.status = BusStatus::OnTrip;
    waitedForYard.erase(bus.uid);
    // An update of the game may have closed the route while the bus was on it. It then drives on
    // without passengers.
    if (const RouteDef* route = D->Route(bus.routeId)) LegFinance(bus, *route, bus.paxOut, 0);
    OnBusChanged(bus);
}

void CorvaSim::ReturnLeg(BusState& bus) {
    bus.tripLeg = 1;
    bus.paxBack = 0;
    const RouteDef* route = D->Route(bus.routeId);
    if (!route) return;

    bus.paxBack = Passengers(bus, *route, Spec(bus), 1);
    LegFinance(bus, *route, bus.paxBack, 1);
    BreakdownCheck(bus);
}

void CorvaSim::Arrive(BusState& bus) {
    bus.status = BusStatus::Parked;
    bus.readyAt = S.minute + TurnaroundMinutes(bus.routeId);
    if (bus.brokeOnTrip) {
        const float hours = E().breakdownDowntimeHours;
        bus.brokeOnTrip = false;
        bus.status = BusStatus::Broken;
        bus.serviceUntil = S.minute + 60 * hours;
        Toast(TX::F("{0} needs emergency repair: off the road for {1} hours", BusName(bus),
            HalfEven(hours)));
    }

    const Rupiah profit = CountTrip(bus);
    const RouteDef* route = D->Route(bus.routeId);
    if (route) {
        RouteStat& stat = RouteStatFor(route->id);
        stat.revenue += bus.tripRevenue;
        stat.profit += profit;
        stat.arrivals++;
    }
    Log(SignFirst(TX::F("{0} back from {1}: {2} + {3} pax, profit Rp {4}", BusName(bus),
        route ? route->to : "-", bus.paxOut, bus.paxBack, Rp(profit))));
    BusReturns::Tell(
        TX::F("{0} arrived. Trip profit Rp {1}", BusName(bus), RpShort(profit)), profit);

    for (const int uid : bus.Crew()) {
        if (StaffState* person = Staff(uid)) person->trips++;
    }
    if (bus.condition < AutoServiceBelow) {
        Toast(TX::F("{0} needs service (condition {1}%)", BusName(bus), HalfEven(bus.condition)));
    }
    OnBusArrived(bus);
    if (S.tutorialStep == 6) S.tutorialStep = 7;
    Save();
}

// What the trip has earned.
Rupiah CorvaSim::CountTrip(BusState& bus) {
    bus.lastTripProfit = bus.tripRevenue - bus.tripCost;
    bus.lastTripDay = S.Day();
    bus.lifeRevenue += bus.tripRevenue;
    bus.lifeProfit += bus.lastTripProfit;
    bus.lifeTrips++;
    return bus.lastTripProfit;
}

// Who comes along. All who have waited since the route's last bus want to, so the next bus finds
// the stops empty.
int CorvaSim::Passengers(
    const BusState& bus, const RouteDef& route, const BusModelDef& spec, int leg) {
    RouteStat& stat = RouteStatFor(route.id);
    double& last = leg == 0 ? stat.lastOut : stat.lastBack;
    const int hour = int(S.MinuteOfDay() / 60);
    const int wanted = HalfEven<int>(
        WantedPassengers(bus, route, spec, leg, hour, S.minute - last));
    const int carried = std::clamp(wanted, 0, spec.seats);
    last = S.minute;

    DayBook& book = Book();
    book.paxWanted += wanted;
    book.paxLost += wanted - carried;
    stat.wanted += wanted;
    return carried;
}

// Books a leg as it begins, and only once, whoever asks for it again.
void CorvaSim::LegFinance(BusState& bus, const RouteDef& route, int passengers, int leg) {
    const std::string start = std::to_string(HalfEven(bus.tripStart));
    if (!UseKey("leg:" + std::to_string(bus.uid) + ":" + start + ":" + std::to_string(leg))) return;

    PayLeg(bus, route, passengers, leg);
    CountLeg(Book(), passengers, Spec(bus), leg);
    CountLeg(RouteStatFor(route.id), passengers, Spec(bus), leg);
    S.totalPaxEver += passengers;
    WearLeg(bus, route);
    RateLeg(bus, route, passengers);
}

void CorvaSim::PayLeg(BusState& bus, const RouteDef& route, int passengers, int leg) {
    const BusModelDef& spec = Spec(bus);
    const float litres = route.km /
                         ((UnskilledKmMul + KmMulPerSkill * float(DriverSkill(bus))) * spec.kmPerL);
    const Rupiah fuel = FuelCost(bus.condition < WornBelow ? litres * WornFuelMul : litres);
    const Rupiah crew = D->staff.driverTripAllowance + Money(route.km * D->staff.driverPerKm) +
                        (Staff(bus.conductorUid) ? 0 : HelperPay(spec));
    const Rupiah revenue = bus.ticketPrice * passengers;

    const std::string src = "trip:" + std::to_string(bus.uid) + ":" + std::to_string(leg);
    if (revenue > 0) Post("ticket", revenue, revenue, src);
    Post("fuel", fuel, -fuel, src);
    Post("toll", route.toll, -route.toll, src);
    Post("crew", crew, -crew, src);
    bus.tripRevenue += revenue;
    bus.tripCost += fuel + route.toll + crew;
    S.totalRevenueEver += revenue;
}

// What a leg does to the bus and its crew.
void CorvaSim::WearLeg(BusState& bus, const RouteDef& route) {
    bus.km += route.km;
    const float wear = (1 - MechanicWearCut()) *
                       (UnskilledWear - WearCutPerSkill * float(DriverSkill(bus))) * route.km *
                       E().wearPerKm * AgeWear(bus) * (HasRestDay(bus) ? 1 : 1 + NoRestWear);
    bus.condition = std::max(0.0f, bus.condition - wear);

    StaffState* driver2 = Staff(bus.driver2Uid);
    const float shared = driver2 ? E().twoDriverFatigueMul : 1;
    Tire(Staff(bus.driverUid), shared * route.hours * DriverFatiguePerHour);
    Tire(driver2, shared * route.hours * DriverFatiguePerHour);
    Tire(Staff(bus.conductorUid), route.hours * E().conductorFatiguePerHour);
}

// What passengers think of such a ride. The company's reputation follows slowly.
void CorvaSim::RateLeg(const BusState& bus, const RouteDef& route, int passengers) {
    const BusModelDef& spec = Spec(bus);
    float opinion = AnyRide + ForComfort * spec.comfort + ForCondition * bus.condition / 100 +
                    ForSkill * float(DriverSkill(bus)) + ForGarageLevel * float(S.garageLevel) +
                    ForClerk * float(StaffCount(StaffRole::Admin, ClerksNoticed));
    if (Staff(bus.conductorUid)) opinion += E().conductorRepBonus;
    if (NeedsTwoDrivers(route)) {
        opinion += Staff(bus.driver2Uid) ? E().twoDriverRepBonus : -E().singleDriverLongRepPenalty;
    }

    AddReputation((std::min(MostStars, opinion) - S.reputation) * ReputationStep);
    if (float(passengers) / float(spec.seats) > CrowdedFrom) AddReputation(-CrowdedReputation);
}

void CorvaSim::AddReputation(float stars) {
    S.reputation = std::clamp(S.reputation + stars, FewestStars, MostStars);
}

int CorvaSim::DriverSkill(const BusState& bus) const {
    const StaffState* driver = Staff(bus.driverUid);
    return driver ? driver->skill : UsualSkill;
}

RouteStat& CorvaSim::RouteStatFor(const std::string& routeId) {
    const auto found = std::ranges::find(S.routeStats, routeId, &RouteStat::id);
    return found == S.routeStats.end() ? S.routeStats.emplace_back(RouteStat{.id = routeId})
                                       : *found;
}

double CorvaSim::TurnaroundMinutes(const std::string& routeId) const {
    const RouteDef* route = D->Route(routeId);
    return route ? std::clamp(10.0 * route->hours + 60, 90.0, 180.0) : 100;
}

float CorvaSim::FuelMul() const {
    float mul = 1;
    for (const EventState* event : ActiveEvents())
        mul *= event->fuelMul;
    return mul;
}

Rupiah CorvaSim::FuelCost(float litres) const {
    return Money(litres * D->solarPrice * FuelMul());
}

// In a big bus the driver needs another hand, unless there is a conductor.
Rupiah CorvaSim::HelperPay(const BusModelDef& spec) const {
    return spec.seats >= SeatsForHelper ? D->staff.crewPerLeg : 0;
}
