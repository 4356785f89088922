#include "bus_company/depot/yard/Gates.h"

#include "bus_company/depot/yard/Braking.h"

#include <algorithm>
#include <utility>

namespace {

using Yard = DepotYard;

constexpr int MostInEntryLane = 3, MostInside = 6;
constexpr float LooksAhead = 45;
constexpr float FairWait = 8;  // then a bus goes in although others pull out
constexpr float MergeLooksAhead = 16, MergeRoom = 14, MergeSeconds = 4;
constexpr float SettingOff = 4;  // m/s

template <class Test> int Count(const Movers& movers, const Mover& but, Test test) {
    return int(std::ranges::count_if(movers, [&](const auto& each) {
        return &each.second != &but && each.second.shown && test(each.second);
    }));
}

template <class Test> bool Any(const Movers& movers, const Mover& but, Test test) {
    return std::ranges::any_of(movers, [&](const auto& each) {
        return &each.second != &but && each.second.shown && test(each.second);
    });
}

bool Stands(const Mover& bus, float stop) {
    return stop - bus.legs[0].s < 0.8f && bus.speed < 0.25f;
}

float PassQueueGate(const Movers& movers, Mover& bus) {
    Mover::Arrival& in = bus.arrival;
    const float s = bus.legs[0].s;
    if (in.queueGate < 0 || in.passedQueue || s <= in.queueGate - LooksAhead) return NoLimit;

    const bool laneFull = Count(movers, bus, [](const Mover& other) {
        return other.Arriving() && other.arrival.passedQueue && !other.arrival.passedGate;
    }) >= MostInEntryLane;
    const bool behindOther = Any(movers, bus, [s](const Mover& other) {
        return other.Arriving() && !other.arrival.passedQueue && other.legs[0].s > s;
    });
    if (laneFull || behindOther) return StopWithin(in.queueGate - s);
    in.passedQueue = true;
    return NoLimit;
}

float LetPassengersOut(Mover& bus, const YardPeople& people, float step) {
    Mover::Arrival& in = bus.arrival;
    const float left = in.unload - bus.legs[0].s;
    if (in.unload < 0) return NoLimit;
    if (Stands(bus, in.unload)) {
        if (!std::exchange(in.unloading, true)) {
            in.unloadSeconds += people.doorSeconds;
            people.unload(bus, in.unloadSeconds);
        }
        in.unloadSeconds -= step;
    }
    const bool done = in.unloadSeconds <= 0 && !people.doorBusy(bus);
    if (left < -1.5f || done) {
        in.unload = -1;
        in.unloading = false;
    }
    return in.unload < 0 ? NoLimit : StopWithin(left);
}

float TakeFuel(Mover& bus, float step) {
    Mover::Arrival& in = bus.arrival;
    const float left = in.fuel - bus.legs[0].s;
    if (in.fuel < 0) return NoLimit;
    if (Stands(bus, in.fuel)) in.fuelSeconds -= step;
    if (left < -1.5f || in.fuelSeconds <= 0) in.fuel = -1;
    return in.fuel < 0 ? NoLimit : StopWithin(left);
}

float Merge(const Movers& movers, Mover& bus) {
    Mover::Arrival& in = bus.arrival;
    const float left = in.merge - bus.legs[0].s;
    if (in.merge < 0) return NoLimit;
    if (left < -1) in.merge = -1;
    if (in.merge < 0 || left >= MergeLooksAhead) return NoLimit;

    const bool taken = Any(movers, bus, [](const Mover& other) {
        // Who has taken his fuel sets off at any moment.
        const bool fuels = other.arrival.fuel >= 0 && other.arrival.fuelSeconds > MergeSeconds;
        const float speed = fuels ? other.speed : std::max(other.speed, SettingOff);
        return other.Driving() && std::abs(other.place.z - Yard::LoopZ) < 2.5f &&
               other.place.x > Yard::MergeX1 - MergeRoom &&
               other.place.x < Yard::MergeX0 + MergeRoom + speed * MergeSeconds;
    });
    return taken ? StopWithin(left) : NoLimit;
}

// Who has begun to merge is ahead, although he is not quite in the lane yet.
float LetMerge(const Movers& movers, const Mover& bus) {
    float limit = NoLimit;
    if (bus.arrival.lane == 2 || std::abs(bus.place.z - Yard::LoopZ) > 1) return limit;
    for (const auto& [uid, other] : movers) {
        const bool merges = other.shown && other.Arriving() && other.arrival.lane == 2 &&
                            other.arrival.merge < 0 && other.place.z < Yard::LoopZ - 0.3f &&
                            other.place.x > Yard::MergeX1 - 6 && other.place.x < Yard::MergeX0 + 6;
        const float ahead = bus.place.x - other.place.x;
        if (merges && ahead > 0 && ahead < 60)
            limit = std::min(limit, StopWithin(ahead - (bus.length + other.length) / 2 - 2));
    }
    return limit;
}

// Who comes down the entry lane on his way round to the workshop meets those who come up.
float GiveWayOnEntryLane(const Movers& movers, const Mover& bus) {
    const Leg& leg = bus.legs[0];
    if (leg.givesWayAt < 0 || leg.s > leg.givesWayAt + 1) return NoLimit;
    const bool somebodyComes = Any(movers, bus, [](const Mover& other) {
        return other.Arriving() && other.arrival.passedGate &&
               std::abs(other.place.x - Yard::EntryLaneX) < 6 && other.place.z < Yard::LoopZ + 3;
    });
    return somebodyComes ? StopWithin(leg.givesWayAt - leg.s) : NoLimit;
}

// In the west of the yard, where those who come in would meet it.
bool SomebodyPullsOut(const Movers& movers, const Mover& bus) {
    return Any(movers, bus, [](const Mover& other) {
        return other.Leaving() && other.place.x <= Yard::EntryLaneX &&
               other.legs[0].InClaimedStart() &&
               !(other.claim.held.empty() && other.claim.wanted.empty());
    });
}

float PassYardGate(const Movers& movers, Mover& bus, float dt) {
    Mover::Arrival& in = bus.arrival;
    const float s = bus.legs[0].s;
    if (in.yardGate < 0 || in.passedGate || s <= in.yardGate - LooksAhead) return NoLimit;

    const int inside = Count(movers, bus, [&](const Mover& other) {
        return other.arrival.passedGate && other.Driving() && !other.Leaving() &&
               (Yard::InYard(other.place) || other.place.x > bus.place.x + 1);
    });
    const bool pullsOut = SomebodyPullsOut(movers, bus);
    if ((inside >= MostInside || pullsOut) && in.yardGate - s < 3) in.waitedAtGate += dt;

    const bool behindOther = Any(movers, bus, [s](const Mover& other) {
        return other.Arriving() && !other.arrival.passedGate && other.legs[0].s > s;
    });
    in.passedGate = inside < MostInside && (!pullsOut || in.waitedAtGate > FairWait) &&
                    !behindOther;
    return in.passedGate ? NoLimit : StopWithin(in.yardGate - s);
}

}  // namespace

float LimitOnWayIn(
    const Movers& movers, Mover& bus, const YardPeople& people, float step, float dt) {
    if (!bus.Arriving()) return GiveWayOnEntryLane(movers, bus);
    return std::min(
        {PassQueueGate(movers, bus), LetPassengersOut(bus, people, step), TakeFuel(bus, step),
            Merge(movers, bus), LetMerge(movers, bus), PassYardGate(movers, bus, dt)});
}

// The one that fewer others are on. The parity of its number decides between equals.
int LaneFor(const Movers& movers, const Mover& bus) {
    const auto on = [&](int lane) {
        return Count(movers, bus, [lane](const Mover& other) {
            const bool merged = other.place.x < Yard::MergeX1 && other.place.z > Yard::LoopZ - 3;
            return other.Driving() && other.legs[0].arrival && !merged &&
                   other.arrival.lane == lane;
        });
    };
    const int more = on(1) - on(2);
    if (more == 0) return bus.bus->uid % 2 ? 2 : 1;
    return more > 0 ? 2 : 1;
}

Leg::Exit GateFor(const Movers& movers, const Mover& bus) {
    const auto through = [&](Leg::Exit gate) {
        return int(std::ranges::count_if(movers, [&](const auto& each) {
            const Mover& other = each.second;
            return &other != &bus && other.Leaving() && other.legs.back().exit == gate;
        }));
    };
    const int more = through(Leg::Exit::Front) - through(Leg::Exit::Back);
    if (more == 0) return bus.bus->uid % 2 ? Leg::Exit::Front : Leg::Exit::Back;
    return more > 0 ? Leg::Exit::Back : Leg::Exit::Front;
}
