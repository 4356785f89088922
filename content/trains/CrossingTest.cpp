#include "content/trains/Crossing.h"

#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace {

class Crossings : public TestScene {};

// Half an hour beside a crossing at which nobody looks: whenever a train is on the road, the arms
// lie across it and road traffic is held back, and between two trains the road is free.
TEST_F(Crossings, HoldTheRoadForEachTrain) {
    Object* crossing = nullptr;
    World::AddScene("Play", "", [&](Scene& scene) {
        crossing = &PlaceCrossing(scene.Add("Perlintasan"), {.straight = 400});
        Object& player = scene.Add("Player");
        player.tag = "Player";
        player.SetPosition({100, 0, 0});
    });
    const auto& cycle = *crossing->Get<PerlintasanCycle>();
    const auto heldBack = [&] {
        const Physics::Cuboid lane{{crossing->Position() + float3(5.8f, 1, -1.8f)}, float3(1)};
        return std::ranges::any_of(Physics::Overlaps(lane),
            [](const Collider* each) { return each->Whole().tag == "TrafficLight"; });
    };
    int trains = 0;
    float free = 0;
    bool wasThere = false;
    for (int frame = 0; frame < 30 * 60 * 30; ++frame) {
        World::Step(1 / 30.0f);
        const float front = cycle.train->LocalPosition().z, tail = front - cycle.trainLength;
        const bool there = cycle.train->Active() && front > -40 && tail < 5;
        const float rises = cycle.arms[0]->Forward().y;
        if (there) {
            ASSERT_LT(rises, 0.01f) << "at " << front;
            ASSERT_TRUE(heldBack()) << "at " << front;
        }
        trains += there && !wasThere;
        wasThere = there;
        if (rises > 0.98f && !heldBack()) free += 1 / 30.0f;
    }
    EXPECT_GE(trains, 10);
    EXPECT_GT(free, 15 * 60);
}

}  // namespace
