#include "engine/base/TestWorld.h"

namespace {

class Preference : public TestWorld {
protected:
    // What another mode of the game, or this one after a start, finds on the disk.
    static std::string Stored() {
        std::string text;
        Files::Read(Files::InData("preferences.json"), text);
        return text;
    }
    static void StoreFromOutside(std::string_view text) {
        ASSERT_TRUE(Files::Write(Files::InData("preferences.json"), text));
    }
};

TEST_F(Preference, ComesBackWithItsType) {
    Preferences::SetInt("coins", -2'000'000'000);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("name", "PO \"Jaya\"");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    Preferences::Save();
    Preferences::Forget();

    EXPECT_EQ(Preferences::GetInt("coins"), -2'000'000'000);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetText("name"), "PO \"Jaya\"");
    EXPECT_FALSE(Preferences::Has("gone"));

    EXPECT_EQ(Preferences::GetInt("volume", 7), 7);
    EXPECT_EQ(Preferences::GetText("coins", "none"), "none");
    Preferences::SetText("coins", "many");
    EXPECT_EQ(Preferences::GetInt("coins", 7), 7);
}

TEST_F(Preference, IsSavedWithinASecond) {
    Preferences::SetInt("coins", 5);
    Preferences::Save();
    for (int i = 0; i < 180; i++) {
        if (i % 60 == 0) Preferences::SetInt("coins", i);
        Clock::Step(1 / 60.0);
        Preferences::Tick();
    }
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("coins"), 120);
}

TEST_F(Preference, LeavesAloneWhatAnotherModeHasSaved) {
    StoreFromOutside(R"({"coins": "i10", "truck": "i1", "old": "i1"})");
    EXPECT_EQ(Preferences::GetInt("coins"), 10);
    StoreFromOutside(R"({"coins": "i90", "truck": "i2", "old": "i1"})");
    Preferences::SetInt("truck", 3);
    Preferences::Delete("old");
    Preferences::Save();
    EXPECT_EQ(Preferences::GetInt("coins"), 90);
    EXPECT_EQ(Preferences::GetInt("truck"), 3);
    EXPECT_EQ(Stored(), R"({"coins":"i90","truck":"i3"})");
}

TEST_F(Preference, LosesNothingWhenTwoModesWriteInTurns) {
    Preferences::SetInt("coins", 1);
    Preferences::Save();
    for (int i = 0; i < 50; i++) {
        ASSERT_TRUE(Files::Append(
            Files::InData("preferences.json"), "\n{\"truck\":\"i" + std::to_string(i) + "\"}"));
        Preferences::SetInt("coins", 100 + i);
        if (i % 2 == 0) {
            Preferences::Save();
        } else {
            Clock::Step(1);
            Preferences::Tick();
        }
    }
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("truck"), 49);
    EXPECT_EQ(Preferences::GetInt("coins"), 149);
}

TEST_F(Preference, IsTriedAgainWhenTheDiskFails) {
    const std::string folder = Files::DataFolder();
    Files::SetDataFolder("/dev/null/nowhere");
    Preferences::SetInt("coins", 5);
    Preferences::Save();
    EXPECT_EQ(Preferences::GetInt("coins"), 5);

    Files::SetDataFolder(folder);
    Preferences::Save();
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("coins"), 5);
}

TEST_F(Preference, LosesOnlyTheLineThatACrashHasCutOff) {
    const std::string cutOff = "{\"coins\":\"i10\"}\n{\"coins\":\"i20\"}\n{\"coins\":\"i3";
    StoreFromOutside(cutOff);
    EXPECT_EQ(Preferences::GetInt("coins"), 20);
    Preferences::SetInt("truck", 1);
    Clock::Step(1);
    Preferences::Tick();
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("coins"), 20);
    EXPECT_EQ(Preferences::GetInt("truck"), 1);

    std::string broken;
    EXPECT_TRUE(Files::Read(Files::InData("preferences.json.broken"), broken));
    EXPECT_TRUE(broken.starts_with(cutOff));
}

}  // namespace
