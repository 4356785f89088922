/*
 * Plays runs of the loading screen step by step and compares its words, bar, panel and scene at
 * chosen moments. The fixture loads the Boot scene, whose start brings up the menu. EndStart
 * passes that start and sets the times of later loads, so a test of a scene change calls it first.
 * The expected moments follow from minPlayLoadingTime, pointsPerSecond and the fades in
 * LoadingManager.
 */
#include "app/adverts/AdvertNetwork.h"
#include "app/loading/LoadingManager.h"
#include "app/loading/SceneLoading.h"
#include "app/start/BootScene.h"
#include "engine/canvas/Probe.h"
#include "engine/objects/TestScene.h"
#include "engine/scenes/Scenes.h"

#include <gmock/gmock.h>

namespace {

void BuildNothing(Scene&) {}

class LoadingTest : public TestScene {
protected:
    LoadingTest() {
        Scenes::SetTable({
            {"Boot", "Boot", BuildBoot},
            {"Menu", "Menu", BuildNothing},
            {"Play", "Play", BuildNothing},
        });
        Scenes::LoadNow("Boot");
    }

    static void Pass(float seconds, float frame = 0.02f) {
        // Half a frame of slack keeps rounding from adding a step: 0.1 s at 0.02 is 5 steps.
        for (; seconds > frame / 2; seconds -= frame)
            World::Step(frame);
    }
    void EndStart() {
        Pass(2.2f);
        ASSERT_FALSE(PanelShows());
        // Slower than in the game, to tell the stages apart.
        Screen().minPlayLoadingTime = 3;
        Screen().pointsPerSecond = 30;
    }

    static LoadingManager& Screen() { return *LoadingManager::Instance; }
    static bool PanelShows() { return Screen().LoadingPanel->Active(); }
    static std::string SceneName() { return World::ActiveScene().name; }
    static std::string Status() {
        return Screen().loadingInfo->Get() + " " + Screen().percent->Get();
    }
};

TEST_F(LoadingTest, TheMenuIsMadeBehindTheBarOfTheStart) {
    World::Step();
    EXPECT_TRUE(PanelShows());
    EXPECT_EQ(Status(), "Loading... 0%");
    Pass(0.1f);
    EXPECT_EQ(SceneName(), "Menu");

    Pass(1.36f);
    // 97 still counts as almost done, since the start passes 97 as its limit and not 94.
    EXPECT_EQ(Status(), "Almost done... 97%");
    Pass(0.08f);
    EXPECT_FALSE(PanelShows());
    // The fade starts anew from black as the panel goes.
    EXPECT_GT(Screen().screenFade->Color().a, 0.9f);
    Pass(0.5f);
    EXPECT_LE(Screen().screenFade->Color().a, 0);
}

TEST_F(LoadingTest, AChangeOfScenesHasThreeStages) {
    EndStart();
    SceneLoading::Load("play");
    World::Step();
    EXPECT_EQ(Status(), "1/3  Loading map 0%");
    SceneLoading::Load("Menu");  // too late

    // 1.6 s at 30 points a second is about 48, beyond the 45 at which stage 2 begins.
    Pass(1.6f);
    EXPECT_EQ(Status().substr(0, 30), "2/3  Preparing city & traffic ");
    EXPECT_EQ(Screen().stagePills[1]->Color(), Screen().stageDoneColor);
    EXPECT_EQ(Screen().stagePills[2]->Color(), Screen().stageIdleColor);
    // 3 s of filling and 0.4 s up to 100 are over, but the pop of 0.25 s still holds the scene
    // back.
    Pass(2);
    EXPECT_EQ(Status(), "3/3  Ready to drive! 100%");
    EXPECT_EQ(SceneName(), "Menu");
    Pass(0.3f);
    EXPECT_EQ(SceneName(), "Play");
    EXPECT_FALSE(PanelShows());
}

TEST_F(LoadingTest, WhatPassesInLongFramesIsNotSeen) {
    EndStart();
    SceneLoading::Load("Play");
    // Each frame of 0.1 s counts as 0.05, so the 3 s take 6.
    Pass(5.8f, 0.1f);
    EXPECT_EQ(SceneName(), "Menu");
    Pass(1.2f, 0.1f);
    EXPECT_EQ(SceneName(), "Play");
}

TEST_F(LoadingTest, AnUnknownSceneChangesNothing) {
    EndStart();
    SceneLoading::Load("Moon");
    Pass(0.1f);
    EXPECT_FALSE(PanelShows());
    EXPECT_EQ(SceneName(), "Menu");

    // The unknown name left prossesLoading unset, so this load begins at once.
    SceneLoading::Load("Play");
    EXPECT_TRUE(PanelShows());
}

TEST_F(LoadingTest, TheWayToTheMenuCutsOffWhatIsUnderWay) {
    EndStart();
    // Both menus have the same name; only the id tells the new scene from the old.
    const int menu = World::ActiveScene().Id();
    SceneLoading::Load("Play");
    Pass(1.6f);  // the second pill is about to pop

    SceneLoading::LoadMenu();
    // The fade to black takes 0.5 s, so at 0.4 the old menu is still there.
    Pass(0.4f);
    EXPECT_EQ(World::ActiveScene().Id(), menu);
    Pass(0.2f);
    EXPECT_FALSE(PanelShows());
    EXPECT_NE(World::ActiveScene().Id(), menu);
    EXPECT_EQ(SceneName(), "Menu");
    Pass(10);
    EXPECT_EQ(SceneName(), "Menu");
    EXPECT_LE(Screen().screenFade->Color().a, 0);

    SceneLoading::Load("Play");
    Pass(5);
    EXPECT_EQ(SceneName(), "Play");
    EXPECT_EQ(Screen().stagePills[1]->Owner().LocalScale(), float3(1));
}

TEST_F(LoadingTest, ASceneCanStartAnew) {
    EndStart();
    const int before = World::ActiveScene().Id();
    SceneLoading::Restart();
    SceneLoading::Restart();  // is refused
    EXPECT_TRUE(PanelShows());
    // A restart does not wait for minPlayLoadingTime, so 2 s are enough, less than the 3 of a
    // change.
    Pass(2);
    EXPECT_EQ(SceneName(), "Menu");
    EXPECT_NE(World::ActiveScene().Id(), before);
    EXPECT_FALSE(PanelShows());
    EXPECT_EQ(Status(), "Ready! 100%");
}

TEST_F(LoadingTest, WithoutStagesTheWordsFollowTheBar) {
    EndStart();
    Screen().useStagedLoading = false;
    SceneLoading::Load("Play");
    std::vector<std::string> words;
    while (PanelShows()) {
        World::Step(0.02f);
        const std::string& now = Screen().loadingInfo->Get();
        // Noted only on a change, so words that came back later would be listed twice and fail the
        // match.
        if (words.empty() || words.back() != now) words.push_back(now);
    }
    EXPECT_THAT(
        words, testing::ElementsAre("Loading...", "Please wait...", "Almost done...", "Ready!"));
    EXPECT_EQ(SceneName(), "Play");
}

TEST_F(LoadingTest, ThereIsOneLoadingScreen) {
    const Ref<LoadingManager> first = LoadingManager::Instance;
    // Boot builds a second one, which destroys itself in OnCreate.
    Scenes::LoadNow("Boot");
    EXPECT_EQ(LoadingManager::Instance, first);
    EXPECT_EQ(FindAll<LoadingManager>(Find::All).size(), 1);
}

TEST_F(LoadingTest, ATipFollowsTheOther) {
    EndStart();
    Screen().minPlayLoadingTime = 10;
    const std::string own = Screen().tips[0];
    // Both own tips are equal, because the list starts at a random one.
    Screen().tips = {own, own};
    struct Case {
        const char* packaged;
        std::vector<std::string> shown;  // in any order
    };
    const Case cases[] = {
        {"Mind the gap\nRest\n",
            {"<color=#FFC400>TIP</color>   Mind the gap", "<color=#FFC400>TIP</color>   Rest"}},
        {"", {own, own}},
    };
    for (const Case& c : cases) {
        Resources::Replace("Localization/tips_en", c.packaged);
        SceneLoading::Load("Play");
        Pass(0.5f);
        const std::string first = Screen().tipText->Get();
        EXPECT_EQ(Screen().tipText->Color().a, 1);
        // One tip takes 4.2 s, so 4.7 s after the start the second has faded in.
        Pass(4.2f);
        EXPECT_THAT(std::vector({first, Screen().tipText->Get()}),
            testing::UnorderedElementsAreArray(c.shown));
        // Lets this load end; otherwise the next one would be refused.
        Pass(10);
    }
}

TEST_F(LoadingTest, AdvertsStandBetweenScenes) {
    const auto close = [] {
        Pass(5);
        return Probe("CloseAdvert").Press();
    };
    Preferences::SetInt("adverts_unasked", 1);
    EndStart();
    EXPECT_TRUE(close());

    Pass(2);
    for (int restart = 1; restart <= 3; ++restart) {
        SCOPED_TRACE(restart);
        const int before = World::ActiveScene().Id();
        SceneLoading::Restart();
        Pass(20);
        EXPECT_EQ(AdvertNetwork::Showing(), restart == 3);
        // On the third the load is held until the advert is closed, so the old scene is still
        // there.
        EXPECT_EQ(World::ActiveScene().Id() == before, restart == 3);
    }
    const int restarting = World::ActiveScene().Id();
    EXPECT_TRUE(close());
    Pass(5);
    EXPECT_NE(World::ActiveScene().Id(), restarting);

    SceneLoading::Load("Play");
    Pass(6);
    SceneLoading::LoadMenu();
    Pass(6);
    EXPECT_EQ(SceneName(), "Play");
    EXPECT_TRUE(close());
    Pass(1);
    EXPECT_EQ(SceneName(), "Menu");

    Pass(2);
    bool closed = false;
    Screen().ShowInterstitialOnly([&closed] { closed = true; });
    EXPECT_TRUE(close());
    // The callback waits for the fade of 0.5 s that follows the advert.
    EXPECT_FALSE(closed);
    Pass(1);
    EXPECT_TRUE(closed);
}

}  // namespace
