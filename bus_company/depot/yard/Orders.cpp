#include "bus_company/depot/yard/Braking.h"
#include "bus_company/depot/yard/Gates.h"
#include "bus_company/depot/yard/Ways.h"
#include "bus_company/depot/yard/YardTraffic.h"

namespace {

using Yard = DepotYard;

constexpr float PlatformDwell = 7;  // seconds at least
constexpr float UnloadZ = -31;      // before the terminal
constexpr float UnloadSeconds = 6, FuelSeconds = 7;
constexpr float QueueGate = 6;  // so soon after they appear on the road
constexpr int WorkshopFromLevel = 3;

// Sent off, but still waiting for its turn.
bool HasNotMoved(const Mover& bus) {
    return bus.AtStart() && bus.claim.held.empty();
}

bool OnRoad(const Mover& bus) {
    return bus.shown && bus.Driving() && std::abs(bus.place.z - Yard::RoadZ) < 3;
}

}  // namespace

void YardTraffic::Spawn(const BusState& bus, bool driveIn) {
    if (!sim.PoolOf(bus).empty() || movers.contains(bus.uid)) return;

    Mover& m = movers[bus.uid];
    m.bus = sim.S.buses.Hold(bus);
    const Body body = bodyOf(bus);
    m.length = body.length;
    m.wheelbase = body.Wheelbase();
    if (m.Away()) {
        m.shown = false;
    } else if (driveIn) {
        DriveIn(m);
    } else {
        if (m.InRepair() && sim.S.garageLevel >= WorkshopFromLevel)
            m.workshopBay = FreeWorkshopBay(m);
        Park(m);
    }
}

void YardTraffic::Sync(const BusState& bus) {
    Mover* m = Find(bus);
    if (!m) return;
    if (m->Away() && m->shown && !m->Driving()) Depart(*m);
    if (bus.status == BusStatus::Parked && m->platform >= 0 && !m->atPlatform && HasNotMoved(*m)) {
        m->platform = -1;
        Park(*m);
    }
    if (m->atPlatform && !m->Driving()) {
        if (bus.status != BusStatus::Boarding && !m->Away()) FromPlatform(*m);
    } else if (bus.status == BusStatus::Parked && m->workshopBay >= 0 && !m->Driving()) {
        FromWorkshop(*m);
    }
}

void YardTraffic::Board(const BusState& bus) {
    Mover* m = Find(bus);
    if (!m || m->Driving() || m->platform >= 0) return;
    if (m->workshopBay >= 0) {
        FromWorkshop(*m);
    } else if (!Yard::IsPeronSlot(bus.slot)) {
        ToPlatform(*m);
    }
}

void YardTraffic::Arrive(const BusState& bus) {
    Mover* m = Find(bus);
    if (!m) return Spawn(bus, true);
    // On a fast clock a trip can be over before its bus has set off.
    if (HasNotMoved(*m) && !m->atPlatform && m->leftWorkshopBay < 0) {
        m->platform = -1;
        Park(*m);
    } else if (!m->shown || !m->Driving()) {
        if (!m->shown || !Yard::InYard(m->place)) DriveIn(*m);
        if (m->atPlatform) FromPlatform(*m);
    } else if (m->Leaving()) {
        m->arriveNext = true;
    }
}

void YardTraffic::StartService(Mover& bus) {
    if (bus.workshopBay < 0 && !bus.Driving() && bus.shown) ToWorkshop(bus);
}

void YardTraffic::Park(Mover& bus) {
    bus.Stop();
    bus.shown = true;
    bus.arrival = {};
    bus.claim = {};
    bus.block = {};
    bus.leftWorkshopBay = -1;
    bus.retreats = 0;
    if (bus.workshopBay >= 0) {
        bus.StandAt(Yard::BayPos(bus.workshopBay, bus.length), {0, 0, -1});
    } else if (bus.platform >= 0) {
        bus.StandAt(Yard::PhysSlotPos(bus.platform), {0, 0, 1});
        if (!bus.atPlatform) bus.atPlatformSince = time;
        bus.atPlatform = true;
    } else {
        bus.StandAt(Yard::SlotPos(bus.bus->slot), Yard::SlotFwd(bus.bus->slot));
    }
}

void YardTraffic::DriveIn(Mover& bus) {
    bus.Stop();
    bus.shown = true;
    bus.workshopBay = bus.leftWorkshopBay = bus.platform = -1;
    bus.atPlatform = bus.platformDone = false;
    bus.platformDwell = bus.stood = bus.busy = 0;

    float3 place = Yard::SlotPos(bus.bus->slot), facing = Yard::SlotFwd(bus.bus->slot);
    if (bus.InRepair() && sim.S.garageLevel >= WorkshopFromLevel)
        bus.workshopBay = FreeWorkshopBay(bus);
    if (bus.workshopBay >= 0) {
        place = Yard::BayPos(bus.workshopBay, bus.length);
        facing = {0, 0, -1};
    }
    Mover::Arrival& in = bus.arrival = {.begun = sim.S.minute, .lane = LaneFor(movers, bus)};
    bus.legs = WayFromRoad(bus, place, facing);

    Leg& way = bus.legs[0];
    in.queueGate = QueueGate;
    in.yardGate = OnEntryLane(way, UnloadZ);
    if (bus.bus->paxBack > 0) {
        in.unload = in.yardGate;
        in.unloadSeconds = crowded ? UnloadSeconds / 2 : UnloadSeconds;
    }
    if (!crowded) {
        const float laneZ = in.lane == 2 ? Yard::Lane2Z : Yard::LoopZ;
        in.fuel = way.PathSX(laneZ, Yard::FuelX - bus.wheelbase / 2);
        in.fuelSeconds = FuelSeconds;
    }
    if (in.lane == 2) in.merge = way.PathSX(Yard::Lane2Z, Yard::MergeX0 + 6);

    bus.place = {WayInFromX - RoomBehindQueue(bus), Yard::Ground, Yard::RoadZ};
    bus.ahead = {1, 0, 0};
    bus.See();
    way.s = bus.place.x - WayInFromX;
    bus.speed = SpeedOnRoad(bus);
}

// How far back from its first point a way in must begin, so that the bus appears behind all others.
float YardTraffic::RoomBehindQueue(const Mover& bus) const {
    constexpr float Gap = 4;
    float back = 0;
    for (const auto& [uid, other] : movers) {
        const float room = (other.length + bus.length) / 2 + Gap;
        if (&other != &bus && OnRoad(other) && other.place.x < WayInFromX + room)
            back = std::max(back, WayInFromX - other.place.x + room);
    }
    const auto carInTheWay = [&] {
        for (float along = -bus.length / 2; along <= bus.length / 2; along += 1.5f) {
            if (carAt({WayInFromX - back + along, Yard::Ground, Yard::RoadZ}, 0.3f, 1)) return true;
        }
        return false;
    };
    for (int tries = 0; carAt && tries < 40 && carInTheWay(); ++tries)
        back += 3;
    return back;
}

float YardTraffic::SpeedOnRoad(const Mover& bus) const {
    float room = 999;
    for (const auto& [uid, other] : movers) {
        if (&other != &bus && OnRoad(other) && other.place.x > bus.place.x) {
            room = std::min(room, other.place.x - bus.place.x - (other.length + bus.length) / 2);
        }
    }
    for (float ahead = 0; carAt && ahead <= std::min(room, 30.0f); ahead += 1.5f) {
        const float3 point = bus.place + bus.ahead * (bus.length / 2 + ahead);
        if (carAt(point, 0.3f, 0)) room = ahead;
    }
    return std::min(8.0f, StopWithin(room - 3));
}

void YardTraffic::Depart(Mover& bus) {
    bus.arrival = {};
    if (!crowded && bus.workshopBay < 0 && bus.platform < 0 && !bus.platformDone &&
        !Yard::IsPeronSlot(bus.bus->slot) && ToPlatform(bus)) {
        return;  // it leaves from there
    }
    if (bus.workshopBay >= 0) {
        bus.leftWorkshopBay = std::exchange(bus.workshopBay, -1);
    } else if (bus.platform >= 0) {
        bus.platformDone = true;
        bus.platformDwell = std::max(0.0f, PlatformDwell - float(time - bus.atPlatformSince));
    }
    bus.Stop();
    bus.legs = WayOut(bus, GateFor(movers, bus));
}

bool YardTraffic::ToPlatform(Mover& bus) {
    const int platform = FreePlatform(bus);
    if (!bus.shown || bus.workshopBay >= 0 || platform < 0) return false;
    bus.Stop();
    bus.platform = platform;
    bus.atPlatform = bus.platformDone = false;
    bus.platformDwell = 0;
    bus.legs = WayToPlatform(bus, platform);
    return true;
}

// Its trip was called off, or it must go to the workshop. In view it drives round to its slot.
void YardTraffic::FromPlatform(Mover& bus) {
    const float3 above{0, 1.7f, 0};
    const float side = 1.4f * bus.length;
    const bool seen = inView(bus.place + above, {side, 4.5f, side}) ||
                      inView(Yard::SlotPos(bus.bus->slot) + above, {4, 3.6f, 14});
    if (seen) {
        Depart(bus);
        bus.platformDwell = 0;
        bus.arriveNext = true;
        return;
    }
    bus.atPlatform = bus.platformDone = false;
    bus.platform = -1;
    Park(bus);
    if (bus.InRepair()) StartService(bus);
}

bool YardTraffic::ToWorkshop(Mover& bus) {
    const int bay = sim.S.garageLevel >= WorkshopFromLevel ? FreeWorkshopBay(bus) : -1;
    if (bay < 0) return false;
    if (bus.place.x > Yard::EntryLaneX) {
        // From the main rows the aisle leads only out. It comes round to the workshop as others do.
        bus.platformDone = true;
        Depart(bus);
        bus.arriveNext = true;
        return true;
    }
    bus.Stop();
    bus.workshopBay = bay;
    bus.legs = WayToWorkshop(bus, bay);
    return true;
}

// Out and back in again, for the ways lead only one way round.
void YardTraffic::FromWorkshop(Mover& bus) {
    Depart(bus);
    bus.arriveNext = true;
}

int YardTraffic::FreeWorkshopBay(const Mover& bus) const {
    // Every other one first: a long bus pulls out past its neighbour's nose with nothing to spare.
    for (const int bay : {0, 2, 4, 6, 8, 1, 3, 5, 7, 9}) {
        const bool taken = std::ranges::any_of(movers, [&](const auto& each) {
            const Mover& other = each.second;
            return &other != &bus && (other.workshopBay == bay || other.leftWorkshopBay == bay);
        });
        if (!taken) return bay;
    }
    return -1;
}

int YardTraffic::FreePlatform(const Mover& bus) const {
    const float x = Yard::SlotPos(bus.bus->slot).x;
    // The far end first: whoever waits to back in then stands in nobody's way out.
    for (int platform = Yard::PeronBays - 1; platform >= 0; --platform) {
        // Those in the main rows only get to platforms further on.
        if (x > Yard::EntryLaneX && Yard::PhysSlotPos(platform).x + 11 < x + 9) continue;
        const bool taken = std::ranges::any_of(movers, [&](const auto& each) {
            const Mover& other = each.second;
            return &other != &bus &&
                   (other.platform == platform || Yard::Phys(other.bus->slot) == platform);
        });
        if (!taken) return platform;
    }
    return -1;
}

// At the end of its way.
void YardTraffic::Next(Mover& bus, const Leg& done) {
    if (done.exit != Leg::Exit::None) {
        // On a fast clock it may be due for its next trip already: then it stays on the road.
        const bool wanted = !bus.Away() && bus.bus->status != BusStatus::Boarding;
        if (std::exchange(bus.arriveNext, false) && wanted) return DriveIn(bus);
        return Hide(bus);
    }
    Park(bus);
    const BusStatus status = bus.bus->status;
    if (bus.atPlatform && status != BusStatus::Boarding && !bus.Away()) {
        FromPlatform(bus);
    } else if (bus.workshopBay >= 0 &&
               (status == BusStatus::Parked || status == BusStatus::Boarding)) {
        FromWorkshop(bus);
    } else if (status == BusStatus::Boarding) {
        Board(*bus.bus);
    } else if (bus.Away()) {
        Depart(bus);
    } else if (bus.InRepair()) {
        StartService(bus);
    }
}
