/*
 * Checks how loads move through frames by keeping one log of strings and comparing its order.
 * Table rows build a Station whose callbacks write to that log, and the fixture's handlers add the
 * loaded and unloaded lines, so a single expectation shows building, callbacks and events in
 * sequence. Load only asks for a scene and World::Step brings it about, while LoadNow leaves the
 * scene standing but not yet started. TakeEvents empties the log between the phases of a test.
 */
#include "engine/scenes/Scenes.h"

#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

#include <thread>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> events;

std::vector<std::string> TakeEvents() {
    return std::exchange(events, {});
}

class Station : public Component {
public:
    void OnCreate() override { Note("create"); }
    void OnStart() override { Note("start"); }
    void OnDestroy() override { Note("destroy"); }

private:
    void Note(const std::string& call) { events.push_back(GetScene().name + " " + call); }
};

void BuildStation(Scene& scene) {
    events.push_back(scene.name + " build");
    // Goes by the active scene and not by the argument: a scene is the active one while it is
    // built, even an additive one, which is how Play gets its own root below.
    World::ActiveScene().Add("Station").Add<Station>();
}

std::vector<Asset> TwoAssets() {
    const auto make = [] {
        const auto worker = std::this_thread::get_id();
        // Only this inner function may touch events, since it runs on the main thread and the log
        // has no lock.
        return [worker] {
            EXPECT_NE(worker, std::this_thread::get_id());
            events.push_back("asset");
        };
    };
    return {{"engine", make}, {"horn", make}};
}

class ScenesTest : public TestScene {
protected:
    ScenesTest() {
        events.clear();
        Scenes::SetTable({
            {"Menu", "Menu", BuildStation},
            {"Play", "LHD/Play", BuildStation},
            {"Yard", "Yard", BuildStation, TwoAssets},
        });
    }

    Subscription loaded = Scenes::OnLoaded.Listen(
        [](Scene& scene, LoadMode) { events.push_back(scene.name + " loaded"); });
    Subscription unloaded = Scenes::OnUnloaded.Listen(
        [](const std::string& name) { events.push_back(name + " unloaded"); });
};

TEST_F(ScenesTest, ASingleLoadTearsTheOldSceneDownBeforeItBuilds) {
    Scenes::Load("menu");
    EXPECT_THAT(events, IsEmpty());
    World::Step();
    EXPECT_THAT(
        TakeEvents(), ElementsAre("Menu build", "Menu create", "Menu loaded", "Menu start"));
    // The id is kept and not the address, which a new scene could get again.
    const int id = World::ActiveScene().Id();

    Scenes::Load("Menu");
    World::Step();
    EXPECT_THAT(TakeEvents(), ElementsAre("Menu destroy", "Menu unloaded", "Menu build",
                                  "Menu create", "Menu loaded", "Menu start"));
    EXPECT_NE(World::ActiveScene().Id(), id);
}

TEST_F(ScenesTest, AnAdditiveLoadLeavesTheActiveSceneAsItIs) {
    Scenes::LoadNow("Menu");
    Scenes::LoadNow("Play", LoadMode::Additive);
    EXPECT_EQ(World::ActiveScene().name, "Menu");
    ASSERT_EQ(World::Scenes().size(), 2);
    EXPECT_EQ(World::Scenes()[1]->Roots().size(), 1);

    TakeEvents();
    Scenes::Unload(*World::Scenes()[1]);
    World::Step();
    // Menu's OnStart is still due from LoadNow. Play is unloaded before its turn comes, so it is
    // destroyed without a start.
    EXPECT_THAT(TakeEvents(), ElementsAre("Play destroy", "Play unloaded", "Menu start"));
}

TEST_F(ScenesTest, ThingsAreMadeBesideTheFramesBeforeTheSceneIsBuilt) {
    const SceneLoad load = Scenes::Load("Yard");
    while (!load.Done())
        World::Step();
    EXPECT_THAT(TakeEvents(),
        ElementsAre("asset", "asset", "Yard build", "Yard create", "Yard loaded", "Yard start"));
    EXPECT_EQ(load.Progress(), 1);
}

TEST_F(ScenesTest, AHeldLoadWaitsWithoutStoppingOthers) {
    SceneLoad held = Scenes::Load("Play");
    held.Hold();
    {
        // The only handle goes at the end of this block while the load is held, so the load is
        // dropped and cannot keep Menu waiting.
        SceneLoad forgotten = Scenes::Load("Yard");
        forgotten.Hold();
    }
    EXPECT_TRUE(Scenes::LoadNow("Menu"));
    // Play has no assets, so nothing is left to make and it stands at 0.9 already.
    EXPECT_FLOAT_EQ(held.Progress(), 0.9f);
    EXPECT_FALSE(held.Done());

    held.Release();
    World::Step();
    EXPECT_TRUE(held.Done());
    EXPECT_EQ(World::ActiveScene().path, "LHD/Play");
}

// The loading screen waits for 0.9.
TEST_F(ScenesTest, AHeldLoadThatIsReadyReaches90Percent) {
    const auto sixAssets = [] { return std::vector<Asset>(6, {"wheel", [] { return [] {}; }}); };
    Scenes::SetTable({{"Yard", "Yard", BuildStation, sixAssets}});
    SceneLoad held = Scenes::Load("Yard");
    held.Hold();
    Scenes::FinishMaking();
    World::Step();
    // Compared exactly: six shares added up with rounding could end just below 0.9f and keep a
    // waiting screen up.
    EXPECT_EQ(held.Progress(), 0.9f);
}

TEST_F(ScenesTest, AnUnknownSceneIsAnAnswer) {
    EXPECT_EQ(Scenes::Entry("Moon"), nullptr);
    EXPECT_EQ(Scenes::Entry(0)->name, "Menu");
    EXPECT_EQ(Scenes::Entry(3), nullptr);

    std::optional<bool> answer;
    auto& station = World::ActiveScene().Add("Station").Add<Station>();
    station.Start([](std::optional<bool>& answer) -> Routine {
        answer = co_await Scenes::Load("Moon");
    }(answer));
    // The routine waits even though the load has failed already: Failed() makes it ready in this
    // step, and await_resume gives Done(), which is false.
    World::Step();
    EXPECT_EQ(answer, false);
}

TEST_F(ScenesTest, StartHooksStandOnBothSidesOfTheFirstScene) {
    Scenes::BeforeFirstScene([] {
        events.push_back("before");
        World::ActiveScene().Add("Loading screen").Keep();
        World::ActiveScene().Add("Not kept");
    });
    Scenes::AfterFirstScene([] { events.push_back("after"); });
    for (int i = 0; i < 2; ++i)
        Scenes::LoadNow("Menu");

    // No frame is stepped, so there are no start lines, and each hook shows up once though Menu is
    // loaded twice.
    EXPECT_THAT(TakeEvents(),
        ElementsAre("before", "Menu build", "Menu create", "Menu loaded", "after", "Menu destroy",
            "Menu unloaded", "Menu build", "Menu create", "Menu loaded"));
    EXPECT_NE(FindObject("Loading screen"), nullptr);
    EXPECT_EQ(FindObject("Not kept"), nullptr);
}

}  // namespace
