#include "tools/autopilot/Eyes.h"

#include "driving/town/streets/Flat.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Trailer.h"
#include "places/Layers.h"

namespace {

constexpr uint32_t Traffic = MaskOf(Layers::Player, Layers::VehicleBody, Layers::Traffic);
constexpr uint32_t Solid = ~MaskOf(LayerWithoutRays, Layers::Road, Layers::Terrain);
constexpr float Up = 1;  // of most sensors over the ground

bool HasTag(const Hit& hit, std::string_view tag) {
    for (const Object* at = &hit.collider->Owner(); at; at = at->Parent()) {
        if (at->tag == tag) return true;
    }
    return false;
}

// Other ways into a crossing have lights of their own.
bool IsForUs(const Vehicle& vehicle, const Object& light) {
    return glm::dot(vehicle.Owner().Forward(), light.Forward()) > 0.5f;
}

float NoseOf(const Object& vehicle) {
    const auto* hull = vehicle.Get<BoxCollider>();
    return hull ? hull->Local().high.z : 3;
}

bool IsVehicle(const Object& object) {
    return object.Get<Chassis>() || object.Get<CarAIController>();
}

}  // namespace

bool Eyes::IsOwn(const Vehicle& vehicle, const Object& object) {
    if (&object == &vehicle.Owner()) return true;
    const auto* trailer = object.Get<Trailer>();
    return trailer && trailer->Truck() == &vehicle;
}

void Eyes::LookAhead(
    const Vehicle& vehicle, const Route& route, float3 aim, const Object* hidden, float dt) {
    LookForTraffic(vehicle, route, aim, hidden, dt);
    LookIntoCrossing(vehicle, route, aim);
    LookForLights(vehicle, dt);
    const Object& own = vehicle.Owner();
    ahead.crosswalk = INFINITY;
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{own.ToWorld({0, Up, 2}), 0.9f},
             own.Forward(), 18, {.without = &own})) {
        if (hit.collider->Owner().tag != "Crosswalk") continue;
        ahead.crosswalk = hit.distance;
        break;
    }
}

void Eyes::LookForTraffic(
    const Vehicle& vehicle, const Route& route, float3 aim, const Object* hidden, float dt) {
    constexpr float Base = 25, PerSpeed = 1.5f, Radius = 1, MemorySeconds = 0.35f;
    const Object& own = vehicle.Owner();
    const float3 eye = own.ToWorld({0, Up, NoseOf(own) - Radius});  // it measures from the bumper
    const float reach = Base + PerSpeed * std::abs(vehicle.Speed());
    frontVehicle = nullptr;
    ahead.vehicle = INFINITY;
    // Who comes along on his side of the road, or waits there, is in nobody's way.
    const auto passes = [&](const Object& other) {
        return glm::dot(other.Forward(), own.Forward()) < -0.3f &&
               route.Beside(other.Position()) * route.Beside(aim) < 0;
    };
    const auto look = [&](float3 along) {
        for (const Hit& hit : Physics::SweepAll(Physics::Sphere{eye, Radius}, along, reach,
                 {.layers = Traffic, .triggers = false, .without = &own})) {
            if (hit.object == hidden || IsOwn(vehicle, *hit.object) || passes(*hit.object))
                continue;
            if (hit.distance >= ahead.vehicle) return;
            ahead.vehicle = hit.distance;
            frontVehicle = hit.object;
            return;
        }
    };
    const float3 forward = own.Forward(), to{aim.x - eye.x, 0, aim.z - eye.z};
    look(forward);
    if (route.Nodes() > 1 && glm::length(to) > 0.1f &&
        std::abs(SignedAngle(forward, to, {0, 1, 0})) > 2) {
        const float3 half = Unit(float3(forward.x, 0, forward.z) + Unit(to));
        if (half != float3(0)) look(half);
        look(Unit(to));
    }

    if (frontVehicle) {
        lastVehicle = frontVehicle;
        vehicleMemory = MemorySeconds;
    } else if (vehicleMemory > 0) {
        vehicleMemory -= dt;
        const Object* last = lastVehicle.Get();
        const float away = last ? glm::distance(Flat(last->Position()), Flat(own.Position())) : 0;
        if (last && last->ActiveInScene() && last != hidden && away > 0.01f && away <= reach + 5 &&
            own.ToLocal(last->Position()).z > -1) {
            frontVehicle = lastVehicle;
            ahead.vehicle = away;
        }
    }
    const auto* body = frontVehicle ? frontVehicle->Get<RigidBody>() : nullptr;
    // Who crosses our way does not get out of it.
    ahead.vehicleSpeed = body ? std::abs(glm::dot(body->Velocity(), forward)) * 3.6f : 0;
}

// Who comes from the side and would be there at the same moment counts as if he already stood
// there. Who turns across the other side of the road lets those pass who come along.
void Eyes::LookIntoCrossing(const Vehicle& vehicle, const Route& route, float3 aim) {
    constexpr float Seen = 45, Rolls = 1, Straight = 0.7f, Longest = 4;
    constexpr float Nose = 4, Before = 2, After = 1.5f;  // metres, and seconds round his passing
    constexpr float Turns = 30, TurnsWithin = 20, Gap = 3;
    const float2 place = Flat(vehicle.Owner().Position()), to = Flat(aim) - place;
    if (glm::length(to) < 0.1f) return;
    const float2 along = glm::normalize(to);
    const float own = std::abs(vehicle.Speed());
    const auto meets = [&](const CarAIController& other, float away) {
        if (away >= ahead.vehicle) return;
        ahead.vehicle = std::max(away, 0.0f);
        ahead.vehicleSpeed = 0;
        frontVehicle = other.Owner();
    };
    const float side = route.Beside(aim) > 0 ? 1 : -1;  // on which nobody comes along
    float turnsAcross = INFINITY;
    for (const Route::Bend& bend : route.Bends(vehicle.Owner().Position(), TurnsWithin)) {
        if (bend.degrees * side > Turns) turnsAcross = std::min(turnsAcross, bend.away);
    }
    for (const Ref<CarAIController>& other : CarAIController::activeCars) {
        const float2 from = Flat(other->Owner().Position()) - place,
                     moves = Flat(other->Car().Body().Velocity());
        const float speed = glm::length(moves);
        if (glm::length(from) > Seen || speed < Rolls) continue;
        const float same = glm::dot(moves, along) / speed;
        if (same < -Straight && turnsAcross < INFINITY) {
            const float apart = glm::dot(from, along) - turnsAcross;
            if (apart > -Nose && apart / speed < Gap) meets(*other, turnsAcross - 2 * Nose);
        }
        if (std::abs(same) > Straight) continue;
        const float turn = Across(moves, along);
        const float his = Across(along, from) / turn, away = Across(moves, from) / turn;
        const float ours = (away - Nose) / std::max(own, 2.0f);
        if (away >= Nose && his >= -After && his <= Longest && ours >= his - Before &&
            ours <= his + After)
            meets(*other, away - Nose);
    }
}

void Eyes::LookForLights(const Vehicle& vehicle, float dt) {
    constexpr float Reach = 42, Radius = 1.65f, Near = 3, MemorySeconds = 0.45f;
    const Object& own = vehicle.Owner();
    float away = INFINITY;
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{own.ToWorld({0, Up, 1.5f}), Radius},
             own.Forward(), Reach, {.layers = Solid, .without = &own})) {
        if (!HasTag(hit, "TrafficLight") || !IsForUs(vehicle, hit.collider->Owner())) continue;
        away = hit.distance;
        break;
    }
    for (const Collider* each : Physics::Overlaps(
             Physics::Sphere{own.ToWorld({0, Up, 2}), Near}, {.layers = Solid, .without = &own})) {
        if (each->Owner().tag == "TrafficLight" && IsForUs(vehicle, each->Owner()))
            away = std::min(away, glm::distance(own.Position(), each->Nearest(own.Position())));
    }
    if (away < INFINITY) {
        lastLight = away;
        lightMemory = MemorySeconds;
    } else if (lightMemory > 0) {
        lightMemory -= dt;
        away = lastLight;
    }
    ahead.redLight = away;
}

// ---- Walls ----

void Eyes::LookForBuildings(const Vehicle& vehicle) {
    constexpr float Reach = 8, Radius = 1.1f;
    const Object& own = vehicle.Owner();
    const auto hits = Physics::SweepAll(Physics::Sphere{own.ToWorld({0, Up, 1.5f}), Radius},
        own.Forward(), Reach,
        {.layers = MaskOf(Layers::Building), .triggers = false, .without = &own});
    ahead.building = hits.empty() ? INFINITY : hits.front().distance;
}

float Eyes::AvoidBuildings(const Vehicle& vehicle) {
    constexpr float Reach = 4, Radius = 0.8f;
    const Object& own = vehicle.Owner();
    const auto blocked = [&](float side) {
        return !Physics::SweepAll(Physics::Sphere{own.ToWorld({0, Up, 0}), Radius},
            own.Right() * side, Reach,
            {.layers = MaskOf(Layers::Building), .triggers = false, .without = &own})
                    .empty();
    };
    return float(blocked(-1)) - float(blocked(1));
}

bool Eyes::SideBlocked(const Vehicle& vehicle, float side) {
    constexpr float Reach = 4.5f, Radius = 0.65f;
    const Object& own = vehicle.Owner();
    return !Physics::SweepAll(Physics::Sphere{own.ToWorld({0, 0.8f, 0}), Radius},
        own.Right() * side, Reach, {.layers = Solid, .triggers = false, .without = &own})
                .empty();
}

bool Eyes::BackBlocked(const Vehicle& vehicle) {
    constexpr float Reach = 2, Radius = 0.9f;
    const Object& own = vehicle.Owner();
    const auto* hull = own.Get<BoxCollider>();
    const float back = hull ? hull->Local().low.z + Radius : 0;
    return !Physics::SweepAll(Physics::Sphere{own.ToWorld({0, 1.2f, back}), Radius}, -own.Forward(),
        Reach, {.layers = Solid, .triggers = false, .without = &own})
                .empty();
}

// Signs and signals may stand there, and others who drive will go on.
std::optional<float> Eyes::StartObstacle(const Vehicle& vehicle) {
    constexpr float Reach = 6.5f, HalfWidth = 0.95f, HalfHeight = 0.75f, Middle = 0.85f;
    constexpr float LowPiece = 0.35f, Upright = 0.92f;
    const Object& own = vehicle.Owner();
    const auto counts = [&](const Collider& collider) {
        const Object& whole = collider.Whole();
        const std::string& tag = collider.Owner().tag;
        if (tag == "Player" || tag == "Car" || tag == "TrafficLight" || tag == "Crosswalk" ||
            IsVehicle(whole))
            return false;
        return collider.Owner().Up().y <= Upright || collider.InWorld().Size().y >= LowPiece;
    };
    const Among among{.layers = Solid, .triggers = false, .without = &own};
    std::optional<float> nearest;
    const auto add = [&](float away) { nearest = std::min(nearest.value_or(INFINITY), away); };
    for (const Hit& hit :
        Physics::SweepAll(Physics::Cuboid{own.ToWorld({0, Middle, 1}),
                              {2 * HalfWidth, 2 * HalfHeight, 0.9f}, own.Rotation()},
            own.Forward(), Reach, among)) {
        if (counts(*hit.collider)) add(hit.distance);
    }
    for (const Collider* each :
        Physics::Overlaps(Physics::Cuboid{own.ToWorld({0, Middle, 1.65f}),
                              {2 * HalfWidth, 2 * HalfHeight, 2.5f}, own.Rotation()},
            among)) {
        const float3 place = each->Nearest(own.Position());
        if (counts(*each) && own.ToLocal(place).z >= -0.15f)
            add(glm::distance(own.Position(), place));
    }
    return nearest;
}
