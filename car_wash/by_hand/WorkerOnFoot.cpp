/*
 * Moves the worker over level ground, frame by frame, in routines that a caller awaits. WalkAround
 * splits the way into legs round the car and gives each to WalkTo, which leaves very short ones to
 * SideStep. Planning is done in the car's own flat coordinates, through InCar and OnGround, which
 * need a car to be set; without one WalkAround goes straight.
 */
#include "car_wash/by_hand/WorkerOnFoot.h"

#include "car_wash/by_hand/AroundCar.h"
#include "engine/base/Clock.h"

namespace {

using Action = WorkerAnimationController::Action;

constexpr float3 Up{0, 1, 0}, Flat{1, 0, 1};

}  // namespace

float WorkerOnFoot::Distance(float3 a, float3 b) {
    return glm::distance(a * Flat, b * Flat);
}

Routine WorkerOnFoot::WalkAround(float3 target, float stopDistance) {
    constexpr int MostCorners = 4;
    if (car) {
        const AroundCar around(*car);
        const float2 here = InCar(Owner().Position()), clear = around.Clear(here);
        // If he stands too close to the car he first steps clear of it, unless the target is
        // within arm's length.
        if (clear != here && glm::distance(here, InCar(target)) > ArmsLength)
            co_await SideStep(OnGround(clear), 0.04f);
        // The next corner is worked out from where he really is after each leg, and the limit ends
        // the search even if corners keep coming.
        for (int i = 0; i < MostCorners; ++i) {
            const auto corner = around.Detour(
                around.Clear(InCar(Owner().Position())), around.Clear(InCar(target)));
            if (!corner) break;
            co_await WalkTo(OnGround(*corner), 0.2f);
        }
    }
    co_await WalkTo(target, stopDistance);
}

Routine WorkerOnFoot::WalkTo(float3 target, float stopDistance) {
    constexpr float SlowsFrom = 0.6f, Least = 0.35f, Aside = 0.25f, OneStep = 0.5f;
    constexpr float SetsOff = 4;  // metres a second, in each second
    target.y = Owner().Position().y;
    animCtl->ClearSurfaceTarget();
    if (Distance(Owner().Position(), target) < OneStep) {
        co_await SideStep(target, stopDistance);
        co_return;
    }
    animCtl->Play(Action::None, 0.2f);
    float speed = 0;
    while (true) {
        const float3 way = target - Owner().Position();
        const float left = glm::length(way), seconds = Clock::FrameTime();
        if (left <= stopDistance) break;
        Turn(way, turnSpeed * seconds);
        const float ahead = Clamp01(glm::dot(Unit(way), Owner().Forward()));
        // With 0.3 m left he goes at 0.3 / 0.6 + 0.35 = 0.85 of full pace; the 0.35 keeps him from
        // creeping towards the end forever. Facing away from the target he keeps a quarter of it.
        const float pace = walkSpeed * std::min(1.0f, left / SlowsFrom + Least) *
                           std::lerp(Aside, 1.0f, ahead);
        speed = std::min(pace, speed + SetsOff * seconds);
        // He goes where he faces, so a turn becomes a curve, and no step is longer than the way
        // left.
        Owner().SetPosition(
            Owner().Position() + Owner().Forward() * std::min(speed * seconds, left));
        animCtl->SetSpeed(speed / walkSpeed);
        co_await NextFrame();
    }
    animCtl->SetSpeed(0);
}

// Too near for a walk: he keeps facing the car.
Routine WorkerOnFoot::SideStep(float3 target, float stopDistance) {
    constexpr float Speed = 0.65f;
    animCtl->Play(Action::None, 0.3f);
    animCtl->SetSpeed(0);
    while (Distance(Owner().Position(), target) > stopDistance) {
        Follow(target, Speed * Clock::FrameTime());
        co_await NextFrame();
    }
}

Routine WorkerOnFoot::FaceTo(float3 place) {
    constexpr float OnTheSpot = 0.6f, Near = 3, TooClose = 0.01f, TurningStep = 0.15f;
    const float3 way = (place - Owner().Position()) * Flat;
    // Right above or below him there is no direction to turn to.
    if (glm::length(way) < TooClose) co_return;
    const auto off = [&] { return std::abs(SignedAngle(Owner().Forward(), way, Up)); };
    while (off() > Near) {
        Turn(way, OnTheSpot * turnSpeed * Clock::FrameTime());
        animCtl->SetSpeed(TurningStep);
        co_await NextFrame();
    }
    animCtl->SetSpeed(0);
}

void WorkerOnFoot::Turn(float3 towards, float degrees) {
    // Heading 0 is along z and 90 along x, hence x before z.
    const float heading = glm::degrees(std::atan2(towards.x, towards.z));
    Owner().SetRotation(Euler(0, MoveAngle(EulerOf(Owner().Rotation()).y, heading, degrees)));
}

void WorkerOnFoot::Follow(float3 target, float step) {
    target.y = Owner().Position().y;
    Owner().SetPosition(MoveTowards(Owner().Position(), target, step));
}

float2 WorkerOnFoot::InCar(float3 place) const {
    const float3 local = car->Owner().ToLocal(place);
    // The second number is the car's z, which OnGround puts back in its place.
    return {local.x, local.z};
}

float3 WorkerOnFoot::OnGround(float2 inCar) const {
    const float3 place = car->Owner().ToWorld({inCar.x, 0, inCar.y});
    return {place.x, Owner().Position().y, place.z};
}

// So near that he reaches it, and no nearer.
float3 WorkerOnFoot::BesideCar(float3 place) const {
    constexpr float Knees = 0.16f;
    return OnGround(AroundCar(*car).Clear(InCar(place), Knees));
}
