#include "content/trains/Crossing.h"

#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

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

// A truck stands on the track while a train comes, and then drives on. Or it rolls against what
// should stop it.
TEST_F(Crossings, NeitherTrainNorArmsRunThroughATruck) {
    struct Case {
        const char* what;
        float place;  // of its middle, along the road
        bool caught;
        float frame;       // seconds
        float from = -60;  // where the train is as he begins to roll
    };
    const Case cases[] = {
        {"caught on the track", 1, true, 1 / 60.0f},
        {"at four pictures a second", 1, true, 0.25f},
        {"rolls against the arm", 8.2f, false, 1 / 60.0f},
        {"rolls against the train", 5.1f, false, 1 / 60.0f, 5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Object* crossing = nullptr;
        Object* truck = nullptr;
        Scene& street = World::AddScene(c.what, "", [&](Scene& scene) {
            crossing = &PlaceCrossing(scene.Add("Perlintasan"), {.straight = 400});
            truck = &scene.Add("Truck");
            truck->tag = "Player";
            truck->SetPosition({c.place, 1.5f, -1.8f});
            truck->Add<BoxCollider>().size = {6, 2.4f, 2.2f};
            auto& body = truck->Add<RigidBody>();
            body.moves = {1, 0, 1};
            body.turns = float3(0);
        });
        const auto& cycle = *crossing->Get<PerlintasanCycle>();
        const auto front = [&] { return cycle.train->LocalPosition().z; };
        const auto pass = [&](float seconds, auto&& until) {
            for (; seconds > 0 && !until(); seconds -= c.frame)
                World::Step(c.frame);
            return seconds > 0;
        };
        World::Step();
        ASSERT_TRUE(pass(300, [&] { return cycle.train->Active() && front() > c.from; }));
        if (!c.caught) truck->Get<RigidBody>()->SetVelocity({-1.5f, 0, 0});
        pass(15, [&] {
            EXPECT_GT(truck->Position().x, c.place - 0.8f);
            return front() - cycle.trainLength > 5;
        });
        const float rises = cycle.arms[0]->Forward().y;
        EXPECT_NEAR(truck->Position().z, -1.8f, 0.1f) << "pushed";
        if (c.caught) {
            EXPECT_LT(truck->Position().x, c.place + 0.1f) << "pushed";
            EXPECT_LT(front(), -3.6f);
            EXPECT_GT(front(), -12);
            EXPECT_GT(rises, 0.98f) << "he can't get out";
            truck->SetPosition({30, 1.5f, -1.8f});
            EXPECT_TRUE(pass(60, [&] { return front() > 20; })) << "it waits for nobody";
            EXPECT_LT(cycle.arms[0]->Forward().y, 0.01f);
        } else {
            EXPECT_GT(front(), 20);
        }
        World::RemoveScene(street);
    }
}

}  // namespace
