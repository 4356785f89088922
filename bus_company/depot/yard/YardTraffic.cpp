#include "bus_company/depot/yard/YardTraffic.h"

#include "bus_company/depot/yard/Braking.h"
#include "bus_company/depot/yard/Claims.h"
#include "bus_company/depot/yard/Gates.h"
#include "bus_company/depot/yard/Retreat.h"
#include "bus_company/depot/yard/Zebra.h"

namespace {

using Yard = DepotYard;

constexpr float WashPace = 1.4f;    // m/s
constexpr float PaceInYard = 0.5f;  // of the clock's speed: nobody races between the rows
constexpr float PaceRamp = 12;      // metres from the yard to full speed
constexpr float BrakeStep = 3.5f, ThrottleStep = 1.6f;  // m/s2

constexpr int CrowdedFrom = 8, CrowdedUntil = 5;
constexpr int RushFrom = 4;
constexpr float RushPerBus = 0.125f, RushMost = 4;

constexpr double LongestServiceWait = 1440, LongestJump = 120;   // game minutes
constexpr double LongestArrival = 120, LongestFastArrival = 30;  // game minutes

// How far outside, to the road or to the back road.
float Outside(float3 place) {
    return std::max({0.0f, Yard::YardFrontZ - place.z, place.z - (Yard::BackWallZ + 0.5f)});
}

}  // namespace

YardTraffic::~YardTraffic() {
    if (news.empty()) return;
    const CorvaPorts none;
    CorvaSim::Ports.InPool = none.InPool;
    CorvaSim::Ports.Arriving = none.Arriving;
}

void YardTraffic::Open() {
    const auto find = [this](auto does) {
        return [this, does](const BusState& bus) {
            if (Mover* m = Find(bus)) does(*m);
        };
    };
    news = {
        sim.OnBusAdded.Listen([this](const BusState& bus) { Spawn(bus, true); }),
        sim.OnBusRemoved.Listen([this](const BusState& bus) {
            for (auto& [uid, other] : movers) {
                if (other.block.by == Find(bus)) other.block.by = nullptr;
            }
            if (const Mover* m = Find(bus); m && m->boarding) people.boardEnd(bus.uid);
            movers.erase(bus.uid);
        }),
        sim.OnBusDeparted.Listen([this](const BusState& bus) { Board(bus); }),
        sim.OnBusArrived.Listen([this](const BusState& bus) { Arrive(bus); }),
        sim.OnBusService.Listen(find([this](Mover& m) { StartService(m); })),
        sim.OnBusChanged.Listen([this](const BusState& bus) { Sync(bus); }),
    };
    for (const BusState& bus : sim.S.buses) {
        Spawn(bus, false);
        Sync(bus);
    }
    CorvaSim::Ports.InPool = [this](int uid) { return InPool(uid); };
    CorvaSim::Ports.Arriving = [this](int uid) { return Arriving(uid); };
}

Mover* YardTraffic::Find(const BusState& bus) {
    const auto found = movers.find(bus.uid);
    return found == movers.end() ? nullptr : &found->second;
}

void YardTraffic::Hide(Mover& bus) {
    bus.Stop();
    bus.shown = false;
    bus.workshopBay = bus.leftWorkshopBay = bus.platform = -1;
    bus.atPlatform = bus.arriveNext = false;
}

bool YardTraffic::InPool(int busUid) const {
    const auto found = movers.find(busUid);
    if (found == movers.end()) return false;
    const Mover& bus = found->second;
    return bus.shown && bus.Away() && Yard::InYard(bus.place);
}

bool YardTraffic::Arriving(int busUid) const {
    const auto found = movers.find(busUid);
    if (found == movers.end()) return false;
    const Mover& bus = found->second;
    // On a fast clock the books would otherwise wait half a day for a bus that queues on the road.
    const double longest = sim.S.speed > 1 ? LongestFastArrival : LongestArrival;
    const bool late = sim.S.minute - bus.arrival.begun > longest;
    return bus.shown && bus.Driving() && !bus.Away() && !bus.Leaving() && !late &&
           !Yard::InYard(bus.place);
}

// A slow machine shows few pictures. In one go the buses would see each other too late there, and
// soon all of them would wait for each other.
void YardTraffic::Frame(float dt) {
    constexpr float LongestPass = 0.05f;
    const int passes = std::max(1, int(std::ceil(dt / LongestPass)));
    for (auto& [uid, bus] : movers)
        bus.rolled = 0;
    for (int i = 0; i < passes; ++i)
        Pass(dt / float(passes));
}

void YardTraffic::Pass(float dt) {
    time += dt;
    clock = sim.S.speed < 2 ? 1 : float(std::min(sim.S.speed, 4));
    KeepServiceWaiting();
    CountCrowd();
    if ((toNextLook -= dt) <= 0) {
        toNextLook = 1;
        FreeBays();
    }
    for (auto& [uid, bus] : movers)
        bus.See();
    for (auto& [uid, bus] : movers)
        LetPeopleOn(bus, dt);
    DealClaims(movers, dt);
    for (auto& [uid, bus] : movers)
        Move(bus, dt);
}

void YardTraffic::CountCrowd() {
    int inDepot = 0;
    onRoad = 0;
    for (const auto& [uid, bus] : movers) {
        if (!bus.shown || !bus.Driving()) continue;
        inDepot += bus.place.z > -50;
        onRoad += !bus.Leaving() && !Yard::InYard(bus.place);
    }
    crowded = inDepot >= CrowdedFrom || (crowded && inDepot > CrowdedUntil);

    const float queue = Clamp01(float(onRoad - RushFrom) * RushPerBus);
    rush = std::min(clock, 1 + (RushMost - 1) * queue);
}

// A stay in the workshop lasts its hours from when the bus is there. The company itself waits for
// those that are not in the yard yet.
void YardTraffic::KeepServiceWaiting() {
    const double passed = sim.S.minute - std::exchange(lastMinute, sim.S.minute);
    if (passed <= 0 || passed > LongestJump) return;
    for (auto& [uid, bus] : movers) {
        if (!bus.InRepair()) {
            serviceWaited.erase(uid);
        } else if (sim.S.garageLevel > 2 && bus.shown && !Arriving(uid) &&
                   (bus.workshopBay < 0 || bus.Driving())) {
            double& waited = serviceWaited[uid];
            const double more = std::min(passed, LongestServiceWait - waited);
            bus.bus->serviceUntil += more;
            waited += more;
        }
    }
}

void YardTraffic::FreeBays() {
    for (auto& [uid, bus] : movers) {
        if (bus.place.z < 17.5f) bus.leftWorkshopBay = -1;
        if (bus.platformDone && (!bus.shown || bus.place.z > 12.5f)) {
            bus.platform = -1;
            bus.atPlatform = false;
        }
    }
    for (auto& [uid, bus] : movers) {
        if (bus.InRepair() && bus.workshopBay < 0 && bus.shown && !bus.Driving() &&
            !ToWorkshop(bus)) {
            return;
        }
    }
}

// Outside the yard the full speed of the clock holds, and nobody is ever faster than that.
float YardTraffic::Step(const Mover& bus, float dt) const {
    const float inYard = std::max(1.0f, crowded ? clock : PaceInYard * clock);
    const float pace = rush * Blend(inYard, clock, Outside(bus.place) / PaceRamp);
    return dt * std::min(pace, clock);
}

void YardTraffic::Move(Mover& bus, float dt) {
    if (MustSnap(bus) && RoomToSnap(bus)) return Snap(bus);
    // Who waits in its place for its turn is not lost.
    const bool onItsWay = !bus.InItsPlace();
    bus.busy = onItsWay ? bus.busy + dt : 0;
    bus.stood = onItsWay && bus.speed < 0.05f ? bus.stood + dt : 0;
    if (!bus.Driving()) return;

    RetreatIfStuck(movers, bus);
    const float step = Step(bus, dt);
    const float target = TargetSpeed(bus, step, dt);
    bus.speed = MoveTowards(
        bus.speed, target, step * (target < bus.speed ? BrakeStep : ThrottleStep));
    bus.DriveOn(step);

    if (bus.legs[0].s < bus.legs[0].Length()) return;
    const Leg done = std::move(bus.legs[0]);
    bus.legs.erase(bus.legs.begin());
    bus.trail.clear();
    if (!bus.Driving()) {
        Next(bus, done);
    } else if (bus.legs[0].reverse) {
        bus.speed = 0;
    }
}

float YardTraffic::TargetSpeed(Mover& bus, float step, float dt) {
    if (bus.retreatTo >= 0) return LimitWhileRetreating(movers, bus);
    const Leg& leg = bus.legs[0];
    if (bus.AtStartOfWayOut()) {
        bus.platformDwell -= dt;
        if (bus.waitsForPassengers || people.doorBusy(bus)) return 0;
    }
    const float bend = Clamp01(leg.Turn(leg.s, 9) / 70);
    float speed = Blend(leg.vmax, leg.reverse ? 1.2f : 3.2f, bend);
    if (inWash(bus)) speed = std::min(speed, crowded ? 2 * WashPace : WashPace);
    if (leg.exit == Leg::Exit::None) {
        const float left = std::max(0.0f, leg.Length() - leg.s);
        speed = std::min(speed, std::max(0.6f, std::sqrt(left * 3.2f)));
    } else if (leg.s < (leg.exit == Leg::Exit::Front ? 5 : 8) && !roadClear(leg.exit)) {
        speed = 0;
    }

    Mover::Claim& claim = bus.claim;
    const bool ghost = bus.block.ghost > 0;
    if (ghost) {
        bus.block.ghost -= step;
        if (bus.block.ghost <= 0 && StandsInClaim(movers, bus)) bus.block.ghost = step;
    } else if (NeedsClaim(leg) && claim.held.empty()) {
        claim.waited += step;
        return 0;
    }
    if (claim.letsPass) return 0;
    return std::min({speed, LimitAtZebra(movers, bus, people, dt),
        LimitOnWayIn(movers, bus, people, step, dt), LimitByOthers(movers, bus, carAt, step)});
}
