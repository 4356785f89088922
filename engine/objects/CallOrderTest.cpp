#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> calls;

std::vector<std::string> TakeCalls() {
    return std::exchange(calls, {});
}

// Writes down which of its calls came.
class Recorder : public Component {
public:
    explicit Recorder(std::string name) : name(std::move(name)) {}
    std::string name;
    std::function<void()> onCreate = [] {}, onFrame = [] {};

    void OnCreate() override {
        Note("create");
        onCreate();
    }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnFrame(float) override {
        Note("frame");
        onFrame();
    }
    void OnLate(float) override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

private:
    void Note(const char* call) { calls.push_back(name + " " + call); }
};

class EarlyRecorder : public Recorder {
public:
    static constexpr int Order = -100;
    using Recorder::Recorder;
};

class CallOrder : public TestScene {
protected:
    CallOrder() { calls.clear(); }
    Object& scene = World::ActiveScene().Add("Root");
};

TEST_F(CallOrder, WhatIsBuiltSleepsUntilItsBuilderReturns) {
    World::Build([&] {
        auto& lamp = scene.Add("Lamp").Add<Recorder>("unnamed");
        scene.Add("Sun").Add<EarlyRecorder>("sun");
        lamp.name = "lamp";
        EXPECT_THAT(calls, IsEmpty());
    });
    EXPECT_THAT(TakeCalls(), ElementsAre("sun create", "lamp create", "sun enable", "lamp enable"));

    World::Step();
    EXPECT_THAT(TakeCalls(),
        ElementsAre("sun start", "lamp start", "sun frame", "lamp frame", "sun late", "lamp late"));
}

TEST_F(CallOrder, WhatIsAddedToALiveObjectWakesAtOnceAndStartsLater) {
    auto& lamp = scene.Add<Recorder>("lamp");
    EXPECT_THAT(TakeCalls(), ElementsAre("lamp create", "lamp enable"));

    lamp.name = "bright lamp";
    lamp.onFrame = [&] { scene.Add<Recorder>("moth"); };
    World::Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("bright lamp start", "bright lamp frame", "moth create",
                                 "moth enable", "bright lamp late"));
}

TEST_F(CallOrder, SwitchesOfObjectAndComponentCountSeparately) {
    scene.SetActive(false);
    auto& lamp = scene.Add("Arm").Add<Recorder>("lamp");
    lamp.SetEnabled(false);
    EXPECT_THAT(TakeCalls(), IsEmpty());

    scene.SetActive(true);
    World::Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("lamp create"));

    lamp.SetEnabled(true);
    scene.SetActive(false);
    scene.SetActive(true);
    EXPECT_THAT(TakeCalls(), ElementsAre("lamp enable", "lamp disable", "lamp enable"));

    World::Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("lamp start", "lamp frame", "lamp late"));
}

TEST_F(CallOrder, DestroyedInItsOwnCallItLivesOnUntilTheFrameEnds) {
    auto& button = scene.Add("Button").Add<Recorder>("button");
    const Ref<Recorder> ref = button;
    World::Step();
    TakeCalls();

    button.onFrame = [&] {
        button.Owner().Destroy();
        EXPECT_FALSE(ref);
        EXPECT_EQ(scene.Child("Button"), nullptr);
        button.name = "gone";
    };
    World::Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("button frame", "button disable", "gone destroy"));
}

TEST_F(CallOrder, ASecondSingletonRemovesItselfWhenCreated) {
    World::Build([&] {
        auto& second = scene.Add("Wallet").Add<Recorder>("wallet");
        second.onCreate = [&second] { second.Owner().Destroy(); };
    });
    World::Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("wallet create", "wallet destroy"));
}

TEST_F(CallOrder, DestroyNowFinishesInsideTheCallLastChildFirst) {
    scene.Add<Recorder>("parent");
    scene.Add("A").Add<Recorder>("first");
    scene.Add("B").Add<Recorder>("second");
    TakeCalls();

    scene.DestroyNow();
    EXPECT_THAT(TakeCalls(), ElementsAre("parent disable", "first disable", "second disable",
                                 "second destroy", "first destroy", "parent destroy"));
    World::Step();
    EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(CallOrder, OthersComeAndGoWhileAllAreCalled) {
    auto& first = scene.Add<Recorder>("first");
    auto& second = scene.Add<Recorder>("second");
    auto& third = scene.Add<Recorder>("third");
    World::Step();
    TakeCalls();

    first.onFrame = [&] {
        scene.Remove(first);
        second.SetEnabled(false);
        third.SetEnabled(false);
        third.SetEnabled(true);
    };
    World::Step();
    EXPECT_THAT(
        TakeCalls(), ElementsAre("first frame", "first disable", "second disable", "third disable",
                         "third enable", "third frame", "third late", "first destroy"));

    second.SetEnabled(true);
    World::Step();
    EXPECT_THAT(TakeCalls(),
        ElementsAre("second enable", "third frame", "second frame", "third late", "second late"));
}

TEST_F(CallOrder, WhatIsThrownInACallStopsNobodyElse) {
    scene.Add<Recorder>("broken").onFrame = [] { throw std::runtime_error("no fuel"); };
    scene.Add<Recorder>("sound");
    World::Step();
    EXPECT_THAT(calls, testing::Contains("sound frame"));
}

}  // namespace
