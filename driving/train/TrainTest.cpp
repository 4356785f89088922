#include "driving/delivery/GameManager.h"
#include "driving/train/TrainController.h"
#include "driving/train/WagonController.h"
#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"

namespace {

constexpr float Kmh = 1 / 3.6f, WagonLength = 20.9f, LocomotiveLength = 15.2f;
constexpr float AtOnce = 1e6f;

void AddCouplers(Object& car, float length) {
    auto& coupler = car.Add<TrainCoupler>();
    coupler.frontCoupler = car.Add("Front");
    coupler.rearCoupler = car.Add("Rear");
    coupler.frontCoupler->SetLocalPosition({0, 0, length / 2});
    coupler.rearCoupler->SetLocalPosition({0, 0, -length / 2});
}

// A straight, and bends to both sides as narrow as a main line has them.
std::vector<float3> Rails() {
    constexpr float Radius = 375, Apart = 4;
    std::vector<float3> points;
    float3 place(0);
    for (float at = 0, heading = 0; at < 5000; at += Apart) {
        points.push_back(place);
        const float bend = at < 1000 ? 0 : std::sin((at - 1000) / 300) > 0 ? 1.0f : -1.0f;
        heading += bend * Apart / Radius;
        place += Apart * float3(std::sin(heading), 0, std::cos(heading));
    }
    return points;
}

class Trains : public TestScene {
protected:
    void Start(int wagons, float brakeDistance = 120, float destination = 0) {
        AddTemplate("Wagon", [](Object& car) { AddCouplers(car, WagonLength); });
        World::AddScene("Play", "", [&](Scene& scene) {
            auto& path = scene.Add("Rail").Add<RailPath>();
            for (const float3 place : Rails()) {
                line.Add(place);
                Object& waypoint = scene.Add("Waypoint");
                waypoint.SetPosition(place);
                path.waypoints.push_back(waypoint);
            }
            if (destination > 0) {
                Object& city = scene.Add("City");
                city.SetPosition(line.At(destination));
                scene.Add("GameManager").Add<GameManager>().citySpawnPoints = {nullptr, city};
                Preferences::SetInt("Route_FinishIndex", 1);
            }
            Object& locomotive = scene.Add("Locomotive");
            locomotive.SetPosition(line.At(400));
            AddCouplers(locomotive, LocomotiveLength);
            train = locomotive.Add<TrainController>();
            train->posSmooth = train->rotSmooth = AtOnce;
            train->brakeDistance = brakeDistance;
            auto& behind = locomotive.Add<WagonController>();
            behind.wagonSetup = {{"Wagon", wagons}};
            behind.rotationSmooth = AtOnce;
            behind.wagonYOffset = 0;
        });
        World::Step();
    }

    std::vector<TrainCoupler*> Cars() {
        std::vector<TrainCoupler*> cars{train->Get<TrainCoupler>()};
        for (Object* wagon : FindObject("Wagon_PlayerLocal")->Children())
            cars.push_back(wagon->Get<TrainCoupler>());
        return cars;
    }

    RailLine line;
    Ref<TrainController> train;
};

TEST_F(Trains, KeepToTheRailsWithoutGapsOrJerks) {
    Start(12);
    float offRails = 0, gap = 0, jerk = 0;
    for (const float kmh : {20, 50, 90}) {
        train->SetInput(kmh * Kmh / train->speed, 0, false);
        std::map<TrainCoupler*, float3> before;
        for (int frame = 0; frame < 60 * 25; ++frame) {
            const float seconds = frame % 3 ? 1 / 60.0f : 1 / 24.0f;  // no machine is even
            World::Step(seconds);
            const auto cars = Cars();
            for (size_t i = 0; i < cars.size(); ++i) {
                for (const Ref<Object>& end : {cars[i]->frontCoupler, cars[i]->rearCoupler})
                    offRails = std::max(offRails, std::sqrt(line.Nearest(end->Position()).square));
                if (i > 0)
                    gap = std::max(gap, glm::distance(cars[i - 1]->rearCoupler->Position(),
                                            cars[i]->frontCoupler->Position()));
                const float3 place = cars[i]->Owner().Position();
                if (before.contains(cars[i])) {
                    const float way = glm::distance(before[cars[i]], place);
                    jerk = std::max(jerk, std::abs(way - train->currentSpeed * seconds));
                }
                before[cars[i]] = place;
            }
        }
    }
    EXPECT_LT(offRails, 0.12f);
    EXPECT_LT(gap, 0.002f);
    EXPECT_LT(jerk, 0.01f);
}

// What trembles counts as moving, and its shadow is drawn anew in each picture.
TEST_F(Trains, StandWithoutTrembling) {
    Start(12);
    train->SetInput(0.5f, 0, false);
    for (int frame = 0; frame < 600; ++frame)
        World::Step();
    train->SetInput(0, 1, false);
    for (int frame = 0; frame < 1200; ++frame)
        World::Step();
    ASSERT_EQ(train->currentSpeed, 0);
    const auto stamps = [this] {
        std::vector<uint32_t> all;
        for (const TrainCoupler* car : Cars())
            all.push_back(car->Owner().PoseStamp());
        return all;
    };
    const auto before = stamps();
    for (int frame = 0; frame < 60; ++frame)
        World::Step();
    EXPECT_EQ(stamps(), before);
}

TEST_F(Trains, StopAtTheirDestinationByThemselves) {
    Start(1, 120, 3000);
    int arrivals = 0;
    const Subscription arrival = train->OnArrivedDestination.Listen([&] { ++arrivals; });
    float hardest = 0, before = 0;
    for (int frame = 0; frame < 60 * 150 && !train->HasArrivedAtDestination(); ++frame) {
        train->SetInput(1, 0, false);
        World::Step();
        const float slower = before - train->currentSpeed;
        if (!train->HasArrivedAtDestination()) hardest = std::max(hardest, slower * 60);
        before = train->currentSpeed;
    }
    EXPECT_EQ(arrivals, 1);
    EXPECT_LT(glm::distance(train->Owner().Position(), line.At(3000)), 0.1f);
    EXPECT_LT(hardest, 6) << "nobody falls over";
}

}  // namespace
