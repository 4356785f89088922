#include "engine/base/TestWorld.h"

#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>

using SavedFiles = TestWorld;

TEST_F(SavedFiles, ReplaceMoveAndList) {
    const std::string save = Files::InData("save.json"), copy = Files::InData("save_2.json");
    std::string text;
    ASSERT_TRUE(Files::Write(save, "a longer first text"));
    ASSERT_TRUE(Files::Write(save, std::string_view("new\0", 4)));
    ASSERT_TRUE(Files::Append(save, "!"));
    ASSERT_TRUE(Files::Write(copy, "old"));
    ASSERT_TRUE(Files::Copy(save, copy));
    ASSERT_TRUE(Files::Read(copy, text));
    EXPECT_EQ(text, std::string("new\0!", 5));
    EXPECT_NEAR(double(Files::LastWrite(save)),
        double(Date::UnixStart + time(nullptr) * Date::TicksPerSecond), 1e9);

    ASSERT_TRUE(Files::Write(Files::InData("save_10.json"), ""));
    ASSERT_TRUE(Files::Write(Files::InData("other.json"), ""));
    EXPECT_EQ(Files::List(Files::DataFolder(), "save_*.json"),
        (std::vector<std::string>{Files::InData("save_10.json"), copy}));

    ASSERT_TRUE(Files::Move(copy, save));
    EXPECT_FALSE(Files::Exists(copy));
    ASSERT_TRUE(Files::Delete(save));
    ASSERT_TRUE(Files::Delete(save));
    EXPECT_EQ(Files::LastWrite(save), 0);
}

TEST_F(SavedFiles, SayWhatWentWrong) {
    const std::string nowhere = Files::InData("no folder/save.json");
    std::string text = "kept", error;
    EXPECT_FALSE(Files::Read(nowhere, text, &error));
    EXPECT_EQ(error, nowhere + ": No such file or directory");
    EXPECT_EQ(text, "kept");
    EXPECT_FALSE(Files::Write(nowhere, "x", &error));
    EXPECT_FALSE(Files::Copy(nowhere, Files::InData("copy"), &error));
    EXPECT_FALSE(Files::Move(nowhere, Files::InData("copy"), &error));
    EXPECT_FALSE(Files::Read(Files::DataFolder(), text, &error));
    EXPECT_EQ(error, Files::DataFolder() + ": Is a directory");
    EXPECT_TRUE(Files::List(nowhere, "*").empty());
}

// A line of which half is on the disk could not be told from one that is damaged.
TEST_F(SavedFiles, TakeALineWholeOrNotAtAll) {
    const std::string file = Files::InData("lines");
    ASSERT_TRUE(Files::Write(file, "one\n"));
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const auto atTheLimit = std::signal(SIGXFSZ, SIG_IGN);
    const rlimit six{6, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &six);
    std::string text, error;
    EXPECT_FALSE(Files::Append(file, "two\n", &error));
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, atTheLimit);
    EXPECT_EQ(error, file + ": File too large");
    ASSERT_TRUE(Files::Read(file, text));
    EXPECT_EQ(text, "one\n");
}
