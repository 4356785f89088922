#include "vehicles/driving/DriveCamera.h"

#include "engine/canvas/Pointer.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/physics/Trailer.h"
#include "places/Layers.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

constexpr float CabinView = 65, OutsideView = 55;  // degrees from top to bottom
constexpr float CabinNearest = 0.1f, OutsideNearest = 0.3f;
constexpr float Nearest = 3, Farthest = 50, SteepestCircle = 80;  // of who circles the vehicle

constexpr float Crowded = 0.95f;  // see SeenFrom

// With their roofs.
const Among Walls{.layers = MaskOf(Layers::Building), .triggers = false, .sight = true};

float HeadingOf(const quat& turn) {
    return EulerOf(turn).y;
}

// How far the one finger, or the mouse with a button held, has moved.
float2 Dragged() {
    if (Input::ButtonHeld(1)) return Input::MouseMoved();
    const auto fingers = Input::Fingers();
    return fingers.size() == 1 ? fingers[0].moved : float2(0);
}

// Above 1 when two fingers spread or the mouse's wheel turns forward.
float Spread() {
    if (Input::Wheel() != 0) return std::exp(Input::Wheel() * 0.1f);
    const auto fingers = Input::Fingers();
    if (fingers.size() != 2) return 1;
    const float2 apart = fingers[0].place - fingers[1].place;
    const float before = glm::length(apart - fingers[0].moved + fingers[1].moved);
    return before > 1 ? glm::length(apart) / before : 1;
}

bool OverScreen() {
    return Pointer::OverCanvas() || Pointer::OverCanvas(0) || Pointer::OverCanvas(1);
}

}  // namespace

void DriveCamera::OnCreate() {
    camera = Owner().GetOrAdd<Camera>();
}

void DriveCamera::OnEnable() {
    filmedFrom.clear();
    for (const Object* place : FindTagged("Cinematic"))
        filmedFrom.push_back(place->Position());
    lastVehicle = nullptr;
}

void DriveCamera::Next() {
    mode = Mode((int(mode) + 1) % int(ModeNames.size()));
}

void DriveCamera::Orbit(float heading, float lower, float away) {
    constexpr float Lowest = 2;
    yaw = heading;
    pitch = std::clamp(lower, Lowest, SteepestCircle);
    if (away > 0) distance = std::clamp(away, Nearest, Farthest);
    turning = float2(0);
}

void DriveCamera::Jolt(float strength) {
    jolt = std::max(jolt, std::min(strength, 1.0f));
}

// While the world stands still, for a photo, keys and fingers are meant for others. But who is
// towed behind a dark screen has to be in the picture as soon as there is one again.
void DriveCamera::OnLate(float dt) {
    constexpr float Settled = 1;  // seconds; nothing glides to another vehicle or place
    const bool elsewhere = vehicle != lastVehicle;
    if (!vehicle || (dt <= 0 && !elsewhere)) return;
    if (dt > 0 && (Input::Down(Key::C) || Input::JoystickDown(1, 10) || Input::JoystickDown(2, 7)))
        Next();
    if (mode != last || elsewhere) Begin();
    if (elsewhere) dt = Settled;
    switch (mode) {
    case Mode::Driver: SitInCabin(dt); break;
    case Mode::Follow: FollowBehind(dt); break;
    case Mode::Orbit: Circle(dt); break;
    case Mode::LookAt:
        Look(Owner().Position(), LookAlong(vehicle->ToWorld(view.middle) - Owner().Position()));
        break;
    case Mode::Free: LookAround(dt); break;
    case Mode::Cinematic: Film(dt); break;
    }
    ClearView(dt);
    Shake(dt);
}

// The instruments lie over the lower part of the picture, so the vehicle stands in the upper.
void DriveCamera::Look(float3 from, const quat& turn) {
    constexpr float Higher = 0.09f;
    Owner().SetPose(from, turn * Euler(Higher * camera->fieldOfView, 0));
}

// Whoever has changed the mode or the vehicle.
void DriveCamera::Begin() {
    if (vehicle != lastVehicle) aside = asideSoon = view.standing, asideSpeed = jolt = 0;
    last = mode;
    lastVehicle = vehicle;
    if (auto* driven = vehicle->Get<Vehicle>())
        put = driven->OnPut.Listen([this] { lastVehicle = nullptr; });
    const bool inCabin = mode == Mode::Driver;
    if (mode != Mode::Free && mode != Mode::Cinematic)
        camera->fieldOfView = inCabin ? CabinView : OutsideView;
    camera->nearest = inCabin ? CabinNearest : OutsideNearest;
    if (!inCabin) lookLeft = lookRight = false;
    look = lookSpeed = 0;
    room = 1;
    backed = 0;
    filmer.reset();
    turning = float2(0);

    lastPlace = vehicle->Position();
    velocity = vehicle->Forward() * 2.0f;
    heading = HeadingOf(vehicle->Rotation());
    const float3 now = EulerOf(Owner().Rotation());
    yaw = mode == Mode::Free ? now.y : heading;
    pitch = mode == Mode::Free ? AngleBetween(0, now.x) : 12;
    distance = view.distance;
    side = nullptr;
    ChooseSide(vehicle->ToWorld(view.middle), 0);
    round = side->round;
    steep = side->steep;
    roundSpeed = steepSpeed = 0;
}

void DriveCamera::SitInCabin(float dt) {
    constexpr float Straight = 0.15f, IntoBend = 12;
    constexpr float TurnSeconds = 0.35f, BackSeconds = 0.45f, MostPerSecond = 100;
    const float aside = float(lookRight || Input::Held(Key::V)) -
                        float(lookLeft || Input::Held(Key::X));
    float wanted = aside * mostLook;
    const VehicleInput* hands = vehicle->Get<VehicleInput>();
    if (const float steer = hands ? hands->Steer : 0; aside == 0 && std::abs(steer) > Straight)
        wanted = std::copysign((std::abs(steer) - Straight) / (1 - Straight) * IntoBend, steer);
    look = DampAngle(
        look, wanted, lookSpeed, wanted != 0 ? TurnSeconds : BackSeconds, dt, MostPerSecond);
    // He sits beside the middle and looks to the middle of the road.
    const float inwards = view.driver.x > 0 ? -7.0f : 7.0f;
    Owner().SetPose(vehicle->ToWorld(view.driver), vehicle->Rotation() * Euler(5, look + inwards));
}

// It follows the way that the vehicle goes, not the way that it looks: so a bend is felt.
void DriveCamera::FollowBehind(float dt) {
    constexpr float Moves = 1, VelocityPerSecond = 5, HeadingPerSecond = 3, LooksAt = 0.5f;
    constexpr float RoomPerSecond = 0.5f;
    const float3 place = vehicle->Position();
    float3 now = (place - lastPlace) / dt;
    lastPlace = place;
    // Who shunts to and fro keeps his view. Who backs up for long sees where to.
    const float ahead = glm::dot(now, vehicle->Forward());
    backed = ahead > 0 ? 0 : backed - ahead * dt;
    if (ahead < 0 && backed < view.distance) now = -now;
    if (std::hypot(now.x, now.z) > Moves)
        velocity = Blend(velocity, float3(now.x, 0, now.z), std::min(1.0f, VelocityPerSecond * dt));
    const float goes = glm::degrees(std::atan2(velocity.x, velocity.z)),
                share = std::min(1.0f, HeadingPerSecond * dt);
    // Who turns to look back does it over the rails, not over the roofs of the platform.
    const float fromLeft = HeadingOf(vehicle->Rotation()) + 90, to = AngleBetween(fromLeft, goes);
    heading = view.platforms ? fromLeft + Blend(AngleBetween(fromLeft, heading), to, share)
                             : BlendAngle(heading, goes, share);

    constexpr float RoundSeconds = 3, OutOfHidingSeconds = 0.5f;
    const bool stands = std::hypot(now.x, now.z) < Moves;
    asideSoon = (stands ? view.standing : view.aside) * (to > 0 ? -1.0f : 1.0f);
    aside = DampAngle(aside, asideSoon, asideSpeed, RoundSeconds, dt);

    const float3 middle = vehicle->ToWorld(view.middle);
    ChooseSide(middle, dt);
    round = DampAngle(round, side->round, roundSpeed, OutOfHidingSeconds, dt);
    steep = DampAngle(steep, side->steep, steepSpeed, OutOfHidingSeconds, dt);
    const float3 back = Back({round, steep}, aside);
    const float free = RoomBehind(middle, back);
    room = MoveTowards(room, free, RoomPerSecond * dt);
    if (!view.platforms) room = std::min(room, free);
    const float3 eye = middle + back * room;
    const float3 target = middle + float3(0, view.height * LooksAt - view.middle.y, 0);
    Look(eye, LookAlong(target - eye));
}

// From the vehicle to where its follower is, the higher the steeper he looks.
float3 DriveCamera::Back(const Side& from, float aside) const {
    constexpr float Steepest = 68, Nearer = 0.35f;
    const float2 usual(view.distance, view.height - view.middle.y);
    const float up = std::lerp(std::atan2(usual.y, usual.x), glm::radians(Steepest), from.steep);
    const float length = glm::length(usual) * (1 - Nearer * from.steep);
    return Euler(0, heading + aside + from.round) * float3(0, std::sin(up), -std::cos(up)) * length;
}

// Where a house hides the vehicle one sees it from above or from another side, and the road ahead
// of it for as long as that is possible.
constexpr DriveCamera::Side DriveCamera::Sides[] = {{0, 0}, {0, 0.35f}, {40, 0}, {-40, 0},
    {40, 0.35f}, {-40, 0.35f}, {80, 0}, {-80, 0}, {80, 0.35f}, {-80, 0.35f}, {0, 0.7f}, {130, 0},
    {-130, 0}, {130, 0.35f}, {-130, 0.35f}, {180, 0}, {180, 0.35f}, {0, 1}};

void DriveCamera::ChooseSide(float3 middle, float dt) {
    constexpr float LookSeconds = 0.15f, StaysSeconds = 1;
    sinceLook += dt;
    if (side && sinceLook < LookSeconds) return;
    const Side* best = nullptr;
    float most = -1;
    // Also from where it is on its way to, or it would have to jump there.
    const auto seenFrom = [&](const Side& each) {
        const float now = SeenFrom(middle, each, aside);
        return aside == asideSoon ? now : std::min(now, SeenFrom(middle, each, asideSoon));
    };
    for (const Side& each : Sides) {
        const float free = seenFrom(each);
        if (free > most) most = free, best = &each;
        if (free >= 1) break;
    }
    // Whoever passes a gap between two houses stays where he is.
    betterFor = best == side ? 0 : betterFor + sinceLook;
    sinceLook = 0;
    if (best == side) return;
    if (!side || betterFor > StaysSeconds || seenFrom(*side) < Crowded) side = best;
}

// 1 if all of it is, and a little less from right before a wall.
float DriveCamera::SeenFrom(float3 middle, const Side& from, float aside) const {
    constexpr float Enough = 0.7f, BehindIt = 3, Hidden = 0.9f, Elbows = 1.8f;
    const float3 back = Back(from, aside);
    const float free = RoomBehind(middle, back), away = free * std::hypot(back.x, back.z);
    if (free < Enough && (from.round != 0 || away < view.tail + BehindIt)) return free * Hidden;
    const float3 eye = middle + back * free, tail = middle - vehicle->Forward() * view.tail;
    if (RoomBehind(tail, eye - tail) < Hidden) return free * Hidden;
    const bool crowded = from.round != 0 &&
                         !Physics::Overlaps(Physics::Sphere{eye, Elbows}, Walls).empty();
    return crowded ? Crowded : 1;
}

// How much of that way is free. Of three looks side by side the middle one counts: a pole
// stands only in one of them, and the corner of a house in two.
float DriveCamera::RoomBehind(float3 from, float3 back) {
    constexpr float Aside = 0.6f, FromWall = 0.5f;
    const float length = glm::length(back);
    const float3 along = back / length, side = Unit(glm::cross(along, float3(0, 1, 0))) * Aside;
    std::array<float, 3> free;
    for (int i = 0; i < 3; ++i) {
        const auto wall = Physics::Ray(from + side * float(i - 1), along, length, Walls);
        free[i] = wall ? std::max(wall->distance - FromWall, 0.0f) : length;
    }
    std::ranges::sort(free);
    return free[1] / length;
}

// A drag that began on a button or on the steering wheel belongs to that.
void DriveCamera::Turn(float perPixel, float lowest, float dt) {
    constexpr float SlowsPerSecond = 5;
    const bool held = Input::ButtonHeld(1) || !Input::Fingers().empty();
    if (!held)
        dragging = false;
    else if (Input::ButtonDown(1) || Input::ButtonDown(0) ||
             std::ranges::any_of(Input::Touches(),
                 [](const Touch& touch) { return touch.state == Touch::State::Began; }))
        dragging = !OverScreen();
    if (dragging) turning += Dragged() * (perPixel * SlowsPerSecond);
    yaw += turning.x * dt;
    pitch = std::clamp(pitch - turning.y * dt, lowest, SteepestCircle);
    turning *= std::exp(-SlowsPerSecond * dt);
}

void DriveCamera::Circle(float dt) {
    constexpr float Radius = 0.3f, PerPixel = 0.36f;
    Turn(PerPixel, -2, dt);
    if (!OverScreen()) distance = std::clamp(distance / Spread(), Nearest, Farthest);

    const float3 middle = vehicle->ToWorld(view.middle);
    const quat turn = Euler(pitch, yaw);
    const float3 back = turn * float3(0, 0, -1);
    float room = distance;
    const auto isPulled = [this](const Hit& hit) {
        const auto* trailer = hit.object->Get<Trailer>();
        return (trailer && trailer->Truck() == vehicle->Get<Vehicle>()) ||
               (pulls && pulls(*hit.object));
    };
    // Traffic that draws up behind does not push the eye forward: one sees through it.
    constexpr uint32_t Solid = ~MaskOf(Layers::WithoutRays, Layers::Traffic);
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{middle, Radius}, back, distance,
             {.layers = Solid, .triggers = false, .sight = true, .without = vehicle.Get()})) {
        if (hit.distance <= 0 || isPulled(hit)) continue;
        room = std::max(0.2f, hit.distance - Radius);
        break;
    }
    Look(middle + back * room, turn);
}

void DriveCamera::LookAround(float dt) {
    constexpr float PerPixel = 0.12f, TurnsPerSecond = 5, Narrowest = 10, Widest = 70;
    Turn(PerPixel, -80, dt);
    if (!OverScreen())
        camera->fieldOfView = std::clamp(camera->fieldOfView / Spread(), Narrowest, Widest);
    Owner().SetRotation(
        glm::slerp(Owner().Rotation(), Euler(pitch, yaw), std::min(1.0f, TurnsPerSecond * dt)));
}

// From the nearest place that no house hides.
std::optional<float3> DriveCamera::Filmer(float3 middle) {
    constexpr ptrdiff_t Choice = 5;
    const auto distance = [&](float3 place) { return glm::distance(place, middle); };
    const auto nearest = filmedFrom.begin() + std::min(Choice, std::ssize(filmedFrom));
    std::ranges::partial_sort(filmedFrom, nearest, {}, distance);
    const auto sees = [&](float3 place) {
        return !Physics::Ray(place, Unit(middle - place), distance(place), Walls);
    };
    const auto found = std::find_if(filmedFrom.begin(), nearest, sees);
    if (found != nearest) return *found;
    return filmedFrom.empty() ? std::nullopt : std::optional(filmedFrom.front());
}

// The farther away, the longer the lens.
void DriveCamera::Film(float dt) {
    constexpr float Wide = 55, Narrower = 15, FullFrom = 70;
    constexpr float LeastSeconds = 2;  // for which it stays at a place
    const float3 middle = vehicle->ToWorld(view.middle);
    filmed += dt;
    if (!filmer || filmed > LeastSeconds) {
        const auto next = Filmer(middle);
        if (next != filmer) filmed = 0;
        filmer = next;
    }
    if (!filmer) return;
    Look(*filmer, LookAlong(middle - *filmer));
    const float wanted = Wide -
                         Narrower * std::min(1.0f, FullFrom / glm::distance(*filmer, middle));
    camera->fieldOfView = Blend(camera->fieldOfView, wanted, Clamp01(dt));
}

// Nothing hides the vehicle: one sees through cars and leaves on the way there, and the corner of a
// roof right before the eye is left out.
void DriveCamera::ClearView(float dt) {
    constexpr float OfHeight = 0.6f;  // nearer than any ground that is in the picture
    constexpr float MetresPerSecond = 8, Wide = 3.5f;
    if (mode != Mode::Follow && mode != Mode::Orbit) return Unclear();
    const float3 eye = Owner().Position(), middle = vehicle->ToWorld(view.middle);
    others.Look(eye, middle, dt);
    ClearLeaves(middle - eye, Wide);

    if (mode != Mode::Follow) return;
    const float most = std::max(OutsideNearest, OfHeight * (eye.y - vehicle->Position().y));
    const bool walled = !Physics::Overlaps(
        Physics::Sphere{eye + Owner().Forward() * (most / 2), most * 0.6f}, Walls)
                             .empty();
    camera->nearest = MoveTowards(
        camera->nearest, walled ? most : OutsideNearest, MetresPerSecond * dt);
}

// The card's z goes the other way.
void DriveCamera::ClearLeaves(float3 way, float wide) {
    Material::Shared("leaf", "Leaves")->Set("_ClearWay", Colour{way.x, way.y, -way.z, wide});
}

void DriveCamera::Unclear() {
    others.End();
    ClearLeaves(float3(0), 0);
}

void DriveCamera::OnDisable() {
    Unclear();
}

void DriveCamera::Shake(float dt) {
    constexpr float Seconds = 0.5f, Degrees = 2.2f;
    if (jolt <= 0) return;
    joltTime += dt;
    const float swing = Degrees * jolt * jolt;
    Owner().SetRotation(Owner().Rotation() * Euler(swing * std::sin(joltTime * 61),
                                                 0.4f * swing * std::sin(joltTime * 47),
                                                 0.6f * swing * std::sin(joltTime * 53)));
    jolt = std::max(0.0f, jolt - dt / Seconds);
}
