/*
 * Checks how a drawing tier is chosen from the machine's memory, its graphics card and the
 * player's choice, and what a tier does to crowds and buses. The tests set the machine, apply a
 * choice through the fixture and read CorvaGraphics::Current or the scene. One test also runs
 * CorvaGraphicsGuard over drawn pictures to see an automatic tier step down.
 */
#include "app/graphics/CorvaGraphics.h"

#include "engine/device/Device.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

using Tier = CorvaGraphics::Tier;

class CorvaGraphicsTest : public TestScene {
protected:
    // The device is shared by the whole program, so without this reset one test's memory or
    // missing graphics card would reach the next.
    ~CorvaGraphicsTest() override { Device::Now() = {}; }

    // A choice of -1 leaves the tier to the machine. The memory has to be set first, because Set
    // picks the tier from it.
    static void Start(int memory, int choice = -1) {
        Device::Now().memoryMb = memory;
        CorvaGraphics::Set(choice);
    }
};

TEST_F(CorvaGraphicsTest, MemoryDecidesUntilThePlayerDoes) {
    struct Case {
        int memory, choice;
        Tier tier;
    };
    // Both limits belong to the lower tier: 3500 is still Low and 6500 still Mid. A choice beats
    // the memory, and 9, beyond the last tier, ends as High.
    for (const Case& c :
        {Case{3500, -1, Tier::Low}, Case{3501, -1, Tier::Mid}, Case{6500, -1, Tier::Mid},
            Case{6501, -1, Tier::High}, Case{2000, 1, Tier::Mid}, Case{2000, 9, Tier::High}}) {
        SCOPED_TRACE(c.memory);
        Start(c.memory, c.choice);
        EXPECT_EQ(CorvaGraphics::Current, c.tier);
    }
}

TEST_F(CorvaGraphicsTest, CrowdsGrowThinnerAndComeBack) {
    Object& crowd = World::ActiveScene().Add("CV_Crowds");
    for (int i = 0; i < 10; ++i)
        crowd.Add(std::to_string(i));
    crowd.Children()[3]->SetActive(false);  // the scene's own wish
    const auto shown = [&] {
        std::string names;
        for (const Object* person : crowd.Children()) {
            if (person->Active()) names += person->name;
        }
        return names;
    };
    // Person 3 stays hidden in all three tiers, also when the others come back.
    Start(0, 0);
    EXPECT_EQ(shown(), "0257");
    Start(0, 1);
    EXPECT_EQ(shown(), "0124579");
    Start(0, 2);
    EXPECT_EQ(shown(), "012456789");
}

TEST_F(CorvaGraphicsTest, WithoutAGraphicsCardItBeginsLow) {
    Device::Now().graphicsCard = false;
    Start(16000);
    EXPECT_EQ(CorvaGraphics::Current, Tier::Low);
    Start(16000, 2);
    EXPECT_EQ(CorvaGraphics::Current, Tier::High) << "the player's own choice";
}

TEST_F(CorvaGraphicsTest, OnlyAnAutomaticTierStepsDownWhenPicturesAreRare) {
    ASSERT_TRUE(Graphics::Open({.idle = true}));
    World::ActiveScene().Add("Guard").Add<CorvaGraphicsGuard>();
    // With 6 frames a picture the average is 6 / 30 = 0.2 s a picture, though a single frame lasts
    // only 33 ms.
    const auto play = [](float seconds, int framesAPicture) {
        constexpr float Frame = 1 / 30.0f;
        for (int i = 0; i * Frame < seconds; ++i) {
            World::Step(Frame);
            if (i % framesAPicture == 0) Graphics::Draw({});
        }
    };
    Start(8000, 2);
    play(60, 6);
    EXPECT_EQ(CorvaGraphics::Current, Tier::High);
    Start(8000);
    play(12, 1);
    EXPECT_EQ(CorvaGraphics::Current, Tier::High);
    Graphics::SetCovered(true);
    play(30, 6);
    EXPECT_EQ(CorvaGraphics::Current, Tier::High) << "behind the loading panel";
    Graphics::SetCovered(false);
    play(11, 6);
    EXPECT_EQ(CorvaGraphics::Current, Tier::Mid);
    // The step down set the guard's since to 0, so StartDelaySec has to pass again.
    play(15, 6);  // the machine may settle first
    EXPECT_EQ(CorvaGraphics::Current, Tier::Mid);
    play(20, 6);
    EXPECT_EQ(CorvaGraphics::Current, Tier::Low);
    Graphics::Close();
}

TEST_F(CorvaGraphicsTest, SlowPicturesNeverRaiseWhatTheTrucksAreSetTo) {
    Start(8000);
    Quality::SetLevel(0);
    EXPECT_FALSE(CorvaGraphics::StepDown());
    EXPECT_EQ(Quality::Level(), 0);
}

TEST_F(CorvaGraphicsTest, BusesHideTheirSeatsAndGetALookForFarAway) {
    Object& bus = World::ActiveScene().Add("CV_Buses").Add("Bus");
    const auto part = [&](const char* name) -> MeshRenderer& {
        return bus.Add(name).Add<MeshRenderer>(UnitBox(), Ref<Material>());
    };
    const MeshRenderer& seats = part("Kursi");
    MeshRenderer& lamps = part("Lampu_Interior");
    lamps.SetVisible(false);
    part("Body");
    Start(0, 1);
    EXPECT_FALSE(seats.Visible());
    const auto* detail = bus.Get<DetailLevels>();
    ASSERT_TRUE(detail);
    EXPECT_EQ(detail->levels[0].renderers.size(), 3u);
    EXPECT_EQ(detail->levels[1].renderers.size(), 1u);
    // The seats come back, but the lamps, hidden before a tier was applied, stay hidden.
    Start(0, 2);
    EXPECT_TRUE(seats.Visible());
    EXPECT_FALSE(lamps.Visible());
}

}  // namespace
