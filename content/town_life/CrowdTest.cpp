#include "content/town/Ground.h"
#include "content/town/TownScene.h"
#include "content/town/TownTraffic.h"
#include "content/town_life/Obstacles.h"
#include "content/town_life/TownLife.h"
#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "driving/town/pedestrians/NPCPool.h"
#include "driving/town/streets/Flat.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "places/Layers.h"

#include <gmock/gmock.h>

#include <set>

namespace {

class TownCrowd : public TestScene {};

void Build(Scene& scene) {
    CarWashLighting& lighting = BuildTown(scene);
    AddTownTraffic(scene);
    AddTownLife(scene, lighting);
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    Object& truck = scene.Add("Truck");
    truck.tag = "Player";
    truck.SetLayer(Layers::Player);
    for (const float behind : {0, 15, 30}) {  // three in a row
        auto& hull = truck.Add<BoxCollider>();
        hull.centre = {0, 1.5f, -behind};
        hull.size = {2.2f, 2.4f, 7};
    }
    truck.Add<RigidBody>().kinematic = true;
    for (auto* crossing : FindAll<PerlintasanCycle>())
        crossing->intervalRange = {5, 10};
}

// Those who are there at the moment.
std::vector<const NPCAgent*> People() {
    std::vector<const NPCAgent*> people;
    for (const Object* each : FindOne<NPCPool>()->Owner().Children()) {
        if (const auto* somebody = each->Get<NPCAgent>()) people.push_back(somebody);
    }
    return people;
}

bool Touches(const Bounds& vehicle, const Object& object, float3 place) {
    const float3 at = object.ToLocal(place);
    return at.x > vehicle.low.x && at.x < vehicle.high.x && at.z > vehicle.low.z &&
           at.z < vehicle.high.z;
}

// What must not happen at that moment.
std::set<std::string> Faults(const Obstacles& solids, const Object& truck,
    const std::vector<PerlintasanCycle*>& levelCrossings) {
    std::set<std::string> faults;
    for (const NPCAgent* each : People()) {
        if (!each->body->Active()) continue;
        const float3 at = each->body->Position();
        const auto check = [&](bool wrong, const char* what) {
            if (wrong) faults.insert(each->Owner().name + what);
        };
        for (const Ref<CarAIController>& car : CarAIController::activeCars)
            check(Touches(car->Car().Size(), car->Owner(), at), " walks through a car");
        for (const BoxCollider* hull : truck.AllBelow<BoxCollider>())
            check(Touches(hull->Local(), truck, at), " is under a truck");
        const bool walks = each->mode != NPCAgent::Mode::Diam;
        check(walks && !solids.Free(Flat(at), 0.05f), " walks through a wall");
        check(FromRailway(Flat(at)) < 5, " is on the rails");
    }
    for (const auto* crossing : levelCrossings) {
        const float front = crossing->train->LocalPosition().z;
        if (!crossing->train->Active() || front < -20 || front > crossing->trainLength) continue;
        for (const Ref<CarAIController>& car : CarAIController::activeCars) {
            if (glm::distance(car->Owner().Position(), crossing->Owner().Position()) < 5)
                faults.insert(car->Owner().name + " is before the train");
        }
    }
    return faults;
}

// Three quarters of a minute each at two crossings with signals and at the railway, while trucks
// come along the footpath: nobody walks through anything, and yet people get across the street.
TEST_F(TownCrowd, WalksThroughNothing) {
    Random::Seed(1);
    Preferences::SetFloat("StartTimeSetting", 17);  // when most people are about
    Preferences::SetInt("TimeCycleSetting", 1);     // and it stays so
    Scenes::SetTable({{"Play", "Play", Build, LivingTownAssets}});
    Scenes::LoadNow("Play");
    const Obstacles solids;
    const auto levelCrossings = FindAll<PerlintasanCycle>();
    Object& truck = *FirstTagged("Player");
    struct Case {
        const char* where;
        float3 place, footpath, ahead;
        int leastPeople, leastCrossings;
    };
    const Case cases[] = {
        {"main junction", {0, 2, 0}, {-60, 0, 10.2f}, {1, 0, -0.03f}, 60, 5},
        {"market", {-5, 2, 245}, {30, 0, 253.5f}, {1, 0, 0.04f}, 40, 5},
        {"railway", {30, 2, -470}, {25, 0, -440}, {0, 0, 1}, 5, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.where);
        FirstTagged("MainCamera")->SetPosition(c.place);
        truck.SetRotation(LookAlong(c.ahead));
        std::set<std::string> faults;
        std::map<const NPCAgent*, float> sides;
        std::map<const NPCAgent*, float3> headings;  // a second ago
        int crossings = 0;
        for (int frame = 0; frame < 75 * 50; ++frame) {
            const float metres = 20 + 20 * std::sin(float(frame) / 50 / 4);  // at up to 18 km/h
            truck.SetPosition(c.footpath + Unit(c.ahead) * metres);
            World::Step(1 / 50.0f);  // as physics does: then the trucks' speed is right
            if (frame % 5) continue;
            faults.merge(Faults(solids, truck, levelCrossings));
            if (frame % 50 == 0) {
                for (const NPCAgent* each : People()) {
                    const float3 now = each->Owner().Forward(),
                                 before = std::exchange(headings[each], now);
                    if (each->moveState == "Ride" && glm::dot(now, before) < -0.7f)
                        faults.insert(each->Owner().name + " turns his bicycle round");
                }
            }
            for (const NPCAgent* each : People()) {
                if (!each->signal) continue;
                const float3 from = each->points[each->kerbs.x], to = each->points[each->kerbs.y];
                const float side = glm::dot(
                    each->Owner().Position() - (from + to) / 2.0f, to - from);
                crossings += side * std::exchange(sides[each], side) < 0;
            }
        }
        EXPECT_THAT(faults, testing::IsEmpty());
        EXPECT_GE(FindOne<NPCPool>()->LiveCount(), c.leastPeople);
        EXPECT_GE(crossings, c.leastCrossings);
    }
}

}  // namespace
