#include "bus_company/bodywork/CorvaDoor.h"

#include <utility>

void CorvaDoor::OnStart() {
    TakeRest();
    Move(moving);
}

void CorvaDoor::TakeRest() {
    if (std::exchange(rested, true)) return;
    closed = Owner().LocalPosition();
    if (step) stepIn = step->LocalPosition() + float3(stepOut, 0, 0);
    Show();
}

// A door at rest costs nothing.
void CorvaDoor::Move(bool on) {
    moving = on;
    SetEnabled(on);
}

std::shared_ptr<void> CorvaDoor::Keep() {
    std::shared_ptr<void> now = kept.lock();
    if (!now) kept = now = std::make_shared<char>();
    return now;
}

void CorvaDoor::SetOpen(bool open) {
    TakeRest();
    if (open == IsOpen() && !moving) return;
    shutsLater = !open && IsOpen() && !kept.expired();
    if (!shutsLater) target = open;
    Move(true);
}

void CorvaDoor::Snap(bool open) {
    TakeRest();
    opened = steppedOut = target = open;
    shutsLater = false;
    Show();
    Move(false);
}

void CorvaDoor::OnFrame(float dt) {
    if (shutsLater && kept.expired()) {
        shutsLater = false;
        target = 0;
    }
    dt *= std::max(SpeedMul, 1.0f);
    opened = MoveTowards(opened, target, dt / (plugSec + slideSec));
    if (!step)
        steppedOut = target;
    else if (target > 0 || opened == 0)
        steppedOut = MoveTowards(steppedOut, target, dt / stepSec);
    Show();
    if (opened == target && steppedOut == target && !shutsLater) Move(false);
}

void CorvaDoor::Show() {
    const float plugged = plugSec / (plugSec + slideSec);
    const float out = Clamp01(opened / plugged), left = 1 - out;
    const float outwards = target > 0 ? 1 - left * left : out * out;
    const float back = SmoothStep(plugged, 1, opened);
    Owner().SetLocalPosition(closed - float3(plugOut * outwards, 0, slide * back));
    if (step) step->SetLocalPosition(stepIn - float3(stepOut * SmoothStep(steppedOut), 0, 0));
}

CorvaDoor* CorvaDoor::Of(const Object* bus) {
    return bus ? bus->Below<CorvaDoor>(Find::All) : nullptr;
}

void CorvaDoor::Set(const Object* bus, bool open) {
    if (CorvaDoor* door = Of(bus)) door->SetOpen(open);
}

bool CorvaDoor::Busy(const Object* bus) {
    CorvaDoor* door = Of(bus);
    if (!door || !(door->IsOpen() || door->Moving())) return false;
    if (!door->Owner().ActiveInScene()) door->Snap(false);
    return door->IsOpen() || door->Moving();
}
