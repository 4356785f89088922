/*
 * Plays one mode of the game through Preferences and lets the others write to the same
 * preferences.json, straight into the file or from a second process. The file holds JSON objects,
 * one to a line, where later lines change what earlier ones gave, and a whole number such as 10
 * stands there as "i10". The tests move time with Clock::Step and then call Tick, which writes
 * what is due and notices what others wrote. Forget plays the restart: what is read after it comes
 * from the disk, so a value held just in memory fails the test.
 */
#include "engine/base/TestWorld.h"

#include <sys/wait.h>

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
    // EXPECT_EQ compares floats exactly, so 0.1f must come back to the last bit.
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

    // A number of the other kind is not converted: 0.1 read as a whole number gives 7, not 0.
    EXPECT_EQ(Preferences::GetInt("volume", 7), 7);
    EXPECT_EQ(Preferences::GetText("coins", "none"), "none");
    Preferences::SetText("coins", "many");
    EXPECT_EQ(Preferences::GetInt("coins", 7), 7);
}

TEST_F(Preference, IsSavedWithinASecond) {
    Preferences::SetInt("coins", 5);
    Preferences::Save();
    for (int i = 0; i < 180; i++) {
        // Sets 0, 60 and 120, the last with 60 frames to go, which is one second. No Save follows,
        // so Tick alone must have written it before Forget.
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
    // Coins were read as 10 but not set here, so the save must keep the other mode's 90. Both
    // changed the truck, and the 3 that was set last wins over 2.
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
    // /dev/null is no folder, so nothing can be made below it, whatever rights the user has.
    Files::SetDataFolder("/dev/null/nowhere");
    Preferences::SetInt("coins", 5);
    Preferences::Save();
    EXPECT_TRUE(Preferences::SavingFails());
    EXPECT_EQ(Preferences::GetInt("coins"), 5);

    Files::SetDataFolder(folder);
    Clock::Step(11);
    Preferences::Tick();
    EXPECT_FALSE(Preferences::SavingFails());
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("coins"), 5);
}

TEST_F(Preference, LosesOnlyTheLineThatACrashHasCutOff) {
    // The third line ends within its value. Its 3 may be the start of a longer number, so the 20
    // of the last whole line holds.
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

TEST_F(Preference, AreWrittenAgainWhenTheyAreDamagedWhileTheGameRuns) {
    struct Case {
        const char* what;
        std::function<void()> spoil;
    };
    const std::string path = Files::InData("preferences.json");
    const Case cases[] = {
        {"another program has written there", [] { StoreFromOutside("gone"); }},
        {"the beginning of the first line is missing", [] { StoreFromOutside("\"i7\"}\n{}"); }},
        {"its end is missing", [] { StoreFromOutside(R"({"coins":"i7)"); }},
        {"an older game adds to what is damaged",
            [&] {
                // A tick comes between the damage and the added line, so this mode may meet the
                // first without the second.
                StoreFromOutside(R"({"coins":)");
                Clock::Step(0.5);
                Preferences::Tick();
                Files::Append(path, "\n{\"truck\":\"i1\"}");
            }},
        {"it is empty", [] { StoreFromOutside(""); }},
        {"it is gone", [&] { Files::Delete(path); }},
    };
    for (const Case& c : cases) {
        for (const bool changesMore : {false, true}) {
            SCOPED_TRACE(c.what);
            Preferences::SetInt("coins", 7);
            Preferences::SetInt("music", 0);
            Preferences::Save();
            Clock::Step(1);
            c.spoil();
            // Without a further change nothing is waiting to be written, so the ticks have to
            // notice the damage themselves and write again from memory.
            if (changesMore) Preferences::SetInt("music", 1);
            for (int i = 0; i < 3; i++) {
                Clock::Step(0.6);
                Preferences::Tick();
            }
            Preferences::Forget();  // the game is killed
            EXPECT_EQ(Preferences::GetInt("coins"), 7);
            EXPECT_EQ(Preferences::GetInt("music"), int(changesMore));
        }
    }
}

TEST_F(Preference, TwoModesThatEarnAtOnceBothKeepIt) {
    constexpr int Times = 40;
    const auto earn = [] {
        for (int i = 0; i < Times; i++) {
            // Without this, both processes could read 1,000 and both write 1,001, and one coin
            // would be lost.
            const Preferences::Together together;
            Preferences::SetInt("coins", Preferences::GetInt("coins") + 1);
        }
    };
    Preferences::SetInt("coins", 1'000);
    Preferences::Save();
    // The child has its own copy of the memory, so what one of them earns reaches the other
    // through the disk.
    const pid_t other = fork();
    if (other == 0) {
        earn();
        // Leaves at once, so the child does not go on to run the remaining tests or report results
        // of its own.
        _exit(0);
    }
    earn();
    int status = -1;
    waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("coins"), 1'000 + 2 * Times);
}

TEST_F(Preference, WhatBelongsTogetherIsStoredAtOnceOrNotAtAll) {
    Preferences::SetInt("coins", 500);
    Preferences::Save();
    const std::string before = Stored();
    {
        const Preferences::Together together;
        Preferences::SetInt("coins", 100);
        Preferences::Save();
        {
            // Ends before the outer one and must write nothing: the outermost end stores both
            // values.
            const Preferences::Together within;
            Preferences::SetInt("truck", 1);
        }
        EXPECT_EQ(Stored(), before) << "a crash now takes the coins and gives nothing";
    }
    EXPECT_EQ(Stored(), R"({"coins":"i100","truck":"i1"})");
}

TEST_F(Preference, TellsWhatAnotherModeHasChanged) {
    int heard = 0;
    const Subscription listens = Preferences::OnOthersChanged.Listen([&] { heard++; });
    const auto pass = [] {
        Clock::Step(1);
        Preferences::Tick();
    };
    Preferences::SetInt("coins", 1);
    pass();
    // The first pass writes, and this one gives the mode a chance to take its own line for a
    // stranger's.
    pass();
    EXPECT_EQ(heard, 0) << "these were its own";
    ASSERT_TRUE(Files::Append(Files::InData("preferences.json"), "\n{\"coins\":\"i2\"}"));
    pass();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(Preferences::GetInt("coins"), 2);
}

// Even if the file keeps its length, and the disk's clock its time.
TEST_F(Preference, MissesNothingThatTwoModesWriteInTheSameMoment) {
    const std::string path = Files::InData("preferences.json");
    const auto look = [] {
        Clock::Step(1);
        Preferences::Tick();
        return Preferences::GetInt("coins");
    };
    StoreFromOutside(R"({"coins":"i10"})");
    const auto moment = std::filesystem::last_write_time(path);
    EXPECT_EQ(look(), 10);
    for (int coins : {20, 30}) {
        // 20 and then 30 seconds after the first time, so each round's first write looks new. The
        // second gets the same time, and i11 is as long as i20, so neither time nor length tells
        // them apart.
        const auto later = moment + std::chrono::seconds(coins);
        StoreFromOutside(R"({"coins":"i11"})");
        std::filesystem::last_write_time(path, later);
        EXPECT_EQ(look(), 11);
        StoreFromOutside("{\"coins\":\"i" + std::to_string(coins) + "\"}");
        std::filesystem::last_write_time(path, later);
        EXPECT_EQ(look(), coins);
    }
}

TEST_F(Preference, AreTidiedUpWhileTheGameRuns) {
    for (int i = 0; i < 300; i++) {
        // Each text differs from the one before, so each round has something to write. Merely
        // added up, 300 times 10,000 characters would come to 3,000,000, so staying under the
        // limit needs a rewrite on the way.
        Preferences::SetText("record", std::string(10'000, char('a' + i % 20)));
        Clock::Step(1);
        Preferences::Tick();
        ASSERT_LT(Stored().size(), 1'200'000u);
    }
}

TEST_F(Preference, NeverReplaceWhatCannotBeRead) {
    const std::string path = Files::InData("preferences.json"), aside = path + ".aside";
    // Bad lacks just the opening brace, so the coins can still be seen in it, but it is no JSON
    // object.
    constexpr const char *Good = R"({"coins":"i7000000"})", *Bad = R"("coins":"i7000000"})";
    struct Case {
        const char* what;
        std::function<void()> spoil, repair;
    };
    const Case cases[] = {
        {"the disk does not give it",
            [&] {
                Files::Move(path, aside);
                std::filesystem::create_directory(path);
            },
            [&] {
                std::filesystem::remove(path);
                Files::Move(aside, path);
            }},
        {"something else is in it", [&] { StoreFromOutside(Bad); },
            [&] { StoreFromOutside(Good); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        StoreFromOutside(Good);
        c.spoil();
        Preferences::Forget();
        EXPECT_EQ(Preferences::GetInt("coins", 100), 100);
        // What a game does that takes the failed reading for a first start. Stored, this 100 would
        // replace the 7,000,000.
        Preferences::SetInt("coins", 100);
        Preferences::Save();
        Clock::Step(60);
        Preferences::Tick();
        EXPECT_FALSE(Preferences::Unread().empty());
        EXPECT_FALSE(Preferences::ReadAgain());

        c.repair();
        EXPECT_TRUE(Preferences::ReadAgain());
        EXPECT_EQ(Preferences::GetInt("coins"), 7'000'000);
    }

    StoreFromOutside(Bad);
    Preferences::Forget();
    // Set before StartAfresh and kept by it, while ReadAgain above dropped the same 100 in favour
    // of the file.
    Preferences::SetInt("coins", 100);
    EXPECT_TRUE(Preferences::StartAfresh());
    EXPECT_EQ(Stored(), R"({"coins":"i100"})");
    const std::vector<std::string> kept = Files::List(
        Files::DataFolder(), "preferences_failed_*.json");
    ASSERT_EQ(kept.size(), 1u);
    std::string text;
    EXPECT_TRUE(Files::Read(kept.front(), text));
    EXPECT_EQ(text, Bad);
}

}  // namespace
