/*
 * Runs a crossing as a chain of routines. Run waits, and starts a Cycle when the player is near:
 * bell, blockers, arms down, train, arms up. OnFrame works beside it and lifts the arms while
 * somebody is between them. The cycle only states the angle it wants; the angle the arms really
 * have is kept apart, so that they can catch up afterwards.
 */
#include "driving/town/level_crossings/PerlintasanCycle.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

void PerlintasanCycle::SetArms(float angle) {
    // Arms that are up for somebody follow later: see OnFrame.
    const bool follow = armAngle == wantedAngle && !(busy && SomebodyWithin(armsAway));
    // Stored even if the arms don't follow, since OnFrame brings them there later. It must come
    // after the test above, which asks whether they had reached the previous angle.
    wantedAngle = angle;
    if (!follow) return;
    armAngle = angle;
    TurnArms();
}

void PerlintasanCycle::TurnArms() {
    for (const Ref<Object>& arm : arms) {
        if (arm) arm->SetLocalRotation(Euler(armAngle, 0));
    }
}

void PerlintasanCycle::OnFrame(float dt) {
    const float angle = busy && SomebodyWithin(armsAway) ? openAngle : wantedAngle;
    if (armAngle == angle) return;
    // At the usual values 82 degrees in 3 seconds, as fast as the cycle moves them.
    armAngle = MoveTowards(armAngle, angle, std::abs(openAngle) / armMoveTime * dt);
    TurnArms();
}

// The train and the arms are no bodies of their own.
bool PerlintasanCycle::SomebodyWithin(float alongRoad) const {
    constexpr float High = 3;
    const Object& place = Owner();
    // Raised by half its height to stand on the ground. For the arms it measures 10.4 along the
    // road and 7.2 across.
    const Physics::Cuboid road{
        place.ToWorld({0, High / 2, 0}), {2 * alongRoad, High, 2 * roadHalf}, place.Rotation()};
    // Colliders without a rigid body, such as fixed ground, don't count.
    return std::ranges::any_of(Physics::Overlaps(road, {.triggers = false}),
        [](const Collider* each) { return each->Whole().Get<RigidBody>() != nullptr; });
}

void PerlintasanCycle::SetBlockers(bool on) {
    for (const Ref<Object>& blocker : blockers) {
        if (blocker) blocker->SetActive(on);
    }
}

void PerlintasanCycle::OnStart() {
    SetArms(openAngle);
    SetBlockers(false);
    if (bell) {
        bell->playOnCreate = false;
        bell->loop = true;
        bell->Stop();
    }
    if (train) train->SetActive(false);
    Start(Run());
}

Routine PerlintasanCycle::Run() {
    constexpr float Soonest = 15;
    // The first train may come sooner than the usual interval allows.
    co_await Seconds(Random::Float(Soonest, intervalRange.y));
    for (;;) {
        // If the player is far away, this turn is skipped and a new interval drawn. The interval
        // counts from the end of a cycle, not from its beginning.
        if (PlayerIsNear() && !busy) co_await Cycle();
        co_await Seconds(Random::Float(intervalRange.x, intervalRange.y));
    }
}

bool PerlintasanCycle::PlayerIsNear() {
    if (!player) player = FirstTagged("Player");
    return player && glm::distance(player->Position(), Owner().Position()) < activeDistance;
}

Routine PerlintasanCycle::Cycle() {
    constexpr float WithoutTrain = 6, AfterTrain = 1.5f;
    busy = true;
    if (bell) bell->Play();
    SetBlockers(true);
    co_await MoveArms(openAngle, 0);

    // Of the 7 seconds of warning the arms have used 3, so the train is still 4 away.
    const float ahead = std::max(warningTime - armMoveTime, 0.0f);
    if (train)
        co_await PassTrain(ahead);
    else
        co_await Seconds(ahead + WithoutTrain);
    co_await Seconds(AfterTrain);

    if (bell) bell->Stop();
    co_await MoveArms(0, openAngle);
    // The blockers go only when the arms are up again, just as they came before the arms went
    // down.
    SetBlockers(false);
    busy = false;
}

Routine PerlintasanCycle::MoveArms(float from, float to) {
    for (float time = 0; time < armMoveTime; time += Clock::FrameTime()) {
        SetArms(Blend(from, to, time / armMoveTime));
        co_await NextFrame();
    }
    // The loop ends short of the full time, so the last angle is set exactly here.
    SetArms(to);
}

// It stops before whoever stands on the track, if it still can.
void PerlintasanCycle::MoveTrain() {
    constexpr float Gains = 2, Brakes = 6, Hardest = 9;  // m/s each second
    constexpr float HalfTrain = 2, StopsBefore = 3;
    // Room is what is left to a point 3 before the road's edge, at -6.6. With the front at -30
    // that is 23.4.
    const float dt = Clock::FrameTime(), room = -roadHalf - StopsBefore - TrainZ();
    // Once the front is across the road it no longer waits.
    const bool waits = TrainZ() < roadHalf && SomebodyWithin(HalfTrain);
    // The speed from which it can still brake within the room: 23.4 allow about 16.8 m/s. It may
    // slow down harder than this assumes, and so can keep to the falling limit.
    const float allowed = waits ? std::sqrt(2 * Brakes * std::max(room, 0.0f)) : trainSpeed;
    speed = MoveTowards(
        speed, std::min(allowed, trainSpeed), (speed > allowed ? Hardest : Gains) * dt);
    train->SetLocalPosition(train->LocalPosition() + float3(0, 0, speed * dt));
}

// Until its tail is well past the road. The rest of its way it runs beside whatever comes next.
Routine PerlintasanCycle::PassTrain(float secondsAhead) {
    const float3 place = train->LocalPosition();
    // Placed so that it reaches the road in time: 22 m/s for 4 seconds puts it at -88, but never
    // farther out than its start.
    train->SetLocalPosition({place.x, place.y, std::max(trainStartZ, -trainSpeed * secondsAhead)});
    speed = trainSpeed;
    train->SetActive(true);
    while (train && (TrainZ() - trainLength < 0.25f * trainEndZ || TrainZ() < 0.5f * trainEndZ)) {
        MoveTrain();
        if (TrainZ() > trainEndZ + trainLength) break;
        co_await NextFrame();
    }
    // Started without waiting for it, so that the arms rise while the train still runs. The next
    // train must not come before this ends, since both routines move the same object.
    Start(RunOut());
}

Routine PerlintasanCycle::RunOut() {
    // The front goes on to 338, so that the tail has reached 260 before the train disappears.
    while (train && TrainZ() < trainEndZ + trainLength) {
        MoveTrain();
        co_await NextFrame();
    }
    if (train) train->SetActive(false);
}
