#include "app/start/StartHooks.h"
#include "bus_company/photo/CorvaPhotoMode.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/test_drive/CorvaTestDrive.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/Vehicle.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"
#include "games/Scenes.h"
#include "tests/steps/Steps.h"

namespace {

class Player : public TestScene {
protected:
    static void Play(const char* steps) { ASSERT_EQ(PlaySteps(steps), ""); }
    static void StartGame() {
        AddStartHooks();
        Scenes::SetTable(GameScenes());
        Scenes::LoadNow("Boot");
        Play("wait 15");
    }
    static void QuitGame() {
        World::Quit();
        World::Clear();
    }
    static void TryOutTheBus();
    static std::string Heard() {
        std::string names;
        for (const Voice& voice : Sounds::Heard())
            names += voice.recording->name + " ";
        return names;
    }
    static std::string Shown(const char* text) { return Probe(text).Words(); }
};

// He drives the only bus, gets out and in again, and finds the company as it was.
void Player::TryOutTheBus() {
    CorvaSim::I->SetSpeed(4);
    CorvaTestDrive::Begin(CorvaSim::I->S.buses.begin()->uid);
    Play("wait 6; hold W 4");
    ASSERT_TRUE(CorvaTestDrive::Active);
    CorvaTestDrive& drive = *CorvaTestDrive::I;
    const Vehicle& bus = *drive.Driven();
    EXPECT_GT(bus.Speed(), 3);
    Play("hold F 0.1");
    EXPECT_FALSE(drive.CanGetIn()) << "nobody jumps off";

    Input::PressKey(Key::Space, true);
    Play("wait 5");
    Input::PressKey(Key::Space, false);
    Play("hold F 0.1; wait 1");
    EXPECT_TRUE(drive.CanGetIn());
    const float3 parked = bus.Owner().Position();
    Play("hold W 3");
    EXPECT_LT(glm::distance(bus.Owner().Position(), parked), 0.05f) << "he walks, it stays";
    EXPECT_FALSE(drive.CanGetIn()) << "from so far away";
    Play("hold S 3; hold F 0.1; hold W 3");
    EXPECT_GT(glm::distance(bus.Owner().Position(), parked), 2) << "he drives again";


    // All else is silent in the photo studio.
    Play("press Btn_Photo; wait 2; press Tab1");
    EXPECT_TRUE(Sounds::Paused());
    EXPECT_EQ(Heard(), "Sounds/Click ");
    CorvaPhotoMode::ForceClose();

    Play("wait 1; press Btn_Back; wait 3");
    EXPECT_FALSE(CorvaTestDrive::Active);
    EXPECT_EQ(CorvaSim::I->S.speed, 4);
}

TEST_F(Player, FoundsACompanyAndFindsItAgainTheNextEvening) {
    StartGame();
    Play("type Name port; press Btn_FOUND A NEW PO; wait 10; press Btn_SKIP");
    const std::string name = Shown("Company"), clock = Shown("Date"), cash = Shown("Money");
    EXPECT_EQ(name, "PO TALVIK TRANSPORT");

    Play("press 4x; wait 5");
    EXPECT_NE(Shown("Date"), clock);
    Play("press Btn_Fleet; press Tab_showroom; press Btn_BUY; wait 1; press II; wait 1");
    const std::string cashLeft = Shown("Money");
    const double minute = CorvaSim::I->S.minute;
    EXPECT_NE(cashLeft, cash);
    QuitGame();

    StartGame();
    Play("press Btn_OPEN THE GARAGE; wait 10");
    EXPECT_EQ(Shown("Company"), name);
    EXPECT_EQ(Shown("Money"), cashLeft);
    EXPECT_NEAR(CorvaSim::I->S.minute, minute, 15);  // it has gone on since the scene opened
    EXPECT_NE(Heard().find("ByDay"), std::string::npos) << "there is no music";
    ASSERT_EQ(CorvaSim::I->S.buses.size(), 1);
    TryOutTheBus();
}

}  // namespace
