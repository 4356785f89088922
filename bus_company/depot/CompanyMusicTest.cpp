#include "bus_company/depot/CompanyMusic.h"

#include "app/sound/CorvaAudio.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/base/Preferences.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"

namespace {

class Music : public TestCompany {
protected:
    CompanyMusic& music = World::ActiveScene().Add("Music").Add<CompanyMusic>();

    void TearDown() override { World::Clear(); }

    static Ref<Sound> Silence(std::string name) {
        return Sound::Make(std::move(name), {1000, 1, std::vector<int16_t>(60'000)});  // a minute
    }
    void SetHour(int hour) { sim.S.minute = 24 * 60 * 3 + hour * 60; }

    // What can be heard at all.
    static std::string Heard() {
        std::string heard;
        for (const Voice& voice : Sounds::Heard()) {
            if (voice.volume > 0) heard += voice.recording->name + " ";
        }
        return heard;
    }
};

TEST_F(Music, ChangesItsColourAtDuskAndKeepsItsPlace) {
    music.songs = {{Silence("day"), Silence("night")}};
    SetHour(12);
    World::Step();
    World::Step(1);
    EXPECT_EQ(Heard(), "day ");

    SetHour(22);
    World::Step(1);
    EXPECT_EQ(Heard(), "day night ") << "softly";
    for (int i = 0; i < 10; ++i)
        World::Step(1);
    EXPECT_EQ(Heard(), "night ");
    ASSERT_EQ(Sounds::Heard().size(), 2);
    EXPECT_EQ(Sounds::Heard()[0].position, Sounds::Heard()[1].position);

    Preferences::SetFloat(CorvaAudio::KMusic, 0);
    World::Step();
    EXPECT_EQ(Heard(), "");
}

TEST_F(Music, HasSongsWhoseTwoWaysFitTogether) {
    const CompanyMusic& own = CompanyMusic::Add(World::ActiveScene());
    EXPECT_GT(own.songs.size(), 1);
    for (const auto& [day, night] : own.songs) {
        ASSERT_TRUE(day && night);
        SCOPED_TRACE(day->Name());
        EXPECT_GT(day->Length(), 120);
        EXPECT_FLOAT_EQ(day->Length(), night->Length());
        for (const Ref<Sound>& way : {day, night}) {
            RecordingReader end(way->Content(), way->Length() - 0.05);
            for (const int sample : end.Read(2 * 44'100))
                ASSERT_LT(std::abs(sample), 100) << "it breaks off";
        }
    }
}

TEST_F(Music, RestsAndThenPlaysAnotherSong) {
    music.songs = {{Silence("a"), Silence("A")}, {Silence("b"), Silence("B")}};
    SetHour(12);
    World::Step();
    World::Step(1);
    const std::string first = Heard();
    for (int i = 0; i < 62; ++i)
        World::Step(1);
    EXPECT_EQ(Heard(), "");
    for (int i = 0; i < 8; ++i)
        World::Step(1);
    EXPECT_EQ(Heard(), first == "a " ? "b " : "a ");
}

}  // namespace
