#include "tools/autopilot/Eyes.h"

#include "driving/town/streets/Flat.h"
#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/PlayersVehicle.h"
#include "driving/town/traffic/WayAhead.h"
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

constexpr float Beside = 0.25f;  // metres that we keep from others

float NoseOf(const Object& vehicle) {
    const auto* hull = vehicle.Get<BoxCollider>();
    return hull ? hull->Local().high.z : 3;
}
float HalfWidth(const Object& vehicle) {
    const auto* hull = vehicle.Get<BoxCollider>();
    return hull ? hull->Local().high.x : 1.2f;
}
// Other ways into a crossing have lights of their own, and who drives over the line as it turns red
// does not stop on it.
bool IsForUs(const Vehicle& vehicle, const Object& light) {
    constexpr float Rolls = 1, OverLine = 1, HalfOver = 1.5f;  // m/s, metres
    const Object& own = vehicle.Owner();
    const float passed = std::abs(vehicle.Speed()) > Rolls ? NoseOf(own) - OverLine : HalfOver;
    return glm::dot(own.Forward(), light.Forward()) > 0.5f &&
           own.ToLocal(light.Position()).z > passed;
}
// With what it pulls.
float LengthOf(const Vehicle& vehicle) {
    float length = 0;
    for (const Ref<Object>& part : PlayersVehicle::Parts(vehicle.Owner()))
        length += part->Get<BoxCollider>()->Local().Size().z;
    return length;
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
    const Vehicle& vehicle, const Route& route, float left, const Object* hidden, float dt) {
    const Object& own = vehicle.Owner();
    const float speed = std::abs(vehicle.Speed());
    course = route.Course(own.Position(), own.ToWorld({0, 0, NoseOf(own)}), speed, left, 60);
    LookForTraffic(vehicle, hidden, dt);
    LookIntoCrossing(vehicle, dt);
    LookForLights(vehicle, dt);
    ahead.crosswalk = INFINITY;
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{own.ToWorld({0, Up, 2}), 0.9f},
             own.Forward(), 18, {.without = &own})) {
        if (hit.collider->Owner().tag != "Crosswalk") continue;
        ahead.crosswalk = hit.distance;
        break;
    }
}

float3 Eyes::AlongCourse(int metre) const {
    const int last = int(course.size()) - 1, from = std::clamp(metre, 0, last - 1);
    return Unit(course[from + 1] - course[from]);
}

// The next vehicle on our way, also behind a bend. Who only stands beside it, or comes along on his
// own side of the road, is in nobody's way.
void Eyes::LookForTraffic(const Vehicle& vehicle, const Object* hidden, float dt) {
    constexpr float Base = 25, PerSpeed = 1.5f, Radius = 1, MemorySeconds = 0.35f;
    constexpr float Rolls = 3, SameWay = 0.5f;
    const Object& own = vehicle.Owner();
    const float reach = Base + PerSpeed * std::abs(vehicle.Speed());
    frontVehicle = nullptr;
    ahead.vehicle = INFINITY;
    ahead.vehicleSpeed = 0;
    const auto see = [&](Object& other, float away, float speed) {
        if (away >= ahead.vehicle || away > reach) return;
        ahead.vehicle = away;
        ahead.vehicleSpeed = std::max(speed, 0.0f) * 3.6f;
        frontVehicle = other;
    };
    const float half = HalfWidth(own) + Beside;
    for (const Ref<CarAIController>& other : CarAIController::activeCars) {
        Object& object = other->Owner();
        if (&object == hidden || glm::distance(object.Position(), own.Position()) > reach + 15)
            continue;
        const float3 moves = other->Car().Body().Velocity();
        const Bounds& size = other->Car().Size();
        for (int metre = 0; metre < std::ssize(course); ++metre) {
            const float3 at = object.ToLocal(course[metre]);
            if (at.x < size.low.x - half || at.x > size.high.x + half || at.z < size.low.z ||
                at.z > size.high.z)
                continue;
            const float speed = glm::dot(moves, AlongCourse(metre));
            // Who crosses will be gone, unless we are there at once.
            const bool soon = float(metre) < 1.5f + 1.2f * std::abs(vehicle.Speed());
            if (soon || glm::length(moves) < Rolls || speed > SameWay * glm::length(moves))
                see(object, float(metre), speed);
            break;
        }
    }
    // Whatever else may drive there.
    const float3 eye = own.ToWorld({0, Up, NoseOf(own) - Radius});  // it measures from the bumper
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{eye, Radius}, own.Forward(), reach,
             {.layers = Traffic, .triggers = false, .without = &own})) {
        if (hit.object == hidden || IsOwn(vehicle, *hit.object) ||
            hit.object->Get<CarAIController>())
            continue;
        const auto* body = hit.object->Get<RigidBody>();
        see(*hit.object, hit.distance, body ? glm::dot(body->Velocity(), own.Forward()) : 0);
        break;
    }

    if (frontVehicle) {
        lastVehicle = frontVehicle;
        vehicleMemory = MemorySeconds;
    } else if (lastVehicle && vehicleMemory > 0 && lastVehicle != hidden &&
               lastVehicle->ActiveInScene() && own.ToLocal(lastVehicle->Position()).z > 0) {
        vehicleMemory -= dt;
        const auto* body = lastVehicle->Get<RigidBody>();
        see(*lastVehicle, glm::distance(lastVehicle->Position(), own.Position()) - NoseOf(own),
            body ? glm::dot(body->Velocity(), own.Forward()) : 0);
    }
}

// Where and when somebody who keeps to his lane comes to these places; none if he doesn't, or if he
// only follows us or we him.
std::optional<Eyes::Meeting> Eyes::MeetsAt(
    const CarAIController& other, const Vehicle& vehicle, std::span<const float3> places) {
    constexpr float Farthest = 6, Apart = 2;  // seconds; metres
    const Object &own = vehicle.Owner(), &car = other.Owner();
    const float speed = other.Car().Speed(), half = HalfWidth(own) + Beside;
    const Bounds& size = other.Car().Size();
    const auto touches = [&](float3 at, float3 place) {
        return glm::distance(Flat(at), Flat(place)) < half + size.high.x;
    };
    WayAhead way(car.Position(), *other.Path(), other.Target(), other.Next());
    float3 from = car.Position();
    std::optional<Meeting> meeting;
    for (float passed = 0; passed < Farthest * speed;) {
        const float3 along = Unit(way.Point() - from);
        for (float metres = 0; metres < way.Away() - passed; metres += Apart) {
            const float3 at = from + along * metres;
            // He comes up behind us, or has come towards us.
            if (touches(at, own.Position())) return meeting;
            const auto place = std::ranges::find_if(
                places, [&](float3 each) { return touches(at, each); });
            if (place == places.end()) continue;
            const int metre = int(place - places.begin());
            if (meeting && metre > meeting->metre) continue;  // he drives on along our way
            const float3 ours = places[std::min<size_t>(metre + 1, places.size() - 1)] -
                                places[std::max(metre - 1, 0)];
            if (!meeting && passed + metres < 3 && glm::dot(car.Forward(), Unit(ours)) > 0.8f)
                return {};
            const float arrives = std::max(passed + metres - size.high.z, 0.0f) / speed;
            const float leaves = arrives + (size.high.z - size.low.z + 2 * half) / speed;
            meeting = {metre, meeting ? meeting->arrives : arrives, leaves};
        }
        from = way.Point();
        passed = way.Away();
        if (!way.Next()) break;
    }
    return meeting;
}

// Whose way crosses ours at the same moment goes first, as long as we can still stop before it. Who
// has waited for long takes a smaller gap.
void Eyes::LookIntoCrossing(const Vehicle& vehicle, float dt) {
    constexpr float Seen = 75, Rolls = 1;                   // metres, m/s
    constexpr int Looks = 30;                               // metres of our way
    constexpr float Before = 1, After = 0.7f, Hurries = 8;  // seconds
    constexpr float Pulls = 1.3f, Brakes = 4.5f;            // m/s²
    const Object& own = vehicle.Owner();
    const float speed = std::abs(vehicle.Speed());
    const float length = LengthOf(vehicle) + 2 * HalfWidth(own);
    const float margin = waited > Hurries ? 0.3f : 1;
    const auto seconds = [&](float metres) {  // until we are there
        constexpr float Turning = 6;          // m/s
        const float most = std::max(speed, Turning), pulls = (most - speed) / Pulls;
        const float until = (most + speed) / 2 * pulls;
        return metres > until ? pulls + (metres - until) / most
                              : (std::sqrt(speed * speed + 2 * Pulls * metres) - speed) / Pulls;
    };
    float stops = INFINITY;
    for (const Ref<CarAIController>& other : CarAIController::activeCars) {
        if (!other->Path() || other->Car().Speed() < Rolls ||
            glm::distance(other->Owner().Position(), own.Position()) > Seen)
            continue;
        const auto meeting = MeetsAt(*other, vehicle, std::span(course).first(Looks));
        if (!meeting) continue;
        const float metres = float(meeting->metre), room = metres - 2;
        const bool sameTime = seconds(metres) < meeting->leaves + After * margin &&
                              seconds(metres + length) > meeting->arrives - Before * margin;
        // Who already stands with his nose in that way, stays.
        constexpr float Creeps = 0.5f;  // metres
        if (sameTime && metres + Creeps > speed * speed / (2 * Brakes))
            stops = std::min(stops, room);
    }
    waited = stops < INFINITY && speed < Rolls ? waited + dt : speed > 2 * Rolls ? 0 : waited;
    constexpr float StopsBefore = 3.5f;  // a line
    const bool near = stops < speed * speed / 3.5f + 6;
    ahead.yield = near ? stops + StopsBefore : INFINITY;
}

// Before it backs into a street.
bool Eyes::StreetBehindFree(const Vehicle& vehicle) {
    constexpr float Seen = 75, Rolls = 1, Soon = 5;  // metres, m/s, seconds
    constexpr int Looks = 9;                         // metres
    const Object& own = vehicle.Owner();
    std::vector<float3> places;
    for (int metre = 0; metre < Looks; ++metre)
        places.push_back(own.ToWorld({0, 0, NoseOf(own) - LengthOf(vehicle) - float(metre)}));
    return std::ranges::none_of(
        CarAIController::activeCars, [&](const Ref<CarAIController>& other) {
            if (!other->Path() || other->Car().Speed() < Rolls ||
                glm::distance(other->Owner().Position(), own.Position()) > Seen)
                return false;
            const auto meeting = MeetsAt(*other, vehicle, places);
            return meeting && meeting->arrives < Soon;
        });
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

bool Eyes::WallOnCourse(const Vehicle& vehicle) const {
    constexpr int Looks = 20;  // metres
    const float radius = HalfWidth(vehicle.Owner()) + Beside;
    return std::ranges::any_of(std::span(course).first(Looks), [&](float3 place) {
        return !Physics::Overlaps(Physics::Sphere{place + float3(0, radius + 0.3f, 0), radius},
            {.layers = MaskOf(Layers::Building), .triggers = false, .without = &vehicle.Owner()})
                    .empty();
    });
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
    constexpr float Reach = 3, Radius = 0.9f;
    const Object& last = *PlayersVehicle::Parts(vehicle.Owner()).back();  // its trailer, if any
    const float back = last.Get<BoxCollider>()->Local().low.z + Radius;
    return !Physics::SweepAll(Physics::Sphere{last.ToWorld({0, 1.2f, back}), Radius},
        -last.Forward(), Reach, {.layers = Solid, .triggers = false, .without = &last})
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
