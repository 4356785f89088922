/*
 * Leads people along their points, and out of the way of vehicles and each other. The object
 * itself stays on its path from points[idx] to points[idx + dir]; stepping aside moves only the
 * body beneath it. A frame first does the check that is due, which shows, hides or returns him,
 * then one kind of movement, and last makes way for vehicles. Queries of the physics run only when
 * looksNow is set, and their results serve the frames between. All agents share two lists, of
 * everybody enabled and of those whose ways can be taken over.
 */
#include "driving/town/pedestrians/NPCAgent.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "places/Layers.h"

namespace {

constexpr float CheckSeconds = 1, FadeSeconds = 0.25f;
constexpr float LooksEvery = 0.25f;  // for what is in his way
constexpr float Chest = 0.9f;
constexpr uint32_t Vehicles = MaskOf(Layers::Traffic, Layers::VehicleBody, Layers::Player);

float3 Level(float3 way) {
    return {way.x, 0, way.z};
}

const Object* Eye() {
    const Camera* camera = Camera::Main();
    return camera ? &camera->Owner() : nullptr;
}

// How far the camera is; without one everybody is near.
float FromEye(float3 place) {
    const Object* eye = Eye();
    return eye ? glm::distance(eye->Position(), place) : 0;
}

}  // namespace

void FootSignal::OnFrame(float dt) {
    // Seconds of green so far, or -1 without it. Lifting -1 to 0 first makes the first green frame
    // count in full.
    since = green && green->ActiveInScene() ? std::max(since, 0.0f) + dt : -1;
    asked += dt;
}

// ---- Coming and going ----

void NPCAgent::OnCreate() {
    // Must happen before Begin, which picks a place among the points.
    if (reverseInLHD && GetScene().path.find("/LHD/") != std::string::npos)
        std::ranges::reverse(points);
    Begin();
}

void NPCAgent::OnEnable() {
    all.push_back(this);
    if (mode == Mode::SekaliJalan) cyclists.push_back(this);
}

void NPCAgent::OnDisable() {
    // The lists hold plain pointers, so whoever is disabled has to leave them.
    std::erase(all, this);
    std::erase(cyclists, this);
}

void NPCAgent::ResetForPool() {
    current.clear();
    coasting = waiting = mayCross = blocked = false;
    pause = coastDist = aside = 0;
    pushed = float3(0);
    // Makes the MakeWay below look at once instead of using vehicles found in his former life.
    near = looksNow = true;
    idx = 0;
    dir = 1;
    Show();
    Begin();
    MakeWay(0);  // perhaps a truck stands there
}

// Somewhere on his way, as if he had been there for long.
void NPCAgent::Begin() {
    anim = Owner().Below<Animator>(Find::All);
    // Spreads the checks, so that people created together don't all do them in the same frame.
    nextCheck = Clock::Time() + Random::Float(0, CheckSeconds);
    const int last = int(points.size()) - 1;
    if (mode == Mode::Diam || last < 1) return Play(stopState, true);
    // Picks a stretch by its first point. With five points and appearsOn at 2 it is 0 or 1;
    // without a limit it goes up to 3, so that a next point exists.
    idx = Random::Int(0, (appearsOn > 0 ? std::min(appearsOn, last) : last) - 1);
    // The same stretch walked backwards: from 2 towards 3 becomes from 3 towards 2.
    if (mode == Mode::BolakBalik && Random::Int(0, 1)) {
        ++idx;
        dir = -1;
    }
    const bool onStreet = OnStreet();  // nobody appears there
    // May change idx, so the two points are read only after this.
    if (onStreet) idx = Kerb(true);
    const float3 from = points[idx], to = points[idx + dir];
    Owner().SetLocalPosition(onStreet ? from : Blend(from, to, Random::Float()));
    Face(to - from, 1);
    Play(moveState, true);
}

// Needs two points, which Check makes sure of. They may be those of a way he has taken over since.
void NPCAgent::Respawn() {
    waiting = coasting = false;
    idx = 0;
    dir = 1;
    Owner().SetLocalPosition(points[0]);
    Face(points[1] - points[0], 1);
    Show();
    Play(moveState, true);
}

void NPCAgent::Show() {
    toNextLook = 0;  // who knows what has come there
    if (body) body->SetActive(near && !waiting);
}

void NPCAgent::Play(const std::string& state, bool randomTime) {
    current = state;
    if (!anim || !anim->Working()) return;
    // Steps keep pace with the ground he covers. Those who stand get slightly different speeds, so
    // that they don't move in unison.
    anim->speed = state == moveState && mode != Mode::Diam ? std::max(speed / animBaseSpeed, 0.1f)
                                                           : Random::Float(0.9f, 1.1f);
    // A random moment is for somebody who appears, the fade for a change that is seen.
    if (randomTime)
        anim->Play(state, Random::Float());
    else
        anim->CrossFade(state, FadeSeconds);
}

void NPCAgent::EnsureState() {
    // During a fade the animator is left alone, as it may still be on its way to the right state.
    if (anim && anim->Working() && !current.empty() && !anim->Fading() && anim->State() != current)
        Play(current, true);
}

void NPCAgent::SetNear(bool isNear) {
    if (isNear == near) return;
    near = isNear;
    // Out of sight nobody is left standing on a street.
    if (!near && OnStreet() && mayCross) {
        // Without leave to cross he still stands at the kerb and needs no moving.
        idx = Kerb(false);
        Owner().SetLocalPosition(points[idx]);
    }
    Show();
    // Comes after Show, because Play gives up on an animator that isn't working.
    if (near && !waiting) Play(current.empty() ? stopState : current, true);
}

// Takes a direction in the parent's space. A share of 1 turns him at once; a direction with almost
// no level part leaves him as he is.
void NPCAgent::Face(float3 direction, float share) {
    const float3 ahead = Level(direction);
    if (glm::dot(ahead, ahead) < 1e-5f) return;
    Owner().SetLocalRotation(
        glm::slerp(Owner().LocalRotation(), LookAlong(ahead), std::min(share, 1.0f)));
}

// Points are kept in the parent's space, while camera and physics need the world's.
float3 NPCAgent::InWorld(float3 point) const {
    return Owner().Parent() ? Owner().Parent()->ToWorld(point) : point;
}

void NPCAgent::Check() {
    constexpr float LongestCoast = 400, Beyond = 5;
    nextCheck = Clock::Time() + CheckSeconds;
    const float away = FromEye(Owner().Position());
    SetNear(!Eye() || away < ActiveDist());
    if (near && !waiting) EnsureState();
    // He returns only where the beginning of his way is out of sight, at least 5 beyond the
    // distance at which people are shown.
    if (waiting && points.size() > 1 &&
        (!Eye() || FromEye(InWorld(points[0])) > std::max(respawnDistance, ActiveDist() + Beyond)))
        Respawn();
    // Stands after the return above, so whoever starts to wait here stays away at least until the
    // next check.
    if (coasting && (!Eye() || away > ActiveDist() || coastDist > LongestCoast)) {
        coasting = false;
        waiting = true;
        Show();
    }
}

// ---- On his way ----

void NPCAgent::OnFrame(float dt) {
    constexpr float Stride = 0.3f;
    if (Clock::Time() >= nextCheck) Check();
    if (waiting) return;
    // Who goes round and round does so unseen as well: he comes back, and so the streets around
    // somebody who stands still don't grow empty.
    if (!near && !coasting) {
        // Goes straight to Advance: unseen, he heeds neither signals nor vehicles.
        if (Circles()) Advance(dt);
        return;
    }
    toNextLook -= dt;
    looksNow = toNextLook <= 0;
    if (looksNow) toNextLook = LooksEvery;
    if (mode != Mode::Diam && points.size() > 1) {
        // Leaves before MakeWay, so someone coasting is not pushed aside but stops in Held.
        if (coasting) return Coast(dt);
        if (pause > 0) {
            pause -= dt;
            if (pause <= 0) Play(moveState);
        } else if (glm::length(pushed) > Stride && !OnStreet()) {
            LetPass(dt);
        } else {
            Walk(dt);
            StepAside(dt);
        }
    }
    MakeWay(dt);
}

// Whether a vehicle stands there, or in a moment will.
bool NPCAgent::Held(float3 ahead) {
    constexpr float Sees = 1.5f, Wide = 0.3f;
    const float3 from = Owner().Position() + float3(0, Chest, 0);
    if (looksNow) {
        // A ball at the height of his chest, so that low things don't stop him.
        blocked = bool(Physics::Sweep(
            Physics::Sphere{from, Wide}, ahead, Sees, {.layers = Vehicles, .triggers = false}));
    }
    return blocked;
}

void NPCAgent::Walk(float dt) {
    const float3 to = points[idx + dir] - Owner().LocalPosition();
    // Once given, leave lasts until he is off the street. A signal that changes halfway doesn't
    // stop him there.
    if (OnStreet() && !mayCross) mayCross = signal->MayGo();
    const float3 ahead = Owner().Parent() ? Owner().Parent()->Rotation() * Unit(to) : Unit(to);
    if ((OnStreet() && !mayCross) || Held(ahead)) {
        // Asked first, as otherwise the fade would start anew in each frame.
        if (current != stopState) Play(stopState);
        return;
    }
    if (current != moveState) Play(moveState);
    Advance(dt);
}

void NPCAgent::Advance(float dt) {
    constexpr float Turns = 6;
    const float3 to = points[idx + dir] - Owner().LocalPosition();
    const float away = glm::length(to), step = speed * dt;
    // Also catches a distance of 0, by which the other branch would divide.
    if (away <= step) {
        Owner().SetLocalPosition(points[idx + dir]);
        Arrive();
    } else {
        Owner().SetLocalPosition(Owner().LocalPosition() + to * (step / away));
    }
    // Still the direction of the stretch just walked, even if Arrive has chosen the next.
    Face(to, Turns * dt);
}

void NPCAgent::Arrive() {
    idx += dir;
    if (!OnStreet()) mayCross = false;
    if (idx > 0 && idx + 1 < std::ssize(points)) return;
    if (mode != Mode::BolakBalik) return EndOfPath();
    dir = -dir;
    pause = Random::Float(pauseRange.x, pauseRange.y);
    Play(stopState);
}

// Goes on along a way that begins near by in the same direction; his own, if it leads back.
void NPCAgent::EndOfPath() {
    if (Circles()) {
        // From the last point he walks on to points[1], so a circle should end where it begins.
        idx = 0;
        return;
    }
    constexpr float Reach = 14, Along = 0.7f;
    const float3 ahead = Unit(Level(Owner().Forward()));
    const NPCAgent* next = nullptr;
    // Starts as the limit and shrinks with each find, so one comparison serves both.
    float nearest = Reach;
    for (const NPCAgent* other : cyclists) {
        if (other->points.size() < 2 || !other->Owner().Parent()) continue;
        const float3 begin = other->InWorld(other->points[0]),
                     way = Level(other->InWorld(other->points[1]) - begin);
        const float away = glm::distance(begin, Owner().Position());
        // At 0.7 the ways may differ by about 45 degrees. The length is tested first, because a
        // way without one has no direction.
        if (glm::length(way) < 0.01f || glm::dot(ahead, Unit(way)) < Along || away >= nearest)
            continue;
        nearest = away;
        next = other;
    }
    idx = 0;
    dir = 1;
    if (next) {
        // Parent and points have to change together, since the points mean nothing in another
        // parent's space. He then heads for the second point from where he is.
        Owner().SetParent(next->Owner().Parent());
        points = std::vector(next->points);
        return;
    }
    coasting = true;
    coastDist = 0;
    coastDir = ahead;
}

void NPCAgent::Coast(float dt) {
    constexpr float Above = 3, Reach = 8, Turns = 4;
    if (Held(coastDir)) return;
    coastDist += speed * dt;
    float3 place = Owner().Position() + coastDir * (speed * dt);
    const Among ground{
        .layers = MaskOf(Layers::Road, Layers::Terrain, Layers::Default), .triggers = false};
    // Begins 3 above him and reaches 8 down, so it finds ground up to 5 below. Where there is none
    // he keeps his height.
    if (const auto hit = Physics::Ray(place + float3(0, Above, 0), {0, -1, 0}, Reach, ground))
        place.y = hit->point.y;
    Owner().SetPosition(place);
    Owner().SetRotation(
        glm::slerp(Owner().Rotation(), LookAlong(coastDir), std::min(Turns * dt, 1.0f)));
}

// Past others. Everybody keeps left, as on the road; who overtakes passes on the right.
float NPCAgent::SideToPass() const {
    constexpr float Sees = 2.2f, Beside = -0.6f, Room = 0.6f;
    float side = 0;
    for (const NPCAgent* other : all) {
        if (other == this || !other->near || other->waiting) continue;
        const float3 way = Owner().ToLocal(other->Owner().Position());
        if (way.z < Beside || way.z > Sees || std::abs(way.x) > Room || std::abs(way.y) > 1)
            continue;
        const bool sameWay = glm::dot(other->Owner().Forward(), Owner().Forward()) > 0;
        // Somebody coming towards him decides at once. One going the same way is only noted, in
        // case another comes towards him.
        if (!sameWay) return -Room / 2;
        // Whoever is beside or behind him is the one to step aside.
        if (way.z > 0) side = Room / 2;
    }
    return side;
}

void NPCAgent::StepAside(float dt) {
    constexpr float Seconds = 0.35f, Wide = 0.25f, Ahead = 1.2f;
    if (looksNow) {
        wantedAside = SideToPass();
        const float3 there = Owner().ToWorld({wantedAside, Chest, 0});
        const Physics::Capsule room{there, there + Owner().Forward() * Ahead, Wide};
        // Rather than brush along a wall he stays in line.
        if (wantedAside != 0 &&
            !Physics::Overlaps(room, {.layers = MaskOf(Layers::Building)}).empty())
            wantedAside = 0;
    }
    aside = Damp(aside, wantedAside, stepping, Seconds, dt);
}

// To the nearer side, unless something is there. Who stands beside the vehicle already stays on
// his side. A truck on the footpath he sees coming, and is gone in time.
float3 NPCAgent::WayOut(const Collider& vehicle) const {
    constexpr float Room = 0.45f, Wide = 0.2f, Seconds = 0.45f;
    const Object& object = vehicle.Owner();
    const Bounds size = vehicle.Local();
    // The way is measured from his place on the path, but the side is chosen by where his body
    // stands now. Otherwise he might change sides while already stepping out.
    const float3 place = Owner().Position(), at = object.ToLocal(place),
                 stands = object.ToLocal(place + pushed);
    const auto* moving = vehicle.Whole().Get<RigidBody>();
    // Taken along the vehicle's own axis and negative in reverse, so that only people on the side
    // it moves towards notice it early.
    const float speed = moving ? glm::dot(moving->Velocity(), object.Forward()) : 0,
                comes = OnStreet() || object.Layer() == Layers::Traffic ? 0 : speed * Seconds,
                away = std::max(size.low.z - at.z, at.z - size.high.z) - Room,
                reach = at.z > size.Centre().z ? std::max(comes, 0.0f) : std::max(-comes, 0.0f);
    // At 10 m/s it is noticed 4.5 ahead. With 2.25 still free he has gone half his way. Away above
    // 0 means a reach above 0 here, so the division holds.
    if (away > reach) return float3(0);
    const float share = away > 0 ? 1 - away / reach : 1;
    const auto wayTo = [&](bool right) {
        const float way = (right ? size.high.x + Room : size.low.x - Room) - at.x;
        // Nothing if he is already past that side.
        return (way > 0) == right ? object.Right() * way : float3(0);
    };
    const bool right = stands.x > size.Centre().x;
    const float3 nearer = wayTo(right);
    if (nearer == float3(0) || stands.x < size.low.x || stands.x > size.high.x)
        return nearer * share;
    // Other vehicles and buildings block the way; the one he avoids is left out, as he may be
    // standing within it.
    const auto free = [&](float3 way) {
        const float3 chest = place + float3(0, Chest, 0);
        return Physics::Overlaps(Physics::Capsule{chest, chest + way, Wide},
            {.layers = Vehicles | MaskOf(Layers::Building),
                .triggers = false,
                .without = &vehicle.Whole()})
            .empty();
    };
    const float3 farther = wayTo(!right);
    // The farther side is taken only if it is free and the nearer is not.
    return (free(nearer) || !free(farther) ? nearer : farther) * share;
}

// Whoever drives on the footpath finds nobody under the wheels: all step to the side.
void NPCAgent::MakeWay(float dt) {
    constexpr float Notices = 4, GoesBack = 1.2f;
    if (!body) return;
    if (looksNow) {
        const auto found = Physics::Overlaps(
            Physics::Sphere{Owner().Position() + float3(0, Chest, 0), Notices},
            {.layers = Vehicles, .triggers = false});
        // Kept until the next look. Colliders may be gone by then, hence the test of each below.
        vehicles.assign(found.begin(), found.end());
    }
    float3 wanted{0};
    for (const Ref<Collider>& each : vehicles) {
        const float3 way = each ? WayOut(*each) : float3(0);
        // The longest way counts, not the sum, as two vehicles side by side could otherwise push
        // him too far.
        if (glm::length(way) > glm::length(wanted)) wanted = way;
    }
    const float3 before = pushed;
    // Outwards he follows at once, since the vehicle's approach already sets the pace. Only the
    // way back is slowed.
    if (glm::length(wanted) > glm::length(pushed))
        pushed = wanted;
    else
        pushed = MoveTowards(pushed, wanted, GoesBack * dt);
    sidestep = pushed - before;
    // Pushed is kept in the world's directions and has to be turned into his own; aside already
    // is. So he stays put beside a vehicle even if he turns.
    body->SetLocalPosition(
        glm::inverse(Owner().Rotation()) * float3(pushed.x, 0, pushed.z) + float3(aside, 0, 0));
}

// Steps out of its way, waits beside it, and walks back.
void NPCAgent::LetPass(float dt) {
    constexpr float Turns = 6, Slowest = 0.5f;
    // Compares speeds, half a metre a second, whatever the length of a frame. The step is that of
    // the frame before, as MakeWay runs after this.
    const bool steps = glm::length(sidestep) > Slowest * dt;
    const std::string& state = steps ? moveState : stopState;
    if (current != state) Play(state);
    if (!steps) return;
    const Object* parent = Owner().Parent();
    // The step is in the world's directions, but Face expects the parent's.
    Face(parent ? glm::inverse(parent->Rotation()) * sidestep : sidestep, Turns * dt);
}
