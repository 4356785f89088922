#include "content/train_line/TrainLine.h"

#include "content/train_line/Line.h"
#include "driving/town/level_crossings/PalangSensor.h"
#include "driving/train/TrainCanvas.h"
#include "driving/train/TrainRouteManager.h"
#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"
#include "engine/scenes/Scenes.h"

namespace {

// Drives with the levers on the screen, as a player does.
class Journey : public TestScene {
protected:
    Journey() {
        Preferences::SetText("Route_StartCity", "Sukarasa");
        Preferences::SetText("Route_FinishCity", "Telagasari");
        Preferences::SetText("Route_Path", "Sukarasa|Karangjati|Telagasari");
        Preferences::SetInt("Route_StartIndex", 0);
        Preferences::SetInt("Route_FinishIndex", 2);
        Scenes::SetTable({{"Play", "TrainLine", BuildTrainLine}});
        Scenes::LoadNow("Play");
        World::Step();
        train = FirstTagged("Player")->Get<TrainController>();
        canvas = FindOne<TrainCanvas>();
    }

    void SetLever(const char* name, float to) {
        FindObject("TrainCanvas")->Below(std::string_view(name))->Get<Slider>()->Set(to);
    }
    float To(const line::Station& station) const {  // metres along the line
        return station.stop - line::Stations[0].stop - Run();
    }
    float Run() const { return train->CurrentDistance() - start; }

    Ref<TrainController> train;
    Ref<TrainCanvas> canvas;
    float start = 0;
};

TEST_F(Journey, LeadsFromStationToStation) {
    start = train->CurrentDistance();
    const auto& route = *TrainRouteManager::Instance;
    EXPECT_EQ(route.GetNextStationName(), "Karangjati");
    EXPECT_EQ(canvas->nextStationDistanceText->Get(), "8.0 km");

    // Power until 60 km/h, then the fourth notch of the brake where a driver would begin.
    SetLever("Throttle", 1);
    while (train->currentSpeed < 60 / 3.6f)
        World::Step();
    SetLever("Throttle", 0.6f);
    const auto& halt = line::Stations[1];
    constexpr float Slowing = 1.8f;  // metres a second, each second
    while (To(halt) > train->currentSpeed * train->currentSpeed / (2 * Slowing) + 1)
        World::Step();
    SetLever("Brake", 0.8f);
    while (train->currentSpeed > 0.01f)
        World::Step();
    EXPECT_LT(std::abs(To(halt)), 5);
    World::Step();
    EXPECT_EQ(route.GetNextStationName(), "Telagasari");

    SetLever("Throttle", 1);
    float most = 0;
    for (int frame = 0; frame < 60 * 200 && !train->HasArrivedAtDestination(); ++frame) {
        World::Step();
        most = std::max(most, train->currentSpeed);
    }
    EXPECT_GT(most, 90 / 3.6f);
    EXPECT_NEAR(To(line::Stations[2]), 0, 1);
    EXPECT_TRUE(canvas->arrivalModal->Active());
}

TEST_F(Journey, LeadsFromEachStationToEachOther) {
    for (int from = 0; from < std::ssize(line::Stations); ++from) {
        for (int to = 0; to < std::ssize(line::Stations); ++to) {
            if (from == to) continue;
            SCOPED_TRACE(std::string(line::Stations[from].name) + " to " + line::Stations[to].name);
            Preferences::SetInt("Route_StartIndex", from);
            Preferences::SetInt("Route_FinishIndex", to);
            Scenes::LoadNow("Play");
            World::Step();
            World::Step();
            EXPECT_FALSE(FirstTagged("Player")->Get<TrainController>()->HasArrivedAtDestination());
        }
    }
}

TEST_F(Journey, ClosesTheCrossingBeforeTheTrainAndOpensItBehind) {
    const Object* crossing = FindObject("Perlintasan");
    const Object* blockers = crossing->Child("Blockers");
    const Object* arm = crossing->Below(std::string_view("Arm"));
    EXPECT_FALSE(blockers->Active());
    EXPECT_GT(arm->Forward().y, 0.9f);
    SetLever("Throttle", 0.6f);
    for (int frame = 0; frame < 60 * 90; ++frame) {
        World::Step();
        constexpr float Before = -60, TrainLength = 135;
        const float along = crossing->ToLocal(train->Owner().Position()).z;
        if (along < Before || along > TrainLength) continue;
        ASSERT_LT(arm->Forward().y, 0.01f) << along;
        ASSERT_TRUE(blockers->Active()) << along;
    }
    EXPECT_GT(arm->Forward().y, 0.9f);
    EXPECT_FALSE(blockers->Active());
}

}  // namespace
