#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/DriversPhone.h"
#include "driving/delivery/phone/PhoneCall.h"
#include "driving/delivery/phone/PhoneChat.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "engine/base/Clock.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"

#include <map>

namespace {

// A truck on its way to a market, with the cargo on it and the telephone beside the road.
class PhoneTest : public CanvasTest {
protected:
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
    static float Late() { return -CargoManager::Instance->TimeLeft(); }
    static void Wait(float seconds) {
        constexpr float Step = 0.1f;
        for (; seconds > Step / 2; seconds -= Step)
            World::Step(Step);
    }
    bool RingsWithin(float seconds) {
        while (call->Now() == PhoneCall::State::Idle && seconds > 0) {
            Wait(0.1f);
            seconds -= 0.1f;
        }
        return call->Now() == PhoneCall::State::Ringing;
    }
    void Say(Tone tone) {
        chat->Open();
        chat->SendReply(int(tone));
        chat->Close();
    }

    Ref<GameManager> game;
    Ref<PhoneChat> chat;
    Ref<PhoneCall> call;
};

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
            so += std::string(act) + ", ";
            EXPECT_EQ(Clock::Scale() > 0, after) << so;
        }
    }
}

TEST_F(PhoneTest, APatientClientCallsLaterAndPaysMore) {
    Depart(5);
    Wait(15);
    Say(Tone::Polite);

    Sounds::SetPaused(true);
    EXPECT_TRUE(RingsWithin(60));
    Wait(1);
    EXPECT_THAT(Sounds::Heard(), testing::SizeIs(1)) << "the ringtone, whatever else is silent";
    EXPECT_NEAR(Late(), 60, 0.3f) << "twenty seconds later than one who was left without answer";
    call->Accept();
    Wait(10);
    EXPECT_EQ(call->Now(), PhoneCall::State::Idle) << "he has said what he had to say";

    EXPECT_TRUE(RingsWithin(70));
    EXPECT_NEAR(Late(), 124, 0.3f);
    Wait(13);
    EXPECT_EQ(call->Now(), PhoneCall::State::Idle) << "nobody has answered";
    EXPECT_NEAR(chat->Patience, 1.35f, 0.01f);
    Say(Tone::Rude);

    EXPECT_TRUE(RingsWithin(40));
    EXPECT_NEAR(Late(), 154, 0.3f);
    call->Accept();
    call->EndCall();
    Wait(4);
    EXPECT_EQ(CargoManager::Instance->CurrentReward(), 70'000);
    EXPECT_FALSE(RingsWithin(200)) << "he calls three times";
}

TEST_F(PhoneTest, NobodyRepeatsHimself) {
    std::vector<std::string> said;
    for (int time = 0; time < 6; ++time) {
        for (const Tone tone : {Tone::Polite, Tone::Neutral, Tone::Rude}) {
            for (const Situation now : {Situation::Fetching, Situation::Loaded, Situation::Late})
                said.push_back(DriversLine(now, tone));
            said.push_back(ClientsAnswer(tone, false));
        }
        said.push_back(ClientsNews(News::Ready));
        said.push_back(ClientsNews(News::StillLate));
    }
    std::ranges::sort(said);
    const auto again = std::ranges::adjacent_find(said);
    EXPECT_EQ(again, said.end()) << *again;
}

}  // namespace
