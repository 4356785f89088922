#include "content/delivery/Extreme.h"

#include "content/town/Plan.h"
#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/objects/TestScene.h"

namespace {

class Extreme : public TestScene {
protected:
    ~Extreme() override { Regions::Now = Region::Town; }
};

// All of them, buses and lorries as well, get up the steep road.
TEST_F(Extreme, TrafficClimbsThePass) {
    constexpr int Frames = 30 * 30;
    constexpr float Slow = 15 / 3.6f, Climbs = 0.05f;
    Scenes::SetTable({{"Extreme", "Extreme", BuildExtreme, ExtremeAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Extreme"));
    Object& player = *FirstTagged("Player");
    int climbing = 0, slow = 0;
    for (int frame = 0; frame < Frames; ++frame) {
        player.SetPose({-560, 135, 60}, quat(1, 0, 0, 0));  // beside the road, halfway up
        World::Step(1 / 30.0f);
        if (frame % 100) continue;
        for (const Ref<CarAIController>& car : CarAIController::activeCars) {
            if (car->Owner().Forward().y < Climbs) continue;
            ++climbing;
            slow += car->Car().Speed() < Slow;
        }
    }
    EXPECT_GT(climbing, 30);
    EXPECT_LT(slow, climbing / 10);
}

class Scratches : public Component {
public:
    static inline int Count = 0;
    void OnContact(const Contact& contact) override {
        if (contact.other && contact.other->Whole().tag == "Car") ++Count;
    }
};

// One comes up and one down, and they would meet in the middle of it.
TEST_F(Extreme, TwoLorriesGetThroughAHairpin) {
    constexpr int Before = 9, Seconds = 60;  // points of their lanes
    Scenes::SetTable({{"Extreme", "Extreme", BuildExtreme, ExtremeAssets}});
    ASSERT_TRUE(Scenes::LoadNow("Extreme"));
    TrafficManager& traffic = *TrafficManager::Instance;
    World::Step();
    World::Step();
    for (TrafficPath* path : FindAll<TrafficPath>())
        path->spawnInterval = INFINITY;  // nobody else drives
    while (!CarAIController::activeCars.empty())
        CarAIController::activeCars.back()->DespawnTraffic();
    Object& player = *FirstTagged("Player");
    std::vector<Object*> lorries;
    for (const std::string& name : traffic.GetAllTags()) {
        Object* car = lorries.size() < 2 ? traffic.GetPooledObject(name) : nullptr;
        if (car && car->Get<CarAIController>()->isBigVehicle) lorries.push_back(car);
    }
    ASSERT_EQ(lorries.size(), 2u);
    for (Object* lorry : lorries)
        lorry->Add<Scratches>();
    Scratches::Count = 0;
    int bends = 0;
    for (const TrafficManager::NarrowBend& bend : traffic.narrowBends) {
        if (bend.middle.y < 1) continue;  // a corner in the valley
        SCOPED_TRACE(bend.middle.x);
        size_t come = 0;
        for (TrafficPath* path : FindAll<TrafficPath>()) {
            const auto& points = path->waypoints;
            const auto in = std::ranges::find_if(points, [&](float3 at) { return bend.Has(at); });
            const int from = int(in - points.begin()) - Before;
            if (in == points.end() || from < 0 || come == lorries.size()) continue;
            Object& lorry = *lorries[come++];
            lorry.SetActive(false);
            lorry.SetPose(points[from], LookAlong(path->DirectionAt(from)));
            lorry.Get<CarAIController>()->InitTrafficPath(*path, from);
            lorry.SetActive(true);
        }
        if (come < lorries.size()) continue;  // a lane begins there
        ++bends;
        for (int frame = 0; frame < Seconds * 30; ++frame) {
            player.SetPose(bend.middle + float3(0, 60, 0), quat(1, 0, 0, 0));
            World::Step(1 / 30.0f);
        }
        EXPECT_EQ(Scratches::Count, 0);
        for (const Object* lorry : lorries)
            EXPECT_GT(glm::distance(lorry->Position(), bend.middle), bend.reach + 30);
    }
    EXPECT_GE(bends, 3);
}

}  // namespace
