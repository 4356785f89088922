/*
 * Checks when routines go on, end and free what they hold. Frame() plays one frame: the clock
 * first, then the waits that need no picture, then a "drawing" mark, then those that do. Routines
 * write to the same steps, so the place of their words around that mark shows in which half of the
 * frame they ran. Shared pointers passed into routines tell by their use count whether the
 * coroutine frames are gone.
 */
#include "engine/sequences/Routine.h"

#include "engine/base/TestWorld.h"
#include "engine/sequences/Waits.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Sequences : public TestWorld {
protected:
    void Frame(float seconds = 0.5f) {
        Clock::Step(seconds);
        RoutineList::StepAll();
        steps.push_back("drawing");
        RoutineList::StepDrawn();
    }
    std::vector<std::string> Steps() { return std::exchange(steps, {}); }

    std::vector<std::string> steps;
    // Declared after steps, so it is destroyed first and stops the routines while the vector they
    // refer to still exists.
    RoutineList list{"Test"};
};

TEST_F(Sequences, RunAtOnceUpToTheirFirstWaitThenFrameByFrame) {
    list.Start([](auto& steps) -> Routine {
        steps.push_back("inside the call");
        co_await NextFrame();
        steps.push_back("next frame");
        co_await FrameDrawn();
        steps.push_back("drawn");
        co_await Seconds(1);
        steps.push_back("a second later");
    }(steps));
    EXPECT_THAT(Steps(), ElementsAre("inside the call"));

    RoutineList::StepAll();  // the rest of the frame in which it was started
    EXPECT_THAT(Steps(), IsEmpty());

    Frame();
    EXPECT_THAT(Steps(), ElementsAre("next frame", "drawing", "drawn"));
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("drawing"));
    // Seconds(1) was begun in the first of these half-second frames: if that was at 0.5, it ends
    // at 1.5, which this third one reaches.
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("a second later", "drawing"));
    EXPECT_TRUE(list.Empty());
}

TEST_F(Sequences, OnlyRealSecondsRunOnAtTimeScale0) {
    list.Start([](auto& steps) -> Routine {
        co_await RealSeconds(1);
        steps.push_back("real");
        co_await Seconds(1);
        steps.push_back("scaled");
    }(steps));
    Clock::SetScale(0);
    for (int i = 0; i < 5; ++i)
        Frame();
    EXPECT_THAT(Steps(), testing::Contains("real"));

    // Seconds(1) got its end while scaled time stood still, so it needs two half-second frames
    // from here.
    Clock::SetScale(1);
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("drawing"));
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("scaled", "drawing"));
}

// held is not read here. The copy lives in the coroutine's frame, so its use count tells when that
// frame is destroyed.
Routine Inner(std::vector<std::string>& steps, std::shared_ptr<int> held, int frames) {
    steps.push_back("inner begins");
    if (frames > 0) co_await Frames(frames);
    steps.push_back("inner ends");
}

Routine Outer(std::vector<std::string>& steps, std::shared_ptr<int> held, int frames) {
    co_await Inner(steps, held, frames);
    steps.push_back("outer ends");
}

TEST_F(Sequences, GoOnWhenTheRoutineThatTheyWaitForHasEnded) {
    list.Start(Outer(steps, {}, 0));
    EXPECT_THAT(Steps(), ElementsAre("inner begins", "inner ends", "outer ends"));

    list.Start(Outer(steps, {}, 1));
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("inner begins", "inner ends", "outer ends", "drawing"));
}

TEST_F(Sequences, FreeWhatTheyHoldWhenStopped) {
    const auto held = std::make_shared<int>();
    const Sequence sequence = list.Start(Outer(steps, held, 1));
    EXPECT_TRUE(sequence.Running());
    EXPECT_GT(held.use_count(), 1);

    list.Stop(sequence);
    // The global list of started routines keeps this one until the next step, so the answer comes
    // from its cleared list pointer, not from an expired weak pointer.
    EXPECT_FALSE(sequence.Running());
    EXPECT_EQ(held.use_count(), 1);
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("inner begins", "drawing"));
}

TEST_F(Sequences, ThatStopThemselvesRunOnToTheirNextWait) {
    list.Start([](auto& list, auto& steps) -> Routine {
        co_await NextFrame();
        list.StopAll();
        steps.push_back("still here");
        // A stopped routine ends at its next co_await even if that is for another routine: Inner
        // does not get to its first line.
        co_await Inner(steps, {}, 0);
        steps.push_back("never");
    }(list, steps));
    Frame();
    Frame();
    EXPECT_THAT(Steps(), ElementsAre("still here", "drawing", "drawing"));
}

TEST_F(Sequences, ThatThrowEndAloneWithAllThatWaitForThem) {
    const auto held = std::make_shared<int>();
    const auto broken = [](std::shared_ptr<int>) -> Routine {
        co_await NextFrame();
        throw std::runtime_error("no fuel");
    };
    const Sequence sequence = list.Start([](auto broken, auto held, auto& steps) -> Routine {
        co_await broken(held);
        steps.push_back("never");
    }(broken, held, steps));
    // This one throws from Ready() and not from its own code, so it is ended without being
    // resumed.
    list.Start([]() -> Routine { co_await Until([]() -> bool { throw 1; }); }());
    list.Start(Outer(steps, {}, 1));
    Steps();

    Frame();
    EXPECT_THAT(Steps(), ElementsAre("inner ends", "outer ends", "drawing"));
    EXPECT_FALSE(sequence.Running());
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_TRUE(list.Empty());
}

}  // namespace
