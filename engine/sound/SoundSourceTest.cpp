/*
 * Checks the account that sources keep, by their positions and by what Sounds::Heard lists after a
 * frame. The recordings are silent, since only length, order, volume and direction matter here. A
 * change of pitch, volume or place reaches a voice late in a frame, so a step of 0 is often taken
 * to bring it up to date without moving time.
 */
#include "engine/sound/SoundSource.h"

#include "engine/objects/TestScene.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// All of this runs without a sound device.
class SoundSources : public TestScene {
protected:
    Object& thing = World::ActiveScene().Add("Bus");
    SoundSource& source = thing.Add<SoundSource>();

    static Ref<Sound> Silence(std::string name, float seconds) {
        // One channel at 1000 samples a second: two seconds are 2000 samples.
        return Sound::Make(
            std::move(name), {1000, 1, std::vector<int16_t>(size_t(1000 * seconds))});
    }

    static std::vector<std::string> Heard() {
        std::vector<std::string> names;
        for (const Voice& voice : Sounds::Heard())
            names.push_back(voice.recording->name);
        return names;
    }

    static float Loudness() {
        // Lets the new volumes and places take effect while every position stays.
        World::Step(0);
        return Sounds::Heard().empty() ? 0 : Sounds::Heard().front().volume;
    }
};

TEST_F(SoundSources, PlayToTheEnd) {
    source.sound = Silence("Horn", 2);
    source.Play();
    World::Step();
    EXPECT_EQ(source.Position(), 0);  // nobody has heard it yet
    World::Step(1.5f);
    EXPECT_TRUE(source.Playing());
    // 1.5 + 1 is past the length of 2, so it is over.
    World::Step(1);
    EXPECT_FALSE(source.Playing());

    source.loop = true;
    source.Play();
    World::Step();
    // Five seconds in a loop of two: 5 mod 2 = 1.
    World::Step(5);
    EXPECT_TRUE(source.Playing());
    EXPECT_NEAR(source.Position(), 1, 1e-3);

    source.pitch = 0.5f;
    // Hands the new pitch to the voice. The second that follows then counts as half: 1 + 0.5 =
    // 1.5.
    World::Step(0);
    World::Step(1);
    EXPECT_NEAR(source.Position(), 1.5f, 1e-3);
}

TEST_F(SoundSources, GoOnWhereTheyWereLeft) {
    source.sound = Silence("Song", 10);
    // Nothing plays yet, so this only sets where Play will begin.
    source.SetPosition(4);
    source.Play();
    // The first frame of a sound does not move it, so only the second step counts: 4 + 1 = 5.
    World::Step(0);
    World::Step(1);
    EXPECT_NEAR(source.Position(), 5, 1e-3);

    source.Pause();
    EXPECT_FALSE(source.Playing());
    World::Step(1);
    EXPECT_THAT(Heard(), ElementsAre());
    source.Play();
    // Known before a frame has passed, and the second spent in the pause has not counted.
    EXPECT_NEAR(source.Position(), 5, 1e-3);

    // Stop forgets the position, where Pause kept it.
    source.Stop();
    source.Play();
    EXPECT_EQ(source.Position(), 0);
}

TEST_F(SoundSources, OverlapWhatTheyPlayOnce) {
    source.sound = Silence("Song", 10);
    source.Play();
    source.PlayOnce(Silence("Click", 0.1f), 0.5f);
    source.PlayOnce(Silence("Click", 0.1f));
    // Begins nothing, so that three voices are expected below and not four.
    source.PlayOnce(nullptr);
    World::Step();
    EXPECT_THAT(Heard(), ElementsAre("Song", "Click", "Click"));
    // Voices are listed in the order they began, so this is the first click.
    EXPECT_EQ(Sounds::Heard()[1].volume, 0.5f);

    // Longer than a click of 0.1 seconds and the half second that an ended sound is kept.
    World::Step(1);
    EXPECT_THAT(Heard(), ElementsAre("Song"));
}

TEST_F(SoundSources, AreSilentWithoutASound) {
    // It is there but is no Ogg Vorbis file, which has to end like a missing one.
    Resources::Replace("Sounds/Broken", "no music");
    for (const char* path : {"Sounds/Missing", "Sounds/Broken"}) {
        source.sound = Sound::Packaged(path);
        source.Play();
        EXPECT_FALSE(source.Playing()) << path;
    }
}

TEST_F(SoundSources, CountAsPlayingWhileEverythingIsPaused) {
    source.sound = Silence("Song", 2);
    source.Play();
    SoundSource& phone = thing.Add<SoundSource>();
    phone.ignoresPause = true;
    phone.sound = Silence("Ring", 60);
    phone.Play();

    Sounds::SetPaused(true);
    // Far longer than the song, which would be over if its position moved during the pause.
    World::Step(30);
    EXPECT_THAT(Heard(), ElementsAre("Ring"));
    EXPECT_TRUE(source.Playing());
    Sounds::SetPaused(false);
    World::Step(0);
    EXPECT_THAT(Heard(), ElementsAre("Song", "Ring"));

    // No step follows: pausing and resuming the world changes the list at once. Here ignoresPause
    // does not help the phone.
    World::Pause();
    EXPECT_THAT(Heard(), ElementsAre()) << "a minimised game is silent";
    World::Resume();
    EXPECT_THAT(Heard(), ElementsAre("Song", "Ring"));
}

TEST_F(SoundSources, AreSilentWhileSwitchedOff) {
    source.sound = Silence("Rain", 60);
    source.playOnCreate = true;
    source.Play();
    World::Step();
    // A source that does not work loses its sounds with the next frame.
    thing.SetActive(false);
    World::Step();
    EXPECT_THAT(Heard(), ElementsAre());
    // It plays again only because playOnCreate is set, and from the beginning.
    thing.SetActive(true);
    World::Step();
    EXPECT_THAT(Heard(), ElementsAre("Rain"));
    thing.Destroy();
    World::Step();
    EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(SoundSources, MultiplyTheVolumes) {
    source.sound = Silence("Song", 60);
    source.volume = 0.5f;
    source.group = "Music";
    source.Play();

    Sounds::SetVolume(0.5f);
    EXPECT_NEAR(Loudness(), 0.25f, 1e-3);
    // -20 decibels are a factor of 0.1: 0.25 becomes 0.025.
    Sounds::SetGroupVolume("mainVolume", -20);
    EXPECT_NEAR(Loudness(), 0.025f, 1e-3);
    // Decibels add up: -20 and 20 make 0, a factor of 1. The fxVolume set next must not touch a
    // source in "Music".
    Sounds::SetGroupVolume("musicVolume", 20);
    Sounds::SetGroupVolume("fxVolume", -80);
    EXPECT_NEAR(Loudness(), 0.25f, 1e-3);
}

TEST_F(SoundSources, GrowSofterWithTheDistance) {
    Object& head = World::ActiveScene().Add("Camera");
    head.Add<SoundListener>();
    source.sound = Silence("Engine", 60);
    source.inSpace = 1;
    source.nearest = 10;
    source.farthest = 110;
    source.Play();

    using enum SoundSource::Fall;
    struct Case {
        const char* what;
        SoundSource::Fall fall;
        float inSpace, distance, loudness;
    };
    // With nearest 10 and farthest 110, half-way is (110 - 60) / 100 = 0.5, four times as far is
    // 10 / 40, and the farthest is 10 / 110 = 1 / 11.
    const Case cases[] = {
        {"near by", Linear, 1, 5, 1},
        {"half-way", Linear, 1, 60, 0.5f},
        {"far away", Linear, 1, 200, 0},
        {"half of it flat", Linear, 0.5f, 200, 0.5f},
        {"four times as far", Logarithmic, 1, 40, 0.25f},
        {"no softer than at the farthest", Logarithmic, 1, 5000, 1 / 11.0f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        source.fall = c.fall;
        source.inSpace = c.inSpace;
        thing.SetPosition({0, 0, -c.distance});
        EXPECT_NEAR(Loudness(), c.loudness, 1e-3);
    }

    // What stands to the north is on the right of somebody who looks west.
    source.inSpace = 1;
    thing.SetPosition({0, 0, 50});
    head.SetRotation(Euler(0, -90));
    World::Step();
    // The direction has length 1 whatever the distance, and at inSpace 1 nothing of straight ahead
    // is mixed in.
    EXPECT_NEAR(Sounds::Heard().front().direction.x, 1, 1e-3);
}

}  // namespace
