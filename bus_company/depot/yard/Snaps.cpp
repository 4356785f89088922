#include "bus_company/depot/yard/Claims.h"
#include "bus_company/depot/yard/YardTraffic.h"

// The company's clock does not wait for buses that are held up. Those that fall too far behind are
// put where they should be by now, if nobody is looking.

namespace {

using Yard = DepotYard;

constexpr float LatestDeparture = 240, LatestArrival = 300;  // seconds, at the clock's speed
constexpr float BlockedTooLong = 40, StoodTooLong = 90, BusyTooLong = 300;
constexpr int LongQueue = 8;

}  // namespace

bool YardTraffic::MustSnap(const Mover& bus) const {
    const double second = sim.D->minutesPerRealSecond * sim.ClockRate();  // in game minutes
    if (bus.Away() && bus.shown && sim.S.minute - bus.bus->tripStart > LatestDeparture * second &&
        MaySnap(bus, false)) {
        return true;
    }
    if (!bus.Driving()) return false;

    const Leg& leg = bus.legs[0];
    if (bus.stood > BlockedTooLong && bus.block.by && (leg.s > 0.5f || !bus.claim.held.empty()))
        return true;
    if ((bus.stood > StoodTooLong || bus.busy > BusyTooLong) && MaySnap(bus, true)) return true;
    if (bus.Leaving() || !MaySnap(bus, false)) return false;
    return (bus.arrival.begun >= 0 && sim.S.minute - bus.arrival.begun > LatestArrival * second) ||
           (onRoad > LongQueue && leg.s < 0 && !bus.Away());
}

bool YardTraffic::MaySnap(const Mover& bus, bool deadlock) const {
    const float3 above{0, 1.7f, 0};
    const float side = 1.4f * bus.length;
    const bool seen = inView(bus.place + above, {side, 4.5f, side});
    if (!seen && (bus.Leaving() || bus.Away())) return true;
    if (!seen && !inView(Yard::SlotPos(bus.bus->slot) + above, {4, 3.6f, 14})) return true;
    return deadlock && bus.stood > 3 * StoodTooLong;
}

// Nobody drives through the place in which it would appear.
bool YardTraffic::RoomToSnap(const Mover& bus) const {
    if (bus.Leaving() || bus.Away()) return true;
    const float3 place = Yard::SlotPos(bus.bus->slot), facing = Yard::SlotFwd(bus.bus->slot);
    std::vector<float3> ground;
    for (float along = -bus.length / 2; along <= bus.length / 2 + 1; along++)
        ground.push_back(place + facing * along);
    return BodiesLeaveFree(movers, bus, ground);
}

void YardTraffic::Snap(Mover& bus) {
    ++snaps;
    const bool leaving = bus.Leaving();
    bus.Stop();
    bus.arrival = {};
    bus.claim = {};
    bus.block = {};
    bus.stood = bus.busy = 0;

    if (std::exchange(bus.arriveNext, false) && !bus.Away()) return DriveIn(bus);
    if (leaving || bus.Away()) return Hide(bus);
    if (bus.bus->status != BusStatus::Boarding) {
        bus.platform = -1;
        bus.atPlatform = false;
    }
    Park(bus);
    if (bus.InRepair()) StartService(bus);
    if (bus.bus->status == BusStatus::Boarding) Board(*bus.bus);
}
