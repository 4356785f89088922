/*
 * Decides when buses leave: it derives the departure hours of a route, tells which of them a bus
 * can still take, and starts the trip. The hours follow from CycleHours, the time one round trip
 * takes on the worst day, counted from the bus's first departure. OpenSlots filters them by
 * weekday, lateness, earlier use and coming rest days, and both DueSlot and NextSlot read its
 * result. TryDepart fills in the crew, asks CanDepart and then sets up the trip. A schedule is
 * either set at once or kept in the pend fields until the bus is parked at home, when
 * ApplyPendingSchedule passes it to SetSchedule.
 */
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/DailyUses.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

namespace {

constexpr int LastDepartureBefore = 22;  // only the first one of the day may be later
constexpr int DepartGraceHours = 2;      // how long a bus may still take a slot
// Measured from the slot to the minute the bus is ready again; exactly 10 minutes late is still
// accepted.
constexpr double LateSlotToleranceMin = 10;

constexpr float BoardingHours = 0.5f;
constexpr float SpareHours = 1;        // at the far end, and for what comes in between
constexpr float WornBusDelay = 0.08f;  // at condition 0
constexpr float RainyRoadDelay = 1.06f;

// Below this condition CanDepart refuses; exactly 15 may still leave.
constexpr float TooWorn = 15;

// BestHour tries both of these hours too. SpreadSameHourSchedules starts from the first one.
constexpr int FirstGoodHour = 5;
constexpr int LastGoodHour = 21;

// One way, at the pace that the bus can still keep.
float LegHours(const RouteDef& route, const BusState& bus) {
    // A bus at condition 100 keeps the route's own time, one at 25 needs 6% more and one at 0
    // needs 8% more.
    return route.hours * (1 + WornBusDelay * (1 - bus.condition / 100));
}

// The departures of the day that the bus can still take, now or later.
std::vector<int> OpenSlots(const CorvaSim& sim, const BusState& bus, int day, float hour) {
    if (!sim.RunsOn(bus, day)) return {};

    // The grace is kept below the cycle, so the window of one slot closes before the next slot
    // opens.
    const int grace = std::min(sim.CycleHours(bus.routeId) - 1, DepartGraceHours);
    const bool runsTomorrow = sim.RunsOn(bus, day + 1);
    const double midnight = CorvaSave::LastMinuteOf(day - 1) + 1;
    std::vector<int> slots = sim.DepartureHours(bus.routeId, bus.departHour);
    // A slot drops out if the bus is ready too late, has already used it, or the grace is over:
    // 7:00 can be taken until just before 9:00, and 23:00 until midnight. lastSlot counts hours
    // over all days, so the same hour tomorrow is a different slot. Before a day off the trip must
    // also end in time, reckoned from now if the slot has already begun.
    std::erase_if(slots, [&](int slot) {
        // A bus that came home too late for a slot waits for the next one.
        return bus.readyAt > midnight + 60 * slot + LateSlotToleranceMin ||
               day * 24 + slot == bus.lastSlot || hour >= float(std::min(slot + grace, 24)) ||
               (!runsTomorrow && !sim.FitsBeforeRest(bus, std::max(hour, float(slot))));
    });
    return slots;
}

// A bus leaves from its own pool only; the player hears if the route starts elsewhere.
bool StartsAtPool(CorvaSim& sim, const BusState& bus, const std::string& routeId) {
    const RouteDef* route = sim.D->Route(routeId);
    // An unknown or empty route passes, so a schedule without a route can be set in any pool.
    if (!route || route->from.empty() || route->from == sim.CityOf(bus)) return true;
    sim.Toast(TX::F("This route starts in {0}. Move the bus to that pool first", route->from));
    return false;
}

}  // namespace

// From one departure to the next that the bus can keep, on the worst of days. It may be more than a
// day.
int CorvaSim::CycleHours(const std::string& routeId) const {
    const RouteDef* route = D->Route(routeId);
    if (!route) return 24;
    const float legs = 2 * route->hours * RainyRoadDelay * (1 + WornBusDelay);
    return int(std::ceil(BoardingHours + legs + SpareHours + TurnaroundMinutes(routeId) / 60));
}

int CorvaSim::CycleDays(const std::string& routeId) const {
    // Rounds up to whole days: a cycle of 24 hours gives 1, one of 30 gives 2.
    return (CycleHours(routeId) + 23) / 24;
}

std::vector<int> CorvaSim::DepartureHours(const std::string& routeId, int firstHour) const {
    const int cycle = CycleHours(routeId);
    std::vector<int> hours{firstHour};
    // After the last one the bus is back for the next day's first.
    for (int hour = firstHour + cycle; hour < LastDepartureBefore && hour + cycle <= firstHour + 24;
         hour += cycle)
        hours.push_back(hour);
    return hours;
}

int CorvaSim::DowOf(int day) {
    constexpr int FirstDay = 5;  // a Friday
    // Sunday is 0 and Saturday 6, the same numbers as the bits of a day mask. Day 3 is a Monday.
    return (FirstDay + day) % 7;
}

bool CorvaSim::MaskHas(int mask, int weekday) {
    return mask >> weekday & 1;
}

int CorvaSim::DaysOf(int mask) {
    // An empty mask, or one beyond the seven days, means every day, so there is no bus without a
    // running day.
    return mask > 0 && mask < EveryDay ? mask : EveryDay;
}

bool CorvaSim::RunsOn(const BusState& bus, int day) const {
    return MaskHas(DaysOf(bus.dayMask), DowOf(day));
}

bool CorvaSim::HasRestDay(const BusState& bus) const {
    return DaysOf(bus.dayMask) != EveryDay;
}

// Counts from today, starting the search at the offset given. Eight days in a row hold each
// weekday, so a day is found: on a Friday a Monday bus gives 3 from offset 0, and 10 from offset
// 4.
int CorvaSim::NextRunInDays(const BusState& bus, int from) const {
    for (int days = from; days <= from + 7; days++) {
        if (RunsOn(bus, S.Day() + days)) return days;
    }
    return from;
}

float CorvaSim::TripHours(const BusState& bus) const {
    const RouteDef* route = D->Route(bus.routeId);
    // Uses the bus's present condition but leaves out rain.
    return route ? 2 * LegHours(*route, bus) + BoardingHours + SpareHours : 24;
}

bool CorvaSim::FitsBeforeRest(const BusState& bus, float hour) const {
    return TripHours(bus) + hour <= 24 + RestDayEndHour;
}

// True if no chosen day is followed by another and the trip from the first hour runs too far into
// the day off. One pair of neighbouring days is enough to leave on the first of them; the
// remainder lets Sunday follow Saturday.
bool CorvaSim::NeverDeparts(const BusState& bus, int mask) const {
    const int days = DaysOf(mask);
    if (days == EveryDay || FitsBeforeRest(bus, float(bus.departHour))) return false;
    for (int weekday = 0; weekday < 7; weekday++) {
        if (MaskHas(days, weekday) && MaskHas(days, (weekday + 1) % 7)) return false;
    }
    return true;
}

int CorvaSim::DueSlot(const BusState& bus, int day, float hour) const {
    const std::vector<int> slots = OpenSlots(*this, bus, day, hour);
    // The slots ascend, so if the first open one has not begun, none is due.
    return !slots.empty() && float(slots.front()) <= hour ? slots.front() : -1;
}

CorvaSim::Slot CorvaSim::NextSlot(const BusState& bus) const {
    const std::vector<int> slots = OpenSlots(*this, bus, S.Day(), float(S.MinuteOfDay() / 60));
    // When nothing is left today, the result holds the first hour of the schedule and false.
    return slots.empty() ? Slot{bus.departHour, false} : Slot{slots.front(), true};
}

bool CorvaSim::IsRainy(const Date& date) {
    const int month = date.Month();
    // November to March.
    return month < 4 || month > 10;
}

float CorvaSim::EventDelay() const {
    return IsRainy(Now()) ? RainyRoadDelay : 1;
}

bool CorvaSim::OnRoad(const BusState& bus) const {
    return bus.Moving() || Arriving(bus);
}

// Far behind the own bus before it, and when many people travel.
int CorvaSim::BestHour(const BusState& bus, const std::string& routeId) const {
    int best = bus.departHour;
    float bestScore = -1;
    for (int hour = FirstGoodHour; hour <= LastGoodHour; hour++) {
        const float score = 10 * SameRouteGapHours(bus, routeId, hour) + HourMul(hour);
        // A later hour must be clearly better, so of equal hours the earliest wins.
        if (score <= bestScore + 0.001f) continue;
        best = hour;
        bestScore = score;
    }
    return best;
}

// Returns the first reason found, or an empty text if the bus may leave. The order matters, as one
// reason hides those after it.
std::string CorvaSim::CanDepart(const BusState& bus) const {
    if (bus.status != BusStatus::Parked) return TX::T("Bus is not ready");
    if (bus.role == BusRole::Tour) return TX::T("Tour bus: charter only");
    if (!D->Route(bus.routeId)) return TX::T("Choose a route first");
    if (Arriving(bus)) return TX::T("Bus is still on the way to the pool");

    const StaffState* driver = Staff(bus.driverUid);
    if (!driver) return TX::T("Assign a driver first");
    if (DriverBusy(*driver)) return TX::T("Driver is on another trip");
    if (driver->fatigue > TooTired) return TX::F("{0} is too tired", driver->name);
    if (bus.condition < TooWorn) return TX::T("Bus condition too poor - service it first");
    return {};
}

bool CorvaSim::TryDepart(int busUid, bool manual) {
    BusState* bus = Bus(busUid);
    if (!bus) return false;
    if (bus->role == BusRole::Tour) return manual && Refuse(TX::T("Tour bus: charter only"));
    if (bus->status == BusStatus::Parked && !bus->routeId.empty()) {
        // Must come before CanDepart, so that a tired or missing driver can still be replaced.
        AutoRelief(*bus);
        AutoCrew(*bus);
    }
    const std::string reason = CanDepart(*bus);
    // A bus that tries to leave by itself fails silently; only the player's own attempt shows the
    // reason.
    if (!reason.empty()) return manual && Refuse(reason);

    // CanDepart has just found this route, so it cannot be null.
    const RouteDef& route = *D->Route(bus->routeId);
    bus->status = BusStatus::Boarding;
    bus->lastDepartDay = S.Day();
    CountUse(bus->tripsDay, bus->tripsToday, S.Day());

    bus->tripStart = S.minute + 60 * BoardingHours;
    // For a route of 2 hours and a bus at condition 100, the trip in the rainy months ends 4 *
    // 1.06 + 1 = 5.24 hours after tripStart.
    bus->tripEnd = bus->tripStart + 60 * (2 * (EventDelay() * LegHours(route, *bus)) + SpareHours);
    bus->tripLeg = 0;
    // The legs add to these sums, so they must start from zero.
    bus->tripRevenue = bus->tripCost = 0;
    bus->paxOut = Passengers(*bus, route, Spec(*bus), 0);

    OnBusDeparted(*bus);
    Log(TX::F("{0} boarding to {1}: {2} passengers", BusName(*bus), route.to, bus->paxOut));
    return true;
}

bool CorvaSim::SetSchedule(int busUid, const Schedule& schedule) {
    BusState* bus = Bus(busUid);
    if (!bus || !StartsAtPool(*this, *bus, schedule.route)) return false;

    bus->routeId = schedule.route;
    bus->ticketPrice = ClampTicket(*bus, schedule.route, schedule.price);
    bus->autoDaily = schedule.daily;
    bus->departHour = std::clamp(schedule.hour, 0, 23);
    // Bits above the seven days are cut off: 200 is stored as 72. If nothing remains, the bus runs
    // daily.
    const int days = schedule.days & EveryDay;
    bus->dayMask = days == 0 ? EveryDay : days;
    if (S.tutorialStep == 4 && !schedule.route.empty()) S.tutorialStep = 5;
    Save();
    OnChanged();
    return true;
}

bool CorvaSim::SavePendingSchedule(int busUid, const Schedule& schedule) {
    BusState* bus = Bus(busUid);
    if (!bus || !StartsAtPool(*this, *bus, schedule.route)) return false;

    bus->pendSched = true;
    bus->pendRoute = schedule.route;
    // Price and days are kept as given; SetSchedule puts them within bounds once the schedule
    // takes effect.
    bus->pendPrice = schedule.price;
    bus->pendHour = std::clamp(schedule.hour, 0, 23);
    bus->pendDaily = schedule.daily;
    bus->pendDays = schedule.days;
    Save();
    OnChanged();
    return true;
}

void CorvaSim::ApplyPendingSchedule(BusState& bus) {
    if (!bus.pendSched || bus.status != BusStatus::Parked || Arriving(bus)) return;
    const Schedule schedule = bus.LastSchedule();
    // Cleared whether or not SetSchedule accepts, so a refused schedule is dropped and not tried
    // again.
    bus.pendSched = false;
    if (SetSchedule(bus.uid, schedule)) Log(TX::F("New schedule active for {0}", BusName(bus)));
}

int CorvaSim::SpreadSameHourSchedules() {
    std::map<std::string, std::vector<BusState*>> byRoute;
    for (BusState& bus : S.buses) {
        if (bus.autoDaily && !bus.routeId.empty()) byRoute[bus.routeId].push_back(&bus);
    }

    int moved = 0;
    for (auto& [route, buses] : byRoute) {
        std::set<int> hours;
        for (const BusState* bus : buses)
            hours.insert(bus->departHour);
        // All hours differ already, so the player's times on this route stay as they are.
        if (hours.size() == buses.size()) continue;

        std::ranges::sort(buses, {}, &BusState::uid);
        for (size_t i = 0; i < buses.size(); i++) {
            // Three buses get 5, 10 and 16, from 5, 10.33 and 15.67. From 17 buses on some still
            // share an hour, but a second run gives them the same hours and moves none.
            const int hour = HalfEven<int>(FirstGoodHour + 16.0 * double(i) / double(buses.size()));
            if (buses[i]->departHour == hour) continue;
            buses[i]->departHour = hour;
            moved++;
        }
    }
    if (moved > 0) {
        Log(TX::F("Departure times of {0} buses were spread out so buses on the same route do not "
                  "share passengers",
            moved));
    }
    return moved;
}
