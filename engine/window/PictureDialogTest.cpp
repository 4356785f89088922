#include "engine/window/PictureDialog.h"

#include "engine/base/TestWorld.h"

#include <cstdlib>

class PictureDialog : public TestWorld {
protected:
    PictureDialog() { setenv("PATH", (Files::DataFolder() + ":" + path).c_str(), 1); }
    ~PictureDialog() override { setenv("PATH", path.c_str(), 1); }

    static void MakeDesktop(const char* script) {
        Files::Write(Files::InData("zenity"), std::string("#!/bin/sh\n") + script);
        std::filesystem::permissions(Files::InData("zenity"), std::filesystem::perms::owner_all);
    }

    const std::string path = std::getenv("PATH");
};

TEST_F(PictureDialog, AnswersWhatThePlayerChooses) {
    MakeDesktop("echo \"/home/Budi/$2.png\"");
    EXPECT_TRUE(HasPictureDialog());
    EXPECT_EQ(AskForPicture("$(id) \"bus\"", {}), "/home/Budi/--title=$(id) \"bus\".png");
    MakeDesktop("exit 1");
    EXPECT_EQ(AskForPicture("Cancelled", {}), "");
}

TEST_F(PictureDialog, ClosesWithItsScreen) {
    MakeDesktop("exec sleep 60");
    std::stop_source screen;
    screen.request_stop();
    EXPECT_EQ(AskForPicture("Gone", screen.get_token()), "");
}
