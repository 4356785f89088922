/*
 * Keeps the train as a single distance, globalS, along a line chained together from rail paths.
 * The start measures the locomotive, picks destination and path, chains the line and then finds
 * both distances on it. Each frame Move turns the values from SetInput into speed and distance,
 * and PlaceBody lets the visible body follow. After arrival the distance is fixed and just the
 * body still settles.
 */
#include "driving/train/TrainController.h"

#include "driving/delivery/GameManager.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"

#include <set>

namespace {

constexpr float RouteEndsWithin = 25;  // metres from the destination

RailLine LineOf(const RailPath& path) {
    RailLine line;
    for (const Ref<Object>& waypoint : path.waypoints) {
        if (waypoint) line.Add(waypoint->Position());
    }
    return line;
}

}  // namespace

void TrainController::SetInput(float power, float braking, bool backwards) {
    throttle = Clamp01(power);
    brake = Clamp01(braking);
    reverse = backwards;
}

// Without a usable line it answers the train's own position, so callers always get a point.
float3 TrainController::SamplePoint(float distance) const {
    return line.HasLength() ? line.At(distance) : Owner().Position();
}

// On an open line the sign stays: from 130 to 100 is -30. On a ring the difference may cross the
// joint, so it goes through Within first.
float TrainController::WayTo(float distance) const {
    const float way = distance - globalS;
    return line.ring ? line.Within(way) : way;
}

quat TrainController::GetRotationAtDistance(float distance) const {
    constexpr float Ahead = 0.75f;
    const float3 along = Unit(SamplePoint(distance + Ahead) - SamplePoint(distance));
    // When both points fall together there is no direction to look in, so the present one is kept.
    return LookAlong(along == float3(0) ? Owner().Forward() : along);
}

void TrainController::OnStart() {
    locoMeasure = Measure();
    if (!goesRound) FindDestination();
    if (!railPath) railPath = NearestPath();
    if (!railPath) return Log::Warning("[TrainController] RailPath tidak ditemukan.");

    // Needs targetPoint and railPath from the steps above, and has to come before the distances,
    // which are measured on the finished line.
    ChainRoute();
    globalS = line.Nearest(Owner().Position()).distance;
    if (targetPoint) {
        destinationS = line.Nearest(targetPoint->Position()).distance;
        Log::Info("[TrainController] Destination S: " + NumberText(destinationS, "0.0") + " / " +
                  NumberText(line.Length(), "0.0"));
    }
    // Full shares put the body on the rails at once; otherwise it would glide there from where it
    // was placed.
    PlaceBody(1, 1);
}

// Two complete couplers count first, then the reach of the boxes, then the default of 2 each way.
// A single box with its centre at z 1 and 10 long gives 6 to the front and 4 to the rear.
TrainController::CarMeasure TrainController::Measure() const {
    const auto* coupler = Owner().Below<TrainCoupler>(Find::All);
    if (coupler && coupler->Complete()) {
        const auto away = [&](const Ref<Object>& end) {
            return std::abs(Owner().ToLocal(end->Position()).z);
        };
        return {away(coupler->frontCoupler), away(coupler->rearCoupler)};
    }
    const auto boxes = Owner().AllBelow<BoxCollider>();
    if (boxes.empty()) return {};
    float front = -1e9f, back = 1e9f;
    for (const BoxCollider* box : boxes) {
        front = std::max(front, box->centre.z + box->size.z / 2);
        back = std::min(back, box->centre.z - box->size.z / 2);
    }
    return {front, -back};
}

void TrainController::FindDestination() {
    const auto* game = FindOne<GameManager>();
    const int start = Preferences::GetInt("Route_StartIndex"),
              finish = Preferences::GetInt("Route_FinishIndex");
    // Leaves targetPoint empty, so destinationS stays -1 and the train neither brakes by itself
    // nor arrives.
    if (!game || finish < 0 || finish >= int(game->citySpawnPoints.size())) return;
    targetStation = game->citySpawnPoints[finish];
    if (!targetStation) return;
    // The direction of the trip picks the side: from 1 to 4 it is "Right", from 4 to 1 "Left".
    // Without such a child the station itself is the target.
    Object* side = targetStation->Child(start < finish ? "Right" : "Left");
    targetPoint = side ? side : targetStation.Get();
}

RailPath* TrainController::NearestPath() const {
    RailPath* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (RailPath* path : FindAll<RailPath>()) {
        const float square = LineOf(*path).Nearest(Owner().Position()).square;
        if (square < least) least = square, nearest = path;
    }
    return nearest;
}

// At a junction each run may take another way.
void TrainController::ChainRoute() {
    line.Clear();
    line.ring = false;
    std::set<const RailPath*> visited;
    // A path that was already used ends the chain, so rails leading back cannot keep this loop
    // running for ever.
    for (RailPath* path = railPath.Get(); path && visited.insert(path).second;) {
        bool first = !line.Empty();  // it lies where the last path has ended
        if (path->waypoints.size() > 1) {
            for (const Ref<Object>& waypoint : path->waypoints) {
                if (!std::exchange(first, false) && waypoint) line.Add(waypoint->Position());
            }
        }
        // The chain stops at the path that passes the destination, before another junction could
        // lead away from it. Both sides are squares, so no root is needed.
        if (targetPoint && LineOf(*path).Nearest(targetPoint->Position()).square <=
                               RouteEndsWithin * RouteEndsWithin)
            break;
        if (path->nextPaths.empty()) break;
        path = path->nextPaths[Random::Int(0, int(path->nextPaths.size()) - 1)].Get();
        // Set anew at each step, so it ends true only when the last path drawn is the starting
        // one. A loop that closes on a later path is not a ring.
        line.ring = goesRound && path == railPath;
    }
}

void TrainController::OnFrame(float dt) {
    if (!line.HasLength()) return;
    if (!arrived) Move(dt);
    PlaceBody(Clamp01(dt * posSmooth), Clamp01(dt * rotSmooth));
}

void TrainController::Move(float dt) {
    // With speed 30, half power and reverse at 0.3 the wish is 4.5; a brake of 0.4 lowers it to
    // 2.7.
    float wanted = speed * throttle * (reverse ? reverseSpeedRatio : 1);
    if (brake > 0.001f) wanted *= 1 - Clamp01(brake);

    const bool onTheWay = !reverse && destinationS >= 0;
    heldBack = false;
    if (const float left = destinationS - globalS; onTheWay && left <= brakeDistance) {
        // The highest speed from which `deceleration` can still stop in the way left: 8 metres at
        // 4 allow sqrt(64) = 8 metres a second. The lower bounds keep the root defined and above 0
        // while some way is left.
        const float most = std::sqrt(2 * std::max(left, 0.0f) * std::max(deceleration, 0.1f));
        // Held back means that he asks for more and the train is already at the limit; braking in
        // time does not count.
        heldBack = wanted > most && currentSpeed >= most;
        wanted = std::min(wanted, most);
    }
    // A full brake gives 4 + 6 = 10, so 30 metres a second are gone in 3 seconds.
    const float rate = wanted > currentSpeed ? acceleration : deceleration + brake * brakePower;
    currentSpeed = MoveTowards(currentSpeed, wanted, rate * dt);
    globalS = line.Within(globalS + dt * (reverse ? -currentSpeed : currentSpeed));
    if (onTheWay) globalS = std::min(globalS, destinationS);

    if (targetPoint && onTheWay && destinationS - globalS <= stopDistance &&
        currentSpeed <= stopSpeedThreshold)
        Arrive();
}

// State is final before the event goes out, so listeners find a standing train. heldBack is left
// as the last Move set it, and TrainFee::Arrive reads it afterwards.
void TrainController::Arrive() {
    globalS = destinationS;
    arrived = true;
    currentSpeed = throttle = 0;
    brake = 1;
    OnArrivedDestination();
    Log::Info("[TrainController] Arrived: " + (targetStation ? targetStation->name : "-"));
}

// It stands on two points of the track, so in a bend its middle lies a little inside.
void TrainController::PlaceBody(float follow, float turn) {
    // At least 0.1 to each side keeps the two points apart, also for a very short car.
    const float behind = std::max(locoMeasure.rear - bogieInset, 0.1f),
                before = std::max(locoMeasure.front - bogieInset, 0.1f);
    const float3 rear = SamplePoint(globalS - behind), front = SamplePoint(globalS + before);
    float3 along = Unit(front - rear);
    if (along == float3(0)) along = Owner().Forward();
    Owner().SetPose(Blend(Owner().Position(), rear + along * behind, follow),
        glm::slerp(Owner().Rotation(), LookAlong(along), turn));
}
