/*
 * Puts the state of a bus into words for the screens: what it is doing, when it departs, who
 * drives it and where it is on the map. The functions keep no state and take the simulation as
 * const, so they can be called on each redraw. StatusText picks the wording by status and passes
 * on to TripText for a trip and to WaitingText for a bus that stands idle. BusWhere turns the
 * elapsed share of a trip into a place on the route, and TripText builds on it.
 */
#include "bus_company/shell/BusTexts.h"

#include "bus_company/look/OverlayTables.h"
#include "bus_company/look/Words.h"
#include "bus_company/shell/MapGeometry.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

// The first reason that fits wins, so the order matters: no daily service, day off, a departure
// days away, turnaround, tomorrow, later today, and last what holds the bus up now.
std::string WaitingText(const CorvaSim& sim, const BusState& bus) {
    if (bus.routeId.empty() || !bus.autoDaily) return TX::T("Ready in garage");
    const CorvaSave& save = sim.S;
    const CorvaSim::Slot next = sim.NextSlot(bus);
    const std::string hour = HourText(next.hour);
    const int days = sim.NextRunInDays(bus, 1);
    // Counted on from today: on day 10 with 2 days to go, it names the weekday of day 12.
    const auto weekday = [&] {
        return TX::T(OverlayTables::DayFull[CorvaSim::DowOf(save.Day() + days)]);
    };

    if (!sim.RunsOn(bus, save.Day()))
        return TX::F("Day off · departs {0} {1}", days == 1 ? TX::T("tomorrow") : weekday(), hour);
    // Has to come before the test for tomorrow further down, which would otherwise say "tomorrow"
    // for any later day as well.
    if (!next.today && days >= 2) return TX::F("Departs {0} {1}", weekday(), hour);
    // Rounded up, so a remaining 0.2 minutes reads as 1 and not as 0.
    if (save.minute < bus.readyAt)
        return TX::F("Turnaround in pool ({0} min)", int(std::ceil(bus.readyAt - save.minute)));
    if (!next.today) return TX::F("Departs tomorrow {0}", hour);
    // Holds only until the departure hour begins. From 9:00 on, a bus due at 9 falls through to
    // the reason for its delay.
    if (save.MinuteOfDay() / 60 < next.hour) return TX::F("Departs at {0}", hour);
    // An empty reason means that nothing stands in the way.
    const std::string reason = sim.CanDepart(bus);
    return reason.empty() ? TX::T("Preparing to depart") : TX::F("Delayed: {0}", reason);
}

}  // namespace

std::string TripText(const CorvaSim& sim, const BusState& bus) {
    const RouteDef* route = sim.D->Route(bus.routeId);
    const std::string to = route ? route->to : "-";
    // Asked first, since a bus still leaving the pool has no town along the route to name yet.
    if (sim.LeavingPool(bus)) return TX::F("Leaving the pool to {0}", to);
    const Whereabouts where = BusWhere(sim, bus);
    return where.returning ? TX::F("Back to {0} · near {1}", sim.CityOf(bus), where.near)
                           : TX::F("To {0} · near {1}", to, where.near);
}

bool OutOfPool(const CorvaSim& sim, const BusState& bus) {
    const bool away = bus.status == BusStatus::OnTrip || bus.status == BusStatus::Charter;
    // A bus that is arriving still counts as out, whatever its status, while one that is just
    // leaving does not yet.
    return sim.Arriving(bus) || (away && !sim.LeavingPool(bus));
}

std::string StatusText(const CorvaSim& sim, const BusState& bus) {
    const CorvaSave& save = sim.S;
    switch (bus.status) {
    case BusStatus::OnTrip: return TripText(sim, bus);
    case BusStatus::Charter:
        return TX::F("Charter: back in {0}h", WholeHours(bus.tripEnd - save.minute));
    default: break;
    }
    // Stands between the two switches on purpose: arriving outranks boarding, workshop, repair and
    // waiting, but not a trip or a charter.
    if (sim.Arriving(bus)) return TX::T("Arriving at the pool");
    switch (bus.status) {
    case BusStatus::Boarding: return TX::F("Boarding {0} pax", bus.paxOut);
    case BusStatus::Workshop:
        return TX::F("In workshop ({0}h)", WholeHours(bus.serviceUntil - save.minute));
    case BusStatus::Broken:
        return TX::F("Emergency repair ({0}h)", WholeHours(bus.serviceUntil - save.minute));
    default: return WaitingText(sim, bus);
    }
}

std::string HoursText(const CorvaSim& sim, const std::string& routeId, int first) {
    constexpr size_t Shown = 4;
    const std::vector<int> hours = sim.DepartureHours(routeId, first);
    std::string text;
    for (size_t i = 0; i < std::min(Shown, hours.size()); ++i)
        text += (i == 0 ? "" : ", ") + HourText(hours[i]);
    // At most four hours are listed. The dots appear only from the fifth on.
    return hours.size() > Shown ? text + "..." : text;
}

bool CrewShort(const CorvaSim& sim, const BusState& bus) {
    return sim.NeedsTwoDrivers(bus) && !sim.Staff(bus.driver2Uid);
}

std::string CrewLabel(const CorvaSim& sim, const BusState& bus) {
    const StaffState* driver = sim.Staff(bus.driverUid);
    if (!driver) return TX::T("Assign crew");
    // Second driver and conductor, each counted if found, so the label ends in +0, +1 or +2.
    const int others = int(bool(sim.Staff(bus.driver2Uid))) +
                       int(bool(sim.Staff(bus.conductorUid)));
    return TX::F("Crew: {0} +{1}", driver->name, others);
}

std::string CrewLine(const CorvaSim& sim, const BusState& bus) {
    const StaffState* driver = sim.Staff(bus.driverUid);
    if (!driver) return Ink(BadInk, TX::T("No driver"));
    std::string line = TX::F("Driver: {0}", driver->name);
    if (const StaffState* second = sim.Staff(bus.driver2Uid)) line += " & " + second->name;
    if (CrewShort(sim, bus)) line += "  " + Ink(GoldInk, TX::T("(long route, 1 driver)"));
    if (const StaffState* conductor = sim.Staff(bus.conductorUid))
        line += Dot + TX::F("Conductor: {0}", conductor->name);
    return line;
}

Whereabouts BusWhere(const CorvaSim& sim, const BusState& bus) {
    // A trip's time runs over the way out, the stay there and the way back.
    constexpr double Out = 0.47, Stay = 0.06;
    const std::string city = sim.CityOf(bus);
    const float2 pool = MapGeometry::PlaceOf(city);
    // Without a known route, or before the bus has left, it is placed at its home city.
    if (!sim.D->Route(bus.routeId) || sim.LeavingPool(bus)) return {pool, city};

    const double length = bus.tripEnd - bus.tripStart;
    // A trip without length counts as just begun, which avoids dividing by zero.
    const double share = length == 0 ? 0 : (sim.S.minute - bus.tripStart) / length;
    const bool returning = share > Out + Stay;
    // 0 is home and 1 the destination. In the example, minute 235 and minute 765 both give 0.5,
    // once each way. During the stay the value passes 1, and the clamp below holds the bus at the
    // destination.
    const double way = returning ? 1 - (share - Out - Stay) / Out : share / Out;
    const MapGeometry::Spot place = MapGeometry::RoutePos(
        bus.routeId, float(std::clamp(way, 0.0, 1.0)));
    return {place.pos, place.near, returning};
}

std::string PoolName(const CorvaSim& sim, const std::string& pool) {
    const std::string city = sim.PoolCity(pool);
    // An empty id stands for the main pool.
    return pool.empty() ? TX::F("Main pool {0}", city) : TX::F("Pool {0}", city);
}
