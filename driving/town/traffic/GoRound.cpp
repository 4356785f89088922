#include "driving/town/traffic/CarAIController.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

// Round a player who stands in the lane, as soon as the lane beside it is free all the way.

namespace {

constexpr float BackWithin = 10;  // metres
constexpr float Beside = 1.1f;    // metres between the two
constexpr float Speed = 4;        // m/s

}  // namespace

float3 CarAIController::Detour::Beside(float3 place) const {
    const float along = Along(place);
    return place + right * (aside * SmoothStep(along / out) *
                               (1 - SmoothStep(back, back + BackWithin, along)));
}
float CarAIController::Detour::Length() const {
    return back + BackWithin;
}

bool CarAIController::SwingsOut() const {
    return trip.detour && trip.detour->Along(Owner().Position()) < trip.detour->out;
}
float CarAIController::SpeedBeside() const {
    constexpr float Creeps = 2;
    return SwingsOut() ? Creeps : Speed;
}

void CarAIController::GoRoundPlayer(float dt) {
    constexpr float Waits = 6, TriesEvery = 0.5f;  // seconds
    if (trip.detour) {
        if (trip.detour->Along(Owner().Position()) > trip.detour->Length()) trip.detour.reset();
        return;
    }
    trip.toNextTry -= dt;
    if (trip.blocked < Waits || trip.toNextTry > 0) return;
    trip.toNextTry = TriesEvery;
    const auto detour = WayRound();
    if (detour && IsFree(*detour)) trip.detour = detour;
}

// None where the lane ends too soon, or where whatever stands there fills the street.
std::optional<CarAIController::Detour> CarAIController::WayRound() const {
    constexpr float Seen = 45, Widest = 4.5f, Turns = 0.9f, Straight = 0.9f;
    const float3 place = Owner().Position();
    const float3 forward = Owner().Forward();
    Detour detour{place, Unit({forward.x, 0, forward.z})};
    detour.right = {detour.ahead.z, 0, -detour.ahead.x};
    float near = Seen, far = 0;
    const Bounds& size = car->Size();
    const Physics::Cuboid street{place + detour.ahead * (Seen / 2) + float3(0, 1.5f, 0),
        {2 * size.high.x + 2 * Beside, 1.5f, Seen}, LookAlong(detour.ahead)};
    for (const Collider* part :
        Physics::Overlaps(street, {.layers = MaskOf(Layers::Player, Layers::VehicleBody),
                                  .triggers = false,
                                  .without = &Owner()})) {
        const Bounds box = part->Local();
        for (int corner = 0; corner < 8; ++corner) {
            const float3 at = part->Owner().ToWorld({corner & 1 ? box.high.x : box.low.x,
                corner & 2 ? box.high.y : box.low.y, corner & 4 ? box.high.z : box.low.z});
            const float along = detour.Along(at);
            near = std::min(near, along);
            far = std::max(far, along);
            const float3 lane = PointAhead(std::max(along, 0.0f));
            detour.aside = std::max(detour.aside, glm::dot(at - lane, detour.right));
        }
    }
    detour.aside += size.high.x + Beside;
    detour.out = near - size.high.z - 0.5f;
    detour.back = far - size.low.z + 4;
    const bool fits = near - size.high.z > Turns * Wheelbase() && detour.aside < Widest &&
                      detour.Length() + KeepsAway < ToNextLane() &&
                      glm::dot(Unit(PointAhead(detour.Length()) - place), forward) > Straight;
    return fits ? std::optional(detour) : std::nullopt;
}

// The metres that somebody has to drive until he is at that place of a lane, if his way leads
// there.
float CarAIController::MetresTo(const TrafficPath& lane, float at) const {
    if (trafficPath == &lane) return at - OnLane();
    if (!nextPath) return INFINITY;
    if (nextPath == &lane) return ToNextLane() + at;
    const bool leadsThere = nextPath->nextPaths.size() == 1 && nextPath->nextPaths[0] == &lane;
    return leadsThere ? ToNextLane() + nextPath->Length() + at : INFINITY;
}

// For as long as he needs: the other lanes, and his own behind the player.
bool CarAIController::IsFree(const Detour& detour) const {
    constexpr float Accelerates = 3, Margin = 12;  // seconds and metres
    constexpr float MayDrive = 9;                  // m/s: who stands now may start at any moment
    constexpr float Near = 6.5f;
    const float length = detour.Length(), seconds = length / Speed + Accelerates;
    const float3 eye = detour.from + float3(0, 1, 0);
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{eye, 1}, detour.ahead,
             length + 2 * Margin, {.layers = MaskOf(Layers::Player), .without = &Owner()})) {
        // What the player waits for, he waits for as well.
        if (hit.object->tag == "TrafficLight" && glm::dot(hit.object->Forward(), detour.ahead) > 0)
            return false;
    }
    const float3 middle = PointAhead(length / 2);
    for (const TrafficPath* lane : FindAll<TrafficPath>()) {
        const auto nearest = std::ranges::min_element(
            lane->waypoints, {}, [&](float3 point) { return glm::distance(point, middle); });
        if (nearest == lane->waypoints.end() || glm::distance(*nearest, middle) > Near) continue;
        const int point = int(nearest - lane->waypoints.begin());
        const bool own = trafficPath == lane;
        const float faster = glm::dot(lane->DirectionAt(point), detour.ahead) > 0 ? Speed : 0;
        const auto comes = [&](const Ref<CarAIController>& other) {
            if (other == this) return false;  // red lights change meanwhile
            const float away = other->MetresTo(*lane, lane->LengthTo(point));
            if (own)  // who has gone round before him, or stands there
                return away < length / 2 && away > -length / 2 - Margin &&
                       (other->trip.detour || other->car->Speed() < Speed);
            const float speed = std::max(other->car->Speed(), MayDrive) - faster;
            return away > -length / 2 - Margin && away < length / 2 + Margin + speed * seconds;
        };
        if (std::ranges::any_of(activeCars, comes)) return false;
    }
    return true;
}
