/*
 * Runs the gallery on real files in the tests' data folder, with a dialog that answers by itself.
 * The fixture sets the folder before each test and afterwards clears both folder and dialog,
 * because they are globals that would reach into the next test.
 */
#include "engine/device/Gallery.h"

#include "engine/objects/TestScene.h"

#include <filesystem>

class Galleries : public TestScene {
protected:
    const std::string folder = Files::InData("Pictures");
    Galleries() { Gallery::SetFolder(folder); }
    ~Galleries() override {
        Gallery::SetFolder({});
        Gallery::SetDialog({});
    }

    // Blocks the test's thread until the work is done, then takes the answer as co_await would.
    template <class Answer> static Answer Wait(Background<Answer> work) {
        while (!work.Ready())
            std::this_thread::yield();
        return work.await_resume();
    }
};

TEST_F(Galleries, NeverSaveOverAnOlderPhoto) {
    const PictureData photo = PictureData::Filled(8, 8, 0xFF3DA3E8);
    const SavedPicture first = Wait(Gallery::Save(photo, "Corvanta", "Bus.jpg"));
    const SavedPicture second = Wait(Gallery::Save(photo, "Corvanta", "Bus.jpg"));
    EXPECT_EQ(first.path, folder + "/Corvanta/Bus.jpg");
    EXPECT_EQ(second.path, folder + "/Corvanta/Bus_2.jpg");

    std::string file;
    ASSERT_TRUE(first.ok && second.ok && Files::Read(second.path, file));
    // Reading the width back shows that the second file holds a whole picture, not just a free
    // name.
    EXPECT_EQ(ReadPicture({reinterpret_cast<const uint8_t*>(file.data()), file.size()}).width, 8);
}

TEST_F(Galleries, SayWhyNothingIsSaved) {
    // No folder can be made where a file of that name lies, so creating the album fails.
    Files::Write(folder, "a file where the folder should be");
    const SavedPicture saved = Wait(Gallery::Save(PictureData::Filled(1, 1), "Album", "Bus.png"));
    EXPECT_FALSE(saved.ok);
    EXPECT_FALSE(saved.allowed);
    EXPECT_FALSE(saved.error.empty());
}

TEST_F(Galleries, AnswerWhatThePlayerPicks) {
    EXPECT_EQ(Wait(Gallery::Pick("Choose")), "") << "there is no desktop";
    Gallery::SetDialog([](const std::string& title, std::stop_token) { return title + ".png"; });
    EXPECT_EQ(Wait(Gallery::Pick("Choose")), "Choose.png");
}
