#pragma once

#include <coroutine>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

// What happens one after the other, written one below the other:
//
//   Routine Door::LetIn(Ref<Passenger> passenger) {
//       Open();
//       co_await Seconds(1.5f);
//       co_await Until([passenger] { return !passenger || passenger->Seated(); });
//       Close();
//   }
//
// A component starts it with Start(LetIn(passenger)). Another routine can wait for it:
// co_await LetIn(passenger). Take arguments by value: a reference outlives its caller's variable,
// and a lambda's captures die with the lambda.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();  // with it, every routine that it waits for
    }

    // For co_await: the outer routine goes on when this one has ended.
    bool await_ready() const { return !handle; }
    std::coroutine_handle<> await_suspend(Handle outer);
    void await_resume() const {}

private:
    friend struct RunningRoutine;
    explicit Routine(Handle handle) : handle(handle) {}
    Handle handle;
};

struct Routine::promise_type {
    struct RunningRoutine* running = nullptr;  // the started routine that this one is a part of
    Handle outer;                              // the one that waits for its end

    struct BackToOuter {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) const noexcept;
        void await_resume() const noexcept {}
    };

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    BackToOuter final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();
};

// Something to wait for. It is asked once a frame, after OnFrame, until it is ready; Waits.h has
// the usual ones. One that gives an answer (a load, a web page) brings its own await_resume.
class Wait {
public:
    virtual ~Wait() = default;
    virtual bool Ready() = 0;
    virtual bool NeedsPicture() const {
        return false;
    }  // asked once the frame is drawn, not before

    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle waiting);
    void await_resume() const {}
};

// A started routine, to ask after it or to stop it. Letting go of it does not stop the routine.
class Sequence {
public:
    bool Running() const;

private:
    friend class RoutineList;
    std::weak_ptr<RunningRoutine> running;
};

// The routines of one owner, whose name stands before what goes wrong in them. Components have one
// each: see Component::Start.
class RoutineList {
public:
    explicit RoutineList(std::string_view owner) : owner(owner) {}
    ~RoutineList() { StopAll(); }
    RoutineList(const RoutineList&) = delete;
    RoutineList& operator=(const RoutineList&) = delete;

    Sequence Start(Routine routine);  // runs at once up to its first wait
    // Nothing is called back, and what the routine holds is freed. One that stops itself runs on to
    // its next wait.
    void Stop(const Sequence& sequence);
    void StopAll();
    bool Empty() const { return routines.empty(); }

    // The routines of all lists go on, in the order in which they were started.
    static void StepAll();
    static void StepDrawn();  // those that wait for the picture

private:
    friend struct RunningRoutine;
    std::string_view owner;
    std::vector<std::shared_ptr<RunningRoutine>> routines;
};
