#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/Junctions.h"
#include "engine/base/Clock.h"

void CarAIController::UpdateMergeYield(float dt) {
    trip.givesWay = trip.mergeSlow = false;
    const Junctions::Yield* yield = Junctions::YieldOf(trafficPath);
    const auto conflict = [&](bool impatient) {
        return std::ranges::any_of(activeCars, [&](const Ref<CarAIController>& other) {
            return other != this && Conflicts(*other, impatient);
        });
    };
    // Who can't stop any more before he gets in the way of others must not stop in their way.
    const float room = yield && yield->target == nextPath ? RoomOnLane() - yield->narrow : -1;
    if (room < 0 || room > mergeCheckDistance || !CanStopWithin(room) || !conflict(false)) {
        trip.mergeWait = 0;
        trip.impatient = false;
        return;
    }
    // Who has waited for long takes a smaller gap, and does not change his mind in the next frame.
    trip.impatient = trip.impatient || trip.mergeWait > mergeMaxWait;
    if (trip.impatient && !conflict(true)) return;
    if (room <= mergeStopDistance) {
        StopBefore(room - 0.5f, 0, "those in the next lane");
        trip.givesWay = true;
        trip.mergeWait += dt;
    } else {
        trip.mergeSlow = true;
    }
}

bool CarAIController::Conflicts(const CarAIController& other, bool impatient) const {
    // Who is in the next lane already is followed like anybody else.
    if (!other.trafficPath || other.trafficPath == trafficPath || other.nextPath != nextPath)
        return false;
    // Of two who both have to give way, the nearer one goes.
    const float own = ToNextLane(), away = other.ToNextLane();
    if (away > own && Junctions::YieldOf(other.trafficPath)) return false;

    const float margin = impatient ? 0.3f : 1.2f, room = impatient ? 3 : 8;
    // A fast one counts from afar.
    return other.SecondsOnLane() < SecondsOnLane() + margin ||
           (away <= mergeCheckDistance && away < own + room);
}

// The player keeps to no lane, so what counts is where he is heading.
bool CarAIController::PlayerCrosses() const {
    constexpr float Inside = 10, Soon = 4, Rolls = 0.5f;
    const auto* body = player->Get<RigidBody>();
    const float speed = body ? glm::length(body->Velocity()) : 0;
    const float3 ahead = player->Forward();
    const float sameWay = glm::dot(ahead, Owner().Forward());
    const bool turnsAcross = nextTurn > 0;  // the lane of who comes along
    if (speed < Rolls || sameWay > 0.7f || (sameWay < -0.7f && !turnsAcross)) return false;
    const float3 to = nextPath->waypoints[nextPath->waypoints.size() / 2] - player->Position();
    const float away = glm::length(to);
    return away < Inside ||
           (glm::dot(Unit(to), ahead) > 0.8f && away / speed < Soon);
}

// Green is not enough: somebody may still be in the crossing. Of those who come to it, whoever was
// there first drives first.
void CarAIController::LookIntoCrossing() {
    constexpr float Seen = 25, Soon = 4;      // metres and seconds
    constexpr float AtLine = 8;               // metres: who stands there may go in the next moment
    constexpr float NoseBack = 4.5f;          // a bus that turns needs the corner
    constexpr float Gently = 2.5f, Hard = 6;  // m/s² that others may have to brake for him
    constexpr float Patience = 20;            // seconds without a red light, then hard
    const float room = RoomOnLane();
    if (!nextPath || room > Seen) return;
    trip.cameToCrossing = std::min(trip.cameToCrossing, Clock::Time());
    if (!CanStopWithin(room)) return;
    const auto across = Junctions::Across(nextPath);
    const auto isAcross = [&](const Ref<TrafficPath>& lane) {
        return std::ranges::count(across, lane) > 0;
    };
    const bool waitsLong = trip.waiting > Patience;
    trip.exitBlocked = !RoomBehindCrossing();
    const auto takes = [&](const Ref<CarAIController>& other) {
        if (isAcross(other->trafficPath)) return true;
        if (other->trip.atRed || other->trip.exitBlocked || !isAcross(other->nextPath))
            return false;
        const float its = other->RoomOnLane();
        return its < std::max(Soon * other->car->Speed(), AtLine) &&
               (other->trip.cameToCrossing < trip.cameToCrossing ||
                   !other->CanStopWithin(its, waitsLong ? Hard : Gently));
    };
    if (trip.exitBlocked)
        StopBefore(room - NoseBack, 0, "room behind the crossing");
    else if (PlayerCrosses())
        StopBefore(room - NoseBack, 0, "the player to cross");
    else if (std::ranges::any_of(activeCars, takes))
        StopBefore(room - NoseBack, 0, "who crosses");
}

// Somebody who came before us to the same crossing, and wants to leave it the same way.
bool CarAIController::WaitsForSame(
    const CarAIController& other, const Ref<TrafficPath>& exit) const {
    return other.trafficPath != trafficPath && other.nextPath && !other.trip.atRed &&
           other.nextPath->nextPaths.size() == 1 && other.nextPath->nextPaths[0] == exit &&
           other.trip.cameToCrossing < trip.cameToCrossing;
}

// Nobody drives into a crossing that he can't leave again.
bool CarAIController::RoomBehindCrossing() const {
    constexpr float Creeps = 3;  // m/s
    if (nextPath->nextPaths.size() != 1) return true;
    const Ref<TrafficPath> exit = nextPath->nextPaths[0];
    float room = INFINITY, needed = 0;
    const auto length = [](const CarAIController& driver) {
        const Bounds& size = driver.car->Size();
        return size.high.z - size.low.z + KeepsAway;
    };
    for (const Ref<CarAIController>& other : activeCars) {
        if (other->trafficPath == exit && other->car->Speed() < Creeps)
            room = std::min(room, other->OnLane() + other->car->Size().low.z);
        else if (other->nextPath == exit || WaitsForSame(*other, exit))
            needed += length(*other);
    }
    return needed + length(*this) < room;
}
