#include "engine/sequences/Routine.h"

#include "engine/base/Log.h"

#include <algorithm>

struct RunningRoutine : std::enable_shared_from_this<RunningRoutine> {
    RoutineList* list;  // none once it has ended or was stopped
    Routine routine;
    Routine::Handle innermost;  // goes on next
    Wait* wait = nullptr;       // what that one waits for; lives in its frame
    bool inside = false;        // its code is running just now

    RunningRoutine(RoutineList* list, Routine started) : list(list), routine(std::move(started)) {
        innermost = routine.handle;
        innermost.promise().running = this;
    }

    void GoOn() {
        inside = true;
        innermost.resume();
        inside = false;
        if (!list)
            routine = {};
        else if (routine.handle.done())
            Stop();
    }

    void GoOnIfReady(bool drawn) {
        if (!list || wait->NeedsPicture() != drawn) return;
        bool ready = false;
        try {
            ready = wait->Ready();
        } catch (...) {
            Fail();
        }
        if (ready) GoOn();
    }

    void Stop() {
        if (!list) return;
        std::erase(std::exchange(list, nullptr)->routines, shared_from_this());
        if (!inside) routine = {};
    }

    // In a catch block.
    void Fail() {
        if (list) Log::Thrown(list->owner);
        Stop();
    }
};

namespace {

// Never destroyed: what is left at the program's end may refer to things that are gone by then.
auto& started = *new std::vector<std::shared_ptr<RunningRoutine>>;

void Step(bool drawn) {
    // By index, since what goes on may start others. These join at the end and wait for the next
    // frame.
    const size_t count = started.size();
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<RunningRoutine> each = started[i];
        each->GoOnIfReady(drawn);
    }
    std::erase_if(started, [](const auto& each) { return !each->list; });
}

}  // namespace

std::coroutine_handle<> Routine::await_suspend(Handle outer) {
    RunningRoutine* running = outer.promise().running;
    if (!running->list) return std::noop_coroutine();  // stopped: this wait is where it ends
    handle.promise().running = running;
    handle.promise().outer = outer;
    return handle;
}

std::coroutine_handle<> Routine::promise_type::BackToOuter::await_suspend(
    Handle ended) const noexcept {
    const promise_type& promise = ended.promise();
    if (!promise.outer || !promise.running->list) return std::noop_coroutine();
    return promise.outer;
}

void Routine::promise_type::unhandled_exception() {
    running->Fail();
}

void Wait::await_suspend(Routine::Handle waiting) {
    RunningRoutine* running = waiting.promise().running;
    running->innermost = waiting;
    running->wait = this;
}

bool Sequence::Running() const {
    const auto routine = running.lock();
    return routine && routine->list;
}

Sequence RoutineList::Start(Routine routine) {
    Sequence sequence;
    const auto running = std::make_shared<RunningRoutine>(this, std::move(routine));
    sequence.running = running;
    routines.push_back(running);
    started.push_back(running);
    running->GoOn();
    return sequence;
}

void RoutineList::Stop(const Sequence& sequence) {
    const auto routine = sequence.running.lock();
    if (routine && routine->list == this) routine->Stop();
}

void RoutineList::StopAll() {
    while (!routines.empty())
        routines.back()->Stop();
}

void RoutineList::StepAll() {
    Step(false);
}

void RoutineList::StepDrawn() {
    Step(true);
}
