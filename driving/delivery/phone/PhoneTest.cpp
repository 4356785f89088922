/*
 * Plays a late delivery against the telephone and checks when time rests, when the client calls,
 * what he pays and what is said. Depart builds the scene and keeps the game, chat and call, which
 * the tests then drive by hand while Wait steps the world. The tests for the line's sound and for
 * the choice of words need no scene and call their functions directly. Expected times are measured
 * as lateness, in seconds after the deadline.
 */
#include "app/localisation/Localization.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/DriversPhone.h"
#include "driving/delivery/phone/PhoneCall.h"
#include "driving/delivery/phone/PhoneChat.h"
#include "driving/delivery/phone/PhoneLine.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/sound/Recording.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"

#include <map>
#include <numbers>
#include <set>

namespace {

// A truck on its way to a market, with the cargo on it and the telephone beside the road.
class PhoneTest : public CanvasTest {
protected:
    // Writes the job into the preferences before the scene exists, so that its components find it
    // there when they start. The chat and the call are looked up afterwards, and one short step
    // lets the first frame run. The argument is the job's time limit.
    void Depart(float seconds) {
        Preferences::SetText("Job_PickupName", "Harbour");
        Preferences::SetText("Route_FinishCity", "Market");
        Preferences::SetInt("Route_PotentialIncome", 100'000);
        Preferences::SetFloat("Job_TimeLimit", seconds);
        World::AddScene("Road", "", [&](Scene& scene) {
            Object& truck = scene.Add("Truck");
            truck.tag = "Player";
            Object& control = scene.Add("Control");
            control.Add<CargoManager>();
            game = control.Add<GameManager>();
            Box& controls = screen.Add();
            controls.Fill();
            game->controlPanel = controls.Owner();
            AddPause(controls, *game);
            auto& job = control.Add<JobManager>();
            job.directDelivery = true;
            job.ControllPanel = game->controlPanel;
            AddDriversPhone(job, truck);
        });
        chat = FindOne<PhoneChat>();
        call = FindOne<PhoneCall>();
        World::Step(0.02f);
    }
    // Negative until the deadline, then the seconds since.
    static float Late() { return -CargoManager::Instance->TimeLeft(); }
    static void Wait(float seconds) {
        constexpr float Step = 0.1f;
        // Stopping at half a step keeps rounding errors in the repeated subtraction from adding or
        // losing a step: 15 seconds are 150 steps.
        for (; seconds > Step / 2; seconds -= Step)
            World::Step(Step);
    }
    // Returns as soon as the call leaves Idle, so Late() can be read right after it to within
    // about a step. A call that is already going on ends the loop at once, and only Ringing counts
    // as success.
    bool RingsWithin(float seconds) {
        while (call->Now() == PhoneCall::State::Idle && seconds > 0) {
            Wait(0.1f);
            seconds -= 0.1f;
        }
        return call->Now() == PhoneCall::State::Ringing;
    }
    void Say(Tone tone) {
        chat->Open();
        // The tone's value serves as the index of the reply, so replies must be offered in the
        // enum's order. No frame runs between opening and closing.
        chat->SendReply(int(tone));
        chat->Close();
    }

    Ref<GameManager> game;
    Ref<PhoneChat> chat;
    Ref<PhoneCall> call;
};

// All cases run one after another in the same scene. Each therefore has to end with time running,
// or the next would start from a clock that is held.
TEST_F(PhoneTest, TimeRestsForAsLongAsAnythingHoldsIt) {
    Depart(1'000);
    const std::map<std::string_view, std::function<void()>> acts{
        {"open the chat", [&] { chat->Open(); }},
        {"close the chat", [&] { chat->Close(); }},
        {"it rings", [&] { call->Ring("Market"); }},
        {"accept", [&] { call->Accept(); }},
        {"decline", [&] { call->Decline(); }},
        {"hang up", [&] { call->EndCall(); }},
        {"Escape",
            [] {
                // Held for one frame and then released, so that the next Escape counts as a new
                // press.
                Input::PressKey(Key::Escape, true);
                World::Step(0.02f);
                Input::PressKey(Key::Escape, false);
            }},
        {"pause", [&] { game->TombolPause(); }},
        {"resume", [&] { game->TombolResume(); }},
        {"something else holds it", [] { Clock::SetScale(0); }},
    };
    constexpr bool Rests = false, Runs = true;
    struct Step {
        std::string_view act;
        bool after;
    };
    // Chat and call can hold the clock together, and closing one leaves it at rest until the other
    // ends too. Resuming from a pause releases everything at once. Escape first closes the chat,
    // and only the next one pauses. In the last case the clock stood at zero before the call, yet
    // it runs once the call is declined.
    const std::vector<Step> cases[] = {
        {{"open the chat", Rests}, {"close the chat", Runs}},
        {{"it rings", Rests}, {"accept", Rests}, {"hang up", Runs}},
        {{"it rings", Rests}, {"decline", Runs}},
        {{"pause", Rests}, {"resume", Runs}},
        {{"open the chat", Rests}, {"it rings", Rests}, {"accept", Rests}, {"hang up", Rests},
            {"close the chat", Runs}},
        {{"open the chat", Rests}, {"it rings", Rests}, {"decline", Rests},
            {"close the chat", Runs}},
        {{"open the chat", Rests}, {"it rings", Rests}, {"close the chat", Rests},
            {"accept", Rests}, {"hang up", Runs}},
        {{"open the chat", Rests}, {"pause", Rests}, {"resume", Runs}},
        {{"it rings", Rests}, {"pause", Rests}, {"resume", Runs}},
        {{"it rings", Rests}, {"accept", Rests}, {"pause", Rests}, {"resume", Runs}},
        {{"open the chat", Rests}, {"it rings", Rests}, {"pause", Rests}, {"resume", Runs}},
        {{"open the chat", Rests}, {"Escape", Runs}, {"Escape", Rests}, {"Escape", Runs}},
        {{"something else holds it", Rests}, {"it rings", Rests}, {"decline", Runs}},
    };
    for (const std::vector<Step>& steps : cases) {
        std::string so;
        for (const auto& [act, after] : steps) {
            acts.at(act)();
            World::Step(0.02f);
            // Collects the acts so far, so a failure shows the whole way that led to it.
            so += std::string(act) + ", ";
            EXPECT_EQ(Clock::Scale() > 0, after) << so;
        }
    }
}

// Follows one delivery through three calls: the first is accepted, the second rings out, the third
// is accepted and cut short. The deadline is 5 seconds after departure, so the polite answer comes
// about 10 seconds late.
TEST_F(PhoneTest, APatientClientCallsLaterAndPaysMore) {
    Depart(5);
    Wait(15);
    Say(Tone::Polite);

    // Silences the other sounds, so that what is still heard must be the ringtone.
    Sounds::SetPaused(true);
    EXPECT_TRUE(RingsWithin(60));
    Wait(1);
    EXPECT_THAT(Sounds::Heard(), testing::SizeIs(1)) << "the ringtone, whatever else is silent";
    // Patience goes from 1 to 1.5, and CallDelayBonus makes that (1.5 - 1) * 40 = 20 seconds. The
    // second waited above adds nothing, as the game's time rests while it rings.
    EXPECT_NEAR(Late(), 60, 0.3f) << "twenty seconds later than one who was left without answer";
    call->Accept();
    Wait(10);
    EXPECT_EQ(call->Now(), PhoneCall::State::Idle) << "he has said what he had to say";

    EXPECT_TRUE(RingsWithin(70));
    EXPECT_NEAR(Late(), 124, 0.3f);
    // Long enough for the ringing to stop without an answer.
    Wait(13);
    EXPECT_EQ(call->Now(), PhoneCall::State::Idle) << "nobody has answered";
    EXPECT_NEAR(chat->Patience, 1.35f, 0.01f);
    Say(Tone::Rude);

    EXPECT_TRUE(RingsWithin(40));
    // Only 30 seconds after the second call, where 64 lay between the first two: the rude answer
    // has used up patience.
    EXPECT_NEAR(Late(), 154, 0.3f);
    call->Accept();
    call->EndCall();
    Wait(4);
    // Of the 100,000 promised in Depart, 70 percent is left.
    EXPECT_EQ(CargoManager::Instance->CurrentReward(), 70'000);
    EXPECT_FALSE(RingsWithin(200)) << "he calls three times";
}

// Whatever the player has read there already, and what he could answer.
TEST_F(PhoneTest, SpeaksTheLanguageOfNow) {
    TX::SetLookUp(Localization::T);
    Localization::Set(Localization::English);
    Depart(1'000);
    // Longer than firstMessageDelay and typingSeconds together, 2.5 + 1.4 = 3.9 seconds.
    Wait(4);
    chat->Open();
    auto& job = *FindOne<JobManager>();
    job.nextCityText = AddText(screen.Add(), "", {});
    job.SetNextText("Pickup: Harbour");
    const auto words = [&] {
        std::vector<std::string> all{job.nextCityText->Get()};
        // Find::All takes in hidden texts too, as the call's window isn't open here. The order is
        // the same on each reading, so the lists can be compared index by index.
        for (const Object* window : {&chat->window->Owner(), &call->window->Owner()})
            for (const Text* text : window->AllBelow<Text>(Find::All))
                all.push_back(text->Get());
        return all;
    };
    const std::vector<std::string> english = words();
    // No step follows, so the texts have to change with the language itself and not on a later
    // frame.
    Localization::Set(Localization::German);
    const std::vector<std::string> german = words();
    Localization::Set(Localization::English);
    // Going back must give the very same words: a message that was picked anew in its language
    // could come back as another variant.
    EXPECT_EQ(words(), english);

    // Stops the test here if the sizes differ, because the loop indexes both lists by the size of
    // one.
    ASSERT_EQ(german.size(), english.size());
    int translated = 0;
    for (size_t i = 0; i < english.size(); ++i)
        translated += english[i] != german[i];
    EXPECT_EQ(translated, 10) << "pickup, today, two messages, three answers and three buttons";
}

TEST_F(PhoneTest, CarriesOnlyTheMiddleOfAVoice) {
    struct Case {
        float hertz, least, most;  // of the loudness that goes in
    };
    // 80 Hz is two octaves below 320, so a sixteenth is left, about 0.06. 1,000 Hz lies inside the
    // band and passes nearly whole. 10,000 Hz is about one and a half octaves above 3,400, which
    // leaves little more than a tenth.
    for (const Case& c : {Case{80, 0, 0.1f}, {1'000, 0.9f, 1.05f}, {10'000, 0, 0.15f}}) {
        SCOPED_TRACE(c.hertz);
        constexpr float Loud = 10'000;
        SoundData tone;
        for (int i = 0; i < tone.rate; ++i)
            tone.samples.push_back(int16_t(
                Loud * std::sin(2 * std::numbers::pi * c.hertz * double(i) / tone.rate)));
        // Each tone needs a name of its own, since OverThePhone returns a known sound of the same
        // name without filtering.
        const Ref<Sound> heard = OverThePhone(Sound::Make("Tone " + std::to_string(c.hertz), tone));
        EXPECT_NEAR(heard->Length(), 1, 0.01f);
        const auto& samples = heard->Content()->data.samples;
        // Only the second half counts, when the filters have settled after the sudden start of the
        // tone.
        const float most = *std::max_element(samples.begin() + tone.rate / 2, samples.end()) / Loud;
        EXPECT_GE(most, c.least);
        EXPECT_LE(most, c.most);
    }
}

TEST_F(PhoneTest, NobodyRepeatsHimself) {
    std::vector<std::string> said;
    // Six rounds of 14 lines make 84, all of which must differ. So no line may return within six
    // requests, nor be shared between tones, situations or kinds of news.
    for (int time = 0; time < 6; ++time) {
        for (const Tone tone : {Tone::Polite, Tone::Neutral, Tone::Rude}) {
            for (const Situation now : {Situation::Fetching, Situation::Loaded, Situation::Late})
                said.push_back(DriversLine(now, tone));
            said.push_back(ClientsAnswer(tone, false));
        }
        said.push_back(ClientsNews(News::Ready));
        said.push_back(ClientsNews(News::StillLate));
    }
    // Sorting puts equal lines next to each other, where adjacent_find sees them.
    std::ranges::sort(said);
    const auto again = std::ranges::adjacent_find(said);
    // The message is built only on failure, so the end is never dereferenced.
    EXPECT_EQ(again, said.end()) << *again;
}

// Who has lost all that lateness can cost is asked to hurry, but threatened no more.
TEST_F(PhoneTest, ThreatensOnlyWithWhatCanStillBeCut) {
    std::set<std::string> mayCut, mayNot;
    // Repeated so that the variants have a chance to turn up, as each call returns just one.
    for (int time = 0; time < 30; ++time) {
        mayCut.insert(ClientsNews(News::StillLate));
        mayCut.insert(ClientsAnswer(Tone::Rude, true));
    }
    for (int time = 0; time < 30; ++time) {
        mayNot.insert(ClientsNews(News::StillLate, false));
        mayNot.insert(ClientsAnswer(Tone::Rude, true, false));
    }
    for (const char* threat : {"If you're any later, I'll have to cut the payment.",
             "Unbelievable. Hurry up or I'm cutting your pay!", "That's enough! This will cost you."}) {
        // Without this half, a threat that had been reworded would pass the check below unnoticed.
        EXPECT_TRUE(mayCut.contains(threat)) << threat;
        EXPECT_FALSE(mayNot.contains(threat)) << threat;
    }
}

}  // namespace
