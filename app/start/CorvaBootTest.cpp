/*
 * Checks the watchdog in a small world of Boot and an empty Menu. The fixture boots CorvaBoot
 * before it loads a scene and steps time in fiftieths of a second, so a test can stop just short
 * of a limit and then go past it.
 */
#include "app/start/CorvaBoot.h"

#include "app/start/BootScene.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

void BuildNothing(Scene&) {}

class CorvaBootTest : public TestScene {
protected:
    CorvaBootTest() {
        CorvaBoot::Boot();
        Scenes::SetTable({{"Boot", "Boot", BuildBoot}, {"Menu", "Menu", BuildNothing}});
    }

    static void Pass(float seconds) {
        for (; seconds > 0.01f; seconds -= 0.02f)
            World::Step(0.02f);
    }
};

TEST_F(CorvaBootTest, TheLastFiveErrorsAreAtHand) {
    Log::Warning("a warning");
    for (int i = 1; i <= 6; ++i)
        Log::OnMessage({LogMessage::Level::Error, "error " + std::to_string(i),
            "\n  one\ntwo\n\nthree\n" + std::string(200, 'x') + "\nfive"});

    ASSERT_EQ(CorvaBoot::inst->lines.size(), 5);
    // Six errors push out the first. Of the stack, blank lines drop out, the 200 letters are cut
    // to 90, and "five" is one call too many.
    EXPECT_EQ(CorvaBoot::inst->lines[0], "error 2  @ one | two | three | " + std::string(90, 'x'));
}

TEST_F(CorvaBootTest, AFrozenMenuComesAlive) {
    Scenes::LoadNow("Menu");
    Clock::SetScale(0);
    Pass(2.9f);
    EXPECT_EQ(Clock::Scale(), 0);
    Pass(0.2f);
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(CorvaBootTest, ADarkMenuIsUncovered) {
    Scenes::LoadNow("Boot");
    // Long enough for Boot to reach Menu, where alone the fade is watched.
    Pass(12);
    Image& fade = *LoadingManager::Instance->screenFade;
    fade.SetColor({0, 0, 0, 0.5f});
    Pass(5);
    EXPECT_EQ(fade.Color().a, 0.5f);

    fade.SetColor({0, 0, 0, 1});
    LoadingManager::Instance->LoadingPanel->SetActive(true);
    // An active loading panel holds the counter at 0, so the 3.9 seconds below start from nothing.
    Pass(5);
    EXPECT_EQ(fade.Color().a, 1);
    LoadingManager::Instance->LoadingPanel->SetActive(false);
    Pass(3.9f);
    EXPECT_EQ(fade.Color().a, 1);
    Pass(0.2f);
    EXPECT_EQ(fade.Color().a, 0);
}

TEST_F(CorvaBootTest, TheLoadingScreenWearsTheLogo) {
    Scenes::LoadNow("Boot");
    Pass(1);
    const Object& panel = *LoadingManager::Instance->LoadingPanel;
    std::vector<std::string> names;
    for (const Object* child : panel.Children())
        names.push_back(child->name);
    EXPECT_THAT(names,
        testing::ElementsAre("Background", "CorvaShade", "CorvaLogo", "Promotion", "Loading"));

    const Box& bar = *panel.Child("Loading/LoadingSet")->Get<Box>();
    const Box& fill = *bar.Owner().Child("LoadingFillColor")->Get<Box>();
    // Two thirds of the 520 wide bar less 2 at each end, about 342.7. The head is placed from the
    // bar's left edge, so the fill's inset of 2 is added.
    EXPECT_NEAR(fill.Width(), 520 / 1.5f - 4, 8);
    EXPECT_NEAR(bar.Owner().Child("Head")->Get<Box>()->Pos().x, fill.Width() + 2, 0.1f);
}

}  // namespace
