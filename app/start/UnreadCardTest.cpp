/*
 * Plays a start with a damaged preferences file. The fixture lets a wallet write a good file,
 * clears the memory, puts a damaged one in its place and boots, so both tests begin with the card
 * open. One mends the file and expects the old sum; the other gives it up and expects the start
 * money, with the damaged file kept.
 */
#include "app/start/UnreadCard.h"

#include "app/start/BootScene.h"
#include "app/wallet/CurrencyManager.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Probe.h"
#include "engine/objects/TestScene.h"
#include "engine/scenes/Scenes.h"

namespace {

// The game starts, but a few letters in the file of the preferences are gone.
class UnreadCardTest : public TestScene {
protected:
    UnreadCardTest() {
        // With the 100,000 to start with, this makes the 7,000,000 expected later.
        World::ActiveScene().Add("Wallet").Add<CurrencyManager>().AddMoney(6'900'000);
        Files::Read(File(), good);
        // Without its first three characters the text is no longer JSON.
        bad = good.substr(3);
        World::Clear();
        // Otherwise the good values would still be in memory when the game starts.
        Preferences::Forget();
        Files::Write(File(), bad);

        Scenes::SetTable({{"Boot", "Boot", BuildBoot}, {"Menu", "Menu", [](Scene&) {}}});
        Scenes::LoadNow("Boot");
        Pass(5);
    }

    static std::string File() { return Files::InData("preferences.json"); }
    static std::string Stored() {
        std::string text;
        Files::Read(File(), text);
        return text;
    }
    static void Pass(float seconds) {
        for (; seconds > 0.01f; seconds -= 0.05f)
            World::Step(0.05f);
    }

    std::string good, bad;
};

TEST_F(UnreadCardTest, WaitsUntilTheCoinsCanBeRead) {
    EXPECT_EQ(World::ActiveScene().name, "Boot");
    EXPECT_TRUE(Probe("Btn_TRY AGAIN").Press());
    Pass(1);
    EXPECT_EQ(World::ActiveScene().name, "Boot");
    // Neither the boot nor the failed try may write over the file.
    EXPECT_EQ(Stored(), bad);

    Files::Write(File(), good);
    EXPECT_TRUE(Probe("Btn_TRY AGAIN").Press());
    Pass(1);
    EXPECT_EQ(World::ActiveScene().name, "Menu");
    EXPECT_EQ(CurrencyManager::Instance->coin, 7'000'000);
}

TEST_F(UnreadCardTest, KeepsTheOldFileForWhoeverStartsAfresh) {
    EXPECT_TRUE(Probe("Btn_START AFRESH").Press());
    Pass(1);
    EXPECT_EQ(World::ActiveScene().name, "Menu");
    EXPECT_EQ(CurrencyManager::Instance->coin, 100'000);
    const std::vector<std::string> kept = Files::List(
        Files::DataFolder(), "preferences_failed_*.json");
    ASSERT_EQ(kept.size(), 1u);
    std::string text;
    Files::Read(kept.front(), text);
    EXPECT_EQ(text, bad);
}

}  // namespace
