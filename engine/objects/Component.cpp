#include "engine/objects/Component.h"

#include "engine/objects/Calls.h"
#include "engine/objects/Object.h"
#include "engine/sequences/Waits.h"

namespace {

template <class Delay> Routine Later(Delay delay, std::function<void()> action) {
    co_await delay;
    action();
}

}  // namespace

int detail::NextTypeIndex() {
    static int next = 0;
    return next++;
}

Scene& Component::GetScene() const {
    return owner->GetScene();
}

void Component::SetEnabled(bool on) {
    enabled = on;
    Calls::Update(*this);
}

Sequence Component::Start(Routine routine) {
    if (!owner->ActiveInScene()) return {};
    if (!routines) routines = std::make_unique<RoutineList>(type->name);
    return routines->Start(std::move(routine));
}

void Component::Stop(const Sequence& sequence) {
    if (routines) routines->Stop(sequence);
}

void Component::StopAll() {
    if (routines) routines->StopAll();
}

Sequence Component::After(float seconds, std::function<void()> action) {
    return Start(Later(Seconds(seconds), std::move(action)));
}

Sequence Component::AfterReal(float seconds, std::function<void()> action) {
    return Start(Later(RealSeconds(seconds), std::move(action)));
}
