#include "content/train_line/TrainLine.h"

#include "content/train_line/Line.h"
#include "content/trains/Stations.h"
#include "content/trains/Trains.h"
#include "driving/town/level_crossings/PalangSensor.h"
#include "driving/train/LineDriver.h"
#include "driving/train/SpeedLimit.h"
#include "driving/train/TrainCanvas.h"
#include "driving/train/TrainFee.h"
#include "driving/train/TrainInput.h"
#include "driving/train/TrainRouteManager.h"
#include "driving/train/WagonController.h"
#include "engine/base/Preferences.h"
#include "engine/device/Input.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scenes/Scenes.h"
#include "places/Layers.h"
#include "vehicles/driving/DriveCamera.h"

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
        Open();
    }

    void Open(void (*prepare)(Object& otherTrain) = [](Object&) {}) {
        Scenes::LoadNow("Play");
        prepare(*FindObject("Other train"));
        World::Step();
        train = FirstTagged("Player")->Get<TrainController>();
        canvas = FindOne<TrainCanvas>();
        start = train->CurrentDistance();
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

TEST_F(Journey, IsCircledAsATruckIs) {
    auto& eye = *FindOne<DriveCamera>();
    eye.mode = DriveCamera::Mode::Orbit;
    World::Step();
    EXPECT_GT(glm::distance(eye.Owner().Position(), train->Owner().Position()), 20)
        << "its own wagons are not in the way";
}

// Backwards past the platform, and forwards again with a stop on the way. The roofs are those that
// are drawn.
TEST_F(Journey, IsSeenWhereverItStandsInAStation) {
    constexpr float Step = 1 / 30.0f, MostJump = 10, Stops[] = {60, 100, 65, 30, 0};
    Scenes::SetTable({{"Play", "TrainLine", BuildTrainLine, StationAssets}});
    for (const int station : {0, 1}) {
        SCOPED_TRACE(line::Stations[station].name);
        Preferences::SetInt("Route_StartIndex", station);
        Open();
        train->Owner().Remove(*train->Get<TrainInput>());
        for (Object* each : FindTagged("Station")) {
            const Ref<Mesh> drawn = each->Below("Near")->Get<MeshRenderer>()->GetMesh();
            Object& roofs = each->Add("Drawn");
            roofs.SetLayer(Layers::PhotoStage);
            roofs.Add<MeshCollider>(drawn->Data().positions, drawn->Data().indices);
        }
        const Object& eye = FindOne<DriveCamera>()->Owner();
        const auto seenFrom = [&] { return train->Owner().ToLocal(eye.Position()); };
        float3 before = seenFrom();
        float hidden = 0, jump = 0;
        for (const float stop : Stops) {
            const bool back = -Run() < stop;
            for (float stands = 0; stands < 8;) {
                const float left = (stop + Run()) * (back ? 1.0f : -1.0f);
                const bool brakes = left < 4;
                train->SetInput(brakes ? 0 : 0.3f, brakes, back);
                World::Step(Step);
                if (train->currentSpeed == 0) stands += Step;
                jump = std::max(jump, glm::distance(before, seenFrom()));
                before = seenFrom();
                const float3 way = train->Owner().ToWorld({0, 2.4f, 0}) - eye.Position();
                hidden += Physics::Ray(eye.Position(), Unit(way), glm::length(way),
                              {.layers = MaskOf(Layers::PhotoStage)})
                              ? Step
                              : 0;
            }
        }
        EXPECT_LT(hidden, 0.5f) << "seconds";
        EXPECT_LT(jump, MostJump) << "metres, from one picture to the next";
    }
}

TEST_F(Journey, LeadsFromStationToStation) {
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

// A full minute's pay needs a driver: he keeps to limits and signals and stops at each station.
TEST_F(Journey, PaysForDriving) {
    constexpr int Fee = 100'000;
    struct Case {
        const char* what;
        bool drives;
        int least, most;
    };
    for (const Case& c : {Case{"a good driver", true, Fee, Fee},
             Case{"who only holds the power", false, Fee / 10, Fee / 4}}) {
        SCOPED_TRACE(c.what);
        Open();
        auto& fee = World::ActiveScene().Add("Fee").Add<TrainFee>();
        fee.reasonText = World::ActiveScene().Add("Plate").Add("Reason").Add<Text>();
        bool stopped = false, warned = false;
        float time = 0, waits = 0;
        for (; time < 400 && !train->HasArrivedAtDestination(); time += 1 / 60.0f) {
            const float halt = To(line::Stations[1]), end = To(line::Stations[2]);
            if (!stopped && std::abs(halt) < 8 && train->currentSpeed == 0) {
                stopped = true;
                waits = 5;
            }
            const float left = stopped ? end : halt;
            // Power to stay below the limit, and the brake where it is time for it.
            const float limit = left < 400 ? 58 : float(SpeedLimitUI::Instance->limit) - 3;
            const float most = std::min(limit / 3.6f, std::sqrt(std::max(left - 2, 0.0f) * 1.1f));
            if (c.drives && (waits -= 1 / 60.0f) < 0) {
                const bool fast = train->currentSpeed >= most;
                SetLever("Throttle", fast ? 0 : std::max(std::floor(most / train->speed * 5), 1.0f) / 5);
                SetLever("Brake", fast ? 0.4f : 0);
            } else {
                SetLever("Throttle", c.drives ? 0 : 1);
            }
            World::Step();
            warned |= fee.reasonText->Get() == "The last station is near: take the power off" &&
                      fee.Losses().find("Power on") == std::string::npos;
        }
        EXPECT_TRUE(c.drives || warned) << "before it costs him anything";
        RecordProperty(c.drives ? "seconds" : "seconds without", int(time));
        EXPECT_TRUE(train->HasArrivedAtDestination());
        EXPECT_GE(fee.Paid(Fee), c.least) << fee.Losses();
        EXPECT_LE(fee.Paid(Fee), c.most) << fee.Losses();
    }
}

TEST_F(Journey, LeadsFromEachStationToEachOther) {
    for (int from = 0; from < std::ssize(line::Stations); ++from) {
        for (int to = 0; to < std::ssize(line::Stations); ++to) {
            if (from == to) continue;
            SCOPED_TRACE(std::string(line::Stations[from].name) + " to " + line::Stations[to].name);
            Preferences::SetInt("Route_StartIndex", from);
            Preferences::SetInt("Route_FinishIndex", to);
            Preferences::SetText("Route_StartCity", line::Stations[from].name);
            Preferences::SetText("Route_FinishCity", line::Stations[to].name);
            Scenes::LoadNow("Play");
            World::Step();
            World::Step();
            const auto& driven = *FirstTagged("Player")->Get<TrainController>();
            EXPECT_FALSE(driven.HasArrivedAtDestination());
            EXPECT_EQ(TrainRouteManager::GetStationName(driven.targetStation.Get()),
                line::Stations[to].name);
        }
    }
}

// Behind a whole train, and behind a locomotive that runs alone.
TEST_F(Journey, ClosesTheCrossingBeforeTheTrainAndOpensItBehind) {
    for (const bool alone : {false, true}) {
        SCOPED_TRACE(alone ? "alone" : "with wagons");
        Preferences::SetInt("WagonID", alone ? -1 : 0);
        Open();
        const Object* crossing = FindObject("Perlintasan");
        const Object* blockers = crossing->Child("Blockers");
        const Object* arm = crossing->Below(std::string_view("Arm"));
        EXPECT_FALSE(blockers->Active());
        EXPECT_GT(arm->Forward().y, 0.9f);
        SetLever("Throttle", 0.6f);
        for (int frame = 0; frame < 60 * 90; ++frame) {
            World::Step();
            constexpr float Before = -60;
            const float along = crossing->ToLocal(train->Owner().Position()).z;
            if (along < Before || along > (alone ? 6 : 125)) continue;
            ASSERT_LT(arm->Forward().y, 0.01f) << along;
            ASSERT_TRUE(blockers->Active()) << along;
        }
        EXPECT_GT(arm->Forward().y, 0.9f);
        EXPECT_FALSE(blockers->Active());
    }
}

TEST_F(Journey, GoesOnPastAStationWithoutAStop) {
    SetLever("Throttle", 1);
    while (Run() < line::Stations[1].stop - line::Stations[0].stop + 100)
        World::Step();
    EXPECT_EQ(TrainRouteManager::Instance->GetNextStationName(), "Telagasari");
}

TEST_F(Journey, EndsBehindATrainThatStandsAhead) {
    Open([](Object& other) {
        const float place = line::Stations[0].stop + 1500;  // behind a bend
        other.SetPose(line::At(place), LookAlong(AheadOn(line::At, place)));
        other.Remove(*other.Get<LineDriver>());
    });
    const Object* last = FindObject("Other train")->Get<WagonController>()->LastWagon();
    SetLever("Throttle", 1);
    float fastest = 0;
    for (int frame = 0; frame < 60 * 150; ++frame) {
        World::Step();
        fastest = std::max(fastest, train->currentSpeed);
        const float between = glm::distance(train->Owner().Position(), last->Position());
        ASSERT_GT(between, DieselLength / 2 + CoachLength / 2 + 1);
    }
    EXPECT_GT(fastest, 25);
    EXPECT_LT(train->currentSpeed, 0.1f);
}

// The line closes, and nobody notices where.
TEST_F(Journey, LetsTheOtherTrainGoRoundForEver) {
    Object* other = FindObject("Other train");
    Object* last = other->Get<WagonController>()->LastWagon();
    const auto& driven = *other->Get<TrainController>();
    train->Owner().Destroy();
    constexpr float Step = 0.05f;
    float way = 0, stood = 0, jump = 0;
    float3 before = last->Position();
    for (float time = 0; time < 60 * 16; time += Step) {
        World::Step(Step);
        way += driven.currentSpeed * Step;
        stood += driven.currentSpeed == 0 ? Step : 0;
        jump = std::max(jump, glm::distance(before, last->Position()) - driven.currentSpeed * Step);
        before = last->Position();
    }
    EXPECT_GT(way, line::Length);
    EXPECT_GT(stood, 4 * 25) << "at each station";
    EXPECT_LT(jump, 0.1f);
}

TEST_F(Journey, ObeysTheKeys) {
    const auto press = [](Key key) {
        for (const bool down : {true, false}) {
            Input::PressKey(key, down);
            World::Step();
        }
    };
    for (int notch = 0; notch < 3; ++notch)
        press(Key::W);
    EXPECT_FLOAT_EQ(canvas->throttleSlider->Value, 0.6f);
    press(Key::S);
    EXPECT_FLOAT_EQ(canvas->throttleSlider->Value, 0.4f);
    for (int notch = 0; notch < 4; ++notch)
        press(Key::S);
    EXPECT_EQ(canvas->throttleSlider->Value, 0);
    EXPECT_FLOAT_EQ(canvas->brakeSlider->Value, 0.4f);
    press(Key::Space);
    EXPECT_TRUE(canvas->brakeSlider->IsEmergency);
}

}  // namespace
