/*
 * Seats staff on buses, replaces those who are too tired and lets the others recover. The three
 * seat uids in each bus are the truth about who sits where, and a person's busUid repeats the
 * driver's seat alone; Sit and ReleaseCrew keep the two in step. Candidates are sorted by Rested,
 * picked by AnyReserve or FreshReserve and put in place by Sit, whether the player, a relief or
 * the bulk assignment asks. After loading, RepairDriverLinks rebuilds busUid from the seats.
 */
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/records/WithId.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <functional>
#include <unordered_set>

namespace {

using Place = CorvaSim::Place;

// Fatigue must be below this to count as fresh: 59.9 is, 60 is not. It is stricter than TooTired,
// which decides whether somebody can go at all.
constexpr float ReliefFresh = 60;
// Three points an hour, so going from 90 to 60 takes 600 minutes.
constexpr float RestPerMinute = 0.05f;

StaffRole RoleFor(Place place) {
    return place == Place::Conductor ? StaffRole::Conductor : StaffRole::Driver;
}

// Gives a reference into the bus, so callers can both read and set the seat. An empty seat holds
// -1.
int& SeatOf(BusState& bus, Place place) {
    if (place == Place::Driver) return bus.driverUid;
    return place == Place::SecondDriver ? bus.driver2Uid : bus.conductorUid;
}

// Answers for each of the staff whether they sit on a bus that passes the test. It looks at the
// fleet once instead of once for each person, for crews rest in every frame.
template <class Test> auto CrewOf(const CorvaSave& S, Test test) {
    // Grows to the highest uid seen. An empty seat's -1 neither enlarges it nor passes the second
    // check below.
    std::vector<char> seated;  // by uid
    for (const BusState& bus : S.buses) {
        if (!std::invoke(test, bus)) continue;
        for (const int uid : bus.Crew()) {
            if (uid >= int(seated.size())) seated.resize(uid + 1);
            if (uid >= 0) seated[uid] = true;
        }
    }
    // The answer owns its list and is a snapshot: seats changed afterwards do not show in it, so
    // it must be made anew after a change.
    return [seated = std::move(seated)](const StaffState& person) {
        return person.uid < int(seated.size()) && seated[person.uid];
    };
}

// All of that role who are not taken: the most rested first, and of equals the more skilled.
template <class Taken>
std::vector<StaffState*> Rested(Records<StaffState>& staff, StaffRole role, const Taken& taken) {
    std::vector<StaffState*> rested;
    for (StaffState& person : staff) {
        if (person.role == role && !taken(person)) rested.push_back(&person);
    }
    // Skill is negated so that an ascending sort puts the higher first: fatigue 20 with skill 5
    // gives (20, -5), before (20, -3). Being stable, it leaves full equals in the order of the
    // staff list.
    std::ranges::stable_sort(rested, {},
        [](const StaffState* person) { return std::pair(person->fatigue, -person->skill); });
    return rested;
}

// The limit itself still counts as fit, and nobody (null) does not.
bool IsFit(const StaffState* person) {
    return person && person->fatigue <= CorvaSim::TooTired;
}

void Sit(CorvaSim& sim, BusState& bus, Place place, StaffState& person) {
    // Must come before the new seat is written, for it clears all seats of this person and would
    // wipe that one too. It also lets somebody move between two seats of the same bus.
    sim.ReleaseCrew(person);
    if (place == Place::Driver) {
        // The former driver loses the link to the bus here, since overwriting the seat alone would
        // leave busUid pointing at it.
        if (StaffState* former = sim.Staff(bus.driverUid)) former->busUid = -1;
        person.busUid = bus.uid;
        if (sim.S.tutorialStep == 3) sim.S.tutorialStep = 4;
    }
    SeatOf(bus, place) = person.uid;
}

// Somebody idle takes the place if it is empty.
void Fill(CorvaSim& sim, BusState& bus, Place place) {
    if (SeatOf(bus, place) >= 0) return;
    // Takes anybody fit, even if not fresh, unlike Relieve. With nobody fit the place stays empty.
    if (StaffState* person = sim.AnyReserve(RoleFor(place))) Sit(sim, bus, place, *person);
}

// Somebody fresh takes the place if it is empty or its owner cannot go. Answers who has come.
const StaffState* Relieve(CorvaSim& sim, BusState& bus, Place place) {
    const StaffState* now = sim.Staff(SeatOf(bus, place));
    if (IsFit(now) && sim.CrewFree(*now, bus)) return nullptr;

    StaffState* fresh = sim.FreshReserve(RoleFor(place));
    // Emptied even when nobody fresh is found, so an unfit person does not travel. This leaves
    // busUid alone, which is enough for the second driver and the conductor, the two places it is
    // called for; a driver would need ReleaseCrew.
    SeatOf(bus, place) = -1;
    if (fresh) Sit(sim, bus, place, *fresh);
    return fresh;
}

}  // namespace

StaffState* CorvaSim::Staff(int uid) {
    return WithUid(S.staff, uid);
}

const StaffState* CorvaSim::Staff(int uid) const {
    return WithUid(S.staff, uid);
}

bool CorvaSim::DriverBusy(const StaffState& staff) const {
    return std::ranges::any_of(S.buses, [&](const BusState& bus) {
        // Looks at all three seats, so it answers for conductors and second drivers as well.
        return bus.Moving() && std::ranges::count(bus.Crew(), staff.uid) > 0;
    });
}

CorvaSim::Seat CorvaSim::CrewBus(const StaffState& staff) const {
    for (const BusState& bus : S.buses) {
        const std::array<int, 3> crew = bus.Crew();
        const auto seat = std::ranges::find(crew, staff.uid);
        // The position in Crew() is cast to a Place, so both must keep the same order: driver,
        // second driver, conductor. Of several buses the first in the fleet counts.
        if (seat != crew.end()) return {&bus, Place(seat - crew.begin())};
    }
    return {};
}

bool CorvaSim::CrewFree(const StaffState& staff, const BusState& forBus) const {
    return std::ranges::none_of(S.buses, [&](const BusState& bus) {
        // A seat on forBus itself is no obstacle while that bus stands still. Buses are compared
        // by address, so forBus must be the one in S.buses; a copy would count as another bus.
        return (bus.Moving() || &bus != &forBus) && std::ranges::count(bus.Crew(), staff.uid) > 0;
    });
}

bool CorvaSim::NeedsTwoDrivers(const RouteDef& route) const {
    return route.hours >= E().twoDriverHours;
}

bool CorvaSim::NeedsTwoDrivers(const BusState& bus) const {
    const RouteDef* route = D->Route(bus.routeId);
    // A bus without a known route needs no second driver.
    return route && NeedsTwoDrivers(*route);
}

std::vector<StaffState*> CorvaSim::ReserveCrew(StaffRole role) {
    // A seat on any bus takes a person out of the reserve, even if that bus is parked.
    return Rested(S.staff, role, CrewOf(S, [](const BusState&) { return true; }));
}

std::vector<StaffState*> CorvaSim::CrewOptions(Place place) {
    // Wider than the reserve: people on standing buses are offered too, for they may be moved
    // over. The too tired are listed as well, at the end.
    return Rested(S.staff, RoleFor(place), CrewOf(S, &BusState::Moving));
}

StaffState* CorvaSim::AnyReserve(StaffRole role) {
    const std::vector<StaffState*> reserve = ReserveCrew(role);
    // The front is the least tired, so if that one is unfit, so are all the rest.
    return !reserve.empty() && IsFit(reserve.front()) ? reserve.front() : nullptr;
}

StaffState* CorvaSim::FreshReserve(StaffRole role) {
    // Nobody gets fresher within a tick, so buses that are late need not all ask everybody again.
    if (nobodyFresh.contains(role)) return nullptr;
    StaffState* person = AnyReserve(role);
    if (person && person->fatigue < ReliefFresh) return person;
    // Remembered only while tickBuf holds something; at other times the next call searches again.
    if (!tickBuf.empty()) nobodyFresh.insert(role);
    return nullptr;
}

std::string CorvaSim::CrewStatus(const StaffState& staff) const {
    if (staff.role == StaffRole::Admin) return TX::T("Office");
    if (staff.role == StaffRole::Mechanic) return TX::T("Workshop");

    // The order decides what is told: being on the road goes before fatigue, and fatigue before
    // the assignment. A driver at 60 on a parked bus is therefore Resting.
    const BusState* bus = CrewBus(staff).bus;
    if (bus && bus->Moving()) return TX::F("On duty: {0}", BusName(*bus));
    if (staff.fatigue >= ReliefFresh) return TX::T("Resting");
    return bus ? TX::F("Assigned: {0}", BusName(*bus)) : TX::T("Standby");
}

bool CorvaSim::SetCrew(int busUid, Place place, int staffUid) {
    BusState* bus = Bus(busUid);
    StaffState* person = Staff(staffUid);
    // A negative staffUid asks to empty the seat, while an unknown uid of 0 or more is an error
    // and changes nothing.
    if (!bus || (!person && staffUid >= 0)) return false;
    if (bus->status != BusStatus::Parked) return Refuse(TX::T("Bus must be parked in the garage"));
    if (Arriving(*bus)) return Refuse(TX::T("Bus is still on the way to the pool"));

    if (!person) {
        if (StaffState* now = Staff(SeatOf(*bus, place))) ReleaseCrew(*now);
    } else {
        if (DriverBusy(*person)) return Refuse(TX::F("{0} is on another trip", person->name));
        if (place == Place::Driver) {
            // AssignDriver saves and reports the change itself, hence the early return past the
            // same steps below.
            AssignDriver(*bus, *person);
            return true;
        }
        // Moving the driver to another seat here would leave the wheel empty, so somebody else
        // must take the wheel first.
        if (person->uid == bus->driverUid) return false;
        Sit(*this, *bus, place, *person);
        Toast(TX::F("{0} assigned to {1}", person->name, BusName(*bus)));
    }
    Save();
    OnChanged();
    return true;
}

void CorvaSim::AssignDriver(BusState& bus, StaffState& staff, bool silent) {
    Sit(*this, bus, Place::Driver, staff);
    // Silent leaves out the message alone; the change is still saved and reported.
    if (!silent) Toast(TX::F("{0} drives {1}", staff.name, BusName(bus)));
    Save();
    OnChanged();
}

void CorvaSim::ReleaseCrew(StaffState& staff) {
    staff.busUid = -1;
    // Searches all seats instead of following busUid, which knows nothing of second drivers and
    // conductors.
    for (BusState& bus : S.buses) {
        for (const Place place : {Place::Driver, Place::SecondDriver, Place::Conductor}) {
            if (SeatOf(bus, place) == staff.uid) SeatOf(bus, place) = -1;
        }
    }
}

// Before a departure somebody fresh takes over from a driver who cannot go.
bool CorvaSim::AutoRelief(BusState& bus) {
    const StaffState* driver = Staff(bus.driverUid);
    // False means that nobody changed, either because the driver can go or because no fresh one
    // was found. In the second case the tired driver keeps the seat, unlike in Relieve.
    if (IsFit(driver) && !DriverBusy(*driver)) return false;
    StaffState* relief = FreshReserve(StaffRole::Driver);
    if (!relief) return false;

    AssignDriver(bus, *relief, true);
    Log(TX::F("{0} takes over {1} (relief driver)", relief->name, BusName(bus)));
    return true;
}

// The rest of the crew, if the player leaves it to the company.
void CorvaSim::AutoCrew(BusState& bus) {
    if (!S.autoCrew || bus.routeId.empty()) return;
    // On a route that needs no second driver, one who already sits there is left alone.
    if (NeedsTwoDrivers(bus)) {
        if (const StaffState* person = Relieve(*this, bus, Place::SecondDriver)) {
            Log(TX::F("{0} joins {1} as second driver", person->name, BusName(bus)));
        }
    }
    Relieve(*this, bus, Place::Conductor);
}

int CorvaSim::AutoAssignAllCrew() {
    // Switched on for the loop, as AutoCrew does nothing without it, and put back afterwards.
    const bool playersChoice = std::exchange(S.autoCrew, true);
    LastAutoCrew = 0;
    for (BusState& bus : S.buses) {
        if (bus.status != BusStatus::Parked) continue;
        const std::array<int, 3> before = bus.Crew();
        Fill(*this, bus, Place::Driver);
        // Fresh people are tried first, and this may also clear a seat whose owner is unfit. The
        // two fills after it then accept anybody fit for what is still empty, and a second driver
        // only once there is a first.
        AutoCrew(bus);
        if (!bus.routeId.empty()) Fill(*this, bus, Place::Conductor);
        if (NeedsTwoDrivers(bus) && bus.driverUid >= 0) Fill(*this, bus, Place::SecondDriver);

        // A change of people alone counts once.
        const std::array<int, 3> after = bus.Crew();
        // Counts the empty seats that were filled: from three empty to none is 3. A swap with the
        // same number filled counts 1, and a bus that ends with fewer people counts nothing.
        const auto more = std::ranges::count(before, -1) - std::ranges::count(after, -1);
        if (more > 0 || (more == 0 && after != before)) LastAutoCrew += std::max(int(more), 1);
    }
    S.autoCrew = playersChoice;
    Save();
    OnChanged();
    return LastAutoCrew;
}

void CorvaSim::CrewNewBus(BusState& bus) {
    Fill(*this, bus, Place::Driver);
    Fill(*this, bus, Place::Conductor);
    const StaffState* driver = Staff(bus.driverUid);
    const StaffState* conductor = Staff(bus.conductorUid);
    if (!driver && !conductor) return;
    Log(TX::F("Idle crew assigned to {0}: {1}", BusName(bus),
        (driver ? driver->name : "-") + (conductor ? ", " + conductor->name : "")));
}

// After loading: each place has somebody of the right role, and nobody has two places.
void CorvaSim::RepairDriverLinks() {
    for (StaffState& person : S.staff)
        person.busUid = -1;

    std::unordered_set<int> seated;
    auto check = [&](BusState& bus, Place place) {
        int& seat = SeatOf(bus, place);
        StaffState* person = Staff(seat);
        // The role is checked before the uid is noted, so a wrong seat does not use up a person's
        // one place. A conductor in the second driver's seat loses it and can still keep the
        // conductor's.
        const bool right = person && person->role == RoleFor(place) && seated.insert(seat).second;
        if (!right) seat = -1;
        if (right && place == Place::Driver) person->busUid = bus.uid;
    };
    // All wheels are checked before any other seat, so driving a later bus wins over being second
    // driver on an earlier one.
    for (BusState& bus : S.buses)
        check(bus, Place::Driver);
    for (BusState& bus : S.buses) {
        check(bus, Place::SecondDriver);
        check(bus, Place::Conductor);
    }
}

// Drivers and conductors recover unless they are on the road.
void CorvaSim::RestCrew(double minutes) {
    const auto busy = CrewOf(S, &BusState::Moving);
    const float rest = RestPerMinute * float(minutes);
    for (StaffState& person : S.staff) {
        const bool travels = person.role == StaffRole::Driver ||
                             person.role == StaffRole::Conductor;
        // Stops at 0, however long the time that has passed. Admins and mechanics keep the fatigue
        // they have.
        if (travels && !busy(person)) person.fatigue = std::max(0.0f, person.fatigue - rest);
    }
}
