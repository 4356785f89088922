/*
 * Checks the promises of Event: the order of calls, the end of listening with the subscription,
 * changes to the list or the event itself during a raise, and listeners that throw.
 */
#include "engine/base/Event.h"

#include "engine/base/Log.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

namespace {

TEST(Event, CallsInOrderForAsLongAsSomebodyListens) {
    Event<int> event;
    // Nobody has listened yet, so there is no list at all.
    event(1);
    std::string calls;
    Subscription first = event.Listen([&](int n) { calls += "a" + std::to_string(n); });
    {
        const Subscription second = event.Listen([&](int n) { calls += "b" + std::to_string(n); });
        event(2);
    }
    event(3);
    EXPECT_TRUE(event.HasListeners());
    first.reset();
    event(4);
    EXPECT_FALSE(event.HasListeners());
    // "b3" is missing because the second subscription ended with its block.
    EXPECT_EQ(calls, "a2b2a3");
}

TEST(Event, LetsListenersComeAndGoWhileItIsRaised) {
    Event<> event;
    std::string calls;
    Subscription second, late;
    Subscription first = event.Listen([&] {
        calls += "a";
        // The list holds weak pointers, so the second listener is already gone when its turn
        // comes.
        second.reset();
        // The number of calls was fixed before the first one, so "c" waits for the next raise.
        late = event.Listen([&] { calls += "c"; });
        first.reset();  // what the listener holds lives until it returns
        calls += "A";
    });
    second = event.Listen([&] { calls += "b"; });
    event();
    EXPECT_EQ(calls, "aA");
    event();
    EXPECT_EQ(calls, "aAc");
}

TEST(Event, OutlivesItsOwnEndWhileItIsRaised) {
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    const Subscription first = event->Listen([&] { event.reset(); });
    const Subscription second = event->Listen([&] { calls++; });
    (*event)();
    // The raise holds the list itself, so the second listener is still reached after the event is
    // gone.
    EXPECT_EQ(calls, 1);
}

TEST(Event, RunsTheRestWhenOneFails) {
    Event<> event;
    int calls = 0;
    std::vector<std::string> errors;
    const Subscription log = Log::OnMessage.Listen(
        [&](const LogMessage& message) { errors.push_back(message.text); });
    const Subscription bad = event.Listen([] { throw std::runtime_error("no such bus"); });
    const Subscription good = event.Listen([&] { calls++; });
    event();
    EXPECT_EQ(calls, 1);
    // The exception goes to the log and does not reach whoever raised the event.
    EXPECT_EQ(errors, std::vector<std::string>{"[Event] no such bus"});
}

}  // namespace
