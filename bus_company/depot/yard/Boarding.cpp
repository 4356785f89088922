#include "bus_company/depot/yard/YardTraffic.h"

namespace {

constexpr float LongestHold = 12, LongestHoldInCrowd = 3;  // seconds
constexpr float LongestHoldForRunner = 30;

// Also when its trip has begun but it has not set off.
bool WaitsAtPlatform(const Mover& bus) {
    const bool onDuty = bus.Away() || bus.bus->status == BusStatus::Boarding;
    return bus.platform >= 0 && bus.atPlatform && bus.shown && onDuty &&
           (!bus.Driving() || (bus.AtStartOfWayOut() && !bus.arriveNext));
}

bool TakesOnPassengers(const Mover& bus) {
    const bool inPlace = bus.bus->status == BusStatus::Boarding && !bus.Driving() &&
                         bus.workshopBay < 0 && bus.shown;
    return inPlace || WaitsAtPlatform(bus);
}

bool HasSetOff(const Mover& bus) {
    return !bus.shown || !bus.Driving() || bus.legs[0].reverse || bus.legs[0].s >= 0.5f;
}

}  // namespace

void YardTraffic::LetPeopleOn(Mover& bus, float dt) {
    const int uid = bus.bus->uid;
    if (TakesOnPassengers(bus)) {
        if (!std::exchange(bus.boarding, true)) {
            bus.heldForPassengers = 0;
            people.board(bus);
        }
    } else if (bus.boarding && HasSetOff(bus)) {
        bus.boarding = false;
        people.boardEnd(uid);
    }

    const bool leaves = bus.AtStartOfWayOut();
    const bool held = leaves && bus.boarding && MayHold(bus) && people.stillBoarding(uid);
    if (held) bus.heldForPassengers += dt;
    bus.waitsForPassengers = held || (leaves && bus.platformDwell > 0);

    // Whoever comes running still gets on while the way out is not free.
    const bool stands = !leaves || bus.waitsForPassengers ||
                        (bus.doorOpen && bus.claim.held.empty() && people.stillBoarding(uid));
    const bool open = bus.arrival.unloading ? bus.arrival.unloadSeconds > 0
                                            : bus.boarding && stands;
    if (std::exchange(bus.doorOpen, open) != open) people.setDoor(bus, open);
}

bool YardTraffic::MayHold(const Mover& bus) const {
    if (crowded) return bus.heldForPassengers < LongestHoldInCrowd;
    return bus.heldForPassengers < LongestHold ||
           (bus.heldForPassengers < LongestHoldForRunner && people.runnerComing(bus.bus->uid));
}
