#pragma once

#include "bus_company/depot/yard/DepotYard.h"
#include "bus_company/sim/records/BusState.h"

#include <map>
#include <memory>
#include <optional>

// One stretch of a way, driven in one go.
struct Leg : DepotYard::Phase {
    enum class Exit { None, Front, Back };
    Exit exit = Exit::None;  // the bus leaves the depot at its end
    bool arrival = false;    // in from the road, past all gates
    float claimLength = 0;   // so much of its start must be free before the bus sets off
    float givesWayAt = -1;   // metres, before it joins those who come in from the road; -1: nowhere

    bool InClaimedStart() const { return claimLength > 0 && s < claimLength; }
};

// One bus of the depot, and the way that it still has to drive.
struct Mover {
    std::shared_ptr<BusState> bus;
    float length = 12, wheelbase = 6.24f;

    float3 place{0};  // its middle, on the ground
    float3 ahead{0, 0, 1};
    bool shown = true;  // away buses are not

    std::vector<Leg> legs;           // the one it drives comes first; empty while it stands
    float speed = 0;                 // m/s
    float rolled = 0;                // metres in this frame; negative backwards
    float steering = 0;              // degrees of the front wheels, clockwise from above
    std::optional<float3> rearAxle;  // trails the front axle from leg to leg

    // Where it has come from on this leg, and how far it backs up there; -1: it doesn't.
    struct Pose {
        float s;
        float3 place, ahead;
    };
    std::vector<Pose> trail;
    float retreatTo = -1;
    int retreats = 0;  // since it last parked

    // Where it stands or drives to, if that is not its own slot.
    int workshopBay = -1;
    int leftWorkshopBay = -1;  // still its own until it is out of the way
    int platform = -1;
    bool atPlatform = false;
    bool platformDone = false;   // for this trip
    double atPlatformSince = 0;  // seconds of yard time
    float platformDwell = 0;     // seconds until it may leave

    // Who gets on.
    bool boarding = false;            // until it has set off
    bool waitsForPassengers = false;  // although it could leave
    float heldForPassengers = 0;      // seconds
    bool doorOpen = false;            // or opening

    // What holds it up on the way in. Places are metres along the leg; -1: none, or done.
    struct Arrival {
        double begun = -1;  // game minute
        int lane = 1;
        float queueGate = -1;  // on the road
        float yardGate = -1;   // before the terminal
        bool passedQueue = false, passedGate = false;
        float waitedAtGate = 0;
        float unload = -1, unloadSeconds = 0;
        bool unloading = false;
        float fuel = -1, fuelSeconds = 0;
        float merge = -1;
    } arrival;
    bool arriveNext = false;  // drives in again as soon as it is out

    // The ground that it needs next, as points along its way.
    struct Claim {
        std::vector<float3> held, wanted;
        float waited = 0;         // seconds of driving
        float waitedForTurn = 0;  // seconds
        float unused = 0;         // seconds that the bus has stood on what it holds
        bool first = false;       // also before others that hold some of it
        bool letsPass = false;    // somebody who cannot stop any more
    } claim;

    float waitedAtZebra = 0;  // seconds

    // What stopped it in the last frame.
    struct Block {
        Mover* by = nullptr;   // none for a car
        bool byClaim = false;  // or at the junction, not by a body
        float seconds = 0;
        float ghost = 0;  // for so long it looks only at bodies, not at claims
    } block;

    float stood = 0;  // seconds without moving, on its way
    float busy = 0;   // seconds since it last was at rest

    // Where it was as the frame began: who drives first has no advantage.
    float3 seenPlace{0}, seenAhead{0, 0, 1};

    bool Driving() const { return !legs.empty(); }
    bool Leaving() const;
    bool Backwards() const { return Driving() && (legs[0].reverse || retreatTo >= 0); }
    bool Away() const {
        return bus->status == BusStatus::OnTrip || bus->status == BusStatus::Charter;
    }
    bool InRepair() const {
        return bus->status == BusStatus::Workshop || bus->status == BusStatus::Broken;
    }
    bool AtStart() const;  // about to set off from where it stood
    bool AtStartOfWayOut() const { return AtStart() && Leaving(); }
    // Nobody who backs in beside it needs to mind it.
    bool InItsPlace() const;
    // Backs in, or is about to. It swings out over the whole aisle, so nobody can pass it.
    bool NeedsAisle() const;
    // On its way in from the road, and then backwards into its place.
    bool Arriving() const { return legs.size() > 1 && legs[0].arrival && legs[1].reverse; }

    float3 FrontAxle() const { return place + ahead * (wheelbase / 2); }
    float Overhang() const { return std::max(0.0f, (length - wheelbase) / 2); }
    // The body as the frame began, with so much more on each side.
    bool Covers(float3 point, float moreWidth, float moreLength) const;

    void Stop();  // at once, and forgets where it wanted to go
    void StandAt(float3 where, float3 facing);
    void See() { seenPlace = place, seenAhead = ahead; }
    void DriveOn(float seconds);

private:
    void Forward(const Leg& leg);
    void Back(const Leg& leg);
    void Retrace(float metres);
    void Remember();
    float SteeringFor(const Leg& leg) const;

    float3 offPlace{0}, offAhead{0};  // from the way back, where that began
    float offFrom = 0;
};

using Movers = std::map<int, Mover>;  // by the bus's uid

inline float Flat(float3 v) {
    return std::hypot(v.x, v.z);
}
