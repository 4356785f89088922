/*
 * Plays a sound all the way from a source through the sound thread into a file that OpenAL writes.
 * The settings are written while static objects are initialised, before a test can open the
 * device. The process id keeps runs side by side apart.
 */
#include "engine/objects/TestScene.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Sounds.h"

#include <thread>

using namespace std::chrono_literals;

namespace {

// The sound library reads its settings once. With these, it plays into a file.
const std::string Heard = testing::TempDir() + "/kelvane-heard-" + std::to_string(getpid());
const std::string Settings = Heard + ".conf";
const bool set = Files::Write(Settings, "drivers=wave\n[wave]\nfile=" + Heard) &&
                 setenv("ALSOFT_CONF", Settings.c_str(), true) == 0;

class SoundThreads : public TestScene {
protected:
    ~SoundThreads() override {
        Files::Delete(Heard);
        Files::Delete(Settings);
    }

    static bool AnythingHeard() {
        std::string file;
        constexpr size_t Header = 100;
        // The header is skipped, since its bytes are not all zero and would pass for sound.
        return Files::Read(Heard, file) && file.size() > Header &&
               file.find_first_not_of('\0', Header) != file.npos;
    }
};

TEST_F(SoundThreads, PlayWhatTheGameTellsThem) {
    ASSERT_TRUE(set);
    SoundSource& source = World::ActiveScene().Add("Horn").Add<SoundSource>();
    source.sound = Sound::Make("Horn", {1000, 1, std::vector<int16_t>(1000, 10'000)});
    source.loop = true;
    source.Play();

    Sounds::Open();
    // Gives the thread about five seconds at most, and ends as soon as something is heard.
    for (int i = 0; i < 500 && !AnythingHeard(); ++i) {
        World::Step();
        std::this_thread::sleep_for(10ms);
    }
    EXPECT_TRUE(AnythingHeard());
    // Waits for the thread to end, before the fixture deletes the files.
    Sounds::Close();
}

}  // namespace
