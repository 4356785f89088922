#include "engine/window/Run.h"

#include "engine/base/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/window/FramePace.h"
#include "engine/window/OnlyGame.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <future>
#include <optional>
#include <thread>

namespace {

std::string story;  // of one game
void (*endIt)();

class Player : public Component {
public:
    void OnFrame(float) override {
        story += "frame ";
        endIt();
    }
    void OnQuit() override { story += "saved"; }
};

class RunTest : public TestWorld {
protected:
    // Without a display the game runs just the same, and starts sooner.
    RunTest() { unsetenv("DISPLAY"); }
    ~RunTest() override { setenv("DISPLAY", display.c_str(), 1); }

private:
    const std::string display = std::getenv("DISPLAY") ? std::getenv("DISPLAY") : "";
};

TEST_F(RunTest, WhateverEndsTheGameLetsItSave) {
    struct Case {
        const char* what;
        void (*end)();
    };
    const Case cases[] = {
        {"the player leaves", [] { Device::Quit(); }},
        {"the system ends it", [] { std::raise(SIGTERM); }},
        {"its terminal is closed", [] { std::raise(SIGHUP); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        story.clear();
        endIt = c.end;
        const auto build = [](Scene& scene) { scene.Add("Player").Add<Player>(); };
        EXPECT_EQ(RunGame({.title = "Test", .scenes = {{"Menu", "Menu", build}}}), 0);
        EXPECT_TRUE(story == "frame saved" || story == "frame frame saved") << story;
    }
}

TEST_F(RunTest, APlayerWithoutAScreenIsNotLeftWaiting) {
    EXPECT_EQ(RunGame({.title = "Test", .scenes = {{"Menu", "Menu", [](Scene&) {}}}, .needsScreen = true}), 1);
}

// An impatient double click would otherwise open the player's company twice.
TEST_F(RunTest, ASecondGameGivesWayToTheFirst) {
    const OnlyGame other("other"), first("mode");
    EXPECT_TRUE(first.IsFirst());
    EXPECT_FALSE(first.Called());

    story.clear();
    auto second = std::async(std::launch::async, [] {
        const auto build = [](Scene& scene) { scene.Add("Player").Add<Player>(); };
        return RunGame({.title = "Test", .mode = "mode", .scenes = {{"Menu", "Menu", build}}});
    });
    while (!first.Called())
        std::this_thread::yield();
    EXPECT_EQ(second.get(), 0);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(first.Called()) << "once for each call";
}

// Whoever closes the game and starts it again at once must not be told to end it.
TEST_F(RunTest, ASecondGameTakesThePlaceOfOneThatIsClosing) {
    std::optional<OnlyGame> first("mode");
    OnlyGame second("mode");
    ASSERT_FALSE(second.IsFirst());
    auto call = std::async(std::launch::async, [&] { return second.CallFirst(); });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    first.reset();
    EXPECT_TRUE(call.get());
    EXPECT_TRUE(second.IsFirst());
    EXPECT_FALSE(second.Called()) << "by itself";
}

TEST_F(RunTest, AKilledGameStopsNobody) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    const pid_t killed = fork();
    if (killed == 0) {
        const OnlyGame game("mode");
        if (write(pipes[1], "", 1) > 0) pause();
    }
    char ready = 0;
    ASSERT_EQ(read(pipes[0], &ready, 1), 1);
    EXPECT_FALSE(OnlyGame("mode").IsFirst());
    kill(killed, SIGKILL);
    waitpid(killed, nullptr, 0);
    EXPECT_TRUE(OnlyGame("mode").IsFirst());
}

TEST_F(RunTest, FramesNeverComeFasterThanTheTarget) {
    using Time = std::chrono::steady_clock;
    FramePace pace;
    const auto start = Time::now();
    float told = 0;
    for (int i = 0; i < 20; ++i)
        told += pace.Wait(200);
    const std::chrono::duration<float> passed = Time::now() - start;
    EXPECT_GE(passed.count(), 0.099f);
    EXPECT_NEAR(told, passed.count(), 0.002f);

    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    pace.Wait(200);
    pace.Wait(200);
    EXPECT_GE(pace.Wait(200), 0.004f) << "no more than one frame is caught up";
}

}  // namespace
