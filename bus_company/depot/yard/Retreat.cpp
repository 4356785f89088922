#include "bus_company/depot/yard/Retreat.h"

#include "bus_company/depot/yard/Braking.h"
#include "bus_company/depot/yard/Claims.h"

#include <algorithm>

namespace {

constexpr int MostRetreats = 3;      // until it has parked
constexpr float StepBack = 6;        // metres
constexpr float FaceOff = 6;         // seconds
constexpr float InTheWay = 10;       // seconds
constexpr float JustPulledOut = 14;  // metres past the ground that it claimed for that
constexpr float Stuck = 8, RingStuck = 10, LongStuck = 15;  // seconds
constexpr size_t LargestRing = 8;

bool BlockedByBody(const Mover& bus) {
    return bus.block.by && !bus.block.byClaim;
}

bool CanReturn(const Mover& bus) {
    return bus.Driving() && !bus.Backwards() && bus.retreats < MostRetreats &&
           bus.legs[0].claimLength > 0 && bus.legs[0].s <= bus.legs[0].claimLength + JustPulledOut;
}

// What it sweeps on its way back, from its tail on.
std::vector<float3> GroundBehind(const Mover& bus, float to) {
    std::vector<float3> ground;
    for (const Mover::Pose& pose : bus.trail) {
        if (pose.s >= to) ground.push_back(pose.place - pose.ahead * (bus.length / 2));
    }
    return ground;
}

void Retreat(const Movers& movers, Mover& bus, float to) {
    if (bus.trail.empty()) return;
    to = std::max(to, bus.trail.front().s);
    std::vector<float3> ground = GroundBehind(bus, to);
    if (!BodiesLeaveFree(movers, bus, ground)) return;
    bus.retreatTo = to;
    bus.retreats++;
    bus.speed = bus.stood = 0;
    bus.block = {};
    bus.claim = {.held = std::move(ground)};
}

// Who waits for whom may lead round in a ring. Of those in it that can return, the one with the
// highest number does.
bool LeadsOutOfRing(const Mover& bus) {
    std::vector<const Mover*> ring;
    const Mover* next = &bus;
    while (next && next->stood >= Stuck && ring.size() < LargestRing) {
        // Who waits for a claim or at the junction may still get it.
        if (next->block.byClaim && bus.stood < LongStuck) return false;
        if (std::ranges::find(ring, next) != ring.end()) break;
        ring.push_back(next);
        next = next->block.by;
    }
    const bool closed = std::ranges::find(ring, next) != ring.end();
    const bool longQueue = next && next->stood > Stuck && ring.size() > 1 && bus.stood > LongStuck;
    if (!closed && !longQueue) return false;
    const Mover* leader = nullptr;
    for (const Mover* each : ring) {
        if (CanReturn(*each) && (!leader || each->bus->uid > leader->bus->uid)) leader = each;
    }
    return leader == &bus;
}

}  // namespace

void RetreatIfStuck(Movers& movers, Mover& bus) {
    if (!bus.Driving() || bus.Backwards() || bus.retreats >= MostRetreats || !BlockedByBody(bus))
        return;
    const Mover& other = *bus.block.by;
    const Leg& leg = bus.legs[0];
    const bool otherBacks = other.Driving() && other.legs[0].reverse;
    if (otherBacks && other.block.by == &bus && bus.claim.held.empty() &&
        std::min(bus.block.seconds, other.block.seconds) > FaceOff) {
        return Retreat(movers, bus, leg.s - StepBack);
    }
    if (!CanReturn(bus)) return;
    const bool inItsWay = otherBacks && bus.block.seconds >= InTheWay && other.claim.held.empty() &&
                          StandsIn(bus, other.claim.wanted);
    const bool leads = !inItsWay && bus.stood > RingStuck && LeadsOutOfRing(bus);
    // Right back at a platform it would let people on once more.
    const float to = bus.platform >= 0 ? std::max(leg.s - StepBack, 1.0f) : 0;
    if (inItsWay || leads) Retreat(movers, bus, to);
}

float LimitWhileRetreating(const Movers& movers, const Mover& bus) {
    constexpr float Speed = 1.6f, Room = 2.5f;
    const std::vector<float3> ground = GroundBehind(
        bus, std::max(bus.retreatTo, bus.legs[0].s - Room));
    return BodiesLeaveFree(movers, bus, ground) ? Speed : 0;
}
