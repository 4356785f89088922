#include "driving/town/level_crossings/PerlintasanCycle.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"

void PerlintasanCycle::SetArms(float angle) {
    for (const Ref<Object>& arm : arms) {
        if (arm) arm->SetLocalRotation(Euler(angle, 0));
    }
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
    co_await Seconds(Random::Float(Soonest, intervalRange.y));
    for (;;) {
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

    const float ahead = std::max(warningTime - armMoveTime, 0.0f);
    if (train)
        co_await PassTrain(ahead);
    else
        co_await Seconds(ahead + WithoutTrain);
    co_await Seconds(AfterTrain);

    if (bell) bell->Stop();
    co_await MoveArms(0, openAngle);
    SetBlockers(false);
    busy = false;
}

Routine PerlintasanCycle::MoveArms(float from, float to) {
    for (float time = 0; time < armMoveTime; time += Clock::FrameTime()) {
        SetArms(Blend(from, to, time / armMoveTime));
        co_await NextFrame();
    }
    SetArms(to);
}

void PerlintasanCycle::MoveTrain() {
    train->SetLocalPosition(train->LocalPosition() + float3(0, 0, trainSpeed * Clock::FrameTime()));
}

// Until its tail is well past the road. The rest of its way it runs beside whatever comes next.
Routine PerlintasanCycle::PassTrain(float secondsAhead) {
    const float3 place = train->LocalPosition();
    train->SetLocalPosition({place.x, place.y, std::max(trainStartZ, -trainSpeed * secondsAhead)});
    train->SetActive(true);
    while (train && (TrainZ() - trainLength < 0.25f * trainEndZ || TrainZ() < 0.5f * trainEndZ)) {
        MoveTrain();
        if (TrainZ() > trainEndZ + trainLength) break;
        co_await NextFrame();
    }
    Start(RunOut());
}

Routine PerlintasanCycle::RunOut() {
    while (train && TrainZ() < trainEndZ + trainLength) {
        MoveTrain();
        co_await NextFrame();
    }
    if (train) train->SetActive(false);
}
